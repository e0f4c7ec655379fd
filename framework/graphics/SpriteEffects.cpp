/*
 * Draws a trail of copies behind a sprite and picks pictures from a list. The trail is built once
 * in `OnStarted`; from then on `OnFrame` recolours it when needed and, at each sampling,
 * `Campiona` spreads the copies between the last pose and the present one. A missing container
 * means not started or already destroyed, and most steps then do nothing. The picture chooser is
 * separate and runs when enabled or when called.
 */
#include "framework/graphics/SpriteEffects.h"

#include "framework/hub/Scalars.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(SpriteMotionBlur, Component) {
    type.Needs<SpriteRenderer>();
    FIELDS(numeroSamples, frequenzaSampling, posizione, scala, rotazione, disegnaSopra);
    OPERATIONS(ImpostaPosizioneSamples, ImpostaScalaSamples, ImpostaRotazioneSamples, DisattivaSamples,
               DistruggiSamples);
}
DESCRIBE(RandomSpriteCasuale, Component) {
    FIELDS(onStart, onEnable, specificaInizio, indiceIniziale, ciclo);
    MAY_BE_NONE(spriteRenderer);
    NOT_EMPTY(listaSprite);
    OPERATIONS(CambiaSprite, Cambia, OnStart);
}

void SpriteMotionBlur::OnStarted() {
    sprite_ = object.Get<SpriteRenderer>();
    before_ = PosaAttuale();
    // The container is a sibling, not a child, so the copies stay behind when the object moves on.
    container_ = Object::Create(object.name + "_MotionBlur", object.Parent());
    for (int i = 0; i < numeroSamples; ++i) {
        auto& sample = Object::Create("Sample", container_.Get()).Add<SpriteRenderer>();
        sample.object.SetLayer(object.Layer());
        // Picture, size and flips are taken once, here; later only colour and order follow the
        // sprite.
        sample.picture = sprite_->picture;
        sample.size = sprite_->size;
        sample.flipX = sprite_->flipX;
        sample.flipY = sprite_->flipY;
        sample.sortingLayer = sprite_->sortingLayer;
        Metti(sample.object, before_);
        samples_.push_back(sample);
    }
    DisattivaSamples();
    Colora();
}

void SpriteMotionBlur::OnEnabled() {
    if (!container_) return;
    // Starting again from the present pose keeps a trail from being drawn from the place where the
    // object was disabled.
    before_ = PosaAttuale();
    for (const auto& sample : samples_) Metti(sample->object, before_);
    container_->SetActive(true);
}

void SpriteMotionBlur::OnDisabled() {
    if (container_) container_->SetActive(false);
}

void SpriteMotionBlur::OnFrame() {
    if (!container_) return;
    if (disegnaSopra != wasAbove_ || sprite_->color != color_) Colora();
    timer_ += TheWorld().clock.unscaledDelta;
    if (timer_ < frequenzaSampling) return;
    // The timer drops to zero without keeping the rest, so a long frame brings one sampling, not
    // several.
    timer_ = 0;
    Campiona();
}

void SpriteMotionBlur::Metti(Object& sample, const Posa& pose) {
    sample.SetPosition(pose.position);
    sample.SetLocalScale(pose.scale);
    sample.SetRotation(pose.rotation);
}

void SpriteMotionBlur::Colora() {
    color_ = sprite_->color;
    wasAbove_ = disegnaSopra;
    const int count = int(samples_.size());
    for (int i = 0; i < count; ++i) {
        // With 5 copies of an opaque sprite, each has alpha 0.2 when drawn above. Drawn below they
        // rise from 0.2 to 1, and their orders run from -1 to -5 relative to the sprite; above,
        // from 5 down to 1.
        samples_[i]->color = color_.WithAlpha((color_.a + float(disegnaSopra ? 0 : i)) / float(count));
        samples_[i]->order = sprite_->order + (disegnaSopra ? count - i : -1 - i);
    }
}

void SpriteMotionBlur::Campiona() {
    Posa now = PosaAttuale();
    // A channel that is switched off keeps its value from the start or the last enabling, because
    // `before_` takes over `now` at the end.
    if (!posizione) now.position = before_.position;
    if (!scala) now.scale = before_.scale;
    if (!rotazione) now.rotation = before_.rotation;
    const auto same = [](Vec3 a, Vec3 b) { return Dot(a - b, a - b) < 1e-10f; };
    // The limits are on squared distance and on the rotations' dot product, so tiny tremors count
    // as rest and hide the copies.
    const bool rests = same(now.position, before_.position) && same(now.scale, before_.scale) &&
                       Dot(now.rotation, before_.rotation) > 0.999999f;

    for (std::size_t i = 0; i < samples_.size(); ++i) {
        // With 5 copies t runs 0.2, 0.4 up to 1: the last copy lies on the present pose and none
        // on the old one.
        const float t = float(i + 1) / float(samples_.size());
        Metti(samples_[i]->object, {jumpPosition_.value_or(Lerp(before_.position, now.position, t)),
                                    jumpScale_.value_or(Lerp(before_.scale, now.scale, t)),
                                    jumpRotation_.value_or(Nlerp(before_.rotation, now.rotation, t))});
        samples_[i]->SetEnabled(!rests);
    }
    // A jump holds for one sampling only; the next trail runs from the new pose again.
    jumpPosition_ = jumpScale_ = std::nullopt;
    jumpRotation_.reset();
    before_ = now;
}

void SpriteMotionBlur::ImpostaPosizioneSamples(Vec3 position) {
    if (container_) jumpPosition_ = position;
}

void SpriteMotionBlur::ImpostaScalaSamples(Vec3 scale) {
    if (container_) jumpScale_ = scale;
}

void SpriteMotionBlur::ImpostaRotazioneSamples(Quat rotation) {
    if (container_) jumpRotation_ = rotation;
}

void SpriteMotionBlur::DisattivaSamples() {
    for (const auto& sample : samples_) sample->SetEnabled(false);
}

void SpriteMotionBlur::DistruggiSamples() {
    // The copies are children of the container and go with it; their references are dropped as
    // well.
    if (container_) container_->Destroy();
    samples_.clear();
}

void RandomSpriteCasuale::CambiaSprite() {
    const int count = int(listaSprite.size());
    // A given start counts only for the first change, and stepping through the list only from the
    // second. A first change without a given start is random even with `ciclo`.
    if (cambiEffettuati == 0 && specificaInizio)
        indiceAttuale = indiceIniziale;
    else if (cambiEffettuati > 0 && ciclo)
        RastelFramework::Incrementa(indiceAttuale, count);
    else
        indiceAttuale = TheWorld().random.Int(0, count);
    Cambia(indiceAttuale);
    ++cambiEffettuati;
}

void RandomSpriteCasuale::Cambia(int indice) {
    if (!spriteRenderer) spriteRenderer = object.Get<SpriteRenderer>();
    // `at` throws for an index outside the list, which includes a bad `indiceIniziale`. A direct
    // call changes neither `indiceAttuale` nor the count.
    spriteRenderer->picture = listaSprite.at(std::size_t(indice));
}

void RandomSpriteCasuale::OnStart() {
    if (onStart && !onEnable) CambiaSprite();
}

void RandomSpriteCasuale::OnEnabled() {
    if (onEnable && !onStart) CambiaSprite();
}
