// One capture zone: it reports this client's vessels to the plug-in, follows what that says, and runs the same rules in
// between so that the progress moves smoothly. Its number is its place among its siblings. In the tutorial a zone is
// only a mark: it reads as empty and sends nothing.
#pragma once

#include "battlerules/CapturePointLogic.h"
#include "game/battle/modes/objectives/ObjectiveVolume.h"

class CapturePoint : public ObjectiveVolume {
public:
    static inline List<Ref<CapturePoint>> Instances; // the enabled ones

    void Setup(const PlayerInfoContainer& playerInfoContainer); // which must outlive the zone's use

    const String& PointID() const { return _pointID; } // "A"
    float CaptureProgress() const;                     // 0 to 1
    int OwnerTeam() const;                             // or NoTeam
    int CapturingTeam() const { return _capturePointLogic.CapturingTeam; }
    bool IsConflicting() const;
    int ShownTeam() const { return OwnerTeam() == NoTeam ? CapturingTeam() : OwnerTeam(); } // whose the progress is

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnTriggerStay(engine::Collider& other) override;

    void OnServerMessage(const ServerMessage& message) override;
    void OnPlayerEnter(PlayerController& player) override;
    void OnPlayerExit(PlayerController& player) override;
    void OnPlayerHandedOver(PlayerController& player) override;

private:
    int GetId() const { return Place().SiblingIndex(); }
    void UpdateServerData(int playerId, bool didEnter) const;
    void TakeProgress(const VelkarisPlugin::DataTypes::CapturePointProgressUpdate& update);
    void CreditCapture(int playerId);

    CapturePointLogic _capturePointLogic;
    String _pointID = "A";
    bool _isCredited = false; // a late report can take a predicted capture back, which must not count twice
};
