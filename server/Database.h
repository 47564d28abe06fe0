// The one file in which all servers keep their state. Statements are prepared once and every value is bound.
//
//     db.Run("update players set session = ? where id = ?", session, id);
//     for (Rows rows = db.Ask("select id, score from league_players where level = ?", level); rows.Next();)
//         use(rows.Get<Guid>(0), rows.Get<int64_t>(1));
#pragma once

#include "base/Guid.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <filesystem>
#include <memory>
#include <unordered_map>

namespace server {

class Rows {
public:
    explicit Rows(SQLite::Statement& statement) : _statement(&statement) {}
    Rows(Rows&& other) noexcept : _statement(std::exchange(other._statement, nullptr)) {}
    ~Rows() {
        if (_statement) _statement->tryReset();
    }
    bool Next() { return _statement->executeStep(); }
    template <class T> T Get(int column) const {
        SQLite::Column value = _statement->getColumn(column);
        std::string_view bytes(static_cast<const char*>(value.getBlob()), static_cast<size_t>(value.getBytes()));
        if constexpr (std::is_integral_v<T>)
            return static_cast<T>(value.getInt64());
        else if constexpr (std::is_same_v<T, Bytes>)
            return value.isNull() ? Bytes(nullptr) : Bytes(bytes);
        else if constexpr (std::is_same_v<T, Guid>)
            return Guid(Bytes(bytes));
        else
            return value.isNull() ? T() : T(bytes);
    }

private:
    SQLite::Statement* _statement;
};

// A query's text. It stands in the program, since prepared statements are known by its address.
struct Sql {
    consteval Sql(const char* text) : text(text) {}
    const char* text;
};

class Database {
public:
    explicit Database(const std::filesystem::path& folder);

    template <class... Values> int Run(Sql query, const Values&... values) {
        SQLite::Statement& statement = Bound(query, values...);
        int changed = statement.exec();
        statement.tryReset();
        return changed;
    }
    template <class... Values> Rows Ask(Sql query, const Values&... values) { return Rows(Bound(query, values...)); }

    // All changes of the call stay, or none when it throws.
    template <class Call> void Together(Call call) {
        SQLite::Transaction transaction(_file);
        call();
        transaction.commit();
    }
    int64_t Pages() { return _file.execAndGet("pragma page_count").getInt64(); } // 4 KB each; free ones are used again

private:
    template <class... Values> SQLite::Statement& Bound(Sql query, const Values&... values) {
        auto& statement = _statements[query.text];
        if (!statement) statement = std::make_unique<SQLite::Statement>(_file, query.text);
        statement->tryReset();
        statement->clearBindings();
        int place = 0;
        (Bind(*statement, ++place, values), ...);
        return *statement;
    }
    template <class T> static void Bind(SQLite::Statement& statement, int place, const T& value) {
        if constexpr (std::is_integral_v<T>)
            statement.bind(place, static_cast<int64_t>(value));
        else if constexpr (std::is_same_v<T, Guid>)
            statement.bind(place, value.Raw().data(), 16);
        else if constexpr (std::is_same_v<T, Bytes>)
            statement.bind(place, value.Span().empty() ? "" : static_cast<const void*>(value.Data()),
                           static_cast<int>(value.Span().size()));
        else if constexpr (std::is_same_v<T, String>)
            value.IsNull() ? statement.bind(place) : statement.bind(place, value.Std());
        else
            statement.bind(place, std::string(value));
    }

    SQLite::Database _file;
    std::unordered_map<const char*, std::unique_ptr<SQLite::Statement>> _statements; // by the query's address
};

} // namespace server
