/*
 * Answers a server request once; a failed write leaves it unanswered, so the caller may try again.
 */
#include "game/net/friends/transport/TcpAnswerContext.h"

#include "base/Log.h"

namespace FriendsClient {

bool TcpAnswerContext::Answer(int32_t type, const Bytes& data) {
    if (_answerSent) return false;
    try {
        int32_t written = _socket()->SendMessage({.Type = type, .Data = data, .Tag = _tag, .Answer = true});
        // SendMessage reports failure as 0 instead of throwing, so it joins the other errors here.
        if (written == 0) throw Error("Nothing was written.");
        _stats->BytesSent += written;
        _stats->AnswerCount++;
        _answerSent = true;
    } catch (const std::exception& error) {
        Log::Error("Can't send answer. {}", error.what());
    }
    return _answerSent;
}

} // namespace FriendsClient
