/*
 * Reads a row's cells through the record's type description. Column turns a name into a field or
 * throws, and Text and Number then read the bytes at that field's offset according to its kind.
 * Find goes through the rows in order and compares by Text, so its cost grows with their number.
 */
#include "sharedlogic/tables/TableView.h"

const record::Field& TableRow::Column(std::string_view column) const {
    const record::Field* field = _type->Find(column);
    if (!field) throw RangeError(fmt::format("{} has no column {}", _type->name, column));
    return *field;
}

std::string_view TableRow::Text(std::string_view column) const {
    const record::Field& field = Column(column);
    const std::byte* at = _data + field.offset;
    if (field.type->kind == record::Kind::Enum)
        return detail::EnumToText(field.type->names(), *reinterpret_cast<const int32_t*>(at));
    return reinterpret_cast<const String*>(at)->View();
}

double TableRow::Number(std::string_view column) const {
    const record::Field& field = Column(column);
    const std::byte* at = _data + field.offset;
    switch (field.type->kind) {
    case record::Kind::Bool: return *reinterpret_cast<const bool*>(at);
    case record::Kind::Int32:
    case record::Kind::Enum: return *reinterpret_cast<const int32_t*>(at);
    // Beyond 2^53 a double no longer holds each whole number, so larger values are rounded here.
    case record::Kind::Int64: return static_cast<double>(*reinterpret_cast<const int64_t*>(at));
    case record::Kind::Float: return static_cast<double>(*reinterpret_cast<const float*>(at));
    case record::Kind::Double: return *reinterpret_cast<const double*>(at);
    default: throw RangeError(fmt::format("{}.{} is no number", _type->name, column));
    }
}

// An unknown column throws at the first row; without rows the answer is null.
const TableRow* TableView::Find(std::string_view column, std::string_view value) const {
    for (const TableRow& row : rows)
        if (row.Text(column) == value) return &row;
    return nullptr;
}
