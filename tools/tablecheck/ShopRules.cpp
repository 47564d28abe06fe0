// Rewards, boxes, quests, and what the shop sells.
#include "sharedlogic/modules/QuestTypes.h"
#include "tools/tablecheck/Checker.h"

#include <cmath>
#include <regex>

static bool IsCounted(std::string_view questType) {
    const std::string pattern = std::regex_replace(std::string(questType), std::regex("_[0-9]+$"), "_{0}");
    return std::ranges::any_of(SubmarineQuestType::Counted,
                               [&](std::string_view counted) { return counted == questType || counted == pattern; });
}

// ---- rewards, boxes, quests, shop

void Checker::CheckRewards() {
    static constexpr const char* TargetOfType[][3] = {{"submarine", "Vodurivoro", "Id"},
                                                      {"premium", "Premium", "Id"},
                                                      {"event_points", "GameModeEvents", "Id"},
                                                      {"locker", "Lockers", "Tag"}};
    static const std::set<std::string_view> types = {"soft_currency",    "hard_currency",
                                                     "key_currency",     "material_currency",
                                                     "collect_currency", "bp",
                                                     "module",           "torpedo",
                                                     "emblem",           "color",
                                                     "submarine",        "premium",
                                                     "event_points",     "locker"};
    for (const TableRow& reward : Page("ChestRewards")) {
        std::string_view type = reward.Text("ItemType"), item = reward.Text("ItemId");
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "ChestRewards", reward.Id(), column, std::move(problem));
        };
        demand(types.contains(type), "ItemType", fmt::format("\"{}\" is unknown", type));
        demand(reward.Whole("Amount") > 0, "Amount", "must be above 0");
        for (const auto& [kind, page, column] : TargetOfType)
            if (type == kind) demand(Has(page, column, item), "ItemId", fmt::format("no {} \"{}\"", page, item));
        if (type == "collect_currency")
            demand(item.starts_with("MoneyTypeCollect") && EnumFrom<MoneyType>(item), "ItemId",
                   "is no currency to collect");
        if (type == "bp" && !item.empty())
            demand(EnumFrom<SubmarineBlueprintType>(item).has_value(), "ItemId", "is no part of a boat");
        if ((type == "module" || type == "torpedo" || type == "emblem" || type == "color") && !item.empty())
            demand(Has("Modules", "Id", item), "ItemId", "is no module");
    }
    std::map<std::string_view, bool> grants;
    for (const TableRow& entry : Page("ChestRewardsPool")) {
        const TableRow* reward = Page("ChestRewards").Find("Id", entry.Text("RewardId"));
        // What weighs nothing is only seen on the box's reel.
        Demand(entry.Whole("RewardWeight") >= 0, "ChestRewardsPool", entry.Text("Tag"), "RewardWeight",
               "must not be below 0");
        if (!reward) continue;
        Demand(reward->Text("ItemType") != "submarine", "ChestRewardsPool", entry.Text("Tag"), "RewardId",
               "boats are never drawn");
        grants[entry.Text("Tag")] |= reward->Text("ItemType") != "locker" && entry.Whole("RewardWeight") > 0;
    }
    for (const auto& [pool, granted] : grants)
        Demand(granted, "ChestRewardsPool", pool, "", "has nothing that can always be given");

    bool ultra = false, free = false;
    std::set<int> rarities;
    for (const TableRow& box : Page("PirateBoxChests")) {
        ultra |= box.Id().find("ultra") != std::string_view::npos;
        free |= box.Is("ForFree");
        rarities.insert(box.Whole("Rarity"));
    }
    Demand(ultra && free && rarities.contains(0) && rarities.contains(1), "PirateBoxChests", "", "",
           "needs an \"ultra\" box, a free one, and rarities 0 and 1");
    for (const TableRow& box : Page("PirateBoxes"))
        Demand(box.Whole("BonusSoftMin") <= box.Whole("BonusSoftMax"), "PirateBoxes", box.Id(), "BonusSoftMin",
               "is above the maximum");

    const auto& days = Page("DailyRewards").rows;
    Demand(days.size() >= 14, "DailyRewards", "", "", "needs at least 14 rows");
    for (size_t i = 0; i < days.size(); ++i)
        Demand(days[i].Id() == std::to_string(i + 1) &&
                   days[i].Whole("WeekIndex") == static_cast<int>(i / 7) + days[0].Whole("WeekIndex"),
               "DailyRewards", days[i].Id(), "Id", "days count from 1, seven a week");
    int titles = 0;
    for (const TableRow& title : Page("PlayerTitles"))
        titles += title.Is("IsDefault") && title.Text("LockerTagId").empty();
    Demand(titles == 1, "PlayerTitles", "", "IsDefault", "exactly one free default");
}

