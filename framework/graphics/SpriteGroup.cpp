/*
 * Applies one alpha or one colour to a list of sprites and can put back the colours recorded for
 * them. OnCreated fills the list first and the recorded colours second, each only if empty. The
 * two lists are matched by index, so after the sprites change the colours must be recorded again.
 */
#include "framework/graphics/SpriteGroup.h"

#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(SpriteGroup, Component) {
    FIELDS(alfa, colore, listaSpriteRenderer, coloriIniziali);
    OPERATIONS(PrendiChildren, ImpostaValoriIniziali, ReimpostaValoriIniziali, SetAlfa, SetColore,
               SetAlfaEditor, SetColoreEditor);
}

void SpriteGroup::OnCreated() {
    if (listaSpriteRenderer.empty()) PrendiChildren();
    if (coloriIniziali.empty()) ImpostaValoriIniziali();
}

void SpriteGroup::PrendiChildren() {
    const auto sprites = object.AllInChildren<SpriteRenderer>();
    listaSpriteRenderer.assign(sprites.begin(), sprites.end());
}

void SpriteGroup::ImpostaValoriIniziali() {
    coloriIniziali.clear();
    // An empty reference still adds an entry, which keeps later indices in step.
    for (const auto& sprite : listaSpriteRenderer) coloriIniziali.push_back(sprite ? sprite->color : Color());
}

void SpriteGroup::ReimpostaValoriIniziali() {
    const std::size_t count = std::min(listaSpriteRenderer.size(), coloriIniziali.size());
    for (std::size_t i = 0; i < count; ++i)
        if (listaSpriteRenderer[i]) listaSpriteRenderer[i]->color = coloriIniziali[i];
}

void SpriteGroup::SetAlfa(float value) {
    // Without this, a later SetColoreEditor would bring back the older alpha.
    colore.a = value;
    for (const auto& sprite : listaSpriteRenderer)
        if (sprite) sprite->color.a = value;
}

void SpriteGroup::SetColore(Color value) {
    alfa = value.a;
    for (const auto& sprite : listaSpriteRenderer)
        if (sprite) sprite->color = value;
}
