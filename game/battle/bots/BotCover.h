// Takes a badly hit bot out of the line of fire: it makes for the nearest place with rock between it and its enemy,
// which spoils the torpedoes under way, and lies in wait there for a while. It fires all the time, and fights on once
// it has been found.
#pragma once

#include "base/Ref.h"

class PlayerController;
class ShipBase;
struct Node;

class BotCover {
public:
    // Nothing happens when there is no cover near, or when the bot has taken some not long ago.
    void Seek(const PlayerController& bot, const Ref<ShipBase>& threat);
    void Update(const PlayerController& bot); // whenever the bot steers
    void Leave();

    Node* Cell() const { return _cell; } // none while it seeks no cover
    bool Hides() const { return _hides; }

private:
    Node* _cell = nullptr;
    Ref<ShipBase> _threat;
    bool _hides = false;
    float _leaveAt = 0, _notBefore = 0; // game time
};
