// Base of the services that lie outside of the game: store, adverts, sign-in and the like. Each is an interface, and
// `T::Instance()` is the one in use: the local implementation, which behaves like the real thing on a good day, unless
// somebody brought another with `Use`. All answers come on the main thread, before OnFrame of a later frame.
#pragma once

#include "base/Event.h"
#include "base/Map.h"

namespace engine {

class Object;

template <class T> class Seam : public Referable {
public:
    virtual ~Seam() = default;
    static T& Instance() {
        if (!_instance) _instance = T::MakeLocal();
        return *_instance;
    }
    static void Use(Ref<T> service) { _instance = std::move(service); } // none: a new local one

private:
    static inline Ref<T> _instance;
};

// What went to the analytics services.
struct SentEvent {
    String Service, Name;
    Map<String, String> Values;
};

// What the local services have in common.
class Local {
public:
    // The next call of that service that has an answer fails for this reason. `Services` lists the names.
    static void Fail(std::string_view service, const String& reason);
    static const std::vector<String>& Services();
    static const std::vector<SentEvent>& Sent(); // the last thousand

    // For the services themselves: takes the reason that `Fail` left, null when there is none.
    static String TakeFailure(std::string_view service);
    static void Send(SentEvent event);
    static void TranslateTexts(Object& window);
};

} // namespace engine
