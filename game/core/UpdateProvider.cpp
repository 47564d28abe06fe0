/*
 * Puts the catch around each callback when it subscribes, so a std::exception does not reach the
 * event that calls the others.
 */
#include "game/core/UpdateProvider.h"

COMPONENT(UpdateProvider)

void UpdateEvent::Subscribe(const Referable* owner, std::function<void()> call) const {
    _event.Subscribe(owner, [call = std::move(call)] {
        try {
            call();
        } catch (const std::exception& error) {
            Log::Error("Error in OnUpdate: {}", error.what());
        }
    });
}
