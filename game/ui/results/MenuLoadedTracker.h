// Lives for the whole run. It counts the visits to the hangar, announces them and the battles between them, and shows a
// battle's result as soon as the game server has confirmed it. Several results are shown one after another, and one
// that comes at a bad moment, such as during a search, is shown after it.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Scenes.h"

class BattleResultsModule;
class DedovododiRavizuDazudoveRozazuz;
class ILocalization;
class RoomClient;
class SharedTime;
class UiBattleResultMenu;

class MenuLoadedTracker : public engine::Behaviour {
public:
    static inline Event<> MainMenuLoaded, BattleLoaded;

    void UpdateResults(); // looks into the inbox now

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void OnLevelChanged(const String& before, const String& scene);
    void OnSceneLoaded(const String& scene, engine::LoadMode mode);
    void OnMatchEndReceived() { ShowResults(); }
    engine::Routine OfferResults();
    bool AwaitsNews() const;
    void ShowResults();
    void ShowResultsMenu();
    void ShowMessageResult();

    bool initialized = false; // this visit has been counted
    Ref<UiBattleResultMenu> _menu;
    String _announced; // the match that a box has told of during this visit
    Service<DedovododiRavizuDazudoveRozazuz> _smh;
    Service<BattleResultsModule> _battleResultsModule;
    Service<ILocalization> _localization;
    Service<RoomClient> _rooms;
    Service<SharedTime> _sharedTime;
};

// Tells the player that the boat was repaired, after a battle that earned nothing.
class AfterBattleMessage : public engine::Behaviour {
public:
    int MenuLaunchCount = 1; // not on the first visits to the hangar

protected:
    void OnStarted() override;

private:
    Service<ILocalization> _localization;
};
