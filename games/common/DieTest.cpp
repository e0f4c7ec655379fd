/*
 * Rolls twelve dice, one for each value in both layouts, and reads the result off the rendered
 * picture instead of the angles. That way the table of angles and the decal are checked against
 * each other. Further dice are added only to be looked at in the sheet.
 */
#include "games/common/Die.h"

#include "frames/Palette.h"
#include "runtime/draw/TestScene.h"

using Ostrevan::Brisolas::Game::Die;

TEST(Die, ShowsWhatWasRolled) {
    World world;
    drawing->SetScreenSize(1200, 1200);
    LoadScene("{at: [0, 0, -10], Camera: {background: '#BDEBD0'}}");
    const Color colors[] = {
        Color(), Palette::Red.face, Palette::Blue.face, Palette::Green.face, Palette::Yellow.face, Color()};
    std::vector<Die*> dice;
    const auto add = [&](Vec2 at, Color color, Die::Faces faces) -> Die& {
        Object& object = Object::Create("Die");
        // Kept inactive until `faces` is set, because OnCreated chooses the decal by it.
        object.SetActive(false);
        object.SetPosition(at);
        Die& die = object.Add<Die>();
        die.color = color;
        die.faces = faces;
        object.SetActive(true);
        return die;
    };
    for (int i = 0; i < 12; ++i) {
        // The column gives value and colour, the row the layout: i = 7 stands at (-2.4, 2.4), is a
        // ThreeInFront die and rolls a 2.
        dice.push_back(
            &add({float(i % 6) * 1.6f - 4, 4 - float(i / 6) * 1.6f}, colors[i % 6], Die::Faces(i / 6)));
        dice.back()->Run(dice.back()->Roll(i % 6 + 1, 0.5f));
    }
    for (int i = 0; i < 5; ++i) { // for the eye: in the air, and stacked on a map
        Die& large = add({float(i) * 2 - 4, 0}, colors[i], Die::Faces::SixInFront);
        large.object.SetEuler({20 + 50 * float(i), 35, 10 * float(i)});
        large.object.SetLocalScale(1.3f);
        const Quat tilt = Quat::FromEuler({50, 0, 0});
        for (int high = 0; high < 4; ++high) {
            Object& small = add({}, colors[i], Die::Faces::SixInFront).object;
            small.SetPosition(Vec3(float(i) * 2 - 4, -4) + tilt * Vec3(0, 0, -0.46f * float(high)));
            small.SetRotation(tilt * Quat::AroundZ(45));
            small.SetLocalScale(0.45f);
        }
    }
    world.RunFor(0.25f);
    // Half of the 0.5 seconds have passed, so the die must still be away from its final
    // orientation.
    EXPECT_GT(Angle(dice[0]->object.Rotation(), Quat::FromEuler(dice[0]->FaceAngles(1))), 1);
    // Brings the total to 0.55 seconds, just past the end of the roll.
    world.RunFor(0.3f);
    const SceneShot shot("DICE_SHEET");
    for (int i = 0; i < 12; ++i) {
        // Columns 1 to 3 are red, blue and green, which count as dark bodies; the others expect
        // ink.
        const Color pip = i % 6 >= 1 && i % 6 <= 3 ? Color() : Palette::Ink;
        int pips = 0;
        for (const float y : {-0.2f, 0.0f, 0.2f})
            for (const float x : {-0.2f, 0.0f, 0.2f})
                pips += bool(shot.Shows(dice[i]->object.Position() + Vec3(x, y), pip));
        EXPECT_EQ(pips, i % 6 + 1) << "die " << i;
    }
}
