/*
 * Keeps the profile and the commands in plain files and texts in the preferences. AddCommand
 * writes a command as a batch of one in MessagePack, lets Pack compress it and appends it as a
 * record with a checksum. ReadLog walks the records from the start, checks them and turns them
 * back into commands through Unpack and CommandsOf. Nothing is cached: asking for commands or for
 * their first or last number reads the whole log again. The profile has a backup file and a
 * checksum in the preferences, which UserProfile uses to choose between the two.
 */
#include "game/services/storage/FileSystemStorage.h"

#include "base/Crc32.h"
#include "base/Log.h"
#include "base/MessagePack.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "game/services/log/ServerLog.h"
#include "sharedlogic/commands/Command.h"
#include "sharedlogic/layouts/ProfileRecords.h"

#include <lz4.h>

namespace FileSystemStorage {

namespace {

// Serialized batches of 64 bytes and more lie in a MessagePack extension: their length, then one LZ4 block.
constexpr int8_t PackedType = 99;
constexpr size_t PackedFrom = 64;
// Bounds the length that a packed batch claims for itself, 67,108,864 bytes at most, before Unpack
// allocates that much.
constexpr int32_t LongestBatch = 64 << 20;

// A batch of 1000 bytes that shrinks to 300 becomes 311: the marker c9, the length 305 in four
// bytes, the type, the marker d2, the number 1000 in four bytes, then the block. Unpack takes the
// same steps backwards.
Bytes Pack(const Bytes& plain) {
    if (plain.Size() < PackedFrom) return plain;
    // LZ4_compressBound gives the largest size that the result can have, so data that doesn't
    // compress still fits. Only the first `size` bytes are used afterwards.
    std::vector<uint8_t> packed(static_cast<size_t>(LZ4_compressBound(static_cast<int>(plain.Size()))));
    int size = LZ4_compress_default(reinterpret_cast<const char*>(plain.Data()), reinterpret_cast<char*>(packed.data()),
                                    static_cast<int>(plain.Size()), static_cast<int>(packed.size()));
    // MessagePack puts the highest byte first, unlike the numbers around the records, which
    // AddLittle writes.
    auto big = [](Bytes& to, uint32_t value) {
        for (int shift = 24; shift >= 0; shift -= 8) to.Add(static_cast<uint8_t>(value >> shift));
    };
    Bytes extension;
    extension.Add(0xc9);
    // The 5 are the marker d2 and the four bytes of the plain length, which count as content of
    // the extension.
    big(extension, static_cast<uint32_t>(size) + 5);
    extension.Add(PackedType);
    extension.Add(0xd2);
    big(extension, static_cast<uint32_t>(plain.Size()));
    extension.Std().insert(extension.end(), packed.begin(), packed.begin() + size);
    return extension;
}

Bytes Unpack(std::span<const uint8_t> payload) {
    // Without the marker of an extension these bytes are a batch that Pack left as it was, and so
    // they go back unchanged.
    if (payload.empty() || payload[0] != 0xc9) return Bytes(payload);
    int8_t type = 0;
    std::span<const uint8_t> packed = MessagePack::Reader(payload).Extension(type);
    if (type != PackedType) return Bytes(payload);
    MessagePack::Reader reader(packed);
    int32_t size = reader.Int32();
    if (size < 0 || size > LongestBatch) throw FormatError("a packed batch of impossible length");
    // What the reader has not consumed after the length is the compressed block.
    packed = packed.last(reader.Left());
    Bytes plain;
    plain.Resize(size);
    // LZ4 gives the number of bytes it made, or a negative number on damage. A block that yields
    // fewer than the promised bytes is refused as well.
    if (LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()), reinterpret_cast<char*>(plain.Std().data()),
                            static_cast<int>(packed.size()), size) != size)
        throw FormatError("a packed batch is damaged");
    return plain;
}

// Needs four bytes from `at` on; ReadLog checks the size first. The bytes 2c 01 00 00 give 300.
// The casts keep the shifts unsigned, as a plain byte would become a signed int.
uint32_t Little(std::span<const uint8_t> bytes, size_t at) {
    return bytes[at] | static_cast<uint32_t>(bytes[at + 1]) << 8 | static_cast<uint32_t>(bytes[at + 2]) << 16 |
           static_cast<uint32_t>(bytes[at + 3]) << 24;
}
void AddLittle(Bytes& to, uint32_t value) {
    for (int shift = 0; shift < 32; shift += 8) to.Add(static_cast<uint8_t>(value >> shift));
}

