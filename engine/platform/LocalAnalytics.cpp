#include "engine/platform/Analytics.h"

#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"

namespace engine {

namespace {

// What every one of these services does with a call.
class Recorder {
public:
    explicit Recorder(const char* service) : _service(service) {}
    bool on = false, withValues = false;

    void Record(const String& name, const Map<String, String>& values) {
        if (!on) return;
        if (String reason = Local::TakeFailure(_service); !reason.IsNull())
            return ::Log::Warning("{} did not take {}: {}", _service, name, reason);
        ::Log::Info("{}: {}{}", _service, name, withValues ? Text(values) : String(""));
        Local::Send({_service, name, values.IsNull() ? Map<String, String>() : values.Copy()});
    }

private:
    static String Text(const Map<String, String>& values) {
        std::string text;
        if (!values.IsNull())
            for (auto& [key, value] : values) {
                bool secret = key == "RECEIPT" || key == "SIGNATURE" || key == "TOKEN";
                text += fmt::format("\n{}: {}", key, secret ? "…" : value.View());
            }
        return text;
    }

    String _service;
};

class LocalEventSink : public EventSink {
public:
    void Start(const List<String>& keys) override {
        _recorder.on = keys.Any([](const String& key) { return !key.IsNullOrEmpty(); });
    }
    void SetUser(const String& id) override { _recorder.Record("User", {{"id", id}}); }
    void SetDebugLog(bool on) override { _recorder.withValues = on; }
    void Log(const String& name, const Map<String, String>& values) override { _recorder.Record(name, values); }
    void Payment(const String& productName, const String& productId, int quantity, double price, const String& currency,
                 const String& transactionId) override {
        _recorder.Record("Payment", {{"productName", productName},
                                     {"productId", productId},
                                     {"quantity", Format("{}", quantity)},
                                     {"price", Format("{}", price)},
                                     {"currency", currency},
                                     {"transactionId", transactionId}});
    }

private:
    Recorder _recorder{"EventSink"};
};

// Takes the frame rate over half a minute, and every few seconds looks whether it is too low.
class RateMonitor {
public:
    float average = 0, longest = 0;
    int criticalCount = 0;

    void Start(float now) { _averageFrom = _checkFrom = now; }
    void CountFrame(float now) {
        _frames++;
        _checkFrames++;
        if (float passed = now - _averageFrom; passed >= AverageSeconds) {
            longest = std::max(longest, passed);
            average = static_cast<float>(_frames) / passed;
            _frames = 0;
            _averageFrom = now;
        }
        if (float passed = now - _checkFrom; passed >= CheckSeconds) {
            if (static_cast<float>(_checkFrames) / passed <= CriticalRate) criticalCount++;
            _checkFrames = 0;
            _checkFrom = now;
        }
    }

private:
    static constexpr float AverageSeconds = 30, CheckSeconds = 10, CriticalRate = 20;
    int _frames = 0, _checkFrames = 0;
    float _averageFrom = 0, _checkFrom = 0;
};
RateMonitor* runningMonitor = nullptr;

class LocalEconomySink : public EconomySink {
public:
    ~LocalEconomySink() override {
        if (runningMonitor == &_monitor) runningMonitor = nullptr;
    }
    void Start() override {
        _recorder.on = true;
        _monitor.Start(Time::Real);
        runningMonitor = &_monitor;
    }
    void Resource(ResourceFlow flow, const String& currency, float amount, const String& itemType,
                  const String& itemId) override {
        _recorder.Record("Resource", {{"flow", EnumText(flow)},
                                      {"currency", currency},
                                      {"amount", Format("{}", amount)},
                                      {"itemType", itemType},
                                      {"itemId", itemId}});
    }
    void Business(const String& currency, int amount, const String& itemType, const String& itemId,
                  const String& cartType, const String&,
                  const String&) override { // receipt and signature are the real service's to check
        _recorder.Record("Business", {{"currency", currency},
                                      {"amount", Format("{}", amount)},
                                      {"itemType", itemType},
                                      {"itemId", itemId},
                                      {"cartType", cartType}});
    }
    void SetDimension(int number, const String& value) override {
        _recorder.Record(Format("Dimension{}", number), {{"value", value}});
    }
    float AverageRate() const override { return _monitor.average; }
    int CriticalCount() const override { return _monitor.criticalCount; }
    float LongestInterval() const override { return _monitor.longest; }

private:
    Recorder _recorder{"EconomySink"};
    RateMonitor _monitor;
};

class LocalAttribution : public Attribution {
public:
    void Start(const String& key) override { _recorder.on = !key.IsNullOrEmpty(); }
    void Log(const String& name, const Map<String, String>& values) override { _recorder.Record(name, values); }

private:
    Recorder _recorder{"Attribution"};
};

void CountFrameForEconomy() {
    if (runningMonitor) runningMonitor->CountFrame(Time::Real);
}
const Frame::Hook countFrame(Step::AfterFrame, &CountFrameForEconomy);

const AppPart analyticsPart(
    "Analytics", [] {},
    [] {
        EventSink::Use(nullptr);
        EconomySink::Use(nullptr);
        Attribution::Use(nullptr);
    },
    -5);

} // namespace

Ref<EventSink> EventSink::MakeLocal() { return New<LocalEventSink>(); }
Ref<EconomySink> EconomySink::MakeLocal() { return New<LocalEconomySink>(); }
Ref<Attribution> Attribution::MakeLocal() { return New<LocalAttribution>(); }

} // namespace engine
