/*
 * Waits until the loaded players equal the total, then shows the mission's card or, when briefings
 * are skipped, finishes at once. The button, the skip and a BeginMatch message all end in Finish,
 * after which further messages are ignored.
 */
#include "game/battle/modes/missions/MissionBriefing.h"

#include "game/battle/match/GameModeHelper.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(MissionBriefing, FIELD(_card), FIELD(_title), FIELD(_story), EVENT(_finished), HANDLER(Finish))

void MissionBriefing::OnCreated() {
    _photonServerMessageHandler->OnServerMessage.Subscribe(this, &MissionBriefing::OnServerMessage);
}

void MissionBriefing::OnServerMessage(const PhotonServerMessageHandler::Message& message) {
    if (_isOver) return;
    // Tested before the loading status, so a card that is already open closes too.
    if (message.BeginMatch) return Finish(); // something else has started the mission
    const auto& status = message.LoadLevelStatus;
    if (!status || status->LoadedPlayers != status->TotalPlayers) return;
    if (GameModeHelper::SkipsBriefing())
        Finish();
    else
        Show();
}

void MissionBriefing::Show() {
    // The room names a difficulty row, and that row's MissionId leads to the title and story.
    const auto& mission = Service<Definitions>()->CampaignMissionDefDict.At(MissionGameMode::RoomsMission()->MissionId);
    _card->SetActive(true);
    _title->SetKey(mission->Title);
    _story->SetKey(mission->Description);
}

void MissionBriefing::Finish() {
    // Set before the event fires, so a message that its listeners bring about finds the briefing
    // over.
    _isOver = true;
    _card->SetActive(false);
    _finished();
}
