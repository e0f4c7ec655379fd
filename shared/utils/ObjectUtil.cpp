/*
 * Names, clears, fades, copies and lifts objects together with what hangs below them. Most of it
 * walks the tree and picks out components by type. CrossFadeAlphaCo calls SetAlpha frame by frame,
 * and PlayTemplate takes the life of a copy from GetTemplateDuration.
 */
#include "shared/utils/ObjectUtil.h"

#include "runtime/draw/Particles.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/World.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Graphic.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Utils {

std::string ObjectUtil::GetPath(const Object* object) { return object ? object->Path() : "[null]"; }
std::string ObjectUtil::GetPath(const Component* component) {
    return component ? component->object.Path() : "null";
}

void ObjectUtil::DeleteAllChildren(Object& object) {
    // Gathered first, because detaching a child changes the very list that Children() walks.
    std::vector<Object*> children;
    for (Object& child : object.Children()) children.push_back(&child);
    for (Object* child : children) {
        child->Destroy();
        child->SetParent(nullptr);
    }
}

// ---- Fading ----

void ObjectUtil::SetAlpha(Graphic* graphic, float alpha) {
    if (graphic) graphic->rendererAlpha = alpha;
}
void ObjectUtil::SetAlpha(SpriteRenderer* sprite, float alpha) {
    if (sprite) sprite->color.a = alpha;
}
void ObjectUtil::SetAlpha(Object& object, float alpha) {
    // Only the object's own group is set; groups further down keep their alpha.
    if (auto group = object.Get<CanvasGroup>()) group->alpha = alpha;
    object.EachInTree([&](Object& each) {
        for (const auto& component : each.Components()) {
            // Anything but a sprite becomes null here and is passed over. Sprites get this alpha
            // outright, whatever they had before.
            SetAlpha(dynamic_cast<SpriteRenderer*>(component.get()), alpha);
            if (alpha >= PARTICLE_SYSTEM_ALPHA_CAP) continue;
            if (auto* particles = dynamic_cast<Particles*>(component.get())) particles->Clear();
        }
    });
}

void ObjectUtil::CrossFadeAlpha(Graphic& graphic, float from, float to, float duration) {
    SetAlpha(&graphic, from);
    graphic.CrossFadeAlpha(to, duration);
}

// The last alpha is exactly `to`.
static Routine CrossFade(Ref<Object> object, float from, float to, float duration) {
    const Clock& clock = TheWorld().clock;
    const double start = clock.unscaledNow;
    for (float part = 0; part < 1 && object;) {
        // From 1 to 0.2 over 1 s, half a second gives part 0.5 and alpha 0.6. A duration of 0 goes
        // straight to the end and is not divided by.
        part = duration > 0 ? std::min(float((clock.unscaledNow - start) / duration), 1.0f) : 1;
        ObjectUtil::SetAlpha(*object, part < 1 ? from + part * (to - from) : to);
        co_await NextFrame();
    }
}
Routine ObjectUtil::CrossFadeAlphaCo(Object& object, float from, float to, float duration) {
    // The routine holds a Ref, which turns false when the object is destroyed and so ends the
    // fade; a plain reference would dangle.
    return CrossFade(object, from, to, duration);
}

// ---- Effects and order ----

float ObjectUtil::GetTemplateDuration(const Object& object) {
    const auto particles = object.Get<Particles>();
    return particles ? particles->duration : 1;
}

Object* ObjectUtil::PlayTemplate(Object* effect, Object* parent) {
    if (!effect) {
        Log::Error("ObjectUtil.PlayTemplate: the animation template is missing");
        return nullptr;
    }
    Object& copy = effect->Copy(parent);
    copy.Destroy(GetTemplateDuration(copy));
    return &copy;
}

int ObjectUtil::UpdateLayerOrder(Object& popup, int topmostLayerOrder) {
    const Canvas* canvas = Canvas::Of(popup);
    // Worked out before the walk, which changes the canvas's own order. With the canvas at 10 and
    // 100 wanted, it is 90, so an inner canvas at 12 gets 102 and stays above.
    const int offset = canvas ? topmostLayerOrder - canvas->order : 0;
    int highest = -1;
    const auto lift = [&](auto* drawn) {
        if (!drawn || drawn->sortingLayer != SortingLayer::Popups) return;
        drawn->order += offset;
        highest = std::max(highest, drawn->order);
    };
    popup.EachInTree([&](Object& each) {
        for (const auto& component : each.Components()) {
            lift(dynamic_cast<Renderer*>(component.get()));
            lift(dynamic_cast<SortingGroup*>(component.get()));
        }
    });
    return highest;
}

} // namespace Ostrevan::Shared::Utils
