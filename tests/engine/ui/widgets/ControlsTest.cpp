/*
 * Drives the engine's ready-made controls without a window and checks what they report. Each test
 * builds its screen with Show and subscribes to the events it wants to hear. It then acts through
 * the driver, as with app.Tap, feeds raw input to InputFeed and runs frames, or calls the control
 * itself. Setters such as SetValue tell subscribers too, so a test clears its log or notes its
 * count before the step that it wants to check alone.
 */
#include "engine/core/Headless.h"
#include "engine/input/Clipboard.h"
#include "engine/input/InputFeed.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/DropDown.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/ToggleGroup.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

class Controls : public testing::Test {
protected:
    // Puts the elements on a canvas that can be hit and runs one frame, so what the controls do in
    // their first frame is over before a test subscribes.
    Ref<Object> Show(const char* inside) {
        Ref<Object> root = Templates::FromText(std::string("<object name='Root'><Canvas/><CanvasScaler/><Raycaster/>") +
                                               inside + "</object>")
                               ->Copy();
        app.Frames(1);
        return root;
    }
    Headless app;
};

} // namespace

TEST_F(Controls, ToggleGroupKeepsOneOn) {
    Ref<Object> root = Show(R"(<ToggleGroup/>
        <use template="widgets/CheckBox" name="A" group="#/" rect="top-left 300x72 at 0,0"/>
        <use template="widgets/CheckBox" name="B" group="#/" rect="top-left 300x72 at 0,-100"/>
        <use template="widgets/CheckBox" name="C" group="#/" rect="top-left 300x72 at 0,-200"/>)");
    Ref<ToggleGroup> group = root->Find<ToggleGroup>();
    std::string heard;
    // Each change is logged as a name with + or -, so the order can be checked as well: A going
    // off before B goes on reads "A- B+ ".
    for (const Ref<Toggle>& toggle : root->All<Toggle>(Down))
        toggle->OnChange.Subscribe(
            &*toggle, [&heard, t = toggle.Get()](bool on) { heard += t->Owner().Name().Std() + (on ? "+ " : "- "); });
    Ref<Toggle> a = root->ChildNamed("A")->Find<Toggle>(), b = root->ChildNamed("B")->Find<Toggle>();
    // Compares the log with `what`, and the toggle that is on with `on`, where an empty name means
    // none. It then empties the log, so each call sees only what came after the one before.
    auto expect = [&](const char* what, const char* on) {
        EXPECT_EQ(heard, what);
        EXPECT_EQ(group->On().empty() ? "" : group->On()[0]->Owner().Name(), on);
        EXPECT_LE(group->On().size(), 1u);
        heard.clear();
    };
    // The group turned A on during the frame in Show, before anybody subscribed, so the log is
    // still empty.
    expect("", "A"); // none was on
    app.Tap("B");
    expect("A- B+ ", "B");
    b->SetOn(true); // nothing new
    app.Tap("B");   // has to stay
    expect("", "B");
    // AllOff gets past the rule that one stays on, but only until the next frame, when the group
    // turns A on again.
    group->AllOff();
    expect("B- ", "");
    app.Frames(1);
    expect("A+ ", "A");

    group->SetAllowNone(true);
    app.Tap("A");
    app.Frames(2);
    expect("A- ", "");

    // B stays on while it is inactive, and A goes on without touching it. When B returns there
    // would be two, and the one that returns yields: the log holds just "B- ".
    b->SetOn(true);
    root->ChildNamed("B")->SetActive(false); // leaves the group
    a->SetOn(true);
    heard.clear();
    root->ChildNamed("B")->SetActive(true);
    expect("B- ", "A");
}

