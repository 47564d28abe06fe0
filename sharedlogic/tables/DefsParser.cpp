/*
 * Holds the parts of table reading that do not depend on the row type, so the ReadTable template
 * calls these two functions whichever row it reads.
 */
#include "sharedlogic/tables/DefsParser.h"

namespace DefsParser {

void FillEmptyTexts(const record::RecordType& type, void* row) {
    for (int i = 0; i < type.count; ++i) {
        const record::Field& field = type.fields[i];
        if (field.type->kind != record::Kind::String) continue;
        // The field is found by its byte offset, so row must point to an object of exactly the
        // record that type describes; the void pointer lets nothing check that.
        auto& text = *reinterpret_cast<String*>(static_cast<std::byte*>(row) + field.offset);
        if (text.IsNull()) text = "";
    }
}

void ThrowIn(std::string_view page, const std::exception& error) {
    // The page goes in front of the reason, so a Ships page without a list gives "Ships: no list
    // of rows".
    throw FormatError(fmt::format("{}: {}", page, error.what()));
}

} // namespace DefsParser
