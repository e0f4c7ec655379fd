/*
 * Checks drawing without a window. The painter's tests draw through an off-screen device, read the
 * frame back and compare single pixels, while text layout, painting into memory and views need no
 * GPU at all. Tests of the shared pictures create a World first and then go through drawing.
 * Places are counted from the bottom left but rows of a Raster from the top, so lookups flip y.
 */
#include "runtime/draw/Drawing.h"
#include "runtime/draw/Fonts.h"
#include "runtime/draw/Mesh.h"
#include "runtime/draw/PaintTexture.h"
#include "runtime/draw/Painter.h"
#include "runtime/draw/TextLayout.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {
// A 60 by 60 picture with a blue border 20 wide around a striped middle. The stripes repeat every
// 20 pixels both across and down, just the size of the middle, so tiles of it join without a seam.
// Pixel (24, 24) has 48 % 20 = 8 and is yellow, (25, 25) has 10 and is white.
Raster Stripes() {
    Raster image(60, 60);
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
    // Turns are in degrees, counterclockwise.
    const auto at = [](float x, float y, float turn = 0, float scale = 1) {
        return Affine::At({x, y}, Quat::AroundZ(turn), {scale, scale, scale});
    };
    const auto stripes = std::make_shared<Texture>(Stripes());
    Mesh box = Mesh::Box({150, 150, 150}, 24), ball = Mesh::Ball(90), cone = Mesh::Cylinder(70, 20, 170);
    TextLayout text;
    // The box is centered on the place. Without one it shrinks to that point, and the text is
    // aligned around it.
    const auto write = [&](std::string_view words, const Affine& place, Color color, TextStyle style,
                           Vec2 box = {}) {
        // One layout serves all texts, so Draw must be done with it before the next Set.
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
        // The first plate spans 40 to 340 across and 1337 to 1543 up. Its lip of 14 hangs below,
        // down to 1323, which is why the spot for the lip is at 1330.
        for (int i = 0; i < 3; ++i) {
            const Affine place = at(190 + 350 * float(i), 1440);
            painter.Draw(Plate{{300, 206}, 40, colors[i].first, colors[i].second, 14}, place);
            write(std::to_string(i + 1), place, i == 2 ? ink : Color(), title);
        }
        painter.Draw(Plate{{92, 92}, 46, Color(), Color::Hex(0xD8DEEA), 8}, at(100, 1230));
        // Turned by 180 degrees, the lip of 12 points up, from 1280 to 1292; its spot is at 1286.
        painter.Draw(Plate{{330, 100}, 50, green, Color::Hex(0x1FA357), 12}, at(360, 1230, 180));
        TextStyle label;
        label.size = 44;
        write("PULL", at(360, 1230, 180), Color(), label);
        // Rings
        painter.Circle(at(640, 1230), 50, Color::Hex(0xE3E7F0), 16);
        // The band reaches from 34 to 50 around the center, like the ring below it. It runs
        // clockwise from the top over 250 degrees, so the right side is blue, while the upper left
        // at 135 degrees stays gray.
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
              at(880, 1080), ink, rich, {340, 160});
        write("Turned", at(960, 850, 20), blueEdge, label);
        // Pictures
        Picture picture = Picture::Whole(stripes);
        // The same width as the border that Stripes paints, so slicing keeps the blue frame whole.
        picture.border = {20, 20, 20, 20};
        painter.Draw(picture, at(90, 740));
        painter.Draw(picture, at(260, 740), {}, {PictureFit::Sliced, {200, 100}});
        painter.Draw(picture, at(490, 740), {}, {PictureFit::Tiled, {200, 100}});
        PictureFit part;
        part.fill = PictureFit::Clockwise;
        part.amount = 0.7f;
        painter.Draw(picture, at(670, 740, 0, 1.6f), {}, part);
        // The picture is 180 wide here and reaches well past the clip. The spot at (765, 695) lies
        // within the picture but about 2 beyond the clip's turned left edge, so the ground has to
        // show there.
        painter.PushClip(at(820, 740, 10), {{-60, -50}, {120, 100}}, 30);
        painter.Draw(picture, at(820, 740, 30, 3));
        painter.PopClip();
        painter.Box(at(960, 740), {{-50, -50}, {100, 100}}, 20, ink);
        // Holds until it is called again, so it is switched off before the lines.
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
        // The line folds back on itself at sharp corners and is half transparent. If its parts
        // overlapped there, green would be mixed in twice and make up 0.75 instead of the 0.5 that
        // the spot expects.
        for (int i = 0; i < 4; ++i)
            see[i] = {{790 + 60 * float(i), i % 2 ? 615.0f : 545.0f}, 26, green.WithAlpha(0.5f)};
        painter.Line(see);
        // Meshes
        painter.Draw(box, Affine::At({150, 330}, Quat::FromEuler({25, 35, 0})), {red});
        painter.Draw(ball, at(400, 330), {blue});
        painter.Draw(cone, Affine::At({620, 330}, Quat::FromEuler({-20, 0, 20})), {yellow});
        painter.Draw(box, Affine::At({880, 330}, Quat::FromEuler({-30, 50, 10})), {Color(), &picture});
        painter.End();
    };
    drawFrame(); // also the first frame, in which all pictures are fresh, is whole
    const Raster image = device->Read();
    if (const char* file = std::getenv("DRAW_SHEET")) image.Save(file);

    const struct {
        const char* what;
        int x, y; // from the bottom left
        Color color;
    } spots[] = {
        {"ground", 5, 5, Color::Hex(0xFFF7EA)},
        {"face of a plate", 100, 1400, red},
        {"the figure on it", 195, 1430, Color()},
        {"its lip", 190, 1330, redEdge},
        {"lip of a turned plate", 360, 1286, Color::Hex(0x1FA357)},
        {"inside of a ring", 640, 1230, Color::Hex(0xFFF7EA)},
        {"filled part of a ring", 682, 1230, blue},
        {"rest of a ring", 610, 1260, Color::Hex(0xE3E7F0)},
        {"border of a sliced picture", 170, 740, Color::Hex(0x2569D6)},
        {"corner cut off by a clip", 765, 695, Color::Hex(0xFFF7EA)},
        {"see-through line, drawn once at its corner", 850, 610, Lerp(Color::Hex(0xFFF7EA), green, 0.5f)},
    };
    for (const auto& spot : spots) {
        // Spot y 5 is row 1600 - 1 - 5 = 1594 of the image.
        const Color drawn = image.ColorAt(spot.x, image.height - 1 - spot.y);
        // The three channels together may be off by about 5 steps of 255, which leaves room for
        // rounding but not for a wrong color.
        EXPECT_LT(std::abs(drawn.r - spot.color.r) + std::abs(drawn.g - spot.color.g) +
                      std::abs(drawn.b - spot.color.b),
                  0.02f)
            << spot.what << ": " << drawn.r * 255 << " " << drawn.g * 255 << " " << drawn.b * 255;
    }
    // Four meshes, and neighbours of one kind together.
    EXPECT_LE(painter.DrawCalls(), 24);
}

