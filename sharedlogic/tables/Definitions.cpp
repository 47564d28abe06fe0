/*
 * Fills the design tables from page texts, indexes them and hands them to a container. The
 * DEFINITIONS list drives each pass: a method defines what LIST and LOOKUP mean for it and then
 * expands the list. Pages are read into lists first, the look-ups are built from those lists, and
 * Register passes both on.
 */
#include "sharedlogic/tables/Definitions.h"

#include "sharedlogic/tables/DefsParser.h"

namespace {

// Ids are unique. Other keys may come again; their first row counts.
template <class K, class Row, class KeyOf>
void IndexTable(Map<K, Ref<Row>>& lookup, const List<Ref<Row>>& rows, std::string_view page, KeyOf key, bool unique) {
    // Starts from an empty map, so keys of rows that are gone do not linger.
    lookup = {};
    lookup.SetName(String(page));
    for (const Ref<Row>& row : rows)
        if (!lookup.Add(key(*row), row) && unique)
            throw FormatError(fmt::format("{}: the id \"{}\" stands twice", page, detail::KeyText(key(*row))));
}

} // namespace

void Definitions::ReadPages(const Map<String, String>& pages) {
    Definitions read = *this; // tables change together or not at all
// A page that is absent is logged and its list keeps the rows it had.
#define READ_LIST(field, row, page)                                                                                    \
    if (const String* text = pages.Find(page))                                                                         \
        read.field = DefsParser::ReadTable<::row>(page, *text);                                                        \
    else                                                                                                               \
        Log::Info("Can't find page: attr.PageName " page);
// Empty because look-ups have no text of their own; OnAfterDeserialize builds them.
#define READ_LOOKUP(field, list, keyType, key, page)
    DEFINITIONS(READ_LIST, READ_LOOKUP)
    read.OnAfterDeserialize();
    *this = read;
}

void Definitions::OnAfterDeserialize() {
#define INDEX_LIST(field, row, page)
// Uniqueness depends on the spelling of the key column: exactly "Id" refuses repeats, while "id",
// "Wave" or "QuestType" let the first row win.
#define INDEX_LOOKUP(field, list, keyType, key, page)                                                                  \
    IndexTable(                                                                                                        \
        field, list, #list, [](const auto& row) { return row.key; }, std::string_view(#key) == "Id");
    DEFINITIONS(INDEX_LIST, INDEX_LOOKUP)
}

void Definitions::Register(Container& container) const {
#define REGISTER_LIST(field, row, page) RegisterTable(container, field, page);
#define REGISTER_LOOKUP(field, list, keyType, key, page) RegisterTable(container, field, page);
    DEFINITIONS(REGISTER_LIST, REGISTER_LOOKUP)
}

std::vector<std::string_view> Definitions::PageNames() {
    std::vector<std::string_view> names;
#define NAME_LIST(field, row, page)                                                                                    \
    if (std::find(names.begin(), names.end(), page) == names.end()) names.push_back(page);
// Adds nothing: the page of a look-up is that of its list, or nullptr.
#define NAME_LOOKUP(field, list, keyType, key, page)
    DEFINITIONS(NAME_LIST, NAME_LOOKUP)
    return names;
}
