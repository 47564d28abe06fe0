// A list of scheduled notifications in a file of the player's folder. The game does not use it at present.
#pragma once

#include "base/Record.h"

RECORD(Keldrath, PushNotificationData, (0, NotificationId, int32_t), (1, DefId, String), (2, Timestamp, int64_t))
RECORD(Keldrath, PushNotificationsCached, (0, Notifications, List<Ref<PushNotificationData>>))

namespace Keldrath {

class PushNotificationsCache2 {
public:
    static constexpr const char* CacheFilePath = "pushnotifications.bin";

    List<Ref<PushNotificationData>> GetCache() const; // null without a file that can be read
    void StoreCache(const List<Ref<PushNotificationData>>& notifications) const;
};

} // namespace Keldrath
