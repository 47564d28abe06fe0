// A shared map that keeps the order in which its keys came, since that order is part of the state's hash.
// `Map<K, V> m;` is new and empty, `= nullptr` none. There is no `[]`, so reading never adds.
#pragma once

#include "base/List.h"
#include "base/String.h"

#include <optional>

namespace detail {
uint64_t MapSecret(); // new with every run
template <class K> std::string KeyText(const K& key) {
    if constexpr (std::is_enum_v<K>)
        return fmt::format("{}", static_cast<int64_t>(key));
    else if constexpr (fmt::is_formattable<K>::value)
        return fmt::format("{}", key);
    else
        return std::string(TypeName<K>());
}
template <class K> struct MapView { using Type = const K&; };
template <> struct MapView<String> { using Type = std::string_view; }; // no text is made for a look-up
} // namespace detail

template <class K, class V> class Map {
public:
    struct Entry {
        K key;
        V value;
        bool operator==(const Entry&) const = default;
    };
    using View = typename detail::MapView<K>::Type;
    using Entries = std::vector<Entry>;

    Map() : _table(New<Table>()) {}
    Map(std::nullptr_t) {}
    Map(std::initializer_list<Entry> entries) : Map() {
        for (const Entry& entry : entries) Set(entry.key, entry.value);
    }

    bool IsNull() const { return !_table; }
    bool IsNullOrEmpty() const { return !_table || _table->entries.empty(); }
    explicit operator bool() const { return !!_table; }
    bool operator==(std::nullptr_t) const { return !_table; }
    bool operator==(const Map& other) const {
        if (_table == other._table) return true;
        return _table && other._table && _table->entries == other._table->entries;
    }
    bool IsSame(const Map& other) const { return _table == other._table; }

    int Count() const { return static_cast<int>(Used().entries.size()); }
    bool Has(View key) const { return Used().Find(key) >= 0; }
    // A missing key is an error that names map and key.
    V& At(View key) const {
        V* value = Find(key);
        if (!value) [[unlikely]]
            detail::ThrowNoKey(Used().name.IsNull() ? detail::TypeName<V>() : Used().name.View(), detail::KeyText(key));
        return *value;
    }
    // None when the key is missing. Valid until the map changes.
    V* Find(View key) const {
        Table& table = Used();
        int at = table.Find(key);
        return at < 0 ? nullptr : &table.entries[static_cast<size_t>(at)].value;
    }
    V GetOr(View key, V otherwise) const {
        V* value = Find(key);
        return value ? *value : std::move(otherwise);
    }
    void Set(K key, V value) const { // replaces in place, or adds at the end
        if (V* there = Find(key))
            *there = std::move(value);
        else
            Used().Add(std::move(key), std::move(value));
    }
    bool Add(K key, V value) const { // false, without a change, when the key is there
        if (Has(key)) return false;
        Used().Add(std::move(key), std::move(value));
        return true;
    }
    bool Remove(View key) const {
        Table& table = Used();
        int at = table.Find(key);
        if (at < 0) return false;
        table.entries.erase(table.entries.begin() + at);
        table.Reindex();
        return true;
    }
    void Clear() const {
        Used().entries.clear();
        Used().Reindex();
    }
    List<K> Keys() const {
        List<K> keys;
        for (const Entry& entry : *this) keys.Add(entry.key);
        return keys;
    }
    List<V> Values() const {
        List<V> values;
        for (const Entry& entry : *this) values.Add(entry.value);
        return values;
    }
    Map Copy() const { // the values themselves stay shared
        Map copy;
        *copy._table = Used();
        return copy;
    }

    // Entries in order: for (auto& [key, value] : map). Change values, never keys.
    auto begin() const { return Used().entries.begin(); }
    auto end() const { return Used().entries.end(); }

    void SetName(String name) const { Used().name = std::move(name); } // what errors call it

private:
    static constexpr size_t SmallCount = 8; // up to here a walk beats hashing

    struct Table {
        Entries entries;
        std::vector<int32_t> slots; // open addressing: entry index or -1; empty while small
        String name;

        int Find(View key) const {
            if (slots.empty()) {
                for (size_t i = 0; i < entries.size(); i++)
                    if (entries[i].key == key) return static_cast<int>(i);
                return -1;
            }
            size_t mask = slots.size() - 1;
            for (size_t slot = Hash(key) & mask;; slot = (slot + 1) & mask) {
                int32_t index = slots[slot];
                if (index < 0) return -1;
                if (entries[static_cast<size_t>(index)].key == key) return index;
            }
        }
        void Add(K key, V value) {
            entries.push_back({std::move(key), std::move(value)});
            if (entries.size() <= SmallCount) return;
            if (entries.size() * 2 > slots.size())
                Reindex();
            else
                Place(entries.size() - 1);
        }
        void Reindex() {
            slots.clear();
            if (entries.size() <= SmallCount) return;
            size_t size = 32;
            while (size < entries.size() * 3) size *= 2;
            slots.assign(size, -1);
            for (size_t i = 0; i < entries.size(); i++) Place(i);
        }
        void Place(size_t index) {
            size_t mask = slots.size() - 1;
            size_t slot = Hash(entries[index].key) & mask;
            while (slots[slot] >= 0) slot = (slot + 1) & mask;
            slots[slot] = static_cast<int32_t>(index);
        }
        // Keys may come from others, who must not be able to choose them so that all fall together.
        static size_t Hash(View key) {
            __extension__ using Wide = unsigned __int128;
            static const uint64_t secret = detail::MapSecret();
            Wide product = Wide(std::hash<std::remove_cvref_t<View>>()(key) ^ secret) * (secret >> 7 | 1ull << 63 | 1);
            return static_cast<size_t>(product ^ product >> 64);
        }
    };
    Table& Used() const {
        if (!_table) [[unlikely]]
            detail::ThrowNull("Map");
        return *_table;
    }

    Ref<Table> _table;
};
