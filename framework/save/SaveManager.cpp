/*
 * Keeps one file per key in a folder that is chosen on first use unless Inizializza has run
 * before. FileOf turns a key into a path or refuses it, and reading, writing, finding and deleting
 * all go through it. The same flags must be used for saving and loading, since nothing in the file
 * tells how it was written.
 */
#include "framework/save/SaveManager.h"

#include "runtime/content/ContentFolder.h"
#include "runtime/services/WorldServices.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

static std::optional<fs::path> FileOf(std::string_view key, bool isEncoded) {
    const std::string folder = SaveManager::PrendiPercorsoSalvataggio();
    const std::string name =
        (isEncoded ? RastelFramework::ToBase64(key, true) : std::string(key)) + SaveManager::estensione;
    // The leading "./" keeps the path relative, so after normalizing only a way out starts with
    // "..". "a/../x" becomes "x.dat" and passes; "a/../../x" becomes "../x.dat" and is refused.
    if (name.find('\0') == name.npos && *fs::path("./" + name).lexically_normal().begin() != "..")
        return folder + "/" + name;
    PlatformLog(LogLevel::Warning, "SaveManager: La chiave porta fuori dalla cartella!");
    return {};
}

void SaveManager::Inizializza(TipoPercorsoSalvataggio percorsoSalvataggio,
                              const std::string& percorsoManuale) {
    using enum TipoPercorsoSalvataggio;
    const std::string base = percorsoSalvataggio == Manuale    ? percorsoManuale
                             : percorsoSalvataggio == Portable ? ProgramFolder()
                                                               : GetDataPath();
    percorso = base + "/" + cartellaSalvataggio;
    // A folder that already exists is no error, so this may run again to change folders; files
    // saved before stay where they were.
    fs::create_directories(*percorso);
    inizializzato = true;
}

// Beside the preferences; a run that keeps none has only the program's folder.
std::string SaveManager::GetDataPath() {
    const fs::path& preferences = services->store.Path();
    return preferences.empty() ? ProgramFolder() : fs::absolute(preferences).parent_path().string();
}

std::string SaveManager::PrendiPercorsoSalvataggio() {
    if (!*inizializzato) Inizializza();
    return *percorso;
}

std::optional<std::string> SaveManager::Scrivi(std::string_view chiave, std::string contenuto,
                                               bool nomeFileCriptato) {
    const auto file = FileOf(chiave, nomeFileCriptato);
    if (chiave.empty()) PlatformLog(LogLevel::Warning, "SaveManager: La chiave non può essere vuota!");
    if (chiave.empty() || !file) return {};
    // A record that can't be written, as on a full disk, leaves the old one.
    const fs::path fresh = file->string() + ".new";
    // The flush is part of the test, so an error that shows only when the buffer is written out
    // counts too.
    if (std::ofstream out(fresh, std::ios::binary); !(out << contenuto << std::flush)) {
        fs::remove(fresh);
        throw std::runtime_error("Can't write " + file->string());
    }
    // The stream was closed with the if, so the complete file takes the old one's place.
    fs::rename(fresh, *file);
    return contenuto;
}

std::string SaveManager::Leggi(std::string_view chiave, bool valoreCriptato, bool nomeFileCriptato) {
    if (!Esiste(chiave, nomeFileCriptato)) return {};
    // Esiste has already accepted the key, so there is a path to dereference.
    const fs::path file = *FileOf(chiave, nomeFileCriptato);
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error("Can't read " + file.string());
    const std::string text(std::istreambuf_iterator<char>(in), {});
    return valoreCriptato ? RastelFramework::FromBase64(text) : text;
}

bool SaveManager::Esiste(std::string_view chiave, bool criptato) {
    const auto file = FileOf(chiave, criptato);
    return file && fs::is_regular_file(*file);
}

bool SaveManager::Cancella(std::string_view chiave, bool nomeFileCriptato) {
    return Esiste(chiave, nomeFileCriptato) && fs::remove(*FileOf(chiave, nomeFileCriptato));
}

void SaveManager::CancellaTutto() {
    // Goes by folder, not by extension, so a leftover ".new" file is removed as well.
    for (const fs::directory_entry& entry : fs::directory_iterator(PrendiPercorsoSalvataggio()))
        if (!entry.is_directory()) fs::remove(entry);
}
