/*
 * Reads recipes for sounds and music and works out their notes, with times in seconds and pitches
 * in Hz. ReadSounds and ReadMusic both run inside ReadFile, which parses the file and puts its
 * name before a mistake, and both hand each layer to ReadLayer. That leaves times as they are
 * written, in seconds for sounds and in beats for music; ReadMusic converts the beats while it
 * lays the sections one after another.
 */
#include "tools/sounds/Recipe.h"

#include "runtime/base/Node.h"
#include "runtime/base/Text.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

namespace {

// Of a node, or of an entry where its key is at fault.
template <class Place> ContentError Mistake(const Place& where, const std::string& text) {
    return {{}, where.line, text};
}

// What is struck rings this many seconds, unless told otherwise. The others last as long as they are written.
const std::map<std::string, double> VOICES = {
    {"sine", 0},    {"triangle", 0}, {"square", 0},  {"noise", 0},  {"voice", 0}, {"pad", 0},
    {"mallet", .6}, {"bell", 1.2},   {"pluck", 1.0}, {"bass", 0.9}, {"pop", .14}, {"drum", .25},
};

// How time is written: in seconds for sounds, in beats for music.
struct Timing {
    // For music this is the number of beats in a second. At tempo 120 it is 2, so a bell's 1.2
    // seconds become 2.4 beats in ReadLayer, which ReadMusic turns back into 1.2 seconds.
    double second = 1; // what is written for a second
    double step = 0.1; // from one note to the next, when a layer doesn't say
};

// Both limits are allowed values. Text that is no number and a number out of range get the same
// message, with the line of the node.
double ReadNumber(const Node& node, std::string_view written, double least, double most) {
    const auto number = AsNumber<double>(written);
    if (number && *number >= least && *number <= most) return *number;
    std::ostringstream text;
    text << "should be a number from " << least << " to " << most;
    throw Mistake(node, text.str());
}

// "C4" is the middle C, "F#5" and "Bb3" have their signs, and a plain number is in Hz.
double ReadPitch(const std::string& text, const Node& where) {
    // A letter's position is its distance from C in half tones, with blanks for the black keys: E
    // is 4, F is 5, A is 9.
    static const std::string letters = "C D EF G A B";
    std::size_t used = 0;
    if (!text.empty() && std::isdigit(static_cast<unsigned char>(text[0]))) {
        const double hertz = std::stod(text, &used);
        // placeholder
        if (used == text.size() && hertz >= 20 && hertz <= 18000) return hertz;
    } else if (const std::size_t key = letters.find(text.empty() ? ' ' : text[0]);
               text.size() > 1 && text[0] != ' ' && key != std::string::npos) {
        // Half tones are counted from A, which has 440 Hz in octave 4: C5 is 9 below and an octave
        // up, 440 * 2^(-9/12 + 1), about 523 Hz. A sign moves this by one half tone.
        const int sign = text[1] == '#' ? 1 : text[1] == 'b' ? -1 : 0;
        const std::string octave = text.substr(sign ? 2 : 1);
        if (octave.size() == 1 && octave[0] >= '0' && octave[0] <= '9')
            return 440 * std::pow(2, (int(key) + sign - 9) / 12.0 + (octave[0] - '4'));
    }
    throw Mistake(where, "\"" + text + "\" is no pitch; write C4, F#5, Bb3, or Hz from 20 to 18000");
}

// Empty parts are dropped, so several blanks count as one and an empty text has no parts.
std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        if (!part.empty()) parts.push_back(part);
    return parts;
}

struct Layer {
    std::vector<Note> notes; // in written time
    double length = 0;       // of its steps
    bool endsInSilence = false;
};

