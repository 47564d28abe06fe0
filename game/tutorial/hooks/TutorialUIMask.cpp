/*
 * Moves two rects over the screen for a tutorial step: one is the hole that lets presses through,
 * the other the visible frame. Steps name a control by its tag, and Resize fits the rects to it by
 * way of the main canvas. OnFrame hides the whole canvas while a dialog, loading or a notice
 * shows. An interruption of the tutorial ends in Leave, which unloads the mask's own scene.
 */
#include "game/tutorial/hooks/TutorialUIMask.h"

#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/Tag.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/kit/layout/RectResizer.h"

COMPONENT(TutorialUIMask, FIELD(_baseRect), FIELD(_allowRaycastRect), FIELD(_visualMaskRect), HANDLER(ResetMask),
          HANDLER(ScaleInteractiveMaskToRectWithId), HANDLER(ScaleOnlyVisualMaskToRectWithId),
          HANDLER(DisableUIinteractionWithTint), HANDLER(PressButtonWithId))

static constexpr float SecondsToClose = 0.5f;

void TutorialUIMask::OnStarted() {
    _canvas = Find<engine::Canvas>(engine::Up);
    ResetMask();
}

void TutorialUIMask::Leave() {
    // The time scale is global and would outlast the scene, so it is put back before unloading.
    engine::Time::Scale = 1;
    engine::Scenes::Unload(Owner().Scene()->Name());
}

void TutorialUIMask::OnFrame() { _canvas->SetEnabled(!IsUnderPopUp()); }

bool TutorialUIMask::IsUnderPopUp() {
    Service<TavrinLib::UI::Gui> gui;
    Service<TavrinLib::UI::NotificationGui> notices;
    return gui->AnyVisibleDialog() || gui->IsLoading() || (notices && notices->IsShowing());
}

// The canvas with the scaler is the one whose size and world scale turn one rect's measures into
// another's.
engine::UiTransform& TutorialUIMask::GetMainCanvas(engine::UiTransform& part) {
    return engine::UiTransform::Of(*part.Find<engine::CanvasScaler>(engine::Up));
}

void TutorialUIMask::Resize(const Ref<engine::UiTransform>& mask, const engine::UiTransform& to, float seconds) const {
    if (!mask) return;
    const engine::UiTransform& canvas = GetMainCanvas(*mask);
    RectResizer::ResizeRectTo(*mask, to, canvas.Size(), canvas.WorldScale().x, seconds);
}

void TutorialUIMask::ResetMask() {
    if (!_baseRect) return Log::Warning("_baseRect does not set!");
    Resize(_allowRaycastRect, *_baseRect, 0);
    Resize(_visualMaskRect, *_baseRect, 0);
    engine::Time::Scale = 1;
}

// The hole moves at once and the frame closes in over half a second, so the control can be pressed
// before the frame has settled.
void TutorialUIMask::ScaleInteractiveMaskToRectWithId(const String& tag) {
    auto control = TagRegistry::GetObjectByTag<engine::UiTransform>(tag);
    if (!control) return ResetMask();
    Resize(_allowRaycastRect, *control, 0);
    Resize(_visualMaskRect, *control, SecondsToClose);
}

void TutorialUIMask::ScaleOnlyVisualMaskToRectWithId(const String& tag) {
    // Closing the hole comes first: for an unknown tag ResetMask then has the last word and opens
    // the screen again, where the other order would leave the player locked out.
    DisableUIinteractionWithTint();
    auto control = TagRegistry::GetObjectByTag<engine::UiTransform>(tag);
    if (!control) return ResetMask();
    Resize(_visualMaskRect, *control, SecondsToClose);
}

void TutorialUIMask::DisableUIinteractionWithTint() {
    for (const auto& mask : {_allowRaycastRect, _visualMaskRect}) {
        if (!mask) continue;
        mask->SetSizeDelta({});
        mask->SetAnchoredPosition({});
    }
}

void TutorialUIMask::PressButtonWithId(const String& tag) { TagRegistry::GetObjectByTag<engine::Button>(tag)->Press(); }
