// Reads the text of one table: an array of rows whose members are columns. Columns that are left out have their
// default; a text that does not parse is a FormatError that names page, row and column.
#pragma once

#include "base/Json.h"

namespace DefsParser {

void FillEmptyTexts(const record::RecordType& type, void* row); // a text that was left out is empty, not null
[[noreturn]] void ThrowIn(std::string_view page, const std::exception& error);

template <class Row> List<Ref<Row>> ReadTable(std::string_view page, const String& text) {
    try {
        auto rows = Json::Read<List<Ref<Row>>>(text, Json::Rules::Table);
        if (rows.IsNull()) throw FormatError("no list of rows");
        for (const Ref<Row>& row : rows) FillEmptyTexts(record::RecordOf<Row>, &*row);
        return rows;
    } catch (const std::exception& error) {
        ThrowIn(page, error);
    }
}

} // namespace DefsParser