// {mallet: C5 E5 - G5 . C5+E5 C5>C6, every: 0.1, ...}: a note a step, "-" holds it, "." is silence, "+"
// sounds notes together and ">" glides.
Layer ReadLayer(const Node& node, const Timing& timing) {
    if (!node.IsMap()) throw Mistake(node, "a layer should look like {mallet: C5, volume: 0.5}");
    // Serves as the pattern for the layer's notes: the options are written into it, and each pitch
    // starts from a copy.
    Note note;
    Node steps;
    std::vector<double> accents = {1};
    double every = timing.step, at = 0, length = 0;
    // Ties each key to the variable it fills and to its limits. The references let one loop read
    // and check them, and the message for an unknown key lists them from here.
    const struct {
        const char* key;
        double& value;
        double least, most;
    } numbers[] = {
        {"every", every, 0.001, 100},    {"at", at, 0, 1000},
        {"length", length, 0.01, 100},   {"volume", note.volume, 0, 1},
        {"attack", note.attack, 0, 100}, {"hold", note.hold, 0, 100},
        {"low", note.low, 20, 18000},    {"high", note.high, 20, 18000},
        {"room", note.room, 0, 1},       {"pan", note.pan, -1, 1},
    };
    // The steps are kept until the whole map is read, because the step time, the length or the
    // accents may stand after the voice.
    for (const NodeEntry& entry : node.entries) {
        const auto& [key, value, line] = entry;
        const auto number =
            std::ranges::find_if(numbers, [&](const auto& known) { return known.key == entry.key; });
        if (number != std::end(numbers)) {
            number->value = ReadNumber(value, value.text, number->least, number->most);
        } else if (VOICES.contains(key)) {
            if (!note.voice.empty()) throw Mistake(entry, "a layer has one voice");
            note.voice = key, steps = value;
        } else if (key == "accents") {
            // The given accents replace the single 1 that otherwise leaves the volume as it is.
            accents.clear();
            for (const std::string& accent : Split(value.text, ' '))
                accents.push_back(ReadNumber(value, accent, 0, 1));
            if (accents.empty()) throw Mistake(value, "accents should look like 1 0.5 0.8 0.5");
        } else {
            std::string text = '"' + key + "\" is unknown; voices are ";
            for (const auto& voice : VOICES) text += voice.first + ", ";
            text += "and beside them there may be ";
            for (const auto& known : numbers) text += std::string(known.key) + ", ";
            throw Mistake(entry, text + "and accents");
        }
    }
    if (note.voice.empty()) throw Mistake(node, "the layer has no voice, such as mallet");

    Layer layer;
    std::size_t last = 0, step = 0; // where the notes begin that a "-" holds
    // Stays 0 for the voices that last as long as they are written.
    const double ring = VOICES.at(note.voice) * timing.second;
    for (const std::string& written : Split(steps.text, ' ')) {
        if (written == "-") {
            // Lengthens each note of the step being held, so a chord is held as a whole: "C5 - -"
            // with steps of 0.1 lasts 0.3. Where the voice rings by itself or the layer sets a
            // length, the step just passes.
            for (std::size_t i = last; i < layer.notes.size(); ++i)
                if (ring == 0 && length == 0) layer.notes[i].length += every;
        } else {
            // Set for a silence too, so that a "-" after "." finds no notes to hold.
            last = layer.notes.size();
            // A "." counts as an empty text, which has no pitches, so time passes without a note.
            for (const std::string& pitch : Split(written == "." ? "" : written, '+')) {
                const std::vector<std::string> ends = Split(pitch, '>');
                Note next = note;
                // A lone ">" has no ends; the whole text then goes to ReadPitch, which names it in
                // its message.
                next.from = ReadPitch(ends.empty() ? pitch : ends.front(), steps);
                next.to = ends.size() > 1 ? ReadPitch(ends[1], steps) : next.from;
                next.start = at + double(step) * every;
                // A length set by the layer comes first, then the ringing time of the voice, then
                // a single step.
                next.length = length > 0 ? length : ring > 0 ? ring : every;
                // Accents go round by steps, and holds and silences count as steps: with accents 1
                // 0.5, the last note of "C5 . E5" gets 1 again.
                next.volume *= accents[step % accents.size()];
                layer.notes.push_back(next);
            }
        }
        layer.endsInSilence = written == ".";
        ++step;
    }
    if (layer.notes.empty()) throw Mistake(steps, "the layer has no notes");
    // Includes the late start: at 0.2, four steps of 0.1 end at 0.6.
    layer.length = at + double(step) * every;
    return layer;
}

// A single layer may stand without a list around it.
std::vector<Node> Layers(const Node& node) { return node.IsList() ? node.items : std::vector{node}; }

// A mistake knows its line but not its file, so the name is added here, where both are known.
template <class Read> auto ReadFile(const std::string& file, Read read) try {
    return read(ReadContentFile(file));
} catch (const ContentError& mistake) {
    throw std::runtime_error(file + ":" + std::to_string(mistake.line) + ": error: " + mistake.text);
}

} // namespace

