#include "game/battle/hud/frame/DisconnectIndicator.h"

#include "engine/core/Time.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/core/TutorialManager.h"

COMPONENT(DisconnectIndicator, FIELD(disconnectIcon))

void DisconnectIndicator::OnFrame() {
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    if (battle && !TutorialManager::NeedTutorial) Follow(battle->HaveConnectionProblems());
}

void DisconnectIndicator::Follow(bool problems) {
    engine::Object& icon = disconnectIcon->Owner();
    if (!icon.IsActive()) {
        time = 0;
        return icon.SetActive(problems);
    }
    disconnectIcon->SetAlpha((std::sin(time * Pi) * 50 + 190) / 255);
    time += engine::Time::Delta;
    if (problems) return;
    if (clearTime < 0) {
        clearTime = time;
    } else if (time > clearTime + 2) {
        icon.SetActive(false);
        clearTime = -1;
    }
}
