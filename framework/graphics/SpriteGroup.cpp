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

using Sprites = std::vector<Ref<SpriteRenderer>>;

// What is switched on below an object, be it on itself or not.
static void Gather(const Object& object, Sprites& sprites) {
    for (const auto& component : object.Components())
        if (auto sprite = As<SpriteRenderer>(*component)) sprites.push_back(sprite);
    for (const Object& child : object.Children())
        if (child.IsActiveSelf()) Gather(child, sprites);
}

static std::vector<Color> ColorsOf(const Sprites& sprites) {
    std::vector<Color> colors;
    for (const auto& sprite : sprites) colors.push_back(sprite ? sprite->color : Color());
    return colors;
}

static void SetColors(const Sprites& sprites, const std::vector<Color>& colors) {
    for (std::size_t i = 0; i < std::min(sprites.size(), colors.size()); ++i)
        if (sprites[i]) sprites[i]->color = colors[i];
}

void SpriteGroup::Fetch(const Object& object, Sprites& list, std::vector<Color>& ownColors) {
    Sprites sprites;
    Gather(object, sprites);
    const std::vector<Color> now = ColorsOf(sprites);
    // Who leaves the group looks as it did before, and may join again.
    SetColors(list, ownColors);
    list = std::move(sprites);
    ownColors = ColorsOf(list);
    SetColors(list, now);
}

void SpriteGroup::ImpostaValoriIniziali() { coloriIniziali = ColorsOf(listaSpriteRenderer); }

void SpriteGroup::ReimpostaValoriIniziali() { SetColors(listaSpriteRenderer, coloriIniziali); }

void SpriteGroup::SetAlfa(float value) {
    OnCreated();
    colore.a = value;
    for (const auto& sprite : listaSpriteRenderer)
        if (sprite) sprite->color.a = value;
}

void SpriteGroup::SetColore(Color value) {
    OnCreated();
    alfa = value.a;
    for (const auto& sprite : listaSpriteRenderer)
        if (sprite) sprite->color = value;
}
