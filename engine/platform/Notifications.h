// Notes that the device shows later, while the game is away, to call the player back. Whenever the game goes to the
// background, the service drops those that are due, lets `Filter` thin out the rest and hands them to the device. When
// it comes back, the service withdraws them all, and keeps those flagged `Reschedule` for the next time.
#pragma once

#include "base/DateTime.h"
#include "engine/platform/Seam.h"

#include <optional>

namespace engine {

struct NotificationChannel {
    String Id, Name, Description;
    bool PopsUp = true, ShowsBadge = true, Vibrates = true, Lights = false, HighPriority = false, OnLockScreen = true;
};

struct Notification {
    std::optional<int> Id;
    String Title = "", Body = "";
    std::optional<DateTime> Time; // the device's local time
    String SmallIcon = "", LargeIcon = "";
    String Text = ""; // comes back when the player opens it
    int Badge = 0;    // the number on the game's icon once it is shown
};

struct PendingNotification {
    Notification Note;
    bool Reschedule = false;
};

class Notifications : public Seam<Notifications> {
public:
    using Entries = List<Ref<PendingNotification>>;
    static Ref<Notifications> MakeLocal();

    virtual void AddChannel(const NotificationChannel& channel) = 0;
    virtual Ref<PendingNotification> Schedule(const Notification& note) = 0;
    virtual void Cancel(int id) = 0;
    virtual const Entries& Pending() const = 0;
    std::function<void(const Entries&)> Filter; // may remove and reorder
    bool AutoBadging = false;                   // numbers the badges in the order that `Filter` leaves

    Event<Ref<PendingNotification>> Delivered; // while the game runs
    Event<String> Opened;                      // the player came back through this one; its text
};

} // namespace engine
