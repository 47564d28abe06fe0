// The driver of the loading scene: loads the level that Utilities::LoadScene was asked for, and the mission's scene on
// top of it, so that both appear in the same frame. When one of them cannot be loaded, it goes back to the hangar.
#pragma once

#include "engine/core/Behaviour.h"

class LevelLoader : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(LoadLevel()); }

private:
    engine::Routine LoadLevel();
};

// Shows how to steer the first two times that a player sees the loading picture.
class UiLoadingCanvas : public engine::Behaviour {
protected:
    void OnEnabled() override;

private:
    Ref<engine::Object> _deviceHint; // set in the template
};
