#include "engine/platform/Seam.h"

#include "engine/core/Frame.h"
#include "engine/text/Translated.h"
#include "engine/ui/widgets/Text.h"

#include <map>

namespace engine {

namespace {

constexpr size_t MostSent = 1000;

std::map<std::string, String, std::less<>> failures; // reason by service
std::vector<SentEvent> sentEvents;

const AppPart localPart(
    "Local services", [] {},
    [] {
        failures.clear();
        sentEvents.clear();
    },
    -5);

} // namespace

const std::vector<String>& Local::Services() {
    static const std::vector<String> names = {"Store",     "Adverts",     "Notifications", "Games",      "Social",
                                              "EventSink", "EconomySink", "Attribution",   "Permissions"};
    return names;
}

void Local::Fail(std::string_view service, const String& reason) {
    if (std::ranges::none_of(Services(), [&](const String& name) { return name == service; }))
        throw Error(fmt::format("\"{}\" is no outside service", service));
    failures[std::string(service)] = reason.IsNullOrEmpty() ? String("Unknown") : reason;
}

String Local::TakeFailure(std::string_view service) {
    auto found = failures.find(service);
    if (found == failures.end()) return nullptr;
    String reason = found->second;
    failures.erase(found);
    return reason;
}

const std::vector<SentEvent>& Local::Sent() { return sentEvents; }

void Local::Send(SentEvent event) {
    if (sentEvents.size() == MostSent) sentEvents.erase(sentEvents.begin(), sentEvents.begin() + MostSent / 2);
    sentEvents.push_back(std::move(event));
}

void Local::TranslateTexts(Object& window) {
    for (const Ref<Text>& text : window.All<Text>(Down))
        if (!text->GetText().IsNullOrEmpty()) text->SetText(Translated(text->GetText()));
}

} // namespace engine
