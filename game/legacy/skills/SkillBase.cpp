/*
 * Keeps one skill's state in memory and in two preference entries named by its id. Initialize must
 * come first: it stores the system that is told of raises, and reads the entries. From then on
 * IncreseSkill goes through SetLevel, which unlocks, sets and saves in one step, and then reports
 * to the system.
 */
#include "game/legacy/skills/SkillBase.h"

#include "base/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/render/Sprite.h"
#include "game/legacy/skills/SkillSystem.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(SkillBase, FIELD(_description), FIELD(_id), FIELD(_icon), FIELD(_cost))

// ---- texts

const String& SkillBase::CachedText(String& cache, const String& key) const {
    if (key.IsNullOrEmpty()) throw NullError(fmt::format("No description for skill: {}", _id));
    // A null cache means not yet looked up; an empty translation counts as cached.
    if (cache.IsNull()) cache = _localization->Get(key);
    return cache;
}

const String& SkillBase::Name() { return CachedText(_chachedName, _id); }
const String& SkillBase::Description() { return CachedText(_chachedDescription, _description); }

// A negative count becomes 0, for the cast to size_t would make it enormous.
String SkillBase::GetNewLine(int count) const { return std::string(static_cast<size_t>(std::max(count, 0)), '\n'); }

String SkillBase::GetLocalizedNewLevel() const {
    return Format("<color=grey>{}:</color>", _localization->Get("NextLevel"));
}

// ---- levels

void SkillBase::SetUnlocked(bool unlocked) {
    _unlocked = unlocked;
    OnLockedChanged(unlocked);
}

bool SkillBase::CanIncreseNextLevel() const {
    if (!_isInitialized) Log::Error("Skill isn initialized yet, may problems: {}", _id);
    return _isInitialized && _level < HighestLevel;
}

void SkillBase::IncreseSkill() {
    // A locked skill skips the limit, as unlocking sets level 1; an unlocked one goes from 2 to 3,
    // and at 5 it fails.
    if (_unlocked && !CanIncreseNextLevel()) {
        Log::Info("On Increse Level FAILED");
        return System().OnSkillIncreseFailed(*this);
    }
    _unlocked ? IncrementSkillLevel() : UnlockSkill();
    Log::Info("On Increse Level Succes");
    System().OnSkillIncresed(*this);
}

void SkillBase::SetLevel(int32_t level) {
    // The level is set first so that OnUnlocked already sees it.
    _level = level;
    if (!_unlocked) SetUnlocked(true);
    SaveSkill();
}

SkillSystem& SkillBase::System() const {
    if (!_skillSystem) throw NullError("No skill system founded!");
    return *_skillSystem;
}

// ---- preferences

void SkillBase::Initialize(const Ref<SkillSystem>& skillSystem) {
    if (std::exchange(_isInitialized, true)) return;
    _skillSystem = skillSystem; // its parent, with which it outlives scenes
    LoadUnlockStatus();
    if (_unlocked) LoadSkillLevel();
}

void SkillBase::LoadUnlockStatus() { _unlocked = engine::Preferences::Has(SAVE_STRING + _id); }

void SkillBase::LoadSkillLevel() {
    // Both entries must exist: a skill with only the unlock entry loads as locked.
    _unlocked = engine::Preferences::Has(SAVE_LEVEL_STRING + _id);
    _level = engine::Preferences::Int(SAVE_LEVEL_STRING + _id);
}

void SkillBase::SaveSkill() const {
    engine::Preferences::SetInt(SAVE_STRING + _id, 1);
    engine::Preferences::SetInt(SAVE_LEVEL_STRING + _id, _level);
}

// Only the saved entries go; the level and the unlocked state in memory stay as they are.
void SkillBase::DeleteLastSavedData() const {
    engine::Preferences::Delete(SAVE_STRING + _id);
    engine::Preferences::Delete(SAVE_LEVEL_STRING + _id);
}
