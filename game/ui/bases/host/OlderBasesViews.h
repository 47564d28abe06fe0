// Panels of an earlier layout of the bases, which the screen and its dock still name. No flow reads them.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/templates/Pool.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class BasesMainScreenUiCtx : public engine::Behaviour {
public:
    Ref<engine::Button> MapBtn, HangarBtn;
};

class ShipBaseUiCtx : public engine::Behaviour {
public:
    Ref<engine::Button> TESTBtn1, TESTBtn2;
};

class MissionListElementUiCtx : public engine::Behaviour {
public:
    Ref<engine::Text> MissionNameText, AdditionalText, TimerText;
    Ref<engine::Button> AcceptBtn, TestCompleteQuest;
};

class MissionScreenUiCtx : public engine::Behaviour {
public:
    Ref<MissionListElementUiCtx> MissionListElementPrefab;
    Ref<engine::Button> BaseChangeLeft, BaseChangeRight, TestAddMission;
    Ref<engine::Text> NoMissionText;
    Ref<engine::Object> VerticalLayoutGroup;
    Ref<engine::Pool> MissionElementPool;
    bool BackHardTrigger = false;
};

class UpgradePanelCtx : public engine::Behaviour {
public:
    Ref<engine::Button> UpgradeBtn, CancelBtn;
    Ref<engine::Text> SoftPrice, MaterialsPrice;
};

} // namespace Keldrath
