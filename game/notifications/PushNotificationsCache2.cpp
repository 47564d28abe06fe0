/*
 * Keeps the notifications as a single MessagePack record, which is read and written whole. Both
 * ways catch standard exceptions and log them, so the caller sees a failed read as null and learns
 * of a failed write from the log alone.
 */
#include "game/notifications/PushNotificationsCache2.h"

#include "base/Log.h"
#include "base/MessagePack.h"
#include "engine/platform/Files.h"

namespace Keldrath {

List<Ref<PushNotificationData>> PushNotificationsCache2::GetCache() const {
    try {
        Bytes file = engine::Files::Read(CacheFilePath);
        // Null bytes end quietly; only an exception leaves an entry in the log.
        if (file.IsNull()) return nullptr;
        if (auto cached = MessagePack::Read<Ref<PushNotificationsCached>>(file)) return cached->Notifications;
    } catch (const std::exception& error) {
        Log::Error("Failed to get push notifications cache. {}", error.what());
    }
    return nullptr;
}

void PushNotificationsCache2::StoreCache(const List<Ref<PushNotificationData>>& notifications) const {
    try {
        engine::Files::Write(CacheFilePath, MessagePack::Write(PushNotificationsCached{notifications}).Span());
    } catch (const std::exception& error) {
        Log::Error("Failed to store push notifications cache. {}", error.what());
    }
}

} // namespace Keldrath
