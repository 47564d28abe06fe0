// Fills any record with seeded values, among them those at which the number forms change, nulls and empty lists.
#pragma once

#include "base/Record.h"

#include <random>

// Fill walks the type description recursively. Plain values are written straight to the address;
// for lists, maps and Refs the type's holder provides the storage first. All choices come from one
// random sequence, so an added or removed draw changes the values after it for the same seed.
class RecordGenerator {
public:
    explicit RecordGenerator(uint32_t seed) : _random(seed) {}

    // Gives 0 to limit - 1, so !Below(6) is true about once in six times. The limit must be above
    // 0, as it divides.
    int Below(int limit) { return static_cast<int>(_random() % static_cast<uint32_t>(limit)); }

    // A new record behind a null Ref of the given type.
    void Fill(const record::Type& type, void* at, int depth = 0) {
        using record::Kind;
        switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(at) = Below(2); return;
        case Kind::Int8: *static_cast<int8_t*>(at) = static_cast<int8_t>(_random()); return;
        case Kind::UInt8: *static_cast<uint8_t*>(at) = static_cast<uint8_t>(_random()); return;
        case Kind::Int16: *static_cast<int16_t*>(at) = static_cast<int16_t>(_random()); return;
        case Kind::UInt16: *static_cast<uint16_t*>(at) = static_cast<uint16_t>(_random()); return;
        case Kind::Int32:
        // Number(31) stays within 2^30 + 1 on both sides of zero, which fits. An enumeration can
        // so get a value without a name.
        case Kind::Enum: *static_cast<int32_t*>(at) = static_cast<int32_t>(Number(31)); return;
        // Negative numbers wrap round, -1 to 4294967295, so the top of the range occurs too.
        case Kind::UInt32: *static_cast<uint32_t*>(at) = static_cast<uint32_t>(Number(31)); return;
        case Kind::Int64: *static_cast<int64_t*>(at) = Number(63); return;
        case Kind::UInt64: *static_cast<uint64_t*>(at) = static_cast<uint64_t>(Number(63)); return;
        // Eighths have an exact binary form, and Number(20) needs at most 20 bits, so the float is
        // not rounded.
        case Kind::Float: *static_cast<float*>(at) = static_cast<float>(Number(20)) / 8; return;
        case Kind::Double: *static_cast<double*>(at) = static_cast<double>(Number(50)) / 8; return;
        case Kind::DateTime:
            *static_cast<DateTime*>(at) =
                DateTime(static_cast<int64_t>(_random() % DateTime::MaxTicks), DateTime::Zone::Utc);
            return;
        case Kind::TimeSpan: *static_cast<TimeSpan*>(at) = TimeSpan(Number(63)); return;
        case Kind::Guid: {
            std::array<uint8_t, 16> bytes;
            for (uint8_t& byte : bytes) byte = static_cast<uint8_t>(_random());
            *static_cast<Guid*>(at) = Guid(std::span<const uint8_t>(bytes));
            return;
        }
        // An eighth ends after three decimal places, as in 1 / 8 = 0.125, so the quotient is
        // exact.
        case Kind::Decimal: *static_cast<Decimal*>(at) = Decimal(Number(40)) / Decimal(8); return;
        // About one in five is null, which is not the same as the empty text that Text can give.
        case Kind::String: *static_cast<String*>(at) = Below(5) ? String(Text()) : String(); return;
        case Kind::Bytes:
            *static_cast<Bytes*>(at) = Below(5) ? Bytes(std::string_view(Text())) : Bytes(nullptr);
            return;
        case Kind::List: {
            type.holder->clear(at);
            if (depth > 0 && !Below(6)) return;
            // Below depth 5 lists stay empty, which ends types that contain lists of themselves.
            // Elsewhere about one list in twenty gets 17 items and the others 0 to 3.
            size_t count = static_cast<size_t>(depth > 5 ? 0 : Below(20) ? Below(4) : 17);
            auto* items = static_cast<std::byte*>(type.holder->grow(at, count));
            for (size_t i = 0; i < count; ++i) Fill(*type.item, items + i * type.item->size, depth + 1);
            return;
        }
        case Kind::Map: {
            type.holder->grow(at, 0);
            // The lambda is passed on with a separate context pointer and captures nothing, so
            // what it needs travels in this struct. It lives on the stack, which is enough while
            // insert runs.
            struct Context {
                RecordGenerator& generator;
                const record::Type& type;
                int depth;
            } context{*this, type, depth};
            auto fill = [](void* c, void* key, void* value) {
                auto& [generator, type, depth] = *static_cast<Context*>(c);
                // A null String is not used as a key but drawn again.
                do generator.Fill(*type.key, key, depth + 1);
                while (type.key->kind == Kind::String && static_cast<String*>(key)->IsNull());
                generator.Fill(*type.item, value, depth + 1);
            };
            for (int count = Below(12); count > 0; --count) type.holder->insert(at, fill, &context);
            return;
        }
        case Kind::Pair:
            Fill(*type.key, static_cast<std::byte*>(at) + type.keyAt, depth + 1);
            return Fill(*type.item, static_cast<std::byte*>(at) + type.itemAt, depth + 1);
        case Kind::Record: return FillFields(*type.record, at, depth);
        case Kind::Ref: {
            type.holder->clear(at);
            // Inner Refs are null about once in four times, and always deeper than 8, which ends
            // records that refer to themselves. At depth 0 the caller always gets a record.
            if (depth > 8 || (depth > 0 && !Below(4))) return;
            auto& choices = type.item->record->choices;
            if (choices.empty()) return FillFields(*type.item->record, type.holder->grow(at, 1), depth);
            // For a union one of its subtypes is drawn, and the fields filled are those of the
            // subtype, not of the declared type.
            auto& choice = choices[static_cast<size_t>(Below(static_cast<int>(choices.size())))];
            return FillFields(*choice.record, choice.make(at), depth);
        }
        }
    }

private:
    // Fields without a key are left as they were made.
    void FillFields(const record::RecordType& record, void* at, int depth) {
        for (int i = 0; i < record.count; ++i)
            if (record.fields[i].key != NoKey)
                Fill(*record.fields[i].type, static_cast<std::byte*>(at) + record.fields[i].offset, depth + 1);
    }
    // Close to a power of two, where the written form changes.
    int64_t Number(int bits) {
        auto power = int64_t(1) << Below(bits);
        // With an exponent of 7 this gives 127, 128 or 129, and about once in three times the
        // negative.
        return (power + Below(3) - 1) * (Below(3) ? 1 : -1);
    }
    std::string Text() {
        // Repeated entries are weights: length 5 comes up three times in ten.
        static constexpr int Lengths[] = {0, 1, 5, 5, 5, 12, 12, 31, 32, 36};
        std::string text;
        for (int i = Lengths[Below(10)]; i > 0; --i) text += static_cast<char>('a' + Below(26));
        // About one text in ten ends with a letter outside ASCII and three characters that JSON
        // has to escape.
        return Below(10) ? text : text + "é\"\\\n";
    }

    std::mt19937_64 _random;
};
