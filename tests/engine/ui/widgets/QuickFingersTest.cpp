/*
 * Checks which of two stacked buttons a key or a quick second tap reaches. Close and Buy lie at
 * the same point on canvases of different order, so whichever screen is on top decides. Both write
 * to Heard, and the tests compare that log, which also shows the order of the clicks.
 */
#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/Button.h"

#include <gtest/gtest.h>

namespace quickFingers {

using namespace engine;

// A page with a dialog above it, on a canvas of its own. Both have a button in the middle.
constexpr const char* Screens = R"(
<object name="Root">
  <object name="Upper"><Canvas order="5"/><Raycaster/>
    <object name="Dialog" rect="stretch"><Image/><BackKey/><CanvasGroup/>
      <object name="Close" rect="centre 200x100"><Image/><Button/><BackKey/></object>
    </object>
  </object>
  <object name="Lower"><Canvas/><Raycaster/>
    <object name="Page" rect="stretch"><Image/>
      <object name="Buy" rect="centre 200x100"><Image/><Button/><BackKey/></object>
    </object>
  </object>
</object>)";

struct QuickFingers : testing::Test {
    QuickFingers() {
        Templates::FromText(Screens, "tests/Quick");
        Root = App.Make("tests/Quick");
        Dialog = Root->ChildNamed("Upper")->ChildNamed("Dialog");
        Close = Dialog->ChildNamed("Close")->Find<Button>();
        Buy = Root->ChildNamed("Lower")->ChildNamed("Page")->ChildNamed("Buy")->Find<Button>();
        Close->OnClick.Subscribe([this] { Heard += "close "; });
        Buy->OnClick.Subscribe([this] { Heard += "buy "; });
        App.Run(1);
    }
    // PressGuard has to be told of each change of screen; the tests of the second tap rely on that
    // call.
    void Show(bool on) {
        Dialog->SetActive(on);
        on ? PressGuard::ScreenCame() : PressGuard::ScreenLeft();
    }

    // Declared first, so it exists before the references below are filled and is destroyed after
    // them.
    Headless App;
    Ref<Object> Root, Dialog;
    Ref<Button> Close, Buy;
    std::string Heard;
};

TEST_F(QuickFingers, TheBackKeyGoesToWhatLiesOnTop) {
    App.Key("Escape");
    Close->Owner().SetActive(false);
    App.Key("Escape"); // the dialog keeps it
    // A dialog without its button still swallows the key. Once it no longer blocks hits, the key
    // passes through to Buy, though the dialog is still active.
    Dialog->Find<CanvasGroup>()->SetBlocksHits(false);
    App.Key("Escape");
    EXPECT_EQ(Heard, "close buy ");
}

TEST_F(QuickFingers, ASecondTapDoesNotReachWhatTheFirstUncovered) {
    Close->OnClick.Subscribe([this] { Show(false); });
    // The second tap comes 0.1 seconds after Close has uncovered Buy and is ignored. After another
    // 0.3 seconds the same tap counts.
    App.Play("tap at 960,540\nadvance 0.1\ntap at 960,540");
    EXPECT_EQ(Heard, "close ");
    App.Play("advance 0.3\ntap at 960,540");
    EXPECT_EQ(Heard, "close buy ");
}

TEST_F(QuickFingers, ASecondTapDoesNotReachWhatTheFirstOpened) {
    Show(false);
    App.Run(1);
    Buy->OnClick.Subscribe([this] { Show(true); });
    // The other way round: the dialog now puts Close under the finger, and the second tap reaches
    // neither button.
    App.Play("tap at 960,540\nadvance 0.1\ntap at 960,540");
    EXPECT_EQ(Heard, "buy ");
    App.Tap("Dialog/Close"); // waits as a person would
    EXPECT_EQ(Heard, "buy close ");
}

} // namespace quickFingers
