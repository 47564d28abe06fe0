// The older main menu's "please wait" panel, with a spinner.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Spinner;
class Text;
} // namespace engine

class MainMenuUiLoadingBoxBehaviour : public engine::Behaviour {
public:
    void StateLoading(const String& message, bool state);
    void StateLoading(bool state) { _loadingPanelRoot->SetActive(state); } // leaves text and spinner as they are

private:
    Ref<engine::Spinner> _loadingEffect;
    Ref<engine::Object> _loadingPanelRoot;
    Ref<engine::Text> _loadingHeaderText; // optional
};
