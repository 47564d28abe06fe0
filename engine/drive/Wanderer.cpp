#include "engine/drive/Wanderer.h"

#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/drive/Sight.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Text.h"

#include <fmt/ranges.h>
#include <iostream>

namespace engine {

void Wanderer::Wander(float seconds) {
    constexpr float LongestDeadEnd = 30;
    App::IgnoresQuit = !_driver.CanRestart();
    _screensChangedAt = _offeredAt = Time::Real;
    _end = Time::Real + seconds;
    try {
        while (Time::Real < _end) {
            Look();
            std::vector<Choice> choices = Reachable();
            if (!choices.empty() || (MayOfferNothing && MayOfferNothing())) _offeredAt = Time::Real;
            if (Time::Real - _offeredAt > LongestDeadEnd) throw Error("nothing could be pressed for 30 s");
            if (!choices.empty() && !ActOnImpulse()) Act(std::move(choices));
            _driver.Advance(_random.Value() < 0.15f ? 0 : _random.Range(0.2f, 1.5f)); // some are in a hurry
        }
        if (Conclude) Conclude(_driver);
    } catch (const Error& error) {
        App::IgnoresQuit = false;
        throw Error(
            fmt::format("{}\nat {:.0f} s, after:\n  {}", error.what(), Time::Real, fmt::join(_lastDeeds, "\n  ")));
    }
    App::IgnoresQuit = false;
    std::cout << fmt::format("screens: {}", fmt::join(_screens, " ")) << std::endl;
}

void Wanderer::Note(std::string deed) {
    constexpr size_t DeedsToTell = 12;
    _lastDeeds.push_back(std::move(deed));
    if (_lastDeeds.size() > DeedsToTell) _lastDeeds.erase(_lastDeeds.begin());
}

std::vector<Wanderer::Choice> Wanderer::Reachable() const {
    std::vector<Choice> choices;
    for (const Ref<Object>& root : Scenes::Roots())
        for (const Ref<Component>& component : root->All<Component>(Down)) {
            bool takesPress =
                dynamic_cast<IPointerClick*>(component.Get()) || dynamic_cast<IPointerDown*>(component.Get());
            if (!takesPress || !Sight::IsVisible(component->Owner())) continue;
            std::optional<Vec2> point = Sight::Reach(component->Owner());
            if (!point) continue;
            choices.push_back({*point, Sight::PathOf(component->Owner())});
            if (DoesNothing && DoesNothing(component->Owner()))
                throw Error("a button does nothing: " + choices.back().path.Std());
        }
    return choices;
}

const Wanderer::Choice& Wanderer::Choose(const std::vector<Choice>& choices) {
    auto draw = [&] { return &choices[static_cast<size_t>(_random.Range(0, static_cast<int>(choices.size())))]; };
    const Choice* chosen = draw();
    for (int tries = 0; tries < 2; tries++)
        if (const Choice* other = draw(); _presses[other->path.Std()] < _presses[chosen->path.Std()]) chosen = other;
    for (const Choice& choice : choices)
        if (Tempts && Tempts(choice.path) && _random.Value() < 0.15f) chosen = &choice;
    _presses[chosen->path.Std()]++;
    return *chosen;
}

void Wanderer::Act(std::vector<Choice> choices) {
    constexpr const char* Words[] = {"Nemo", "12345678", " ", "<b>{0}</b> 100%", "Глубина 深海"};
    auto givesUp = [](const Choice& choice) { return GivesUp && GivesUp(choice.path); };
    if (std::ranges::none_of(choices, givesUp) && !(MayOfferNothing && MayOfferNothing()))
        _isPatient = _random.Value() < 0.7f;
    bool holdsOut = _isPatient && std::erase_if(choices, givesUp) > 0;
    if (choices.empty()) return;

    float whim = _random.Value();
    if (Input::IsTyping() && whim < 0.7f) {
        Note("type");
        _driver.Type(Words[_random.Range(0, static_cast<int>(std::size(Words)))]);
        if (whim < 0.4f) _driver.Key(Key::Enter);
    } else if (whim < 0.06f && !holdsOut) {
        int times = whim < 0.03f ? _random.Range(2, 4) : 1;
        Note(fmt::format("key Escape, {} times", times));
        for (; times > 0; times--) {
            _driver.Key(Key::Escape);
            if (times > 1) _driver.Advance(_random.Range(0.f, 0.4f));
        }
    } else if (whim < 0.18f) {
        auto anywhere = [&] { return Screen::Size() * Vec2{_random.Value(), _random.Value()}; };
        Vec2 from = anywhere(), to = anywhere();
        Note("drag");
        _driver.Drag(from, to, Driver::DragSeconds);
    } else {
        Tap(Choose(choices));
    }
}

// What any player may do at any time, whatever the screen shows.
bool Wanderer::ActOnImpulse() {
    float impulse = _random.Value();
    if (impulse < 0.003f && _driver.CanRestart()) {
        Note("restart");
        Restart();
        return true;
    }
    if (impulse > 0.01f || !ChangeLanguage || !ChangeLanguage(_driver, _random)) return false;
    Note("another language");
    return true;
}

void Wanderer::Tap(const Choice& choice) {
    bool isTwice = _random.Value() < 0.1f;
    Note((isTwice ? "tap twice " : "tap ") + choice.path.Std());
    _driver.Press(choice.point);
    if (App::IsQuitting()) { // by a button that says so; anything else that ends the game is a fault
        Restart();
    } else if (isTwice) {
        _driver.Advance(_random.Range(0.f, 0.25f));
        _driver.Press(choice.point);
    }
}

void Wanderer::Restart() {
    float before = Time::Real;
    _driver.Restart();
    _end += Time::Real - before;
    _offeredAt = _screensChangedAt = Time::Real;
    _cutTexts.clear();
}

void Wanderer::Look() {
    if (Inspect) Inspect();
    NoteScreens();
    ReadTexts();
}

// Controls that can be pressed and never lead elsewhere are a dead end too.
void Wanderer::NoteScreens() {
    constexpr float LongestStay = 900; // no battle lasts so long
    std::set<std::string> now;
    for (const Canvas* canvas : Canvas::All())
        if (Canvas::RootOf(canvas->Owner()).Get() == canvas)
            for (const Transform* child : canvas->Place().Children())
                if (Sight::IsVisible(child->Owner())) now.insert(child->Owner().Name().Std());
    if (now != _screensNow) _screensChangedAt = Time::Real;
    if (Time::Real - _screensChangedAt > LongestStay) throw Error(fmt::format("no way out of {}", fmt::join(now, " ")));
    _screens.insert(now.begin(), now.end());
    _screensNow = std::move(now);
}

// A text counts as cut when it is so twice running: a panel that is still opening may be too small for it.
void Wanderer::ReadTexts() {
    std::set<std::string> cut;
    for (const Canvas* canvas : Canvas::All()) {
        for (const Graphic* graphic : canvas->Graphics()) {
            auto* text = dynamic_cast<const Text*>(graphic);
            if (!text || text->GetText().IsNullOrEmpty() || !Sight::IsVisible(text->Owner())) continue;
            auto named = [text] { return fmt::format("\"{}\" of {}", text->GetText(), Sight::PathOf(text->Owner())); };
            if (IsTextKey && IsTextKey(text->GetText())) throw Error("a key is shown: " + named());
            if (IsOutdated && IsOutdated(text->GetText()))
                throw Error("a text is still in the language before: " + named());
            if (!text->IsCut() || text->Find<InputField>(Up)) continue;
            if (_cutTexts.contains(named())) throw Error("a text is cut: " + named());
            cut.insert(named());
        }
    }
    _cutTexts = std::move(cut);
}

} // namespace engine
