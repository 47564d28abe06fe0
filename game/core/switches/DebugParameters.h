// The developers' switches, which last as long as the process, and the tabs of the debug menu that edit them.
// Matchmaking reads `SpawnBots`.
#pragma once

#include "engine/render/Atmosphere.h"

struct FogPreset {
    Colour Color;
    engine::FogMode Mode = engine::FogMode::Linear;
    float Start = 0, End = 0, Density = 0;
};

// assets/config/FogParams.xml
struct DebugFogParameters {
    std::vector<FogPreset> FogParams;
};

class DebugParameters {
public:
    static inline bool EnableDebugBotBehaviour = false;
    static inline int BotBehaviourId = 0; // none, horizontal, vertical
    static inline bool EnablePlayerInvincibility = false, IgnorePlayerStatuses = false;
    static inline bool SpawnBots = false; // on from `Initialize`
    static inline bool MapSelectionEnabled = false;

    static void Initialize();
    static void SetFogPreset(const FogPreset& preset);
};
