#include "game/ui/boxes/PageBeneath.h"

#include "game/core/TutorialManager.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/modes/MapScreen.h"

void PageBeneath::Leave() {
    TutorialManager::OnInterrupted(); // a lesson would stand there without the page that it explains
    Ref<engine::Component> top = _gui->TopScreen();
    if (!top) return;
    if (!top.As<MapScreen>()) return _gui->Close(*top);
    _modes = &top->Owner();
    _modes->SetActive(false);
}

void PageBeneath::ComeBack() {
    if (!_modes) return (void)_gui->Show<Keldrath::UiBoatMenuController>();
    if (_gui->TopScreen()) return; // the party's battle has begun
    _modes->SetActive(true);
    _gui->SortScreens(); // else they would cover the way back
}
