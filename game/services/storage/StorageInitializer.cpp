/*
 * Gets the SQLite store ready, then copies the profile, the commands and the player's id from the
 * file-based store in one transaction. Until that commit succeeds this code only reads the old
 * store, so a failed copy can be repeated from the same data.
 */
#include "game/services/storage/StorageInitializer.h"

#include "base/Container.h"
#include "engine/platform/Files.h"
#include "game/services/log/ServerLog.h"
#include "game/services/storage/FileSystemStorage.h"
#include "game/services/storage/SQLiteStorage.h"

void StorageInitializer::TryInitStorage() {
    SQLiteStorage::Storage::TryRegisterDefaultSqLiteStorage();
    Ref<IStorage> storage = ContainerHolder::Get().Resolve<IStorage>();
    if (!storage) storage = SQLiteStorage::Storage::OpenDefault(); // throws the reason, which the container only logs
    FileSystemStorage::Storage old;
    // A profile already in the new store stops the copy, so an old save never overwrites newer
    // progress.
    if (old.IsStorageEmpty() || !storage->IsStorageEmpty()) return;

    Bytes profile = old.UserProfile();
    storage->BeginTransaction();
    if (!profile.IsNull()) storage->SetUserProfile(profile);
    // The widest range of serials, so that no command is left out.
    for (const SaveSystem::Command& command : old.GetCommands(INT32_MIN, INT32_MAX)) storage->AddCommand(command);
    if (String id = old.GetString("PlayerId", ""); !id.IsNullOrEmpty()) storage->SetString("PlayerId", id);
    if (!storage->Commit()) return; // the next start tries again
    if (profile.IsNull())
        engine::Files::KeepAside(FileSystemStorage::Storage::ProfileFile, "neither it nor its backup can be read");
    ServerLog::LogInfo("SaveSystem", "Migration from FileSystemStorage to SQLiteStorage completed");
}
