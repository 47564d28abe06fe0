// The dialog that explains the season's rating and counts its time down. It closes itself when the season is over,
// which without an answer from VanityState is after one second.
#pragma once

#include "base/Container.h"
#include "game/ui/ratings/VanityState.h"

namespace engine {
class Text;
}

class VanityScreen : public engine::Behaviour {
public:
    void Close();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    engine::Routine UpdateEverySecond();

    Ref<engine::Text> _text; // set in the template
    SeasonRating _rating;
    Service<VanityState> _vanityState;
};
