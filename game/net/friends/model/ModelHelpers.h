// What the objects of the friend list and the lobby share. Each of them listens to the client from its making until it
// is closed, and refers to it weakly, since the client owns them.
#pragma once

#include "base/Log.h"
#include "game/net/friends/IFriendsClientPrivate.h"

namespace FriendsClient {

// Subscribes, and keeps the listener alive while it is told: its own news often make its owner drop it.
template <class Listener, class Method, class... Args>
void Listen(const Event<Args...>& event, Listener* listener, Method method) {
    event.Subscribe(listener, [listener, method](Args... args) { (Ref<Listener>(listener).Get()->*method)(args...); });
}

// Calls a callback, if there is one.
template <class... Args> void Tell(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args) {
    if (callback) callback(args...);
}

// The same where its failure must not disturb the caller.
template <class... Args>
void TellSafely(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args) {
    try {
        Tell(callback, args...);
    } catch (const std::exception& error) {
        Log::Error("User callback failed. {}", error.what());
    }
}

// The server may leave any list out.
template <class T> List<T> OrEmpty(const List<T>& list) { return list ? list : List<T>(); }

template <class T, class Test> int CloseAndRemove(const List<Ref<T>>& list, Test test) {
    for (const Ref<T>& one : list)
        if (test(one)) one->Close();
    return list.RemoveAll(test);
}

// A test for whatever has a `FriendInfo`.
inline auto IsPlayer(QuvId id) {
    return [id](const auto& one) { return one->FriendInfo()->Id == id; };
}

// False when the change is another player's.
inline bool TakeStatus(FriendBase& player, const FriendStatusChangedMessage& change) {
    if (change.From != player.Id) return false;
    player.Status = change.StatusCode;
    player.LastStatus = change.Time;
    return true;
}

} // namespace FriendsClient
