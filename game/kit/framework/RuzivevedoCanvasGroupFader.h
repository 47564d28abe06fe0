// The background of queued pop-ups: a blurred picture of the screen behind them. It does not fade; its value only times
// when the object goes off.
#pragma once

#include "engine/ui/widgets/ScreenImage.h"
#include "game/kit/framework/CanvasGroupFader.h"

class RuzivevedoCanvasGroupFader : public TavrinLib::UI::CanvasGroupFader {
public:
    void Capture(bool on); // takes a new picture, or shows none
    void SetPopupBackgroundState(bool b) override;
    float CurrentAlpha() const override { return _currentValue; }
    void SetCurrentAlpha(float alpha) override { _currentValue = alpha; }

protected:
    void OnFrame() override;

private:
    Ref<engine::ScreenImage> _capture; // of the same object; added where there is none
    float _currentValue = 0;
};
