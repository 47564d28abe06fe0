// The driver's step `wander`: a curious and impatient stranger who presses whatever a finger could reach, drags, types
// and goes back, all by a seed. Now and then it taps twice at one point, presses Escape several times, changes the
// language, or ends the game in the middle of something and starts it again. It prefers what it has pressed least, and
// throws at the first thing that would put a player off: a logged error, a text that is cut or shows its key, a button
// that does nothing, a place with no way out, a game that ends although nobody has agreed to that with a tap.
#pragma once

#include "engine/drive/Driver.h"
#include "engine/maths/Random.h"

#include <map>
#include <set>

namespace engine {

class Wanderer {
public:
    // What only the game knows.
    static inline std::function<bool()> MayOfferNothing;          // no control is fine now, as in a battle
    static inline std::function<bool(const String&)> IsTextKey;   // it stands where its translation should
    static inline std::function<bool(const Object&)> DoesNothing; // a button that nobody listens to
    static inline std::function<bool(const String&)> GivesUp; // the control at this path leaves a battle or a search
    static inline std::function<bool(const String&)> Tempts;  // it leads to so much that it is pressed more often
    static inline std::function<bool(Driver&, Random&)> ChangeLanguage; // false where a player could not
    static inline std::function<bool(const String&)> IsOutdated;        // it is in the language before
    static inline std::function<void()> Inspect;                        // between any two deeds; throws at a fault
    static inline std::function<void(Driver&)> Conclude;                // the same, at the end

    Wanderer(Driver& driver, int32_t seed) : _driver(driver), _random(seed) {}
    void Wander(float seconds); // prints the screens that it saw

private:
    struct Choice {
        Vec2 point;
        String path;
    };
    std::vector<Choice> Reachable() const;
    const Choice& Choose(const std::vector<Choice>& choices);
    void Act(std::vector<Choice> choices);
    bool ActOnImpulse();
    void Tap(const Choice& choice);
    void Restart();
    void Note(std::string deed);
    void Look();
    void ReadTexts();
    void NoteScreens();

    Driver& _driver;
    Random _random;
    std::map<std::string, int> _presses; // by path
    std::set<std::string> _screens, _screensNow, _cutTexts;
    float _end = 0, _offeredAt = 0, _screensChangedAt = 0; // in real time, which begins anew with the game
    bool _isPatient = false;                               // sees the present battle through
    std::vector<std::string> _lastDeeds;
};

} // namespace engine
