#include "runtime/draw/Fonts.h"
#include "runtime/draw/Mesh.h"
#include "runtime/draw/Painter.h"
#include "runtime/draw/TextLayout.h"

#include <gtest/gtest.h>

namespace {
Image Stripes() {
    Image image(60, 60);
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 60; ++x) {
            const bool border = x < 20 || y < 20 || x >= 40 || y >= 40;
            const bool stripe = (x + y) % 20 < 10;
            std::uint8_t* p = image.At(x, y);
            p[0] = border ? 37 : 255,
            p[1] = border   ? 105
                   : stripe ? 197
                            : 255,
            p[2] = border   ? 214
                   : stripe ? 58
                            : 255;
            p[3] = 255;
        }
    return image;
}
} // namespace

// Draws one of everything. DRAW_SHEET=FILE.png keeps the result for the eye.
TEST(Painter, DrawsASheetOfEverything) {
    const auto device = Device::OffScreen(1080, 1600);
    Fonts fonts;
    Painter painter(*device, fonts);
    const Color ink = Color::Hex(0x24304A), red = Color::Hex(0xFF5A5F), redEdge = Color::Hex(0xD93E45),
                blue = Color::Hex(0x3D8BFF), blueEdge = Color::Hex(0x2569D6), green = Color::Hex(0x2ECC71),
                yellow = Color::Hex(0xFFC53A), yellowEdge = Color::Hex(0xE69F14);
    const auto at = [](float x, float y, float turn = 0, float scale = 1) {
        return Affine::At({x, y}, Quat::AroundZ(turn), {scale, scale, scale});
    };
    const auto stripes = std::make_shared<Texture>(Stripes());
    Mesh box = Mesh::Box({150, 150, 150}, 24), ball = Mesh::Ball(90), cone = Mesh::Cylinder(70, 20, 170);
    TextLayout text;
    const auto write = [&](std::string_view words, const Affine& place, Color color, TextStyle style,
                           Vec2 box = {}) {
        text.Set(fonts, words, style, {-box / 2, box});
        painter.Draw(text, place, color);
    };
    TextStyle title;
    title.size = 92;

    const auto drawFrame = [&] {
        painter.Begin();
        painter.Clear(Color::Hex(0xFFF7EA));
        // Plates
        const std::pair<Color, Color> colors[] = {{red, redEdge}, {blue, blueEdge}, {yellow, yellowEdge}};
        for (int i = 0; i < 3; ++i) {
            const Affine place = at(190 + 350 * float(i), 1440);
            painter.Draw(Plate{{300, 220}, 40, colors[i].first, colors[i].second, 14}, place);
            write(std::to_string(i + 1), place.Moved({0, 8}), i == 2 ? ink : Color(), title);
        }
        painter.Draw(Plate{{100, 100}, 50, Color(), Color::Hex(0xD8DEEA), 8}, at(100, 1230));
        painter.Draw(Plate{{330, 110}, 55, green, Color::Hex(0x1FA357), 12}, at(360, 1230, 180));
        TextStyle label;
        label.size = 44;
        write("PULL", at(360, 1230, 180).Moved({0, 6}), Color(), label);
        // Rings
        painter.Circle(at(640, 1230), 50, Color::Hex(0xE3E7F0), 16);
        painter.Arc(at(640, 1230), 42, 16, 90, -250, blue);
        painter.Slice(at(780, 1230), 50, 90, -120, red);
        painter.Circle(at(780, 1230), 50, red.WithAlpha(0.25f));
        painter.Arc(at(910, 1230), 42, 16, 200, 140, green);
        painter.Box(at(1010, 1230, 30), {{-35, -35}, {70, 70}}, 12, ink, 8);
        // Text
        float y = 1120;
        for (const float size : {18.0f, 26.0f, 40.0f, 64.0f}) {
            TextStyle style;
            style.size = size;
            style.across = TextStyle::Across::Left;
            y -= size * 0.7f;
            write("Größe " + std::to_string(int(size)) + ": Où est l'équipe d'Åse?", at(40, y), ink, style);
            y -= size * 0.7f;
        }
        TextStyle rich;
        rich.size = 30;
        write("Read our <link=\"t\"><color=#2569D6>terms</color></link>, then "
              "<size=130%><color=#D93E45>play</color></size>. "
              "Words wrap in their box.",
              at(850, 1030), ink, rich, {340, 160});
        write("Turned", at(985, 880, 20), blueEdge, label);
        // Pictures
        Picture picture = Picture::Whole(stripes);
        picture.border = {20, 20, 20, 20};
        painter.Draw(picture, at(90, 740));
        painter.Draw(picture, at(260, 740), {}, {PictureFit::Sliced, {200, 100}});
        painter.Draw(picture, at(490, 740), {}, {PictureFit::Tiled, {200, 100}});
        PictureFit part;
        part.fill = PictureFit::Clockwise;
        part.amount = 0.7f;
        painter.Draw(picture, at(670, 740, 0, 1.6f), {}, part);
        painter.PushClip(at(820, 740, 10), {{-60, -50}, {120, 100}}, 30);
        painter.Draw(picture, at(820, 740, 30, 3));
        painter.PopClip();
        painter.SetShining(true);
        painter.Draw(picture, at(960, 740), Color(0.4f, 0.4f, 0.4f));
        painter.SetShining(false);
        // Lines
        const LinePoint zigzag[] = {
            {{40, 560}, 34, red}, {{160, 640}, 34, red}, {{200, 500}, 34, yellow}, {{330, 620}, 10, yellow}};
        painter.Line(zigzag);
        LinePoint wave[60], see[4];
        for (int i = 0; i < 60; ++i)
            wave[i] = {{380 + float(i) * 5, 580 + 50 * std::sin(float(i) * 0.25f)},
                       24 * float(i) / 59,
                       blue.WithAlpha(0.5f)};
        painter.Line(wave);
        const LinePoint dashed[] = {
            {{720, 520}, 12, ink}, {{720, 640}, 12, ink}, {{1020, 640}, 12, ink}, {{1020, 520}, 12, ink}};
        painter.Line(dashed, {}, {true, true, 36, 16});
        for (int i = 0; i < 4; ++i)
            see[i] = {{790 + 60 * float(i), i % 2 ? 615.0f : 545.0f}, 26, green.WithAlpha(0.5f)};
        painter.Line(see);
        // Meshes
        painter.Draw(box, Affine::At({150, 330}, Quat::FromEuler({25, 35, 0})), {red});
        painter.Draw(ball, at(400, 330), {blue});
        painter.Draw(cone, Affine::At({620, 330}, Quat::FromEuler({-20, 0, 20})), {yellow});
        painter.Draw(box, Affine::At({880, 330}, Quat::FromEuler({-30, 50, 10})), {Color(), stripes.get()});
        painter.End();
    };
    drawFrame();
    drawFrame();
    const Image image = device->Read();
    if (const char* file = std::getenv("DRAW_SHEET")) image.Save(file);
}
