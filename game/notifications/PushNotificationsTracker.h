// Hands the notifications of the table "PushNotifications" to the device's service, thins them out when the game goes
// to the background, and reports to analytics what became of them. The PushNotificationsDispatcher decides which.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/platform/Notifications.h"
#include "sharedlogic/tables/RewardDefs.h"

class Definitions;
class ILocalization;
class SharedTime;

class PushNotificationsTracker : public engine::Behaviour {
public:
    using Entry = Ref<engine::PendingNotification>;
    using Entries = engine::Notifications::Entries;

    void Init();
    // Times are the device's local ones. Nothing is scheduled for one that has passed.
    void ScheduleNotification(const String& defId, int64_t delaySeconds);
    void ScheduleNotification(const String& defId, DateTime deliveryTime);
    void ScheduleNotification(int id, const String& title, const String& body, DateTime deliveryTime,
                              const String& intentData);
    // Sorts them by time, and leaves one in three hours and three a day. The greatest `Priority` goes first.
    void FilterNotifications(const Entries& pending) const;

    // An id tells the minute of the year and the row of the table.
    static int GetNotificationId(DateTime deliveryTime, int defIndex);
    Ref<PushNotificationDef> GetNotificationDef(int notificationId) const;
    int GetMinPriority(const Entry& a, const Entry& b) const { return Rank(a) > Rank(b) ? 1 : -1; } // 1: a matters less
    Entry GetMinPriorityNotification(const Entry& a, const Entry& b) const { return GetMinPriority(a, b) == 1 ? a : b; }

protected:
    void OnCreated() override;

private:
    static DateTime Now() { return DateTime::UtcNow().ToLocalTime(); }
    Ref<PushNotificationDef> GetNotificationDef(const String& defId) const;
    int64_t Rank(const Entry& entry) const;
    void FilterMaxOneInDeltaTime(const Entries& pending, TimeSpan gap) const;
    void FilterMaxInDeltaTime(const Entries& pending, int most, TimeSpan window) const;
    void OnDelivered(const Entry& entry);
    void OnOpened(const String& intentData);

    static inline Ref<PushNotificationsTracker> _instance;
    Service<SharedTime> _sharedTime;
    Service<Definitions> _defs;
    Service<ILocalization> _localization;
    DateTime _foregroundTime = Now(); // where the days of the filter begin
};