std::map<std::string, Sound> ReadSounds(const std::string& file) {
    return ReadFile(file, [](const Node& root) {
        std::map<std::string, Sound> sounds;
        for (const NodeEntry& entry : root.entries) {
            Sound sound;
            // Starts at 0 so that the maximum below is the volume of the loudest note.
            sound.volume = 0;
            sound.line = entry.line;
            for (const Node& node : Layers(entry.value)) {
                const Layer layer = ReadLayer(node, {});
                // A "." at the end of a layer asks for silence after the notes: "C5 ." with steps
                // of 0.1 makes the sound at least 0.2 long. Layers that end otherwise have no say
                // in the length.
                if (layer.endsInSilence) sound.length = std::max(sound.length, layer.length);
                for (const Note& note : layer.notes) {
                    sound.volume = std::max(sound.volume, note.volume);
                    sound.notes.push_back(note);
                }
            }
            sounds.emplace(entry.key, sound);
        }
        return sounds;
    });
}

Music ReadMusic(const std::string& file) {
    return ReadFile(file, [](const Node& root) {
        Music music;
        std::vector<std::string> order;
        const Node* sections = nullptr;
        double tempo = 100, transpose = 0, swing = 0;
        for (const NodeEntry& entry : root.entries) {
            const auto& [key, value, line] = entry;
            if (key == "name")
                music.name = value.text;
            else if (key == "tempo")
                tempo = ReadNumber(value, value.text, 20, 400);
            else if (key == "transpose")
                transpose = ReadNumber(value, value.text, -24, 24);
            else if (key == "swing")
                swing = ReadNumber(value, value.text, 0, 0.4);
            else if (key == "order")
                order = Split(value.text, ' ');
            else if (key == "sections")
                sections = &value;
            else
                throw Mistake(entry, "\"" + key +
                                         "\" is unknown; a piece of music has name, tempo, transpose, "
                                         "swing, order and sections");
        }
        if (music.name.empty() || order.empty()) throw Mistake(root, "the piece needs a name and an order");

        // Beats to seconds; swing makes the first half of a beat longer than the second.
        const auto time = [&](double beats) {
            // Whole beats stay where they are. With a swing of 0.2 the middle of a beat moves from
            // 0.5 to 0.6, where both formulas meet, so time never runs backwards.
            const double whole = std::floor(beats), part = beats - whole;
            const double swung = part < 0.5 ? part * (1 + swing) : 1 - (1 - part) * (1 - swing);
            return (whole + swung) * 60 / tempo;
        };
        double begin = 0;
        // A section may be named more than once and is then laid down anew, each time from where
        // the last one ended.
        for (const std::string& name : order) {
            const Node* section = sections ? sections->Find(name) : nullptr;
            if (!section) throw Mistake(root, "there is no section " + name);
            std::vector<Layer> layers;
            double length = 0;
            for (const Node& node : Layers(*section)) {
                // The step is half a beat unless the layer says otherwise.
                layers.push_back(ReadLayer(node, {tempo / 60, 0.5}));
                // The longest layer decides how long the section is.
                length = std::max(length, layers.back().length);
            }
            // Short patterns repeat until the section ends.
            for (const Layer& layer : layers) {
                // A layer of 2 beats in a section of 8 begins at 0, 2, 4 and 6; the margin keeps a
                // rounding error from adding a fifth. It has at least one step of 0.001 or more,
                // so the loop moves on.
                for (double repeat = 0; repeat < length - 1e-6; repeat += layer.length) {
                    // Works on a copy, since the next repeat needs the notes in beats again.
                    for (Note note : layer.notes) {
                        // Drops notes that would begin at the section's end or later: of a layer
                        // of 3 beats in a section of 8, the third repeat begins at 6 and loses its
                        // note at beat 2. Notes that begin earlier may ring past the end.
                        if (repeat + note.start > length - 1e-6) continue;
                        // Swing depends on the place within a beat of the whole piece, so the
                        // start is summed up in beats before it is converted. Lengths are scaled
                        // by the tempo alone.
                        note.start = time(begin + repeat + note.start);
                        for (double* beats : {&note.length, &note.attack, &note.hold}) *beats *= 60 / tempo;
                        // Transposing counts in half tones, so 12 doubles the frequency; both ends
                        // of a glide move alike.
                        note.from *= std::pow(2, transpose / 12);
                        note.to *= std::pow(2, transpose / 12);
                        music.notes.push_back(note);
                    }
                }
            }
            begin += length;
        }
        music.length = time(begin);
        return music;
    });
}
