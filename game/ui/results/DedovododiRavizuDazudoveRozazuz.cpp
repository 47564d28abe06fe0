#include "game/ui/results/DedovododiRavizuDazudoveRozazuz.h"

#include "base/MessagePack.h"
#include "engine/core/Scenes.h"
#include "game/battle/match/BattleResults.h"
#include "game/services/Config.h"
#include "game/services/inbox/ServerMessagesHandler.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/ServerRecords.h"

COMPONENT(DedovododiRavizuDazudoveRozazuz)

void DedovododiRavizuDazudoveRozazuz::OnStarted() {
    if (_config->UseLocalState) return;
    engine::Scenes::OnActiveChanged.Subscribe(
        this, [this](const String&, const String& scene) { _serverMessagesHandler->Muted = scene != "hangar"; });
    _serverMessagesHandler->OnMessage.Subscribe(this, &DedovododiRavizuDazudoveRozazuz::OnInboxReceived);
}

void DedovododiRavizuDazudoveRozazuz::CheckMessagesNow(std::function<void()> onDone) {
    _serverMessagesHandler->CheckMessagesNow(std::move(onDone));
}

void DedovododiRavizuDazudoveRozazuz::OnInboxReceived(const String& type, const Bytes& data) {
    if (type.IsNullOrEmpty() || data.IsNull()) return;
    try {
        if (type == "VanityTopMessage") {
            MessagePack::Read<S::VanityTopMessage>(data); // nothing shows it, but a damaged one is reported
        } else if (type == "BattleResultMessage") {
            auto message = MessagePack::Read<S::BattleResultMessage>(data);
            _battleResults->OnRoomClosed(message.MatchId, message.Result == S::EloRatingGameResult::GameResultWin);
        } else if (type == "MatchEnd") {
            auto end = New<S::MatchEnd>(MessagePack::Read<S::MatchEnd>(data));
            Log::Info("Match end message {}, {}", end->MatchId, EnumText(end->Result));
            SharedLogicCommand::BattleResultsModule::MatchEnd(end);
            OnMatchEndReceived();
        }
    } catch (const std::exception& error) {
        Log::Error("Error with server inbox messages: {}", error.what());
    }
}
