#include "tools/selfplay/SelfPlayer.h"

#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/modules/AchievementsModule.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PlayerTitlesModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"
#include "sharedlogic/modules/SubmarineQuestEvents.h"
#include "sharedlogic/modules/SubmarineQuests.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

namespace {

class SecondHost : public SelfPlayer::Peer {
public:
    explicit SecondHost(Ref<Definitions> definitions) : _definitions(std::move(definitions)) {}
    Bytes Login(const Bytes& state) override {
        _host = New<SharedLogicCore>(Serializer::Deserialize<Ref<UserProfile>>(state), _definitions);
        return state;
    }
    void Replay(const CommandBatch& batch) override {
        _host->ApplyCommands(batch.commandsList);
        _host->OnExecuteScheduled();
        if (_host->GetStateControlHash() != batch.controlHash)
            throw Error("the hosts part in " + _host->CommandsInJson(batch.commandsList).Std());
    }

private:
    Ref<Definitions> _definitions;
    Ref<SharedLogicCore> _host;
};

} // namespace

SelfPlayer::SelfPlayer(Ref<Definitions> definitions, uint32_t seed, std::unique_ptr<Peer> peer)
    : _definitions(std::move(definitions)), _luck(seed), _peer(std::move(peer)) {
    if (!_peer) _peer = std::make_unique<SecondHost>(_definitions);
    std::array<uint8_t, 16> id;
    for (uint8_t& byte : id) byte = static_cast<uint8_t>(_luck());
    _device = New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid(id)), _definitions);
    Login();
}

template <CommandRecord C> typename C::Described_::Result SelfPlayer::Run(const C& command) {
    using Result = typename C::Described_::Result;
    _time = _time.AddSeconds(1);
    auto stamped = New<Command>({.Timestamp = _time.Ticks(),
                                 .SerialNumber = _device->CommandSerialNumber() + 1,
                                 .SerializedCommandData = PackCommand(command)});
    _batch.Add(stamped);
    ++_commands;
    auto process = [&](CommandResult result) {
        try {
            _device->Process(stamped, result);
        } catch (const std::exception& error) {
            throw Error(fmt::format("Command {}, {} {}: {}", _commands, C::Described_::Name(), Json::Write(command),
                                    error.what()));
        }
        dynamic_cast<IScheduledActionCaller&>(*_device).OnExecuteScheduled();
        for (const EnumValue& money : EnumNames<MoneyType>())
            if (Get<MoneyModule>().GetAmount(static_cast<MoneyType>(money.value)) < 0)
                throw Error(fmt::format("Command {}, {} {}: {} is below zero", _commands, C::Described_::Name(),
                                        Json::Write(command), money.name));
    };
    if constexpr (std::is_void_v<Result>) {
        process({});
        if (_batch.Count() > 20) Sync();
    } else {
        Result result = record::Mark<Result>::First();
        process(CommandResult::Into(result));
        if (_batch.Count() > 20) Sync();
        return result;
    }
}

void SelfPlayer::Login() {
    _device = _device->Fork(_peer->Login(_device->SerializedState()));
    _batch = {};
    Run(S::MigrationModule_OnUserLogin{});
    if (Get<PlayerIdentity>().FirstLoginTimestamp().Ticks() == 0) Run(S::PlayerIdentity_SetFirstLoginTime{});
    Run(S::RuzivevedoModule_LoadSavedSubmarine{});
    Run(S::BasesModule_Init{});
    Run(S::RuzivevedOpecialOffersModule_UpdateOffers{});
    FollowWeek();
    Run(S::FriendsModule_Update{});
    Run(S::CampaignGameModeModule_UpdateMissons{});
    if (Get<ConsumableModule>().GetConsumableAmount("torp_heavy_1") == 0) Run(S::FirstUserExperienceModule_ShowHints{});
}

void SelfPlayer::Sync() {
    if (_batch.IsEmpty()) return;
    try {
        _peer->Replay({.commandsList = _batch, .controlHash = _device->GetStateControlHash()});
    } catch (const std::exception& error) {
        throw Error(fmt::format("After command {}: {}", _commands, error.what()));
    }
    _batch = {};
}

