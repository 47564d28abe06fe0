// The game server's two calls that bind an account to a player. Each answers exactly once: with the reply, or after ten
// seconds with `Timeout`, as also when the server refuses the call.
#pragma once

#include "sharedlogic/layouts/ServerRecords.h"

#include <functional>

class ServerSynch {
public:
    enum class ResultState { Responded, Timeout };
    template <class T> struct Result {
        ResultState state = ResultState::Timeout;
        Ref<S::Response> response; // these two only when `Responded`
        Ref<T> responseData;
    };
    template <class T> using Handler = std::function<void(const Result<T>&)>;

    static void SetSocialId(const String& socialId, bool forced, Handler<S::SetFacebookIdResponse> handler);
    static void GetProfileBySocialId(const String& socialId, Handler<S::GetProfileByFacebookIdResponse> handler);

    // The next start of the game is that player's. This run saves and sends nothing any more.
    static void ChangeCurrentPlayerId(const Guid& playerId);

private:
    template <class T>
    static void SendRequest(const String& method, const S::Request& request, Handler<T> handler, float timeout = 10);
};
