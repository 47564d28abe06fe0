#include "game/battle/hud/controls/KeyHint.h"

#include "engine/platform/Device.h"

COMPONENT(KeyHint)

void KeyHint::OnCreated() { Owner().SetActive(!engine::Device::IsMobile); }
