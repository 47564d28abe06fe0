// The bytes that other clients read, and the order in which the plug-in's messages reach the game.
#include "base/MessagePack.h"
#include "battlerules/CustomTypes.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

using namespace VelkarisPlugin::DataTypes;

static std::string Hex(const Bytes& bytes) { return fmt::format("{:02X}", fmt::join(bytes, " ")); }

TEST(BattleTypes, KeepTheirBytes) {
    BotPlayerScores scores{.kills = 2, .totalDamageDealt = 150.5f, .submarineLevel = -1};
    Bytes bytes = BotPlayerScores::Serialize(scores);
    // The highest byte comes first: 150.5f is 43 16 80 00, and the level of -1 is the closing FF
    // FF.
    EXPECT_EQ(Hex(bytes), "00 00 00 02 00 00 00 00 00 00 00 00 43 16 80 00 00 00 00 00 00 00 00 00 00 00 00 00 FF FF");
    EXPECT_EQ(BotPlayerScores::Deserialize(bytes.Span()).totalDamageDealt, 150.5f);
    EXPECT_EQ(Hex(Keldrath::TeamAssigment::Serialize({1001, TeamId::TEAM_B})), "00 00 03 E9 00 01");
    // A count in four bytes, then four bytes for each number.
    EXPECT_EQ(Hex(ListIntSerializer::Serialize({7, -1})), "00 00 00 02 00 00 00 07 FF FF FF FF");
    EXPECT_EQ(Hex(PlayerStateSerializer::SerializePlayerState({1, 3})), "93 C0 01 03");
    // DC 00 17 opens a MessagePack array of 23 slots, in which C0 marks a message that is not set.
    // Reconnected is in slot 14, counted from 0, as an array of two: nil and -1.
    EXPECT_EQ(Hex(MessagePack::Write(PhotonClientMessage{.Reconnected = New<Reconnected>(Reconnected{-1})})),
              "DC 00 17 C0 C0 C0 C0 C0 C0 C0 C0 C0 C0 C0 C0 C0 C0 92 C0 FF C0 C0 C0 C0 C0 C0 C0 C0");
    // A message without content is written as the empty array 90 and so differs from one that is
    // not set. The number 5 follows in slot 15.
    EXPECT_EQ(Hex(MessagePack::Write(PhotonServerMessage{.StartMatch = New<StartMatch>(), .SequenceNo = 5})),
              "DC 00 18 C0 C0 C0 C0 C0 90 C0 C0 C0 C0 C0 C0 C0 C0 C0 05 C0 C0 C0 C0 C0 C0 C0 C0");
}

TEST(BattleTypes, RefuseForeignLengths) {
    // As a list these bytes announce 200 numbers but hold one. For the other two types eight bytes
    // are the wrong length: a TeamAssigment has six, as shown above.
    uint8_t bytes[] = {0, 0, 0, 200, 0, 0, 0, 1};
    EXPECT_THROW(ListIntSerializer::Deserialize(bytes), FormatError);
    EXPECT_THROW(Keldrath::TeamAssigment::Deserialize(bytes), FormatError);
    EXPECT_THROW(BotPlayerScores::Deserialize(bytes), FormatError);
}

TEST(BotPlayerScores, ChangeByTheKeysOfPlayers) {
    BotPlayerScores scores;
    scores.Modify<int>(CustomProperties::FRAG_SCORE, [](int kills) { return kills + 40'000; });
    scores.Modify<int>(CustomProperties::CP_CAPTURED_COUNT, [](int count) { return count + 1; }); // bots have none
    // 40,000 does not fit the stored number, so it stops at the greatest value and does not turn
    // negative.
    EXPECT_EQ(scores.kills, 32'767);
    EXPECT_EQ(scores.Get(CustomProperties::CP_CAPTURED_COUNT), std::nullopt);
}

struct Listener : Referable {
    std::vector<int> heard;
    bool fails = false;
    void Hear(const PhotonServerMessage& message) {
        if (fails) throw Error("not now");
        heard.push_back(message.SequenceNo);
    }
};

TEST(PhotonServerMessageHandler, HandsOverInOrder) {
    ExpectError("not now");
    ExpectError("not beeing in room");
    PhotonServerMessageHandler handler;
    Listener listener, broken;
    broken.fails = true;
    // The failing listener subscribes first: its error is logged, and the other one must still get
    // each message.
    handler.OnServerMessage.Subscribe(&broken, &Listener::Hear);
    handler.OnServerMessage.Subscribe(&listener, &Listener::Hear);
    auto receive = [&](const String& room, std::initializer_list<int> numbers) {
        for (int number : numbers)
            handler.Receive(room, MessagePack::Write(PhotonServerMessage{.SequenceNo = number}).Span());
        // Empties the list, so each expectation sees only what its own call handed over.
        return std::exchange(listener.heard, {});
    };
    using Numbers = std::vector<int>;
    EXPECT_EQ(receive("A", {2, 1}), Numbers()); // a new room starts with a message without a number
    EXPECT_EQ(receive("A", {0}), (Numbers{0, 1, 2}));
    // The 2 was handed over before and is dropped, 5 and 4 wait, and 0 passes at once as it has no
    // place in the order. The 3 then releases 4 and 5, and the second 5 is not heard.
    EXPECT_EQ(receive("A", {2, 5, 0, 5, 4, 3}), (Numbers{0, 3, 4, 5}));
    EXPECT_EQ(receive(nullptr, {9}), Numbers{9}); // outside of a room
    EXPECT_EQ(handler.SequenceNo(), 5);
    // The array's count needs two bytes and has one. The error must leave the present room as it
    // was, so the number stays 5 and in room A the 7 waits for a 6.
    uint8_t damaged[] = {0xdc, 0};
    EXPECT_THROW(handler.Receive("B", damaged), FormatError);
    EXPECT_EQ(handler.SequenceNo(), 5);
    EXPECT_EQ(receive("A", {7}), Numbers());
    EXPECT_EQ(receive("B", {1, 0}), (Numbers{0, 1}));
    handler.OnServerMessage.Unsubscribe(&listener, &Listener::Hear);
    EXPECT_EQ(receive("B", {2}), Numbers());
}