void SelfPlayer::NotePlayTime(double minutes) {
    Pass(minutes);
    int before = static_cast<int>(_minutesPlayed / 60);
    _minutesPlayed += minutes;
    int hours = static_cast<int>(_minutesPlayed / 60);
    if (hours == before) return;
    const auto& money = Get<MoneyModule>();
    const auto& fleet = Get<RuzivevedoModule>();
    _report.push_back({hours, Get<ExperienceModule>().Level(), fleet.GetRuzivevedoCount(), fleet.GetMaxBoatTier(),
                       _matches, _boxes, money.GetAmount(MoneyType::MoneyTypeIngame),
                       money.GetAmount(MoneyType::MoneyTypeReal), Get<SubmarineRouletteModule>().Keys(),
                       money.GetAmount(MoneyType::MoneyTypeMaterials)});
}

void SelfPlayer::Play(int commands) {
    for (int until = _commands + commands; _commands < until;) {
        for (int battles = 3 + Draw(8); battles > 0 && _commands < until; --battles) {
            PlayBattle();
            VisitHangar();
            NotePlayTime(2);
        }
        Sync();
        Pass(60 * (4 + Draw(20))); // the player comes back later
        Login();
    }
    Sync();
}

// --- A battle, from the search to its rewards

void SelfPlayer::PlayBattle() {
    const auto& fleet = Get<RuzivevedoModule>();
    Ref<SubmarineItem> boat = fleet.GetActiveSubmarine();
    Ref<RuzivevedoFatigueDef> fatigue = fleet.GetFatigueDef(boat->ItemId, boat->FatigueLevel);
    Run(S::RuzivevedoModule_AddFatigue{});
    for (const Ref<ModuleSlotContext>& slot : boat->ModulesContexts)
        if (slot && slot->Amount > 0 && Chance(0.7))
            Run(S::ConsumableModule_ConsumeModule{boat->SerialId, slot->ModuleId});
    if (Chance(0.05) && fleet.GetCanAffordPaidRespawn()) Run(S::RuzivevedoModule_BuyPaidRespawn{});
    NotePlayTime(6);

    bool win = Chance(0.55), campaign = Chance(0.15), event = !campaign && Chance(0.15);
    auto result = New<BattleResult>();
    result->MatchId = Format("match-{}", ++_matches);
    result->Win = win;
    result->MVP = win && Chance(0.3);
    result->Kills = Draw(5);
    result->Assists = Draw(4);
    result->Level = Get<ExperienceModule>().Level();
    result->EndTimestamp = _time.Ticks();
    result->submarineId = boat->ItemId;
    result->XpMultiplier = result->MoneyMultiplier = result->TrophyMultiplier = 1;
    result->FatigueMultiplier = Decimal(fatigue ? fatigue->Reward : 1.f);
    result->MyTeamScore = 10 * Draw(10);
    result->EnemyTeamScore = 10 * Draw(10);
    RoundType modes[] = {RoundType::TQ_TEAMDEATHMATCH, RoundType::CAPTURE_THE_POINT, RoundType::TQ_SURVIVAL,
                         RoundType::MP_GRABPOINTS};
    result->GameMode = static_cast<int32_t>(modes[Draw(4)]);
    if (campaign) {
        Ref<CampaignMissionsDifficultyDef> level = Any(_definitions->CampaignMissionsDifficultyDefs);
        result->CampaignDefId = level->Id;
        result->GameMode = static_cast<int32_t>(_definitions->CampaignMissionDefDict.At(level->MissionId)->GameMode);
    }
    if (event) result->GameModeDefId = Any(_definitions->GameModeEventDefs)->Id;
    if (Chance(0.2)) result->FriendsInMatchCount = 1 + Draw(4);
    auto line = New<PlayerScores>();
    line->isLocalPlayer = true;
    line->id = 1001;
    line->submarineId = boat->ItemId;
    result->PlayerStats = {line};
    Run(S::BattleResultsModule_RegisterResult{result});

    Map<String, String> extra;
    extra.Set("1001FRAG_SCORE", Format("{}", Draw(6)));
    extra.Set("1001TOTAL_DAMAGE_DEALT", Format("{}", Draw(20000)));
    extra.Set("1001TOTAL_MISSLES_COUNT", "40");
    extra.Set("1001MISSLES_DAMAGE_COUNT", Format("{}", Draw(40)));
    extra.Set("1001CP_CAPTURED_COUNT", Format("{}", Draw(3)));
    auto end = New<MatchEnd>(
        {.MatchId = result->MatchId, .Result = win ? MatchResult::Win : MatchResult::Lose, .Extra = extra});
    _peer->OnMatchEnded(*end);
    if (_isForgetful && Chance(0.2))
        _ended.push_back(end); // the game was closed on reading "Victory": the news come at the next login
    else
        HearOfEnd(end);
    if (!_isForgetful || Chance(0.8)) ClaimResults();
    Run(S::QuestModule_IncrementQuestByTypeSL{SubmarineQuestType::KILL_ENEMIES_ANY, result->Kills});
    Run(S::ConsumableModule_SpendEmblems{});
    Run(S::ConsumableModule_Refill{boat->SerialId});
}

