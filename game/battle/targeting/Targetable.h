// Marks a participant that can be aimed at. Enabled ones of the type `ENEMY` stand in one registry.
#pragma once

#include "engine/core/Behaviour.h"

#include <map>

class PlayerController;

ENUM_HERE(TargetibleType, ENEMY, NAVPOINT)

class Targetable : public engine::Behaviour {
public:
    using Targets = std::vector<Ref<Targetable>>;

    // Builds the list of each team's living enemies at most once a frame.
    class FilteredTargetablesCache {
    public:
        void Add(const Ref<Targetable>& targetable) { _allTargetables.push_back(targetable); }
        void Remove(const Ref<Targetable>& targetable);
        const Targets& GetAllTargetables() const { return _allTargetables; }
        const Targets& GetLiveTargetablesExceptTeam(int team);

    private:
        struct Enemies {
            Targets targets;
            int frame = -1;
        };
        Targets _allTargetables;
        std::map<int, Enemies> _enemiesOfTeam;
    };

    static const Targets& GetAllTargets() { return TargetablesCache.GetAllTargetables(); }
    // Good for this frame only. One that was destroyed since it was built is empty.
    static const Targets& GetAllLiveTargets(int exceptTeam) {
        return TargetablesCache.GetLiveTargetablesExceptTeam(exceptTeam);
    }

    const Ref<PlayerController>& Player() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static FilteredTargetablesCache TargetablesCache;

    TargetibleType _targetibleType = TargetibleType::ENEMY;
    mutable Ref<PlayerController> _player;
};
