#include "server/game/Acquaintance.h"

#include "base/Log.h"
#include "base/MessagePack.h"
#include "rooms/LocalAddresses.h"
#include "sharedlogic/layouts/ServerRecords.h"

#include <curl/curl.h>
#include <openssl/crypto.h>
#include <openssl/hmac.h>

namespace server::Acquaintance {

namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;

static constexpr size_t ProofSize = 32;

static std::string ProofOf(const String& device, const Bytes& number, const String& addresses) {
    std::string text = std::string(number.Text()) + addresses.Std();
    uint8_t proof[ProofSize];
    if (!HMAC(EVP_sha256(), device.CStr(), static_cast<int>(device.Size()),
              reinterpret_cast<const uint8_t*>(text.data()), text.size(), proof, nullptr))
        throw Error("this machine's OpenSSL computes no HMAC");
    return {std::begin(proof), std::end(proof)};
}

Bytes Answer(Players& known, const Bytes& question) {
    auto asked = MessagePack::Read<List<Bytes>>(question);
    if (asked.IsNullOrEmpty() || asked[0].Span().size() != 16 || asked.Count() > static_cast<int>(MostPlayers) + 1)
        throw FormatError("no question of a guest");
    String addresses = Format("{}", fmt::join(rooms::LocalAddresses(), " "));
    List<Bytes> answer{Bytes(addresses.View())};
    for (int i = 1; i < asked.Count(); i++) {
        std::string proofs;
        if (asked[i].Span().size() != 16) throw FormatError("no player's id");
        for (const String& device : known.Devices(Guid(asked[i]))) proofs += ProofOf(device, asked[0], addresses);
        answer.Add(Bytes(proofs));
    }
    return MessagePack::Write(answer);
}

static Introduction Read(const Bytes& answer) {
    auto parts = MessagePack::Read<List<Bytes>>(answer);
    if (parts.IsNullOrEmpty()) throw FormatError("no host's answer");
    Introduction read{.addresses = String(parts[0].Text())};
    for (int i = 1; i < parts.Count(); i++) read.proofs.Add(parts[i]);
    return read;
}

// Whoever has the host's address now may be anybody: what is too long is no answer.
static size_t Take(char* bytes, size_t, size_t size, void* into) {
    constexpr size_t MostBytes = 1 << 20;
    auto& taken = *static_cast<std::string*>(into);
    if (taken.size() + size > MostBytes) return 0; // ends the exchange
    taken.append(bytes, size);
    return size;
}

std::optional<Introduction> Ask(const std::string& address, const Options& ports, const Bytes& number,
                                const std::vector<Guid>& players) {
    constexpr long Patience = 4; // seconds
    List<Bytes> question{number};
    for (const Guid& player : players) question.Add(player.ToByteArray());
    S::Request head{.DefsVersion = INT32_MAX};
    Bytes body = MessageCoder::AddSignature(MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(head),
                                                                                 .Data = MessagePack::Write(question)}),
                                            ports.key);
    std::string url = fmt::format("http://{}:{}/api/{}", address, ports.gamePort, Call), headers, answer;
    long status = 0;
    CURL* easy = curl_easy_init();
    curl_slist* type = curl_slist_append(nullptr, "Content-Type: application/octet-stream");
    auto set = [easy](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_NOPROXY, "*");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT, Patience);
    set(CURLOPT_TIMEOUT, 2 * Patience);
    set(CURLOPT_HTTPHEADER, type);
    set(CURLOPT_POSTFIELDSIZE, static_cast<long>(body.Size()));
    set(CURLOPT_POSTFIELDS, body.Text().data());
    set(CURLOPT_HEADERFUNCTION, &Take);
    set(CURLOPT_HEADERDATA, &headers);
    set(CURLOPT_WRITEFUNCTION, &Take);
    set(CURLOPT_WRITEDATA, &answer);
    CURLcode result = curl_easy_perform(easy);
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_cleanup(easy);
    curl_slist_free_all(type);
    if (result != CURLE_OK) return {};
    try {
        if (status != 200) throw FormatError(fmt::format("status {}", status));
        return Read(MessagePack::Read<S::DataCollection>(Bytes(std::string_view(answer))).Data);
    } catch (const FormatError& error) {
        Log::Warning("The host at {} does not say who it is: {}", address, error.what());
        return Introduction();
    }
}

bool Proves(const Introduction& answer, int player, const Bytes& number, const String& device) {
    if (player >= answer.proofs.Count() || device.IsNullOrEmpty()) return false;
    std::string expected = ProofOf(device, number, answer.addresses);
    std::string_view given = answer.proofs[player].Text();
    for (; given.size() >= ProofSize; given.remove_prefix(ProofSize))
        if (CRYPTO_memcmp(given.data(), expected.data(), ProofSize) == 0) return true;
    return false;
}

} // namespace server::Acquaintance
