#include "game/ui/mail/UiMailMessageList.h"

#include "game/kit/widgets/UIToggle.h"
#include "game/kit/widgets/UIToggleGroup.h"
#include "game/ui/mail/UiMailInboxMessage.h"

COMPONENT(UiMailMessageList, FIELD(_rows), FIELD(_rewardItemPrefab), FIELD(_toggleGroup), FIELD(_messageView),
          HANDLER(SetSelectedItemByToggleGroup))

void UiMailMessageList::SetData(const List<Ref<MailMessageData>>& messages) {
    String selected = GetSelectedId();
    _rows->RemoveAllItems(true);
    for (const Ref<MailMessageData>& message : messages) AddItem(message);
    SetSelectedItem(selected);
}

void UiMailMessageList::AddItem(const Ref<MailMessageData>& message) {
    String key = Format("{}", message->id());
    if (_rows->Contains(key)) return;
    auto row = _rows->AddItem<UiMailMessageItem>(key, message->hasReward() ? _rewardItemPrefab : nullptr);
    row->SetData(message);
    _toggleGroup->RegisterToggle(row->Find<UIToggle>(), false);
}

Ref<UiMailMessageItem> UiMailMessageList::SelectedRow() const {
    const Ref<UIToggle>& toggle = _toggleGroup->selectedItem();
    return toggle ? toggle->Find<UiMailMessageItem>() : nullptr;
}

String UiMailMessageList::GetSelectedId() const {
    Ref<UiMailMessageItem> row = SelectedRow();
    return row ? Format("{}", row->Message()->id()) : String();
}

void UiMailMessageList::SetSelectedItem(const String& key) {
    SetSelectedItem(key.IsNull() ? nullptr : _rows->GetItem<UiMailMessageItem>(key));
}

void UiMailMessageList::SetSelectedItem(const Ref<UiMailMessageItem>& row) {
    if (row) row->SetIsSelected(true);
    _messageView->SetData(row ? row->Message() : nullptr);
}
