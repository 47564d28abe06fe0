// The design tables that a host is built over. The host registers every table in its container, where modules find it
// by its type or by its page name.
#pragma once

#include "base/Container.h"

class IGameDefinitions {
public:
    virtual ~IGameDefinitions() = default;
    virtual void ReadPages(const Map<String, String>&) {}  // texts by page name; all take effect or none
    virtual void OnAfterDeserialize() = 0;                 // rebuilds the look-ups from the lists
    virtual void Register(Container& container) const = 0; // RegisterTable for each table, in order
};

// A later table of the same type replaces the earlier one.
template <class Table> void RegisterTable(Container& container, const Table& table, const String& page = nullptr) {
    container.RegisterInstance<Table>(table);
    if (!page.IsNull()) container.RegisterInstance<Table>(table, page);
}