void SelfPlayer::HearOfEnd(const Ref<S::MatchEnd>& end) {
    Run(S::BattleResultsModule_MatchEnd{end});
    if (Chance(0.05)) Run(S::BattleResultsModule_MatchEnd{end}); // delivered twice
    const auto& results = Get<BattleResultsModule>().Results();
    if (!results.Any([&](const Ref<BattleResult>& result) { return result->MatchId == end->MatchId; }))
        throw Error(fmt::format("The result of {} is lost", end->MatchId));
    _unclaimed.insert(end->MatchId);
}

void SelfPlayer::ClaimResults() {
    while (Ref<BattleResult> result = Get<BattleResultsModule>().Result()) {
        int32_t due = Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame) + result->Money; // a level pays besides
        Run(S::BattleResultsModule_ClaimReward{result->MatchId});
        if (Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame) < due)
            throw Error(fmt::format("{} was not paid", result->MatchId));
        _unclaimed.erase(result->MatchId);
        _leaguePoints += result->LeaguePoints;
    }
    if (!_unclaimed.empty()) throw Error(fmt::format("The result of {} was never offered", *_unclaimed.begin()));
}

// --- The hangar

void SelfPlayer::VisitHangar() {
    if (!_isForgetful || Chance(0.2)) ClaimThings();
    OpenBoxes();
    Upgrade();
    BuyBoats();
    FitModules();
    if (Chance(0.2)) Paint();
    if (Chance(0.3)) TendBases();
    if (Chance(0.1)) TransferBoats();
    if (Chance(0.1)) Shop();
    if (Chance(0.3)) DoSomethingSenseless();
}

void SelfPlayer::ClaimThings() {
    for (int32_t level : Get<ExperienceModule>().GetLevelsToClaim()) {
        const char* type = level == 2 ? "Levelupsecondlevel" : level == 3 ? "Levelupthirdlevel" : "Levelup";
        if (!Run(S::RouletteModule_OpenBoxTyped{Get<ExperienceModule>().GetLevelUpBoxId(level), type}))
            throw Error(fmt::format("The box of level {} stays closed", level));
        ++_boxes;
        Run(S::ExperienceModule_LevelClaimed{level});
    }
    ClaimDailyRewards();
    if (Chance(0.1)) Run(S::DailyRewardsConcreteModule_ClaimAllRewards{false});
    for (const Ref<QuestState>& quest : Get<SubmarineQuests>().QuestStates())
        if (quest->CompleteRegistred && !quest->RevenueUsed)
            Run(S::QuestModule_GiveQuestRevenue{quest->Id, Chance(0.1)});
    if (Chance(0.1)) {
        List<Ref<QuestState>> quests = Get<SubmarineQuests>().QuestStates();
        Ref<QuestState> quest = Any(quests);
        if (Ref<QuestDef> def = _definitions->QuestDefDict.GetOr(quest->Id, nullptr);
            def && def->QuestClass == QuestClass::Regular)
            Run(S::QuestModule_RerollQuest{quest->Id});
    }
    const auto& weekly = Get<SubmarineQuestEvents>();
    if (weekly.IsComplitedEvent() && !weekly.IsCliamReward())
        for (const Ref<QuestEventDef>& event : _definitions->QuestEventDefs)
            if (event->EventIndex == weekly.GetQuestGroupfromIndex() &&
                Run(S::SubmarineRouletteModule_OpenBoxQuest{event->ChestId}))
                Run(S::SubmarineQuestEvents_EventRewardClaimed{});
    for (const Ref<GameModeEventDef>& event : _definitions->GameModeEventDefs)
        if (Get<GameModeEventModule>().HasUnclaimedEventReward(event->Id))
            Run(S::GameModeEventModule_ClaimEventReward{event->Id, "event"});
    for (const Ref<CampaignMissionsDifficultyDef>& level : _definitions->CampaignMissionsDifficultyDefs)
        if (Get<CampaignGameModeModule>().HasUnclamedReward(level))
            Run(S::CampaignGameModeModule_ClaimMissionReward{level->Id, "campaign"});
}

