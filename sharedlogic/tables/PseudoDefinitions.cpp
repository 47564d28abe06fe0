/*
 * Turns the texts of three pages into lists of rows, then derives the look-ups from those lists.
 * Ships are found by id directly, while projectiles and weapons go from id to place and from place
 * to row. The look-ups hold only what the lists held at the last OnAfterDeserialize, so it has to
 * run after any change to a list.
 */
#include "sharedlogic/tables/PseudoDefinitions.h"

#include "sharedlogic/tables/DefsParser.h"

#include <limits>

namespace {

// Maps each id to the place of its row, which must be unique, as a second row with the same id
// could never be found by id.
template <class Row> Map<String, int16_t> IndexByPlace(const List<Ref<Row>>& rows, std::string_view page) {
    // Places are kept as int16_t with -1 left for unknown ids. The largest list allowed, 32,767
    // rows, ends at place 32,766.
    if (rows.Count() > std::numeric_limits<int16_t>::max())
        throw FormatError(fmt::format("{}: over 32,767 rows", page));
    // The count before each insertion equals the place of the row, since a duplicate throws
    // instead of being skipped: the third row finds two entries and gets 2.
    Map<String, int16_t> index;
    for (const Ref<Row>& row : rows)
        if (!index.Add(row->Id(), static_cast<int16_t>(index.Count())))
            throw FormatError(fmt::format("{}: the id \"{}\" stands twice", page, row->Id()));
    return index;
}

} // namespace

void PseudoDefinitions::ReadPages(const Map<String, String>& pages) {
    _shipDefsList = DefsParser::ReadTable<ShipDef>("Ships", pages.At("Ships"));
    _projectileDefsList = DefsParser::ReadTable<ProjectileDef>("Projectiles", pages.At("Projectiles"));
    _weaponDefsList = DefsParser::ReadTable<WeaponDef>("Weapons", pages.At("Weapons"));
    // Must come last, because it reads all three lists.
    OnAfterDeserialize();
}

void PseudoDefinitions::OnAfterDeserialize() {
    // Without this, a second load would meet the ids of the first one and report them as
    // duplicates.
    _shipDefsDict.Clear();
    for (const Ref<ShipDef>& ship : _shipDefsList)
        if (!_shipDefsDict.Add(ship->Id, ship))
            throw FormatError(fmt::format("Ships: the id \"{}\" stands twice", ship->Id));
    _projectileIdToIndex = IndexByPlace(_projectileDefsList, "Projectiles");
    _weaponIdToIndex = IndexByPlace(_weaponDefsList, "Weapons");
}
