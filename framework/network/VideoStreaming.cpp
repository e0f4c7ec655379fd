/*
 * Starts a film behind a still picture and swaps the two once the film has run for a moment.
 * OnEnabled puts up the thumbnail and calls Play a frame later; Play runs Avvia, whose handle also
 * blocks a second start.
 */
#include "framework/network/VideoStreaming.h"

#include "framework/hub/Objects.h"

DESCRIBE(VideoStreaming, Component) {
    FIELDS(immagineVideo, lettoreVideo, onStart, usaAudio, thumbnail, delay, eventoOnPlay);
    MAY_BE_NONE(sorgenteAudio, immagineThumbnail);
}

void VideoStreaming::Reset() {
    lettoreVideo = object.GetInChildren<VideoPlayer>();
    immagineVideo = object.Get<Image>();
    sorgenteAudio = object.Get<SoundSource>();
}

void VideoStreaming::OnEnabled() {
    // A start still marked as running would make Play do nothing.
    avvio_.Stop();
    if (!onStart) return;
    ApplicaThumbnail();
    RastelFramework::InvokeNextFrame(*this, [this] { Play(); });
}

void VideoStreaming::Play(Callback<void()> callback) {
    // A call during a start is dropped together with its callback.
    if (!isInizializzando()) avvio_ = Run(Avvia(callback));
}

Routine VideoStreaming::Avvia(Callback<void()> callback) {
    if (immagineThumbnail) Mostra(immagineThumbnail.Get());
    co_await NextFrame();
    lettoreVideo->Play();
    inizializzato = true;
    if (usaAudio && sorgenteAudio) sorgenteAudio->Play();
    eventoOnPlay.Invoke();
    // The film already plays here, still at alpha 0 if a thumbnail covers it.
    if (delay != 0) co_await RealSeconds(delay);
    callback();
    Mostra(lettoreVideo.Get());
}

void VideoStreaming::ApplicaThumbnail(PictureRef texture) {
    Image& image = immagineThumbnail ? *immagineThumbnail : *immagineVideo;
    image.picture = texture ? texture : thumbnail;
    Mostra(&image);
}

// By alpha, since a player that is switched off would stop.
void VideoStreaming::Mostra(const Graphic* graphic) {
    for (Graphic* each :
         std::initializer_list<Graphic*>{immagineVideo.Get(), immagineThumbnail.Get(), lettoreVideo.Get()})
        if (each) each->rendererAlpha = each == graphic ? 1 : 0;
}
