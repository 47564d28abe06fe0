/*
 * Turns a definition's id and a time into a localised entry at the device's service, with the
 * definition's id as its text. That text is the thread through the rest: replacing an exclusive
 * notification, ranking in the filter and reporting to analytics all find the definition by it.
 * Init must run first to hook up the filter and the events. The filter works on the very list it
 * is given, removing what is not to be shown.
 */
#include "game/notifications/PushNotificationsTracker.h"

#include "game/analytics/GameStatistics.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/tables/Definitions.h"

using engine::Notifications;

COMPONENT(PushNotificationsTracker)

void PushNotificationsTracker::OnCreated() {
    if (!_instance) {
        _instance = this;
        return;
    }
    // A duplicate takes its whole object with it; `_instance` stays with the first.
    Log::Error("PushNotificationsTracker created more than one time");
    SetEnabled(false);
    Owner().Destroy();
}

void PushNotificationsTracker::Init() {
    Notifications& service = Notifications::Instance();
    service.AutoBadging = true;
    service.Filter = Bound(this, [this](const Entries& pending) { FilterNotifications(pending); });
    // Unsubscribing first lets Init run again without reporting each delivery or opening twice.
    service.Delivered.Unsubscribe(this);
    service.Delivered.Subscribe(this, &PushNotificationsTracker::OnDelivered);
    service.Opened.Unsubscribe(this);
    service.Opened.Subscribe(this, &PushNotificationsTracker::OnOpened);
    service.AddChannel({.Id = "channel_a", .Name = "Channel A", .Description = "DefaultGameChannel"});
    Log::Info("PushNotificationsTracker started {}", _sharedTime->Now().ToString());
}

// ---- scheduling

void PushNotificationsTracker::ScheduleNotification(const String& defId, int64_t delaySeconds) {
    ScheduleNotification(defId, Now().AddTicks(delaySeconds * TimeSpan::TicksPerSecond));
}

void PushNotificationsTracker::ScheduleNotification(const String& defId, DateTime deliveryTime) {
    Ref<PushNotificationDef> def = GetNotificationDef(defId);
    if (!def) return;
    // The waiting one is cancelled before the new time is checked, so a call with a passed time
    // still removes it.
    if (def->IsExclusive) {
        Entry before =
            Notifications::Instance().Pending().Find([&](const Entry& one) { return one->Note.Text == defId; });
        if (before && before->Note.Id) Notifications::Instance().Cancel(*before->Note.Id);
    }
    ScheduleNotification(GetNotificationId(deliveryTime, _defs->PushNotificationDefsList.IndexOf(def)),
                         _localization->Get(def->Caption), _localization->Get(def->Description), deliveryTime, defId);
}

void PushNotificationsTracker::ScheduleNotification(int id, const String& title, const String& body,
                                                    DateTime deliveryTime, const String& intentData) {
    if (deliveryTime <= Now()) return;
    Entry entry = Notifications::Instance().Schedule({.Id = id,
                                                      .Title = title,
                                                      .Body = body,
                                                      .Time = deliveryTime,
                                                      .SmallIcon = "small_1",
                                                      .LargeIcon = "large_1",
                                                      .Text = intentData});
    entry->Reschedule = true;
}

int PushNotificationsTracker::GetNotificationId(DateTime deliveryTime, int defIndex) {
    if (defIndex > 99) Log::Error("NotificationDefIndex out of limit to 99!");
    // Day 32 at 10:30 gives 46080 + 630 - 1500 = 45210, and with row 7 the id 4521007. The same
    // row in the same minute gives the same id. Day 1 at midnight gives -60, hence -6007.
    int minute = deliveryTime.DayOfYear() * 1440 + deliveryTime.Hour() * 60 + deliveryTime.Minute() - 1500;
    return std::stoi(fmt::format("{}{:02}", minute, defIndex));
}

