/*
 * Lists, for each of the two dock screens, the fields that its component exposes by name. The
 * pools and events are left out: the transfer flow makes the pools on first use, and the flows
 * subscribe to the events while they run.
 */
#include "game/ui/bases/dock/DockViews.h"

#include "game/ui/bases/host/OlderBasesViews.h"
#include "game/ui/hangar/equipment/UiConsumableBasePanel.h"
#include "game/ui/hangar/panels/UiBoatInfoPanel.h"

namespace Keldrath {

COMPONENT(SubBasesScreenUiCtx, FIELD(UpgradeButton), FIELD(MissionsBtn), FIELD(BoatsBtn), FIELD(PlayBtn),
          FIELD(HangarBtn), FIELD(SideLeftBtn), FIELD(SideRightBtn), FIELD(BaseNameText), FIELD(LevelText),
          FIELD(BoatsNumText), FIELD(MaterialsAmountTF), FIELD(LevelIcon), FIELD(NoBoatsTf), FIELD(UpgradePanelCtx))
COMPONENT(TransferScreenCtx, FIELD(BaseName), FIELD(TransferBtn), FIELD(WorkshopBtn), FIELD(SellBtn),
          FIELD(ContainerTf), FIELD(PickerTf), FIELD(ShipSlotPrefab), FIELD(SubmarineListLayout), FIELD(ModulesPanel),
          FIELD(InfoPanel), FIELD(InfoPanelCG), FIELD(LeftBtn), FIELD(RightBtn), FIELD(TransferBasePrefab))

} // namespace Keldrath
