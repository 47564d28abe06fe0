#include "game/ui/mail/MailMessageData.h"

#include "base/Container.h"
#include "base/Log.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MessageInboxModule.h"
#include "sharedlogic/tables/Definitions.h"

MailMessageData::MailMessageData(Ref<ServerShared::Messaging::LocalizedMessage> dto) : _dto(std::move(dto)) {
    ChooseText();
    FindChestRewards();
    _isRead = !ContainerHolder::Get().Resolve<MessageInboxModule>()->UnreadMessages().Contains(id());
    _isClaimed = _isRead || !hasReward();
}

// In the player's language, else in English, else in any.
void MailMessageData::ChooseText() {
    using Text = Ref<ServerShared::Messaging::LocalizedMessageText>;
    List<Text> texts = _dto->Message ? _dto->Message : List<Text>();
    auto in = [&](EngineSystemLanguage language) {
        return texts.Find([&](const Text& text) { return text && text->Locale == language; });
    };
    Text text = in(ContainerHolder::Get().Resolve<ILocalization>()->CurrentLanguage());
    if (!text) text = in(EngineSystemLanguage::English);
    if (!text) text = texts.Find([](const Text& any) { return !!any; });
    if (text)
        _message = *text;
    else
        Log::Error("The letter {} has no text", id());
    if (_message.Title.IsNull()) _message.Title = "";
    if (_message.Text.IsNull()) _message.Text = "";
}

// Claiming an unknown reward would fail, and a failed command ends the game.
void MailMessageData::FindChestRewards() {
    if (!_dto->ChestRewards) return;
    auto tables = ContainerHolder::Get().Resolve<Definitions>();
    for (const String& rewardId : _dto->ChestRewards) {
        if (auto reward = rewardId.IsNull() ? nullptr : tables->ChestsRewardDefDict.GetOr(rewardId, nullptr)) {
            _chestRewards.Add(reward);
        } else {
            Log::Error("The letter {} holds the unknown reward \"{}\"", id(), rewardId);
            _waitsForTables = true;
        }
    }
    if (_waitsForTables) _chestRewards.Clear();
}

void MailMessageData::TryRead() {
    if (_isRead || !_isClaimed || _waitsForTables) return;
    SharedLogicCommand::MessageInboxModule::MarkAsRead(List<int64_t>{id()});
    _isRead = true;
    onIsReadChanged();
}

void MailMessageData::TryClaim() {
    if (_isRead || _isClaimed) return;
    for (const Ref<ChestsRewardDef>& reward : _chestRewards)
        SharedLogicCommand::MessageInboxModule::ClaimChestReward(id(), reward->Id);
    if (_dto->CustomRewards)
        for (const auto& reward : _dto->CustomRewards)
            if (reward) SharedLogicCommand::MessageInboxModule::ClaimCustomReward(id(), reward->Id, reward->Amount);
    _isClaimed = true;
}
