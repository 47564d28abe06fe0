// One skill of the earlier game's skill tree: locked at first, then raised through five levels. Its templates lie in
// "SkillList/", SkillSystem loads them, and the level is kept in the device's preferences. The kinds are in
// SkillKinds.h.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

namespace engine {
class Sprite;
}
class ILocalization;
class SkillSystem;

class SkillBase : public engine::Behaviour {
public:
    static constexpr const char *SAVE_STRING = "SKILL_", *SAVE_LEVEL_STRING = "SKILL_LEVEL_";
    static constexpr int32_t HighestLevel = 5;

    void Initialize(const Ref<SkillSystem>& skillSystem); // reads what was saved, once

    const String& GetID() const { return _id; }
    const Ref<engine::Sprite>& Icon() const { return _icon; }
    int32_t Cost() const { return _cost; } // skill points for each level
    const String& Name();
    const String& GetLocalizedName() { return Name(); }
    virtual String GetLocalizedDescription() { return Description(); }

    bool Unlocked() const { return _unlocked; }
    void SetUnlocked(bool unlocked); // saves nothing
    int32_t Level() const { return _level; }
    int32_t GetNextLevel(int32_t increment) const { return std::clamp(_level + increment + 1, 1, HighestLevel); }
    bool CanIncreseNextLevel() const;

    void IncreseSkill(); // unlocks it or adds a level. The caller takes the points
    void UnlockSkill() { SetLevel(1); }
    void IncrementSkillLevel() { SetLevel(GetNextLevel(0)); }
    void DeleteLastSavedData() const;

protected:
    virtual void OnLockedChanged(bool newValue) { newValue ? OnUnlocked() : OnLocked(); }
    virtual void OnUnlocked() {}
    virtual void OnLocked() {}
    virtual String GetNewLine(int count) const;
    String GetLocalizedNewLevel() const;
    const String& Description();

private:
    const String& CachedText(String& cache, const String& key) const;
    SkillSystem& System() const;
    void LoadUnlockStatus();
    void LoadSkillLevel();
    void SetLevel(int32_t level);
    void SaveSkill() const;

    String _description = "", _id = ""; // keys of texts; the id also names the saved entries
    Ref<engine::Sprite> _icon;
    int32_t _cost = 1;
    bool _isInitialized = false;
    Ref<SkillSystem> _skillSystem;
    String _chachedName, _chachedDescription;
    bool _unlocked = false;
    int32_t _level = 0;
    Service<ILocalization> _localization;
};
