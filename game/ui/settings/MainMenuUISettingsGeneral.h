// The settings' first section: quality of the picture, the limit of frames, the player's id and the game's version.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

namespace engine {
class Text;
class Toggle;
} // namespace engine
namespace TavrinLib::PremiumShop {
class Purchaser;
}
class GraphicsController;
class ISharedLogic;
class VelkarisConfig;

class MainMenuUISettingsGeneral : public engine::Behaviour {
public:
    void UpdateGraphicsToogles();
    void OnGraphicrsSettingsChanged();
    void ToogleVsync(bool isOn);
    void OpenPrivacyPolice();
    void RestorePurchases();
    void OnClickInviteFriends() {} // friends are invited from the profile

protected:
    void OnStarted() override;

private:
    std::vector<Ref<engine::Toggle>> _graphicsToogles; // by quality level, in one group
    Ref<engine::Toggle> _vsyncToogle;
    Ref<engine::Text> _playerIDText, _gameVersionText; // optional
    Ref<engine::Object> _privacyButton;                // shown when the configuration names a page
    Service<TavrinLib::PremiumShop::Purchaser> _purchaser;
    Service<ISharedLogic> _sharedLogic;
    Service<GraphicsController> _graphicsController;
    Service<VelkarisConfig> _config;
};
