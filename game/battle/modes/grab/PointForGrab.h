// One point of a grab match. A team that stays inside alone fills it; the plug-in decides, and the point predicts the
// progress between its reports. When the plug-in says that it was grabbed, it bursts and switches itself off.
#pragma once

#include "battlerules/GrabPointLogic.h"
#include "game/battle/modes/objectives/ObjectiveVolume.h"

struct GrabPointAppearanceOption : Referable {
    String relatedEventId = "";
    Ref<engine::Object> activatedObject;
};

class PointForGrab : public ObjectiveVolume {
public:
    static inline List<Ref<PointForGrab>> Instances; // the enabled ones

    void Setup(const PlayerInfoContainer& container, int id);
    bool SetupAppearance(const String& id); // shows the look of that event, and no other; false when it has none

    int PointID() const { return _pointID; } // 1, 2, 3 … over the match, equal on all clients
    int TimeGrab() const { return _grabPointLogic.TimeGrab; }
    int PointsCount() const { return _grabPointLogic.PointsCount; }
    float GrabProgress() const { return _grabPointLogic.GrabProgress; }
    int OwnerTeam() const { return _grabPointLogic.OwnerTeam; } // these two may be NoTeam
    int GrabTeam() const { return _grabPointLogic.GrabTeam; }
    bool IsConflicting() const { return _grabPointLogic.IsConflicting; }
    int ShownTeam() const { return OwnerTeam() == NoTeam ? GrabTeam() : OwnerTeam(); } // whose the progress is

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnTriggerStay(engine::Collider& other) override;

    void OnServerMessage(const ServerMessage& message) override;
    void OnPlayerEnter(PlayerController& player) override;
    void OnPlayerExit(PlayerController& player) override;
    void OnPlayerHandedOver(PlayerController& player) override;

private:
    void Report(int playerId, bool didEnter) const;
    void PlayGrab();

    int _pointID = 0;
    bool _pickedUp = false;
    GrabPointLogic _grabPointLogic;
    int32_t _point = 10; // what it is worth
    int32_t _time = 10;  // seconds
    List<Ref<engine::Object>> _disablingObjects;
    Ref<engine::Object> _explosionSfx; // optional: a template of the pool "Particles"
    List<Ref<GrabPointAppearanceOption>> appearanceOptions;
};
