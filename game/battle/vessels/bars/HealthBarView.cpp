/*
 * Shows one vessel's health bar by pushing values into widgets that the template has linked. Init
 * fills in the names and clears the status icons, and the other setters then change one aspect
 * each. Which of the two forms is active also decides what Room answers, so UpdateIsInDistance
 * affects layout as well as looks. The width of the names is cached by MeasureNames, because Room
 * needs it and the texts seldom change.
 */
#include "game/battle/vessels/bars/HealthBarView.h"

#include "engine/core/Time.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/ship/UIOffscreenIcon.h"
#include "game/battle/sonar/NoiseStatus.h"

COMPONENT(HealthBarView, FIELD(_close), FIELD(_bossClose), FIELD(_far), FIELD(_bossFar), FIELD(_highlight),
          FIELD(_healthVolume), FIELD(_backGround), FIELD(_pin), FIELD(_healthInfo), FIELD(_submarineName),
          FIELD(_submarineName2), FIELD(_distanceInfo), FIELD(_distanceInfo2), FIELD(_offscreenIcon),
          FIELD(_statusesRoot), FIELD(_noiseStatusLink))

void HealthBarView::Init(const String& submarineName, bool sameTeam, bool isBoss) {
    SetBoss(isBoss);
    _submarineName->SetText(submarineName);
    _submarineName2->SetText(submarineName);
    MeasureNames();
    _distanceInfo2->SetColour(Colour());
    _offscreenIcon->SetSameTeam(sameTeam);
    SetStatuses(false);
}

// Has to run after either of these two texts changes, or Room goes on answering with the old
// width.
void HealthBarView::MeasureNames() {
    _halfOfNames = std::max(_healthInfo->PreferredWidth(), _submarineName->PreferredWidth()) / 2;
}

void HealthBarView::SetBoss(bool isBoss) {
    _bossClose->SetActive(isBoss);
    _bossFar->SetActive(isBoss);
}

void HealthBarView::SetColor(Colour colour) {
    _healthVolume->SetColour(colour);
    _pin->SetColour(colour);
}

void HealthBarView::SetHighlight(bool on) { _highlight->SetActive(on); }

void HealthBarView::SetLabelled(bool labelled) {
    for (const auto* label : {&_healthInfo, &_submarineName, &_submarineName2, &_distanceInfo, &_distanceInfo2})
        (*label)->Owner().SetActive(labelled);
}

Rect HealthBarView::Room(Vec2 at, bool labelled) const {
    constexpr Rect Bar{-62, -7, 124, 14}, LabelledBar{-90, -10, 220, 60};
    constexpr Rect Pin{-10, -36, 20, 20}, LabelledPin{-60, -36, 120, 66};
    constexpr float TopOfMarks = 98; // the boss's, and the noise gauge
    Rect room = _close->IsActive() ? (labelled ? LabelledBar : Bar) : (labelled ? LabelledPin : Pin);
    // The right edge is taken before room.x moves. Max() depends on x and the width, so widening
    // to the left first would drag the right edge along.
    Vec2 corner = room.Max();
    if (labelled) {
        // Names only ever widen the room. With the labelled bar, which spans -90 to 130, and names
        // 240 wide, the half is 120: the left edge moves to -120 and the right one stays at 130.
        room.x = std::min(room.x, -_halfOfNames);
        corner.x = std::max(corner.x, _halfOfNames);
    }
    if (_bossClose->IsActive() || (_noiseStatusLink && _noiseStatusLink->IsShown())) corner.y = TopOfMarks;
    return Rect::Between(at + room.Min(), at + corner);
}

void HealthBarView::SetHealthInfo(const String& plrName) {
    // A null name leaves the old text in place. The exchange stores the new name and compares the
    // former one, so a repeated name costs no new text or measuring.
    if (plrName.IsNull() || std::exchange(_captain, plrName) == plrName) return;
    _healthInfo->SetText(plrName);
    MeasureNames();
}

void HealthBarView::SetDistanceText(const String& text) {
    _distanceInfo->SetText(text);
    _distanceInfo2->SetText(text);
}

void HealthBarView::SetDistanceColor(Colour colour) {
    _distanceInfo->SetColour(colour);
    _distanceInfo2->SetColour(colour);
}

void HealthBarView::SetNoiseStatus(int alarmLevel, float noiseValue) {
    if (_noiseStatusLink) _noiseStatusLink->SetNoiseStatus(alarmLevel, noiseValue);
}

void HealthBarView::SetStatuses(bool active) {
    for (engine::Transform* icon : _statusesRoot->Children()) icon->Owner().SetActive(active);
}

// The icon is looked up by the text of the enum value, so a child's name must match it exactly. A
// status without such a child is ignored.
void HealthBarView::SetPlayerStatusActive(StatusType status, bool isActive, bool shipIsDown) {
    if (Ref<engine::Object> icon = _statusesRoot->Owner().ChildNamed(EnumText(status)))
        icon->SetActive(isActive && !shipIsDown);
}

void HealthBarView::UpdateIsInDistance(bool isInDistance) {
    // Coming back into distance does not bring the icons back; each has to be switched on again
    // through SetPlayerStatusActive.
    if (!isInDistance) SetStatuses(false);
    _far->SetActive(!isInDistance);
    _close->SetActive(isInDistance);
}

void HealthBarView::UpdateHealth(float currentHealth, float defaultHealth) {
    constexpr float TrailSeconds = 3; // for the whole bar
    _healthVolume->SetFill(defaultHealth > 0 ? currentHealth / defaultHealth : 0);
    // Reads the fill set just above, so the order matters. After a drop from 1 to 0.4 the trail
    // loses a third of the bar a second and catches up in 1.8 seconds. A gain lifts it at once,
    // since it may not lie below the health.
    _backGround->SetFill(std::max(_healthVolume->Fill(), _backGround->Fill() - engine::Time::Delta / TrailSeconds));
}

void HealthBarView::SetHealthBarToZero() {
    _healthVolume->SetFill(0);
    _backGround->SetFill(0);
}

void HealthBarView::DisableFarAndClose() {
    _far->SetActive(false);
    _close->SetActive(false);
}
