// Methods that other clients may call through an object's network view. They are listed in the component's description,
// and nothing else can be called:
//
//     COMPONENT(PlayerController, REMOTE(SetHp), REMOTE(OpenFire))
#pragma once

#include "engine/core/Class.h"
#include "rooms/Value.h"

#include <tuple>

namespace net {

struct RemoteCode {
    // False when the arguments are not those of the method.
    bool (*call)(engine::Component* component, const void* method, const List<rooms::Value>& args);
    const void* method;
};

inline constexpr char RemoteKind[] = "REMOTE";

template <class Method> struct RemoteSignature;
template <class C, class... Taken> struct RemoteSignature<void (C::*)(Taken...)> {
    template <class Component>
    static bool Call(engine::Component* component, const void* method, const List<rooms::Value>& args) {
        if (args.Count() != static_cast<int>(sizeof...(Taken))) return false;
        std::tuple<std::remove_cvref_t<Taken>...> values;
        bool fits = [&]<size_t... I>(std::index_sequence<I...>) {
            return (args[static_cast<int64_t>(I)].To(std::get<I>(values)) && ...);
        }
        (std::index_sequence_for<Taken...>());
        if (!fits) return false;
        auto* target = static_cast<C*>(static_cast<Component*>(component));
        std::apply([&](auto&... value) { (target->**static_cast<void (C::*const*)(Taken...)>(method))(value...); },
                   values);
        return true;
    }
};

template <class Self, auto Method> struct RemoteRow {
    static constexpr auto Kept = Method;
    static constexpr RemoteCode Code{&RemoteSignature<decltype(Method)>::template Call<Self>, &Kept};
    static constexpr engine::Row Value{RemoteKind, &Code, 0};
};

} // namespace net

#define REMOTE(method) ::net::RemoteRow<Self, &Self::method>
