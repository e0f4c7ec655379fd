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

// What is switched on below an object, be it on itself or not.
static std::vector<SpriteRenderer*> SpritesOf(const Object& top) {
    auto sprites = top.AllInChildren<SpriteRenderer>(Include::Inactive);
    std::erase_if(sprites, [&top](const SpriteRenderer* sprite) {
        const Object* above = &sprite->object;
        while (above != &top && above->IsActiveSelf()) above = above->Parent();
        return above != &top;
    });
    return sprites;
}

void SpriteGroup::Fetch(const Object& object, std::vector<Ref<SpriteRenderer>>& list,
                        std::vector<Color>& ownColors) {
    const auto sprites = SpritesOf(object);
    std::vector<Color> now;
    for (const SpriteRenderer* sprite : sprites) now.push_back(sprite->color);
    // Who leaves the group looks as it did before, and may join again.
    for (std::size_t i = 0; i < std::min(list.size(), ownColors.size()); ++i)
        if (list[i]) list[i]->color = ownColors[i];
    list.assign(sprites.begin(), sprites.end());
    ownColors.clear();
    for (std::size_t i = 0; i < sprites.size(); ++i)
        ownColors.push_back(std::exchange(sprites[i]->color, now[i]));
}

void SpriteGroup::ImpostaValoriIniziali() {
    coloriIniziali.clear();
    for (const auto& sprite : listaSpriteRenderer) coloriIniziali.push_back(sprite ? sprite->color : Color());
}

void SpriteGroup::ReimpostaValoriIniziali() {
    const std::size_t count = std::min(listaSpriteRenderer.size(), coloriIniziali.size());
    for (std::size_t i = 0; i < count; ++i)
        if (listaSpriteRenderer[i]) listaSpriteRenderer[i]->color = coloriIniziali[i];
}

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
