// Frames the control that a tutorial explains, and lets presses through only where the step wants one. It steps aside
// while a pop-up shows, which could not be closed through it.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/core/TutorialManager.h"

namespace engine {
class Canvas;
}

class TutorialUIMask : public engine::Behaviour {
public:
    void ResetMask(); // the whole screen, as also for a tag that nothing carries
    void ScaleInteractiveMaskToRectWithId(const String& tag);
    void ScaleOnlyVisualMaskToRectWithId(const String& tag);
    void DisableUIinteractionWithTint();
    void PressButtonWithId(const String& tag); // for the player, to bring up what the next step explains
    static engine::UiTransform& GetMainCanvas(engine::UiTransform& part);
    static bool IsUnderPopUp();

protected:
    void OnCreated() override { TutorialManager::OnInterrupted.Subscribe(this, &TutorialUIMask::Leave); }
    void OnEnabled() override { TutorialManager::Masks++; }
    void OnDisabled() override { TutorialManager::Masks--; }
    void OnStarted() override;
    void OnFrame() override;

private:
    void Leave();
    void Resize(const Ref<engine::UiTransform>& mask, const engine::UiTransform& to, float seconds) const;

    Ref<engine::UiTransform> _baseRect;         // the whole screen
    Ref<engine::UiTransform> _allowRaycastRect; // the hole for presses; optional, as is the frame
    Ref<engine::UiTransform> _visualMaskRect;
    Ref<engine::Canvas> _canvas;
};
