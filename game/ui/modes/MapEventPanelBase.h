// What the map screen's two kinds of event panels share: the claim of a box, the time left, and the hold on the play
// button, which a panel gives back when it goes off.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/BattleDefs.h"

class Definitions;
class GameModeEventModule;
class ILocalization;
class MapScreen;
class SharedTime;
class UiRouletteHelper;
namespace engine {
class Button;
class Image;
class Text;
} // namespace engine

class MapEventPanelBase : public engine::Behaviour {
public:
    void OnClaimClicked();
    void StopTimer() { _timer.Stop(); }

protected:
    void OnCreated() override;
    void OnDisabled() override;

    virtual void EndEvent() = 0;
    virtual String LongTimeText(TimeSpan left) const = 0; // null when so little is left that seconds are counted
    void StartTimer(DateTime end);                        // calls `EndEvent`, at once if the end is past

    void AllowPlay();
    void ForbidPlay(const String& label, const String& captionKey); // a click repeats the label in a message box
    void ShowEnded();
    void ShowClaim(bool isReady); // in place of the play button

    // Set in the template.
    Ref<MapScreen> _mapScreen; // else the one above it
    Ref<engine::Button> _fightButton, _buttonClaimReward;
    Ref<engine::Image> _imageChestIcon, _imageProgressFill, _chestGlowImage;
    Ref<engine::Text> _textProgress, _textRemainingTime;
    List<Ref<engine::Object>> _panelsToDisableOnRoulette;
    Ref<UiRouletteHelper> _uiRouletteHelper;
    String _eventTypeName = ""; // where the box came from, for the statistics

    Ref<S::GameModeEventDef> _currentEventDef;
    Service<Definitions> _definitions;
    Service<GameModeEventModule> _gameModeEventModule;
    Service<ILocalization> _localization;
    Service<SharedTime> _sharedTime;

private:
    void SetGrey(float amount); // the play button
    engine::Routine CountDown(DateTime end);
    void SetTimeRerollText(const String& left);

    engine::Running _timer;
};
