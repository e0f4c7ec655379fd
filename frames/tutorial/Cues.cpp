/*
 * Keeps the touches, pops and captions of a slide and draws those that belong to a given moment.
 * Adding only stores them, with touches grouped into one hand for each seat and control. Draw
 * changes none of it: it builds a Pass from the painter, area, camera and time, and Pass works out
 * every knob, ripple, hand and text from that time, so moments can be drawn in any order.
 */
#include "frames/tutorial/Cues.h"

#include "frames/seats/SeatLook.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"

#include <algorithm>

namespace Ostrevan::Brisolas::Tutorials {

using Game::SeatLook;

static constexpr float POP_SECONDS = 1.1f, RIPPLE_SECONDS = 0.4f;
static constexpr float LONGEST_HOVER = 1; // between two touches; after a longer pause the hand comes anew
static constexpr float CONTROL_SIZE = 210, CONTROL_MARGIN = 36, KNOB_REACH = 62;
static constexpr Vec2 CAPTION_SIZE{700, 110};

static float Eased(float part) { return Clamp01(part) * Clamp01(part) * (3 - 2 * Clamp01(part)); }

// The corner of the card at which a seat sits.
static Vec2 CornerOf(Cues::Player seat) {
    using enum Cues::Player;
    return {seat == RED || seat == GREEN || seat == BLUE2 ? 1.0f : -1.0f,
            seat == BLUE || seat == GREEN || seat == BLUE2 ? 1.0f : -1.0f};
}

// The box is centred on the origin, so a text is drawn by giving its middle. Long texts may shrink
// to half the size.
static TextLayout LaidOut(const std::string& text, float size, Vec2 box) {
    TextLayout layout;
    layout.Set(drawing->fonts, text, {.size = size, .smallest = size / 2}, {box / -2, box});
    return layout;
}

Cues::Cues()
    : hand_(drawing->pictures.Find("frames/hand")),
      joystick_(drawing->pictures.Find("frames/joystick")) {}

// The first touch of a seat on a control creates its hand, so no hand is ever without touches.
// They stay sorted by start, which DrawHand's search needs; touches with equal starts keep the
// order in which they were added.
void Cues::Add(Touch touch) {
    auto hand = std::ranges::find_if(
        hands_, [&](const Hand& each) { return each.seat == touch.seat && each.on == touch.on; });
    if (hand == hands_.end()) {
        const PictureRef mark = SeatLook::Of(touch.seat).Picture("mark");
        hand = hands_.insert(hand, {touch.seat, touch.on, {}, mark});
    }
    const auto later = std::ranges::upper_bound(hand->touches, touch.start, {}, &Touch::start);
    hand->touches.insert(later, std::move(touch));
}

void Cues::AddPop(const std::string& text, Player seat, Vec3 point, float start) {
    pops_.push_back({LaidOut(text, 120, {}), start, start + POP_SECONDS, seat, point});
}

void Cues::AddCaption(const std::string& text, float start, float end) {
    captions_.push_back({LaidOut(text, 42, CAPTION_SIZE - Vec2(50, 10)), start, end, {}, {}});
}

void Cues::SetButtonText(const std::string& text) {
    buttonText_ = LaidOut(text, 58, {CONTROL_SIZE - 40, 70});
}

// Lives for one call of Draw, as it holds references to that call's arguments.
struct Cues::Pass {
    const Cues& cues;
    Painter& painter;
    const Affine& place;
    const Rect& area;
    const Camera& camera;
    float time;

    Vec2 OnCard(Vec3 point) const { return area.min + camera.WorldToViewport(point).xy() * area.size; }

    // Upright for whoever sits there.
    Affine Facing(Player seat, Vec2 point, float scale = 1, float turn = 0) const {
        const Quat rotation = Quat::AroundZ(turn + (CornerOf(seat).y > 0 ? 180.0f : 0.0f));
        return place * Affine::At(point, rotation, {scale, scale, 1});
    }

    // In the seat's corner; a button makes way for a joystick.
    Vec2 ControlOf(const Hand& hand) const {
        // The inset to a control's middle is 36 + 105 = 141. Beside a joystick it becomes 3 * 141
        // - 36 = 387, which is one control and one margin further in.
        const bool isBeside =
            hand.on == On::Button && std::ranges::any_of(cues.hands_, [&](const Hand& other) {
                return other.seat == hand.seat && other.on == On::Joystick;
            });
        const float inset = CONTROL_MARGIN + CONTROL_SIZE / 2;
        const Vec2 reach = area.size / 2 - Vec2(isBeside ? 3 * inset - CONTROL_MARGIN : inset, inset);
        return area.Center() + CornerOf(hand.seat) * reach;
    }

