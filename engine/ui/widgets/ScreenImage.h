// Shows the last finished picture of the screen, blurred if wanted: what lay behind a dialog when it opened. Taken
// whenever it is enabled, or on `Capture`.
#pragma once

#include "engine/ui/widgets/RawImage.h"

namespace engine {

class ScreenImage : public RawImage {
public:
    void Capture();
    // A screen that replaces another would find that one in the last picture. It is given a snapshot from before both.
    static Ref<engine::Texture> Snapshot();      // none while nothing was drawn
    void SetSource(Ref<engine::Texture> source); // none: the last picture
    int Blur() const { return _blur; }           // each step doubles the softness
    void SetBlur(int steps) { _blur = steps; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    int _blur = 0;
    Ref<engine::Texture> _source;
};

} // namespace engine
