// make_sounds VOICES.orc FOLDER sounds.yaml    fills the folder with a .wav file for each sound
// make_sounds VOICES.orc FILE.ogg PIECE.yaml   plays a piece of music
//
// FOLDER.made names the sounds that a phone would swallow, for check_content.
#include "tools/sounds/Samples.h"

#include <fstream>
#include <iostream>
#include <sstream>

int main(int count, char** arguments) try {
    if (count != 4) {
        std::cerr << "make_sounds VOICES.orc OUTPUT FILE.yaml\n";
        return 2;
    }
    const std::filesystem::path voices = arguments[1], output = arguments[2], file = arguments[3];
    if (file.filename() == "sounds.yaml") {
        std::filesystem::remove_all(output); // sounds that are no more
        std::ostringstream mistakes;
        for (const auto& [name, sound] : ReadSounds(file)) {
            const std::vector<float> samples = Finish(Play(sound.notes, voices), sound.volume, sound.length);
            Save(output / (name + ".wav"), samples, 1);
            if (!IsHeardOnPhone(samples))
                mistakes << file.string() << ':' << sound.line << ": error: nobody hears \"" << name
                         << "\" on a phone; add something above 800 Hz\n";
        }
        std::ofstream(output.string() + ".made") << mistakes.str();
    } else {
        const Music music = ReadMusic(file);
        Save(output, FinishLoop(Play(music.notes, voices), music.length), 2);
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