// Spreads what the batch holds once, the checksum of the shared logic and the version of the
// definitions, over its commands.
List<SaveSystem::Command> CommandsOf(const CommandBatch& batch) {
    List<SaveSystem::Command> commands;
    if (batch.commandsList.IsNull()) return commands;
    for (const Ref<::Command>& command : batch.commandsList)
        commands.Add({.SerialNumber = command->SerialNumber,
                      .SerializedCommandData = command->SerializedCommandData,
                      .SharedLogicCrc = batch.SharedLogicCrc,
                      .DefinitionsVersion = batch.DefinitionsVersion,
                      .Timestamp = command->Timestamp});
    // The control hash belongs to the state after the whole batch: from commands 5, 6 and 7, only
    // 7 gets it.
    if (!commands.IsEmpty()) commands.Last().Hash = batch.controlHash;
    return commands;
}

} // namespace

// Each record: length, payload, checksum of the payload; numbers with their lowest byte first.
std::vector<Storage::Record> Storage::ReadLog() {
    std::vector<Record> records;
    try {
        Bytes file = engine::Files::Read(CommandsFile);
        for (std::span<const uint8_t> rest = file.Span(); !rest.empty();) {
            // Fewer than 8 bytes can't hold a length and a checksum. The length then counts as 0,
            // and the next check refuses the rest.
            uint32_t length = rest.size() < 8 ? 0 : Little(rest, 0);
            // The sum is made in size_t, since in 32 bits a damaged length near the maximum would
            // wrap to a small number and pass.
            if (rest.size() < length + size_t(8)) throw FormatError("the last record is cut off");
            std::span<const uint8_t> payload = rest.subspan(4, length);
            // For a payload of 300 bytes the checksum lies at offset 304. It covers the payload as
            // stored, so damage shows before anything is unpacked.
            uint32_t stored = Little(rest, 4 + length), computed = Crc32::Compute(payload);
            if (stored != computed)
                throw FormatError(fmt::format("Broken command in log, wrong CRC {} {}", stored, computed));
            // The size includes the 8 bytes around the payload, because RemoveCommandsRange adds
            // these sizes up to find where to cut the file.
            records.push_back({CommandsOf(MessagePack::Read<CommandBatch>(Unpack(payload))), length + 8});
            rest = rest.subspan(length + 8);
        }
    } catch (const Error& error) {
        // Records read before the failure stay in the list and are returned.
        ServerLog::LogError(
            "SaveSystem", Format("CommandProcessor: Can't restore serialized SL commands from disk. {}", error.what()));
    }
    return records;
}

List<SaveSystem::Command> Storage::AllCommands() {
    List<SaveSystem::Command> all;
    for (const Record& record : ReadLog()) all.AddRange(record.commands);
    return all;
}

void Storage::RemoveCachedFiles() {
    for (const char* file : {CommandsFile, ProfileFile, ProfileBackup, "saveRealtime.json"})
        engine::Files::Delete(file);
}

void Storage::BeginTransaction() { Log::Info("FileSystemStorage.Storage doesn't support transactions"); }
bool Storage::Commit() {
    BeginTransaction();
    return true;
}

List<SaveSystem::Command> Storage::GetCommands(int32_t serialFrom, int32_t serialTo) const {
    List<SaveSystem::Command> commands = AllCommands();
    commands.RemoveAll([=](const auto& c) { return c.SerialNumber < serialFrom || c.SerialNumber > serialTo; });
    return commands;
}

bool Storage::IsHaveAnyCommands() const { return !engine::Files::Read(CommandsFile).IsNullOrEmpty(); }
// First and last mean the place in the file; no numbers are compared. This holds as long as
// commands are added in rising order.
int32_t Storage::FirstCommandSerial() const {
    auto commands = AllCommands();
    return commands.IsEmpty() ? 0 : commands.First().SerialNumber;
}
int32_t Storage::LastCommandSerial() const {
    auto commands = AllCommands();
    return commands.IsEmpty() ? 0 : commands.Last().SerialNumber;
}

