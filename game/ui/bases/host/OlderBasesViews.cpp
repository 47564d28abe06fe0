#include "game/ui/bases/host/OlderBasesViews.h"

namespace Keldrath {

COMPONENT(BasesMainScreenUiCtx, FIELD(MapBtn), FIELD(HangarBtn))
COMPONENT(ShipBaseUiCtx, FIELD(TESTBtn1), FIELD(TESTBtn2))
COMPONENT(MissionListElementUiCtx, FIELD(MissionNameText), FIELD(AdditionalText), FIELD(TimerText), FIELD(AcceptBtn),
          FIELD(TestCompleteQuest))
COMPONENT(MissionScreenUiCtx, FIELD(MissionListElementPrefab), FIELD(BaseChangeLeft), FIELD(BaseChangeRight),
          FIELD(TestAddMission), FIELD(NoMissionText), FIELD(VerticalLayoutGroup), FIELD(BackHardTrigger))
COMPONENT(UpgradePanelCtx, FIELD(UpgradeBtn), FIELD(CancelBtn), FIELD(SoftPrice), FIELD(MaterialsPrice))

} // namespace Keldrath
