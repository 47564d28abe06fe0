// Remembers who hit a participant and when, so that bots strike back and the camera points at attackers.
#pragma once

#include "base/Ref.h"

#include <vector>

class PlayerController;

class PlayerAttackerController {
public:
    static constexpr float AttackerTimeout = 10;

    void AddAttacker(const Ref<PlayerController>& attacker);
    bool HasAttacker(const Ref<PlayerController>& attacker) const; // however long ago
    const std::vector<Ref<PlayerController>>& GetAttackers();      // recent ones by view id; good until the next call
    void Reset() { _hits.clear(); }

private:
    struct LastHit {
        Ref<PlayerController> attacker;
        float time;
    };
    std::vector<LastHit> _hits;
    std::vector<Ref<PlayerController>> _attackersBuffer;
};
