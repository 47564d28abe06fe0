/*
 * Checks how widgets word and reveal text: a countdown, time left and lengths, a typewriter
 * effect, a filter for forbidden words and the lookup of sprites by name. The timer and typewriter
 * tests build a small tree with Show, let time pass with App.Run and read the label back. The
 * others call the helpers directly. Wording follows the fixture's Texts, which starts in English,
 * so a test that needs another language switches it there.
 */
#include "game/core/Censure.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/kit/widgets/StringCache.h"
#include "game/kit/widgets/UiTimerView.h"
#include "game/kit/widgets/UiTypewriteEffect.h"
#include "game/kit/widgets/ValueLocalization.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

using namespace Keldrath;

using TextsTest = WidgetsTest;

TEST_F(TextsTest, TimerCountsDownOnce) {
    Ref<engine::Object> root =
        Show("<use template='gamewidgets/Timer' name='T'/><use template='gamewidgets/Timer' name='Over'/>");
    Ref<UiTimerView> timer = root->ChildNamed("T")->Find<UiTimerView>(),
                     over = root->ChildNamed("Over")->Find<UiTimerView>();
    Ref<engine::Object> label = root->ChildNamed("T/Time");
    int completed = 0, written = 0;
    for (const auto& one : {timer, over}) one->completeHandler.Subscribe(one.Get(), [&] { completed++; });
    // Over starts with its end already reached, so it must neither report completion nor write its
    // label.
    timer->currentTime = over->currentTime = over->endTime = DateTime(2026, 1, 1);
    timer->endTime = timer->currentTime + TimeSpan(26, 3, 5);
    App.Run(1.1f);
    // 26:03:05 is one day and 02:03:05. After 1.1 seconds 02:03:03.9 is left, and the fraction is
    // cut off.
    EXPECT_EQ(TextOf(label), "1d 02:03:03");
    timer->formatter = [&written](TimeSpan left) {
        written++;
        return StringCache::ToStringFast(left.Seconds());
    };
    // With 3.5 seconds left the label can show 3, 2, 1 and 0, hence four writes at most. Running
    // for 6 seconds goes well past the end, which shows that completion is not reported again.
    timer->endTime = timer->currentTime.AddSeconds(3.5);
    App.Run(6);
    EXPECT_EQ(TextOf(label), "0");
    EXPECT_LE(written, 4) << "once a second";
    EXPECT_EQ(completed, 1) << "and the one that was over says nothing";
    EXPECT_EQ(TextOf(root->ChildNamed("Over/Time")), "");
}

TEST_F(TextsTest, TimeLeftInTheUnitThatFits) {
    // From a whole day on, the localized pattern with days and hours is used; below that, hours
    // appear only if there are some. Parts are not padded, so 3 minutes 7 seconds is "3:7".
    for (auto [span, text] : std::vector<std::pair<TimeSpan, const char*>>{
             {{24, 0, 0}, "1 d 0 h"}, {{23, 59, 7}, "23:59:7"}, {{0, 59, 59}, "59:59"}, {{0, 3, 7}, "3:7"}})
        EXPECT_EQ(StringCache::FormatTime(span, *Texts), text);
    EXPECT_EQ(StringCache::ToStringFast(999), "999");
    EXPECT_EQ(StringCache::ToStringFast(1000), "1000");
    EXPECT_EQ(StringCache::ToStringFast(-1), "-1");
    // English gets feet, 100 * 3.28084, while Russian keeps the metres as they are.
    EXPECT_NEAR(ValueLocalization::SetLenght(100), 328.084f, 0.01f);
    Texts->SetCurrentLocale("ru_RU");
    EXPECT_EQ(ValueLocalization::SetLenght(100), 100);
}

TEST_F(TextsTest, TypewriterStartedAgainKeepsTheWholeText) {
    Ref<engine::Object> root =
        Show("<object name='T'><Text text='Огонь!'/><UiTypewriteEffect letterPause='0.1'/></object>");
    Ref<UiTypewriteEffect> typewriter = root->ChildNamed("T")->Find<UiTypewriteEffect>();
    App.Run(0.25f);
    EXPECT_TRUE(String("Огонь!").StartsWith(TextOf(root->ChildNamed("T"))));
    // Started while the label holds only part of the text, so the effect must not take the label's
    // current content for the whole. The first letter appears within the call.
    typewriter->StartEffect();
    EXPECT_EQ(TextOf(root->ChildNamed("T")), "О");
    App.Run(0.15f);
    root->SetActive(false); // its screen is left and opened again
    root->SetActive(true);
    typewriter->StartEffect();
    App.Run(1);
    EXPECT_EQ(TextOf(root->ChildNamed("T")), "Огонь!");
}

TEST_F(TextsTest, CensureSeesThroughTricks) {
    // One pattern a line. A star lets the word go on at that end: "scum*" takes "scummy", while
    // "*fish" takes "jellyfish" but not "fishes". Without stars the whole word must match.
    Censure censure("wreck\nscum*\n*fish\n*barnacl*\nёж\n");
    std::string longText;
    // 51 times "wreck " makes 306 characters. A text that long is expected to pass, although a
    // single "wreck" would not.
    for (int i = 0; i < 51; i++) longText += "wreck ";
    for (auto [text, matches] :
         std::vector<std::pair<std::string, bool>>{{"a fine boat", false},
                                                   {"You WRECK!", true},
                                                   {"wrecked", false},
                                                   {"wr3eck", true},
                                                   {"scummy", true},
                                                   {"jelly№jellyfish", true},
                                                   {"fishes", false},
                                                   {"old,barnacle_face", true},
                                                   {"w r e c k you", true},
                                                   {"wre ck", false}, // joining everything is not tried
                                                   {"еж", true},
                                                   {longText, false},
                                                   {"", false}})
        EXPECT_EQ(censure.IsMatches(text), matches) << text;
}

TEST_F(TextsTest, SpritesAreFoundInAnyCaseAndNeverMissing) {
    ExpectError("'nothing'");
    Ref<engine::Texture> page = New<engine::Texture>(8, 8);
    auto loose = [&page](const char* name) {
        return New<engine::Sprite>(page, Rect{0, 0, 8, 8}, engine::SpriteBorder(), String(name));
    };
    Ref<SpritesDatabase> sprites = ContainerHolder::Get().Resolve<SpritesDatabase>();
    // "mark" and "Mark" differ only in case, and the later entry answers even when "mark" is asked
    // for exactly.
    sprites->Sprites = {loose("Coin"), loose("mark"), loose("Mark"), loose("MoneyTypeReal")};
    for (auto [asked, found] : std::vector<std::pair<const char*, const char*>>{
             {"Coin", "Coin"}, {"coin", "Coin"}, {"COIN", "Coin"}, {"mark", "Mark"}})
        EXPECT_EQ(sprites->GetSprite(asked)->Name(), found) << asked;
    EXPECT_NE(sprites->GetSprite("MoneyTypeReal")->Page(), page) << "the atlases go first";
    // An unknown name yields the "Empty" sprite and a logged error, not null.
    EXPECT_EQ(sprites->GetSprite("nothing")->Name(), "Empty");
    EXPECT_TRUE(Logged.Contains("Can't find sprite with name: 'nothing'"));
}
