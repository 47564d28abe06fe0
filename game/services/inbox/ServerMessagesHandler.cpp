/*
 * Asks the server for the inbox, sorts the answer into letters and other messages, and reports the
 * ids of the letters to the player's state. `Poll` and `CheckMessagesNow` merely set a flag;
 * `OnFrame` sends the call once the earlier one is finished. The answer goes through
 * `OnInboxReceived` and `Sort`, and then the callbacks of those who asked are run.
 */
#include "game/services/inbox/ServerMessagesHandler.h"

#include "base/MessagePack.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MessageInboxModule.h"

COMPONENT(ServerMessagesHandler, FIELD(Muted))

void ServerMessagesHandler::OnStarted() {
    // One below the earliest message, so that this one still counts as newer: with 40 the start is
    // 39, and the comparison in `Sort` holds for letter 40.
    _lastSeenSerialId = SharedLogicCommand::MessageInboxModule::GetEarliestMessage() - 1;
    _messageInboxModule->OnMessagesDeleted.Subscribe(this, [this](List<int64_t> ids) { MessagesDeleted(ids); });
    if (!_config->UseLocalState) StartRoutine(Poll());
}

engine::Routine ServerMessagesHandler::Poll() {
    constexpr float Pause = 30;
    while (true) {
        // Read anew in each round, so muting or unmuting takes effect within 30 seconds while the
        // routine keeps running. The first round comes without a pause.
        if (!Muted) {
            _checkMessages = true;
            _state = ServerMessagesHandlerState::PullingMessages;
        }
        co_await engine::Seconds(Pause);
    }
}

void ServerMessagesHandler::CheckMessagesNow(std::function<void()> onDone) {
    _checkMessages = true;
    // An empty function is not kept, since calling it later would throw.
    if (onDone) _waiting.push_back(std::move(onDone));
}

// One call at a time: the queue keeps each until it is answered, and the player's commands would wait behind them all.
void ServerMessagesHandler::OnFrame() {
    // Requests made during a call leave the flag set and lead to one further call, however many
    // there were.
    if (!_checkMessages || (_call && !_call->Finished)) return;
    _checkMessages = false;
    auto seen = New<S::GetServerMessagesInbox>({.GetBroadcasts = true,
                                                .LastSeenBroadcastSerialId = _lastSeenSerialId,
                                                .SystemLanguage = EnumText(_localization->CurrentLanguage()),
                                                .Sequence = _version,
                                                .StateBirthday = _messageInboxModule->StateBirthday()});
    // Only those who asked before this call is sent are served by its answer. Whoever asks while
    // it is under way stays in `_waiting` for the next.
    std::ranges::move(_waiting, std::back_inserter(_asked)); // those whom the server refused an answer are there still
    _waiting.clear();
    auto onAnswer = [this](const Ref<S::Response>&, const Ref<DataCollection>& data) {
        _state = ServerMessagesHandlerState::ParsingMessages;
        OnInboxReceived(data->Data);
        // The list is emptied before the callbacks run, so each runs once, and one that calls
        // `CheckMessagesNow` again joins `_waiting` without disturbing this loop.
        for (const auto& onDone : std::exchange(_asked, {})) onDone();
    };
    _call = _requestQueue->SendRequest("GetServerInbox", New<S::Request>({.GetServerMessagesInbox = seen}),
                                       Bound(this, onAnswer));
}

void ServerMessagesHandler::OnInboxReceived(const Bytes& data) {
    if (data.IsNullOrEmpty()) {
        // Before any letters were processed, the state is still told that there are none. Later an
        // empty answer changes nothing.
        if (_version == 0) SharedLogicCommand::MessageInboxModule::ReplaceMessages({});
        return;
    }
    List<Letter> letters = Sort(data);
    _state = ServerMessagesHandlerState::Idle;
    // The first answer with data goes on even without letters, and so raises the version to 1.
    // After that only letters raise it.
    if (_version > 0 && letters.IsEmpty()) return;
    _version++;

    int64_t welcome = 0;
    for (const Letter& letter : letters) {
        if (letter->WelcomeMessage) welcome = letter->Id;
        // The server may send a letter again, and the copy already held stays.
        if (!_localizedMessages.Any([&](const Letter& known) { return known->Id == letter->Id; }))
            _localizedMessages.Add(letter);
    }
    SharedLogicCommand::MessageInboxModule::SetWelcomeLetter(welcome);
    List<int64_t> ids;
    for (const Letter& letter : _localizedMessages) ids.Add(letter->Id);
    // The state gets the full list of ids, old and new, not just those of this answer.
    SharedLogicCommand::MessageInboxModule::ReplaceMessages(ids);
}

// A damaged letter must not keep the messages behind it, such as a battle's result, from arriving.
List<ServerMessagesHandler::Letter> ServerMessagesHandler::Sort(const Bytes& data) {
    List<Letter> letters;
    auto report = [](const std::exception& error) { Log::Error("Error with server inbox messages: {}", error.what()); };
    auto take = [&](const Ref<S::ServerMessage>& message) {
        if (message->MessageType == "LocalizedMessage") {
            letters.Add(ServerShared::Messaging::LocalizedMessageHelper::FromServerMessage(message));
            if (_lastSeenSerialId < letters.Last()->Id) _lastSeenSerialId = letters.Last()->Id + 1;
            return;
        }
        // A failing listener is caught here, whatever standard exception it throws, and the loop
        // goes on with the next message. The handler around `take` covers letters that cannot be
        // converted, and the outermost one an inbox that cannot be read, which yields no letters.
        try {
            OnMessage(message->MessageType, message->Data);
        } catch (const std::exception& error) {
            Log::Error("OnMessage failed. {}: {}", message->MessageType, error.what());
        }
    };
    try {
        auto inbox = MessagePack::Read<S::ServerMessagesInbox>(data);
        for (const Ref<S::ServerMessage>& message : inbox.Messages) try {
                take(message);
            } catch (const Error& error) {
                report(error);
            }
    } catch (const Error& error) {
        report(error);
    }
    return letters;
}

void ServerMessagesHandler::MessagesDeleted(const List<int64_t>& serialIds) {
    // Otherwise the next letters to arrive would bring the deleted ids back through
    // `ReplaceMessages`.
    _localizedMessages.RemoveAll([&](const Letter& letter) { return serialIds.Contains(letter->Id); });
}
