// The two sub-screens that stand before the dock of a base: the base itself ("bases/Base") and its boats
// ("bases/Boats"). Their flows fill them.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/templates/Pool.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class UiBoatInfoPanel;
class UiConsumablesPanel;
class UpgradePanelCtx;

class SubBasesScreenUiCtx : public engine::Behaviour {
public:
    Ref<engine::Button> UpgradeButton, BoatsBtn;
    Ref<engine::Button> MissionsBtn, PlayBtn, HangarBtn, SideLeftBtn, SideRightBtn; // optional
    Ref<engine::Text> BaseNameText, LevelText, BoatsNumText, MaterialsAmountTF;
    Ref<engine::Image> LevelIcon;
    Ref<engine::Object> NoBoatsTf;                  // says how to get some
    Ref<Keldrath::UpgradePanelCtx> UpgradePanelCtx; // of an earlier layout

    Event<> UpdateVisualAct; // the boats at the piers are placed anew in the next frame
};

class TransferScreenCtx : public engine::Behaviour {
public:
    Ref<engine::Text> BaseName;
    Ref<engine::Button> TransferBtn, WorkshopBtn, SellBtn;
    Ref<engine::Object> ContainerTf, PickerTf; // the second takes the place of the first while a target is picked
    Ref<engine::Object> ShipSlotPrefab, SubmarineListLayout;
    Ref<UiConsumablesPanel> ModulesPanel;
    Ref<UiBoatInfoPanel> InfoPanel;
    Ref<engine::CanvasGroup> InfoPanelCG;
    Ref<engine::Pool> TransferBoatElementPool; // made on first use
    // Of an earlier layout, with a list of bases.
    Ref<engine::Button> LeftBtn, RightBtn;
    Ref<engine::Object> TransferBasePrefab;
    Ref<engine::Pool> TransferBaseElementPool;

    Event<String> TransferButtonAct; // a base was picked on the chart
    Event<> UpdateSubbaseVisual;     // the boats at the piers are placed anew at once
};

} // namespace Keldrath
