#include "game/ui/mail/UiMailInboxMessage.h"

#include "engine/ui/widgets/ScrollView.h"
#include "game/ui/mail/UiMailMessageItem.h"
#include "game/ui/mail/UiMailMessageRewardList.h"

COMPONENT(UiMailInboxMessage, FIELD(_title), FIELD(_sender), FIELD(_text), FIELD(_textView), FIELD(_rewardList),
          FIELD(_emptyMessageGO), FIELD(_selectedMessageGO))

// Servers have sent both kinds of line ends. The log tells which.
static String WithLineFeeds(const String& text) {
    if (text.Contains("\r"))
        Log::Warning("Message contains \\r instead \\n");
    else if (text.Contains("\n"))
        Log::Info("Looks like server fix \\r instead \\n");
    return text.Replace("\r\n", "\n").Replace("\r", "\n");
}

void UiMailInboxMessage::SetData(const Ref<MailMessageData>& message) {
    if (std::exchange(_message, message) != message) UpdateData();
}

void UiMailInboxMessage::UpdateData() {
    _emptyMessageGO->SetActive(!_message);
    _selectedMessageGO->SetActive(!!_message);
    _rewardList->SetData(_message);
    if (!_message) return;
    _title->SetText(_message->message().Title);
    _sender->SetText(UiMailMessageItem::SenderLine());
    _text->SetText(WithLineFeeds(_message->message().Text));
    _textView->SetPosition({0, 1});
}
