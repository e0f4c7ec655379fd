/*
 * Plays a film by the clock: OnFrame moves the time on and wraps it at the film's length, Frame
 * turns it into a number, and Draw fetches that picture. The film opens with the first Play or
 * SetFrame and is let go in OnDisabled.
 */
#include "runtime/video/VideoPlayer.h"

#include "runtime/content/ContentFolder.h"
#include "runtime/draw/Painter.h"
#include "runtime/object/World.h"
#include "runtime/video/Film.h"

DESCRIBE(VideoPlayer, Graphic) { FIELDS(video); }

// Defined here, where Film is complete and unique_ptr can delete it.
VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

Film& VideoPlayer::Open() {
    if (!film_) film_ = Film::Open(ContentFolder() + "/films/" + video + ".webm");
    return *film_;
}

void VideoPlayer::Play() {
    // Comes first: if it throws, `isPlaying_` stays false, and OnFrame relies on a playing film
    // being open.
    Open();
    isPlaying_ = true;
}

// The middle of the frame, so that no rounding leads to its neighbour.
void VideoPlayer::SetFrame(long long frame) { time_ = (double(frame) + 0.5) / Open().FrameRate(); }
long long VideoPlayer::Frame() const { return film_ ? (long long)(time_ * film_->FrameRate()) : 0; }

void VideoPlayer::OnFrame() {
    if (!isPlaying_) return;
    const double length = double(film_->FrameCount()) / film_->FrameRate();
    time_ = std::fmod(time_ + TheWorld().clock.unscaledDelta, length);
}

void VideoPlayer::OnDisabled() {
    isPlaying_ = false;
    film_ = nullptr;
    picture_ = {};
}

void VideoPlayer::Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) {
    if (!film_) return;
    const Raster& now = film_->FrameAt(Frame());
    // The texture is made once and then given each new picture.
    if (!picture_.sheet)
        picture_ = Picture::Whole(std::make_shared<Texture>(now));
    else
        picture_.sheet->Change(now);
    painter.Draw(picture_, place.Moved(area.Center()), tint, {.size = area.size});
}
