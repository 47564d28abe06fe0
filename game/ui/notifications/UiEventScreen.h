// Presents the event of the week and leads to its quests. Whoever queues it calls `SetData`; so far that is only the
// developers' window "Screens".
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class Definitions;
class ILocalization;
namespace engine {
class Animator;
class Button;
class Image;
class Text;
} // namespace engine

class UiEventScreen : public engine::Behaviour {
public:
    void SetData();
    void PlayHideAnim(std::function<void()> done);
    void Close();
    void CloseAndGo();

protected:
    void OnCreated() override;

private:
    void OnClickButton();
    void OnClickClose();

    // Set in the template.
    Ref<engine::Button> _goButton, _closeButton;
    Ref<engine::Image> _imageEvent, _iconEvent;
    Ref<engine::Text> _nameEvent, _descriptionEvent, _titleNameEvent, _titleDescriptionEvent, _rewardEvent, _timeEvent;
    Ref<engine::Object> _capture, _content;
    Ref<engine::Animator> _captureAnim;

    bool _isLeaving = false;
    Service<Definitions> _def;
    Service<ILocalization> _localizationData;
};
