// One letter as the mail screen sees it. A letter with rewards stays unread until they are claimed, since the player's
// state grants them only while it is unread. One with a reward that these tables don't know waits as a whole for those
// that do.
#pragma once

#include "base/Event.h"
#include "sharedlogic/layouts/InboxRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"

class MailMessageData : public Referable {
public:
    explicit MailMessageData(Ref<ServerShared::Messaging::LocalizedMessage> dto);

    Event<> onIsReadChanged;

    int64_t id() const { return _dto->Id; }
    DateTime deliveryDate() const { return _dto->DeliveryDate; }
    const List<Ref<ChestsRewardDef>>& chestRewards() const { return _chestRewards; }
    const ServerShared::Messaging::LocalizedMessageText& message() const { return _message; } // never null texts
    bool hasReward() const {
        return !_waitsForTables && (!_chestRewards.IsEmpty() || !_dto->CustomRewards.IsNullOrEmpty());
    }
    bool isRead() const { return _isRead; }
    bool isClaimed() const { return _isClaimed; }

    void TryRead();
    void TryClaim();

private:
    void ChooseText();
    void FindChestRewards();

    Ref<ServerShared::Messaging::LocalizedMessage> _dto;
    ServerShared::Messaging::LocalizedMessageText _message;
    List<Ref<ChestsRewardDef>> _chestRewards;
    bool _isRead = false, _isClaimed = false, _waitsForTables = false;
};
