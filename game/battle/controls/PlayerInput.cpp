/*
 * Fills the strafe and up axes of a vessel from one of three sources: the local player's controls,
 * the bot's events or the network stream. `Init` sets `PlayerUi` for the local player alone, and
 * `OnFrame` uses it to tell that vessel from the others. `WriteState` and `ReadState` carry both
 * axes in the same order.
 */
#include "game/battle/controls/PlayerInput.h"

#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/hud/controls/UIPlayerControlsPreset.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/EventManager.h"
#include "game/core/switches/UiBotController.h"

void PlayerInput::OnCreated() {
    _playerMovement = Find<PlayerMovement>();
    _botBehaviour = Find<BotBehaviour>();
    _botBehaviour->MovementStrafeChanged.Subscribe(this, &PlayerInput::OnBotChangeMovementStrafe);
    _botBehaviour->MovementUpChanged.Subscribe(this, &PlayerInput::OnBotChangeMovementUp);
}

const Ref<PlayerController>& PlayerInput::Player() const {
    // Looked up at first use, so it also works for a call that comes before `Init`.
    if (!_player) _player = Find<PlayerController>();
    return _player;
}

void PlayerInput::Init() {
    if (Player()->IsGlobalPlayer())
        PlayerUi = UIPanelsBehaviour::Instance->GetPanel("Player")->panelGameObject->Find<UIPlayerControls>();
    // The cast keeps the remainder from being negative: with four groups, an id of -1 falls into
    // group 3.
    _botBehaviour->PathUpdateGroupId = static_cast<uint32_t>(Id()) % BotBehaviour::UpdateGroups;
}

void PlayerInput::OnFrame() {
    // The local player's vessel can be steered by the bot too. A vessel that is neither local nor
    // this client's bot takes no branch below and keeps the axes it received.
    bool handedOver = PlayerUi && (UiBotController::EnableAiControlForPlayer || PlayerUi->IsAutopilotActive());
    if (PlayerUi && !handedOver)
        ReadLocalInput();
    else if ((handedOver || Player()->IsMyBot()) && !Player()->IsDead())
        _botBehaviour->PerformMovement();
}

void PlayerInput::ReadLocalInput() {
    static const String throttleMoved = "ChangeSpeedTrigger", steered = "SubmarineRotated";
    // Both keys pressed in one frame cancel out.
    int steps = engine::Input::Pressed("Faster") - engine::Input::Pressed("Slower");
    if (steps != 0 && !(PlayerUi->ActivePreset && PlayerUi->ActivePreset->IsEngineHidden())) {
        // Taken before the change, because the sound is only for a step that really reaches
        // another transmission index; the event is sent either way.
        int before = _playerMovement->GetCurrentTransmissionIndex();
        _playerMovement->AddThrusterValue(static_cast<float>(steps) * PlayerMovement::ThrottleStep);
        EventManager::TriggerEvent(throttleMoved);
        if (!Player()->IsDead() && _playerMovement->GetCurrentTransmissionIndex() != before)
            engine::Sound::Play("weapon_change");
    }
    _movementStrafe = PlayerUi->GetHorizontalAxis();
    _movementUp = PlayerUi->GetVerticalAxis();
    if (_movementStrafe != 0 || _movementUp != 0) EventManager::TriggerEvent(steered);
}

bool PlayerInput::CanReachNode(Vec3 nodePosition, engine::Hit& hit) const {
    Vec3 from = Place().Position();
    // Half the diagonal encloses the box however it is turned: 2 x 3 x 6 has a diagonal of 7, so
    // the radius is 3.5. A gap that the vessel fits only lengthwise therefore counts as blocked.
    float radius = Find<engine::BoxCollider>()->Size().Length() / 2;
    std::optional<engine::Hit> found =
        engine::Physics::Sphere(from, radius, nodePosition - from, Distance(from, nodePosition),
                                engine::Layers::Everything, engine::Triggers::Ignore);
    // Written only when something is in the way; on success the caller's `hit` is untouched.
    if (found) hit = *found;
    return !found;
}

void PlayerInput::WriteState(rooms::StreamWriter& state) {
    state.Write(_movementStrafe);
    state.Write(_movementUp);
}

void PlayerInput::ReadState(rooms::StreamReader& state) {
    // Whatever arrives is held to the range of an axis: 3 becomes 1.
    _movementStrafe = std::clamp(state.Read<float>(), -1.f, 1.f);
    _movementUp = std::clamp(state.Read<float>(), -1.f, 1.f);
}

COMPONENT(PlayerInput)
