/*
 * Checks effects and switches that change over time: blinking, tabs, particles, fades and side
 * entries. Each test builds its objects from markup, lets frames or seconds pass, and compares
 * alpha, colour, scale or activity with what the attributes ask for. Objects are also switched off
 * and on again, since some effects must start over then and others must carry on.
 */
#include "engine/platform/Device.h"
#include "engine/render/Material.h"
#include "engine/render/TextureLoad.h"
#include "engine/ui/widgets/ToggleGroup.h"
#include "game/kit/effects/ImageBlinkAlpha.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "tests/ExpectError.h"
#include "tests/game/ui/widgets/WidgetsTest.h"

using namespace Keldrath;
using namespace TavrinLib::UI;

using EffectsTest = WidgetsTest;

TEST_F(EffectsTest, BlinkingGoesOnAndLeavesNothingBehind) {
    // Has to come before Show, because the error is logged while the markup is being built: with a
    // minimum alpha of 1 there is nothing left to blink.
    ExpectError("Wrong alpha setup");
    Ref<engine::Object> root = Show(
        R"(<object name='Light'><Image colour='#102030'/><ImageBlinkAlpha targetImage='#' minAlpha='0.2' blinkPeriod='1'/></object>
        <object name='Wrong'><Image/><ImageBlinkAlpha targetImage='#' minAlpha='1'/></object>)");
    EXPECT_EQ(Logged, "Wrong alpha setup\n");
    Ref<engine::Image> light = root->ChildNamed("Light")->Find<engine::Image>();
    float least = 1, most = 0;
    // The frames must cover a full swing, or the least and greatest alpha would not come near 0.2
    // and 1.
    for (int i = 0; i < 90; i++) {
        if (i == 20) light->Find<ImageBlinkAlpha>()->StartBlink(); // anew, not twice
        App.Frames(1);
        least = std::min(least, light->Colour().a);
        most = std::max(most, light->Colour().a);
    }
    EXPECT_NEAR(least, 0.2f, 0.02f);
    EXPECT_GT(most, 0.97f);
    // Blinking may touch only the alpha. Setting it to 1 here takes it out of the comparison, so
    // the colour must still be the one from the markup.
    EXPECT_EQ(light->Colour().WithAlpha(1), Colour::Hex(0x102030));
}

TEST_F(EffectsTest, TabsAndSwitches) {
    // Pages belong to toggles by their order: A opens One and B opens Two.
    Ref<engine::Object> root = Show(
        R"(<object name='Tabs' rect='top-left 300x100'><ToggleGroup/><TabPanel pagesContainer='#/Pages' toggleGroup='#'/>
          <object name='A' rect='left 100'><Image/><Toggle group='#/Tabs' on='true'/></object><object name='B' rect='right 100'><Image/><Toggle group='#/Tabs'/></object></object>
        <object name='Pages'><object name='One'/><object name='Two'><CustomTab line='#' activeColor='#FF0000'/><Image/></object></object>
        <object name='Debug'><UiButton isDebugButton='true'/></object>
        <object name='Sparks'><ParticleSystem playsAtOnce='false'/><UIParticlesHelper particles='#'/></object>)");
    auto shown = [&] {
        return std::pair(root->ChildNamed("Pages/One")->IsActive(), root->ChildNamed("Pages/Two")->IsActive());
    };
    App.Frames(1);
    EXPECT_EQ(shown(), std::pair(true, false));
    App.Tap("Tabs/B");
    App.Frames(2);
    EXPECT_EQ(shown(), std::pair(false, true));
    // The page's CustomTab has put its activeColor on the image, #FF0000 being (1, 0, 0).
    EXPECT_EQ(root->ChildNamed("Pages/Two")->Find<engine::Image>()->Colour(), Colour(1, 0, 0));
    EXPECT_FALSE(root->ChildNamed("Debug")->IsActive());

    Ref<engine::Object> sparks = root->ChildNamed("Sparks");
    Ref<engine::ParticleSystem> particles = sparks->Find<engine::ParticleSystem>();
    // The particles don't play by themselves, so it is the helper that starts them. It remembers
    // the wish while the object is off and starts them again when it comes back.
    sparks->Find<UIParticlesHelper>()->SetIsPlayed(true);
    App.Run(0.5f);
    EXPECT_TRUE(particles->IsPlaying());
    sparks->SetActive(false);
    EXPECT_FALSE(particles->IsPlaying());
    sparks->SetActive(true);
    EXPECT_TRUE(particles->IsPlaying());
}

TEST_F(EffectsTest, FadesPlayAnewEachTimeTheyAreShown) {
    Ref<engine::Object> root = Show(R"(<object name='Light'><Image material='glow'/>
        <AlphaInterpolator image='#' duration='1'/><ShaderValue property='_Wipe' curve='0:0 1:4' seconds='1'/></object>)");
    Ref<engine::Image> light = root->Find<engine::Image>(engine::Down);
    // The second round passes only if switching off and on puts both effects back to their
    // beginning.
    for (int time = 0; time < 2; time++) {
        EXPECT_LT(light->RendererAlpha(), 0.2f);
        EXPECT_LT(light->Material()->Get<float>("_Wipe"), 1);
        // A little more than the one second both effects last, so they must have stopped exactly
        // at their ends: alpha 1, and 4 from the curve's last key.
        App.Run(1.1f);
        EXPECT_EQ(light->RendererAlpha(), 1);
        EXPECT_EQ(light->Material()->Get<float>("_Wipe"), 4);
        root->SetActive(false);
        root->SetActive(true);
    }
    // The wipe is written to a material of the image's own and never reaches the shared one.
    EXPECT_FALSE(engine::Material::Named("glow")->Find("_Wipe")) << "others use the same material";
}

TEST_F(EffectsTest, TheChosenSideEntryStandsOut) {
    Ref<engine::Object> root = Show(R"(<object name='Side' anchors='0,0,0,1' pivot='0,0.5' size='500,0'><ToggleGroup/>
        <use template='gamewidgets/SideToggle' name='A' key='fire' group='#/Side' on='true' at='255,200'/>
        <use template='gamewidgets/SideToggle' name='B' key='fire' group='#/Side'/></object>)");
    // Rounds scale and position into one short text, so tiny remainders of the animation don't
    // matter.
    auto look = [&](const char* entry) {
        engine::Transform& place = root->ChildNamed(entry)->Place();
        return Format("{:.1f} at {:.0f}", place.LocalScale().x, place.LocalPosition().x);
    };
    EXPECT_EQ(look("Side/A"), "1.2 at 265");
    App.Tap("Side/B");
    // Long enough for both moves: A shrinks from 1.2 to 1.0 and slides back from 265 to 255, while
    // B does the reverse.
    App.Run(0.3f);
    EXPECT_EQ(look("Side/A"), "1.0 at 255");
    EXPECT_EQ(look("Side/B"), "1.2 at 265");
}
