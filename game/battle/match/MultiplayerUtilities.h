// How a battle reads and writes what the room shares: the tables of its bots, by view id, and the players' properties.
// After leaving, the last room still answers. It also makes bots and leads the way out of a battle.
#pragma once

#include "base/Guid.h"
#include "battlerules/BotPlayerScores.h"
#include "rooms/RoomState.h"

struct BotRecord;
struct SlotInfo;
namespace rooms {
class Room;
}
namespace S {
struct CampaignBotsDef;
}
namespace VelkarisPlugin::DataTypes {
struct BotClientData;
}

class MultiplayerUtilities {
public:
    // ---- the room
    static rooms::Room* CurrentRoom(); // none outside one
    static bool RoomIsReady() { return CurrentRoom(); }
    static bool PlayerIsReady() { return LocalPlayer(); }
    static bool IsOffline();
    static bool IsMasterClient();
    static const rooms::PropertyTable& RoomProperties(); // null before the first room
    static rooms::Player* LocalPlayer();                 // none before the first room

    // ---- players
    // The way to write a player's properties: those of the local player are remembered and published again after a
    // rejoin. Null deletes a key.
    static void SetPlayerProperties(const rooms::Player& player, const rooms::PropertyTable& changes);
    static void RepublishPlayerProperties();
    static void UpdateSlotInfo(const rooms::Player& player, const SlotInfo& slot);
    static void ClearPlayerData(); // the local player's team, boat and equipment
    static Guid GetProfileId(int viewId);
    static int GetRandomBestTeam(int viewIdToLeaveOut); // the smaller one; 0 when they are equal

    // ---- the bots' tables. Texts that are missing are empty.
    static List<int32_t> GetBotIds(); // null without bots
    static String GetBotName(int viewId);
    static String GetBotShip(int viewId);
    static String GetBotPreset(int viewId);
    static std::optional<BotPlayerScores> GetBotPlayerScores(int viewId);
    static void SetBotPlayerScores(int viewId, const BotPlayerScores& scores);
    static rooms::PropertyTable GetBotEquipment(int viewId); // a copy; null when there is none
    static void SetBotEquipment(int viewId, const rooms::PropertyTable& equipment);
    static void RemoveBot(int viewId);

    // ---- making bots; defined in game/battle/bots/
    static List<Ref<VelkarisPlugin::DataTypes::BotClientData>> GetRandomBots(int count, int minTier, int maxTier);
    static Ref<VelkarisPlugin::DataTypes::BotClientData> GetBotData(int requestedTier);
    static void AddBot(int viewId, int requestedTier, int team);
    static void AddCampaignBot(int viewId, const S::CampaignBotsDef& botDef);
    static void EnterBot(int viewId, const BotRecord& bot); // into the room's tables; nothing outside a room

    // ---- the way out
    static constexpr const char* RATING_NEVER_SHOW_OFFER = "RATING_NEVER_SHOW_OFFER";
    static constexpr const char* RATING_SHOW_OFFER = "RATING_SHOW_OFFER"; // the hangar asks for a rating
    static constexpr const char* FIGHTS_COUNT = "FIGHTS_COUNT";
    static constexpr int RATING_TRIGGER_INTERVAL = 4; // battles
    static void BackToHangar();

private:
    static void TryToShowRatingOffer();
};
