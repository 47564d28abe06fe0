#include "game/battle/modes/capture/CtpGameMode.h"

#include "engine/core/Scenes.h"
#include "game/battle/modes/capture/CapturePointsController.h"

COMPONENT(CtpGameMode, BASE(TdmGameMode))

void CtpGameMode::OnStarted() {
    TdmGameMode::OnStarted();
    engine::Scenes::Find<CapturePointsController>()->SetActive(true);
}
