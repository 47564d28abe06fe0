// The two control axes of a vessel, and who drives them: the local player's controls, the bot logic (also as the
// player's autopilot), or the owner's stream. `PlayerMovement` turns them into forces.
#pragma once

#include "game/net/rooms/NetworkView.h"
#include "game/net/rooms/RegistredPunBehaviour.h"

class BotBehaviour;
class PlayerController;
class PlayerMovement;
class UIPlayerControls;
namespace engine {
struct Hit;
}

class PlayerInput : public RegistredPunBehaviour, public IObserved {
public:
    Ref<UIPlayerControls> PlayerUi; // of the local player only

    const Ref<PlayerController>& Player() const;
    void Init(); // once the participant knows whether it is the local one

    float GetMovementStrafe() const { return _movementStrafe; } // -1 left to 1 right
    float GetMovementUp() const { return _movementUp; }         // -1 dive to 1 rise
    // Whether the hull gets to a grid node's position in a straight line; otherwise `hit` says what is in the way.
    bool CanReachNode(Vec3 nodePosition, engine::Hit& hit) const;

    void OnBotChangeMovementStrafe(float value) { _movementStrafe = value; }
    void OnBotChangeMovementUp(float value) { _movementUp = value; }

    void WriteState(rooms::StreamWriter& state) override;
    void ReadState(rooms::StreamReader& state) override;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ReadLocalInput();

    float _movementStrafe = 0, _movementUp = 0;
    mutable Ref<PlayerController> _player;
    Ref<PlayerMovement> _playerMovement;
    Ref<BotBehaviour> _botBehaviour;
};
