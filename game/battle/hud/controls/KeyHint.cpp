#include "game/battle/hud/controls/KeyHint.h"

#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(KeyHint, FIELD(_action), FIELD(_negative))

void KeyHint::OnCreated() {
    using namespace engine;
    if (!Device::IsMobile) Find<Text>()->SetText(KeyCaption(Input::KeyOf(_action, _negative)));
}
