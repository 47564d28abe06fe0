/*
 * Turns chat records into MessagePack arrays and back. FieldsOf lists a record's fields once, and
 * both RecordWriter and RecordReader walk that list, calling themselves for records and lists
 * inside and leaving plain values to the MessagePack classes. Write puts the length in front,
 * while Read expects the body without it.
 */
#include "game/legacy/net/ChatFrame.h"

#include "base/MessagePack.h"
#include "game/legacy/net/ByteStreams.h"

namespace TavrinLib::Chat::ChatFrame {

namespace {

// The records have no keys of their own: the chat that the game uses sends them as JSON.
auto FieldsOf(ChatCommon::ClientInfo& c) { return std::tie(c.Id, c.Name, c.Token, c.AuthData); }
// This order is the wire format: moving or inserting a field shifts the meaning of those after it,
// while one added at the end is skipped by a reader that lacks it.
auto FieldsOf(ChatCommon::ChatProtocol& p) {
    return std::tie(p.CommandType, p.Version, p.Time, p.ChannelName, p.Body, p.ClientInfo, p.Clients, p.MessageHistory,
                    p.SendTo, p.BanReason, p.Tag, p.BodyMetadata);
}

struct RecordWriter {
    MessagePack::Writer out;

    template <class T> void Write(const T& value) { out.Value(record::TypeOf<T>, &value); }
    template <class T> void Write(const List<Ref<T>>& list) {
        if (list.IsNull()) return out.Nil();
        out.Array(list.Count());
        for (const Ref<T>& item : list) Write(item);
    }
    template <class T> void Write(const Ref<T>& item) {
        if (!item) return out.Nil();
        std::apply(
            [&](const auto&... fields) {
                // The header counts the fields: 12 for a ChatProtocol, 4 for a ClientInfo.
                out.Array(sizeof...(fields));
                (Write(fields), ...);
            },
            FieldsOf(*item));
    }
};

struct RecordReader {
    MessagePack::Reader in;
    int depth = 0;

    template <class T> void Read(T& value) { in.Value(record::TypeOf<T>, &value); }
    template <class T> void Read(List<Ref<T>>& list) {
        if (in.TryNil()) return;
        list = List<Ref<T>>();
        for (size_t left = in.Array(); left > 0; left--) {
            Ref<T> item;
            Read(item);
            list.Add(std::move(item));
        }
    }
    template <class T> void Read(Ref<T>& item) {
        if (in.TryNil()) return;
        // A history holds records that may have histories of their own, so the input decides how
        // deep this recursion goes.
        if (++depth > MessagePack::MaxDepth) throw FormatError("Chat records are nested too deeply");
        item = New<T>();
        size_t left = in.Array();
        // Fields are filled while elements are left: an array of 5 sets CommandType to Body and
        // leaves the other seven alone, and one of 14 has its last two skipped below.
        std::apply([&](auto&... fields) { ((left > 0 ? (left--, Read(fields)) : void()), ...); }, FieldsOf(*item));
        for (; left > 0; left--) in.Skip();
        depth--;
    }
};

} // namespace

Bytes Write(const Ref<ChatCommon::ChatProtocol>& record) {
    RecordWriter body;
    body.Write(record);
    ByteWriter frame;
    // Counts the body only: 300 bytes give the prefix 2C 01 00 00.
    frame.Put<int32_t>(body.out.Written().size());
    frame.Append(body.out.Written());
    return Bytes(frame.Written());
}

Ref<ChatCommon::ChatProtocol> Read(std::span<const uint8_t> body) {
    Ref<ChatCommon::ChatProtocol> record;
    RecordReader{MessagePack::Reader(body)}.Read(record);
    return record;
}

} // namespace TavrinLib::Chat::ChatFrame
