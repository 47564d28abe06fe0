/*
 * Finds out with a trial write whether the game can save, and if it can't, shows a box that names
 * the player's folder and quits. TellPlayer gives true only when it showed the box; on false the
 * caller still has its own failure to report.
 */
#include "game/services/storage/FullDisk.h"

#include "base/Container.h"
#include "engine/core/App.h"
#include "engine/platform/Files.h"
#include "game/services/IMessageBoxes.h"
#include "game/services/texts/ILocalization.h"

static bool CanWrite() {
    constexpr size_t Enough = 1 << 20; // for the player's profile and what the databases write around it
    constexpr const char* Trial = "trial";
    try {
        // Writes a full 1,048,576 bytes, since a tiny file might still fit on a disk that is
        // nearly full.
        engine::Files::Write(Trial, std::string(Enough, '\0'), false);
        engine::Files::Delete(Trial);
        return true;
    } catch (const Error& error) {
        Log::Warning("Nothing can be saved: {}", error.what());
        return false;
    }
}

bool FullDisk::TellPlayer() {
    Container& container = ContainerHolder::Get();
    auto texts = container.Resolve<ILocalization>();
    auto boxes = container.Resolve<IMessageBoxes>();
    // The trial comes last, so nothing is written when there is no way to show the box.
    if (!texts || !boxes || CanWrite()) return false;
    boxes->Show({.Caption = texts->Get("SystemCannotSaveCaption"),
                 .Description = FillText(texts->Get("SystemCannotWrite"), {engine::App::UserFolder().string()}),
                 .ButtonALabel = texts->Get("OK"),
                 .ButtonAAction = [] { engine::App::Quit(); }});
    return true;
}
