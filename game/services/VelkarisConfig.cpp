/*
 * Describes the fields of VelkarisConfig to the engine's data reader, on top of those of Config,
 * and teaches it to read and write a DateTime as text.
 */
#include "game/services/VelkarisConfig.h"

#include "engine/core/Class.h"

// Has to stand before DATA, whose field eeet is a DateTime and needs this form.
template <> struct engine::TextForm<DateTime> {
    static DateTime Read(std::string_view text) {
        DateTime time;
        // An unreadable time throws, so a typing error does not pass as some default date.
        if (!DateTime::TryParse(text, time))
            throw FormatError(fmt::format("\"{}\" is no time such as 2024-01-31 12:30", text));
        return time;
    }
    static std::string Write(DateTime time) { return time.ToString().Std(); }
};

DATA(VelkarisConfig, BASE(Config), FIELD(PhotonServerAddress), FIELD(PhotonServerPort), FIELD(MatchmakingTime),
     FIELD(VelkarisUsePhotonPlugin), FIELD(ChatServerAddress), FIELD(ChatServerPort), FIELD(ChatKey),
     FIELD(DebugSignersEnabled), FIELD(HideLeaderboard), FIELD(StorePageUrl), FIELD(PrivacyPolicyUrl), FIELD(eeet),
     FIELD(IsShowInterstitionalA), FIELD(IsShowInterstitionalB), FIELD(MatchesUntilForcedAdsA),
     FIELD(MatchesUntilForcedAdsB), FIELD(ForcedMatchEveryNMatchesA), FIELD(ForcedMatchEveryNMatchesB))
