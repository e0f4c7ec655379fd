/*
 * Taps the sample's Open and Close buttons by their places on the screen, lets time run between
 * the touches, and checks that the panel is active after the one and inactive after the other.
 */
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

// Touches the sample as a player would. BUTTON_SHEET=FOLDER keeps pictures for the eye.
TEST(ButtonSample, OpensAndClosesItsPanel) {
    Ostrevan::Shared::TestWorld world;
    drawing->SetScreenSize(1080, 1920);
    // Does not stop the test, so one run lists all the errors in the content.
    for (const ContentError& error : templates->Check("ButtonSample")) ADD_FAILURE() << error.Message();
    Object& sample = templates->Load("ButtonSample")->Copy();
    world.Frame();

    const auto shoot = [](const std::string& name) {
        if (const char* folder = std::getenv("BUTTON_SHEET"))
            drawing->Shot().Save(std::string(folder) + "/" + name + ".png");
    };
    const auto tap = [&](const char* path) {
        input->Press(1, ScreenPoint(*sample.Find(path)));
        world.RunFor(0.1f);
        input->Release(1);
    };
    const Object& panel = *sample.Find("Panel");

    // A finger of its own, which stays down while finger 1 taps: the picture of the states needs a
    // button that is held.
    input->Press(2, ScreenPoint(*sample.Find("Page/States/Pressed")));
    world.RunFor(0.3f);
    shoot("states");
    tap("Page/Small/Open");
    world.RunFor(0.1f);
    shoot("opening");
    world.RunFor(0.4f);
    shoot("open");
    EXPECT_TRUE(panel.IsActive());
    tap("Panel/Close");
    world.RunFor(0.5f);
    EXPECT_FALSE(panel.IsActive());
}
