/*
 * Describes the settings records field by field and merges JSON text onto them. The merger walks
 * the JSON alongside the class description, parses each known member into a value of its own and
 * queues it as a change; writing the queue is a second step, so an error halfway leaves the record
 * as it was. The shared configuration read at injection and the overrides given to MergeWith take
 * the same path, but the former logs a format error and carries on, while the latter lets it reach
 * the caller.
 */
#include "game/services/Config.h"

#include "engine/templates/Assets.h"
#include "sharedlogic/engine/SharedLogicCrc.h"

#include <nlohmann/json.hpp>

DATA(SharedConfig, FIELD(SaveVersion), FIELD(SharedLogicCrc), FIELD(SharedLogicVersion), FIELD(DefinitionsVersion))
DATA(PhotonServerDescription, FIELD(Name), FIELD(Uri), FIELD(Port))
DATA(Config, FIELD(UseLocalState), FIELD(IsInExperimentalGroup), FIELD(DebugWriteRequestsOnDisk),
     FIELD(UseJsonSerialization), FIELD(DontPackMultipleCommands), FIELD(CommandsBatchSize), FIELD(CommandsSyncTimeout),
     FIELD(EnableOfflineSharedLogic), FIELD(DontCheckDefinitionsEquality), FIELD(EnableMultiInstance),
     FIELD(DynamicURL), FIELD(AuthKey), FIELD(ConfigOverrideBaseURL), FIELD(UseMatchmaker), FIELD(MatchmakerURL),
     FIELD(SharedConfig), FIELD(PhotonServerVersion), FIELD(PhotonPluginVersion), FIELD(PhotonServers),
     FIELD(LogServerEnabled), FIELD(LogServer), FIELD(LogCollectEngineErrors), FIELD(AssetBundleUrl),
     FIELD(EditorAssetBundleUrl), FIELD(LoadBundlesFromFileSystem), FIELD(DontLoadAssetBundles),
     FIELD(LoadBundlesFromStreamingAssets), FIELD(SupportEmail), FIELD(FriendsServerEnabled), FIELD(FriendsServerUrl))

namespace {

// Reads a JSON object onto a described record. Everything is read before anything is written.
class ConfigMerger {
public:
    // Only queues changes. Unknown members are logged and skipped, so a text with extra settings
    // still merges, while anything but an object throws.
    void Read(const engine::Class& type, void* record, const nlohmann::json& members) {
        if (!members.is_object()) throw FormatError(fmt::format("{} is no object", type.Name()));
        for (auto& [name, member] : members.items())
            if (const engine::Field* field = type.FieldNamed(name))
                ReadField(*field->type, field->In(record), name, member);
            else
                Log::Warning("There is no setting \"{}\"", name);
    }
    // To be called only once Read has returned without throwing; changes land in the order in
    // which they were read.
    void Write() {
        for (Change& change : _changes) change.to.type->assign(change.to.at, change.value.Data());
    }

private:
    // Both pointers are borrowed: the record must stay where it is between Read and Write.
    struct Place {
        const engine::Type* type;
        void* at;
    };
    struct Change {
        Place to;
        engine::Value value;
    };

    void ReadField(const engine::Type& type, void* at, const std::string& name, const nlohmann::json& json) {
        // A reference that already has a record is merged member by member: {"SharedConfig":
        // {"SaveVersion": 3}} changes that one setting and keeps its neighbours. An empty
        // reference goes on below and gets a new record.
        if (type.shape == engine::Type::Reference)
            if (void* there = type.reference->Target(at)) return Read(**type.record, there, json);
        engine::Value value(type, nullptr);
        try {
            if (type.shape == engine::Type::ListOf)
                ReadList(type, value.Data(), at, json);
            else
                ReadValue(type, value.Data(), json);
        } catch (const FormatError& error) {
            // ReadList and ReadValue do not know which member they serve, so its name is put in
            // front of their message here.
            throw FormatError(name + ": " + error.what());
        }
        _changes.push_back({{&type, at}, std::move(value)});
    }
    void ReadList(const engine::Type& type, void* list, const void* before, const nlohmann::json& json) {
        if (!json.is_array()) throw FormatError("expected a list");
        // Lists grow instead of being replaced. The old elements are copied first because the
        // finished list is later assigned over the old one: two servers in place and one in the
        // JSON make three, the old ones in front.
        for (size_t i = 0; i < type.list->count(before); i++) {
            engine::Value old(*type.list->element, type.list->at(before, i));
            type.list->add(list, old.Data());
        }
        for (const nlohmann::json& item : json) {
            engine::Value made(*type.list->element, nullptr);
            ReadValue(*type.list->element, made.Data(), item);
            type.list->add(list, made.Data());
        }
    }
    static void ReadValue(const engine::Type& type, void* to, const nlohmann::json& json) {
        if (type.shape == engine::Type::Reference) {
            detail::RefBlock* block = nullptr;
            void* record = (*type.record)->MakeRecord(block);
            type.reference->SetRecord(to, record, block);
            // The new record hangs only on a value that is not yet assigned, so a separate merger
            // can write it at once without touching the settings in use.
            ConfigMerger fresh;
            fresh.Read(**type.record, record, json);
            fresh.Write();
        } else if (!type.read || json.is_structured())
            throw FormatError("expected a plain value");
        else if (!json.is_null())
            type.read(to, json.is_string() ? json.get<std::string>() : json.dump());
    }

    std::vector<Change> _changes;
};

void MergeConfigText(const engine::Class& type, void* record, const String& text) {
    nlohmann::json json;
    try {
        json = nlohmann::json::parse(text.View());
    } catch (const nlohmann::json::exception& error) {
        // Turned into the error type that the callers handle, so bad syntax and a wrong kind of
        // value take the same way out.
        throw FormatError(error.what());
    }
    ConfigMerger merger;
    merger.Read(type, record, json);
    merger.Write();
}

} // namespace

Config::Config() {
    // Since merging appends to lists, these two stay in front of any servers that a configuration
    // adds.
    for (const char* name : {"EU", "US"})
        PhotonServers.Add(New<PhotonServerDescription>({.Name = name, .Uri = "127.0.0.1"}));
}

void Config::OnInjected() {
    // Inside the class the bare name means the field, so the type needs the leading colons.
    if (!SharedConfig) SharedConfig = New<::SharedConfig>();
    // Set before the merge, so a SharedLogicCrc in the text overrides the built one, which stays
    // in force when the text is missing or cannot be parsed.
    SharedConfig->SharedLogicCrc = BuiltSharedLogicCrc;
    String text = engine::Assets::Text("sharedConfig");
    if (text.IsNull()) return Log::Error("sharedConfig.json not found in resources folder!");
    Log::Info(text);
    try {
        MergeConfigText(engine::Class::Of<::SharedConfig>(), &*SharedConfig, text);
    } catch (const FormatError& error) {
        ParseError(error, "sharedConfig.json");
    }
}

void Config::MergeWith(const String& config) {
    // As the class that it really is, so that the game's own settings can be overridden too.
    const engine::Class* type = engine::Class::Tagged(RefBlockOf()->kind->type);
    if (!type) throw Error("only a configuration made with New can be merged");
    MergeConfigText(*type, type->RecordIn(RefBlockOf()), config);
}

void Config::ParseError(const std::exception& error, const String& configName) {
    Log::Error("Can't parse {} {}", configName, error.what());
}