void SelfPlayer::OpenBoxes() {
    for (const Ref<PirateBoxChestDef>& box : _definitions->PirateBoxChestDefs) {
        if (Get<SubmarineRouletteModule>().Keys() >= box->CostKeys && Chance(0.5) &&
            Run(S::RouletteModule_OpenBox{box->Id, false}))
            ++_boxes;
        if (box->ForFree && Chance(0.2) && Run(S::RouletteModule_OpenBox{box->Id, true})) ++_boxes;
    }
}

void SelfPlayer::Upgrade() {
    const auto& fleet = Get<RuzivevedoModule>();
    const auto& upgrades = Get<SubmarineUpgradesModule>();
    int32_t slot = fleet.ActiveSubmarineIndex();
    for (const EnumValue& part : EnumNames<SubmarineBlueprintType>()) {
        auto type = static_cast<SubmarineBlueprintType>(part.value);
        if (type == SubmarineBlueprintType::None || !upgrades.CanUpgrade(type, fleet.GetActiveSubmarine())) continue;
        int32_t before = upgrades.SubmarineLevel(slot);
        Run(S::SubmarineUpgradesModule_TryUpgrade{type, slot, 0});
        if (upgrades.SubmarineLevel(slot) == before) continue;
        Ref<SubmarineItem> boat = fleet.GetActiveSubmarine();
        Run(S::PerksModule_LevelUp{boat, upgrades.SubmarineLevel(slot)});
        List<String> perks = Get<PerksModule>().PerksToChoose(boat->SerialId);
        if (!perks.IsEmpty()) Run(S::PerksModule_ChoosePerk{boat->SerialId, Any(perks)});
    }
}

bool SelfPlayer::LeadsToTheTop(const String& boat) const {
    if (!_definitions->SubmarineDefDict.Has(boat)) return false; // a boat's level may open a medal too
    if (_definitions->SubmarineDefDict.At(boat)->Tier == Get<RuzivevedoModule>().MaxAcceptableTier()) return true;
    return _definitions->LockerDefs.Any([&](const Ref<LockerDef>& locker) {
        return locker->LockerType == LockerType::Submarine && locker->LockDefId == boat && LeadsToTheTop(locker->Tag);
    });
}

// The dearest boat that fits the purse, of a line that goes all the way. If it is a step up, it becomes the active one.
void SelfPlayer::BuyBoats() {
    const auto& fleet = Get<RuzivevedoModule>();
    const auto& money = Get<MoneyModule>();
    Ref<SubmarineDef> best;
    for (const Ref<SubmarineDef>& def : _definitions->SubmarineDefs)
        if (def->Playable && LeadsToTheTop(def->Id) && !fleet.HasSubmarine(def->Id) &&
            !Get<LockerModule>().IsLocked(def->LockerTagId) && money.EnoughMoneyForAll(fleet.GetPrices(def->Id)) &&
            (fleet.GetRuzivevedoCount() < 3 || def->Tier > fleet.GetMaxBoatTier()) && (!best || def->Tier > best->Tier))
            best = def;
    if (!best) return;
    if (fleet.GetEmptySlot() < 0 && fleet.SlotAvailableToBuy() &&
        money.EnoughMoney(_definitions->PriceDefDict.At(fleet.GetNextSlot()->PriceId)))
        Run(S::RuzivevedoModule_BuyNextSlot{});
    if (fleet.GetEmptySlot() < 0) {
        for (int32_t slot = 0; slot < fleet.SlotsCount(); ++slot)
            if (slot != fleet.ActiveSubmarineIndex() && !fleet.SlotIsEmpty(slot)) {
                Run(S::RuzivevedoModule_SaleSubmarine{fleet.GetSubmarine(slot)->SerialId});
                break;
            }
    }
    int32_t slot = fleet.GetEmptySlot();
    if (slot < 0) return;
    Run(S::RuzivevedoModule_BuyAndEquipSubmarine{best->Id, slot});
    if (String active = fleet.GetActiveSubmarine()->ItemId;
        best->Tier > fleet.GetSubmarineDef(active)->Tier || !LeadsToTheTop(active))
        Run(S::RuzivevedoModule_SetActiveSubmarine{fleet.GetSubmarine(slot)->SerialId});
}

