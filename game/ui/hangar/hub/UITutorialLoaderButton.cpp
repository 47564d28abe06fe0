#include "game/ui/hangar/hub/UITutorialLoaderButton.h"

#include "engine/core/Scenes.h"

namespace Keldrath {

COMPONENT(UITutorialLoaderButton, FIELD(_tutorialId))

void UITutorialLoaderButton::OnCreated() {
    _button = Find<engine::Button>();
    _button->OnClick.Subscribe(this, &UITutorialLoaderButton::LoadTutorial);
}
void UITutorialLoaderButton::OnEnabled() {
    _button->SetInteractable(_tutorialModule->IsTutorialCompleted(_tutorialId));
}

// At once: while it was being read, a second tap could start another one beside it.
void UITutorialLoaderButton::LoadTutorial() {
    _button->SetInteractable(false);
    engine::Scenes::LoadNow(String(EnumText(_tutorialId)), engine::LoadMode::Add);
}

} // namespace Keldrath
