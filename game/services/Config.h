// The client's settings: where the servers are and what is switched on. The game's own asset is VelkarisConfig, which
// the container hands out under both names. At start-up the server may override single settings with `MergeWith`.
#pragma once

#include "base/Container.h"
#include "sharedlogic/layouts/MessageCoder.h"

// The versions that client and game server must agree on: the checksum from the build, the others from
// assets/config/sharedConfig.json.
struct SharedConfig {
    int32_t SaveVersion = 45;
    uint32_t SharedLogicCrc = 0;
    uint32_t SharedLogicVersion = 0;
    uint32_t DefinitionsVersion = 0;

    int32_t Version() const { return static_cast<int32_t>(SharedLogicCrc ^ DefinitionsVersion); }
};

// One master server of the room service.
struct PhotonServerDescription {
    String Name = "";
    String Uri = "";
    int32_t Port = 5055;

    const String& ToString() const { return Uri; }
};

class Config : public Referable, public IDependent {
public:
    Config();

    bool UseLocalState = true; // play without a game server
    bool IsInExperimentalGroup = false;
    bool DebugWriteRequestsOnDisk = false;
    bool UseJsonSerialization = false;
    bool DontPackMultipleCommands = false; // save or send after each command, not only at the end of the frame
    int32_t CommandsBatchSize = 1;
    float CommandsSyncTimeout = 0;
    bool EnableOfflineSharedLogic = false; // commands go to the local store first and are sent from there
    bool DontCheckDefinitionsEquality = false;
    bool EnableMultiInstance = false;

    String DynamicURL = "http://127.0.0.1:50626/api";                // of the game server
    String AuthKey = TavrinLib::ServerShared::MessageCoder::AuthKey; // signs requests; the server has the same
    String ConfigOverrideBaseURL = "http://127.0.0.1/config";
    bool UseMatchmaker = false;
    String MatchmakerURL = "127.0.0.1:8500";
    Ref<::SharedConfig> SharedConfig; // there once the container has handed the asset out

    String PhotonServerVersion = "vk_1.10.107dev";
    String PhotonPluginVersion = "v0.29.4";
    List<Ref<PhotonServerDescription>> PhotonServers;

    bool LogServerEnabled = false;
    String LogServer = "";
    bool LogCollectEngineErrors = false;

    String AssetBundleUrl;
    String EditorAssetBundleUrl;
    bool LoadBundlesFromFileSystem = false;
    bool DontLoadAssetBundles = false;
    bool LoadBundlesFromStreamingAssets = false;

    String SupportEmail = "support@keldrath.example";
    bool FriendsServerEnabled = false;
    String FriendsServerUrl = "tcp://127.0.0.1:9001";

    void OnInjected() override;

    // Takes over the members of a JSON object: fields left out stay, records are merged, lists grow. A text that does
    // not fit throws and changes nothing.
    void MergeWith(const String& config);
    static void ParseError(const std::exception& error, const String& configName);
};
