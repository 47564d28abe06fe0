// Panels of an earlier layout of the bases. Templates may still carry them; no flow reads them.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/templates/Pool.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

class MissionMark;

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

class LockerCtx : public engine::Behaviour {
public:
    Ref<engine::Object> WeightTf, FractionTf, TierTf;
    Ref<engine::Image> WeightImg, FractionImg;
    Ref<engine::Text> TierTxt;
};

class UpgradePanelCtx : public engine::Behaviour {
public:
    Ref<engine::Button> UpgradeBtn, CancelBtn;
    Ref<engine::Text> SoftPrice, MaterialsPrice;
};

class MapMissionMarksCtx : public engine::Behaviour {
public:
    List<Ref<MissionMark>> MissionMarks;
};

class TransferBaseListCtx : public engine::Behaviour {
public:
    Ref<engine::Text> BaseName;
    Ref<engine::Button> TransferBtn;
};

} // namespace Keldrath
