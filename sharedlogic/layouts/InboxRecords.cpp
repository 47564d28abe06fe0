/*
 * Packs an inbox letter into the general server message and unpacks it again; both directions must
 * keep to the same JSON form.
 */
#include "sharedlogic/layouts/InboxRecords.h"

#include "base/Json.h"

namespace ServerShared::Messaging::LocalizedMessageHelper {

Ref<S::ServerMessage> ToServerMessage(const Ref<LocalizedMessage>& message) {
    // MessageType labels the Data as a letter, so that a reader can tell its kind without parsing
    // it.
    return New<S::ServerMessage>({.Data = Bytes(Json::Write(message).View()), .MessageType = "LocalizedMessage"});
}

Ref<LocalizedMessage> FromServerMessage(const Ref<S::ServerMessage>& message) {
    // Only Data is read, and MessageType is not compared, so picking out the letters is up to the
    // caller.
    return Json::Read<Ref<LocalizedMessage>>(message->Data.Text());
}

} // namespace ServerShared::Messaging::LocalizedMessageHelper
