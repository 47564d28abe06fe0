// Answers what league logic asks of the tables "Leagues" and "Settings". Made from incomplete tables it is not valid,
// and gives NaN for shares and 0 for points.
#pragma once

#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/EconomyDefs.h"

class ILeagueDefProvider {
public:
    virtual ~ILeagueDefProvider() = default;

    // Ask this before trusting a 0 from the getters below, since it can mean a setting that was
    // not loaded as well as one that is 0.
    virtual bool IsValid() const = 0;
    virtual int32_t LeaguesAmount() const = 0;
    virtual int32_t LeagueDivisionSize() const = 0;
    virtual float LeaguePreClosureTimeFactor() const = 0;
    virtual float LeagueDivisionReserveSlots() const = 0;
    virtual int32_t LeagueCycleTime() const = 0; // seconds

    // These throw for a level that no league has.
    virtual float GetDivisionUpCoeff(int32_t level) const = 0;
    virtual float GetDivisionDownCoeff(int32_t level) const = 0;
    virtual int64_t GetBotMinPoints(int32_t level) const = 0;
    virtual int64_t GetBotMaxPoints(int32_t level) const = 0;
};

class LeagueDefProvider : public ILeagueDefProvider {
public:
    LeagueDefProvider(List<Ref<S::LeagueDef>> leagueDefs, const Map<String, Ref<S::SettingDef>>& settings);

    bool IsValid() const override { return _isValid; }
    // The count is held back when a setting is missing, even if the list has rows.
    int32_t LeaguesAmount() const override { return _isValid ? _leagueDefs.Count() : 0; }
    // The four settings are returned without a look at validity: if only LeagueCycleTime is
    // missing, the division size still has its table value.
    int32_t LeagueDivisionSize() const override { return _divisionSize; }
    float LeaguePreClosureTimeFactor() const override { return _preClosureTimeFactor; }
    float LeagueDivisionReserveSlots() const override { return _divisionReserveSlots; }
    int32_t LeagueCycleTime() const override { return _cycleTime; }

    // Validity is tested before the lookup, so an invalid provider answers NaN even for an unknown
    // level, and League can throw only on a valid one. NaN compares false with every number,
    // itself included, so test IsValid and not the result.
    float GetDivisionUpCoeff(int32_t level) const override { return _isValid ? League(level).UpCoeff : NAN; }
    float GetDivisionDownCoeff(int32_t level) const override { return _isValid ? League(level).DownCoeff : NAN; }
    int64_t GetBotMinPoints(int32_t level) const override { return _isValid ? League(level).BotPointsMin : 0; }
    int64_t GetBotMaxPoints(int32_t level) const override { return _isValid ? League(level).BotPointsMax : 0; }

private:
    const S::LeagueDef& League(int32_t level) const;

    // Keeps the rows alive that League returns references to.
    List<Ref<S::LeagueDef>> _leagueDefs;
    bool _isValid = false;
    int32_t _divisionSize = 0, _cycleTime = 0;
    float _preClosureTimeFactor = 0, _divisionReserveSlots = 0;
};