TEST_F(Controls, LockedOnesDoNothing) {
    Ref<Object> root = Show(R"(<CanvasGroup/>
        <use template="widgets/Button" name="Ok" rect="top-left 300x80 at 0,0"/>
        <use template="widgets/Slider" name="Volume" min="0" max="10" whole="true" value="3.4" rect="top-left 400x72 at 0,-100"/>)");
    Ref<Button> ok = root->ChildNamed("Ok")->Find<Button>();
    Ref<Slider> volume = root->ChildNamed("Volume")->Find<Slider>();
    int clicks = 0;
    std::vector<float> values;
    ok->OnClick.Subscribe([&] { clicks++; });
    volume->OnChange.Subscribe([&](float value) { values.push_back(value); });

    app.Tap("Ok");
    ok->Press();
    EXPECT_EQ(clicks, 2);
    // The slider rounds to whole numbers and keeps to 0 to 10. The drag ends at 5 and 99 becomes
    // 10; 10.2 would be 10 again and NAN is refused, so neither is told. The drag may report
    // values on its way, hence the check counts from the end.
    app.Drag("Volume/Way/Handle", "by 60,0");
    volume->SetValue(99);
    volume->SetValue(10.2f);
    volume->SetValue(NAN);
    ASSERT_GE(values.size(), 2u);
    EXPECT_EQ(values[values.size() - 2], 5);
    EXPECT_EQ(values.back(), 10);

    // Two locks are tried: the group's, which stops even a direct Press, then each control's own
    // against a finger. The group is unlocked in between, so the second part depends on the
    // controls' own flags.
    size_t told = values.size();
    root->Find<CanvasGroup>()->SetInteractable(false);
    ok->Press();
    root->Find<CanvasGroup>()->SetInteractable(true);
    ok->SetInteractable(false);
    volume->SetInteractable(false);
    auto press = [&](Vec2 at) {
        InputFeed::Touch(1, TouchPhase::Began, at);
        app.Frames(1);
        InputFeed::Touch(1, TouchPhase::Ended, at);
        app.Frames(1);
    };
    press({100, 700});
    press({30, 630});
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(values.size(), told);
}

TEST_F(Controls, DropDownChoosesAndCloses) {
    Ref<Object> root = Show(
        R"(<use template="widgets/DropDown" name="Language" options="English;Русский;日本語" rect="top-left 400x72 at 40,-40"/>)");
    Ref<DropDown> language = root->ChildNamed("Language")->Find<DropDown>();
    // Noted before the first opening, to check at the end that the control has kept its place and
    // size.
    Rect closed = language->Find<UiTransform>(Own)->BoundsIn(UiTransform::Of(*root));
    std::vector<int> chosen;
    language->OnChange.Subscribe([&](int value) { chosen.push_back(value); });
    // Round 0 picks index 2 and round 1 index 0, so both change the value and both are told. The
    // second round also shows that the list opens again after a choice.
    for (int round = 0; round < 2; round++) {
        app.Tap("Language");
        app.Tap(round ? "text:\"English\"" : "text:\"日本語\"");
        EXPECT_FALSE(language->IsOpen());
    }
    EXPECT_EQ(chosen, (std::vector<int>{2, 0}));
    EXPECT_EQ(language->Caption()->GetText(), "English");
    app.Tap("Language");
    app.Tap("at 1500,200"); // beside it
    EXPECT_FALSE(language->IsOpen());
    language->Clear();
    language->Open(); // nothing to choose
    EXPECT_FALSE(language->IsOpen());
    EXPECT_EQ(language->Find<UiTransform>(Own)->BoundsIn(UiTransform::Of(*root)), closed);
}

