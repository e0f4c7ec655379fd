/*
 * Draws small SVG files into a temporary folder, packs them with WriteAtlas and checks the index,
 * the pixels and the error messages. A test calls Draw for each file, which also collects the
 * paths, and then Write, which packs them and reads the index back as numbers for each picture.
 */
#include "tools/pictures/Atlas.h"

#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <png.h>
#include <sstream>
#include <stdexcept>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

struct AtlasTest : testing::Test {
    // The process id keeps test processes that run at the same time out of each other's folders.
    fs::path folder = fs::path(testing::TempDir()) / ("pictures_" + std::to_string(getpid()));
    std::vector<fs::path> files;

    void SetUp() override { fs::create_directories(folder); }
    void TearDown() override { fs::remove_all(folder); }

    void Draw(const std::string& name, const std::string& root, const std::string& shapes) {
        files.push_back(folder / (name + ".svg"));
        std::ofstream(files.back()) << "<svg xmlns=\"http://www.w3.org/2000/svg\" " << root << ">" << shapes
                                    << "</svg>";
    }

    // The index line of each picture, after its name.
    std::map<std::string, std::vector<double>> Write() {
        WriteAtlas("game", folder, files);
        std::ifstream index(folder / "game.txt");
        std::size_t sheets, pictures;
        index >> sheets >> pictures;
        for (std::size_t i = 0; i < sheets; ++i) {
            int width, height, late;
            index >> width >> height >> late;
            EXPECT_LE(std::max(width, height), 2048);
        }
        std::map<std::string, std::vector<double>> lines;
        // After the name come sheet, x, y, columns, rows, width, height, left, bottom, drawn width
        // and height, two numbers of the pivot, four of the border, and tiled.
        for (std::string name, line; index >> name && std::getline(index, line);) {
            std::istringstream stream(line);
            lines[name] = {std::istream_iterator<double>(stream), {}};
        }
        EXPECT_EQ(lines.size(), pictures);
        return lines;
    }
};

TEST_F(AtlasTest, KeepsSizeAndPlaceOfWhatItCuts) {
    // The shape covers 20 to 28 across and 10 to 16 down. With a pixel around it that is 19 to 29
    // and 9 to 17, so 10 by 8 pixels, and the lower edge lies at 50 - 17 = 33.
    Draw("dot", "width='100' height='50' data-density='1' data-pivot='0.5 0'",
         "<rect x='20' y='10' width='8' height='6' fill='#f00'/>");
    // The size comes from the viewBox here. The shape touches the upper edge, where no empty pixel
    // can be kept, so 7 rows remain.
    Draw("button", "viewBox='0 0 100 50' data-density='1' data-slice='10 20 10 9'",
         "<rect x='20' width='8' height='6'/>");
    // Without data-density the 10 units become 15 pixels.
    Draw("plain", "width='10' height='10'", "<rect width='10' height='10'/>");
    Draw("ground", "width='1080' height='2340'", "<rect width='1080' height='2340' fill='#0f0'/>");
    Draw("icon", "width='10' height='10'", "<rect width='10' height='10'/>");
    Draw("place", "width='10' height='10' data-late='true'", "<rect width='10' height='10'/>");
    auto index = Write();
    // A sheet number may equal that of the icon or of the late picture just for that picture
    // itself.
    for (const char* alone : {"game/icon", "game/place"})
        for (const auto& [name, line] : index)
            EXPECT_EQ(line[0] == index.at(alone)[0], name == alone) << name;
    const auto about = [&](const char* name) {
        auto& line = index.at(name);
        // Leaves out sheet, x and y, which are up to the packer.
        return std::vector<double>(line.begin() + 3, line.end());
    };
    // One empty pixel stays around what is cut.
    EXPECT_EQ(about("game/dot"), (std::vector<double>{10, 8, 100, 50, 19, 33, 10, 8, 0.5, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(about("game/button"),
              (std::vector<double>{10, 7, 100, 50, 19, 43, 10, 7, 0.5, 0.5, 10, 20, 10, 9, 0}));
    EXPECT_EQ(about("game/plain"),
              (std::vector<double>{15, 15, 10, 10, 0, 0, 10, 10, 0.5, 0.5, 0, 0, 0, 0, 0}));
    const auto ground = about("game/ground");
    // The height is limited to 2048 less two borders of 4, while the size in units stays 2340.
    EXPECT_EQ(ground[1], 2040);
    EXPECT_NEAR(ground[7], 2340, 0.01);
}

TEST_F(AtlasTest, RepeatsEdgesSoThatNeighboursStayOut) {
    Draw("a", "width='10' height='10' data-density='1'",
         "<rect width='10' height='10' fill='#ff8000' opacity='0.5'/>");
    Draw("b", "width='10' height='10'", "<rect width='10' height='10' fill='#0000ff'/>");
    const auto place = Write().at("game/a");
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    ASSERT_TRUE(png_image_begin_read_from_file(&image, (folder / "game.0.png").c_str()));
    std::vector<unsigned char> pixels(PNG_IMAGE_SIZE(image));
    ASSERT_TRUE(png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr));
    // 0 and 9 are the first and last pixels of the picture; the others lie in its border, at both
    // ends of it.
    for (const int at : {-4, -1, 0, 9, 10, 13}) {
        const unsigned char* pixel =
            &pixels[(std::size_t(place[2] + at) * image.width + std::size_t(place[1] + at)) * 4];
        // Straight alpha keeps the full colour at half opacity; multiplied by alpha, red would be
        // about 128 and green 64.
        EXPECT_NEAR(pixel[0], 255, 1) << at;
        EXPECT_NEAR(pixel[1], 128, 2) << at;
        EXPECT_NEAR(pixel[3], 128, 1) << at;
    }
}

// Each message has to name the file as well as the reason. In the first case the slices of 6 and 6
// need 12 of the 10 units.
TEST_F(AtlasTest, SaysWhatIsWrongWithAFile) {
    const std::string shape = "<rect width='9' height='9'/>";
    const struct {
        std::string root, shapes, message;
    } cases[] = {
        {"width='10' height='10' data-slice='6 0 6 0'", shape, "does not fit"},
        {"width='10' height='10' data-slice='6 0'", shape, "should be 4 numbers"},
        {"width='10' height='10' data-pivto='0 0'", shape, "data-pivto=\"0 0\" is unknown"},
        {"width='10' height='10'", "", "draws nothing"},
        {"width='10' height='10'", "<rect>", "XML"},
        {"", shape, "has no width and height"},
    };
    for (const auto& [root, shapes, message] : cases) {
        // Draw adds to the list, so without this the file would be packed once more in each round.
        files.clear();
        Draw("bad", root, shapes);
        try {
            Write();
            ADD_FAILURE() << "no error: " << message;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find("bad.svg: error: "), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

} // namespace