// Only what really hides all below it may wipe it away.
TEST(Painter, ClearsTheViewWhereABoxFillsIt) {
    const auto device = Device::OffScreen(100, 200);
    Fonts fonts;
    Painter painter(*device, fonts);
    // Both are centered on the place that at gives, the middle of the 100 by 200 view.
    const Rect screen = {{-50, -100}, {100, 200}}, larger = {{-120, -120}, {240, 240}};
    const auto at = [](float x, float turn) { return Affine::At({50 + x, 100}, Quat::AroundZ(turn)); };
    // Turned by 30 degrees, the view's corners reach 50 * 0.5 + 100 * 0.87 = 112 within the larger
    // box, short of its edge at 120 and of the rounding that begins at 115. Turned by 3 degrees, a
    // box of the screen's own size misses them, as they reach 55 where it ends at 50. The rim
    // covers just 110 to 120 from the center, mostly out of view.
    const struct {
        const char* what;
        Affine place;
        Rect area;
        float radius, alpha, border;
        bool clears;
    } cases[] = {
        {"as large as the screen", at(0, 0), screen, 0, 1, 0, true},
        {"turned over", at(0, 180), screen, 0, 1, 0, true},
        {"turned, and larger", at(0, 30), larger, 5, 1, 0, true},
        {"moved aside", at(1, 0), screen, 0, 1, 0, false},
        {"turned out of the corners", at(0, 3), screen, 0, 1, 0, false},
        {"round", at(0, 0), screen, 9, 1, 0, false},
        {"see-through", at(0, 0), larger, 0, 0.9f, 0, false},
        {"only a rim", at(0, 0), larger, 0, 1, 10, false},
    };
    const Color red(1, 0, 0), blue(0, 0, 1);
    for (const auto& c : cases) {
        painter.Begin();
        painter.Clear(red);
        painter.Circle(at(0, 0), 40, red);
        painter.Box(c.place, c.area, c.radius, blue.WithAlpha(c.alpha), c.border);
        painter.End();
        // A box that hides everything becomes the clearing color, and the circle drawn before it
        // is dropped as well, so no draw call is left.
        EXPECT_EQ(painter.DrawCalls() == 0, c.clears) << c.what;
        const Raster image = device->Read();
        int blueCorners = 0;
        // The four corner pixels are the first that a box fails to cover. Red at exactly 0 also
        // tells a solid blue from one at alpha 0.9, which lets some of the ground through.
        for (const int x : {0, 99})
            for (const int y : {0, 199}) blueCorners += image.ColorAt(x, y).r == 0;
        EXPECT_EQ(blueCorners == 4, c.clears) << c.what;
    }
}

