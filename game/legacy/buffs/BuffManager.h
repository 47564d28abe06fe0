// The earlier game's boosts. Each stat has a factor: 1 plus the sum of the boosts on it. A boost belongs to a place,
// its source, which has one boost a stat at most and can withdraw them all at once. Nothing is saved.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Sprite;
}

struct BuffBooster {
    String _placeName = "", _statName = "";
    float _boostValue = 0; // 0.1 adds a tenth
};

class BuffStat {
public:
    String _statName = "EarningSoft";
    Ref<engine::Sprite> _icon;
    float StatValue = 0; // 0 until the boosts first change

    float TotalBuffValue() const { return StatValue; }
    const String& LocalizedName() { return CachedText(_chachedName, ""); }
    const String& LocalizedDescription() { return CachedText(_chachedDescription, "desc"); }

private:
    const String& CachedText(String& cache, const char* suffix) const;

    String _chachedName, _chachedDescription;
};

class BuffManager : public engine::Behaviour {
public:
    static inline Ref<BuffManager> Instance; // the first one stays; a later one destroys its own object
    List<Ref<BuffStat>> Stats;               // a boost on a stat that is not listed has no effect
    std::vector<BuffBooster> CurrentBuff;

    void AddBuff(String placeName, String statName, float boostValue);
    void AddBuffByPlace(String place, std::vector<BuffBooster> buffList); // in place of those that it had
    void ClearBuffByPlace(String placeName);
    void ClearBuffByPlaceAndName(String placeName, String statName);
    Ref<BuffStat> GetBuffStatByName(const String& statName) const; // or none

protected:
    void OnCreated() override;

private:
    void Calculate();
};
