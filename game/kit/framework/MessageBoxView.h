// The look of the game's message box: besides the plain one's labels it has the support line, a picture of the screen
// behind it, and a panel that slides away.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/widgets/ScreenImage.h"
#include "game/kit/framework/BasesMissionMessage.h"
#include "game/kit/framework/GenericMessageBoxView.h"

namespace Keldrath {

class MessageBoxView : public TavrinLib::UI::GenericMessageBoxView {
public:
    Ref<Keldrath::BasesMissionMessage> BasesMissionMessage; // only in templates for such rewards

    void UpdateView() override;
    void ShowPlayerId(const String& value, const String& version); // an empty one hides its label
    void PlayHideAnim(std::function<void()> done);

private:
    // Set in the template.
    Ref<engine::Text> _playerId, _version;
    Ref<engine::UiTransform> _content;
    Ref<engine::ScreenImage> _capture;
    Ref<engine::Animator> _captureAnim;
};

} // namespace Keldrath
