// A background behind dialogs that blurs the scene instead of fading itself in. Needs a canvas that a camera draws.
#pragma once

#include "engine/render/CameraBlur.h"
#include "game/kit/framework/CanvasGroupFader.h"

class PopUpBackgroundAnim : public TavrinLib::UI::CanvasGroupFader {
public:
    void SetPopupBackgroundState(bool b) override;
    float CurrentAlpha() const override { return _currentValue; }
    void SetCurrentAlpha(float alpha) override;

protected:
    void OnStarted() override;

private:
    Ref<engine::CameraBlur> _blur;
    float _blurCoeff = 4; // set in the template
    float _currentValue = 0;
};
