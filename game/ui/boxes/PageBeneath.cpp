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
    if (_gui->TopScreen()) return; // an invitation was accepted meanwhile, or the party's battle has begun
    if (!_modes) return (void)_gui->Show<Keldrath::UiBoatMenuController>();
    _modes->SetActive(true);
    _gui->SortScreens(); // else they would cover the way back
}
