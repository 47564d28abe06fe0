// Boats, their equipment and their weapons.
#include "tools/tablecheck/Checker.h"

#include <cmath>

// ---- boats and equipment

void Checker::CheckBoats() {
    bool anyDefault = false;
    for (const TableRow& boat : Page("Vodurivoro")) {
        std::string_view id = boat.Id(), locker = boat.Text("LockerTagId"), sku = boat.Text("SkuId");
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "Vodurivoro", id, column, std::move(problem));
        };
        anyDefault |= boat.Is("IsDefault");
        demand(locker.empty() || locker == id, "LockerTagId", "is the boat's own id, or empty");
        demand(Has("Ships", "Id", id), "Id", "is no ship of the battle");
        demand(boat.Text("Faction") != "None", "Faction", "must be East or West");
        demand((id.find("prem") != id.npos) == boat.Is("IsPremium"), "Id",
               "ids of premium boats, and of no others, contain \"prem\"");
        demand(sku.empty() || Has("PremiumShopItems", "SkuId", sku), "SkuId", "no shop item grants it");
        if (const TableRow* price = Page("Prices").Find("Id", boat.Text("PriceId")))
            demand(price->Whole("CurrencyType") <= static_cast<int>(MoneyType::MoneyTypeKeys), "PriceId",
                   "must be in soft, hard or keys");
        for (const char* rating : {"HealthPointClass", "MobilityPointClass", "DPMPointClass", "RadiusPointClass"})
            demand(boat.Whole(rating) >= 0 && boat.Whole(rating) <= 6, rating, "lies between 0 and 6");
        if (!boat.Is("Playable")) continue; // a mission's own
        for (const auto& [list, names] : _assets.boatLists)
            demand(names.find(fmt::format("\"{}\"", id)) != names.npos, "Id", "is missing in templates/" + list);

        std::set<int> levels; // its own rows, or those of all boats
        const bool hasOwn = Has("RuzivevedoFatigue", "SubmarineId", id);
        for (const TableRow& row : Page("RuzivevedoFatigue"))
            if (row.Text("SubmarineId") == (hasOwn ? id : "")) levels.insert(row.Whole("FatigueLvl"));
        demand(!levels.empty() && *levels.begin() == 0 && *levels.rbegin() == static_cast<int>(levels.size()) - 1, "Id",
               "its fatigue levels have a gap: its first battle fails");
    }
    Demand(anyDefault, "Vodurivoro", "", "IsDefault", "no boat for a new player");

    const auto& slots = Page("RuzivevedoSlots").rows;
    int before = 0;
    bool onlyBought = false;
    size_t defaults = static_cast<size_t>(std::count_if(Page("Vodurivoro").begin(), Page("Vodurivoro").end(),
                                                        [](const TableRow& boat) { return boat.Is("IsDefault"); }));
    for (size_t i = 0; i < slots.size(); ++i) {
        Demand(slots[i].Whole("Index") == static_cast<int>(i), "RuzivevedoSlots", slots[i].Id(), "Index",
               "is its place");
        if (i < defaults) continue;
        int level = slots[i].Whole("UnlocksOnLevel");
        Demand(level <= 0 || (!onlyBought && level > before), "RuzivevedoSlots", slots[i].Id(), "UnlocksOnLevel",
               "levels rise, and slots without one come last");
        onlyBought |= level <= 0;
        before = std::max(before, level);
    }
    const auto& steps = Page("SubmarineUpgrades").rows;
    for (size_t i = 0; i < steps.size(); ++i) {
        Demand(steps[i].Id() == std::to_string(i + 1), "SubmarineUpgrades", steps[i].Id(), "Id",
               "levels count from 1 without a gap");
        for (const char* part : {"Hull", "Engine", "MainWeapon", "SecondWeapon"})
            Demand(i == 0 || steps[i].Number(part) >= steps[i - 1].Number(part), "SubmarineUpgrades", steps[i].Id(),
                   part, "never falls");
    }
    const auto& chances = Page("UpgradeBlueprintChances").rows;
    for (size_t i = 1; i < chances.size(); ++i)
        Demand(chances[i].Number("MaxUpgradeValue") > chances[i - 1].Number("MaxUpgradeValue"),
               "UpgradeBlueprintChances", fmt::format("[{}]", i), "MaxUpgradeValue", "rises");
    Demand(!chances.empty() && chances.back().Number("MaxUpgradeValue") >= 1, "UpgradeBlueprintChances", "",
           "MaxUpgradeValue", "the last is at least 1");
}

