/*
 * Checks which text and size reach a label for a given device language and component settings, and
 * that a text with debug set answers in its own language. Each case builds a fresh world, loads a
 * small template and reads the label after one frame.
 */
#include "framework/text/Traduzione_UI.h"
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/Label.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

TEST(TranslationTest, TextFollowsTheDevice) {
    struct Case {
        const char *device, *fields, *text;
        float size;
    };
    // Only the Italian entry has a resize, so every other language must leave the label's size at
    // 30.
    const std::string list = "assetTraduzione: {en: Play, it: {testo: Gioca già, resize: 48}, de: Größe, "
                             "tr: Isı ilk, es: Diyarbakır}";
    const Case cases[] = {
        {"it", "", "Gioca già", 48},
        {"fr", "", "Play", 30}, // nobody's language gets the first
        {"it", ", toUpperCase: true", "GIOCA GIÀ", 48},
        {"de", ", toUpperCase: true", "GRÖßE", 30},
        {"tr", ", toUpperCase: true", "ISI İLK", 30},
        {"es", ", toUpperCase: true", "DIYARBAKIR", 30},
        {"it", ", debug: true, lingua: de", "Größe", 30},
        {"it", ", usaStringaGlobale: false, listaTraduzioni: {listaElementi: [{testo: Own}]}", "Own", 30},
        {"it", ", assetTraduzione: {}", "as it was", 30},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.device) + c.fields);
        Ostrevan::Shared::TestWorld world;
        // Has to be told before the object is copied and run, because OnStarted asks for the
        // language only once.
        services->answers.Tell(std::string("device.language ") + c.device);
        // The last case replaces the list, since appending would give assetTraduzione twice; with
        // no entries at all, Traduci returns before it touches the label.
        const std::string fields =
            c.text == std::string("as it was") ? "assetTraduzione: {}" : list + c.fields;
        templates->AddText("Word", "object: Word\nLabel: {text: as it was, size: 30}\nTraduzione_UI: {" +
                                       fields + "}");
        for (const ContentError& error : templates->Check("Word")) ADD_FAILURE() << error.Message();
        Object& word = templates->Load("Word")->Copy();
        world.Frame();
        EXPECT_EQ(word.Get<Label>()->text, c.text);
        EXPECT_EQ(word.Get<Label>()->size, c.size);
    }
}

namespace {
struct Sign : Component {
    StringaTradotta text;
};
DESCRIBE(Sign, Component) { FIELDS(text); }
} // namespace

TEST(TranslationTest, DebugForcesALanguage) {
    Ostrevan::Shared::TestWorld world;
    templates->AddText("Sign", "object: Sign\nSign: {text: {debug: true, lingua: it, en: Play, it: Gioca}}");
    const StringaTradotta& text = templates->Require("Sign").Copy().Get<Sign>()->text;
    EXPECT_EQ(text.GetStringaTradotta(), "Gioca");
    // The two entries are en and it as read: debug and lingua do not count as languages, and the
    // default entries are not kept beside them.
    EXPECT_EQ(text.listaTraduzioni.size(), 2u);
}
