// The selected letter in the mail screen, or a placeholder when there is none.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/ui/mail/MailMessageData.h"

class UiMailMessageRewardList;
namespace engine {
class ScrollView;
}

class UiMailInboxMessage : public engine::Behaviour {
public:
    void SetData(const Ref<MailMessageData>& message); // or none
    void UpdateData();

private:
    Ref<engine::Text> _title, _sender, _text;
    Ref<engine::ScrollView> _textView;
    Ref<UiMailMessageRewardList> _rewardList;
    Ref<engine::Object> _emptyMessageGO, _selectedMessageGO;
    Ref<MailMessageData> _message;
};
