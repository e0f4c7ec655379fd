#include "runtime/video/Film.h"

#include "runtime/content/ContentFolder.h"

#include <dlfcn.h>
#include <stdexcept>

// The decoder brings a hundred libraries along. They would take half of the app's start and of its memory, so
// they come with the first film.
std::unique_ptr<Film> Film::Open(const std::string& path) {
    static void* const plugin = dlopen((ProgramFolder() + "/FilmPlugin.so").c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!plugin) throw std::runtime_error(path + ": nothing here plays films");
    return std::unique_ptr<Film>(
        reinterpret_cast<Film* (*)(const std::string&)>(dlsym(plugin, "OpenFilm"))(path));
}
