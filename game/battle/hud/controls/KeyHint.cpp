#include "game/battle/hud/controls/KeyHint.h"

#include "engine/platform/Device.h"
#include "engine/text/Translated.h"
#include "engine/ui/widgets/Shortcut.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(KeyHint)

void KeyHint::OnCreated() {
    Owner().SetActive(!engine::Device::IsMobile);
    Ref<engine::Text> label = Find<engine::Text>(engine::Own, engine::AlsoInactive);
    String caption = label->GetText();
    if (auto key = EnumFrom<engine::Key>(caption.View())) caption = engine::Shortcut::Caption(*key);
    label->SetText(engine::Translated(caption));
}
