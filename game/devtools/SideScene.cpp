/*
 * Adds two scenes to the developers' screens, and supplies the services and texts when such a
 * scene runs without the usual start-up.
 */
#include "game/devtools/SideScene.h"

#include "engine/core/App.h"
#include "game/core/ContainerExtensions.h"
#include "game/core/Services.h"
#include "game/core/Utilities.h"
#include "game/devtools/DevScreen.h"
#include "game/services/texts/LocalizationData.h"

COMPONENT(SideScene, HANDLER(Leave))

static const DevScreen sideScenes[] = {
    {"MainMenu", [] { Utilities::LoadScene("MainMenu", ""); }},
    {"SkillTree", [] { Utilities::LoadScene("SkillTree", ""); }},
};

void SideScene::OnCreated() {
    Container& container = ContainerHolder::Get();
    // This has to be asked before the registrations below, which supply ILocalization themselves
    // and would turn the answer round.
    _isAlone = !container.IsRegistred<ILocalization>();
    if (!_isAlone) return;
    container.IgnoreResolveErrors = true;
    core::RegisterServices(container);
    container.RegisterSingleton<LocalizationData>();
    AnswerWith<ILocalization, LocalizationData>(container);
}

void SideScene::Leave() {
    // Alone, there is no started game to go back to, so leaving ends the application.
    if (_isAlone) return engine::App::Quit();
    engine::Scenes::Load("hangar");
}
