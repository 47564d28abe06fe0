// Plays a tutorial again. It can be pressed once the player has been through that tutorial.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"
#include "sharedlogic/modules/TutorialModule.h"

namespace Keldrath {

class UITutorialLoaderButton : public engine::Behaviour {
public:
    void LoadTutorial();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    TutorialType _tutorialId = TutorialType::battle; // also the name of its scene
    Ref<engine::Button> _button;
    Service<TutorialModule> _tutorialModule;
};

} // namespace Keldrath
