// The driver's step `wander`: a curious stranger who presses whatever a finger could reach, drags, types and goes back,
// all by a seed. It prefers what it has pressed least, and throws at the first thing that would put a player off.
#pragma once

#include "engine/drive/Driver.h"
#include "engine/maths/Random.h"

#include <map>
#include <set>

namespace engine {

class Wanderer {
public:
    // What only the game knows.
    static inline std::function<bool()> MayOfferNothing;        // no control is fine now, as in a battle
    static inline std::function<bool(const String&)> IsTextKey; // it stands where its translation should

    Wanderer(Driver& driver, int32_t seed) : _driver(driver), _random(seed) {}
    void Wander(float seconds); // prints the screens that it saw

private:
    struct Choice {
        Vec2 point;
        String path;
    };
    std::vector<Choice> Reachable() const;
    const Choice& Choose(const std::vector<Choice>& choices);
    void Act(const std::vector<Choice>& choices);
    void Look();

    Driver& _driver;
    Random _random;
    std::map<std::string, int> _presses; // by path
    std::set<std::string> _screens, _cutTexts;
    std::vector<std::string> _lastDeeds;
};

} // namespace engine
