// This game's settings, assets/config/VelkarisConfig.xml: those of every client, and what rooms, chat and adverts need.
#pragma once

#include "base/DateTime.h"
#include "game/services/Config.h"

class VelkarisConfig : public Config {
public:
    String PhotonServerAddress = "127.0.0.1"; // room service
    int32_t PhotonServerPort = 5055;
    float MatchmakingTime = 27;          // seconds to wait for players
    bool VelkarisUsePhotonPlugin = true; // battles run through the room's plug-in; without it there is no lobby

    String ChatServerAddress = "127.0.0.1";
    int32_t ChatServerPort = 8001;
    String ChatKey = "5b0e9c27d1f84a63b8e2715cf0943da6"; // enciphers the chat; its server has the same
    bool DebugSignersEnabled = false; // for developers: two more sign-ins, which take any account that is typed

    String StorePageUrl = "";     // where five stars lead; empty: nowhere
    String PrivacyPolicyUrl = ""; // the settings lead there; empty: they have no such button
    bool HideLeaderboard = false;
    DateTime eeet = DateTime(2020, 1, 24, 14, 45); // end of the escort event

    // Forced adverts for the test groups A and B: whether, after how many matches, and then one in how many.
    bool IsShowInterstitionalA = true;
    bool IsShowInterstitionalB = true;
    int32_t MatchesUntilForcedAdsA = 3;
    int32_t MatchesUntilForcedAdsB = 0;
    int32_t ForcedMatchEveryNMatchesA = 3;
    int32_t ForcedMatchEveryNMatchesB = 2;
};
