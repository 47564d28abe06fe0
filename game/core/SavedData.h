// The older save: small flags and counters that travel with the player's profile. Most code uses its front,
// PlayerPrefsExtended. It lives in the state engine, so nothing may use it before the profile is there.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/layouts/ProfileRecords.h"

// The two tables in memory, and their way into the player's state.
class Save {
public:
    Save(); // reads them; throws without a state engine
    void SaveNow();

    Map<String, int32_t> Ints;
    Map<String, String> Strings;
    Ref<S::LegacyUserProfile> LegacyUserProfile;
};

class SavedData : public engine::Behaviour {
public:
    static Ref<SavedData> Instance(); // made on first use

    int32_t GetInt(const String& key, int32_t otherwise = 0) const { return _save.Ints.GetOr(key, otherwise); }
    String GetString(const String& key, const String& otherwise = "") const {
        return _save.Strings.GetOr(key, otherwise);
    }
    void SetInt(const String& key, int32_t value) { Set(_save.Ints, key, value); }
    void SetString(const String& key, const String& value) { Set(_save.Strings, key, value); }
    bool HasKey(const String& key) const { return _save.Ints.Has(key) || _save.Strings.Has(key); }
    void DeleteKey(const String& key); // from both tables
    void DeleteAll();
    void SaveNow(); // when something changed

    // Whatever else the older save holds. Changes reach the profile with the next write.
    const Ref<S::LegacyUserProfile>& LegacyUserProfile() const { return _save.LegacyUserProfile; }

protected:
    void OnLateFrame() override { SaveNow(); }
    void OnPaused(bool) override { Write(); }
    void OnQuit() override { Write(); }

private:
    template <class T> void Set(const Map<String, T>& table, const String& key, const T& value) {
        const T* there = table.Find(key);
        if (there && *there == value) return;
        table.Set(key, value);
        _changed = true;
    }
    void Write();

    Save _save;
    bool _changed = false;
};
