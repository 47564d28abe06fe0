/*
 * Spreads the base screen's rows over three containers by place, then sizes the zones and lays
 * reward bands beside them. The base calls Clean, then FillLeaderboard, which asks ContainerOf for
 * each row's place. A separate routine writes the time left and is restarted whenever the screen
 * is enabled or gets new top info.
 */
#include "game/ui/leagues/UiLeaderboardDivisionScreen.h"

#include "game/core/UIExtensions.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/LeaguesModule.h"

using namespace engine;

COMPONENT(UiLeaderboardDivisionScreen, BASE(UiLeaderboardScreen), FIELD(_TopItemContainer), FIELD(_DownItemContainer),
          FIELD(_rewardContainer), FIELD(_TopItemTransform), FIELD(_AllItemTransform), FIELD(_DownItemTransform),
          FIELD(_rewardPrefab), FIELD(_time), FIELD(_topImage), FIELD(_allImage), FIELD(_downImage), FIELD(_nextImage),
          FIELD(_previousImage), FIELD(_colorTimeWarning), FIELD(_colorTimeEnd), FIELD(_hint))

void UiLeaderboardDivisionScreen::OnEnabled() {
    UiLeaderboardScreen::OnEnabled();
    RestartCountdown();
}

void UiLeaderboardDivisionScreen::SetTopInfo(int32_t leagueLvl, int64_t score, int32_t topAmount) {
    UiLeaderboardScreen::SetTopInfo(leagueLvl, score, topAmount);
    // A step to a level without a league yields no icon, and that image keeps its sprite.
    for (const auto& [image, step] :
         {std::pair(_topImage, 0), {_allImage, 0}, {_downImage, 0}, {_nextImage, 1}, {_previousImage, -1}})
        if (Ref<Sprite> icon = UiLeaderboardNameItem::IconOf(leagueLvl + step); image && icon) image->SetSprite(icon);
    RestartCountdown();
}

// ---- zones and rewards

// As the game server counts them.
UiLeaderboardDivisionScreen::Zones UiLeaderboardDivisionScreen::ZonesOf(int players, float upCoeff, float downCoeff) {
    auto count = static_cast<float>(players);
    // The two round differently: 10 players at 0.25 give 2.5, which is 3 rows up but 2 down, as
    // nearbyint by default takes a half to the even number.
    return {static_cast<int>(std::ceil(count * upCoeff)), static_cast<int>(std::nearbyint(count * downCoeff))};
}

void UiLeaderboardDivisionScreen::Clean() {
    for (const Ref<Transform>& container : {_TopItemContainer, _itemContainer, _DownItemContainer, _rewardContainer})
        UIExtensions::DestroyChildren(*container);
}

// With 10 rows and zones of 3 and 2, indices 0 to 2 go up, 3 to 7 stay, 8 and 9 go down. The top
// is tested first and wins if the zones overlap.
Transform& UiLeaderboardDivisionScreen::ContainerOf(int index, int count) {
    return index < _zones.top             ? *_TopItemContainer
           : index >= count - _zones.down ? *_DownItemContainer
                                          : *_itemContainer;
}

void UiLeaderboardDivisionScreen::FillLeaderboard(const UiLeaderboardScreenData& data, const Profiles& profiles) {
    int count = data.Ranks.Count();
    // Has to be set before the base fills the rows, because ContainerOf reads it for each one.
    _zones = ZonesOf(count, _leaguesModule->GetUpCoeff(_leagueLevel), _leaguesModule->GetDownCoeff(_leagueLevel));
    if (_hint) _hint->SetKey(_leaguesModule->GetUpCoeff(_leagueLevel) > 0 ? "league_hint" : "league_hint_top");
    UiLeaderboardScreen::FillLeaderboard(data, profiles);

    // Sizes a zone to its rows but not below the given least, hides it when it has none, and
    // returns the height for the sum below.
    auto fit = [this](UiTransform& zone, const Transform& rows, float least) {
        zone.SetHeight(std::max(least, static_cast<float>(rows.ChildCount()) * RowHeight()));
        zone.Owner().SetActive(rows.ChildCount() > 0);
        return zone.Height();
    };
    float outer = fit(*_TopItemTransform, *_TopItemContainer, 0) + fit(*_DownItemTransform, *_DownItemContainer, 0);
    // The middle takes at least what the outer zones leave of the view: 600 high with 200 used
    // outside makes 400, even for three rows of 50.
    fit(*_AllItemTransform, *_itemContainer, _scroll->ViewRect().height - outer);
    if (auto rewards = _leaguesModule->GetRewardDefs(_leagueLevel, count)) SetReward(rewards, count);
}

// Tops of 1, 5 and 20 with 12 players give bands of 1, 4 and 7 rows. The definitions must come
// with rising tops, since one that reaches no further than the places already covered is skipped.
void UiLeaderboardDivisionScreen::SetReward(const List<Ref<S::LeagueRewardDef>>& rewards, int players) {
    int covered = 0;
    for (const Ref<S::LeagueRewardDef>& reward : rewards) {
        int rows = std::min(reward->Top, players) - covered;
        if (rows <= 0) continue;
        covered += rows;
        Ref<Object> band = _rewardPrefab->Owner().Copy({.parent = &_rewardContainer->Owner()});
        band->Find<UiLeaderboardRewardItem>()->SetViewReward(reward->ChestId);
        UiTransform::Of(*band).SetHeight(static_cast<float>(rows) * RowHeight());
    }
}

// ---- the season's end

void UiLeaderboardDivisionScreen::RestartCountdown() {
    // The old routine ends first, so that two never write to the same text.
    _countdown.Stop();
    // While the screen is hidden no routine is started; OnEnabled comes back here.
    if (Owner().IsActiveInHierarchy()) _countdown = StartRoutine(Countdown());
}

Routine UiLeaderboardDivisionScreen::Countdown() {
    constexpr int64_t Hour = 3600;
    // The time left is taken anew from the shared clock on each pass, so late wake-ups do not add
    // up.
    for (int64_t left; (left = GetTimeForEnd(_sharedTime->Now()).Ticks / TimeSpan::TicksPerSecond) > 0;) {
        // Hours do not wrap at a day: 93784 seconds show as 26:03:04.
        _time->SetText(Format("{:02}:{:02}:{:02}", left / Hour, left / 60 % 60, left % 60));
        // The tighter limit is tested first; exactly two hours already has the end colour, exactly
        // eight the warning.
        _time->SetColour(left <= 2 * Hour ? _colorTimeEnd : left <= 8 * Hour ? _colorTimeWarning : Colour{1, 1, 1, 1});
        co_await Seconds(1);
    }
    _time->SetText("");
}
