// Services that hear what players do. Locally everything is kept in memory (`Local::Sent()`) and its name logged. An
// empty key leaves a service off: its calls do nothing.
#pragma once

#include "base/Enum.h"
#include "engine/platform/Seam.h"

namespace engine {

class EventSink : public Seam<EventSink> {
public:
    static Ref<EventSink> MakeLocal();
    virtual void Start(const List<String>& keys) = 0; // one for each platform; one that is set is enough
    virtual void SetUser(const String& id) = 0;
    virtual void SetDebugLog(bool on) = 0; // logs the values too
    virtual void Log(const String& name, const Map<String, String>& values = nullptr) = 0;
    virtual void Payment(const String& productName, const String& productId, int quantity, double price,
                         const String& currency, const String& transactionId) = 0;
};

ENUM_HERE(ResourceFlow, Source, Sink)

class EconomySink : public Seam<EconomySink> {
public:
    static Ref<EconomySink> MakeLocal();
    virtual void Start() = 0;
    virtual void Resource(ResourceFlow flow, const String& currency, float amount, const String& itemType,
                          const String& itemId) = 0;
    virtual void Business(const String& currency, int amount, const String& itemType, const String& itemId,
                          const String& cartType, const String& receipt,
                          const String& signature) = 0;             // amount in cents
    virtual void SetDimension(int number, const String& value) = 0; // 1 or 2
    // How smoothly the game runs, since `Start`.
    virtual float AverageRate() const = 0;     // frames a second, over the last half minute
    virtual int CriticalCount() const = 0;     // how often it was too low
    virtual float LongestInterval() const = 0; // seconds that an average was taken over
};

class Attribution : public Seam<Attribution> {
public:
    static Ref<Attribution> MakeLocal();
    virtual void Start(const String& key) = 0;
    virtual void Log(const String& name, const Map<String, String>& values = nullptr) = 0;
};

} // namespace engine