void SelfPlayer::FitModules() {
    const auto& modules = Get<ConsumableModule>();
    Ref<SubmarineItem> boat = Get<RuzivevedoModule>().GetActiveSubmarine();
    List<String> ids = modules.GetModulesIds(SubmarineFaction::None, SubmarineType::None);
    if (ids.IsEmpty()) return;
    String id = Any(ids);
    int32_t slot = Draw(boat->ModulesContexts.Count());
    Ref<ModuleSlotContext> there = boat->ModulesContexts[slot];
    if (there && Chance(0.5))
        Run(S::ConsumableModule_ChangeModule{boat->SerialId, there->ModuleId, id, slot});
    else
        Run(S::ConsumableModule_EquipModule{boat->SerialId, id, slot});
}

void SelfPlayer::Paint() {
    List<ColorAmount> colours = Get<CustomizationModule>().GetAvailableColorsList();
    if (!colours.IsEmpty()) Run(S::CustomizationModule_EquipColor{Any(colours).ColorId, 5, 100});
    Run(S::CustomizationModule_EquipDecals{Any(_definitions->SubmarineDecalsDefs)->Id, 1, "", "", "", "", ""});
    if (Chance(0.3)) Run(S::CustomizationModule_RemoveColor{""});
}

// --- The map of bases

void SelfPlayer::TendBases() {
    const auto& bases = Get<BasesModule>();
    if (int owned = bases.GetAvailableBasesList().Count(); owned <= 5) {
        auto [soft, materials] = bases.PriceOfNextBase();
        Run(S::BasesModule_BuyNewBase{Format("BaseName{}", owned), soft->Id, materials->Id});
    }
    Run(S::BasesModule_RefreshHQState{});
    for (const BaseInfo& base : bases.GetAvailableBasesList()) {
        if (base.Id == BasesModule::Headquarters) continue;
        if (base.Level < 5 && Chance(0.2)) {
            auto [soft, materials] = bases.PriceOfUpgrade(base.Level + 1);
            Run(S::BasesModule_UpgradeBase{base.Id, soft->Id, materials->Id});
        }
        Run(S::BasesModule_RefreshMissionPool{base.Id});
        Run(S::BasesModule_AddMissionToAvailableFromPool{base.Id, 5});
        for (const MissionInProgressInfo& mission : base.MissionInProgressList)
            if (mission.FinishTimestamp < _time.Ticks()) Run(S::BasesModule_FinishMission{mission, base});
        List<MissionInfo> offers = bases.GetActiveMissionList(base.Id);
        if (offers.IsEmpty()) continue;
        MissionInfo offer = Any(offers);
        if (Chance(0.2)) Run(S::BasesModule_RerollMission{base.Id, offer.Id});
        List<Ref<SubmarineItem>> boats = bases.GetAvailableBoatsIds(base.Id);
        bool running = base.MissionInProgressList.Any(
            [&](const MissionInProgressInfo& mission) { return mission.MissionId == offer.Id; });
        if (boats.IsEmpty() || running) continue;
        Run(S::BasesModule_StartMission{{.MissionId = offer.Id,
                                         .RuzivevedoOnMission = {boats[0]},
                                         .MissionLevel = offer.MissionLevel,
                                         .Duration = offer.Duration,
                                         .Power = offer.Power,
                                         .BonusReward = offer.BonusReward},
                                        base});
    }
}

SelfPlayer::BaseLog SelfPlayer::SailFromBase(const List<String>& boats, int upgrades, int days) {
    const String id = "BaseName1";
    Run(S::BasesModule_BuyNewBase{id, "Base1BuildSoft", "Base1BuildMats"});
    for (int i = 0; i < boats.Count(); i++) {
        auto boat = New<SubmarineItem>();
        boat->SerialId = 1000 + i;
        boat->ItemId = boats[i];
        boat->HullLevel = upgrades;
        Run(S::BasesModule_AttachBoatToBase{boat, id});
    }
    BaseLog log;
    int missions = 0;
    for (int day = 0; day < days; day++)
        for (int hoursToNext : {5, 6, 13}) {
            int finished = LookIntoBase(id);
            missions += std::max(finished, 0);
            log.visitsInVain += finished < 0;
            Sync();
            Pass(hoursToNext * 60 - 5);
        }
    log.missionsADay = static_cast<double>(missions) / days;
    return log;
}

