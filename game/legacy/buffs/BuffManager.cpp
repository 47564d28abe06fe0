/*
 * Keeps all boosts in one flat list and works out every stat's factor afresh after each change
 * made through the methods. Adding first clears what the same place gave to the same stat, so a
 * repeated boost replaces the old one instead of piling up.
 */
#include "game/legacy/buffs/BuffManager.h"

#include "base/Container.h"
#include "engine/render/Sprite.h"
#include "game/services/texts/ILocalization.h"

DATA(BuffStat, FIELD(_statName), FIELD(_icon), FIELD(StatValue))
COMPONENT(BuffManager, FIELD(Stats))

const String& BuffStat::CachedText(String& cache, const char* suffix) const {
    if (_statName.IsNullOrEmpty()) throw NullError("No description for buff: ");
    // Fetched at first use and then kept. The suffix is joined on without a separator, as in
    // "Buff/EarningSoftdesc".
    if (cache.IsNull()) cache = Service<ILocalization>()->Get("Buff/" + _statName + suffix);
    return cache;
}

void BuffManager::OnCreated() {
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().KeepAcrossScenes();
}

void BuffManager::AddBuff(String placeName, String statName, float boostValue) {
    ClearBuffByPlaceAndName(placeName, statName);
    CurrentBuff.push_back({placeName, statName, boostValue});
    Calculate();
}

void BuffManager::AddBuffByPlace(String place, std::vector<BuffBooster> buffList) {
    // Clearing the whole place first also drops boosts on stats that the new list leaves out. If
    // the list names a stat twice, the later entry wins.
    ClearBuffByPlace(place);
    for (const BuffBooster& buff : buffList) AddBuff(place, buff._statName, buff._boostValue);
}

void BuffManager::ClearBuffByPlace(String placeName) {
    std::erase_if(CurrentBuff, [&](const BuffBooster& buff) { return buff._placeName == placeName; });
    Calculate();
}

void BuffManager::ClearBuffByPlaceAndName(String placeName, String statName) {
    std::erase_if(CurrentBuff,
                  [&](const BuffBooster& buff) { return buff._placeName == placeName && buff._statName == statName; });
    Calculate();
}

Ref<BuffStat> BuffManager::GetBuffStatByName(const String& statName) const {
    return Stats.Find([&](const Ref<BuffStat>& stat) { return stat->_statName == statName; });
}

void BuffManager::Calculate() {
    // Starting from 1 each time means that a withdrawn boost needs no subtraction: 0.1 and 0.25 on
    // one stat give 1.35.
    for (const Ref<BuffStat>& stat : Stats) stat->StatValue = 1;
    for (const BuffBooster& buff : CurrentBuff)
        if (Ref<BuffStat> stat = GetBuffStatByName(buff._statName)) stat->StatValue += buff._boostValue;
}
