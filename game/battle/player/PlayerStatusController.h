// The timed statuses of one participant: a leak that slows aiming, a fire, a dead engine, invulnerability. Only the
// client that simulates the participant applies and runs them; the other copies get the times, to show the icons.
#pragma once

#include "base/Ref.h"
#include "base/String.h"
#include "game/battle/player/StatusType.h"

#include <array>

class PlayerController;
namespace rooms {
class StreamReader;
class StreamWriter;
} // namespace rooms

class PlayerStatusController {
public:
    using StatusType = ::StatusType;

    void SetPlayerController(const Ref<PlayerController>& player) { _playerController = player; }

    // Rolls against the chance and the vessel's resistance. `statusId` is the name of a StatusType.
    void TryApplyStatus(const String& statusId, float duration, float chance, float statusValue,
                        const Ref<PlayerController>& damager);
    void SetInvulStatus(float duration) { SetStatusActive(StatusType::Invulnerability, duration, 1); }
    void SetStatusActive(StatusType type, float duration, float statusValue); // renews one that is running
    void OnStatusModuleUsed(StatusType type);                                 // cures it
    void ClearStatus(StatusType type);
    void ClearAllStatuses();
    void Update();

    bool HasStatus() const { return _hasStatus; } // any, as of the last update
    bool IsActive(StatusType type) const { return Of(type).remaining > 0; }
    bool IsStatusLifetimeMoreThan(StatusType type, float time) const { return Of(type).lifetime > time; }

    void WriteState(rooms::StreamWriter& state) const;
    void ReadState(rooms::StreamReader& state);

private:
    struct Status {
        float remaining = 0;
        float lifetime = 0; // since it was last applied
        float value = 0;
    };
    static constexpr int _statusTypeCount = 5;

    Status& Of(StatusType type) { return _statuses.at(static_cast<size_t>(type)); }
    const Status& Of(StatusType type) const { return _statuses.at(static_cast<size_t>(type)); }
    float ResistanceTo(StatusType type) const;
    void OnStatusStart(StatusType type) { SetEffect(type, true); }
    void OnStatusEnd(StatusType type) { SetEffect(type, false); }
    void SetEffect(StatusType type, bool on);
    void Burn();

    std::array<Status, _statusTypeCount> _statuses;
    float _lastFireUpdate = 0;
    bool _hasStatus = false;
    Ref<PlayerController> _playerController;
    Ref<PlayerController> _statusSourcePlayerController; // whoever last tried to inflict one
};
