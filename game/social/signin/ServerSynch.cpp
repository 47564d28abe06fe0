/*
 * Puts an account request into the game server's queue beside a timer, and whichever ends first
 * calls the handler. The two account calls only fill in their one field of the request and name
 * the method; `SendRequest` does the rest for both. Switching the player sends no request of its
 * own: it changes the id in that same queue and then freezes it, so it belongs at the end of a
 * run.
 */
#include "game/social/signin/ServerSynch.h"

#include "base/MessagePack.h"
#include "game/core/Timer.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/RequestQueue.h"

// The log names the calls and leaves out their fields: who knows an account's id can go on as its player.
template <class T>
void ServerSynch::SendRequest(const String& method, const S::Request& request, Handler<T> handler, float timeout) {
    Log::Info("[—>] {}", method);
    auto timer = New<Utk::Timer>(timeout, "Default");
    auto onReply = [method, handler, timer = WeakRef<Utk::Timer>(timer)](const Ref<S::Response>& response,
                                                                         const Ref<DataCollection>& data) {
        auto reply = New<T>(MessagePack::Read<T>(data->Data)); // an unreadable one ends as a timeout
        // Stopped only after the reply has been read: with the timer stopped first, a failed read
        // would leave the handler uncalled.
        timer.Lock()->Dispose();
        Log::Info("[<=] {} (ResponseCode = {})", method, EnumText(response->ResponseCode));
        handler({ResultState::Responded, response, reply});
    };
    auto item = ContainerHolder::Get().Resolve<RequestQueue>()->SendRequest(method, New<S::Request>(request), onReply);
    timer->OnComplete([method, handler, item] {
        if (item && !item->Finished) ContainerHolder::Get().Resolve<RequestQueue>()->CancelRequest(item);
        Log::Warning("[!<=] {}\nresult:\n(state = ResultState.Timeout)", method);
        // A default `Result`: its state is `Timeout` and both references are empty, so handlers
        // must look at the state before the data.
        handler({});
    });
}

void ServerSynch::SetSocialId(const String& socialId, bool forced, Handler<S::SetFacebookIdResponse> handler) {
    SendRequest("SetFacebookId",
                {.SetFacebookIdRequest = New<S::SetFacebookIdRequest>({.FacebookId = socialId, .Forced = forced})},
                std::move(handler));
}

void ServerSynch::GetProfileBySocialId(const String& socialId, Handler<S::GetProfileByFacebookIdResponse> handler) {
    SendRequest("GetProfileByFacebookId",
                {.GetProfileByFacebookIdRequest = New<S::GetProfileByFacebookIdRequest>({.FacebookId = socialId})},
                std::move(handler));
}

void ServerSynch::ChangeCurrentPlayerId(const Guid& playerId) {
    auto queue = ContainerHolder::Get().Resolve<RequestQueue>();
    auto processor = ContainerHolder::Get().Resolve<CommandProcessor>();
    // The new id goes in first and the freeze comes last, after the work of the player being left
    // has been wiped.
    queue->SetPlayerId(playerId);
    processor->WipeCommandsLogAndRequestsInQueue();
    processor->BlockedUntilGameRestart = true;
    queue->Freeze(); // an answer to an earlier call would bring the old id back
}
