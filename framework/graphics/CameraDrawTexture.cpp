/*
 * Collects what a camera sees on a canvas that lasts from frame to frame, and measures the colours
 * on it. `Inizializza` has to come first: it settles the size, makes the canvas and hands its
 * picture to the material, the quad's sprite and the listeners. From then on each late frame
 * stamps the camera's view onto that canvas. The measuring methods first copy the canvas to a
 * small control raster and count or average there, so their cost and precision depend on the
 * control size.
 */
#include "framework/graphics/CameraDrawTexture.h"

#include "framework/hub/Colors.h"
#include "framework/hub/Objects.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/PaintTexture.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

DESCRIBE(CameraDrawTexture, Component) {
    FIELDS(materialeSuCuiDisegnare, onStart, creaAtRuntime, limitaDimensioneMassimaPerDevice);
    FIELDS(width, height, formatoRenderTexture, formatoColore, modalitaFiltro, modalitaFiltroOutput);
    FIELDS(doubleBufferedOutput, risoluzioneControlliPercentuale, autoResize, dimensioneMassima,
           eventoInizializzato);
    MAY_BE_NONE(telecameraCheDisegna, quadTela);
    OPERATIONS(Resetta, ResizeQuadTexture);
    // `Inizializza` is overloaded, so the cast is needed to pick the version without parameters.
    type.Operation<static_cast<void (Self::*)()>(&Self::Inizializza)>("Inizializza");
    type.Order(1000); // after the brushes have moved and their trails have followed
}

namespace {
// The four channels lie side by side, so `i % 4` picks the sum. Two pixels with red 255 and 0 give
// 255 / (255 * 2) = 0.5. The `max` makes an empty image come out as 0 instead of dividing by zero.
Color Mean(const Raster& image) {
    std::int64_t sums[4] = {};
    for (std::size_t i = 0; i < image.pixels.size(); ++i) sums[i % 4] += image.pixels[i];
    const double full = 255.0 * std::max(image.width * image.height, 1);
    const auto mean = [&](int channel) { return float(double(sums[channel]) / full); };
    return {mean(0), mean(1), mean(2), mean(3)};
}
} // namespace

void CameraDrawTexture::OnCreated() {
    if (!telecameraCheDisegna) telecameraCheDisegna = object.Get<Camera>();
}

void CameraDrawTexture::OnStarted() {
    if (onStart) Inizializza();
}

// The size asked for is a wish: `ChooseSize` may shrink it to the screen, and with `autoResize`
// replaces it altogether.
void CameraDrawTexture::Inizializza(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    Inizializza();
}

void CameraDrawTexture::Inizializza() {
    if (!telecameraCheDisegna) throw std::logic_error(object.Path() + ": the paint canvas has no camera");
    Resetta();
    ChooseSize();
    Camera& camera = *telecameraCheDisegna;
    // A target that is kept also keeps its own size and smoothing, which may differ from those set
    // here.
    if (creaAtRuntime || !camera.target) {
        camera.target = std::make_shared<DrawnTexture>(width, height);
        camera.target->smooth = modalitaFiltro == Filtro::Bilinear;
    }
    // A camera that clears its target is rendered only when something shows that.
    camera.clears = true;
    // Transparent, so that what no brush has touched keeps an alpha of 0 and can be told from
    // black paint.
    camera.background = Color(0, 0, 0, 0);
    canvas_ = std::make_shared<PaintTexture>(width, height);
    canvas_->smooth = modalitaFiltroOutput == Filtro::Bilinear;

    // Material, sprite and listeners share this one picture of the canvas, so none has to be told
    // when paint is added.
    const auto picture = std::make_shared<const Picture>(Picture::Whole(canvas_));
    // The template's material would carry the textures into the next game.
    materialeSuCuiDisegnare =
        std::make_shared<Material>(materialeSuCuiDisegnare ? *materialeSuCuiDisegnare : Material());
    materialeSuCuiDisegnare->SetPicture("_RenderTextureCamera",
                                        std::make_shared<Picture>(Picture::Whole(camera.target)));
    materialeSuCuiDisegnare->SetPicture("_RenderTextureOutput", picture);
    if (auto sprite = quadTela ? quadTela->Get<SpriteRenderer>() : nullptr) {
        sprite->picture = picture;
        // One unit square, so the quad's scale alone sets how large the canvas appears.
        sprite->size = {1, 1};
    }
    eventoInizializzato.Invoke(picture);
    control_ = Raster(std::max(risoluzioneControlliPercentuale.x, 1),
                      std::max(risoluzioneControlliPercentuale.y, 1));
    inizializzato = true;
    // Clears once more in the next frame, so paint stamped before then doesn't stay.
    RastelFramework::InvokeNextFrame(*this, [this] { Resetta(); });
}

