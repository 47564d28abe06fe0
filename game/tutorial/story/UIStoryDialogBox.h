// The radio's box in a battle: who speaks, and the subtitle.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class CanvasGroup;
class Image;
class Sprite;
class Text;
} // namespace engine

struct DialogInterface : Referable {
    Ref<engine::CanvasGroup> DialogCanvasGroup;
    Ref<engine::Text> DialogLabel, AuthorLabel;
    Ref<engine::Image> Icon;
    Ref<engine::Image> BlackSprite; // optional

    // Without a portrait the last one stays.
    void ShowScreen(const String& subtitle, const String& author, const Ref<engine::Sprite>& portrait, Colour colour,
                    bool backdrop);
    void StatePanel(bool shown);
};

class UIStoryDialogBox : public engine::Behaviour {
public:
    Ref<DialogInterface> DialogPanel;

    void ShowDialog(const String& subtitle, const String& author, const Ref<engine::Sprite>& portrait, Colour colour,
                    bool backdrop);
    void StopDialog() { DialogPanel->StatePanel(false); }

protected:
    void OnCreated() override { StopDialog(); }
};
