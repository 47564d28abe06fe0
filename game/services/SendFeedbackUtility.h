// Opens the player's mail program with a letter to the support, which ends with the facts that the support needs.
#pragma once

#include "game/services/Config.h"
#include "game/services/gameserver/IPlayerIdProvider.h"
#include "game/services/gameserver/SharedTime.h"

class SendFeedbackUtility : public Referable {
public:
    // Makes what `Instance` gives. A game that words the letter differently sets it before the first use.
    static Ref<SendFeedbackUtility> (*OverrideFeedbackType)();

    static const Ref<SendFeedbackUtility>& Instance();
    static void SendFeedback();

    virtual ~SendFeedbackUtility() = default;
    String Address() const; // "mailto:…"

protected:
    virtual String FormatMessage() const;

private:
    Service<IPlayerIdProvider> playerIdProvider;
    Service<SharedTime> _sharedTime;
    Service<Config> _config;
};