bool SelfPlayer::MayReroll() {
    const auto& bases = Get<BasesModule>();
    if (bases.GetRerollCount() >= 3 && bases.GetRerollTime() < _time.Ticks()) Run(S::BasesModule_RefreshRerollTime{});
    return bases.GetRerollCount() < 3;
}

int SelfPlayer::LookIntoBase(const String& id) {
    const auto& bases = Get<BasesModule>();
    int finished = 0;
    Run(S::BasesModule_RefreshMissionPool{id});
    for (int minute = 0; minute < 5; minute++, Pass(1)) {
        BaseInfo base = bases.GetBaseInfoById(id);
        for (const MissionInProgressInfo& mission : Clone(base.MissionInProgressList))
            if (mission.FinishTimestamp < _time.Ticks()) {
                Run(S::BasesModule_FinishMission{mission, base});
                finished++;
            }
        if (bases.GetBaseInfoById(id).NextMissionTimestamp < _time.Ticks())
            Run(S::BasesModule_AddMissionToAvailableFromPool{id, 5});

        // Each mission gets the first free boats that are strong enough together, in places that take any. One that is too
        // strong for all of them is rerolled.
        List<MissionInfo> offers = bases.GetActiveMissionList(id);
        std::ranges::sort(offers.Std(), {}, &MissionInfo::Power);
        for (const MissionInfo& offer : offers) {
            if (!bases.GetMIPById(id, offer.Id).MissionId.IsNull()) continue;
            List<Ref<SubmarineItem>> atSea = bases.GetBoatsOnMIPList(id), team;
            int places = 6 - !offer.WeightLocker.IsNull() - !offer.FractionLocker.IsNull() - !offer.TierLocker.IsNull();
            for (const Ref<SubmarineItem>& boat : bases.GetAvailableBoatsIds(id))
                if (team.Count() < places && bases.CalculatePower(team, true, false) < offer.Power &&
                    !atSea.Any([&](const Ref<SubmarineItem>& other) { return other->SerialId == boat->SerialId; }))
                    team.Add(boat);
            if (bases.CalculatePower(team, true, false) >= offer.Power)
                Run(S::BasesModule_StartMission{{.MissionId = offer.Id, .RuzivevedoOnMission = team}, base});
            else if (atSea.IsEmpty() && MayReroll())
                Run(S::BasesModule_RerollMission{id, offer.Id});
        }
    }
    return finished == 0 && bases.GetBaseInfoById(id).MissionInProgressList.IsEmpty() ? -1 : finished;
}

void SelfPlayer::TransferBoats() {
    const auto& bases = Get<BasesModule>();
    const auto& fleet = Get<RuzivevedoModule>();
    List<BaseInfo> all = bases.GetAvailableBasesList();
    if (all.Count() < 2) return;
    String base = all[1 + Draw(all.Count() - 1)].Id;
    Ref<SubmarineItem> active = fleet.GetActiveSubmarine(), other = fleet.GetFirstNotEmptySub(active->SerialId);
    if (other && bases.IsThereAnyEmptySlot(base)) {
        Run(S::BasesModule_RefreshHQState{});
        Run(S::RuzivevedoModule_TransferSubmarineFromHQ{other->SerialId});
        Run(S::BasesModule_TransferBoat{Clone(other), BasesModule::Headquarters, base, false});
        int32_t price = Run(S::BasesModule_GetForceTransferPrice{base});
        if (Chance(0.5) && Get<MoneyModule>().EnoughMoney(MoneyType::MoneyTypeReal, price))
            Run(S::BasesModule_ForceTransfer2{base, price});
    }
    List<Ref<SubmarineItem>> there = bases.GetAvailableBoatsIds(base);
    if (there.IsEmpty()) return;
    Ref<SubmarineItem> visitor = Any(there);
    Run(S::BasesModule_ChooseSubBaseBoat{base, visitor->SerialId}); // look at it in the hangar
    FitModules();
    if (Chance(0.2)) Run(S::BasesModule_SellBoat{base, visitor->SerialId});
    Run(S::RuzivevedoModule_LoadSavedSubmarine{});
    Run(S::BasesModule_UpdateVisualSlots{base});
    Run(S::BasesModule_ClearReadyClaimedBoats{});
}

