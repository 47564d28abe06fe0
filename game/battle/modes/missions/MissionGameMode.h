// Base of the campaign's five kinds of mission. The room names one difficulty of one mission; its bots stand in the
// table CampaignBots, and each wave spawns from the spawn list of its number. Missions are never played offline.
#pragma once

#include "game/battle/modes/missions/VersusBotsGameMode.h"

namespace S {
struct CampaignBotsDef;
struct CampaignMissionsDifficultyDef;
} // namespace S

class MissionGameMode : public VersusBotsGameMode {
public:
    using BotRows = List<Ref<S::CampaignBotsDef>>;

    static constexpr int SPECIAL_SHIP_PHOTON_VIEWID = 50; // the guarded or escorted ship, or the boss
    static constexpr int GetSpecialShipPhotonViewId() { return SPECIAL_SHIP_PHOTON_VIEWID; }

    // Of the running mission, whatever its kind; afterwards of the last one.
    static const Ref<S::CampaignMissionsDifficultyDef>& CurrentMissionVariationDef() {
        return _currentMissionVariationDef;
    }
    static Ref<S::CampaignMissionsDifficultyDef> RoomsMission(); // the same, also before the mode has started
    static BotRows MissionBots();                                // in table order
    static List<float> WaveMarks();                              // each progress at which bots come, once, 0 included

    int GetCurrentSpawnPointsListIndex() const override { return _currentSpawnpointsListIndex; }
    void CallRegisterPlayerLoaded() override;

protected:
    void OnStarted() override;
    void OnFinishMatchServerMessage(const VelkarisPlugin::DataTypes::FinishMatch& message) override;
    bool IsMission() const override { return true; }
    bool ShouldRegisterResult(bool victory) const override { return victory; }
    String DefeatReason() const override;
    String DefeatAdvice() const override;
    void OnResultsCalled() override;

    virtual bool IsVictory(const String& battleEndType) const = 0;
    static Ref<engine::Object> LoadPanel(const String& panelClass);
    static void SendMissionInfo(int specialObjectViewId, const List<float>& wavesProgress);
    BotRows BeginWave(int wave); // makes it the current one
    void SpawnBots(const BotRows& rows, bool specialShipHasOwnId);

private:
    static inline Ref<S::CampaignMissionsDifficultyDef> _currentMissionVariationDef;
    int _currentSpawnpointsListIndex = 0;
};
