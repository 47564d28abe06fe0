/*
 * Builds a mailto address and has the platform open it. Recipient, subject and body are encoded
 * one by one before they are joined, so the separators between them keep their meaning. The object
 * that does this is made on first use by OverrideFeedbackType and kept in a static reference until
 * feedbackPart drops it.
 */
#include "game/services/SendFeedbackUtility.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/platform/Device.h"
#include "engine/platform/SignIn.h"

using engine::Device;

// Everything but letters, digits and a few harmless signs, so that a device's name cannot add fields to the letter.
static String ForMailAddress(std::string_view text) {
    std::string encoded;
    for (char c : text) {
        bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                       std::string_view("-._~@").find(c) != std::string_view::npos;
        if (isPlain)
            encoded += c;
        else
            encoded += fmt::format("%{:02X}", static_cast<uint8_t>(c));
    }
    return encoded;
}

Ref<SendFeedbackUtility> (*SendFeedbackUtility::OverrideFeedbackType)() = [] { return New<SendFeedbackUtility>(); };

static Ref<SendFeedbackUtility> feedbackInstance;
static const engine::AppPart feedbackPart("support mail", nullptr, [] { feedbackInstance = nullptr; });

const Ref<SendFeedbackUtility>& SendFeedbackUtility::Instance() {
    // The maker is called once and its result kept, so a later change of OverrideFeedbackType has
    // no effect while the instance lives.
    if (!feedbackInstance) feedbackInstance = OverrideFeedbackType();
    return feedbackInstance;
}

void SendFeedbackUtility::SendFeedback() { engine::App::Open(Instance()->Address()); }

String SendFeedbackUtility::Address() const {
    return Format("mailto:{}?subject={}&body={}", ForMailAddress(_config->SupportEmail),
                  ForMailAddress(Format("support request for {}", Device::Product)), ForMailAddress(FormatMessage()));
}

String SendFeedbackUtility::FormatMessage() const {
    String player = playerIdProvider ? Format("Player id: {}\r\n", playerIdProvider->PlayerId()) : String("");
    // The empty lines at the top leave room for the player's own words.
    return Format("\r\n\r\n\r\n\r\n\r\n------DO NOT DELETE------\r\n"
                  "UTC Time: {}\r\nProduct: {}\r\nVersion: {}\r\n{}Device: {}\r\nOS: {} Linux\r\nDeviceID: {}\r\n"
                  "Social.localUser.authenticated: {}\r\n",
                  (_sharedTime ? _sharedTime->Now() : DateTime::UtcNow()).ToString(), Device::Product, Device::Version,
                  player, Device::Model, Device::System, Device::Id,
                  engine::SignIn::Games().IsSignedIn() ? "True" : "False");
}
