/*
 * Keeps one file of design tables in step with the tables in memory, going by version numbers. The
 * constructor takes the shipped version from the shared config before it tries the file, so a file
 * that is not newer changes nothing. Saving touches only the file and applying reads it back, so a
 * caller that wants new tables at once saves them first.
 */
#include "game/services/gameserver/DefinitionsUpdater.h"

#include "base/MessagePack.h"
#include "engine/platform/Files.h"
#include "sharedlogic/tables/DefinitionsUtils.h"

DefinitionsUpdater::DefinitionsUpdater() {
    if (_config && _config->SharedConfig)
        DefinitionsVersion = static_cast<int32_t>(_config->SharedConfig->DefinitionsVersion);
    TryUpdateDefinitions();
}

Ref<DefsData> DefinitionsUpdater::ReadDefsData() {
    try {
        Bytes file = engine::Files::Read(DefinitionsPath);
        return file.IsNull() ? nullptr : MessagePack::Read<Ref<DefsData>>(file);
    } catch (const Error& error) {
        engine::Files::KeepAside(DefinitionsPath, error.what());
        return nullptr;
    }
}

void DefinitionsUpdater::SaveDefinitions(const DefsData& defs) {
    try {
        engine::Files::Write(DefinitionsPath, MessagePack::Write(defs).Span());
    } catch (const Error& error) {
        Log::Error("The new design tables are not saved: {}", error.what());
    }
}

bool DefinitionsUpdater::ForgetSaved() {
    // A version in memory above the shipped one means that the file was taken over at some point.
    // With 12 shipped and 15 in memory the file is deleted; with 12 and 12 it stays, and the
    // answer is false.
    bool areInUse = _config && _config->SharedConfig &&
                    DefinitionsVersion > static_cast<int32_t>(_config->SharedConfig->DefinitionsVersion);
    return areInUse && engine::Files::Delete(DefinitionsPath);
}

// The version is taken over even when the tables cannot be read: otherwise every answer would bring them again.
void DefinitionsUpdater::TryUpdateDefinitions() {
    Ref<DefsData> defs = ReadDefsData();
    if (!IsDefsNewer(defs)) return;
    if (!_gameDefinitions) return Log::Warning("Cannot resolve instance of IGameDefinitions - skip definitions update");
    try {
        DefinitionsUtils::UpdateDefinitions(*defs, *_gameDefinitions);
    } catch (const std::exception& error) {
        Log::Error("Invalid definitions data: {}", error.what());
    }
    DefinitionsVersion = defs->Version;
}
