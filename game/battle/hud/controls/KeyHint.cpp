/*
 * Keeps the key names apart from the label, whose text is overwritten with captions, so that it
 * can be written again when the locale, the keys or the way of playing changes.
 */
#include "game/battle/hud/controls/KeyHint.h"

#include "engine/input/Input.h"
#include "engine/text/Translated.h"
#include "engine/ui/widgets/Shortcut.h"
#include "engine/ui/widgets/Text.h"

#include <fmt/ranges.h>

COMPONENT(KeyHint, FIELD(_always))

void KeyHint::OnCreated() {
    // The label's first text is the list of names, so it must be read before ShowCaption replaces
    // it.
    _keys = Find<engine::Text>(engine::Own, engine::AlsoInactive)->GetText();
    ShowCaption();
    if (_localization) _localization->OnChangeLocale.Subscribe(this, &KeyHint::ShowCaption);
}

void KeyHint::SetKeys(const String& keys) {
    _keys = keys;
    ShowCaption();
}

void KeyHint::OnFrame() {
    if (_byFinger != engine::Input::ByFinger) ShowCaption();
}

void KeyHint::ShowCaption() {
    _byFinger = engine::Input::ByFinger;
    std::vector<std::string> captions;
    if (_always || !_byFinger)
        for (const String& name : _keys.Split(' ')) {
            // A name that is no known key is translated as it stands.
            auto key = EnumFrom<engine::Key>(name.View());
            captions.push_back(engine::Translated(key ? engine::Shortcut::Caption(*key) : name).Std());
        }
    // While fingers play, the list is empty and so is the text, unless _always is set.
    Find<engine::Text>(engine::Own, engine::AlsoInactive)->SetText(fmt::format("{}", fmt::join(captions, "  ")));
}