void SelfPlayer::Shop() {
    const auto& shop = Get<SubmarinePremiumShopModule>();
    Ref<PremiumShopItemDef> item = Any(_definitions->PremiumShopItemDefs);
    if (shop.IsItemIngamePrice(item)) {
        if (Get<MoneyModule>().EnoughMoney(shop.GetItemIngamePrice(item)))
            Run(S::SubmarinePremiumShopModule_BuyPremiumItemForHard{item->Id});
    } else if (PaysRealMoney && Chance(0.1)) {
        Run(S::PremiumShopModule_SetDeveloperPayload{""});
        Run(S::PremiumShopModule_ClaimItem{item->SkuId, New<EnginePurchaseReceipt>({.Store = "local"})});
    }
}

// --- Months and years

void SelfPlayer::Live(int days) {
    constexpr double Premium = 0.06, StaysAway = 0.04, WrongClock = 0.02;
    constexpr int LongestAbsence = 40, FarAhead = 4000; // days
    _isForgetful = true;
    DateTime today = _time;
    for (int day = 0; day < days; ++day, today = today.AddDays(1)) {
        if (Chance(StaysAway)) {
            int away = Draw(LongestAbsence);
            day += away;
            today = today.AddDays(away);
        }
        _time = today.AddHours(Draw(12));
        if (Chance(WrongClock)) _time = _time.AddHours(1 + Draw(24 * FarAhead));
        Login();
        if (Chance(0.6)) FollowLeague();
        if (Chance(Premium)) Run(S::PremiumModule_BuyPremiumPackage{"premium_days_3"});
        for (const Ref<S::MatchEnd>& end : std::exchange(_ended, {})) HearOfEnd(end);
        ClaimDailyRewards();
        for (int battles = Draw(6); battles > 0; --battles) {
            PlayBattle();
            VisitHangar();
        }
        if (Chance(0.6)) ClaimEverything();
        Sync();
    }
}

// The regular reward is due a day after the last one, and once more when that one was taken by a clock that was ahead.
// Premium pays each day of the present week once.
void SelfPlayer::ClaimDailyRewards() {
    constexpr int DaysOfWeek = 7;
    DateTime now = _time.AddSeconds(1);
    bool isDue = !_lastDaily || now - *_lastDaily >= TimeSpan(24, 0, 0) || *_lastDaily - now > TimeSpan(0, 5, 0);
    _dailyClaims += isDue;
    int expected = isDue;
    if (Get<PremiumModule>().IsPremiumActive(now))
        for (int claim = _dailyClaims - (_dailyClaims - 1) % DaysOfWeek; claim <= _dailyClaims; ++claim)
            expected += _premiumPaid.insert(claim).second;
    int paid = Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{}).Count();
    if (isDue) _lastDaily = _time;
    if (paid != expected)
        throw Error(
            fmt::format("Daily reward {}, {}: {} paid, {} due", _dailyClaims, _time.ToString(), paid, expected));
}

// The week that ends pays what was earned in it.
void SelfPlayer::FollowWeek() {
    const auto& week = Get<SubmarineQuestEvents>();
    int expected = 0, complete = 0, paid = 0;
    if (week.SavedWeekIndex() != QuestEventsModule::EventWeekIndex(_time.AddSeconds(1))) {
        for (const Ref<QuestState>& quest : Get<SubmarineQuests>().QuestStates()) {
            Ref<QuestDef> def = _definitions->QuestDefDict.GetOr(quest->Id, nullptr);
            if (!def || def->QuestClass != QuestClass::Weekly) continue;
            complete += quest->CompleteRegistred;
            expected += quest->CompleteRegistred && !quest->RevenueUsed;
        }
        bool hasBox = complete == QuestEventsModule::QuestsOnBeginningOfEvent && !week.IsCliamReward();
        expected += hasBox; // at least
    }
    int listener = week.OnEndedEventPaid.Subscribe([&](const List<Ref<ChestsRewardDef>>& all) { paid = all.Count(); });
    Run(S::QuestEventsModule_UpdateEvent{});
    week.OnEndedEventPaid.Unsubscribe(listener);
    if (paid < expected || (paid > 0 && expected == 0))
        throw Error(fmt::format("The week before {}: {} paid, {} due", _time.ToString(), paid, expected));
}

