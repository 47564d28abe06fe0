/*
 * Packs text and address into a feedback request, queues it, and reports whether the queue gave
 * anything back for it.
 */
#include "game/ui/feedback/Feedback.h"

#include "game/services/gameserver/RequestQueue.h"
#include "sharedlogic/layouts/ServerRecords.h"

bool Feedback::Send(const String& text, const String& email) {
    auto letter = New<S::SendFeedback>({.email = email, .caption = "Feedback", .description = text});
    return !!Service<RequestQueue>()->SendRequest("Feedback", New<S::Request>({.SendFeedback = letter}));
}
