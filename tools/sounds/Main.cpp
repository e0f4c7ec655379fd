// make_sounds VOICES.orc FOLDER sounds.yaml    fills the folder with a .wav file for each sound
// make_sounds VOICES.orc FILE.ogg PIECE.yaml   plays a piece of music
#include "tools/sounds/Samples.h"

#include <iostream>

int main(int count, char** arguments) try {
    if (count != 4) {
        std::cerr << "make_sounds VOICES.orc OUTPUT FILE.yaml\n";
        return 2;
    }
    const std::filesystem::path voices = arguments[1], output = arguments[2], file = arguments[3];
    if (file.filename() == "sounds.yaml") {
        std::filesystem::remove_all(output); // sounds that are no more
        for (const auto& [name, sound] : ReadSounds(file))
            Save(output / (name + ".wav"), Finish(Play(sound.notes, voices), sound.volume, sound.length), 1);
    } else {
        const Music music = ReadMusic(file);
        Save(output, FinishLoop(Play(music.notes, voices), music.length), 2);
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
