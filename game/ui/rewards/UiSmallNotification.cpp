/*
 * Shows a small panel with a text and an icon next to another element. Open asks the screen
 * manager for the dialog and hands it to Show, which fills and places the panel inside the screen.
 * After that OnFrame and the back key both end in Close, which gives the screen back to the
 * manager.
 */
#include "game/ui/rewards/UiSmallNotification.h"

#include "engine/input/Input.h"
#include "engine/ui/canvas/PressGuard.h"

using namespace engine;

COMPONENT(UiSmallNotification, FIELD(_textLabel), FIELD(_iconImage), FIELD(_rectTransform), HANDLER(Close))

void UiSmallNotification::Open(UiTransform& parent, Vec2 offset, const String& text, const Ref<Sprite>& icon) {
    auto gui = ContainerHolder::Get().Resolve<Gui>();
    gui->Show<UiSmallNotification>(GuiScreenType::Dialog)->Show(parent, offset, text, icon);
}

void UiSmallNotification::Show(UiTransform& parent, Vec2 offset, const String& text, const Ref<Sprite>& icon) {
    constexpr float Margin = 24;
    Log::Info("UiSmallNotification : Show()");
    _textLabel->SetText(text);
    _iconImage->SetSprite(icon);

    UiTransform& screen = UiTransform::Of(*this);
    Vec2 beside = screen.Transform::ToLocal(parent.ToWorld(Vec3(parent.Rect().Centre(), 0))).XY();
    Vec2 size = _rectTransform->Rect().Size(), room = screen.Rect().Size() / 2 - Vec2(Margin);
    Vec2 at = beside + offset; // of the panel's left edge
    // Flips the panel to the other side when it would cross the right margin. With beside.x 400,
    // offset 40, width 300 and room.x 500, the right edge would be at 740, so the left edge moves
    // to 400 - 40 - 300 = 60.
    if (at.x + size.x > room.x) at.x = beside.x - offset.x - size.x;
    // Height is clamped by the panel's middle, so half its size is kept free at both ends; the
    // panel must fit between the two margins, as std::clamp needs its lower bound below the upper.
    at.y = std::clamp(at.y, size.y / 2 - room.y, room.y - size.y / 2);
    _rectTransform->SetAnchoredPosition(at);
    isShowing = true;
}

void UiSmallNotification::OnFrame() {
    // While the guard reports a screen that has just come, presses are ignored, or the press that
    // opened the panel could close it in the same moment.
    if (!PressGuard::HasScreenJustCome() && (Input::MouseDown(0) || !Input::Touches().empty())) Close();
}

bool UiSmallNotification::OnBackKey() {
    Close();
    return true;
}

void UiSmallNotification::Close() {
    Log::Info("UiSmallNotification : Close() isShowing? {}", isShowing);
    _gui->Close(*this);
    isShowing = false;
}
