/*
 * Fills the event screen and takes it away again. SetData brings the quest event up to date, picks
 * the row that belongs to the current group and writes its texts, pictures and remaining time.
 * Either button goes through PlayHideAnim, which slides the content out and only then runs the
 * step given to it: plain closing, or closing and opening the weekly quests.
 */
#include "game/ui/notifications/UiEventScreen.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/core/FormatTime.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/quests/QuestsScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/SubmarineQuestEvents.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiEventScreen, FIELD(_goButton), FIELD(_closeButton), FIELD(_imageEvent), FIELD(_iconEvent),
          FIELD(_nameEvent), FIELD(_descriptionEvent), FIELD(_titleNameEvent), FIELD(_titleDescriptionEvent),
          FIELD(_rewardEvent), FIELD(_timeEvent), FIELD(_capture), FIELD(_content), FIELD(_captureAnim))

void UiEventScreen::OnCreated() {
    _goButton->OnClick.Subscribe(this, &UiEventScreen::OnClickButton);
    _closeButton->OnClick.Subscribe(this, &UiEventScreen::OnClickClose);
}

void UiEventScreen::SetData() {
    // Issued before the group is read, so that the row is chosen from the updated event.
    SharedLogicCommand::QuestEventsModule::UpdateEvent();
    _capture->SetActive(true);
    int32_t group = Service<SubmarineQuestEvents>()->GetQuestGroupfromIndex();
    auto event = _def->QuestEventDefs.Find([group](const Ref<QuestEventDef>& row) { return row->EventIndex == group; });
    // A group with no row of its own shows the first one, so the table must not be empty.
    if (!event) event = _def->QuestEventDefs[0];

    const ILocalization& texts = *_localizationData;
    _titleNameEvent->SetText(texts.Get("EventScreenTitle"));
    _nameEvent->SetText(texts.Get(event->Name));
    _titleDescriptionEvent->SetText(texts.Get("EventScreenDescription"));
    _descriptionEvent->SetText(texts.Get(event->Description));
    Service<SpritesDatabase> sprites;
    _imageEvent->SetSprite(sprites->GetSprite(event->Icon));
    _iconEvent->SetSprite(sprites->GetSprite("icon_event"));
    String left = FormatTime::FormatAuto(SubmarineQuestEvents::RemainTime(Service<SharedTime>()->Now()),
                                         texts.Get("event_time_short"), texts.Get("event_time_long"));
    _timeEvent->SetText(texts.Format("QuestEventScreenRemain", {left}));
    // The reward line is written only for a chest found in either table; otherwise it keeps the
    // text it had.
    if (_def->PirateBoxChestDefDict.Has(event->ChestId) || _def->PirateBoxDefDict.Has(event->ChestId))
        _rewardEvent->SetText(texts.Format("EventScrinReward", {texts.Get(event->ChestId)}));
}

void UiEventScreen::OnClickButton() {
    PlayHideAnim([this] { CloseAndGo(); });
}

void UiEventScreen::OnClickClose() {
    PlayHideAnim([this] { Close(); });
}

void UiEventScreen::PlayHideAnim(std::function<void()> done) {
    // The first call wins: if go is pressed and then close during the slide, the second press is
    // dropped and its step does not run.
    if (std::exchange(_isLeaving, true)) return;
    _captureAnim->SetBool("Close", true);
    // The step is captured by value because it runs after this method has returned, when the slide
    // of 0.2 seconds ends.
    engine::Tween::LocalY(_content, 1000, 0.2f).OnDone(this, [this, done] {
        _capture->SetActive(false);
        done();
    });
}

void UiEventScreen::Close() { Service<NotificationGui>()->Close(Ref<UiEventScreen>(this)); }

void UiEventScreen::CloseAndGo() {
    Close();
    Service<Gui>()->Show<TavrinLib::Quests::QuestsTabsScreen>()->SelectTab("Weekly");
}
