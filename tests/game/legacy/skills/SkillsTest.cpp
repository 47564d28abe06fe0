/*
 * Drives the skill tree through its screen and its registry, then checks the buff manager with an
 * inline template. Loading the SkillTree scene fills SkillSystem from skill templates, tiles
 * select a skill, and raising it spends points shown on the counter. The registry outlives a scene
 * change, while levels and points are kept in the user folder, so tests about saving share one
 * folder between two apps. Expected errors are announced before the step that logs them.
 */
#include "engine/core/Scenes.h"
#include "engine/platform/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/legacy/buffs/BuffManager.h"
#include "game/legacy/buffs/BuffView.h"
#include "game/legacy/buffs/CharactiristicsHolder.h"
#include "game/legacy/skills/SkillPointsUI.h"
#include "game/legacy/skills/SkillSystem.h"
#include "game/legacy/skills/SkillSystemPointsCollector.h"
#include "game/legacy/skills/SkillUIBehaviour.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"

#include <fstream>
#include <gtest/gtest.h>

// The frames after loading give the registry, the tiles and the counter time to start before a
// test taps or reads them.
static void OpenSkillTree(engine::Headless& app) {
    engine::Scenes::LoadNow("SkillTree");
    app.Frames(3);
}

TEST(Skills, ARaisedSkillAndThePointsLeftSurviveARestart) {
    // Declared outside the inner block, so the saved files outlast the first app and the second
    // one can load them.
    engine::TemporaryFolder folder;
    engine::AppOptions options{.mode = engine::AppMode::Headless, .userFolder = folder.Path()};
    {
        engine::Headless app(options);
        OpenSkillTree(app);
        Ref<SkillUIBehaviour> screen = engine::Scenes::Find<SkillUIBehaviour>();
        // With no skill chosen yet, the panel shows nothing but the button's label.
        EXPECT_EQ(app.Print("Info"), "Raise\n");
        app.Tap("Content/RedCritical");
        // The tile is selected, but without points the raise stays barred.
        EXPECT_FALSE(screen->IncreseButton->Interactable());
        // The static Skill finds only skills that have been raised. GetSkill on the instance also
        // returns those at level 0, as the checks on Mint and Drill further down show.
        EXPECT_FALSE(SkillSystem::Skill("Weak spot"));
        app.Play("tap LevelUp\ntap Info/Raise");
        EXPECT_FALSE(screen->IncreseButton->Interactable()); // it costs two of the three points
        EXPECT_EQ(screen->SelectedSkill()->SkillLevelConroller->Level(), 1);

        OpenSkillTree(app); // a second registry gives way, and the first finds the new screen
        // One point is left from before and LevelUp adds three. Two raises at one point each leave
        // the 2 that the counter shows after the restart.
        app.Play("tap Content/GoldOnStartMissin\ntap LevelUp\ntap Info/Raise\ntap Info/Raise");
        EXPECT_EQ(app.Print("Info/Rank"), "Rank 2\n");
        engine::Preferences::SetInt("SKILL_Mint", 1); // half a save is none
        engine::Preferences::SetInt("SKILL_LEVEL_Drill", 3);
    }
    engine::Headless app(options);
    OpenSkillTree(app);
    EXPECT_EQ(app.Print("Counter"), "2\n");
    EXPECT_EQ(SkillSystem::Skill("Weak spot")->Level(), 1);
    // War chest gives 25 a level, so rank 2 reads 50 and the preview of the next rank 75.
    EXPECT_EQ(SkillSystem::Skill("War chest")->GetLocalizedDescription(),
              "Gold at the start of a mission: <color=yellow>50</color>\n\n<color=grey>Next level:</color>\n\n"
              "Gold at the start of a mission: <color=yellow>75</color>");
    EXPECT_FALSE(SkillSystem::Skill("Mint"));
    EXPECT_EQ(SkillSystem::Instance->GetSkill("Drill")->Level(), 0);

    // Only 2 points are left, so selling 9 empties the counter and does not take it below zero.
    engine::Scenes::Find<SkillSystemPointsCollector>()->SellPonts(9);
    UISkillPointsGet::Show();
    app.Play("wait GetPoints\nkey Escape\nwait gone GetPoints");
    EXPECT_EQ(app.Print("Counter"), "0\n");
}

// Level 0 already shows what level 1 would give, so the highest value is five times the locked
// one, such as 2 and 10 or 25 and 125.
TEST(Skills, EveryKindTellsItsValueAndEndsAtLevelFive) {
    struct Case {
        const char *id, *locked, *highest;
    };
    const Case cases[] = {
        {"Cheap aircraft", "2</color>%", "10</color>%"}, {"Revenge", "5</color>%", "25</color>%"},
        {"Quick learner", "2</color>%", "10</color>%"},  {"Drill", "2</color>%", "10</color>%"},
        {"Heavy guns", "2</color>%", "10</color>%"},     {"Salvage", "2</color>%", "10</color>%"},
        {"Trial", "5</color>%", "25</color>%"},          {"Mint", "2</color>", "10</color>"},
        {"War chest", "25</color>", "125</color>"},      {"Large tanks", "25</color>", "125</color>"},
        {"Full tanks", "25</color>", "125</color>"},     {"School", "2</color>", "10</color>"},
        {"Dazzle", "10%</color>", "50%</color>"},        {"Spare missile", "10%</color>", "50%</color>"},
        {"Weak spot", "10%</color>", "50%</color>"},
    };
    engine::Headless app;
    OpenSkillTree(app);
    // Ties the table to the registry: a skill added to the game needs a row here.
    ASSERT_EQ(SkillSystem::Instance->Skills().Count(), std::ssize(cases));
    for (const Case& test : cases) {
        Ref<SkillBase> skill = SkillSystem::Instance->GetSkill(test.id);
        auto value = [&] {
            std::string text = skill->GetLocalizedDescription().Std();
            // Cuts off everything up to the end of the first colour tag, leaving the number with
            // its closing tag and unit, such as 25</color>.
            return text.substr(text.find('>') + 1);
        };
        EXPECT_EQ(value(), test.locked) << test.id;
        // One attempt more than there are levels. The sixth must change nothing, and none of them
        // needs points, because the skill is raised directly and not through the screen.
        for (int attempt = 0; attempt < 6; attempt++) {
            skill->IncreseSkill();
            EXPECT_FALSE(value().starts_with("31")); // three tenths, rounded up
        }
        EXPECT_EQ(skill->Level(), 5);
        EXPECT_EQ(value(), test.highest) << test.id;
    }
}

