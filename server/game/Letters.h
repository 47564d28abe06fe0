// The letters of assets/tables/server/Letters.json, which every player gets. Their delivery time is their id.
#pragma once

#include "sharedlogic/layouts/InboxRecords.h"

#include <filesystem>

namespace server {

class Letters {
public:
    explicit Letters(const std::filesystem::path& tables);

    // Those that the player has not seen yet. Whenever there are some the welcome letter comes along, as long as the
    // player's inbox covers it: a list without one takes it away on the device.
    List<Ref<S::ServerMessage>> For(const S::GetServerMessagesInbox& seen,
                                    const std::function<bool(int64_t)>& covers) const;

private:
    List<Ref<ServerShared::Messaging::LocalizedMessage>> _letters;
};

} // namespace server
