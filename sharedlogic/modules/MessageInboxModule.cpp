/*
 * Tracks message serials in an unread and a read list, with a lower bound below which incoming
 * serials are ignored. ReplaceMessages brings both lists in line with the serials it is given,
 * MarkAsRead moves serials from one to the other, and DeleteAllMessages drops the read ones and
 * lifts the bound past them so that they cannot come back that way. Claims need the serial to be
 * unread still, so they have to come before MarkAsRead.
 */
#include "sharedlogic/modules/MessageInboxModule.h"

#include "sharedlogic/engine/ModuleType.h"

#include <limits>

BIND_COMMAND(MessageInboxModule, GetEarliestMessage)
BIND_COMMAND(MessageInboxModule, ReplaceMessages)
BIND_COMMAND(MessageInboxModule, SetWelcomeLetter)
BIND_COMMAND(MessageInboxModule, MarkAsRead)
BIND_COMMAND(MessageInboxModule, DeleteAllMessages)
BIND_COMMAND(MessageInboxModule, ClaimCustomReward)
BIND_COMMAND(MessageInboxModule, ClaimChestReward)

namespace {
// Those of the first list that the second holds, each once.
List<int64_t> CommonSerials(const List<int64_t>& serials, const List<int64_t>& others) {
    List<int64_t> common;
    for (int64_t serial : serials)
        if (others.Contains(serial) && !common.Contains(serial)) common.Add(serial);
    return common;
}
} // namespace

void MessageInboxModule::MakeDefaultState() {
    State = New<MessageInboxModuleState>();
    State->UnreadMessages = {};
    State->ReadMessages = {};
}

List<int64_t> MessageInboxModule::AllMessages() const {
    // A copy, since the read serials are added to it and must not end up in the state's unread
    // list.
    List<int64_t> all = State->UnreadMessages.Copy();
    for (int64_t serial : State->ReadMessages)
        if (!all.Contains(serial)) all.Add(serial);
    return all;
}

int64_t MessageInboxModule::GetEarliestMessage() {
    int64_t now = CommandTimestamp().Ticks();
    // 0 means not yet set. The birthday takes its value from the line before it, so the order
    // matters; later calls change nothing that is set.
    if (State->EarliestStoredMessage == 0) State->EarliestStoredMessage = now;
    if (State->StateBirthday == 0) State->StateBirthday = State->EarliestStoredMessage;
    if (State->LastSeenMessage == 0) State->LastSeenMessage = now;
    return State->EarliestStoredMessage;
}

void MessageInboxModule::ReplaceMessages(List<int64_t> serialIds) {
    List<int64_t> kept;
    for (int64_t serial : serialIds)
        if (serial >= State->EarliestStoredMessage) kept.Add(serial);
    // Example: with a bound of 100, read 120 and unread 130, the input 90, 120, 140 leaves 120
    // read and 140 unread. 90 is below the bound, 130 is no longer listed, and the bound moves to
    // 120.
    State->ReadMessages = CommonSerials(kept, State->ReadMessages);
    State->UnreadMessages = CommonSerials(kept, State->UnreadMessages);
    // Leaves before UpdateBounds, which without serials would set the lower bound to the largest
    // int64 and shut out later messages.
    if (kept.IsEmpty()) return;
    for (int64_t serial : kept)
        if (!State->ReadMessages.Contains(serial) && !State->UnreadMessages.Contains(serial))
            State->UnreadMessages.Add(serial);
    UpdateBounds();
}

void MessageInboxModule::MarkAsRead(List<int64_t> serialIds) {
    // CommonSerials builds a separate list, so removing from the unread list during the walk is
    // fine. Serials that are not unread are ignored.
    for (int64_t serial : CommonSerials(State->UnreadMessages, serialIds)) {
        State->UnreadMessages.RemoveAll([serial](int64_t other) { return other == serial; });
        State->ReadMessages.Add(serial);
    }
}

void MessageInboxModule::DeleteAllMessages() {
    // Does nothing while even one message is unread.
    if (State->ReadMessages.IsEmpty() || !State->UnreadMessages.IsEmpty()) return;
    List<int64_t> deleted = State->ReadMessages;
    State->ReadMessages = {};
    int64_t highest = *std::max_element(deleted.begin(), deleted.end());
    // One past the highest deleted serial: after deleting 120 and 150, the bound is 151, unless it
    // was higher already.
    State->EarliestStoredMessage = std::max(State->EarliestStoredMessage, highest + 1);
    OnMessagesDeleted.Schedule(deleted);
}

void MessageInboxModule::SetWelcomeLetter(int64_t serialId) {
    if (serialId == State->WelcomeLetter) return;
    if (State->WelcomeLetter > 0) {
        State->ReadMessages.Remove(serialId);
        State->UnreadMessages.Remove(serialId);
    }
    State->WelcomeLetter = serialId;
    if (serialId == 0) return;
    State->UnreadMessages.Add(serialId);
    UpdateBounds();
}

void MessageInboxModule::UpdateBounds() {
    int64_t highest = 0, lowest = std::numeric_limits<int64_t>::max();
    for (const List<int64_t>& serials : {State->UnreadMessages, State->ReadMessages})
        for (int64_t serial : serials) {
            highest = std::max(highest, serial);
            lowest = std::min(lowest, serial);
        }
    // The last seen serial only rises, while the lower bound is set anew and may move either way.
    // Call this only with at least one serial stored.
    State->LastSeenMessage = std::max(State->LastSeenMessage, highest);
    State->EarliestStoredMessage = lowest;
}

bool MessageInboxModule::ClaimCustomReward(int64_t serialId, String id, int32_t amount) {
    // The reward step runs only for an unread serial, and its result is returned; in this class it
    // is always false, so a derived class has to do the granting.
    return State->UnreadMessages.Contains(serialId) && ClaimCustomRewardImpl(id, amount);
}

bool MessageInboxModule::ClaimChestReward(int64_t serialId, String chestRewardId) {
    return State->UnreadMessages.Contains(serialId) && ClaimChestRewardImpl(chestRewardId);
}
