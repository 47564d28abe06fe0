/*
 * Draws a shape chosen by the spawn type: a capsule with a cone for a player, an arrow with a ring
 * for the other two. A player mark takes its colour from the round type found among the objects
 * above it, while the others have fixed colours and skip that search.
 */
#include "game/legacy/battle/VisualizeSpawn.h"

#include "engine/debug/DebugWindows.h"
#include "game/battle/spawns/GameModeSpawnPoints.h"
#include "game/battle/spawns/Gizmos.h"
#include "game/battle/spawns/JX_SpawnSystem.h"

COMPONENT(VisualizeSpawn, FIELD(_spawnType))

namespace {
constexpr float MarkHalfHeight = 0.75f;
constexpr Colour MarkRed{1, 0, 0, 1}, MarkGreen{0, 1, 0, 1};

// A layout of the spawn system counts only if its root is the direct parent of the mark and its
// type is not NONE. Failing that, the type comes from a GameModeSpawnPoints above, or is NONE
// without one.
S::RoundType RoundOfMark(const engine::Transform& mark) {
    if (auto system = mark.Find<JX_SpawnSystem>(engine::Up))
        for (const Ref<JX_SpawnSystemMatchType>& layout : system->GameTypes)
            if (layout->_spawnRoot.TryGet() == mark.Parent() && layout->_gameType != S::RoundType::NONE)
                return layout->_gameType;
    auto added = mark.Find<GameModeSpawnPoints>(engine::Up);
    return added ? added->SpawnPointsForgameType->_gameType : S::RoundType::NONE;
}

Colour ColourOfRound(S::RoundType round) {
    using enum S::RoundType;
    switch (round) {
    case TQ_TEAMDEATHMATCH: return MarkRed;
    case TQ_SURVIVAL: return MarkGreen;
    case CAPTURE_THE_POINT: return {0, 0, 1, 1};
    case SP_ESCORT: return {1, 1, 0, 1};
    case SP_STEALTH: return {1, 0, 1, 1};
    case MP_GRABPOINTS: return {0.5f, 0.5f, 0.5f, 1};
    // NONE and the types not listed above come out cyan.
    default: return {0, 1, 1, 1};
    }
}
} // namespace

Colour VisualizeSpawn::MarkColour() {
    // The search runs once; a mark that is moved under another layout afterwards keeps its first
    // colour.
    if (!_colour) _colour = ColourOfRound(RoundOfMark(Place()));
    return *_colour;
}

void VisualizeSpawn::OnOverlay() {
    switch (_spawnType) {
    case SpawnType::Player: return DrawPlayer();
    case SpawnType::Bomb: return DrawTarget(1, MarkGreen);
    case SpawnType::SetPoint: return DrawTarget(5, MarkRed);
    }
}

// A capsule, and a cone that shows the heading.
void VisualizeSpawn::DrawPlayer() {
    constexpr float Radius = 0.4f;
    // The end circles are centred 0.75 - 0.4 = 0.35 from the middle, so that with their radius the
    // capsule reaches exactly 0.75 up and down.
    Vec3 middle = Place().Position(), up = Place().Up(), toEnd = up * (MarkHalfHeight - Radius);
    // Three circles at each end, one about each axis, suggest a sphere.
    for (Vec3 axis : {up, Place().Forward(), Place().Right()})
        for (Vec3 end : {middle + toEnd, middle - toEnd}) Gizmos::Circle(end, axis, Radius, MarkColour());
    Gizmos::Cone(middle + up * 0.65f, Place().Forward() * 10, 45, MarkColour());
}

// An arrow that points down through a ring.
void VisualizeSpawn::DrawTarget(float radius, Colour colour) const {
    Vec3 middle = Place().Position(), up = Place().Up(), start = middle - up * MarkHalfHeight;
    engine::DebugWindows::Line(start, start - up, colour);
    Gizmos::Cone(start - up, up / 3, 15, colour);
    Gizmos::Circle(middle - up * 0.25f, up, radius, colour);
}
