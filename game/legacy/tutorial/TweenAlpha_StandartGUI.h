// Fades the text or image beside it, once or again and again: the pulse of a hint.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Graphic;
class Image;
class Text;
} // namespace engine

ENUM_HERE(TweenTargetType, Image, Text)
// All but `Once` jump back to the beginning. `PinPong3` ends after its rounds.
ENUM_HERE(TweenStyle, Once, Loop, PinPong3, PinPong)

class TweenAlpha_StandartGUI : public engine::Behaviour {
public:
    TweenTargetType TweenTarget = TweenTargetType::Image;
    TweenStyle Style = TweenStyle::Once;
    float From = 1, To = 0;
    float Speed = 0.3f; // alpha a second
    Colour DefaultColor;
    int PingPongIterationMax = 10, CurrentPingPongIterations = 0;
    bool IsCompleted = false;

    float curretValue() const { return curValue; }
    void SetCurretValue(float alpha);
    const Ref<engine::Image>& CurrentImage() const { return curImage; }
    const Ref<engine::Text>& CurrentText() const { return currentText; }
    void Reset();

protected:
    void OnCreated() override;
    void OnEnabled() override { Reset(); }
    void OnFrame() override;

private:
    Ref<engine::Graphic> Target() const;

    Ref<engine::Image> curImage;
    Ref<engine::Text> currentText;
    float curValue = 0;
};
