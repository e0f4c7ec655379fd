/*
 * Picks the text for a language out of a list of translations, reads such a list from content and
 * reports texts that lack a language. Text and size both come from the entry that Trova chooses,
 * so they belong together. CheckLanguages works on the source nodes instead, where the fallback of
 * Trova cannot hide a gap.
 */
#include "framework/text/StringaTradotta.h"

#include "runtime/content/Templates.h"
#include "runtime/services/WorldServices.h"

const Traduzione* StringaTradotta::Trova(const std::vector<Traduzione>& lista, std::string_view lingua) {
    for (const Traduzione& traduzione : lista)
        if (traduzione.lingua == lingua) return &traduzione;
    // The first entry stands in for a language that is absent, so the order in the content
    // matters. An empty list gives null, which the getters turn into an empty text and 0.
    return lista.empty() ? nullptr : &lista.front();
}

const Traduzione* StringaTradotta::Trova() const {
    return Trova(listaTraduzioni, debug ? lingua : services->device->Language());
}

std::string StringaTradotta::GetStringaTradotta() const {
    const Traduzione* traduzione = Trova();
    return traduzione ? traduzione->testo : std::string();
}

int StringaTradotta::GetResize() const {
    const Traduzione* traduzione = Trova();
    return traduzione ? traduzione->resize : 0;
}

void FieldCodec<StringaTradotta>::Read(StringaTradotta& value, const Node& node, ContentReader& reader) {
    value.listaTraduzioni.clear();
    if (node.IsText()) {
        // One entry serves every language, since Trova falls back to the first.
        value.listaTraduzioni.push_back({.testo = node.text});
    } else if (node.IsMap()) {
        for (const NodeEntry& entry : node.entries) {
            if (entry.key == "debug") {
                KindOf<bool>().read(&value.debug, entry.value, reader);
                continue;
            }
            if (entry.key == "lingua") {
                KindOf<std::string>().read(&value.lingua, entry.value, reader);
                continue;
            }
            Traduzione traduzione;
            if (entry.value.IsText())
                traduzione.testo = entry.value.text;
            else
                KindOf<Traduzione>().read(&traduzione, entry.value, reader);
            // Set after the read, so that the key decides the language whatever the entry holds.
            traduzione.lingua = entry.key;
            value.listaTraduzioni.push_back(std::move(traduzione));
        }
    } else {
        reader.Expected(node, "a text, or one for each language as in {en: Play, it: Gioca}");
    }
}

void FieldCodec<StringaTradotta>::Hash(const StringaTradotta& value, StateHash& hash) {
    // Only the translations count; debug and lingua do not change the hash.
    KindOf<std::vector<Traduzione>>().hash(&value.listaTraduzioni, hash);
}

// A map with any of the app's languages for a key is a text, and needs them all.
static void FindUntranslated(const Node& node, const std::string& file, std::vector<ContentError>& errors) {
    std::string missing;
    bool isText = false;
    for (const std::string language : LANGUAGES) {
        const Node* text = node.Find(language);
        isText |= text != nullptr;
        if (!text || (!text->IsMap() && text->text.empty())) missing += " " + language;
    }
    // With en and it as the languages, {en: Play} gives "the text lacks: it", while a map with
    // neither key is no text and passes.
    if (isText && !missing.empty()) errors.push_back({file, node.line, "the text lacks:" + missing});
    for (const Node& item : node.items) FindUntranslated(item, file, errors);
    for (const NodeEntry& entry : node.entries) FindUntranslated(entry.value, file, errors);
}

std::vector<ContentError> CheckLanguages(std::string_view name) {
    std::vector<ContentError> errors;
    // A name without a source gives an empty list, just as complete texts do.
    if (const Node* source = templates->Source(name))
        FindUntranslated(*source, templates->FileOf(name), errors);
    return errors;
}
