// Base of the hangar's pop-up dialogs: slides away when it is closed, by its button or the back key. Derive, fill it in
// a function of your own, and show it with `_gui->Show<UiUnlockedPopup>(GuiScreenType::Dialog)`.
#pragma once

#include "base/Container.h"
#include "engine/motion/Animator.h"
#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/ScreenImage.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/SelfHidingScreen.h"
#include "sharedlogic/engine/ISharedLogic.h"

namespace Keldrath {

class UiSubmarineDialogBase : public TavrinLib::UI::SelfHidingScreen,
                              public TavrinLib::UI::IScreen,
                              public engine::IBackKey {
public:
    Event<UiSubmarineDialogBase&> OnHide; // whenever it disappears
    Event<> OnClose;                      // it has slid out and is about to be destroyed
    bool Closing() const { return _closing; }

    void HideAnim();
    void OnCloseClick() { HideAnim(); }
    void OnScreenEvent(TavrinLib::UI::ScreenEvent) override {}

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override { OnHide(*this); }
    bool OnBackKey() override;

    Service<TavrinLib::UI::Gui> Gui;
    Service<ISharedLogic> _sharedLogic;

    // Set in the template; "framework/Dialog" brings all but the sound.
    String _enableSound = "";
    Ref<engine::ScreenImage> _capture; // the screen behind the dialog
    Ref<engine::Animator> _captureAnim;
    Ref<engine::UiTransform> _content; // the panel that slides

private:
    engine::Routine PlaySound();
    void PlayHideAnim(std::function<void()> done);

    bool _closing = false;
};

} // namespace Keldrath
