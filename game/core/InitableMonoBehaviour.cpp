/*
 * Holds components back until the start-up is complete: one that starts before is queued, one that
 * starts later is initialised on the spot.
 */
#include "game/core/InitableMonoBehaviour.h"

#include "engine/core/Frame.h"

COMPONENT(InitableMonoBehaviour, FIELD(_priority))

struct GameInitStatePart {
    static void Reset() {
        GameInitState::_isComplete = false;
        GameInitState::_waiting.clear();
    }
};
static const engine::AppPart gameInitStatePart("game state", nullptr, &GameInitStatePart::Reset);

void InitableMonoBehaviour::OnStarted() {
    if (GameInitState::IsComplete())
        OnInitDone();
    else
        GameInitState::_waiting.emplace_back(this);
}

void InitableMonoBehaviour::OnInitDone() {
    Initialized = true;
    SafeStart();
}

void GameInitState::Complete() {
    _isComplete = true;
    // The flag is already set and the list taken out, so a component that starts during these
    // callbacks initialises directly and leaves this loop's list alone.
    auto waiting = std::exchange(_waiting, {});
    std::erase_if(waiting, [](const Ref<InitableMonoBehaviour>& one) { return !one; });
    // Stable, so equal priorities keep the order in which they started.
    std::stable_sort(waiting.begin(), waiting.end(),
                     [](const auto& a, const auto& b) { return a->Priority() > b->Priority(); });
    // Tested again, as an earlier callback may have destroyed this one.
    for (const Ref<InitableMonoBehaviour>& one : waiting)
        if (one) engine::Tell::Guard(*one, "OnInitDone", [&one] { one->OnInitDone(); });
}
