#include "game/ui/mail/UiMailMessageItem.h"

#include "base/Container.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/services/texts/CultureInfoHelper.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UiMailMessageItem, BASE(ContentItem), FIELD(_title), FIELD(_sender), FIELD(_day), FIELD(_month),
          FIELD(_readMark), FIELD(_unreadMark))

// Three characters at most.
static String ShortMonth(int month) {
    String locale = ContainerHolder::Get().Resolve<ILocalization>()->CurrentLocale().Replace("_", "-");
    String name = CultureInfoHelper::GetMonthName(month, locale, true);
    if (name.IsNull()) name = CultureInfoHelper::GetMonthName(month, "en-US", true);
    int characters = 0;
    auto isFourth = [&](char byte) { return (byte & 0xC0) != 0x80 && ++characters == 4; };
    std::string_view text = name.View();
    return std::string_view(text.begin(), std::ranges::find_if(text, isFourth));
}

String UiMailMessageItem::SenderLine() {
    auto texts = ContainerHolder::Get().Resolve<ILocalization>();
    return Format("{}: {}", texts->Get("MailSenderLabel"), texts->Get("AdmiralLabel"));
}

void UiMailMessageItem::SetData(const Ref<MailMessageData>& message) {
    if (_message) _message->onIsReadChanged.Unsubscribe(this);
    _message = message;
    _message->onIsReadChanged.Subscribe(this, &UiMailMessageItem::UpdateIsRead);
    UpdateData();
}

void UiMailMessageItem::UpdateData() {
    DateTime date = _message->deliveryDate().ToLocalTime();
    _title->SetText(_message->message().Title);
    _sender->SetText(SenderLine());
    _day->SetText(Format("{}", date.Day()));
    _month->SetText(ShortMonth(date.Month()));
    UpdateIsRead();
}

void UiMailMessageItem::UpdateIsRead() {
    _readMark->SetActive(_message->isRead());
    _unreadMark->SetActive(!_message->isRead());
}

void UiMailMessageItem::SetIsSelected(bool isSelected) {
    Find<engine::Toggle>()->SetOn(isSelected);
    if (isSelected) _message->TryRead();
}
