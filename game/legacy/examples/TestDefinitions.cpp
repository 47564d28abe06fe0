/*
 * Turns one JSON file into the rows of an example's tables and registers those tables in
 * containers. Load splits the file into pages, ReadPages lets each page that Table recorded fetch
 * its rows, and OnAfterDeserialize then builds the maps by id from them.
 */
#include "game/legacy/examples/TestDefinitions.h"

#include "engine/templates/Assets.h"
#include "sharedlogic/tables/Definitions.h"

#include <nlohmann/json.hpp>

void TestDefinitions::Load(const String& file) {
    String text = engine::Assets::Text(file);
    if (text.IsNull()) throw Error(fmt::format("the example's tables {} are missing", file));
    auto tables = nlohmann::json::parse(text.View());
    Map<String, String> pages;
    for (const auto& [name, rows] : tables.items()) pages.Set(name, rows.dump());
    ReadPages(pages);
}

void TestDefinitions::ReadPages(const Map<String, String>& pages) {
    // A scratch container with the game's tables: a page that the file lacks takes its rows from
    // here.
    auto game = New<Container>();
    ContainerHolder::Get().Resolve<Definitions>()->Register(*game);
    for (const Page& page : _pages) page.read(pages.Find(page.name), *game);
    OnAfterDeserialize();
}

void TestDefinitions::OnAfterDeserialize() {
    for (const Page& page : _pages) page.index();
}

void TestDefinitions::Register(Container& container) const {
    ContainerHolder::Get().Resolve<Definitions>()->Register(container);
    RegisterOwn(container);
}

void TestDefinitions::RegisterOwn(Container& container) const {
    for (const Page& page : _pages) page.add(container);
}
