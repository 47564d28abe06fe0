/*
 * Fills the fields of Device once at the start, from the system, the environment, the
 * configuration and the preferences. LearnDevice does this as an application part; what cannot be
 * read gets a fallback. Reachability is asked anew with each call, and LanguageOfLocale also
 * serves callers outside.
 */
#include "engine/platform/Device.h"

#include "base/Guid.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/platform/Preferences.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <ifaddrs.h>
#include <net/if.h>
#include <nlohmann/json.hpp>
#include <sys/utsname.h>

namespace engine {

namespace {

constexpr const char* DeviceIdKey = "DeviceId";

// In the order of EngineSystemLanguage.
constexpr std::string_view languageCodes[] = {"af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl",
                                              "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",
                                              "id", "it", "ja", "ko", "lv", "lt", "nb", "pl", "pt", "ro",
                                              "ru", "sr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};
// The table above has one code for each language; these are further codes for languages it already
// holds.
constexpr std::pair<std::string_view, EngineSystemLanguage> otherLanguageCodes[] = {
    {"no", EngineSystemLanguage::Norwegian},     {"nn", EngineSystemLanguage::Norwegian},
    {"hr", EngineSystemLanguage::SerboCroatian}, {"bs", EngineSystemLanguage::SerboCroatian},
    {"sh", EngineSystemLanguage::SerboCroatian}, {"iw", EngineSystemLanguage::Hebrew},
    {"in", EngineSystemLanguage::Indonesian}};

// A file that cannot be opened gives an empty line, which MachineName takes as a sign to use the
// processor type from uname.
std::string FirstLineOf(const char* path) {
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return line;
}

String MachineName(const utsname& system) {
    std::string product = FirstLineOf("/sys/devices/virtual/dmi/id/product_name");
    return product.empty() ? system.machine : product;
}

String DistributionName() {
    std::ifstream file("/etc/os-release");
    constexpr std::string_view key = "PRETTY_NAME=";
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key)) {
            // Quotes go first; the key has none, so its 12 characters still end where the value
            // begins. PRETTY_NAME="Debian GNU/Linux 12" gives Debian GNU/Linux 12.
            std::erase(line, '"');
            return line.substr(key.size());
        }
    return "unknown distribution";
}

EngineSystemLanguage LanguageOfSystem() {
    // The order in which the system itself ranks them. The first that is set and not empty
    // decides, even if its language turns out unknown.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(name); locale && *locale) {
            // Language codes are written small, so a capital C at the start means the plain
            // locale, also as "C.UTF-8".
            bool none = std::string_view(locale).starts_with("C") || std::string_view(locale) == "POSIX";
            return none ? EngineSystemLanguage::English : LanguageOfLocale(locale);
        }
    return EngineSystemLanguage::English;
}

String IdOfDevice() {
    String id = Preferences::Text(DeviceIdKey);
    if (!id.IsNullOrEmpty()) return id;
    id = Guid::NewGuid().ToString();
    Preferences::SetText(DeviceIdKey, id); // written with the first frame, where a full disk does not end the game
    return id;
}

void LearnDevice() {
    // Zeroed, so that the names are empty strings should uname fail.
    utsname system{};
    uname(&system);
    const nlohmann::json& config = App::Config();
    Device::Id = IdOfDevice();
    Device::Model = MachineName(system);
    Device::System = Format("{} {} ({})", system.sysname, system.release, DistributionName());
    // The fallback counts only for a missing key; a value of another type throws.
    Device::Product = config.value("product", "Keldrath");
    Device::Version = config.value("version", "1.0.0");
    Device::Build = config.value("build", "1");
    Device::Language = LanguageOfSystem();
    Device::IsDebug = App::Options().developer;
}

const AppPart devicePart(
    "Device", &LearnDevice, [] {}, -15);

} // namespace

void Device::SetId(const String& id) {
    Id = id;
    // IdOfDevice finds it there at the next start and makes no new one.
    Preferences::SetText(DeviceIdKey, id);
}

int Device::Reachability() {
    if (ForcedReachability >= 0) return ForcedReachability;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return 2; // unknown: let the requests find out
    bool any = false;
    // Stops at the first interface that is up and has an IPv4 or IPv6 address. An interface may
    // have no address at all, hence the test of the pointer before its family.
    for (ifaddrs* one = all; one && !any; one = one->ifa_next)
        any = one->ifa_flags & IFF_UP && one->ifa_addr &&
              (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    freeifaddrs(all);
    return any ? 2 : 0;
}

EngineSystemLanguage LanguageOfLocale(std::string_view locale) {
    // "pt_BR.UTF-8" splits into "pt" and "_BR.UTF-8". Without a separator the whole text is the
    // language and the rest is empty.
    size_t end = std::min(locale.find_first_of("_-.@"), locale.size());
    std::string_view language = locale.substr(0, end), rest = locale.substr(end);
    // Only Chinese looks at the rest: "zh_TW" and "zh-Hant" are traditional, "zh_CN" simplified. A
    // bare "zh" goes on to the table and stays plain Chinese.
    if (language == "zh" && !rest.empty()) {
        bool traditional =
            rest.find("TW") != rest.npos || rest.find("HK") != rest.npos || rest.find("Hant") != rest.npos;
        return traditional ? EngineSystemLanguage::ChineseTraditional : EngineSystemLanguage::ChineseSimplified;
    }
    // The position is the enum's value, "de" being 15, so the table must keep the enum's order
    // without gaps.
    if (auto at = std::ranges::find(languageCodes, language); at != std::end(languageCodes))
        return static_cast<EngineSystemLanguage>(at - languageCodes);
    for (auto& [code, meant] : otherLanguageCodes)
        if (code == language) return meant;
    return EngineSystemLanguage::Unknown;
}

} // namespace engine
