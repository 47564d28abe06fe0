// The rules of the design tables, as one class: each group of them has a source file of its own.
#pragma once

#include "sharedlogic/tables/BattleTables.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/TableView.h"
#include "tools/tablecheck/TableChecker.h"

class Checker {
public:
    Checker(const Map<String, String>& pages, const AssetNames& assets) : _pages(pages), _assets(assets) {}
    std::vector<TableFinding> Run();

private:
    struct Sale;

    void Report(std::string_view page, std::string_view row, std::string_view column, std::string problem) {
        _findings.push_back({std::string(page), std::string(row), std::string(column), std::move(problem)});
    }
    void Demand(bool holds, std::string_view page, std::string_view row, std::string_view column, std::string problem) {
        if (!holds) Report(page, row, column, std::move(problem));
    }
    const TableView& Page(std::string_view page) const { return _tables.at(std::string(page)); }
    bool Has(std::string_view page, std::string_view column, std::string_view value) const {
        return Page(page).Find(column, value);
    }

    // TableChecker.cpp
    template <class Row> void ReadPage(const std::string& page, List<Ref<Row>>& rows);
    bool ReadAll();
    void CheckIds(const TableView& table);
    void CheckReferences();
    void CheckSettings();
    void CheckMoney();
    void DemandPrice(const std::string& id);
    void CheckLockers();
    void CheckRanges();
    void CheckAssets();
    void CheckBoxes();

    // FleetRules.cpp
    void CheckBoats();
    void CheckModules();
    void CheckOrder(const char* page, const std::vector<std::string>& published);
    void CheckBattleTables();
    void CheckBalance();

    // BattleRules.cpp
    void CheckBattles();
    void CheckCampaign();
    void CheckWaves(std::string_view level, std::string_view mode);
    void CheckEvents();
    void CheckLeagues();

    // ShopRules.cpp
    void CheckRewards();
    void CheckQuests();
    void CheckShop();
    Sale SaleOf(const TableRow& item) const;
    static double Cheapest(const std::vector<Sale>& sales, const std::string& kind, int amount, double Sale::*price);
    void CheckDiscounts(const std::set<std::string_view>& offered);

    const Map<String, String>& _pages;
    const AssetNames& _assets;
    List<Ref<ShipDef>> _ships;
    List<Ref<ProjectileDef>> _projectiles;
    List<Ref<WeaponDef>> _weapons;
    Ref<Definitions> _defs = New<Definitions>();
    std::map<std::string, TableView, std::less<>> _tables;
    std::vector<TableFinding> _findings;
};
