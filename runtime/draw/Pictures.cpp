/*
 * Finds pictures by name, reading an owner's index when none of its pictures are held. The maps
 * keep weak references, so the pictures and sheets live only as long as somebody uses them. When
 * reading ahead is on, IsReady notes sheets in ahead_ and TakeRead hands them out once they are
 * read. The codec turns names in content into pictures this way, and lists the owner's names when
 * one is missing.
 */
#include "runtime/draw/Pictures.h"

#include "runtime/draw/Drawing.h"
#include "runtime/draw/Texture.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

PictureRef Pictures::Find(std::string_view name) {
    // The last slash divides owner and picture: 'frames/disc' belongs to 'frames'. The whole name
    // is still what is compared.
    const std::size_t slash = name.rfind('/');
    if (slash == name.npos) return nullptr;
    const std::shared_ptr<const Owned> owned = Load(std::string(name.substr(0, slash)));
    const auto found =
        std::lower_bound(owned->begin(), owned->end(), name,
                         [](const Picture& picture, std::string_view n) { return picture.name < n; });
    if (found == owned->end() || found->name != name) return nullptr;
    // Sheets marked late are not begun here; they wait until IsReady is asked about them.
    if (!found->sheet->isLate) IsReady(*found);
    // The menus keep the icon of a game that is long over. It has a sheet of its own, and holds no other.
    if (found->name.ends_with("/icon")) return std::make_shared<const Picture>(*found);
    // The pointer aims at one picture but shares ownership of the whole list, so the list must not
    // be changed after Load has returned it.
    return {owned, &*found}; // holds all that came with it
}

bool Pictures::IsReady(const Picture& picture) {
    if (!readsAhead) return true;
    if (picture.sheet->ReadAhead()) ahead_.push_back(picture.sheet);
    return picture.sheet->IsOnGpu();
}

// Sheets that have died count as unread here and are skipped; AreReading removes them.
std::shared_ptr<Texture> Pictures::TakeRead() {
    const auto isRead = [](const std::weak_ptr<Texture>& sheet) {
        const auto there = sheet.lock();
        return there && !there->IsReading();
    };
    const auto read = std::ranges::find_if(ahead_, isRead);
    if (read == ahead_.end()) return nullptr;
    const auto sheet = read->lock();
    ahead_.erase(read);
    return sheet;
}

bool Pictures::AreReading() {
    // Without this a sheet that everybody dropped while it was read would keep the answer at true.
    std::erase_if(ahead_, [](const std::weak_ptr<Texture>& sheet) { return sheet.expired(); });
    return !ahead_.empty();
}

std::vector<std::string> Pictures::NamesOf(const std::string& owner) {
    std::vector<std::string> names;
    const std::shared_ptr<const Owned> owned = Load(owner); // maybe nobody else holds them
    for (const Picture& picture : *owned) names.push_back(picture.name);
    return names;
}

std::shared_ptr<const Pictures::Owned> Pictures::Load(const std::string& owner) {
    // An owner without an index gets an empty list, which also dies with its last user, so the
    // next call looks for the file again.
    if (auto loaded = owners_[owner].lock()) return loaded;
    auto owned = std::make_shared<Owned>();
    const std::string path = folder_ + "/" + owner;
    if (std::ifstream index(path + ".txt"); index) {
        std::size_t sheetCount = 0, pictureCount = 0;
        index >> sheetCount >> pictureCount;
        std::vector<std::shared_ptr<Texture>> sheets;
        for (std::size_t i = 0; i < sheetCount && index; ++i) {
            int width = 0, height = 0;
            bool isLate = false;
            index >> width >> height >> isLate;
            const std::string file = path + "." + std::to_string(i) + ".png";
            std::weak_ptr<Texture>& known = sheets_[file];
            auto sheet = known.lock();
            // A sheet can outlive its list, as an icon's does; reading the index again then finds
            // the same texture instead of making a second one.
            if (!sheet) known = sheet = std::make_shared<Texture>(file, width, height);
            sheet->isLate = isLate;
            sheets.push_back(std::move(sheet));
        }
        for (std::size_t i = 0; i < pictureCount && index; ++i) {
            Picture p;
            std::size_t sheet = 0;
            Vec2 at, pixels;
            index >> p.name >> sheet >> at.x >> at.y >> pixels.x >> pixels.y >> p.size.x >> p.size.y >>
                p.drawn.min.x >> p.drawn.min.y >> p.drawn.size.x >> p.drawn.size.y >> p.pivot.x >>
                p.pivot.y >> p.border.left >> p.border.bottom >> p.border.right >> p.border.top >> p.tiled;
            // A damaged or short row ends the loop, and the count below then turns it into an
            // error.
            if (!index || sheet >= sheets.size()) break;
            p.sheet = sheets[sheet];
            const Vec2 one(1 / float(p.sheet->Width()), 1 / float(p.sheet->Height()));
            // The index gives the upper left corner, with y downwards. On a sheet of 100 by 200, a
            // piece at (10, 20) of 30 by 40 pixels gets the lower left (0.1, 0.3) and the upper
            // right (0.4, 0.1).
            p.lowerLeft = Vec2(at.x, at.y + pixels.y) * one;
            p.upperRight = Vec2(at.x + pixels.x, at.y) * one;
            owned->push_back(std::move(p));
        }
        if (owned->size() != pictureCount)
            throw std::runtime_error(path + ".txt: the picture index is damaged");
        // Find searches by halves and relies on this order.
        std::sort(owned->begin(), owned->end(),
                  [](const Picture& a, const Picture& b) { return a.name < b.name; });
    }
    owners_[owner] = owned;
    return owned;
}

void FieldCodec<PictureRef>::Read(PictureRef& value, const Node& node, ContentReader& reader) {
    value = nullptr;
    if (!node.IsText()) return reader.Expected(node, "a picture's name");
    if (node.text == "none" || node.text.empty()) return;
    value = drawing->pictures.Find(node.text);
    if (value) return;
    // Without a slash the whole text is taken as the owner, so 'frames' alone lists the pictures
    // of that folder.
    const std::vector<std::string> names =
        drawing->pictures.NamesOf(node.text.substr(0, node.text.rfind('/')));
    reader.Fail(node, "there is no picture '" + node.text + "'" +
                          (names.empty() ? "; names look like 'frames/disc', after the folder above art/"
                                         : Instead(node.text, names, "there are")));
}

void FieldCodec<PictureRef>::Hash(const PictureRef& value, StateHash& hash) {
    // The name goes in and not the pointer, as addresses differ from run to run.
    if (value) hash.Add(value->name.data(), value->name.size());
}
