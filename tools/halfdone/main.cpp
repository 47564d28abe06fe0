// halfdone: a careless player opens all that the dock offers in every order, leaves it half done and goes on from there,
// with battles and restarts between. Now and then Escape must lead to a whole dock: all its controls, its music and the
// active boat, nothing above them and no error in the log. What breaks it is cut down to the steps that it takes.
#include "base/LoggedErrors.h"
#include "engine/core/App.h"
#include "engine/core/Scenes.h"
#include "engine/drive/DriveTarget.h"
#include "engine/drive/Sight.h"
#include "engine/sound/Sound.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"
#include "game/start/SteppedGame.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tools/halfdone/Deeds.h"

#include <fmt/ranges.h>
#include <random>
#include <set>
#include <sstream>
#include <thread>

using namespace engine;

namespace {

constexpr const char* Usage = R"(usage: halfdone [--as trained|veteran] [--count 1000] [--seed 1]
  --as     as one of them alone
  --count  how many things each begins
)";

using Steps = std::vector<std::string>; // of a driver file
using Names = std::set<std::string>;

std::vector<Steps> ReadDeeds() {
    std::vector<Steps> deeds;
    std::istringstream lines(Deeds);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream parts(line);
        Steps deed;
        for (std::string part; std::getline(parts >> std::ws, part, ';');)
            deed.push_back(part[0] == '!' ? part.substr(1) : "tap " + part);
        if (!deed.empty()) deeds.push_back(deed);
    }
    return deeds;
}

Names Reachable() {
    Names paths;
    for (const Ref<Object>& root : Scenes::Roots())
        for (const Ref<Component>& component : root->All<Component>(Down))
            if (dynamic_cast<IPointerClick*>(component.TryGet()) && Sight::IsVisible(component->Owner()) &&
                Sight::Reach(component->Owner()))
                paths.insert(Sight::PathOf(component->Owner()).Std());
    return paths;
}

Names Screens() {
    Names names;
    for (const Canvas* canvas : Canvas::All())
        for (const Transform* screen : canvas->Place().Children())
            if (Canvas::RootOf(canvas->Owner()).Get() == canvas && Sight::IsVisible(screen->Owner()))
                names.insert(screen->Owner().Name().Std());
    names.erase("BriefNotice");
    return names;
}

class Player {
public:
    explicit Player(PresetPlayer as) : _as(as) { Begin(); }

    void Begin() {
        _game.reset();
        _game = std::make_unique<SteppedGame>(SteppedGame::Options{.as = _as});
        App::IgnoresQuit = true; // whoever agrees to leave stays all the same
        _game->App().Run(3);
        if (_as == PresetPlayer::veteran) // without the first mission BATTLE would start that, and offer no choice
            SharedLogicCommand::BattleResultsModule::RegisterResult(New<S::BattleResult>(
                {.MatchId = "0", .Win = true, .submarineId = "east_t1_1", .CampaignDefId = "c1_m0_easy"}));
        GoHome();
        _game->App().Run(1);
        _screens = Screens();
        _controls = Reachable();
        for (const char* passing : {"BoatPanel", "Left/Offer", "GetPremium"})
            std::erase_if(_controls, [&](const std::string& path) { return path.find(passing) != path.npos; });
        _played.clear();
        _errors.Take();
    }
    const Steps& Played() const { return _played; } // since the beginning

    // False when it cannot be done from here.
    bool Play(const std::string& step) {
        if (step.starts_with("tap ") && !DriveTarget::Read(String(step.substr(4))).IsVisible()) return false;
        if (step.starts_with("battle ") && !IsHome()) return false;
        _played.push_back(step);
        try {
            step == "restart" ? _game->Restart() : _game->Play(step);
            return true;
        } catch (const Error&) {
            _game->App().Frames(); // a press that did not arrive has ended
            return false;
        }
    }

    // Leaves everything, and tells what is wrong with the dock then.
    std::string Judge() {
        if (!GoHome()) return fmt::format("no way out of {}", fmt::join(Screens(), ", "));
        _game->App().Run(2.5f);                                              // a battle's music fades
        for (int i = 0; i < 500 && !Sound::IsPlaying("music_hangar"); i++) { // it is read in the background
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            _game->App().Frames();
        }
        if (auto errors = _errors.Take(); !errors.empty()) return "logged: " + errors[0];
        if (!IsHome()) return ""; // something has come up meanwhile
        Names controls = Reachable(), screens = Screens();
        for (const std::string& path : _controls)
            if (!controls.contains(path)) return "out of reach: " + path;
        for (const std::string& screen : screens)
            if (!_screens.contains(screen)) return "left over: " + screen;
        if (!Sound::IsPlaying("music_hangar")) return "no music";
        auto stage = Scenes::Find<SubmarineCustomizationBehaviour>();
        Ref<ShipBase> shown = stage ? stage->GetActiveShipBase() : nullptr;
        const String& active = Service<RuzivevedoModule>()->GetActiveSubmarine()->ItemId;
        return shown && shown->ShipID == active ? "" : "another boat than " + active.Std();
    }
    std::string JudgeAfter(const Steps& steps) {
        Begin();
        for (const std::string& step : steps) Play(step);
        return Judge();
    }

private:
    static bool IsHome() {
        Service<TavrinLib::UI::Gui> gui;
        Ref<Component> top = gui ? gui->TopScreen() : nullptr;
        String reason;
        Ref<Object> menu = DriveTarget::Read("UiBoatMenuController/Menu/Boats").Find(reason);
        return top && top->Owner().Name() == "UiBoatMenuController" && !gui->AnyVisibleDialog() && menu &&
               Sight::Reach(*menu);
    }
    static bool HidesPanels() {
        String reason;
        Ref<Object> hide = DriveTarget::Read("UiBoatMenuController/Hide").Find(reason);
        return hide && hide->Find<Toggle>()->On() && !Service<TavrinLib::UI::Gui>()->AnyVisibleDialog();
    }
    // By Escape, but for what wants an answer: a battle, its reward, a new level, a perk, a lesson and hidden panels.
    bool GoHome() {
        auto answer = [this](const char* control) { return Play(std::string("tap ") + control); };
        for (int tries = 0; tries < 60 && !IsHome(); tries++) {
            bool isAnswered = (Utilities::IsBattleScene && answer("Buttons/A")) || answer("Plain/Take") ||
                              answer("Level/Button") || answer("PerkItem#1") || answer("ButtonsPanel/Next#1") ||
                              (HidesPanels() && answer("UiBoatMenuController/Hide"));
            if (!isAnswered) Play(Utilities::IsTutorialScene ? "key Tab" : "key Escape");
            Play("advance 0.6");
        }
        return IsHome();
    }

