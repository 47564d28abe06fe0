// Typed game constants from the page "Settings", where every value is text. Each is parsed once. Modules that build
// their keys at run time ask GetValue directly.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"

class SettingsModuleBase : public SharedLogicModule<SettingsModuleState> {
public:
    // T is int32_t, float, TimeSpan or String. A missing row gives the default, or an error when it is required.
    template <class T> T GetValue(std::string_view key, T defaultValue = {}, bool required = false) const {
        Map<String, T>& cache = std::get<Map<String, T>>(_cache);
        if (const T* known = cache.Find(key)) return *known;
        const Ref<SettingDef>* row = _settingsDict->Find(key);
        if (!row) {
            if (required) throw RangeError(fmt::format("Setting '{}' not found", key));
            return defaultValue;
        }
        T value = Convert<T>(**row);
        cache.Set(key, value);
        return value;
    }
    template <class T> static T Convert(const SettingDef& row);

    int32_t LeaguesTopAmountGlobal() const { return GetValue("LeaguesTopGlobalAmount", 500); }
    int32_t LeaguesTopAmountDivision() const { return GetValue("LeaguesTopDivisionAmount", 500); }

private:
    Service<Map<String, Ref<SettingDef>>> _settingsDict;
    mutable std::tuple<Map<String, int32_t>, Map<String, float>, Map<String, TimeSpan>, Map<String, String>> _cache;
};

template <> int32_t SettingsModuleBase::Convert(const SettingDef& row);
template <> float SettingsModuleBase::Convert(const SettingDef& row);
template <> TimeSpan SettingsModuleBase::Convert(const SettingDef& row);
template <> String SettingsModuleBase::Convert(const SettingDef& row);
