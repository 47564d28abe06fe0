// Counts what happens on this device: starts, battles, wins, purchases. Counters are made on first use, kept in the
// preferences, and feed analytics, adverts and the rating offer.
#pragma once

#include "engine/core/Behaviour.h"

class StatisticLabel : public Referable {
public:
    explicit StatisticLabel(const String& name) : _name(name) {}

    int32_t Value() const { return _value; }
    Event<int32_t> OnValueChange; // the new value
    void SusbcribeOnUpdates(std::function<void(int32_t)> listener) { OnValueChange.Subscribe(std::move(listener)); }
    void Increment(int32_t amount, bool save);
    void Reset(); // to 0, without telling anybody
    void Load();
    void Save() const;

private:
    String _name;
    int32_t _value = 0;
};

class StatisticTracker : public engine::Behaviour {
public:
    static inline Ref<StatisticTracker> Instance;

    StatisticLabel& GetLabel(const String& name);
    void AddStatisticValue(const String& name, int32_t amount) { GetLabel(name).Increment(amount, _saveStatsOnChange); }

protected:
    void OnCreated() override;

private:
    Map<String, Ref<StatisticLabel>> _statisticDictionary;
    bool _saveStatsOnChange = true;
    bool _debugLabels = true;
};