Ref<PushNotificationDef> PushNotificationsTracker::GetNotificationDef(int notificationId) const {
    // The remainder keeps the sign of a negative id: -6007 gives -7, which still means row 7.
    int index = std::abs(notificationId % 100);
    return index < _defs->PushNotificationDefsList.Count() ? _defs->PushNotificationDefsList[index] : nullptr;
}

Ref<PushNotificationDef> PushNotificationsTracker::GetNotificationDef(const String& defId) const {
    Ref<PushNotificationDef> def = defId.IsNull() ? nullptr : _defs->PushNotificationDefsDict.GetOr(defId, nullptr);
    if (!def) Log::Error("Can't find NotificationDef id: {}", defId);
    return def;
}

// ---- the filter

// The higher, the sooner it is dropped.
int64_t PushNotificationsTracker::Rank(const Entry& entry) const {
    // Entries without an id go first, then those whose definition is unknown, then the known ones
    // by their priority.
    if (!entry->Note.Id) return INT64_MAX;
    Ref<PushNotificationDef> def = GetNotificationDef(entry->Note.Text);
    return def ? def->Priority : INT64_MAX - 1;
}

static DateTime DueTime(const PushNotificationsTracker::Entry& entry) {
    // An entry without a time counts as the latest possible and sorts to the end.
    return entry->Note.Time.value_or(DateTime(DateTime::MaxTicks));
}

void PushNotificationsTracker::FilterNotifications(const Entries& pending) const {
    // Both filters need this order. The three-hour gap is applied first, so the daily limit counts
    // only what survived it.
    std::ranges::stable_sort(pending, {}, &DueTime);
    FilterMaxOneInDeltaTime(pending, TimeSpan(3, 0, 0));
    FilterMaxInDeltaTime(pending, 3, TimeSpan(24, 0, 0));
}

void PushNotificationsTracker::FilterMaxOneInDeltaTime(const Entries& pending, TimeSpan gap) const {
    // Runs from the latest back. Whichever of the two is removed, the other ends up at i - 1 and
    // is compared next with the one before it. At equal rank the earlier goes; a gap of exactly
    // three hours keeps both.
    for (int i = pending.Count() - 1; i > 0; i--)
        if (DueTime(pending[i]) - DueTime(pending[i - 1]) < gap)
            pending.Remove(GetMinPriorityNotification(pending[i], pending[i - 1]));
}

void PushNotificationsTracker::FilterMaxInDeltaTime(const Entries& pending, int most, TimeSpan window) const {
    Map<int64_t, Entries> windows; // each ends with its last tick; what lies before the first belongs to it
    for (const Entry& entry : pending) {
        // An entry due exactly 24 hours after `_foregroundTime` falls into window 0, one due a
        // tick later into window 1.
        int64_t number = std::max<int64_t>(0, (DueTime(entry) - _foregroundTime).Ticks - 1) / window.Ticks;
        if (!windows.Has(number)) windows.Set(number, Entries());
        windows.At(number).Add(entry);
    }
    for (const auto& [number, entries] : windows) {
        if (entries.Count() <= most) continue;
        // Highest rank first, and the earlier first among equals. Of five entries with a limit of
        // three, the first two are removed.
        std::ranges::stable_sort(entries, std::greater(), [this](const Entry& entry) { return Rank(entry); });
        for (int i = 0; i < entries.Count() - most; i++) pending.Remove(entries[i]);
    }
}

// ---- analytics

void PushNotificationsTracker::OnDelivered(const Entry& entry) {
    if (auto def = GetNotificationDef(entry->Note.Text)) Keldrath::GameStatistics::OnPushSend(def->Id);
}

void PushNotificationsTracker::OnOpened(const String& intentData) {
    if (auto def = GetNotificationDef(intentData)) Keldrath::GameStatistics::OnPushReturn(def->Id);
    // The filter's days start over here, even if the definition was not found.
    _foregroundTime = Now();
}
