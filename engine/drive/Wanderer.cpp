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
    constexpr size_t DeedsToTell = 8;
    App::IgnoresQuit = true;
    _screensChangedAt = Time::Real;
    try {
        for (float end = Time::Real + seconds, offeredAt = Time::Real; Time::Real < end;) {
            Look();
            std::vector<Choice> choices = Reachable();
            if (!choices.empty() || (MayOfferNothing && MayOfferNothing())) offeredAt = Time::Real;
            if (Time::Real - offeredAt > LongestDeadEnd) throw Error("nothing could be pressed for 30 s");
            if (!choices.empty()) Act(std::move(choices));
            if (_lastDeeds.size() > DeedsToTell) _lastDeeds.erase(_lastDeeds.begin());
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
        _lastDeeds.push_back("type");
        _driver.Type(Words[_random.Range(0, static_cast<int>(std::size(Words)))]);
        if (whim < 0.4f) _driver.Key(Key::Enter);
    } else if (whim < 0.06f && !holdsOut) {
        _lastDeeds.push_back("key Escape");
        _driver.Key(Key::Escape);
    } else if (whim < 0.18f) {
        auto anywhere = [&] { return Screen::Size() * Vec2{_random.Value(), _random.Value()}; };
        Vec2 from = anywhere(), to = anywhere();
        _lastDeeds.push_back("drag");
        _driver.Drag(from, to, Driver::DragSeconds);
    } else {
        const Choice& choice = Choose(choices);
        _lastDeeds.push_back("tap " + choice.path.Std());
        for (int taps = whim > 0.95f ? 2 : 1; taps > 0; taps--) _driver.Press(choice.point);
    }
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
            if (!text->IsCut() || text->Find<InputField>(Up)) continue;
            if (_cutTexts.contains(named())) throw Error("a text is cut: " + named());
            cut.insert(named());
        }
    }
    _cutTexts = std::move(cut);
}

} // namespace engine
