// The few design tables of one feature's example. A set names its tables in its constructor, and its container reads
// their rows from assets/config/examples/. Tables that the file or the set leaves out are the game's own, since the
// game's modules need them.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/engine/IGameDefinitions.h"
#include "sharedlogic/tables/DefsParser.h"
#include "sharedlogic/tables/LocalizationDef.h"

class TestDefinitions : public Referable, public IGameDefinitions {
public:
    void Load(const String& file); // a JSON object with the rows of each page

    void ReadPages(const Map<String, String>& pages) override;
    void OnAfterDeserialize() override; // of two rows with one id, the later one counts
    void Register(Container& container) const override;
    void RegisterOwn(Container& container) const; // without the game's other tables

protected:
    // Lists and maps are handles: the set's members stay the ones that are filled and handed out.
    template <class Row> void Table(List<Ref<Row>> rows, const char* page, Map<String, Ref<Row>> byId = {}) {
        constexpr bool HasId = requires(Row row) { row.Id; };
        auto read = [=](const String* text, Container& game) mutable {
            rows.Clear();
            rows.AddRange(text ? ReadRows<Row>(page, *text) : game.Resolve<List<Ref<Row>>>(page));
        };
        auto index = [=]() mutable {
            if constexpr (HasId)
                for (const Ref<Row>& row : rows) byId.Set(row->Id, row);
        };
        auto add = [=](Container& container) {
            RegisterTable(container, rows, page);
            if constexpr (HasId) RegisterTable(container, byId, page);
        };
        _pages.push_back({page, read, index, add});
    }

private:
    // A language that a text leaves out must stay null, so that English stands in for it.
    template <class Row> static List<Ref<Row>> ReadRows(const char* page, const String& text) {
        if constexpr (std::same_as<Row, LocalizationDef>)
            return Json::Read<List<Ref<Row>>>(text, Json::Rules::Table);
        else
            return DefsParser::ReadTable<Row>(page, text);
    }

    struct Page {
        const char* name;
        std::function<void(const String* text, Container& game)> read;
        std::function<void()> index;
        std::function<void(Container&)> add;
    };

    std::vector<Page> _pages;
};

// The component that carries an example's set.
template <class Set> class TestDefinitionsContainer : public engine::Behaviour {
public:
    const Ref<Set> SharedLogicDefs = New<Set>();

protected:
    void OnCreated() override { SharedLogicDefs->Load(Set::File); }
};