    // Touches take seconds since their own start, and clamping lets a hand that is still coming or
    // already leaving use the nearest end. A button's tip is fixed, with its offset reversed for
    // the seats at the top.
    Vec2 TipOf(const Hand& hand, const Touch& touch, float when) const {
        if (hand.on == On::Button) return ControlOf(hand) + Vec2(-20, 44) * CornerOf(hand.seat).y;
        const Vec3 at = touch.at(std::clamp(when, touch.start, touch.end) - touch.start);
        if (hand.on == On::Field) return OnCard(at);
        return ControlOf(hand) + ClampLength(at.xy(), 1) * KNOB_REACH;
    }

    // The end is left out, so where one touch ends as another starts, the later one counts.
    const Touch* Touching(const Hand& hand) const {
        for (const Touch& touch : hand.touches)
            if (touch.start <= time && time < touch.end) return &touch;
        return nullptr;
    }

    void DrawRound(Player seat, const Affine& at, float size, float lip) const {
        const Palette::Tone& tone = SeatLook::Of(seat).tone;
        painter.Draw(
            Plate{.size = {size, size}, .radius = size / 2, .face = tone.face, .edge = tone.edge, .lip = lip},
            at);
    }

    void DrawButton(const Hand& hand) const {
        // A pressed button moves down by 10, shrinks to 0.95 and keeps 3 of its lip of 13. Down is
        // towards the player, as Facing has turned it.
        const float sunk = Touching(hand) ? 10 : 0;
        const Affine at = Facing(hand.seat, ControlOf(hand), 1 - sunk / 200).Moved({0, -sunk});
        DrawRound(hand.seat, at, CONTROL_SIZE, 13 - sunk);
        const Color words = SeatLook::Of(hand.seat).words;
        if (cues.buttonText_.Glyphs().empty())
            painter.Draw(*hand.mark, at.Scaled(100 / hand.mark->size.y), words);
        else
            painter.Draw(cues.buttonText_, at, words);
    }

    void DrawJoystick(const Hand& hand) const {
        const Affine field = place.Moved(ControlOf(hand));
        painter.Circle(field, CONTROL_SIZE / 2, Color().WithAlpha(0.6f));
        painter.Draw(*cues.joystick_, field.Scaled(CONTROL_SIZE / cues.joystick_->size.x),
                     SeatLook::Of(hand.seat).tone.face);
        const Touch* touch = Touching(hand);
        DrawRound(hand.seat, Facing(hand.seat, touch ? TipOf(hand, *touch, time) : ControlOf(hand)), 108, 8);
    }

    // The band that is pulled, and dots where the shot will go.
    void DrawAim(Vec2 from, Vec2 tip) const {
        // The dots run opposite to the pull and half as far again: a pull of 80 gives 120, with
        // dots at 56, 84 and 112. A pull of 37 or less gives none.
        const Color white = Color().WithAlpha(0.85f);
        const LinePoint band[] = {{from, 8, white.WithAlpha(0.3f)}, {tip, 26, white}};
        painter.Line(band, place);
        const Vec2 ahead = (from - tip) * 1.5f;
        for (float way = 56; way < ahead.Length(); way += 28)
            painter.Circle(place.Moved(from + ahead.Normalized() * way), 6, white);
    }

    void DrawMarks(const Hand& hand) const {
        for (const Touch& touch : hand.touches) {
            // Ripples count from a touch's start and may outlast it. The root makes them spread
            // fast at first: after 0.1 seconds the radius is already 54, halfway.
            const float part = (time - touch.start) / RIPPLE_SECONDS;
            if (part >= 0 && part < 1)
                painter.Circle(place.Moved(TipOf(hand, touch, touch.start)),
                               Lerp(24.0f, 84.0f, std::sqrt(part)), Color().WithAlpha(0.9f * (1 - part)), 10);
        }
        const Touch* touch = Touching(hand);
        if (!touch || hand.on != On::Field) return;
        if (touch->aims) DrawAim(TipOf(hand, *touch, touch->start), TipOf(hand, *touch, time));
        painter.Circle(place.Moved(TipOf(hand, *touch, time)), 30, Color().WithAlpha(0.45f));
    }

