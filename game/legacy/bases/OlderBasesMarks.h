// Further panels of an earlier layout of the bases.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

namespace Keldrath {

// Three plain holders of references to objects, widgets and mission marks. They have no methods
// and check nothing, so code that uses a panel reads the public fields directly and relies on the
// template having filled them.
class MissionMark;

class LockerCtx : public engine::Behaviour {
public:
    Ref<engine::Object> WeightTf, FractionTf, TierTf;
    Ref<engine::Image> WeightImg, FractionImg;
    Ref<engine::Text> TierTxt;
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
