// The paint canvas: what its camera sees stays as paint, and the share of each colour can be measured.
// Brushes are the shapes, sprites, trails and particles on the camera's layers (Renderer::Stamp). It needs no
// GPU, so headless runs are fast and deterministic.
#pragma once

#include "runtime/draw/Material.h"
#include "runtime/draw/Raster.h"
#include "runtime/object/Component.h"
#include "runtime/object/Event.h"

class Camera;
class PaintTexture;

class CameraDrawTexture : public Component {
public:
    enum class Filtro { Point, Bilinear };
    enum class Formato { RGBA8 }; // the only format that textures have
    using EventoTela = Event<PictureRef>;

    // Gets the camera's picture as "_RenderTextureCamera" and the canvas as "_RenderTextureOutput".
    MaterialRef materialeSuCuiDisegnare;
    Ref<Camera> telecameraCheDisegna; // none takes this object's own
    bool onStart = true;
    bool creaAtRuntime = true; // false keeps the target that the camera has
    bool limitaDimensioneMassimaPerDevice = true;
    int width = 1024, height = 1024;
    Formato formatoRenderTexture = Formato::RGBA8, formatoColore = Formato::RGBA8;
    Filtro modalitaFiltro = Filtro::Bilinear, modalitaFiltroOutput = Filtro::Bilinear;
    bool doubleBufferedOutput = true; // without the previous canvas only this frame's stamps show
    Vec2Int risoluzioneControlliPercentuale{32, 32};
    bool autoResize = false; // the canvas and its quad take the camera's aspect
    Ref<Object> quadTela;    // its sprite shows the canvas, one unit square before its scale
    int dimensioneMassima = 1024;
    EventoTela eventoInizializzato;

    bool inizializzato = false;

    void Inizializza();
    void Inizializza(int width, int height);
    void Resetta();
    void ResizeQuadTexture();

    // The share of the canvas that has this colour, from 0 to 1.
    float PercentualeColore(Color colore, float tolleranza, bool ancheAlfa);
    // The mean of each channel.
    Color PercentualeCanaleRGBA();
    // The mean brightness: 0 is black.
    float PercentualeNero();
    // The same from 0 to 255.
    static float AverageColor(const Raster& pixels);
    // The canvas at the control size, which is what gets measured. Empty before `Inizializza`.
    const Raster& CopiaRenderTextureInTextureControllo();

    void OnCreated() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    void ChooseSize();

    std::shared_ptr<PaintTexture> canvas_;
    Raster control_;
};
ENUM_NAMES(CameraDrawTexture::Filtro, Point, Bilinear)
ENUM_NAMES(CameraDrawTexture::Formato, RGBA8)