    // `lift` is 0 on the glass and 1 above it, `away` 1 once the hand has left.
    void DrawHand(const Hand& hand, Vec2 tip, float lift, float away) const {
        const Color skin = Lerp(Color(), SeatLook::Of(hand.seat).tone.face, 0.22f);
        const Affine at = Facing(hand.seat, tip, 0.82f + 0.1f * lift, 18);
        painter.Draw(*cues.hand_, at.Moved({0, -18 * lift - 150 * away}), skin.WithAlpha(1 - away));
    }

    void DrawHand(const Hand& hand) const {
        if (const Touch* touch = Touching(hand)) return DrawHand(hand, TipOf(hand, *touch, time), 0, 0);
        // Without a touch now, the hand is between its neighbours in time. A missing neighbour
        // counts as APPROACH away, so it is never the nearer one when the hand is drawn. Close
        // touches make the hand glide from one to the other; otherwise it shows only within
        // APPROACH of a touch, fading as it comes or goes.
        const auto upcoming = std::ranges::upper_bound(hand.touches, time, {}, &Touch::start);
        const Touch* next = upcoming == hand.touches.end() ? nullptr : &*upcoming;
        const Touch* last = upcoming == hand.touches.begin() ? nullptr : &*(upcoming - 1);
        const float since = last ? time - last->end : APPROACH, until = next ? next->start - time : APPROACH;
        const float lift = Eased(std::min(since, until) / 0.1f);
        if (last && next && since + until < LONGEST_HOVER) {
            const float part = Eased(since / (since + until));
            DrawHand(hand, Lerp(TipOf(hand, *last, time), TipOf(hand, *next, time), part), lift, 0);
        } else if (std::min(since, until) < APPROACH) {
            DrawHand(hand, TipOf(hand, since < until ? *last : *next, time), lift,
                     Eased(InverseLerp(0.1f, APPROACH, std::min(since, until))));
        }
    }

    void DrawPop(const Words& pop) const {
        // Swells to 1.25 by part 0.12, settles at 1 by 0.24, and fades over the last fifth.
        const float part = InverseLerp(pop.start, pop.end, time), alpha = 1 - InverseLerp(0.8f, 1, part);
        const float swell = 1.25f * Eased(part / 0.12f) - 0.25f * Eased((part - 0.12f) / 0.12f);
        const Affine at = place.Moved(OnCard(pop.point) + Vec2(0, 60 * part)).Scaled(swell);
        // A white rim lifts it off any ground.
        for (float angle = 0; angle < 360; angle += 30)
            painter.Draw(pop.text, at.Moved(Rotated(Vec2(9, 0), angle)), Color().WithAlpha(alpha * alpha));
        // The rim uses alpha squared because its twelve copies overlap and would otherwise fade
        // more slowly than this face.
        painter.Draw(pop.text, at, SeatLook::Of(pop.seat).tone.face.WithAlpha(alpha));
    }

    void DrawCaption(const Words& caption) const {
        const Affine at = place.Moved({area.Center().x, area.Max().y - 24 - CAPTION_SIZE.y / 2});
        painter.Draw(Plate{.size = CAPTION_SIZE, .radius = 36, .edge = Palette::White.edge, .lip = 8}, at);
        painter.Draw(caption.text, at, Palette::Ink);
    }
};

// Order matters here: hands come after all controls and marks so that they lie on top, then pops,
// then the caption. Only the first caption added that covers the moment is drawn.
void Cues::Draw(Painter& painter, const Affine& place, const Rect& area, const Camera& camera,
                float time) const {
    const Pass pass{*this, painter, place, area, camera, time};
    for (const Hand& hand : hands_) {
        if (hand.on == On::Button) pass.DrawButton(hand);
        if (hand.on == On::Joystick) pass.DrawJoystick(hand);
        pass.DrawMarks(hand);
    }
    for (const Hand& hand : hands_) pass.DrawHand(hand);
    // The start is left out, as a pop's scale is still 0 there.
    for (const Words& pop : pops_)
        if (pop.start < time && time < pop.end) pass.DrawPop(pop);
    for (const Words& caption : captions_)
        if (caption.start <= time && time < caption.end) return pass.DrawCaption(caption);
}

} // namespace Ostrevan::Brisolas::Tutorials
