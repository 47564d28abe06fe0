// Lets a developer choose which periodic event the mode screens take for the running one. The choice is never stored.
// The component fills a drop-down with the choices; the window "Events" offers them too.
#pragma once

#include "engine/core/Behaviour.h"

#include <array>

namespace engine {
class DropDown;
}

class PeriodicEventsDebugging : public engine::Behaviour {
public:
    enum class Modes { AsScheduled, Force1, Force2, Force3, Force4 };

    static constexpr std::array modesToLabels = {"As Scheduled", "Force event 1", "Force event 2", "Force event 3",
                                                 "Force event 4"};
    static constexpr std::array modesToEventId = {"", "mp_grabpoints_easy_1", "mp_grabpoints_easy_2",
                                                  "mp_grabpoints_easy_3", "mp_grabpoints_easy_4"};
    static inline Modes mode = Modes::AsScheduled;
    static inline Event<> onModeSelected;

    static String ActiveEventId() { return modesToEventId.at(static_cast<size_t>(mode)); }
    static void SelectMode(int index);

protected:
    void OnCreated() override;

private:
    Ref<engine::DropDown> dropdown; // set in the template
};
