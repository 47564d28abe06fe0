// Fills the debug menu with four tabs that try it out: a text field, an error, a picture and a long list.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"

class DebugMenuTest : public engine::Behaviour {
protected:
    void OnStarted() override; // the tabs end with this component

private:
    void DrawTextField();
    void DrawError() { throw Error("Test message!"); }
    void DrawPicture();
    void DrawList();

    Ref<engine::Texture> _texture;
    char _text1[256] = "";
};
