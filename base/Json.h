// Records as JSON: design tables, text-mode storage, error texts and debug views.
//
//     String text = Json::Write(profile, {.indented = true, .readable = true});
//     auto rows = Json::Read<List<Ref<PriceDef>>>(text, Json::Rules::Table);
//
// Members bear the fields' names, fields without a key included. Enumerations are numbers, bytes Base64, and a record
// in a place for several kinds carries its name as "$type".
#pragma once

#include "base/Record.h"

namespace Json {

struct Style {
    bool indented = false;
    bool readable = false; // for human eyes: without secrets, and enumerations by name
};

enum class Rules {
    Plain,
    Table,       // a cell may be a number or its text; empty text is 0; null is empty text, and an error elsewhere
    StrictTable, // the same, but a column that the record lacks is an error
};

String WriteValue(const record::Type& type, const void* value, Style style);
void ReadValue(const record::Type& type, std::string_view text, void* to, Rules rules);

template <class T> String Write(const T& value, Style style = {}) {
    return WriteValue(record::TypeOf<T>, &value, style);
}

// What does not fit is a FormatError that names the place: "[3].Amount: …".
template <class T> T Read(std::string_view text, Rules rules = Rules::Plain) {
    T value = record::Mark<T>::First();
    ReadValue(record::TypeOf<T>, text, &value, rules);
    return value;
}

} // namespace Json