void Checker::CheckQuests() {
    std::map<int, std::vector<const TableRow*>> weekly;
    for (const TableRow& quest : Page("Quests")) {
        std::string_view kind = quest.Text("QuestClass");
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "Quests", quest.Id(), column, std::move(problem));
        };
        demand(IsCounted(quest.Text("QuestType")), "QuestType", "nothing counts that deed");
        if (kind == "Regular") demand(quest.Whole("CooldownTime") > 0, "CooldownTime", "must be above 0");
        if (kind == "Everyday")
            demand(quest.Is("AddToDefaultState") && quest.Is("KeepInState"), "KeepInState", "daily quests stay");
        if (kind == "Weekly") {
            weekly[quest.Whole("QuestGroupIndex")].push_back(&quest);
            demand(quest.Is("KeepInState") && !quest.Is("AddToDefaultState") && !quest.Is("CanBeGivenByRandom"),
                   "KeepInState", "weekly quests come with their event alone");
        }
        std::set<std::string_view> chain{quest.Id()};
        for (const TableRow* next = &quest; next && !next->Text("NextLevelQuestId").empty();) {
            next = Page("Quests").Find("Id", next->Text("NextLevelQuestId"));
            if (next && !chain.insert(next->Id()).second) {
                demand(false, "NextLevelQuestId", "the chain loops");
                break;
            }
        }
    }
    int group = 0;
    for (const auto& [index, quests] : weekly) {
        std::string name = std::to_string(index);
        auto isWhole = [&quests = quests](const TableRow& player) { // else the week's box could not be earned
            int level = player.Whole("Level");
            return std::ranges::count_if(quests, [level](const TableRow* quest) {
                       int highest = quest->Whole("MaxLevel");
                       return quest->Whole("MinLevel") <= level && (highest == 0 || level <= highest);
                   }) == 3;
        };
        bool isForAll = quests.size() == 3 && std::ranges::all_of(Page("Experience").rows, isWhole);
        Demand(index == group++ && isForAll, "Quests", name, "QuestGroupIndex",
               "weekly groups count from 0, three quests each for any level");
        Demand(std::any_of(Page("QuestEvents").begin(), Page("QuestEvents").end(),
                           [index = index](const TableRow& event) { return event.Whole("EventIndex") == index; }),
               "QuestEvents", name, "EventIndex", "a weekly group without its event");
    }
}

void Checker::CheckShop() {
    std::set<std::string_view> skus, offered;
    for (const TableRow& item : Page("PremiumShopItems")) {
        std::string_view sku = item.Text("SkuId");
        Demand(skus.insert(sku).second, "PremiumShopItems", item.Id(), "SkuId", "stands twice");
        Demand(sku.find("group_b_") == sku.npos && (!Has("Premium", "Id", sku) || item.Id().starts_with("premium_")),
               "PremiumShopItems", item.Id(), "SkuId", "must not be a Premium id, nor contain \"group_b_\"");
        if (!_assets.products.empty() && !Has("Prices", "Id", sku))
            Demand(_assets.products.contains(sku), "PremiumShopItems", item.Id(), "SkuId",
                   "has neither a price nor a product in the store");
    }
    int trophies = 0;
    for (const TableRow& offer : Page("Offers")) {
        trophies += offer.Text("OfferType") == "Trophy";
        Demand(offered.insert(offer.Text("PremiumItemId")).second, "Offers", offer.Id(), "PremiumItemId",
               "serves two offers");
        const TableRow* item = Page("PremiumShopItems").Find("Id", offer.Text("PremiumItemId"));
        if (!item) continue;
        Demand(Has("PremiumPacks", "SkuId", item->Text("SkuId")) && !Has("Prices", "Id", item->Text("SkuId")), "Offers",
               offer.Id(), "PremiumItemId", "needs a pack, and no price");
    }
    Demand(trophies >= 1, "Offers", "", "OfferType", "no Trophy offer");
    CheckDiscounts(offered);
    Demand(Page("PushNotifications").rows.size() <= 100, "PushNotifications", "", "", "at most 100 rows");
}

