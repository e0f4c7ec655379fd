// make_film FILE.svg OUTPUT.webm
#include "tools/films/Film.h"

#include <exception>
#include <iostream>

// The exit code is 0 for a finished film, 2 for a wrong number of arguments, 1 for a caught
// exception.
int main(int count, char** arguments) try {
    if (count != 3) {
        std::cerr << "make_film FILE.svg OUTPUT.webm\n";
        return 2;
    }
    MakeFilm(arguments[1], arguments[2]);
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
