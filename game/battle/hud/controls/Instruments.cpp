/*
 * Each gauge asks for the local player every frame and leaves its picture as it was when there is
 * none or it has no vessel. Depth and bottom are given as world heights, so their sliders need the
 * same range to be comparable; descent and turn are given as fractions.
 */
#include "game/battle/hud/controls/Instruments.h"

#include "engine/maths/Maths.h"
#include "engine/physics/Physics.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

COMPONENT(SliderInstrument)
COMPONENT(UiDepthSlider, BASE(SliderInstrument))
COMPONENT(UiBottomSlider, BASE(SliderInstrument), FIELD(_layerMask))
COMPONENT(UiDescendSlider, BASE(SliderInstrument), FIELD(_relativeSlider))
COMPONENT(UiTorqueSlider, FIELD(_centerMark), FIELD(_minAngle), FIELD(_maxAngle), FIELD(_image), FIELD(_left))

// The local player, while it has a vessel.
static PlayerController* PlayerAfloat() {
    PlayerController* player = PlayerController::GlobalPlayer.TryGet();
    return player && player->Ship() ? player : nullptr;
}

void SliderInstrument::OnCreated() { _slider = Find<engine::Slider>(); }

void UiDepthSlider::OnFrame() {
    if (PlayerController* player = PlayerAfloat()) _slider->SetValue(player->Ship()->Place().Position().y);
}

void UiBottomSlider::OnFrame() {
    using engine::Physics;
    PlayerController* player = PlayerAfloat();
    if (!player) return;
    Vec3 from = player->Ship()->Place().Position();
    // Triggers are ignored, so the ray straight down stops only at solid colliders in the chosen
    // layers.
    if (auto ground = Physics::Ray(from, -Vec3::Up(), Physics::Far, _layerMask, engine::Triggers::Ignore))
        _slider->SetValue(ground->point.y);
}

void UiDescendSlider::OnFrame() {
    PlayerController* player = PlayerAfloat();
    if (!player) return;
    float mark = _relativeSlider->Normalized(), speed = player->Movement()->GetNormalizedDescendSpeed();
    // The speed takes up that share of the room left on its side of the mark. With the mark at
    // 0.4, a speed of 0.5 gives 0.4 + 0.5 * 0.6 = 0.7, and -0.5 gives 0.4 - 0.5 * 0.4 = 0.2.
    _slider->SetNormalized(mark + speed * (speed > 0 ? 1 - mark : mark));
}

void UiTorqueSlider::OnFrame() {
    PlayerController* player = PlayerAfloat();
    if (!player) return;
    float turn = player->Movement()->GetNormalizedTorqueSpeed();
    // Turns from -1 to 1 are mapped to 0 to 1 first, so no turn puts the mark midway between the
    // two angles.
    if (_centerMark) _centerMark->SetLocalEuler({0, 0, engine::Lerp(_minAngle, _maxAngle, (turn + 1) / 2)});
    _image->SetFill(_left ? -turn : turn);
}
