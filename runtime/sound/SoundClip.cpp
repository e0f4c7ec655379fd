/*
 * Holds a sound either as a file or as samples in memory. The file constructor opens the file just
 * for its length, and Read opens it again at each call and returns a fresh copy of the samples.
 * The codec below turns names in content into clips through sounds, and hashes a clip by its name.
 */
#include "runtime/sound/SoundClip.h"

#include "runtime/sound/Sounds.h"

#include <sndfile.h>
#include <stdexcept>

namespace {

using File = std::unique_ptr<SNDFILE, decltype(&sf_close)>;

File Open(const std::string& path, SF_INFO& info) {
    File file(sf_open(path.c_str(), SFM_READ, &info), &sf_close);
    if (!file) throw std::runtime_error("Cannot read the sound " + path + ": " + sf_strerror(nullptr));
    return file;
}

} // namespace

SoundClip::SoundClip(std::string name, std::string file) : name(std::move(name)), file_(std::move(file)) {
    SF_INFO info{};
    Open(file_, info);
    length_ = double(info.frames) / info.samplerate;
}

SoundClip::SoundClip(std::string name, Samples samples)
    : name(std::move(name)),
      samples_(std::move(samples)),
      length_(double(samples_.values.size()) / samples_.channels / samples_.rate) {}

Samples SoundClip::Read() const {
    if (file_.empty()) return samples_;
    SF_INFO info{};
    const File file = Open(file_, info);
    Samples samples{info.channels, info.samplerate, {}};
    samples.values.resize(std::size_t(info.frames) * std::size_t(info.channels));
    const sf_count_t read = sf_readf_short(file.get(), samples.values.data(), info.frames);
    // The file may yield fewer frames than its header says, so only what was read is kept.
    samples.values.resize(std::size_t(read) * std::size_t(info.channels));
    return samples;
}

void FieldCodec<SoundRef>::Read(SoundRef& value, const Node& node, ContentReader& reader) {
    if (!node.IsText()) return reader.Expected(node, "the name of a sound");
    value = sounds->Find(node.text);
    if (value) return;
    // Suggestions come from the folder of the wrong name, "Music" for "Music/Lnog"; without a
    // slash the whole text is passed.
    const std::vector<std::string> names = sounds->NamesOf(node.text.substr(0, node.text.rfind('/')));
    reader.Fail(node, "there is no sound '" + node.text + "'" +
                          (names.empty() ? "; names look like 'frames/win', after the folder of sounds.yaml"
                                         : Instead(node.text, names, "there are")));
}

void FieldCodec<SoundRef>::Hash(const SoundRef& value, StateHash& hash) {
    // A missing sound adds nothing to the hash.
    if (value) hash.Add(value->name.data(), value->name.size());
}
