/*
 * Moves one shared curtain between clear and black. The static calls set the direction and the
 * starting _alpha through Start, then OnFrame shifts _alpha by _fadeSpeed per real second until it
 * reaches an end and clears the direction flag. A finished fade to black stays until FadeOut.
 */
#include "game/kit/framework/ScreenFade.h"

#include "engine/core/Time.h"
#include "engine/templates/Templates.h"

#include <cmath>

void ScreenFade::FadeIn(float speed) {
    _fadeSpeed = speed;
    Start(true, false, 1, false);
}

void ScreenFade::FadeOut(float speed, float blackAlpha, bool showLoadingText) {
    _fadeSpeed = speed;
    Start(false, true, blackAlpha, showLoadingText);
}

void ScreenFade::Start(bool fadeIn, bool fadeOut, float blackAlpha, bool showLoadingText) {
    // Copied again when the last one has gone with its scene.
    if (!_instance) _instance = engine::Templates::Read("framework/Fader")->Copy()->Find<ScreenFade>();
    _instance->_fadeIn = fadeIn;
    _instance->_fadeOut = fadeOut;
    _instance->_alpha = fadeIn ? 0 : blackAlpha;
    _instance->_showLoadingText = showLoadingText;
    _instance->Show();
}

void ScreenFade::OnFrame() {
    if (!_fadeIn && !_fadeOut) return;
    _alpha = std::clamp(_alpha + (_fadeIn ? _fadeSpeed : -_fadeSpeed) * engine::Time::RealDelta, 0.f, 1.f);
    if (_fadeIn && _alpha >= 0.99f) _alpha = 1, _fadeIn = false;
    if (_fadeOut && _alpha <= 0.01f) _alpha = 0, _fadeOut = false;
    Show();
}

void ScreenFade::Show() {
    // At an _alpha of 0.5 the power gives about 0.016, nearly clear.
    _black->SetAlpha(_fadeOut ? std::pow(_alpha, 6.f) : _alpha); // one soon sees through a curtain that lifts
    _black->SetEnabled(_alpha > 0);
    _loadingText->SetActive(_showLoadingText && _alpha > 0);
}

COMPONENT(ScreenFade, FIELD(_black), FIELD(_loadingText))
