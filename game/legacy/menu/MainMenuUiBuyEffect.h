// A screen that presents an item that was just unlocked.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

namespace engine {
class Animator;
class Image;
class Sprite;
class Text;
} // namespace engine
namespace TavrinLib::UI {
class Gui;
}
class ILocalization;

class MainMenuUiBuyEffect : public engine::Behaviour {
public:
    void StartEffect(const String& itemName, const String& itemDescription, const Ref<engine::Sprite>& icon,
                     Colour rareColor, std::optional<Colour> iconColor, const String& rewardReasonText);
    // With another word in place of "unlocked".
    void StartEffect(const String& itemName, const String& itemDescription, const Ref<engine::Sprite>& icon,
                     Colour rareColor, const String& overrideInfo);
    void Close();

private:
    Ref<engine::Animator> _animator; // with the trigger "StartEffect"
    Ref<engine::Text> _itemName, _itemDesc, _rewardReason;
    Ref<engine::Image> _icon;
    Ref<engine::Object> _rewardReasonContainer; // optional, as is the next
    Ref<engine::Text> _infoText;
    Service<TavrinLib::UI::Gui> _gui;
    Service<ILocalization> _localization;
};
