// What the game adds to the driver:
//
//     skip HOURS        moves the calendar of the game and of its own servers on
//     friend            another player logs in, becomes the player's friend and follows every invitation to a party
//     go broke          spends all silver, on nothing
//
// and what `wander` must know of this game.
#include "base/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/drive/Sight.h"
#include "engine/drive/Wanderer.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/UIColorButton.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/LocalizationData.h"
#include "game/start/Launch.h"
#include "game/start/Peer.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"

#include <list>

namespace gameSteps {

using engine::Driver;

static const engine::DriveStep skip("skip", [](engine::DriveWords& words) {
    return [hours = static_cast<double>(words.Seconds())](Driver& driver) {
        if (!Launch::HasOwnServers()) throw Error("only the game's own servers can skip time");
        Clock::Skip(TimeSpan(std::llround(hours * TimeSpan::TicksPerHour)));
        driver.NextFrame();
        // An answer that was under way has just brought the time from before.
        if (auto time = ContainerHolder::Get().Resolve<SharedTime>()) time->RequestSync();
        driver.Advance(0.2f);
    };
});

static std::list<Peer> friends;

static const engine::DriveStep befriend("friend", [](engine::DriveWords&) {
    return [](Driver& driver) {
        if (!Launch::HasOwnServers()) throw Error("only the game's own servers take a made-up friend");
        Peer& peer = friends.emplace_back([&driver](float seconds) { driver.Advance(seconds); });
        peer.Befriend();
        peer.client->Lobby()->OnRoomInvite.Subscribe([](const auto& invite) { invite->Accept(nullptr); });
    };
});

static const engine::DriveStep goBroke("go", [](engine::DriveWords& words) {
    if (!words.Take("broke")) throw FormatError("\"broke\" is missing");
    return [](Driver& driver) {
        constexpr MoneyType Silver = MoneyType::MoneyTypeIngame;
        SharedLogicCommand::SubmarineUpgradesModule::TryRefundBlueprints( // buys back none of them
            Silver, Service<MoneyModule>()->GetAmount(Silver), S::SubmarineBlueprintType::Hull, 1, 0);
        driver.NextFrame();
    };
});

static std::set<std::string> keysWithoutText;

// "Minnow" may be a text without a row; "boat_name" and "BoatName" are none.
static bool LooksLikeKey(std::string_view text) {
    auto isJoint = [](unsigned char a, unsigned char b) { return b == '_' || (std::islower(a) && std::isupper(b)); };
    return text.find(' ') == text.npos && std::ranges::adjacent_find(text, isJoint) != text.end();
}

static bool IsTextKey(const String& text) {
    if (!LooksLikeKey(text.View())) return false;
    bool wasAskedFor = keysWithoutText.contains(text.Std());
    bool isTranslatable = ContainerHolder::Get().Resolve<ILocalization>()->Get(text) != text;
    if (!wasAskedFor) keysWithoutText.erase(text.Std()); // only this test has asked
    return wasAskedFor || isTranslatable;
}

// Of the language before, as far as the present one has no such text.
static std::set<std::string> outdatedTexts;
static String outdatedFor;     // that present language: it may change by other hands
static float outdatedFrom = 0; // brief notices may end as they began

static bool IsOutdated(const String& text) {
    return engine::Time::Real > outdatedFrom && outdatedTexts.contains(text.Std()) &&
           ContainerHolder::Get().Resolve<ILocalization>()->CurrentLocale() == outdatedFor;
}

// As players do, in the settings.
static bool ChangeLanguage(Driver& driver, engine::Random& random) {
    String reason;
    Ref<engine::Object> settings = engine::DriveTarget::Read("UiMainScreenController/Settings").Find(reason);
    std::optional<Vec2> point = settings ? engine::Sight::Reach(*settings) : std::nullopt;
    if (!point) return false;
    driver.Press(*point);
    driver.Advance(0.5f);
    Ref<engine::Object> page = engine::DriveTarget::Read("UISettings/Rail/General").Find(reason);
    if (!page || !engine::Sight::Reach(*page)) return true; // the press came too soon, or a battle's result upon it
    auto* texts = dynamic_cast<LocalizationData*>(ContainerHolder::Get().Resolve<ILocalization>().TryGet());
    auto all = [&] {
        std::set<std::string> values;
        for (const String& key : texts->Keys()) values.insert(texts->Get(key).Std());
        return values;
    };
    outdatedTexts = all();
    texts->SetCurrentLocale(texts->Languages()[random.Range(0, texts->Languages().Count())]);
    for (const std::string& text : all()) outdatedTexts.erase(text);
    outdatedFor = texts->CurrentLocale();
    outdatedFrom = engine::Time::Real + 5;
    return true;
}

static bool DoesNothing(const engine::Object& control) {
    auto button = control.Find<engine::Button>();
    if (!button || button->OnClick.HasSubscribers()) return false;
    if (button->Tint() == Colour{1, 1, 1}) return false; // it only shields what lies behind it
    for (const auto& part : control.All<engine::Component>()) {
        if (auto coloured = part.As<Keldrath::UIColorButton>()) {
            if (coloured->OnClickEvent.HasSubscribers()) return false;
        } else if (part.As<engine::IPointerClick>() || part.As<engine::IPointerDown>()) {
            if (!part.As<engine::Button>() && part->Described().Name() != "UiButton") return false;
        }
    }
    return true;
}

static void RequireCommandsToWork() {
    if (Service<CommandProcessor> commands; commands && commands->BlockedUntilGameRestart)
        throw Error("a command failed, or the server has refused one");
}

// The server compares the hashes of both states behind every batch, so one more command brings everything to light.
static void RequireEqualHashes(Driver& driver) {
    Service<CommandProcessor> commands;
    Service<IStorage> storage;
    if (!commands || !storage) return;
    commands->SetSyncAllowed(true); // also in the middle of a tutorial
    SharedLogicCommand::RuzivevedoDailyRewardsModule::RefreshTime();
    for (float start = engine::Time::Real; !commands->RAMBuffer.commandsList.IsEmpty() || storage->IsHaveAnyCommands();
         driver.NextFrame())
        if (engine::Time::Real - start > Driver::Patience) throw Error("the server does not take the last commands");
    RequireCommandsToWork();
}

static void TeachWanderer() {
    engine::Wanderer::DoesNothing = &DoesNothing;
    engine::Wanderer::GivesUp = [](const String& path) {
        return path.EndsWith("Matchmaking2/Cancel") || path.EndsWith("IngameCanvas/Exit") ||
               path.EndsWith("Window/Leave");
    };
    engine::Wanderer::Tempts = [](const String& path) {
        return path.EndsWith("Corner/Battle") || path.EndsWith("Content/Fight") || path.Contains("/BasesUiCtx/") ||
               path.EndsWith("Action/Upgrade");
    };
    engine::Wanderer::ChangeLanguage = &ChangeLanguage;
    engine::Wanderer::IsOutdated = &IsOutdated;
    engine::Wanderer::Inspect = &RequireCommandsToWork;
    engine::Wanderer::Conclude = &RequireEqualHashes;
    engine::Wanderer::MayOfferNothing = [] { return Utilities::IsBattleScene; };
    engine::Wanderer::IsTextKey = &IsTextKey;
    LocalizationData::OnMissingKey = [](const String& key) {
        if (LooksLikeKey(key.View())) keysWithoutText.insert(key.Std());
    };
}

static const engine::AppPart part("steps of the game", &TeachWanderer, [] {
    friends.clear();
    keysWithoutText.clear();
    outdatedTexts.clear();
});

} // namespace gameSteps
