// draw_pictures OWNER OUTPUT FILE.svg...
#include "tools/pictures/Atlas.h"

#include <exception>
#include <iostream>

int main(int count, char** arguments) try {
    if (count < 4) {
        std::cerr << "draw_pictures OWNER OUTPUT FILE.svg...\n";
        return 2;
    }
    // The program's own name comes first, then owner and output, so the files begin at the fourth
    // argument.
    WriteAtlas(arguments[1], arguments[2], {arguments + 3, arguments + count});
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
