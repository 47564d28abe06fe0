// Reads any row of any table by column name, for rules that are the same for many tables.
#pragma once

#include "base/Record.h"

#include <functional>

class TableRow {
public:
    TableRow(const record::RecordType& type, const void* data)
        : _type(&type), _data(static_cast<const std::byte*>(data)) {}

    bool Has(std::string_view column) const { return _type->Find(column); }
    std::string_view Text(std::string_view column) const; // enumerations by name
    double Number(std::string_view column) const;         // of any number, truth value or enumeration
    int Whole(std::string_view column) const { return static_cast<int>(Number(column)); }
    bool Is(std::string_view column) const { return Number(column) != 0; }
    std::string_view Id() const {
        return Has("Id") ? Text("Id") : Has("_id") ? Text("_id") : Has("id") ? Text("id") : std::string_view();
    }
    const record::RecordType& Type() const { return *_type; }

private:
    const record::Field& Column(std::string_view column) const;

    const record::RecordType* _type;
    const std::byte* _data;
};

class TableView {
public:
    TableView() = default;
    template <class Row> TableView(std::string_view page, const List<Ref<Row>>& rows) : page(page) {
        for (const Ref<Row>& row : rows) this->rows.emplace_back(record::RecordOf<Row>, &*row);
    }

    auto begin() const { return rows.begin(); }
    auto end() const { return rows.end(); }
    // The first row with that value in that column, or none.
    const TableRow* Find(std::string_view column, std::string_view value) const;

    std::string page;
    std::vector<TableRow> rows;
};
