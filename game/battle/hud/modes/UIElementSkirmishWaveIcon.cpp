/*
 * Keeps one of two images active as the sign and sends later tints to that one.
 */
#include "game/battle/hud/modes/UIElementSkirmishWaveIcon.h"

#include "engine/ui/widgets/Image.h"

COMPONENT(UIElementSkirmishWaveIcon, FIELD(_waveImage), FIELD(_waveBossImage))

void UIElementSkirmishWaveIcon::Use(const Ref<engine::Image>& image) {
    // Must come before SetNormalColor, which tints through _curImage; a colour set before the
    // first Use has no image.
    _curImage = image;
    _waveImage->Owner().SetActive(image == _waveImage);
    _waveBossImage->Owner().SetActive(image == _waveBossImage);
    SetNormalColor();
}

void UIElementSkirmishWaveIcon::Tint(Colour colour) const { _curImage->SetColour(colour); }