void Checker::CheckModules() {
    std::map<std::string_view, std::string_view> familyOfTag;
    for (const TableRow& module : Page("Modules")) {
        std::string_view id = module.Id(), tag = module.Text("MechanicTag"), type = module.Text("Type");
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "Modules", id, column, std::move(problem));
        };
        demand(!tag.empty(), "MechanicTag", "is empty");
        if (type == "Torpedo")
            demand(tag == id && Has("Projectiles", "_id", id), "MechanicTag",
                   "is the torpedo's projectile and its own id");
        if (type == "Emblem" || type == "Torpedo" || type == "Color")
            demand(module.Whole("Tier") == 1, "Tier", "is 1 for this type");
        if (type == "Ultimate" || type == "Color") continue;
        std::string_view family = id.substr(0, id.rfind('_'));
        auto [known, isNew] = familyOfTag.emplace(tag, family);
        demand(isNew || known->second == family, "MechanicTag",
               fmt::format("is that of {} too: they would exclude each other", known->second));
    }
    std::set<int> triggerLevels;
    for (const TableRow& trigger : Page("PerkTriggers")) {
        int pool = 0;
        for (const TableRow& perk : Page("PerksShort")) pool += perk.Text("PoolTag") == trigger.Text("PoolTag");
        Demand(triggerLevels.insert(trigger.Whole("SubmarineLevel")).second, "PerkTriggers", trigger.Id(),
               "SubmarineLevel", "stands twice");
        Demand(pool >= trigger.Whole("AmountToGet"), "PerkTriggers", trigger.Id(), "AmountToGet",
               "is more than the pool holds");
    }
    for (const TableRow& perk : Page("PerksShort")) {
        const TableRow* stats = Page("Perks").Find("Id", perk.Id());
        Demand(stats && stats->Text("PoolTag") == perk.Text("PoolTag"), "Perks", perk.Id(), "PoolTag",
               "differs from PerksShort");
        for (const auto& [stat, value] : {std::pair("Stat1", "Value1"), std::pair("Stat2", "Value2")}) {
            std::string_view name = perk.Text(stat);
            if (name.empty() || !stats) continue;
            Demand(record::RecordOf<RuzivevedOtats>.Find(name), "PerksShort", perk.Id(), stat, "is no stat");
            if (stats->Has(name))
                Demand(stats->Number(name) == perk.Number(value), "Perks", perk.Id(), name, "differs from PerksShort");
        }
    }
    for (const TableRow& colour : Page("SubmarineColors")) {
        const TableRow* module = Page("Modules").Find("Id", colour.Id());
        Demand(module && module->Text("Type") == "Color", "SubmarineColors", colour.Id(), "Id",
               "is no module of type Color");
    }
    for (const EnumValue& money : EnumNames<MoneyType>())
        Demand(Has("Design", "Id", money.name), "Design", money.name, "", "is missing");
}

// ---- ships, projectiles, weapons

void Checker::CheckOrder(const char* page, const std::vector<std::string>& published) {
    const auto& rows = Page(page).rows;
    for (size_t i = 0; i < published.size(); ++i)
        Demand(i < rows.size() && rows[i].Id() == published[i], page, published[i], "_id",
               fmt::format("must stay at place {}: battle messages count on it", i));
}

