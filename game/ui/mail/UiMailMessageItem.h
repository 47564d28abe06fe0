// A letter's row in the mail screen: title, sender, date, and whether it was read.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/ContentItem.h"
#include "game/ui/mail/MailMessageData.h"

class UiMailMessageItem : public ContentItem {
public:
    void SetData(const Ref<MailMessageData>& message);
    void UpdateData();
    void UpdateIsRead();
    void SetIsSelected(bool isSelected);
    const Ref<MailMessageData>& Message() const { return _message; }

    static String SenderLine();

private:
    Ref<engine::Text> _title, _sender, _day, _month;
    Ref<engine::Object> _readMark, _unreadMark;
    Ref<MailMessageData> _message;
};
