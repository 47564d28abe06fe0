// Fades a canvas group in and out, and switches its object off once nothing is to be seen. The dimmed background behind
// dialogs is one.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/CanvasGroup.h"

namespace TavrinLib::UI {

class CanvasGroupFader : public engine::Behaviour {
public:
    void SetActive(bool active);    // fades; the object goes off by itself
    void SetActiveNow(bool active); // at once; leaves the object on or off
    virtual void SetPopupBackgroundState(bool b);
    virtual float CurrentAlpha() const { return _canvasGroup->Alpha(); }
    virtual void SetCurrentAlpha(float alpha) { _canvasGroup->SetAlpha(alpha); }

    Ref<engine::CanvasGroup> _canvasGroup;
    float _smoothTime = 1; // seconds from nothing to all
    bool _useUnscaledDeltaTime = false;

protected:
    void OnFrame() override;

    float _targetAlpha = 0;
};

} // namespace TavrinLib::UI
