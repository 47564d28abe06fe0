/*
 * Names the fields of the chart's views and holds their small share of logic. Mission marks turn a
 * finish time into one of three looks, marks are found by base id, and a route works out the
 * points of its bow once, on creation.
 */
#include "game/ui/bases/chart/MapViews.h"

#include "engine/render/LineRenderer.h"
#include "game/kit/effects/UIParticlesHelper.h"

namespace Keldrath {

COMPONENT(MissionMark, FIELD(Button), FIELD(InfoPanelTf), FIELD(ProgressTf), FIELD(ReadyTf), FIELD(TimerText),
          FIELD(ProgressLine), FIELD(ReadyColor), FIELD(Anim))
COMPONENT(BaseMark, FIELD(Id), FIELD(Button), FIELD(SkipBtn), FIELD(Anim), FIELD(MissionMarks), FIELD(RemainTimeTf),
          FIELD(RemainTimeText), FIELD(BoatNameText), FIELD(Lights))
COMPONENT(BuildMark, FIELD(Id), FIELD(Button), FIELD(Anim))
COMPONENT(MapBasesMarksCtx, FIELD(BasesMarks))
COMPONENT(MapBuildMarksCtx, FIELD(BuildMarks))
DATA(MaterialOffsetContainer, FIELD(LeftMat), FIELD(RightMat))
COMPONENT(BasesMapVisualCtx, FIELD(Trajectory), FIELD(MainLayerCtx), FIELD(BuildMarksCtx), FIELD(LinesTf),
          FIELD(MaterialOffsetContainer), FIELD(BasesButtonsList), FIELD(TransferTimeMin))
COMPONENT(ChartRoute, FIELD(_from), FIELD(_to), FIELD(_gap), FIELD(_bend))
COMPONENT(MapUiCtx, FIELD(BuildBaseBtn), FIELD(BaseBtn), FIELD(TestAddMaterials), FIELD(RefreshStateButton),
          FIELD(BottomTf), FIELD(BuildMenuTf), FIELD(MaterialsAmountTF), FIELD(HintBuild), FIELD(PricedTfs),
          FIELD(FreeTf))

void MissionMark::ShowProgress(int64_t now) {
    int64_t timeDiff = FinishTimestamp - now;
    bool isStarted = FinishTimestamp > 0, isRunning = isStarted && timeDiff > 0;
    ProgressTf->SetActive(isStarted);
    InfoPanelTf->SetActive(isRunning);
    ReadyTf->SetActive(isStarted && !isRunning);
    // The -1 for a finished mission can't come from a running one, whose count goes down to 0, so
    // the finished look is drawn once and then left alone.
    if (!isStarted || !_secondsLeft(isRunning ? timeDiff / TimeSpan::TicksPerSecond : -1)) return;
    // At least one hour is assumed, which keeps the division below from dividing by zero.
    auto misLenght = static_cast<float>(std::max(MisDuration, 1) * TimeSpan::TicksPerHour);
    ProgressLine->SetColour(isRunning ? Colour() : ReadyColor);
    // With 4 hours in total and 1 left, the line is filled to 1 - 1/4 = 0.75.
    ProgressLine->SetFill(isRunning ? 1 - static_cast<float>(timeDiff) / misLenght : 1);
    TimerText->SetText(BasesUtils::ClockTime(timeDiff));
}

Ref<BaseMark> MapBasesMarksCtx::MarkOf(const String& baseId) const {
    return BasesMarks.Find([&](const Ref<BaseMark>& mark) { return mark->Id == baseId; });
}

// Both harbours must lie apart, as their distance is a divisor. A gap of 5.5 over a distance of 55
// is a share of 0.1, so t runs from 0.1 to 0.9 in 17 points. The factor 4t(1 - t) is 1 at the
// middle, where the bow is widest.
void ChartRoute::OnCreated() {
    constexpr int Pieces = 16;
    constexpr float Height = 3;
    Vec3 from = _from->Position(), way = _to->Position() - from;
    Vec3 aside = Vec3(-way.z, 0, way.x) * (way.x < 0 ? -_bend : _bend); // to the north, away from the names
    float gap = _gap / way.Length();
    std::vector<Vec3>& points = Find<engine::LineRenderer>()->points;
    for (int i = 0; i <= Pieces; i++) {
        float t = gap + (1 - 2 * gap) * static_cast<float>(i) / Pieces;
        points.push_back(from + way * t + aside * (4 * t * (1 - t)) + Vec3(0, Height, 0));
    }
}

} // namespace Keldrath