// ---- discounts: what is taken off must be taken off the ordinary price of the same goods

struct Checker::Sale {
    std::map<std::string, int> goods;
    double money = 0, gold = 0; // its price, in one of them
};

// Blueprints are sold by the set, so their kind is their tier.
Checker::Sale Checker::SaleOf(const TableRow& item) const {
    Sale sale;
    auto add = [&](const TableRow& row) {
        const TableRow& reward = *Page("ChestRewards").Find("Id", row.Text("ChestRewardId"));
        std::string type(reward.Text("ItemType"));
        sale.goods[type == "submarine" ? fmt::format("{} {}", type, reward.Text("ItemId"))
                                       : fmt::format("{} {}", type, reward.Whole("Tier"))] += reward.Whole("Amount");
    };
    for (const TableRow& row : Page("PremiumShopClaims"))
        if (row.Text("Tag") == item.Text("ClaimGroupId")) add(row);
    for (const TableRow& row : Page("PremiumPacks"))
        if (row.Text("SkuId") == item.Text("SkuId")) add(row);
    if (const TableRow* price = Page("Prices").Find("Id", item.Text("SkuId")))
        sale.gold = price->Number("CurrencyAmount");
    else if (auto product = _assets.products.find(item.Text("SkuId")); product != _assets.products.end())
        sale.money = product->second;
    return sale;
}

// The cheapest way to buy at least so much of one kind, in money or in gold; 0 when nobody sells it.
double Checker::Cheapest(const std::vector<Sale>& sales, const std::string& kind, int amount, double Sale::*price) {
    std::vector<double> best(static_cast<size_t>(amount) + 1, INFINITY);
    best[0] = 0;
    for (size_t i = 1; i < best.size(); ++i)
        for (const Sale& sale : sales)
            if (auto goods = sale.goods.find(kind); goods != sale.goods.end() && sale.*price > 0)
                best[i] = std::min(best[i], best[i - std::min(i, static_cast<size_t>(goods->second))] + sale.*price);
    return std::isfinite(best.back()) ? best.back() : 0;
}

// An offer is compared with all that the shop sells every day, and that with its smallest packs.
void Checker::CheckDiscounts(const std::set<std::string_view>& offered) {
    const std::string gold = "hard_currency 0";
    std::vector<Sale> daily, plain;
    for (const TableRow& item : Page("PremiumShopItems")) {
        if (offered.contains(item.Id())) continue;
        daily.push_back(SaleOf(item));
        if (item.Whole("Discount") == 0) plain.push_back(daily.back());
    }
    for (const TableRow& item : Page("PremiumShopItems")) {
        const std::vector<Sale>& others = offered.contains(item.Id()) ? daily : plain;
        Sale sale = SaleOf(item), ordinary;
        for (const auto& [kind, amount] : sale.goods)
            if (double money = kind == gold ? 0 : Cheapest(others, kind, amount, &Sale::money); money > 0)
                ordinary.money += money;
            else
                ordinary.gold += kind == gold ? amount : Cheapest(others, kind, amount, &Sale::gold);
        double here = sale.gold, there = ordinary.gold;
        if (sale.gold == 0) {
            here = sale.money;
            there = ordinary.money + Cheapest(others, gold, static_cast<int>(ordinary.gold), &Sale::money);
        }
        if (here == 0) continue; // the store's prices are not known
        std::string prices = fmt::format("{:.2f} here, {:.2f} for the same goods elsewhere", here, there);
        Demand(item.Whole("Discount") <= std::round(100 * (1 - here / there)), "PremiumShopItems", item.Id(),
               "Discount", prices);
        if (const TableRow* offer = Page("Offers").Find("PremiumItemId", item.Id())) // whose struck-out price it makes
            Demand(here * (1 + offer->Number("Discount") / 100) <= there * 1.01, "Offers", offer->Id(), "Discount",
                   prices);
    }
}
