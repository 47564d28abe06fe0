// What the way into a battle needs of the friends' service. Its client puts an `IBattleFriends` into the container;
// without one everybody plays alone.
#pragma once

#include "base/Event.h"
#include "base/Guid.h"
#include "base/List.h"
#include "base/Ref.h"
#include "game/core/RoundType.h"
#include "game/core/RuzivevedoAddressables.h"

#include <functional>
#include <optional>

// Friends who go into one battle together.
class IBattleParty : public Referable {
public:
    virtual bool ImHost() const = 0;
    virtual std::vector<Levels> LoadedLevels() const = 0; // one mask for each entry of the party's list
    virtual String GameSpecificData() const = 0;
    virtual String GetPhotonRoomId() const = 0; // the room that the host has made; null until then
    virtual void SetPhotonRoomId(const String& room) = 0;
    virtual void Leave(std::function<void()> done) = 0; // told whatever the server answers
};

class IBattleFriends : public Referable {
public:
    virtual Ref<IBattleParty> ActiveRoom() const = 0;          // none outside a party
    virtual std::optional<GameTypeMode> PartyMode() const = 0; // none there too, and while not connected
    Event<> OnPartyChanged;                                    // made or joined
    virtual void SetInBattle(bool inBattle) = 0;               // the status that friends see

    virtual bool Enabled() const = 0;
    virtual bool Initialized() const = 0;
    Event<bool> OnInitialized; // whether it succeeded
    // Answers with the short ids of those players who are no friends yet.
    virtual void FindStrangers(const List<Guid>& players, std::function<void(const List<uint32_t>&)> found) = 0;
};
