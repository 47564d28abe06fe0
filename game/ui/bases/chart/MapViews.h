// The chart of bases as its flow sees it: the marks that follow the harbours, the routes between them, and the panel
// with the chart's own buttons. All references are set in "hangar/stage/SeaChart" and "bases/Chart".
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/ui/bases/host/BasesUtils.h"

namespace engine {
class Material;
}

namespace Keldrath {

class UIParticlesHelper;

// A mission that a base offers, runs or has completed.
class MissionMark : public engine::Behaviour {
public:
    String BaseId, Id;
    int64_t FinishTimestamp = 0; // 0: not started
    int32_t MisDuration = 0;     // hours

    Ref<engine::Button> Button;
    Ref<engine::Object> InfoPanelTf, ProgressTf, ReadyTf; // while it runs; from its start on; once it is over
    Ref<engine::Text> TimerText;
    Ref<engine::Image> ProgressLine;
    Colour ReadyColor;
    Ref<engine::Animator> Anim;

    void ShowProgress(int64_t now);

private:
    BasesUtils::Changed _secondsLeft;
};

// A base, with the next boat that it awaits.
class BaseMark : public engine::Behaviour {
public:
    String Id;
    Ref<engine::Button> Button, SkipBtn;
    Ref<engine::Animator> Anim;
    List<Ref<MissionMark>> MissionMarks;
    Ref<engine::Object> RemainTimeTf;
    Ref<engine::Text> RemainTimeText, BoatNameText;
    Ref<engine::Object> Lights; // of its harbour, which are on once it is built
};

// A place where a base can be built.
class BuildMark : public engine::Behaviour {
public:
    String Id;
    Ref<engine::Button> Button;
    Ref<engine::Animator> Anim;
};

class MapBasesMarksCtx : public engine::Behaviour {
public:
    List<Ref<BaseMark>> BasesMarks;

    Ref<BaseMark> MarkOf(const String& baseId) const; // or none
};

class MapBuildMarksCtx : public engine::Behaviour {
public:
    List<Ref<BuildMark>> BuildMarks;
};

// The look of a route that is sailed from the first base of its key to the second, and the other way.
struct MaterialOffsetContainer {
    Ref<engine::Material> LeftMat, RightMat;
};

class BasesMapVisualCtx : public engine::Behaviour {
public:
    Map<String, Ref<engine::Object>> Trajectory; // routes by the short ids of both ends: "HQ-1", "2-5"
    Ref<MapBasesMarksCtx> MainLayerCtx;
    Ref<MapBuildMarksCtx> BuildMarksCtx;
    Ref<engine::Object> LinesTf;
    Keldrath::MaterialOffsetContainer MaterialOffsetContainer;
    List<Ref<engine::Button>> BasesButtonsList; // no flow reads these two
    Map<String, int32_t> TransferTimeMin;
};

// Bends the line on its object into a bow from one harbour to another.
class ChartRoute : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    Ref<engine::Transform> _from, _to;
    float _gap = 5.5f;   // left free at both harbours
    float _bend = 0.09f; // sideways, as a share of the distance
};

class MapUiCtx : public engine::Behaviour {
public:
    Ref<engine::Button> BuildBaseBtn, BaseBtn, TestAddMaterials, RefreshStateButton;
    Ref<engine::Object> BottomTf, BuildMenuTf; // the second takes the place of the first while a site is chosen
    List<Ref<engine::Object>> PricedTfs;       // of the prompt: for a base that costs something
    Ref<engine::Object> FreeTf;
    Ref<engine::Text> MaterialsAmountTF;
    Ref<UIParticlesHelper> HintBuild;
};

} // namespace Keldrath
