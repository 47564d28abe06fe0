// The rows of the mail screen. The selected one is shown in the message view, and counts as read.
#pragma once

#include "game/kit/widgets/ContentList.h"
#include "game/ui/mail/UiMailMessageItem.h"

class UiMailInboxMessage;
class UIToggleGroup;

class UiMailMessageList : public engine::Behaviour {
public:
    void SetData(const List<Ref<MailMessageData>>& messages); // the selection stays on its letter
    void AddItem(const Ref<MailMessageData>& message);
    String GetSelectedId() const; // null when there is none
    void SetSelectedItem(const String& key);
    void SetSelectedItem(const Ref<UiMailMessageItem>& row);
    void SetSelectedItemByToggleGroup() { SetSelectedItem(SelectedRow()); }

private:
    Ref<UiMailMessageItem> SelectedRow() const;

    Ref<ContentList> _rows;
    Ref<UiMailMessageItem> _rewardItemPrefab; // for letters with rewards
    Ref<UIToggleGroup> _toggleGroup;
    Ref<UiMailInboxMessage> _messageView;
};
