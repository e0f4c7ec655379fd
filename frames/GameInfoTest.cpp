/*
 * Runs short game records through CheckLanguages and GameCatalogue::Check and compares the joined
 * error texts with what each case expects. The cases take turns in one template, "Tried", within
 * one test world.
 */
#include "frames/GameInfo.h"
#include "runtime/content/Templates.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Main {

// The quotes keep the braces of "To {goal}" from being taken for YAML syntax.
static std::string InAllLanguages(const std::string& text) {
    std::string texts;
    for (const char* language : LANGUAGES) texts += std::string(language) + ": '" + text + "', ";
    return "{" + texts + "}";
}

TEST(GameCatalogue, TellsWhatARecordLacks) {
    const std::string title = "title: " + InAllLanguages("Rope"), fine = title + ", supports2: true";
    const struct {
        // Has a camera unless a case says otherwise, so that the camera rule stays quiet in the
        // others.
        std::string record, mistakes, rules = "Camera: {}";
    } cases[] = {
        {fine, ""},
        {"supports2: true", "the game has no title"},
        {"supports2: true, title: {en: Rope, fr: Corde, it: ''}", "the text lacks: pt de it es"},
        {fine + ", description: Pull!", "the description needs all languages"},
        {fine + ", description: " + InAllLanguages("To {goal}"),
         "the description names a {goal}, but the record sets none"},
        {fine + ", gameIcon: nowhere/icon",
         "there is no picture 'nowhere/icon'; names look like 'frames/disc', after the folder above art/"},
        {fine + ", tutorialContent: Slide", "nobody sees the tutorial without hasTutorial: true"},
        {fine + ", hasTutorial: true, tutorialContent: Slide",
         "there is no template 'Slide' for the tutorial"},
        {title,
         "no list shows the game: it needs supports1, supports2, supports3, supports4 or supports2vs2"},
        {fine, "no camera shows the game: include GameCamera", "Element: {}"},
    };
    Shared::TestWorld world;
    for (const auto& [record, mistakes, rules] : cases) {
        templates->AddText("Tried", "game: {" + record + "}\n" + rules);
        std::string found;
        // Language mistakes come first in the joined text. As the whole text must match, an
        // unexpected second error fails a case as well.
        for (const auto& errors : {CheckLanguages("Tried"), GameCatalogue::Check("Tried")})
            for (const ContentError& error : errors) found += error.text;
        EXPECT_EQ(found, mistakes) << record;
    }
}

} // namespace Ostrevan::Brisolas::Main