TEST_F(Controls, InputFieldEditsWholeCharacters) {
    Ref<Object> root =
        Show(R"(<use template="widgets/InputField" name="Name" limit="8" rect="top-left 480x72 at 0,0"/>)");
    Ref<InputField> field = root->ChildNamed("Name")->Find<InputField>();
    std::vector<String> changes, submitted;
    field->OnChange.Subscribe([&](const String& text) { changes.push_back(text); });
    field->OnSubmit.Subscribe([&](const String& text) { submitted.push_back(text); });
    // Modifiers go down before the key and up after it, and the whole chord is fed before any
    // frame runs.
    auto press = [&](Key key, bool ctrl = false, bool shift = false) {
        if (ctrl) InputFeed::Key(Key::LeftCtrl, true);
        if (shift) InputFeed::Key(Key::LeftShift, true);
        InputFeed::Key(key, true);
        InputFeed::Key(key, false);
        if (ctrl) InputFeed::Key(Key::LeftCtrl, false);
        if (shift) InputFeed::Key(Key::LeftShift, false);
        app.Frames(6);
    };
    app.Tap("Name");
    EXPECT_TRUE(field->HasFocus());
    // The fourth emoji is dropped whole: half of its two units would not be a character.
    app.Type("Né😀😀😀😀"); // 2 + 2 × 3 units fit
    EXPECT_EQ(field->Text(), "Né😀😀😀");
    // Backspace takes the last emoji and Delete at the start takes the N, which leaves the é in
    // front of two emoji.
    press(Key::Backspace);
    press(Key::Home);
    press(Key::Delete);
    app.Type("e\u0301");
    press(Key::Backspace); // letter and accent are one
    EXPECT_EQ(field->Text(), "é😀😀");

    // Shift and Right select the é alone, so the cut takes one character and leaves both emoji.
    press(Key::Right, false, true);
    press(Key::X, true);
    EXPECT_EQ(Clipboard::Text(), "é");
    press(Key::End);
    press(Key::V, true);
    EXPECT_EQ(field->Text(), "😀😀é");

    InputFeed::Composing("ni", 2); // shown, but not yet part of the text
    app.Frames(2);
    EXPECT_EQ(field->Text(), "😀😀é");
    EXPECT_EQ(field->Label()->GetText(), "😀😀éni");
    // The empty composition takes "ni" off the label; the finished character then arrives as
    // ordinary text, which OnChange does tell.
    InputFeed::Composing("", 0);
    InputFeed::Text("你");
    app.Frames(2);
    EXPECT_EQ(field->Text(), "😀😀é你");
    EXPECT_EQ(changes.back(), field->Text());

    // With everything selected, typing replaces the old text. The width shows that the tag is
    // drawn as characters and not obeyed.
    press(Key::A, true);
    app.Type("<b>x");
    EXPECT_GT(field->Label()->PreferredWidth(), 40) << "tags are typed text";
    press(Key::Enter);
    EXPECT_EQ(submitted, std::vector<String>{"<b>x"});
    EXPECT_FALSE(field->HasFocus());
    // Focus puts the caret at the end and selects nothing, otherwise y would replace the text or
    // land inside it.
    field->Focus();
    app.Type("y");
    EXPECT_EQ(field->Text(), "<b>xy");

    field->SetKind(InputKind::password);
    Clipboard::SetText("old");
    // Copying from a password field leaves the clipboard as it was.
    press(Key::A, true);
    press(Key::C, true);
    EXPECT_EQ(Clipboard::Text(), "old");
    field->SetKind(InputKind::number);
    // The letter and the line break do not get into a number.
    app.Type("-4a2\n");
    EXPECT_EQ(field->Text(), "-42");
}

TEST_F(Controls, AKeyWorksAControlOnlyWhereAFingerCould) {
    // The key F belongs to the action Turret, whose Shortcut clicks the button beside it. Cover
    // fills the canvas and comes after Gun, so once active it lies in front of it.
    Ref<Object> root = Show(R"(
        <object name="Gun" rect="centre 100x100"><Image/><Button/><Shortcut action="Turret"/></object>
        <object name="Cover" rect="stretch" active="false"><Image/></object>)");
    Ref<Button> gun = root->Find<Button>(Down);
    int clicks = 0;
    gun->OnClick.Subscribe([&] { clicks++; });
    app.Key("F");
    EXPECT_EQ(clicks, 1);
    gun->SetInteractable(false);
    app.Key("F");
    // Unlocked before the cover comes, so that the cover alone has to stop the last key.
    gun->SetInteractable(true);
    root->ChildNamed("Cover")->SetActive(true);
    app.Key("F");
    EXPECT_EQ(clicks, 1);
}

TEST_F(Controls, ACapturedMouseHasKeysAndNoPointer) {
    Ref<Object> root = Show(R"(<object name="Under" rect="stretch"><Image/><Button/></object>)");
    int clicks = 0;
    root->Find<Button>(Down)->OnClick.Subscribe([&] { clicks++; });
    InputFeed::MouseMove({100, 100});
    InputFeed::MouseButton(0, true);
    app.Frames(1);

    Input::CapturePointer(); // cancels the press
    InputFeed::MouseButton(0, false);
    InputFeed::MouseButton(0, true);
    app.Frames(1);
    // A capture has to be asked for again in every frame. While it holds, the mouse button still
    // works as Fire, but there is no touch that could reach the screen.
    Input::CapturePointer();
    app.Frames(1);
    EXPECT_TRUE(Input::Pressed("Fire"));
    EXPECT_TRUE(Input::Touches().empty());

    // Fire is released with the capture although the mouse button is still down. The button goes
    // up only afterwards, and that must not click Under either.
    app.Frames(1); // nobody asked again
    EXPECT_FALSE(Input::IsPointerCaptured());
    EXPECT_TRUE(Input::Released("Fire"));
    InputFeed::MouseButton(0, false);
    app.Frames(1);
    EXPECT_EQ(clicks, 0);
}
