// The box that tells the training's present objective, and ticks it off.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class TutorialDescTutorial : public engine::Behaviour {
public:
    void SetMission(const String& text);
    void UpdateMissionText(const String& text);
    void CompleteMission(float secondsShown);

private:
    engine::Routine ClearAfter(float seconds);

    Ref<engine::Image> _activeMissionIcon, _completeMissionIcon;
    Ref<engine::Text> _textField;
    Ref<engine::Image> _backdrop;
};
