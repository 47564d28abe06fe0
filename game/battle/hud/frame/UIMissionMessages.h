// Shows a mission's messages one after the other, each for about six seconds.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIAlphaInterpolator;

struct UIMissionMessage {
    String text; // the key of its text
};

class UIMissionMessages : public engine::Behaviour {
public:
    static inline Ref<UIMissionMessages> instance; // the first one created
    Ref<engine::CanvasGroup> ErrorCanvasGroup;
    Ref<UIAlphaInterpolator> AlphaInterpolator;
    Ref<engine::Text> MessageText;

    void Notify(const String& msg); // the key of a text; an empty one is ignored

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Routine ShowCurrent();

    std::vector<UIMissionMessage> _missionMessages; // the first may be on screen
    UIMissionMessage _currentMessage;
    Service<ILocalization> _localization;
};
