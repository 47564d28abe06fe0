// A tooltip beside a reward card, a medal or a title. The next press anywhere closes it.
#pragma once

#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"

class UiSmallNotification : public engine::Behaviour, public engine::IBackKey {
public:
    // Opens one through the screen manager. The offset counts from the middle of `parent`.
    static void Open(engine::UiTransform& parent, Vec2 offset, const String& text, const Ref<engine::Sprite>& icon);

    void Show(engine::UiTransform& parent, Vec2 offset, const String& text, const Ref<engine::Sprite>& icon);
    void Close();

protected:
    void OnFrame() override;
    bool OnBackKey() override;

private:
    Ref<engine::Text> _textLabel;
    Ref<engine::Image> _iconImage;
    Ref<engine::UiTransform> _rectTransform; // the panel
    bool isShowing = false;
    Service<Gui> _gui;
};