// Each point counts in one season, and each season that was fought pays once.
void SelfPlayer::FollowLeague() {
    Sync();
    Ref<S::LeaguePlayerInfo> present = _peer->JoinLeague(_time);
    if (!present) return;
    for (const Ref<SeasonEndInfo>& end : present->UnclaimedRewards) {
        if (!Run(S::LeaguesModule_ClaimRewards{end}) && Get<LeaguesModule>().GetRewardDef(end))
            throw Error(fmt::format("Season {} does not pay on {}", end->Season, _time.ToString()));
        _pointsPaid += end->Score;
    }
    Sync();
    present = _peer->JoinLeague(_time);
    if (!present->UnclaimedRewards.IsEmpty() || _pointsPaid + present->Score != _leaguePoints)
        throw Error(fmt::format("Leagues on {}: {} points earned, {} paid, {} in this season, {} seasons still to pay",
                                _time.ToString(), _leaguePoints, _pointsPaid, present->Score,
                                present->UnclaimedRewards.Count()));
}

// Whoever takes all there is leaves nothing behind.
void SelfPlayer::ClaimEverything() {
    ClaimResults();
    for (int times = 0; times < 50 && (times == 0 || Get<SubmarineQuests>().AnyCompletedQuests()); ++times)
        ClaimThings(); // one completes the next
    TendBases();
    const auto& quests = Get<SubmarineQuests>();
    std::string left;
    if (Get<BattleResultsModule>().Result()) left += " a battle's result,";
    if (quests.AnyCompletedQuests()) left += " a quest,";
    if (!Get<ExperienceModule>().GetLevelsToClaim().IsEmpty()) left += " a level,";
    if (Get<GameModeEventModule>().HasAnyUnclaimedReward()) left += " an event's box,";
    for (const MissionInProgressInfo& mission : Get<BasesModule>().GetAllMips())
        if (mission.FinishTimestamp > _time.AddHours(mission.Duration + 1).Ticks()) left += " a mission's pay,";
    if (!left.empty()) throw Error(fmt::format("Out of reach on {}:{}", _time.ToString(), left));
}

// What damaged or hostile clients send, and screens in a hurry: all of it is refused without a word.
void SelfPlayer::DoSomethingSenseless() {
    switch (Draw(16)) {
    case 0: return Run(S::RuzivevedoModule_SetActiveSubmarine{9999});
    case 1: return Run(S::RuzivevedoModule_SaleSubmarine{Get<RuzivevedoModule>().GetActiveSubmarine()->SerialId});
    case 2: return Run(S::CustomizationModule_EquipColor{"color_1", 0, -100000});
    case 3: return Run(S::CustomizationModule_BuyColorForReal{"color_1", 5, -100000});
    case 4:
        return Run(S::SubmarineUpgradesModule_TryRefundBlueprints{MoneyType::MoneyTypeReal, -500,
                                                                  SubmarineBlueprintType::Hull, 1, 1});
    case 5: return Run(S::PeriodicEventsModule_BuyResetEventDailyCount{MoneyType::MoneyTypeReal, -500});
    case 6: return Run(S::BasesModule_ForceTransfer2{"BaseName1", -500});
    case 7: return Run(S::BattleResultsModule_ClaimReward{"match-0"});
    case 8:
        return static_cast<void>(Run(
            S::BasesModule_FinishMission{{.MissionId = "7", .Duration = 8, .Power = 1 << 30}, {.Id = "BaseName1"}}));
    case 9: return static_cast<void>(Run(S::BasesModule_GiveBonusReward{"boat_west_t2_prem"}));
    case 10: return static_cast<void>(Run(S::CampaignGameModeModule_ClaimMissionReward{"c1_m0_easy", "campaign"}));
    case 11: return static_cast<void>(Run(S::MessageInboxModule_ClaimCustomReward{5, "hard_currency", 100000}));
    case 12: return Run(S::BasesModule_SellBoat{"BaseName1", 1});
    case 13: return Run(S::ExperienceModule_LevelClaimed{77});
    case 14:
        if (_peer->KnowsSeasons()) return;
        return static_cast<void>(Run(S::LeaguesModule_ClaimRewards{New<SeasonEndInfo>(
            {.Season = 1 + Draw(40), .DivisionPlace = 1 + Draw(60), .LeagueLevel = Draw(30), .LeagueChange = 0})}));
    default: return Run(S::PlayerIdentity_SetPlayerName{Format("Captain {}", Draw(100))});
    }
}
