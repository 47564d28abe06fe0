// The page with one base's missions, and its list of rows. MissionsScreenFlow fills it.
#pragma once

#include "game/ui/bases/missions/UiBaseMissionItem.h"

class ContentList;

namespace Keldrath {

class UiStorageAmount;

class UiBaseMissionList : public engine::Behaviour {
public:
    void SetData(const List<UiBaseMissionItem::Def>& rows);
    void SetDataNull() { SetData({}); }
    void AddItem(const UiBaseMissionItem::Def& row);

private:
    Ref<engine::Object> _emptyMessageGO;
    Ref<ContentList> _list;
};

class UiBasesMissionsScreen : public engine::Behaviour {
public:
    std::function<void(const MissionInfo&)> missionStartHandler;
    bool BackHardTrigger = false; // ends the flow

    void SetData(const List<BaseInfo>& bases); // stays on its page
    void SetSelectedIndex(int index);          // outside of the list: the empty page
    void SetSelectedItem(const BaseInfo& base);
    void SetSelectedNull();
    void SelectNext() { SetSelectedIndex(_selectedIndex + 1); }
    void SelectPrev() { SetSelectedIndex(_selectedIndex - 1); }

private:
    Ref<engine::Text> _baseNameTF;
    Ref<UiStorageAmount> _baseStorage;
    Ref<UiBaseMissionList> _baseMissionList;
    Ref<engine::Object> _prevButton, _nextButton; // optional, and kept hidden
    Service<ILocalization> _localization;
    List<BaseInfo> _listData;
    int _selectedIndex = -1;
};

} // namespace Keldrath
