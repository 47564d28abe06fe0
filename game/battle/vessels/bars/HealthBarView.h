// What a health bar looks like: a close form with hull, names and status icons, and a far form that is little more than
// a pin. `HealthBar` tells it what to show.
#pragma once

#include "engine/core/Component.h"
#include "game/battle/player/StatusType.h"

class NoiseStatus;
class UIOffscreenIcon;
namespace engine {
class Image;
class Text;
} // namespace engine

class HealthBarView : public engine::Component {
public:
    void Init(const String& submarineName, bool sameTeam, bool isBoss);
    void SetBoss(bool isBoss);
    void SetColor(Colour colour);
    void SetHighlight(bool on);
    void SetLabelled(bool labelled);         // without: the bar alone, or the pin
    Rect Room(Vec2 at, bool labelled) const; // that its present form covers there, in units of 1080
    void SetHealthInfo(const String& plrName);
    void SetDistanceText(const String& text);
    void SetDistanceColor(Colour colour);
    void SetNoiseStatus(int alarmLevel, float noiseValue);
    void SetStatuses(bool active);
    void SetPlayerStatusActive(StatusType status, bool isActive, bool shipIsDown);
    void UpdateIsInDistance(bool isInDistance);
    void UpdateHealth(float currentHealth, float defaultHealth);
    void SetHealthBarToZero();
    void DisableFarAndClose();

private:
    void MeasureNames();

    // Set in the template.
    Ref<engine::Object> _close, _bossClose, _far, _bossFar, _highlight;
    Ref<engine::Image> _healthVolume, _backGround; // the second one trails behind a loss
    Ref<engine::Image> _pin;
    Ref<engine::Text> _healthInfo, _submarineName, _submarineName2, _distanceInfo, _distanceInfo2;
    Ref<UIOffscreenIcon> _offscreenIcon;
    Ref<engine::Transform> _statusesRoot; // its children are named after the statuses
    Ref<NoiseStatus> _noiseStatusLink;    // or none

    String _captain = "";
    float _halfOfNames = 0; // the widest
};
