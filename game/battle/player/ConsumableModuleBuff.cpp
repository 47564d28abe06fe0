/*
 * Works out a participant's emblem multipliers once, on construction, and carries the ability
 * values between clients. Emblem definitions are matched to fields by parameter name, and their
 * bonuses are summed. WriteState and ReadState form a pair that shares one fixed order of fields.
 */
#include "game/battle/player/ConsumableModuleBuff.h"

#include "base/Container.h"
#include "engine/maths/Maths.h"
#include "rooms/Stream.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/tables/Definitions.h"

ConsumableModuleBuff::ConsumableModuleBuff(const List<String>& moduleIds) {
    const std::pair<const char*, float*> byParam[] = {{"damage_main", &DamageMultiplier},
                                                      {"hp_max", &MaxHpMultiplier},
                                                      {"reload_main", &ReloadSpeedMultiplier},
                                                      {"xp", &XpMultiplier},
                                                      {"soft", &MoneyMultiplier},
                                                      {"points", &TrophyMultiplier}};
    Service<ConsumableModule> modules;
    Service<Definitions> definitions;
    for (const String& id : moduleIds) {
        Ref<S::ConsumableModuleDef> def = modules->GetDef(id);
        if (!def || def->Type != S::ConsumableModuleType::Emblem) continue;
        // Each row adds its distance from 1: two rows of 1.1 and 1.2 for the same parameter give 1
        // + 0.1 + 0.2 = 1.3, not 1.32.
        for (const Ref<S::ConsumableModuleBuffDef>& row : definitions->ConsumableModuleBuffDefs)
            for (auto [param, multiplier] : byParam)
                if (row->ModuleId == id && row->Param == param) *multiplier += row->Value - 1;
    }
    // The sum so far is a speed and is turned into a factor of time: 1.25 becomes 1 / 1.25 = 0.8.
    // A sum of 0 stays 0, which avoids the division.
    ReloadSpeedMultiplier = engine::Same(ReloadSpeedMultiplier, 0) ? 0 : 1 / ReloadSpeedMultiplier;
}

void ConsumableModuleBuff::SetFireSectorAngleOverride_Main(float angle) {
    fireSectorAngleOverride_Main = angle;
    // Raised after the value is stored, so a listener that asks for the angle gets the new one.
    onMainFireAngleOverride();
}

// ReadState must read the same fields in the same order and types, so change both together.
void ConsumableModuleBuff::WriteState(rooms::StreamWriter& state) const {
    state.Write(UltimateDamageMultiplier);
    state.Write(UltimateNoiseMultiplier);
    state.Write(UltimateReloadSpeedMultiplier);
    state.Write(UltimateSpeedMultipler);
    state.Write(UltimateCritChanceAdd);
    state.Write(UltimateProjectileStatusOverride);
    state.Write(UltimateStatusChanceOverride);
    state.Write(UltimateIncomingDamageReduce);
}

void ConsumableModuleBuff::ReadState(rooms::StreamReader& state) {
    UltimateDamageMultiplier = state.Read<float>();
    UltimateNoiseMultiplier = state.Read<float>();
    UltimateReloadSpeedMultiplier = state.Read<float>();
    UltimateSpeedMultipler = state.Read<float>();
    UltimateCritChanceAdd = state.Read<float>();
    String status = state.Read<String>();
    UltimateProjectileStatusOverride = status.IsNull() ? "" : status;
    UltimateStatusChanceOverride = state.Read<float>();
    UltimateIncomingDamageReduce = state.Read<float>();
}
