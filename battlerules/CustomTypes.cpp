/*
 * Turns the battle's own types into bytes and back for the room service. Team assignments and
 * number lists are written by hand with the highest byte first, while a player's state goes
 * through the general Serializer. Each reader must take its parts in the order in which the writer
 * put them, because every read removes bytes from the front.
 */
#include "battlerules/CustomTypes.h"

#include "base/Serializer.h"
#include "battlerules/NetworkOrder.h"

namespace Keldrath {

Bytes TeamAssigment::Serialize(const TeamAssigment& assignment) {
    Bytes bytes;
    NetworkOrder::Write(bytes, assignment.PhotonViewId);
    NetworkOrder::Write(bytes, static_cast<int16_t>(assignment.Team));
    return bytes;
}

TeamAssigment TeamAssigment::Deserialize(std::span<const uint8_t> bytes) {
    if (bytes.size() != classSize) throw FormatError("A team assignment takes 6 bytes");
    auto view = NetworkOrder::Read<int32_t>(bytes);
    // Only the low byte of the two counts as the team.
    return {view, static_cast<TeamId>(NetworkOrder::Read<int16_t>(bytes) & 0xff)};
}

} // namespace Keldrath

Bytes ListIntSerializer::Serialize(const List<int32_t>& list) {
    // The longest list takes 4 + 8190 × 4 = 32764 bytes, the first 4 being its count.
    if (list.Count() > MaxCount)
        throw RangeError(fmt::format("A list of {} numbers is too long to send", list.Count()));
    Bytes bytes;
    NetworkOrder::Write(bytes, list.Count());
    for (int32_t number : list) NetworkOrder::Write(bytes, number);
    return bytes;
}

List<int32_t> ListIntSerializer::Deserialize(std::span<const uint8_t> bytes) {
    auto count = NetworkOrder::Read<int32_t>(bytes);
    // Checked before anything is added, against what is left after the count: 3 numbers announced
    // with 8 bytes left fail, as 8 / 4 = 2. Dividing the size avoids a product that could
    // overflow.
    if (count < 0 || static_cast<size_t>(count) > bytes.size() / sizeof(int32_t))
        throw FormatError("A list of numbers announces more than it holds");
    List<int32_t> list;
    while (count-- > 0) list.Add(NetworkOrder::Read<int32_t>(bytes));
    return list;
}

Bytes PlayerStateSerializer::SerializePlayerState(const VelkarisPlugin::DataTypes::PlayerState& state) {
    return Serializer::Serialize(state);
}

VelkarisPlugin::DataTypes::PlayerState PlayerStateSerializer::DeserializePlayerState(std::span<const uint8_t> bytes) {
    return Serializer::Deserialize<VelkarisPlugin::DataTypes::PlayerState>(Bytes(bytes));
}