void Storage::AddCommand(const SaveSystem::Command& command) {
    CommandBatch batch{.controlHash = command.Hash.value_or(0),
                       .SharedLogicCrc = command.SharedLogicCrc,
                       .DefinitionsVersion = command.DefinitionsVersion};
    batch.commandsList.Add(New<::Command>({.Timestamp = command.Timestamp,
                                           .SerialNumber = command.SerialNumber,
                                           .SerializedCommandData = command.SerializedCommandData}));
    // The payload is packed before its checksum is computed, in the order that ReadLog expects.
    Bytes payload = Pack(MessagePack::Write(batch)), record;
    AddLittle(record, static_cast<uint32_t>(payload.Size()));
    record.AddRange(payload);
    AddLittle(record, Crc32::Compute(payload.Span()));
    try {
        // The record goes in with one append, so a write that breaks off harms the end of the file
        // and leaves the earlier records readable.
        engine::Files::Append(CommandsFile, record.Span());
        ServerLog::LogInfo("SaveSystem", Format("CommandProcessor: Added {} bytes to log", record.Size()));
    } catch (const Error& error) {
        ServerLog::LogError("SaveSystem",
                            Format("CommandProcessor: Can't append commands to binary log {} exception: {}",
                                   CommandsFile, error.what()));
    }
}

int32_t Storage::RemoveCommandsRange(int32_t serialFrom, int32_t serialTo) {
    if (serialFrom != FirstCommandSerial())
        Log::Error("FileSystemStorage.Storage doesn't support removing not from the first command");
    // Counts the bytes up to and including the record of serialTo. With records of 40, 50 and 60
    // bytes for commands 1, 2 and 3, removing 1 to 2 keeps the file from byte 90 on.
    size_t counted = 0;
    for (const Record& record : ReadLog()) {
        counted += record.size;
        // A record is matched by its first command, which is the only one in a record that
        // AddCommand made.
        if (record.commands.IsEmpty() || record.commands.First().SerialNumber != serialTo) continue;
        // The bytes just read live until the end of this statement, so the span into them stays
        // valid while Write uses it.
        engine::Files::Write(CommandsFile, engine::Files::Read(CommandsFile).Span().subspan(counted));
        return serialTo - serialFrom;
    }
    Log::Error("Can't find command with serialTo = {}", serialTo);
    return serialTo - serialFrom;
}

bool Storage::IsStorageEmpty() const { return !engine::Files::Exists(ProfileFile); }

Bytes Storage::UserProfile() const {
    // Bytes that parse to a null profile count as unreadable too, not just those that throw.
    auto readable = [](const Bytes& profile) {
        try {
            return !profile.IsNullOrEmpty() && MessagePack::Read<Ref<S::UserProfile>>(profile);
        } catch (const FormatError&) {
            return false;
        }
    };
    Bytes profile = engine::Files::Read(ProfileFile);
    // No file means no profile rather than damage, so the backup is not consulted.
    if (profile.IsNull()) return nullptr;
    // SetUserProfile stores the checksum as a signed int, so a large one is negative in the
    // preferences. The cast brings back the same 32 bits.
    auto expected = static_cast<uint32_t>(engine::Preferences::Int(SaveCrcKey));
    if (readable(profile) && (expected == 0 || expected == Crc32::Compute(profile.Span()))) return profile;

    ServerLog::LogError("SaveSystem",
                        "FileSystemStorage.Storage: file with UserProfile has wrong CRC, taking its backup");
    Bytes backup = engine::Files::Read(ProfileBackup);
    // The backup is judged by parsing alone, since the stored checksum belongs to the main file.
    return readable(backup) ? backup : Bytes(nullptr);
}

void Storage::SetUserProfile(const Bytes& profile) {
    try {
        // The old profile is copied first, so that a broken write leaves one to go back to. The
        // checksum comes last: if the run ends just before it, the old sum doesn't fit the new
        // file and UserProfile takes the backup.
        if (!IsStorageEmpty()) engine::Files::Copy(ProfileFile, ProfileBackup);
        engine::Files::Write(ProfileFile, profile.Span());
        engine::Preferences::SetInt(SaveCrcKey, static_cast<int>(Crc32::Compute(profile.Span())));
    } catch (const Error& error) {
        Log::Warning("Error writing save: {}", error.what());
    }
}

void Storage::SetString(const String& key, const String& value) { engine::Preferences::SetText(key, value); }
String Storage::GetString(const String& key, const String& defaultValue) const {
    return engine::Preferences::Text(key, defaultValue);
}

} // namespace FileSystemStorage
