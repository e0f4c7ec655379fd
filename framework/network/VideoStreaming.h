// A film behind a thumbnail, which stays until the film has run for `delay`. The player draws the film
// itself, so it lies on or below the object of `immagineVideo`, whose place it takes.
#pragma once

#include "runtime/object/Event.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Image.h"
#include "runtime/video/VideoPlayer.h"

class VideoStreaming : public Component {
public:
    bool onStart = true, usaAudio = true; // `onStart`: whenever it is enabled
    PictureRef thumbnail;
    float delay = 0.15f;
    Ref<SoundSource> sorgenteAudio;
    Event<> eventoOnPlay;
    Ref<Image> immagineVideo, immagineThumbnail; // without the second, the first shows the thumbnail
    Ref<VideoPlayer> lettoreVideo;

    bool inizializzato = false;
    bool isInizializzando() const { return avvio_.IsRunning(); }

    void Play(Callback<void()> callback = {});
    // None: `thumbnail`.
    void ApplicaThumbnail(PictureRef texture = {});
    // Takes player, image and sound from its own object.
    void Reset();
    void OnEnabled() override;

private:
    Routine Avvia(Callback<void()> callback);
    // One of the two images, or the player.
    void Mostra(const Graphic* graphic);

    RoutineHandle avvio_;
};
