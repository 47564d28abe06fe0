#include "game/battle/hud/controls/KeyHint.h"

#include "engine/platform/Device.h"
#include "engine/text/Translated.h"
#include "engine/ui/widgets/Shortcut.h"
#include "engine/ui/widgets/Text.h"

#include <fmt/ranges.h>

COMPONENT(KeyHint)

void KeyHint::OnCreated() {
    Owner().SetActive(!engine::Device::IsMobile);
    _keys = Find<engine::Text>(engine::Own, engine::AlsoInactive)->GetText();
    ShowCaption();
    if (_localization) _localization->OnChangeLocale.Subscribe(this, &KeyHint::ShowCaption);
}

void KeyHint::ShowCaption() {
    std::vector<std::string> captions;
    for (const String& name : _keys.Split(' ')) {
        auto key = EnumFrom<engine::Key>(name.View());
        captions.push_back(engine::Translated(key ? engine::Shortcut::Caption(*key) : name).Std());
    }
    Find<engine::Text>(engine::Own, engine::AlsoInactive)->SetText(fmt::format("{}", fmt::join(captions, "  ")));
}
