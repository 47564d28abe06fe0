// What the tests of the older network clients share.
#pragma once

#include "engine/core/Headless.h"
#include "tests/ExpectError.h"
#include "tests/TcpServer.h"

#include <gtest/gtest.h>
#include <span>

using Wire = std::vector<uint8_t>;

constexpr float Patience = 60; // seconds; only a failing test waits that long
constexpr int RefusingPort = 1;

inline Wire WireOf(std::span<const uint8_t> bytes, size_t most = SIZE_MAX) {
    return {bytes.begin(), bytes.begin() + std::min(most, bytes.size())};
}

inline void PeerSend(int socket, const Wire& bytes) { send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

// Empty when the client closed first.
inline Wire PeerRead(int socket, size_t count) {
    Wire bytes(count);
    return recv(socket, bytes.data(), count, MSG_WAITALL) == ssize_t(count) ? bytes : Wire();
}

inline void PeerAwaitClose(int socket) {
    while (!PeerRead(socket, 1).empty()) {
    }
}

// A component with its settings made before it is created, as a scene does.
template <class T> Ref<T> AddWithSettings(const std::function<void(T&)>& set) {
    Ref<engine::Object> object = engine::Object::Create("Client");
    object->SetActive(false);
    Ref<T> component = object->Add<T>();
    set(*component);
    object->SetActive(true);
    return component;
}
