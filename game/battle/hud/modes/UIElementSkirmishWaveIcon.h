// The sign of one wave on the skirmish panel: faint until it comes, golden while it is fought, white afterwards.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Image;
}

class UIElementSkirmishWaveIcon : public engine::Behaviour {
public:
    static constexpr Colour CURRENT_WAVE_COLOR{1, 0.76f, 0.0745f, 1};

    void SetNormalIcon() { Use(_waveImage); }
    void SetBossIcon() { Use(_waveBossImage); }
    void SetNormalColor() const { Tint({1, 1, 1, 0.5f}); }
    void SetCurrentColor() const { Tint(CURRENT_WAVE_COLOR); }
    void SetPassedColor() const { Tint({1, 1, 1, 1}); }

private:
    void Use(const Ref<engine::Image>& image);
    void Tint(Colour colour) const;

    Ref<engine::Image> _waveImage, _waveBossImage;
    Ref<engine::Image> _curImage;
};