TEST(Text, IsLaidOutWithoutAnyScreen) {
    Fonts fonts;
    TextLayout text;
    TextStyle style;
    style.size = 40;
    text.Set(fonts, "Play", style, {});
    const Vec2 word = text.Bounds().size;
    // A line is 1.25 times the letter size high: 40 * 1.25 = 50.
    EXPECT_NEAR(word.y, 50, 0.01f);
    EXPECT_NEAR(text.Bounds().Center().x, 0, 0.01f); // a point in the middle of the word

    // One and a half words wide, so no two words share a line.
    text.Set(fonts, "Play Play Play", style, {{0, 0}, {word.x * 1.5f, 300}});
    EXPECT_EQ(text.LineCount(), 3);
    EXPECT_NEAR(text.Bounds().size.x, word.x, 0.01f); // no space hangs over
    // At size 40 three lines need 150 of height but have 60, so the letters must shrink. Size 16
    // would fit with three lines of 20 each, hence a result of 15 or less would be smaller than
    // needed.
    style.smallest = 5;
    text.Set(fonts, "Play Play Play", style, {{0, 0}, {word.x * 1.5f, 60}});
    EXPECT_LE(text.Bounds().size.y, 60.01f);
    EXPECT_GT(text.LetterSize(), 15);

    style.smallest = 0;
    style.across = TextStyle::Across::Left;
    style.down = TextStyle::Down::Top;
    // The tag b vanishes from the plain text without any further effect checked here, whereas the
    // "<3" at the end is no tag and stays.
    text.Set(fonts, "a <b><link=\"t\"><size=50%>terms</size></link> & <color=#F00>x</color><3", style,
             {{0, 0}, {400, 100}});
    EXPECT_EQ(text.Plain(), "a terms & x<3");
    ASSERT_EQ(text.Links().size(), 1u);
    const Rect link = text.Links()[0].area;
    // LinkAt answers with a pointer into Links(), or null beside the area.
    EXPECT_EQ(text.LinkAt(link.Center()), &text.Links()[0]);
    EXPECT_EQ(text.LinkAt({link.min.x - 1, link.Center().y}), nullptr);
    int colored = 0;
    for (const TextLayout::Glyph& glyph : text.Glyphs()) colored += glyph.colored;
    EXPECT_EQ(colored, 1);
    // Blanks get no glyph: after the "a" at index 0 comes the "t" of the link, at 50% of 40.
    EXPECT_EQ(text.Glyphs()[1].size, 20);

    // Nothing, broken bytes and empty lines do no harm.
    text.Set(fonts, "", style, {});
    EXPECT_EQ(text.LineCount(), 1);
    // A byte that can't begin a character, then a character cut short, then two line breaks, which
    // make three lines, in a box too low for any of them.
    text.Set(fonts, "\xff\xe2\x82\n\n", style, {{0, 0}, {500, 1}});
    EXPECT_EQ(text.LineCount(), 3);
}

TEST(Paint, StaysWithinItsTexture) {
    PaintTexture paint(40, 30);
    paint.SetView(View::Flat({{}, {40, 30}}));
    // Nothing, plain, huge, endless and not a number, in all 216 combinations as size, scale,
    // position and width. There is nothing to compare; the test holds if no call writes outside
    // the 40 by 30 pixels or gets stuck.
    const float lengths[] = {0, 1, 1e9f, 1e30f, INFINITY, std::nanf("")};
    for (const float x : lengths)
        for (const float y : lengths)
            for (const float scale : lengths) {
                const Affine place = Affine::At({10, 10, 0}, Quat::AroundZ(30), {scale, 1, 1});
                paint.Box(place, {{-3, -3}, {x, y}}, 1, {});
                paint.Stroke({x, y, 0}, {5, 5, 0}, scale, {});
            }
}

