/*
 * GetLabel is the way to a counter: the first request for a name reads the stored value, later
 * ones find the same object in the dictionary. Increment announces a change first and stores it
 * afterwards, if told to save.
 */
#include "game/analytics/StatisticTracker.h"

#include "engine/platform/Preferences.h"

COMPONENT(StatisticTracker, FIELD(_saveStatsOnChange), FIELD(_debugLabels))

static constexpr const char* STATISTIC_TRACKER_PREFIX = "STATISTIC.";
// "Wins" is stored as "STATISTIC.Wins"; with another prefix the counts already stored would no
// longer be found.
static String StatisticKey(const String& name) { return STATISTIC_TRACKER_PREFIX + name; }

void StatisticLabel::Increment(int32_t amount, bool save) {
    _value += amount;
    OnValueChange(_value);
    if (save) Save();
}

void StatisticLabel::Reset() {
    _value = 0;
    Save();
}

void StatisticLabel::Load() { _value = engine::Preferences::Int(StatisticKey(_name)); }
void StatisticLabel::Save() const { engine::Preferences::SetInt(StatisticKey(_name), _value); }

void StatisticTracker::OnCreated() {
    // A second tracker destroys itself, so the counters stay with the first.
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().KeepAcrossScenes();
}

StatisticLabel& StatisticTracker::GetLabel(const String& name) {
    if (Ref<StatisticLabel>* known = _statisticDictionary.Find(name)) return **known;
    auto label = New<StatisticLabel>(name);
    label->Load();
    if (_debugLabels) Log::Info("Loaded statistics: {} {}", name, label->Value());
    _statisticDictionary.Set(name, label);
    return *label;
}