void Checker::CheckBattleTables() {
    CheckOrder("Weapons", _assets.publishedWeapons);
    CheckOrder("Projectiles", _assets.publishedProjectiles);
    static const std::set<std::string_view> statuses = {
        "", "Depressurization", "Fire", "TurbineMalfunction", "Invulnerability", "Random"};
    for (const TableRow& shot : Page("Projectiles")) {
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "Projectiles", shot.Id(), column, std::move(problem));
        };
        demand(shot.Number("_speed") > 0 && shot.Number("_fireRange") / shot.Number("_speed") <= 20, "_fireRange",
               "is over 20 s away");
        demand(shot.Number("_launchGuidanceAngularTime") > 0 || shot.Number("_launchGuidanceAngularSpeed") == 0,
               "_launchGuidanceAngularTime", "must be above 0");
        demand(statuses.contains(shot.Text("_statusId")), "_statusId", "is unknown");
        demand(shot.Text("_statusId").empty() || shot.Number("_statusDuration") > 0, "_statusDuration",
               "must be above 0");
        if (!_assets.speedCurves.empty())
            demand(_assets.speedCurves.contains(shot.Text("_startSpeedCurveID")), "_startSpeedCurveID", "is unknown");
        std::set<std::string_view> chain;
        for (const TableRow* part = &shot; part;
             part = Page("Projectiles").Find("_id", part->Text("_spewerProjectileDefId")))
            if (!chain.insert(part->Id()).second) {
                demand(false, "_spewerProjectileDefId", "bursts for ever");
                break;
            }
    }
    for (const TableRow& weapon : Page("Weapons")) {
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "Weapons", weapon.Id(), column, std::move(problem));
        };
        demand(weapon.Whole("_pjlInBurst") > 0, "_pjlInBurst", "must be above 0");
        demand(weapon.Number("_reloadTime") > 0, "_reloadTime", "must be above 0");
        if (const TableRow* shot = Page("Projectiles").Find("_id", weapon.Text("_projectileDefId"))) {
            demand(std::abs(shot->Number("_switchDuration") - weapon.Number("_reloadTime")) < 0.001, "_reloadTime",
                   "differs from the projectile's _switchDuration");
            double turn = shot->Number("_launchGuidanceAngularTime") * shot->Number("_launchGuidanceAngularSpeed") *
                          180 / 3.14159265;
            demand(turn >= weapon.Number("_firingSectorAngle") / 2 - 0.01, "_firingSectorAngle",
                   "is wider than the launch can turn");
        }
    }
    for (const TableRow& ship : Page("Ships")) {
        auto demand = [&](bool holds, const char* column, std::string problem) {
            Demand(holds, "Ships", ship.Id(), column, std::move(problem));
        };
        for (const char* column : {"_shipMass", "_baseDrag", "_baseAngDrag", "_minDrag", "_maxDrag"})
            demand(ship.Number(column) > 0, column, "must be above 0");
        demand(ship.Number("_baseAngDrag") * ship.Number("_idleInertiaScale") * 6.5 / 60 < 1, "_baseAngDrag",
               "the boat could not begin to turn");
        const TableRow* ultimate = Page("Modules").Find("Id", ship.Text("_ultId"));
        demand(ultimate && ultimate->Text("Type") == "Ultimate", "_ultId", "is no Ultimate");
        std::vector<String> turrets = String(ship.Text("_turretWeaponIds")).Split(',');
        const TableRow* main = Page("Weapons").Find("_id", turrets[0]);
        const TableRow* second = turrets.size() > 1 ? Page("Weapons").Find("_id", turrets[1]) : nullptr;
        demand(main && main->Text("_controlType") == "HAND" && second && second->Text("_controlType") == "AUTO" &&
                   second->Is("_useSecondaryFirePoints"),
               "_turretWeaponIds", "must begin with a main weapon and a turret");
    }
}

// Hull × damage a second stays within a tenth of the tier's mean; a dearer tier costs more.
void Checker::CheckBalance() {
    std::map<int, std::vector<std::pair<std::string_view, double>>> tiers;
    std::map<int, double> prices;
    for (const TableRow& boat : Page("Vodurivoro")) {
        if (!boat.Is("Playable")) continue;
        const TableRow* ship = Page("Ships").Find("Id", boat.Id());
        if (!ship) continue; // reported above
        double damage = 0;
        for (const String& id : String(ship->Text("_turretWeaponIds")).Split(',')) {
            const TableRow* weapon = Page("Weapons").Find("_id", id);
            if (weapon)
                damage +=
                    weapon->Number("_damage") * weapon->Number("_damageMultiplier") / weapon->Number("_reloadTime");
        }
        tiers[boat.Whole("Tier")].emplace_back(boat.Id(), boat.Number("Health") * damage);
        if (!boat.Is("IsPremium"))
            prices[boat.Whole("Tier")] = Page("Prices").Find("Id", boat.Text("PriceId"))->Number("CurrencyAmount");
    }
    for (const auto& [tier, boats] : tiers) {
        double mean = 0;
        for (const auto& [id, power] : boats) mean += power / static_cast<double>(boats.size());
        for (const auto& [id, power] : boats)
            Demand(std::abs(power / mean - 1) <= 0.1, "Vodurivoro", id, "Health",
                   fmt::format("hull × damage is {:+.0f} % off the mean of tier {}", (power / mean - 1) * 100, tier));
    }
    double before = 0;
    for (const auto& [tier, price] : prices) {
        Demand(price > before, "Prices", fmt::format("tier {}", tier), "CurrencyAmount",
               "is not above the tier before");
        before = price;
    }
}
