// Keeps a fight moving. Whoever has shot from one spot for a while, is badly hit there or lies beside a mate takes
// another station: somewhere around the enemy, in sight of it and in range, away from mates. It fires on its way there.
// In a capture zone only mates that lie side by side part, and they stay inside.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

class PlayerController;
class ShipBase;
struct Node;

class BotStation {
public:
    // Whenever the vessel steers; `holds`: it lies still to fight.
    void Update(const PlayerController& vessel, const Ref<ShipBase>& target, bool holds);
    void Leave();                      // something else goes first, and afterwards a new stay begins
    void Refuse() { _cell = nullptr; } // no way leads there: it will look for another

    Node* Cell() const { return _cell; } // where it is going; none while it may stay where it is

private:
    bool IsSpent(const PlayerController& vessel) const;

    Node* _cell = nullptr;
    Vec3 _berth;                                             // where it last came to; a pause in the fight is no way
    float _stayUntil = 0, _setOffAt = 0, _searchAgainAt = 0; // game time
    float _hull = 1;                                         // its share when it came there
};
