// A black curtain over everything, for the moments in which a scene or a vessel changes. Runs in real time, and goes
// with the scene in which it was made.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Image.h"

class ScreenFade : public engine::Behaviour {
public:
    static void FadeIn(float speed);                                          // to black, in 1 / speed seconds
    static void FadeOut(float speed, float blackAlpha, bool showLoadingText); // from that much black to clear
    static float Alpha() { return _instance ? _instance->_alpha : 0; }

protected:
    void OnFrame() override;

private:
    static void Start(bool fadeIn, bool fadeOut, float blackAlpha, bool showLoadingText);
    void Show();

    Ref<engine::Image> _black; // set in the template, as is the next
    Ref<engine::Object> _loadingText;
    bool _showLoadingText = false, _fadeIn = false, _fadeOut = false;
    float _alpha = 1;
    static inline float _fadeSpeed = 1.5f;
    static inline Ref<ScreenFade> _instance;
};
