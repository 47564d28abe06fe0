// What the player state remembers of the mail on the game server: which serial numbers are read, unread or gone, and
// the claiming of attached rewards. Serials count in time ticks, so their order is that of sending.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"

class MessageInboxModule : public SharedLogicModule<MessageInboxModuleState> {
public:
    ScheduledAction<List<int64_t>> OnMessagesDeleted;

    List<int64_t> UnreadMessages() const { return State->UnreadMessages.Copy(); }
    List<int64_t> ReadMessages() const { return State->ReadMessages.Copy(); }
    List<int64_t> AllMessages() const; // unread first
    int64_t LastSeenMessage() const { return State->LastSeenMessage; }
    int64_t StateBirthday() const { return State->StateBirthday; }
    bool Covers(int64_t serialId) const { return serialId >= State->EarliestStoredMessage; } // not deleted long ago

    int64_t GetEarliestMessage(); // the first call opens the inbox: older messages never count
    void ReplaceMessages(List<int64_t> serialIds);
    void SetWelcomeLetter(int64_t serialId);
    void MarkAsRead(List<int64_t> serialIds);
    void DeleteAllMessages();
    // Only while the message is unread. The mail screen then marks it read.
    bool ClaimCustomReward(int64_t serialId, String id, int32_t amount);
    bool ClaimChestReward(int64_t serialId, String chestRewardId);

    void MakeDefaultState() override;

protected:
    virtual bool ClaimCustomRewardImpl(const String&, int32_t) { return false; }
    virtual bool ClaimChestRewardImpl(const String&) { return false; }

private:
    void UpdateBounds();
};
