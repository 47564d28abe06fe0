/*
 * Reads the letters once at construction and answers an inbox request by comparing ids, which are
 * delivery times in ticks, with the last one the player saw. For gathers the dated letters first,
 * since whether the welcome letter comes along depends on them. A failed read is logged and leaves
 * the list empty.
 */
#include "server/game/Letters.h"

#include "base/Json.h"
#include "base/Log.h"

#include <fstream>

namespace server {

using namespace ServerShared::Messaging;

Letters::Letters(const std::filesystem::path& tables) {
    std::ifstream file(tables / "server/Letters.json");
    std::string text{std::istreambuf_iterator<char>(file), {}};
    try {
        _letters = Json::Read<List<Ref<LocalizedMessage>>>(text);
        for (const Ref<LocalizedMessage>& letter : _letters) letter->Id = letter->DeliveryDate.Ticks();
    } catch (const Error& error) {
        Log::Error("No letters: {}", error.what());
    }
}

List<Ref<S::ServerMessage>> Letters::For(const S::GetServerMessagesInbox& seen,
                                         const std::function<bool(int64_t)>& covers) const {
    List<Ref<S::ServerMessage>> messages;
    int64_t now = DateTime::UtcNow().Ticks(), welcomeId = seen.StateBirthday + 1;
    // True while the welcome letter itself is unseen: with a birthday of 500 its id is 501, so a
    // last seen id of 500 still lets it through and 501 does not.
    bool isNew = seen.StateBirthday > 0 && welcomeId > seen.LastSeenBroadcastSerialId && covers(welcomeId);
    for (const Ref<LocalizedMessage>& letter : _letters) {
        if (letter->WelcomeMessage || letter->Id <= seen.LastSeenBroadcastSerialId || letter->Id > now) continue;
        messages.Add(LocalizedMessageHelper::ToServerMessage(letter));
    }
    if (messages.IsEmpty() && !isNew) return messages;
    for (const Ref<LocalizedMessage>& letter : _letters) {
        if (!letter->WelcomeMessage || seen.StateBirthday <= 0 || !covers(welcomeId)) continue;
        // A copy, because the id and date set below belong to one player while _letters serves
        // them all.
        Ref<LocalizedMessage> welcome = New<LocalizedMessage>(*letter);
        welcome->Id = welcomeId;
        // Keeps the date from lying in the future when the player's birthday is ahead of the
        // server's clock.
        welcome->DeliveryDate = DateTime(std::min(welcomeId, now), DateTime::Zone::Utc);
        messages.Add(LocalizedMessageHelper::ToServerMessage(welcome));
    }
    return messages;
}

} // namespace server