void CameraDrawTexture::ChooseSize() {
    const float aspect = telecameraCheDisegna->Aspect();
    const Vec2 screen = drawing->ScreenSize();
    const int limit = int(aspect > 1 ? screen.x : screen.y);
    // Makes the longer side `longest` and derives the other from the ratio. 2048 x 1024 on a
    // screen 1280 wide gives a longest side of 1280 and a ratio of 2, hence 1280 x 640.
    const auto fit = [&](int longest, float ratio) {
        width = ratio > 1 ? longest : int(ratio * float(longest));
        height = ratio > 1 ? int(float(longest) / ratio) : longest;
    };
    if (autoResize) {
        // The lowered value is written back to the field and so holds for later calls too.
        if (limitaDimensioneMassimaPerDevice) dimensioneMassima = std::clamp(dimensioneMassima, 0, limit);
        ResizeQuadTexture();
        fit(dimensioneMassima, aspect);
    } else if (limitaDimensioneMassimaPerDevice) {
        // The ratio is worked out before `fit` runs, which matters because `fit` overwrites
        // `width` and `height`.
        fit(std::clamp(std::max(width, height), 0, limit), float(width) / float(std::max(height, 1)));
    }
    // Rounding down or a limit of 0 can leave a side at 0; a texture gets at least one pixel each
    // way.
    width = std::max(width, 1);
    height = std::max(height, 1);
}

void CameraDrawTexture::ResizeQuadTexture() {
    if (!quadTela) return;
    // The height stays and the width follows the camera: a scale of 3 at an aspect of 2 becomes 6
    // x 3.
    const float tall = quadTela->LocalScale().y;
    quadTela->SetLocalScale({tall * telecameraCheDisegna->Aspect(), tall, 1});
}

void CameraDrawTexture::Resetta() {
    if (canvas_) canvas_->Clear();
}

void CameraDrawTexture::OnLateFrame() {
    if (!inizializzato) return;
    // Clearing has to come before the stamp, or this frame's paint would be lost as well.
    if (!doubleBufferedOutput) Resetta();
    if (telecameraCheDisegna && telecameraCheDisegna->IsActive())
        drawing->Stamp(*telecameraCheDisegna, *canvas_);
}

const Raster& CameraDrawTexture::CopiaRenderTextureInTextureControllo() {
    // Before `Inizializza` the control raster is empty, so the loops don't run and the missing
    // canvas isn't touched.
    for (int y = 0; y < control_.height; ++y)
        for (int x = 0; x < control_.width; ++x) {
            // The pixel in the middle of each cell.
            const Raster& painted = canvas_->Painted();
            // Whole-number arithmetic for (x + 0.5) * width / cells. With 640 pixels and 32 cells,
            // cell 0 reads column 10 and cell 31 column 630. At equal sizes each cell reads its
            // own pixel.
            const int column = (2 * x + 1) * painted.width / (2 * control_.width);
            const int row = (2 * y + 1) * painted.height / (2 * control_.height);
            std::copy_n(painted.At(column, row), 4, control_.At(x, y));
        }
    return control_;
}

float CameraDrawTexture::PercentualeColore(Color colore, float tolleranza, bool ancheAlfa) {
    const Raster& control = CopiaRenderTextureInTextureControllo();
    int equal = 0;
    for (int y = 0; y < control.height; ++y)
        for (int x = 0; x < control.width; ++x)
            equal += RastelFramework::IsUguale(control.ColorAt(x, y), colore, tolleranza, ancheAlfa);
    // The share is of control cells: 512 equal ones out of 32 x 32 give 0.5.
    return float(equal) / float(std::max(control.width * control.height, 1));
}

Color CameraDrawTexture::PercentualeCanaleRGBA() { return Mean(CopiaRenderTextureInTextureControllo()); }

float CameraDrawTexture::PercentualeNero() {
    // `AverageColor` works from 0 to 255, so this brings the value back to 0 to 1. Alpha has no
    // part in it.
    return AverageColor(CopiaRenderTextureInTextureControllo()) / 255;
}

float CameraDrawTexture::AverageColor(const Raster& pixels) {
    const Color mean = Mean(pixels);
    return (mean.r + mean.g + mean.b) / 3 * 255;
}
