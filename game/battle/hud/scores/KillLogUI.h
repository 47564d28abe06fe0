// The column of short lines that tell who sank whom and who joined, the newest on top. Participants add them when their
// remote calls arrive; a call that names a view which is gone adds nothing.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "game/battle/sonar/PlayerVisibilityController.h"

class Definitions;
class KillLogElementUI;
class NetworkView;

class KillLogUI : public engine::Behaviour {
public:
    using Reason = PlayerVisibilityController::VisibilityChangeReason;

    static inline Ref<KillLogUI> Instance;

    void LogKill(const Ref<NetworkView>& killerView, const Ref<NetworkView>& victimView, int weaponId); // -1: joined
    void LogVisibilityChange(const Ref<NetworkView>& killerView, const Ref<NetworkView>& victimView, Reason reason,
                             int weaponId);

protected:
    void OnCreated() override;

private:
    Ref<KillLogElementUI> NewLine(const Ref<NetworkView>& killerView, const Ref<NetworkView>& victimView, int weaponId);
    const Ref<engine::Sprite>& SpriteOf(Reason reason) const;
    String DesignOf(const PlayerController& player) const;
    void ShowBoatType(const String& designId, engine::Image& small, engine::Image& big) const;

    Ref<engine::Object> defaultListElement;
    Ref<engine::Sprite> _damageReceivedSprite, _weaponFiredSprite, _enteredAutoAttackRangeSprite;
    Ref<engine::Sprite> _environmentHitSprite, _hitBySonarSprite;
    Service<Definitions> _definitions;
    Service<TavrinLib::UI::SpritesDatabase> _spriteDatabase;
};
