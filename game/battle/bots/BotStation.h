// Keeps a fight moving. Whoever has shot from one spot for a while, is badly hit there or lies beside a mate takes
// another station: somewhere around the enemy, in sight of it and in range, away from mates. It fires on its way there.
#pragma once

#include "base/Ref.h"

class PlayerController;
class ShipBase;
struct Node;

class BotStation {
public:
    // Whenever the vessel steers; `holds`: it lies still to fight.
    void Update(const PlayerController& vessel, const Ref<ShipBase>& target, bool holds);
    void Leave();

    Node* Cell() const { return _cell; } // where it is going; none while it may stay where it is

private:
    bool IsSpent(const PlayerController& vessel) const;

    Node* _cell = nullptr;
    bool _holds = false;
    float _holdUntil = 0, _arriveBy = 0, _searchAgainAt = 0; // game time
    float _hull = 1;                                         // its share when it came to lie there
};
