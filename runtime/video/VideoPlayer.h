// A film in the interface, without sound. It fills its element and goes round and round, also while the game
// stands still.
//
//   VideoPlayer: {video: Feskarn}
#pragma once

#include "runtime/draw/Picture.h"
#include "runtime/ui/Graphic.h"

class Film;

class VideoPlayer : public Graphic {
public:
    std::string video; // the name of a film that the build has made

    VideoPlayer();
    ~VideoPlayer() override;

    // Both throw when there is no such film.
    void Play();
    void SetFrame(long long frame);
    void Stop() { isPlaying_ = false; }
    bool IsPlaying() const { return isPlaying_; }
    long long Frame() const;

    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Film& Open();

    std::unique_ptr<Film> film_; // only while it plays or is drawn
    Picture picture_;
    double time_ = 0; // seconds into the film
    bool isPlaying_ = false;
};
