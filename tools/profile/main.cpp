// Prints a stored player profile as JSON, without its secrets: profile-json FILE, or the profile on standard input.
#include "base/Json.h"
#include "base/MessagePack.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/layouts/ProfileRecords.h"

#include <fstream>
#include <iostream>
#include <iterator>

namespace {

constexpr Json::Style ForEyes = {.indented = true, .readable = true};

String ModuleInJson(const String& name, const Bytes& state) {
    const ModuleType* type = ModuleType::Find(name);
    if (!type) return Format("\"{} bytes of an unknown module\"", state.Span().size());
    Ref<int> record; // every Ref has the same shape
    MessagePack::ReadValue(*type->state, state.Span(), &record);
    return Json::WriteValue(*type->state, &record, ForEyes);
}

void PrintProfile(const Bytes& bytes) {
    auto profile = MessagePack::Read<UserProfile>(bytes);
    Map<String, Bytes> modules = std::exchange(profile.ModulesDict, nullptr);
    fmt::print("{{\n\"player\": \"{}\",\n\"profile\": {},\n\"modules\": {{", Guid(profile.UserId),
               Json::Write(profile, ForEyes));
    const char* separator = "";
    if (!modules.IsNull())
        for (auto& [name, state] : modules) {
            fmt::print("{}\n\"{}\": {}", separator, name, ModuleInJson(name, state));
            separator = ",";
        }
    fmt::print("\n}}\n}}\n");
}

} // namespace

int main(int count, char** arguments) {
    std::ifstream file;
    if (count > 1) file.open(arguments[1], std::ios::binary);
    std::istream& input = count > 1 ? file : std::cin;
    std::string bytes{std::istreambuf_iterator<char>(input), {}};
    try {
        if (!input && !input.eof()) throw Error("can't be read");
        PrintProfile(Bytes(std::string_view(bytes)));
    } catch (const Error& error) {
        fmt::print(stderr, "{}: {}\n", count > 1 ? arguments[1] : "standard input", error.what());
        return 1;
    }
}
