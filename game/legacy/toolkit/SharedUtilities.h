// Small helpers for maps, lists, streams and enumerations.
#pragma once

#include "base/Enum.h"
#include "base/Error.h"
#include "base/List.h"
#include "base/Map.h"

#include <istream>

namespace ServerShared::Sources {

// A map as one list: key, value, key, value.
struct DictFlattenExtensions {
    template <class T> static List<T> Flatten(const Map<T, T>& map) {
        List<T> flat;
        for (const auto& [key, value] : map) {
            flat.Add(key);
            flat.Add(value);
        }
        return flat;
    }
    template <class T> static Map<T, T> Roughen(const List<T>& flat) { // the later of two pairs wins
        Map<T, T> map;
        for (int i = 0; i + 1 < flat.Count(); i += 2) map.Set(flat[i], flat[i + 1]);
        return map;
    }
};

// Each value of an enumeration once, ascending as unsigned numbers.
template <NamedEnum T> struct EnumValues {
    static const std::vector<T>& Values() {
        static const std::vector<T> values = [] {
            std::vector<T> all;
            for (const EnumValue& named : EnumNames<T>()) all.push_back(static_cast<T>(named.value));
            std::ranges::sort(all, {}, [](T value) { return static_cast<uint32_t>(value); });
            all.erase(std::unique(all.begin(), all.end()), all.end());
            return all;
        }();
        return values;
    }
    static int Count() { return static_cast<int>(Values().size()); }
};

} // namespace ServerShared::Sources

namespace ServerShared {

// The first match, or -1.
struct ArrayExtensions {
    template <class T, std::predicate<const T&> Test> static int IndexOf(const List<T>& source, Test test) {
        return source.FindIndex(test);
    }
    template <class T> static int IndexOf(const List<T>& source, const T& needle) { return source.IndexOf(needle); }
};

struct StreamExtensions {
    static std::vector<uint8_t> ReadAll(std::istream& stream) {
        std::vector<uint8_t> all;
        char chunk[1024];
        while (stream.read(chunk, sizeof chunk).gcount() > 0) all.insert(all.end(), chunk, chunk + stream.gcount());
        if (stream.bad()) throw Error("The stream can't be read");
        return all;
    }
};

// Marks what shared code takes for granted. On a client it checks nothing.
struct UniversalAssert {
    static void IsTrue(bool, std::string_view = {}) {}
    template <class T> static void IsNotNull(const T&, std::string_view = {}) {}
};

} // namespace ServerShared
