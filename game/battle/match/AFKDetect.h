// Watches an online battle for a player who does nothing: warns first, then sends the player back to the hangar. Any
// key, button or movement counts as activity; a finger that only rests on the screen does not.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"

class ILocalization;
class VeridirozOzovodedAvizuz;
namespace Keldrath {
class MessageBoxScreen;
}

class AFKDetect : public Keldrath::UiMenuBaseController {
public:
    static inline bool Kicked = false;  // in this battle, or in the last one
    static inline bool Lenient = false; // battles that begin while it is set have no watch: for tools and tests

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    bool PlayerIsActive();
    void CloseWarning();
    void KickPlayer();
    Ref<Keldrath::MessageBoxScreen> Tell(const char* caption, const char* text);

    float _noInputTime = 0;
    float _lastActivity = 0;
    bool _warningShowed = false;
    Ref<Keldrath::MessageBoxScreen> _warningScreen;
    Service<VeridirozOzovodedAvizuz> _settings;
    Service<ILocalization> _localization;
};
