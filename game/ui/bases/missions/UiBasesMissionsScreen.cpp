/*
 * Shows one base out of a list: its name, how full its storage is and a row for each active
 * mission. SetData and SetSelectedIndex both end in SetSelectedItem or SetSelectedNull, which
 * rebuild the rows from scratch. A press on a row travels through the handler built here to
 * missionStartHandler, which the flow owns.
 */
#include "game/ui/bases/missions/UiBasesMissionsScreen.h"

#include "game/kit/widgets/ContentList.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/kit/widgets/UiStorageAmount.h"
#include "game/ui/bases/host/BasesIncludedModules.h"

namespace Keldrath {

COMPONENT(UiBaseMissionList, FIELD(_emptyMessageGO), FIELD(_list))
COMPONENT(UiBasesMissionsScreen, FIELD(_baseNameTF), FIELD(_baseStorage), FIELD(_baseMissionList), FIELD(_prevButton),
          FIELD(_nextButton), HANDLER(SelectNext), HANDLER(SelectPrev))

void UiBaseMissionList::SetData(const List<UiBaseMissionItem::Def>& rows) {
    _list->RemoveAllItems(true);
    for (const UiBaseMissionItem::Def& row : rows) AddItem(row);
    // Asked after the loop, so it also covers rows that the list did not create.
    _emptyMessageGO->SetActive(!_list->hasItems());
}

void UiBaseMissionList::AddItem(const UiBaseMissionItem::Def& row) {
    auto item = _list->AddItem<UiBaseMissionItem>(row.info.Id);
    if (!item) return;
    item->SetData(row);
    // Counted from the items really added, so the striped background stays regular when a row was
    // skipped.
    item->SetIndex(_list->itemsCount() - 1);
}

void UiBasesMissionsScreen::SetData(const List<BaseInfo>& bases) {
    _listData = bases.Copy();
    // Keeps the position and not the base: if the new list has another order, the caller must
    // select again. An index now past the end gives the empty page.
    SetSelectedIndex(_selectedIndex);
}

void UiBasesMissionsScreen::SetSelectedIndex(int index) {
    // With three bases, index 3 becomes -1, and SelectNext from there leads to 0.
    _selectedIndex = index >= 0 && index < _listData.Count() ? index : -1;
    _selectedIndex < 0 ? SetSelectedNull() : SetSelectedItem(_listData[index]);
    Show(_prevButton, false);
    Show(_nextButton, false);
}

void UiBasesMissionsScreen::SetSelectedItem(const BaseInfo& base) {
    _baseNameTF->SetText(_localization->Get(base.Id));
    _baseStorage->Owner().SetActive(true);
    _baseStorage->SetValue(base.AvailableBoatsList.Count(), BasesIncludedModules().SlotsAtLevel(base.Level));
    List<UiBaseMissionItem::Def> rows;
    for (const MissionInfo& mission : base.ActiveMissionInfos) {
        UiBaseMissionItem::Def row{.sourceBase = base, .info = mission};
        // The mission is copied, because the loop variable is gone by the time of the press. The
        // handler is looked up at the press, as the flow sets it to null when it leaves.
        row.startMissionHandler = [this, mission] {
            if (missionStartHandler) missionStartHandler(mission);
        };
        int started = base.MissionInProgressList.FindIndex(
            [&](const MissionInProgressInfo& progress) { return progress.MissionId == mission.Id; });
        // Without a match the row keeps an empty progressInfo, which the item reads as not
        // started.
        if (started >= 0) row.progressInfo = base.MissionInProgressList[started];
        rows.Add(row);
    }
    _baseMissionList->SetData(rows);
}

void UiBasesMissionsScreen::SetSelectedNull() {
    _baseNameTF->SetText("null name");
    _baseStorage->Owner().SetActive(false);
    _baseMissionList->SetDataNull();
}

} // namespace Keldrath