TEST(Skills, ATileWithoutASkillStaysOutAndTheOthersWork) {
    engine::Headless app;
    ExpectError("No skill ID: Nameless");
    ExpectError("No skill has the id Flight");
    auto strays = engine::Templates::FromText(R"(<object name="Strays"><Canvas/>
        <use template="legacy/SkillTile" name="Nameless" skill=""/><use template="legacy/SkillTile" skill="Flight"/>
        </object>)")
                      ->Copy();
    // Loading the scene would otherwise remove the tiles before the registry could look for their
    // skills.
    strays->KeepAcrossScenes();
    OpenSkillTree(app);
    // A tile that found no skill stays in the scene, but selecting it throws.
    for (const auto& tile : strays->All<SkillItemUI>(engine::Down)) EXPECT_THROW(tile->Select(), NullError);
    // Hidden first, so that the tap can only meet the scene's own tiles.
    strays->SetActive(false);
    app.Play("tap Content/Test\nwait text:\"Rank 0\"");

    // A skill the registry never set up answers the question about its next level with false and
    // an error, while reading its name or raising it throws.
    auto loose = engine::Object::Create("Loose")->Add<SkillBase>();
    ExpectError("Skill isn initialized yet");
    EXPECT_FALSE(loose->CanIncreseNextLevel());
    EXPECT_THROW(loose->Name(), NullError);
    EXPECT_THROW(loose->IncreseSkill(), NullError);
}

// Zulu is read after the fifteen regular skills. Its error stops the loading there, and those
// fifteen stay registered.
TEST(Skills, ABrokenTemplateEndsTheLoadingAndKeepsWhatCameBefore) {
    const std::pair<const char*, const char*> cases[] = {{"", "The skill template Zulu has no skill"},
                                                         {"<SkillTest id='Mint'/>", "Two skills have the id Mint"}};
    for (auto [content, error] : cases) {
        engine::TemporaryFolder folder;
        std::filesystem::create_directory(folder.Path() / "SkillList");
        std::ofstream(folder.Path() / "SkillList/Zulu.xml") << "<object name='Zulu'>" << content << "</object>";
        engine::Headless app;
        // The folder has to be added before the scene loads, because that is when the registry
        // collects the templates.
        engine::Templates::AddFolder(folder.Path());
        ExpectError(error);
        OpenSkillTree(app);
        EXPECT_EQ(SkillSystem::Instance->Skills().Count(), 15);
    }
}

TEST(Buffs, APlaceHasOneBoostAStatAndTheFactorAddsThemUp) {
    GameWorld world;
    Ref<engine::Object> made = engine::Templates::FromText(R"(<object name="Buffs"><Canvas/>
        <BuffManager><list field="Stats"><BuffStat icon="icon_star"/></list></BuffManager>
        <BuffView effectText="#Text" icon="#Icon"/><object name="Text"><Text/></object><object name="Icon"><Image/></object>
        <CharactiristicsHolder><list field="fieldList"><CharactiristicField Id="Speed" Value="7"/></list></CharactiristicsHolder>
        </object>)")
                                   ->Copy();
    BuffManager& buffs = *BuffManager::Instance;
    Ref<BuffStat> silver = buffs.GetBuffStatByName("EarningSoft");
    EXPECT_EQ(silver->TotalBuffValue(), 0);
    buffs.AddBuff("A", "EarningSoft", 0.5f);
    // The same place and stat again: 0.1 replaces 0.5 and is not added to it.
    buffs.AddBuff("A", "EarningSoft", 0.1f);
    // The place passed to the call counts, not the one in the record, which is why clearing A
    // later leaves this 0.25 alone. The stat nobody listed is passed over.
    buffs.AddBuffByPlace("B", {{"A", "EarningSoft", 0.25f}, {"", "Unlisted", 3}});
    // The total is a factor: 1 + 0.1 + 0.25 = 1.35.
    EXPECT_FLOAT_EQ(silver->TotalBuffValue(), 1.35f);
    buffs.ClearBuffByPlace("A");
    EXPECT_EQ(silver->TotalBuffValue(), 1.25f);
    // An empty list removes what the place had. The total is then 1, not the 0 from before the
    // first boost.
    buffs.AddBuffByPlace("B", {});
    EXPECT_EQ(silver->TotalBuffValue(), 1);
    EXPECT_EQ(silver->LocalizedName(), "Silver earned");
    EXPECT_EQ(silver->LocalizedDescription(), "More silver for every battle.");

    // The percentage is cut, not rounded: 15.9 becomes 15.
    made->Find<BuffView>()->LoadBuff("EarningSoft", 0.159f);
    EXPECT_EQ(made->Find<engine::Text>(engine::Down)->GetText(), " + <color=cyan>15</color>%");
    EXPECT_EQ(made->Find<CharactiristicsHolder>()->GetFieldById("Speed")->Value, 7);
    EXPECT_THROW(made->Find<CharactiristicsHolder>()->GetFieldById("Armor"), NullError);
}
