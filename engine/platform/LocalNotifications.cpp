#include "engine/platform/Notifications.h"

#include "base/Log.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"

namespace engine {

// Tells the local notifications when the game comes and goes, and when time passes.
class NotificationWatch : public Behaviour {
public:
    Event<bool> Paused;
    Event<> Frame;

protected:
    void OnPaused(bool paused) override { Paused(paused); }
    void OnFrame() override { Frame(); }
};

COMPONENT(NotificationWatch)

namespace {

// A log line stands for the device's display.
class LocalNotifications : public Notifications {
public:
    LocalNotifications() {
        Ref<Object> object = Object::Create("Notifications");
        object->KeepAcrossScenes();
        _watch = object->Add<NotificationWatch>();
        _watch->Paused.Subscribe(this, [this](bool paused) { paused ? HandOver() : Withdraw(); });
        _watch->Frame.Subscribe(this, [this] { DeliverDue(); });
    }
    ~LocalNotifications() override {
        if (_watch) _watch->Owner().Destroy();
    }

    void AddChannel(const NotificationChannel& channel) override {
        Log::Info("Notification channel \"{}\"", channel.Name);
    }
    Ref<PendingNotification> Schedule(const Notification& note) override {
        auto entry = New<PendingNotification>({.Note = note});
        if (String reason = Local::TakeFailure("Notifications"); !reason.IsNull())
            Log::Warning("Not scheduled: {}", reason);
        else
            _pending.Add(entry);
        return entry;
    }
    void Cancel(int id) override {
        _pending.RemoveAll([id](const Ref<PendingNotification>& entry) { return entry->Note.Id == id; });
    }
    const Entries& Pending() const override { return _pending; }

private:
    static bool IsDue(const Ref<PendingNotification>& entry) {
        return !entry->Note.Time || *entry->Note.Time <= DateTime::UtcNow().ToLocalTime();
    }
    void DeliverDue() {
        if (_away || !_pending.Any(&IsDue)) return;
        for (const Ref<PendingNotification>& entry : _pending.Copy())
            if (IsDue(entry) && _pending.Remove(entry)) {
                Log::Info("Notification: {}", entry->Note.Title);
                Delivered(entry);
            }
    }
    void HandOver() {
        _away = true;
        _pending.RemoveAll(&IsDue);
        if (Filter) Filter(_pending);
        for (int count = 0; const Ref<PendingNotification>& entry : _pending) {
            if (AutoBadging) entry->Note.Badge = ++count;
            Log::Info("Notification at {}: {}", entry->Note.Time->ToString(), entry->Note.Title);
        }
    }
    // There is nothing to press, so whoever comes back after a note was shown counts as having opened it.
    void Withdraw() {
        Ref<PendingNotification> shown = std::exchange(_away, false) ? _pending.Find(&IsDue) : nullptr;
        _pending.RemoveAll([](const Ref<PendingNotification>& entry) { return !entry->Reschedule || IsDue(entry); });
        if (shown) Opened(shown->Note.Text);
    }

    Ref<NotificationWatch> _watch;
    Entries _pending;
    bool _away = false;
};

const AppPart notificationsPart(
    "Notifications", [] {}, [] { Notifications::Use(nullptr); }, -5);

} // namespace

Ref<Notifications> Notifications::MakeLocal() { return New<LocalNotifications>(); }

} // namespace engine
