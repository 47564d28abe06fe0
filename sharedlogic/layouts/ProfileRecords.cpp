/*
 * Turns the two maps of a legacy profile into lists of key and value pairs for writing, and such
 * lists back into maps after reading.
 */
#include "sharedlogic/layouts/ProfileRecords.h"

namespace S {

namespace {

// Value is deduced from the map, so callers name just the pair type.
template <class Pair, class Value> List<Ref<Pair>> LegacyPairs(const Map<String, Value>& map) {
    List<Ref<Pair>> pairs;
    for (auto& [key, value] : map) pairs.Add(New<Pair>({.Key = key, .Value = value}));
    return pairs;
}

// Value does not appear in the parameter, so callers have to name it along with the pair type.
template <class Pair, class Value> Map<String, Value> LegacyMap(const List<Ref<Pair>>& pairs) {
    Map<String, Value> map;
    // A null list gives an empty map. Null pairs and pairs with a null key are left out, because
    // an entry cannot be filed without its key.
    if (!pairs.IsNull())
        for (const Ref<Pair>& pair : pairs)
            if (pair && !pair->Key.IsNull()) map.Set(pair->Key, pair->Value);
    return map;
}

} // namespace

// The lists are built anew from the maps, so a change made to a map after this call does not reach
// the written document.
void BeforeSerialize(LegacyUserProfile& profile) {
    profile._ints = LegacyPairs<IntKeyPair>(profile.Ints);
    profile._strings = LegacyPairs<StringKeyPair>(profile.Strings);
}

// Both maps are replaced as a whole; what they held before the call is gone.
void AfterDeserialize(LegacyUserProfile& profile) {
    profile.Ints = LegacyMap<IntKeyPair, int32_t>(profile._ints);
    profile.Strings = LegacyMap<StringKeyPair, String>(profile._strings);
}

} // namespace S