TEST(Paint, IsShownWhereverItWasAdded) {
    const auto device = Device::OffScreen(100, 100);
    Fonts fonts;
    Painter painter(*device, fonts);
    const auto paint = std::make_shared<PaintTexture>(100, 100);
    paint->SetView(View::Flat({{}, {100, 100}}));
    const auto show = [&] {
        painter.Begin();
        painter.Clear({});
        // Drawn one to one, so a pixel of the paint is the same pixel of the screen.
        painter.Draw(Picture::Whole(paint), Affine::At({50, 50, 0}), {}, {.size = {100, 100}});
        painter.End();
    };
    show(); // from now on only what changes is uploaded
    const Color red = Color::Hex(0xFF0000);
    // Each round wipes the paint and shows it, so the boxes that follow are changes to a texture
    // already on the GPU. One, two and many cover different numbers of changed parts.
    for (int count : {1, 2, 20}) {
        paint->Clear();
        show();
        for (int i = 0; i < count; ++i)
            paint->Box(Affine::At({float(7 + i * 37 % 90), float(5 + i * 53 % 90), 0}), {{-2, -2}, {4, 4}}, 0,
                       red);
        show();
        const Raster shown = device->Read();
        for (int i = 0; i < count; ++i)
            EXPECT_EQ(shown.ColorAt(7 + i * 37 % 90, 99 - (5 + i * 53 % 90)), red) << i << " of " << count;
    }
}

TEST(Pictures, TellTheirNamesWhileNobodyHoldsThem) {
    World world;
    const std::vector<std::string> names = drawing->pictures.NamesOf("frames");
    EXPECT_GT(std::ranges::count(names, "frames/disc"), 0);
    for (const std::string& name : names) EXPECT_TRUE(name.starts_with("frames/")) << name;
}

TEST(Pictures, AreReadAheadBesideTheMainThread) {
    World world;
    drawing->pictures.readsAhead = true;
    const PictureRef disc = drawing->pictures.Find("frames/disc");
    ASSERT_TRUE(disc);
    // Pixels() loads the file itself and leaves the pending reading alone, so there is still
    // something to take below.
    EXPECT_EQ(disc->sheet->Pixels().width, disc->sheet->Width());
    EXPECT_TRUE(drawing->pictures.AreReading());
    std::shared_ptr<Texture> read;
    // TakeRead doesn't wait; it gives nothing until a sheet is done. The loop gives up after 5000
    // tries with a pause of a millisecond each.
    for (int i = 0; i < 5000 && !read; ++i) {
        read = drawing->pictures.TakeRead();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(read, disc->sheet);
    EXPECT_FALSE(drawing->pictures.AreReading());

    // Finding this one starts no reading. Asking whether it is ready does, and answers no for now.
    const PictureRef late = drawing->pictures.Find("shell/app_icon");
    EXPECT_FALSE(drawing->pictures.AreReading());
    EXPECT_FALSE(drawing->pictures.IsReady(*late));
    EXPECT_TRUE(drawing->pictures.AreReading());
}

TEST(Pictures, OfAGameGoThoughItsIconStays) {
    const std::string folder = testing::TempDir();
    // Both pictures come from this table; the test writes no image for them, since none of the
    // checks needs pixels.
    std::ofstream(folder + "/game.txt") << "2 2\n8 8 0\n8 8 0\n"
                                           "game/icon 0 1 1 6 6 6 6 0 0 6 6 0.5 0.5 0 0 0 0 0\n"
                                           "game/ball 1 1 1 6 6 6 6 0 0 6 6 0.5 0.5 0 0 0 0 0\n";
    Pictures pictures(folder);
    const PictureRef icon = pictures.Find("game/icon");
    // The reference to the ball lives until the end of this statement. Its sheet goes with it
    // although the icon is still held, so the two can't share one.
    const std::weak_ptr<Texture> sheet = pictures.Find("game/ball")->sheet;
    EXPECT_TRUE(sheet.expired());
    EXPECT_EQ(pictures.Find("game/icon")->sheet, icon->sheet) << "it is read once";
}

TEST(Views, LeadToPixelsAndBack) {
    // Starts at x 100, so a view that forgets the offset of its part of the window fails. The
    // center is (370, 585).
    const Rect screen = {{100, 0}, {540, 1170}};
    const Affine camera = Affine::At({2, 3, -10}, Quat::AroundZ(180));
    for (const View& view : {View::Orthographic(camera, 10, screen), View::Perspective(camera, 60, screen)}) {
        // The point lies straight ahead of the camera and has to land in the center in both
        // projections.
        EXPECT_LT(Distance(view.ToPixels({2, 3, 5}).xy(), screen.Center()), 0.01f);
        // One unit below the camera's axis would be under 585 for an upright camera; turned by 180
        // degrees, this one shows it above.
        EXPECT_GT(view.ToPixels({2, 2, 0}).y, 585); // upside down
        const Vec3 point(1, 4, 2);
        // The way back works because pixels keep the depth in z.
        EXPECT_LT(Distance(view.FromPixels(view.ToPixels(point)), point), 0.01f);
    }
    // A flat view merely adds the corner of its area: 7 + 100 = 107.
    EXPECT_LT(Distance(View::Flat(screen).ToPixels({7, 9}), Vec3(107, 9, 0)), 0.01f);
}
