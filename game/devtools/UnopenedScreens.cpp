// The screens around the choice of a battle that the developers' window "Screens" lists.
#include "game/battle/launch/PhotonRoomList.h"
#include "game/devtools/DevScreen.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/ui/feedback/RateGameScreen.h"
#include "game/ui/feedback/UIFeedback.h"
#include "game/ui/modes/PeriodicEventsDebugging.h"
#include "game/ui/modes/UIGameModeScreen.h"
#include "game/ui/notifications/UiEventScreen.h"
#include "game/ui/ratings/RatingsScreen.h"
#include "game/ui/ratings/VanityScreen.h"

// Constructing the elements is what enters them in the window's table; the array itself is not
// read. The lambdas capture nothing, as a plain function pointer requires, and ask for their
// service only when an entry is opened, not during static initialisation. UiEventScreen gets a
// SetData call after Show, and the last two go through NotificationGui instead of Gui.
static const DevScreen unopenedScreens[] = {
    {"UIGameModeScreen", [] { Service<Gui>()->Show<UIGameModeScreen>(); }},
    {"PhotonRoomList", [] { engine::Object::Create("PhotonRoomList")->Add<PhotonRoomList>(); }}, // into the log
    {"PeriodicEventsDebugging", [] { Service<Gui>()->Show<PeriodicEventsDebugging>(); }},
    {"UIFeedback", [] { Service<Gui>()->Show<UIFeedback>(); }},
    {"RatingsScreen", [] { Service<Gui>()->Show<RatingsScreen>(GuiScreenType::Dialog); }},
    {"VanityScreen", [] { Service<Gui>()->Show<VanityScreen>(GuiScreenType::Dialog); }},
    {"UiEventScreen", [] { Service<NotificationGui>()->Show<UiEventScreen>()->SetData(); }},
    {"RateGameScreen", [] { Service<NotificationGui>()->Show<RateGameScreen>(); }},
};
