// Marks the buttons of the hub behind which something new waits, and plays an effect on those that a new player should
// try next. Looks at one thing after the other, each once a second.
#pragma once

#include "game/analytics/AbTesting.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/QuestModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/TutorialModule.h"

namespace Keldrath {

class UIMainMenuButtonsAttention : public engine::Behaviour {
public:
    static bool CanImprove(const Ref<SubmarineItem>& boat); // a part can go up a level, or a perk waits to be chosen

protected:
    void OnEnabled() override { StartRoutine(Watch()); }
    void OnDisabled() override { StopRoutines(); }

private:
    engine::Routine Watch();
    void MarkNews();
    bool HasArrivals(); // of boats at other bases, or from missions
    void PlayHints();

    Ref<engine::Object> _shopAttention, _upgradesAttention, _questsAttention, _treeAttention, _mapAttention;
    Ref<UIParticlesHelper> _leaguesHint, _upgradesHint, _chestHint, _modulesHint;
    Service<SharedTime> _sharedTime;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<LockerModule> _lockerModule;
    Service<QuestModule> _questModule;
    Service<BasesModule> _basesModule;
    Service<FirstUserExperienceModule> _firstUserExperience;
    Service<TutorialModule> _tutorialModule;
    Service<AbTesting> _abTesting;
};

} // namespace Keldrath