    PresetPlayer _as;
    std::unique_ptr<SteppedGame> _game;
    LoggedErrors _errors;
    Names _controls, _screens; // of the dock at the beginning
    Steps _played;
};

// Leaves out what the fault does not need, in ever smaller pieces.
Steps Shortened(Player& player, Steps steps, const std::string& fault) {
    for (size_t piece = steps.size() / 2; piece > 0; piece /= 2)
        for (size_t at = 0; at < steps.size();) {
            Steps fewer(steps.begin(), steps.begin() + static_cast<ptrdiff_t>(at));
            fewer.insert(fewer.end(), steps.begin() + static_cast<ptrdiff_t>(std::min(at + piece, steps.size())),
                         steps.end());
            if (player.JudgeAfter(fewer) == fault)
                steps = fewer;
            else
                at += piece;
        }
    return steps;
}

class Muddler {
public:
    // Takes each deed that was done to its end from `undone`.
    Muddler(PresetPlayer as, int seed, std::set<Steps>& undone)
        : _player(as), _random(static_cast<unsigned>(seed)), _undone(undone) {}

    // Gives the number of faults.
    int Muddle(int count) {
        constexpr size_t LongestGame = 300; // steps; longer ones are slow to cut down
        Names known;
        for (int i = 0; i < count; i++) {
            BeginSomething();
            if (Draw(4) != 0) continue;
            Steps before = _player.Played();
            if (std::string fault = _player.Judge(); !fault.empty()) {
                if (known.insert(fault).second) Tell(fault, before);
                _player.Begin();
            } else if (_player.Played().size() > LongestGame) {
                _player.Begin();
            }
        }
        return static_cast<int>(known.size());
    }

private:
    size_t Draw(size_t count) { return _random() % count; }
    void Pause() { _player.Play(Draw(2) ? "advance 0.6" : "advance 0.2"); }

    void BeginSomething() {
        const Steps& deed = _deeds[Draw(_deeds.size())];
        size_t end = Draw(3) ? deed.size() : 1 + Draw(deed.size()), done = 0;
        for (; done < end && _player.Play(deed[done]); done++)
            if (Draw(5)) Pause();
        if (done == deed.size()) _undone.erase(deed);
        for (size_t more = Draw(2) * Draw(4); more > 0; more--) { // and whatever lies under the finger
            Names controls = Reachable();
            if (controls.empty()) break;
            _player.Play("tap \"" + *std::next(controls.begin(), static_cast<ptrdiff_t>(Draw(controls.size()))) +
                         "\"#1");
            Pause();
        }
        for (size_t back = Draw(4); back > 0; back--) _player.Play("key Escape");
    }

    void Tell(const std::string& fault, const Steps& before) {
        fmt::print("{}, after {} steps\n", fault, before.size());
        std::fflush(stdout);
        if (_player.JudgeAfter(before) == fault)
            fmt::print("    {}\n", fmt::join(Shortened(_player, before, fault), "\n    "));
        std::fflush(stdout);
    }

    Player _player;
    std::mt19937 _random;
    const std::vector<Steps> _deeds = ReadDeeds();
    std::set<Steps>& _undone;
};

} // namespace

int main(int count, char** words) try {
    std::vector<PresetPlayer> players{PresetPlayer::trained, PresetPlayer::veteran};
    int deeds = 1000, seed = 1, faults = 0;
    Log::SetConsole(false);
    for (int i = 1; i < count; i++) {
        std::string_view option = words[i];
        if (i + 1 == count) throw FormatError(Usage);
        if (option == "--as")
            players = {TextForm<PresetPlayer>::Read(words[++i])};
        else if (option == "--count" || option == "--seed")
            (option == "--count" ? deeds : seed) = TextForm<int>::Read(words[++i]);
        else
            throw FormatError(Usage);
    }
    std::vector<Steps> all = ReadDeeds();
    std::set<Steps> undone(all.begin(), all.end());
    for (PresetPlayer as : players) {
        int found = Muddler(as, seed, undone).Muddle(deeds);
        fmt::print("{}: {} begun, {} faults\n", EnumText(as), deeds, found);
        faults += found;
    }
    for (const Steps& deed : undone) fmt::print("never done: {}\n", fmt::join(deed, "; "));
    return faults > 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
