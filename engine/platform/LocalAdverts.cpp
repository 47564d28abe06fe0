#include "engine/platform/Adverts.h"

#include "base/Log.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/platform/AdvertPanel.h"
#include "engine/templates/Templates.h"

namespace engine {

namespace {

// Shows a panel in place of an advert, and rewards whoever waited.
class LocalAdverts : public Adverts {
public:
    void Start(const String& key) override { _on = !key.IsNullOrEmpty(); }
    void Validate() override { Log::Info(_on ? "Adverts are set up" : "Adverts are off: there is no key"); }
    bool IsReady(AdvertKind kind) const override {
        return _on && !_panel && (kind == AdvertKind::Rewarded || _interstitialLoaded);
    }
    void Load(AdvertKind kind) override {
        if (kind == AdvertKind::Interstitial) MainThread::Post([this] { _interstitialLoaded = _on; }, this);
    }
    void Show(AdvertKind kind, const String& placement) override {
        String reason = IsReady(kind) ? Local::TakeFailure("Adverts") : String("no advert is ready");
        if (kind == AdvertKind::Interstitial) _interstitialLoaded = false;
        if (!reason.IsNull()) return End(kind, [this, kind, reason] { Failed(kind, reason); });
        _panel = Templates::Load("platform/Advert")->Copy()->Find<AdvertPanel>();
        _panel->Owner().KeepAcrossScenes();
        _panel->Begin(kind == AdvertKind::Rewarded);
        _panel->OnEnded.Subscribe(this, [this, kind, placement](bool seen) {
            _panel = nullptr;
            End(kind, [this, kind, placement, seen] {
                if (seen) Rewarded(kind, placement);
            });
        });
    }
    void SetPaused(bool paused) override {
        if (_panel) _panel->Paused = paused;
    }

private:
    void End(AdvertKind kind, std::function<void()> tell) {
        MainThread::Post(std::move(tell), this);
        MainThread::Post([this, kind] { Closed(kind); }, this); // also when a listener before threw
    }

    bool _on = false, _interstitialLoaded = false;
    Ref<AdvertPanel> _panel;
};

const AppPart advertsPart(
    "Adverts", [] {}, [] { Adverts::Use(nullptr); }, -5);

} // namespace

Ref<Adverts> Adverts::MakeLocal() { return New<LocalAdverts>(); }

} // namespace engine
