/*
 * Turns values described by a record::Type into MessagePack bytes and back, with no code per
 * record. Writer::Value and Reader::Value switch on the kind and call themselves for the parts,
 * while records and unions go through functions of their own. Both sides move a cursor, _at,
 * towards _end: when Need finds too little room the writer grows its buffer and the reader throws
 * FormatError. Containers are reached through the type's holder, which views them for writing and
 * clears, grows or inserts for reading. Fields are matched by their place in an array, so both
 * sides must walk them in the order of their keys.
 */
#include "base/MessagePack.h"

#include <algorithm>

namespace MessagePack {

using record::Field;
using record::Kind;
using record::RecordType;
using record::Type;

namespace {

// The cast is unchecked, so the kind in the Type has to agree with the object that really lies at
// the address.
template <class T> const T& As(const void* at) { return *static_cast<const T*>(at); }
template <class T> T& As(void* at) { return *static_cast<T*>(at); }
const std::byte* At(const void* from, size_t offset) { return static_cast<const std::byte*>(from) + offset; }
std::byte* At(void* from, size_t offset) { return static_cast<std::byte*>(from) + offset; }

// Writers take over the buffer of the last one, so a snapshot of the state allocates only its result.
struct Buffer {
    // Memory from realloc in Writer::Grow, which is why it is released with free and not with
    // delete.
    uint8_t* data = nullptr;
    size_t size = 0;
    ~Buffer() { std::free(data); }
};
// One spare per thread, so no lock is needed. While a writer holds it, data is null and a second
// writer on the same thread starts without a buffer.
thread_local Buffer spareBuffer;
constexpr size_t FirstBufferSize = 4096;
// 4,194,304 bytes. A buffer of just this size is kept and a larger one is freed, so one huge
// document does not hold its memory for the life of the thread.
constexpr size_t KeptBufferSize = 4 << 20;
// A code and eight bytes of value, as in uint 64. Writer::Record reserves this much for each slot
// of its array.
constexpr size_t LargestNumber = 9; // bytes

// The returns above the table leave 0xc0 to 0xdf, exactly its 32 names, so the index cannot run
// out of it. 0xc4 gives index 4, "bin 8".
std::string_view FormatName(uint8_t code) {
    if (code <= 0x7f) return "positive fixint";
    if (code <= 0x8f) return "fixmap";
    if (code <= 0x9f) return "fixarray";
    if (code <= 0xbf) return "fixstr";
    if (code >= 0xe0) return "negative fixint";
    static constexpr std::string_view Names[] = {
        "nil",       "(never used)", "false",    "true",     "bin 8",    "bin 16",   "bin 32",   "ext 8",
        "ext 16",    "ext 32",       "float 32", "float 64", "uint 8",   "uint 16",  "uint 32",  "uint 64",
        "int 8",     "int 16",       "int 32",   "int 64",   "fixext 1", "fixext 2", "fixext 4", "fixext 8",
        "fixext 16", "str 8",        "str 16",   "str 32",   "array 16", "array 32", "map 16",   "map 32"};
    return Names[code - 0xc0];
}

} // namespace

// --- Writing

Writer::Writer() {
    _start = std::exchange(spareBuffer.data, nullptr);
    _at = _start;
    // Without a spare all three pointers are null and the first Need leads to Grow. The size is
    // not looked at then, since it may still be that of a buffer handed out earlier.
    _end = _start + (_start ? spareBuffer.size : 0);
}

Writer::~Writer() {
    size_t size = static_cast<size_t>(_end - _start);
    // Of two writers alive at once on a thread, the first to end fills the spare place and the
    // other frees its own buffer.
    if (spareBuffer.data || size > KeptBufferSize) {
        std::free(_start);
        return;
    }
    spareBuffer.data = _start;
    spareBuffer.size = size;
}

// Makes room for twice what is needed now, so that many small appends cost few copies: 4000 bytes
// used and 200 wanted give 8400. The block may move, so any pointer into it other than the three
// members is stale afterwards.
void Writer::Grow(size_t bytes) {
    size_t used = static_cast<size_t>(_at - _start);
    size_t size = std::max(FirstBufferSize, (used + bytes) * 2);
    void* grown = std::realloc(_start, size);
    // When realloc fails the old block is still valid and the members still point to it, so the
    // destructor can release it as usual.
    if (!grown) throw std::bad_alloc();
    _start = static_cast<uint8_t*>(grown);
    _at = _start + used;
    _end = _start + size;
}

// Int has dealt with -32 and above in one byte. The rest takes the narrowest signed form: -33
// becomes 0xd0 0xdf, and -200 no longer fits a byte and becomes 0xd1 0xff 0x38.
void Writer::Negative(int64_t value) {
    if (value >= -0x80)
        Put(0xd0, static_cast<uint8_t>(value));
    else if (value >= -0x8000)
        Put(0xd1, static_cast<uint16_t>(value));
    else if (value >= -0x80000000ll)
        Put(0xd2, static_cast<uint32_t>(value));
    else
        Put(0xd3, static_cast<uint64_t>(value));
}

void Writer::String(std::string_view text) {
    // Five bytes are the longest header, a code and a 32-bit length. The text must be reserved
    // here because Append copies without a look at the room left.
    Need(text.size() + 5);
    if (text.size() <= 31)
        Put(static_cast<uint8_t>(0xa0 | text.size()));
    else if (text.size() <= 0xff)
        Put(0xd9, static_cast<uint8_t>(text.size()));
    else if (text.size() <= 0xffff)
        Put(0xda, static_cast<uint16_t>(text.size()));
    else
        Put(0xdb, static_cast<uint32_t>(text.size()));
    Append(text.data(), text.size());
}

void Writer::Binary(std::span<const uint8_t> bytes) {
    Need(bytes.size() + 5);
    if (bytes.size() <= 0xff)
        Put(0xc4, static_cast<uint8_t>(bytes.size()));
    else if (bytes.size() <= 0xffff)
        Put(0xc5, static_cast<uint16_t>(bytes.size()));
    else
        Put(0xc6, static_cast<uint32_t>(bytes.size()));
    // An empty span may have a null pointer, which memcpy must not be given even for zero bytes.
    if (!bytes.empty()) Append(bytes.data(), bytes.size());
}

void Writer::Extension(int8_t type, std::span<const uint8_t> bytes) {
    Need(bytes.size() + 6);
    size_t size = bytes.size();
    // These five sizes have codes that imply the length. The number of trailing zero bits picks
    // the code: 8 has three, so 0xd4 + 3 = 0xd7. An empty extension goes on to the form with a
    // length byte.
    if (size == 1 || size == 2 || size == 4 || size == 8 || size == 16)
        Put(static_cast<uint8_t>(0xd4 + std::countr_zero(size)));
    else if (size <= 0xff)
        Put(0xc7, static_cast<uint8_t>(size));
    else if (size <= 0xffff)
        Put(0xc8, static_cast<uint16_t>(size));
    else
        Put(0xc9, static_cast<uint32_t>(size));
    Put(static_cast<uint8_t>(type));
    if (size > 0) Append(bytes.data(), size);
}

void Writer::Time(DateTime time) {
    // Ticks are 100 nanoseconds long and count from the Unix epoch here, so times before 1970 are
    // negative.
    int64_t ticks = time.ToUniversalTime().Ticks() - DateTime::UnixEpoch;
    int64_t seconds = ticks / TimeSpan::TicksPerSecond;
    int64_t rest = ticks % TimeSpan::TicksPerSecond;
    // Division rounds towards zero, but the fraction must not be negative. One tick before the
    // epoch gives 0 seconds and -1, which turns into -1 second and 9,999,999 ticks.
    if (rest < 0) rest += TimeSpan::TicksPerSecond, --seconds;
    auto nanoseconds = static_cast<uint64_t>(rest) * 100;
    if (seconds >= 0 && seconds <= 0xffffffff && nanoseconds == 0) {
        Put(0xd6, uint8_t(0xff));
        Need(4);
        uint32_t value = __builtin_bswap32(static_cast<uint32_t>(seconds));
        Append(&value, 4);
    } else if (seconds >= 0 && seconds >> 34 == 0) {
        Put(0xd7, uint8_t(0xff));
        Need(8);
        // The nanoseconds stay below 2^30 and the seconds below 2^34, so the two share 64 bits
        // without overlap, nanoseconds on top.
        uint64_t value = __builtin_bswap64(nanoseconds << 34 | static_cast<uint64_t>(seconds));
        Append(&value, 8);
    } else {
        // Length and type in one go: Put stores the high byte first, so 0x0c (12 bytes of data)
        // comes before 0xff (type -1).
        Put(0xc7, uint16_t(0x0cff));
        Need(12);
        uint32_t high = __builtin_bswap32(static_cast<uint32_t>(nanoseconds));
        uint64_t low = __builtin_bswap64(static_cast<uint64_t>(seconds));
        Append(&high, 4);
        Append(&low, 8);
    }
}

void Writer::Value(const Type& type, const void* at) {
    switch (type.kind) {
    case Kind::Bool: return Bool(As<bool>(at));
    case Kind::Int8: return Int(As<int8_t>(at));
    case Kind::UInt8: return UInt(As<uint8_t>(at));
    case Kind::Int16: return Int(As<int16_t>(at));
    case Kind::UInt16: return UInt(As<uint16_t>(at));
    case Kind::Int32:
    case Kind::Enum: return Int(As<int32_t>(at));
    case Kind::UInt32: return UInt(As<uint32_t>(at));
    case Kind::Int64: return Int(As<int64_t>(at));
    case Kind::UInt64: return UInt(As<uint64_t>(at));
    case Kind::Float: return Float(As<float>(at));
    case Kind::Double: return Double(As<double>(at));
    case Kind::DateTime: return Time(As<DateTime>(at));
    case Kind::TimeSpan: return Int(As<TimeSpan>(at).Ticks);
    // Written as text, not as its raw bytes; the reader parses the text again.
    case Kind::Guid: {
        char text[Guid::TextLength];
        As<Guid>(at).Write(text);
        return String({text, sizeof text});
    }
    case Kind::Decimal: {
        char text[Decimal::MaxTextLength];
        return String({text, static_cast<size_t>(As<Decimal>(at).Write(text))});
    }
    case Kind::String: {
        // Null and empty stay apart: null is nil, while an empty text is the single byte 0xa0.
        auto& text = As<::String>(at);
        return text.IsNull() ? Nil() : String(text.View());
    }
    case Kind::Bytes: {
        auto& bytes = As<Bytes>(at);
        return bytes.IsNull() ? Nil() : Binary(bytes.Span());
    }
    case Kind::List: {
        auto [first, count] = type.holder->view(at);
        // A null first pointer stands for a missing list and becomes nil. A list with a pointer
        // but no elements becomes an empty array, 0x90.
        if (!first) return Nil();
        Array(count);
        for (const Type& item = *type.item; count > 0; --count, first += item.size) Value(item, first);
        return;
    }
    case Kind::Map: {
        auto [first, count] = type.holder->view(at);
        if (!first) return Nil();
        Map(count);
        for (; count > 0; --count, first += type.entrySize) {
            Value(*type.key, first + type.keyAt);
            Value(*type.item, first + type.itemAt);
        }
        return;
    }
    case Kind::Pair:
        Array(2);
        Value(*type.key, At(at, type.keyAt));
        return Value(*type.item, At(at, type.itemAt));
    case Kind::Record: return Record(*type.record, at);
    case Kind::Ref: {
        const RecordType& record = *type.item->record;
        // A type with choices needs to say which one follows, so it takes the union form. Any
        // other reference is written as the bare record, or nil when it is empty.
        if (!record.choices.empty()) return Union(type, at);
        const std::byte* object = type.holder->view(at).first;
        return object ? Record(record, object) : Nil();
    }
    }
}

// Lends the cursor of Record to the ordinary Int and hands it back. Record must go on with the
// returned pointer, as its own is out of date.
uint8_t* Writer::WideInt(uint8_t* to, int64_t value) {
    _at = to;
    Int(value);
    return _at;
}

// Most fields are numbers and short texts. They are written here, through a pointer of our own, because a store of a
// byte could change any member for all the compiler knows.
void Writer::Record(const RecordType& record, const void* at) {
    size_t length = static_cast<size_t>(record.length);
    // Room for the largest number in each slot, plus three bytes for the array header with a
    // 16-bit count. Thanks to this the loop can store numbers, booleans and nils without checking
    // each time.
    Need(length * LargestNumber + 3);
    Array(length);
    uint8_t* to = _at;
    auto number = [&](int64_t value) {
        if (static_cast<uint64_t>(value) < 0x80) [[likely]]
            *to++ = static_cast<uint8_t>(value);
        else
            to = WideInt(to, value);
    };
    // key has already moved past the current field when this is called, so the result covers just
    // the slots after it. With length 5 and key 2 that is 27 bytes.
    auto room = [length](int key) {
        return (length - static_cast<size_t>(key)) * LargestNumber;
    }; // for all that may follow
    int key = 0;
    for (const Field *field = record.fields, *end = field + record.count; field != end; ++field) {
        if (field->key == NoKey) continue;
        // The place in the array is the key, so gaps must be filled with nil: keys 0 and 2 give
        // value, nil, value. This works only while the fields are sorted by ascending key.
        for (; key < field->key; ++key) *to++ = 0xc0;
        ++key;
        const std::byte* value = At(at, field->offset);
        switch (field->kind) {
        case Kind::Bool: *to++ = As<bool>(value) ? 0xc3 : 0xc2; break;
        case Kind::Int32:
        case Kind::Enum: number(As<int32_t>(value)); break;
        case Kind::Int64: number(As<int64_t>(value)); break;
        // The short path copies the text only if the slots after it keep their reserved room. The
        // comparison is strict because the header takes one more byte.
        case Kind::String: {
            auto& string = As<::String>(value);
            std::string_view text = string.View();
            if (string.IsNull())
                *to++ = 0xc0;
            else if (text.size() <= 31 && static_cast<size_t>(_end - to) > text.size() + room(key)) [[likely]] {
                *to++ = static_cast<uint8_t>(0xa0 | text.size());
                std::memcpy(to, text.data(), text.size());
                to += text.size();
            } else {
                // The members must be current before String runs, as it may move the buffer. Need
                // then restores the reserve for the remaining slots, and only after that may the
                // local pointer be taken again.
                _at = to;
                String(text);
                Need(room(key));
                to = _at;
            }
            break;
        }
        default:
            _at = to;
            Value(*field->type, value);
            Need(room(key));
            to = _at;
        }
    }
    // Keys after the last field count towards the length announced in the header, so they need
    // their nils too.
    for (; key < record.length; ++key) *to++ = 0xc0;
    _at = to;
}

// Writes an array of two, the index of the choice and then the record. An empty reference, or an
// object whose type is not among the choices, becomes nil.
void Writer::Union(const Type& type, const void* ref) {
    const std::byte* object = type.holder->view(ref).first;
    const void* tag = As<Ref<int>>(ref).RunTimeType(); // every Ref has the same shape
    auto& choices = type.item->record->choices;
    auto choice = std::find_if(choices.begin(), choices.end(), [tag](auto& c) { return c.tag == tag; });
    if (!object || choice == choices.end()) return Nil();
    Array(2);
    // The position in the list is what gets stored, so moving or removing a choice changes the
    // meaning of data already written.
    Int(choice - choices.begin());
    Record(*choice->record, object);
}

// --- Reading

void Reader::Truncated() const { throw FormatError("The data ends in the middle of a value"); }
// Reports the byte at _at, so callers that have read past the code must step back to it first.
void Reader::WrongCode() const {
    Need(1);
    throw FormatError(fmt::format("code is invalid. code:{} format:{}", *_at, FormatName(*_at)));
}

// The value behind the code at hand.
template <class T> T Reader::Take() {
    // Expects _at on the code, not on the value. The bytes go through memcpy because a value can
    // start at any address, and are then turned round from highest byte first.
    Need(1 + sizeof(T));
    T value;
    std::memcpy(&value, _at + 1, sizeof(T));
    _at += 1 + sizeof(T);
    if constexpr (sizeof(T) == 2) value = static_cast<T>(__builtin_bswap16(static_cast<uint16_t>(value)));
    if constexpr (sizeof(T) == 4) value = static_cast<T>(__builtin_bswap32(static_cast<uint32_t>(value)));
    if constexpr (sizeof(T) == 8) value = static_cast<T>(__builtin_bswap64(static_cast<uint64_t>(value)));
    return value;
}

bool Reader::Bool() {
    uint8_t code = Peek();
    if (code != 0xc2 && code != 0xc3) WrongCode();
    ++_at;
    return code == 0xc3;
}

// The three codes picked out here can hold more than an int32, so their values are range checked;
// the 64-bit ones pass only in lenient mode. The other integer forms fit, and anything else is
// refused by Int64Wide.
int32_t Reader::Int32Wide() {
    uint8_t code = Peek();
    if (code == 0xce || code == 0xcf || code == 0xd3) {
        if (code != 0xce && !_lenient) WrongCode();
        return static_cast<int32_t>(Small(std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
    }
    return static_cast<int32_t>(Int64Wide());
}

int64_t Reader::Int64Wide() {
    uint8_t code = Peek();
    if (code < 0x80) return *_at++;
    if (code >= 0xe0) return static_cast<int8_t>(*_at++);
    switch (code) {
    case 0xcc: return Take<uint8_t>();
    case 0xcd: return Take<uint16_t>();
    case 0xce: return Take<uint32_t>();
    case 0xcf: {
        const uint8_t* from = _at;
        auto value = Take<uint64_t>();
        // uint 64 reaches twice as far as the result. From 2^63 on the value would turn negative,
        // so it is refused, with the cursor back on its code for the message.
        if (value > static_cast<uint64_t>(std::numeric_limits<int64_t>::max())) _at = from, WrongCode();
        return static_cast<int64_t>(value);
    }
    case 0xd0: return Take<int8_t>();
    case 0xd1: return Take<int16_t>();
    case 0xd2: return Take<int32_t>();
    case 0xd3: return Take<int64_t>();
    default: WrongCode();
    }
}

// An integer that must fit a smaller type.
int64_t Reader::Small(int64_t low, int64_t high) {
    // Remembered because Int64Wide moves past the value, while WrongCode needs the code. What
    // counts is the value and not its width: a 5 stored in eight bytes still fits an int8.
    const uint8_t* from = _at;
    int64_t value = Int64Wide();
    if (value < low || value > high) _at = from, WrongCode();
    return value;
}

uint32_t Reader::UInt32() {
    uint8_t code = Peek();
    // Strict reading wants the unsigned forms up to 32 bits. Lenient reading also takes signed and
    // 64-bit forms, as long as Small finds the value in range.
    bool unsignedForm = code < 0x80 || (code >= 0xcc && code <= 0xce);
    if (!unsignedForm && !_lenient) WrongCode();
    return static_cast<uint32_t>(Small(0, std::numeric_limits<uint32_t>::max()));
}

uint64_t Reader::UInt64() {
    uint8_t code = Peek();
    // Taken directly, as the way through Small ends at the largest int64 and would refuse the
    // upper half of the range.
    if (code == 0xcf) return Take<uint64_t>();
    bool unsignedForm = code < 0x80 || (code >= 0xcc && code <= 0xce);
    if (!unsignedForm && !_lenient) WrongCode();
    return static_cast<uint64_t>(Small(0, std::numeric_limits<int64_t>::max()));
}

float Reader::Float() {
    uint8_t code = Peek();
    if (code == 0xca) return std::bit_cast<float>(Take<uint32_t>());
    // Integers are accepted for a float, and uint 64 is handled here because Int64Wide refuses
    // values above the int64 range. A float 64 ends in WrongCode, whereas Double takes both
    // widths.
    if (code == 0xcf) return static_cast<float>(Take<uint64_t>());
    return static_cast<float>(Int64Wide());
}

double Reader::Double() {
    uint8_t code = Peek();
    if (code == 0xcb) return std::bit_cast<double>(Take<uint64_t>());
    if (code == 0xca) return std::bit_cast<float>(Take<uint32_t>());
    if (code == 0xcf) return static_cast<double>(Take<uint64_t>());
    return static_cast<double>(Int64Wide());
}

// Gives a view into the input without copying. Nil is not a text here, so callers that allow it
// try TryNil first.
std::string_view Reader::Text() {
    uint8_t code = Peek();
    size_t size = 0;
    if (code >= 0xa0 && code <= 0xbf)
        size = *_at++ & 31;
    else if (code == 0xd9)
        size = Take<uint8_t>();
    else if (code == 0xda)
        size = Take<uint16_t>();
    else if (code == 0xdb)
        size = Take<uint32_t>();
    else
        WrongCode();
    // The header is consumed by now, so the size is compared with what really remains behind it.
    Need(size);
    _at += size;
    return {reinterpret_cast<const char*>(_at - size), size};
}

std::span<const uint8_t> Reader::Binary() {
    uint8_t code = Peek();
    size_t size = 0;
    if (code == 0xc4)
        size = Take<uint8_t>();
    else if (code == 0xc5)
        size = Take<uint16_t>();
    else if (code == 0xc6)
        size = Take<uint32_t>();
    else
        WrongCode();
    Need(size);
    _at += size;
    return {_at - size, size};
}

std::span<const uint8_t> Reader::Extension(int8_t& type) {
    uint8_t code = Peek();
    size_t size = 0;
    // The reverse of the writer's choice: 0xd4 means one byte, and each further code doubles it,
    // up to 16 for 0xd8.
    if (code >= 0xd4 && code <= 0xd8)
        size = size_t(1) << (*_at++ - 0xd4);
    else if (code == 0xc7)
        size = Take<uint8_t>();
    else if (code == 0xc8)
        size = Take<uint16_t>();
    else if (code == 0xc9)
        size = Take<uint32_t>();
    else
        WrongCode();
    Need(size + 1);
    type = static_cast<int8_t>(*_at);
    _at += size + 1;
    // The extra byte in the size above is the type, which goes out through the parameter and is
    // left out of the span.
    return {_at - size, size};
}

DateTime Reader::Time() {
    uint8_t code = Peek();
    // The form with a length byte has it between code and type, so its header is three bytes
    // instead of two.
    size_t header = code == 0xc7 ? 3 : 2;
    size_t size = code == 0xd6 ? 4 : code == 0xd7 ? 8 : 12;
    if (code != 0xd6 && code != 0xd7 && code != 0xc7) WrongCode();
    Need(header);
    auto type = static_cast<int8_t>(_at[header - 1]);
    if (type != -1) throw FormatError(fmt::format("typeCode is invalid. typeCode:{}", type));
    // Of the extensions that carry their length, the 12-byte one is the sole form of a time.
    if (code == 0xc7 && _at[1] != 12) WrongCode();
    Need(header + size);
    _at += header - 1; // Take expects one byte in front
    int64_t seconds;
    uint64_t nanoseconds = 0;
    if (size == 4)
        seconds = Take<uint32_t>();
    else if (size == 8) {
        auto both = Take<uint64_t>();
        seconds = static_cast<int64_t>(both & 0x3ffffffffull);
        nanoseconds = both >> 34;
    } else {
        nanoseconds = Take<uint32_t>();
        // Take has stopped on the first byte of the seconds but skips one byte itself. Stepping
        // back puts the last byte of the nanoseconds in front.
        --_at;
        seconds = Take<int64_t>();
    }
    constexpr int64_t SecondsToUnix = DateTime::UnixEpoch / TimeSpan::TicksPerSecond;
    // Checked before the DateTime is made. The nanoseconds need it too, since their 30 bits can
    // hold up to 1,073,741,823, more than a second.
    if (seconds < -SecondsToUnix || seconds > DateTime::MaxTicks / TimeSpan::TicksPerSecond - SecondsToUnix ||
        nanoseconds > 999'999'999)
        throw FormatError("A time outside of the years 1 to 9999");
    return DateTime::FromUnixSeconds(seconds).AddTicks(static_cast<int64_t>(nanoseconds / 100));
}

// Each entry takes a byte at least, so a count that the rest cannot hold is refused before anything is made.
size_t Reader::Count(uint8_t small, uint8_t wide, size_t bytesEach) {
    uint8_t code = Peek();
    size_t count = 0;
    if (code >= small && code <= (small | 15))
        count = *_at++ & 15;
    else if (code == wide)
        count = Take<uint16_t>();
    else if (code == wide + 1)
        count = Take<uint32_t>();
    else
        WrongCode();
    // An array asks for one byte per entry and a map for two, a key and a value. A header that
    // claims 1000 map entries with 500 bytes left is refused.
    Need(count * bytesEach);
    return count;
}

size_t Reader::Array() { return Count(0x90, 0xdc, 1); }
size_t Reader::Map() { return Count(0x80, 0xde, 2); }

void Reader::Skip(int depth) {
    // The limit keeps nested arrays from using up the stack. Each call of the public Skip starts
    // with the full MaxDepth, whatever _depth is.
    if (depth == 0) throw FormatError("The data is nested too deeply");
    uint8_t code = Peek();
    size_t size = 1;
    if (code <= 0x7f || code >= 0xe0 || code == 0xc0 || code == 0xc2 || code == 0xc3)
        size = 1;
    else if (code <= 0x8f || code == 0xde || code == 0xdf) {
        // A map holds two values per entry, and keys may be of any kind, so both are skipped the
        // same way.
        for (size_t count = Map() * 2; count > 0; --count) Skip(depth - 1);
        return;
    } else if (code <= 0x9f || code == 0xdc || code == 0xdd) {
        for (size_t count = Array(); count > 0; --count) Skip(depth - 1);
        return;
    } else if (code <= 0xbf || (code >= 0xd9 && code <= 0xdb)) {
        Text();
        return;
    } else if (code >= 0xc4 && code <= 0xc6) {
        Binary();
        return;
    } else if (code >= 0xc7 && code <= 0xc9) { // extensions: length, type, data
        // Take has already moved past code and length, so what remains is the type byte and the
        // data. In the fixed forms below nothing is consumed yet, hence their 2 for code and type.
        size = 1 + (code == 0xc7 ? Take<uint8_t>() : code == 0xc8 ? Take<uint16_t>() : size_t(Take<uint32_t>()));
    } else if (code >= 0xca && code <= 0xd3) {
        static constexpr uint8_t Sizes[] = {5, 9, 2, 3, 5, 9, 2, 3, 5, 9}; // float 32 to int 64
        size = Sizes[code - 0xca];
    } else if (code >= 0xd4 && code <= 0xd8)
        size = 2 + (size_t(1) << (code - 0xd4));
    else
        WrongCode();
    Need(size);
    _at += size;
}

void Reader::Value(const Type& type, void* to) {
    switch (type.kind) {
    case Kind::Bool: As<bool>(to) = Bool(); return;
    case Kind::Int8: As<int8_t>(to) = static_cast<int8_t>(Small(-0x80, 0x7f)); return;
    case Kind::UInt8: As<uint8_t>(to) = static_cast<uint8_t>(Small(0, 0xff)); return;
    case Kind::Int16: As<int16_t>(to) = static_cast<int16_t>(Small(-0x8000, 0x7fff)); return;
    case Kind::UInt16: As<uint16_t>(to) = static_cast<uint16_t>(Small(0, 0xffff)); return;
    case Kind::Int32:
    case Kind::Enum: As<int32_t>(to) = Int32(); return;
    case Kind::UInt32:
        // For types marked so, an empty array stands for zero. Calling Array consumes its one byte
        // and returns that 0.
        if (type.emptyIsZero && Peek() == 0x90)
            As<uint32_t>(to) = static_cast<uint32_t>(Array());
        else
            As<uint32_t>(to) = UInt32();
        return;
    case Kind::Int64: As<int64_t>(to) = Int64(); return;
    case Kind::UInt64: As<uint64_t>(to) = UInt64(); return;
    case Kind::Float: As<float>(to) = Float(); return;
    case Kind::Double: As<double>(to) = Double(); return;
    case Kind::DateTime: As<DateTime>(to) = Time(); return;
    case Kind::TimeSpan: As<TimeSpan>(to) = TimeSpan(Int64()); return;
    case Kind::Guid: As<Guid>(to) = Guid::Parse(Text()); return;
    case Kind::Decimal: As<Decimal>(to) = Decimal::Parse(Text()); return;
    case Kind::String:
        if (TryNil())
            As<::String>(to) = nullptr;
        else
            As<::String>(to) = Text();
        return;
    case Kind::Bytes:
        if (TryNil())
            As<Bytes>(to) = nullptr;
        else
            As<Bytes>(to) = Bytes(Binary());
        return;
    case Kind::List: return List(type, to);
    case Kind::Map: return MapOf(type, to);
    case Kind::Pair:
        if (Array() != 2) throw FormatError("Invalid KeyValuePair format.");
        Value(*type.key, At(to, type.keyAt));
        return Value(*type.item, At(to, type.itemAt));
    case Kind::Record:
        // A record held by value has no null state to put a nil into, unlike a Ref, which is
        // cleared.
        if (Peek() == 0xc0) throw FormatError("typecode is null, struct not supported");
        return Record(*type.record, to);
    case Kind::Ref:
        if (TryNil()) return type.holder->clear(to);
        if (!type.item->record->choices.empty()) return Union(type, to);
        return Record(*type.item->record, type.holder->grow(to, 1));
    }
}

// Fills the fields by their place in the array and copes with another length than expected:
// surplus entries and gaps between keys are skipped, missing ones are cleared or left.
void Reader::Record(const RecordType& record, void* to) {
    if (++_depth > MaxDepth) throw FormatError("The data is nested too deeply");
    // Leniency is inherited: once a record asks for it, the records inside it are read that way
    // too, until the old setting is put back at the end.
    bool lenient = std::exchange(_lenient, _lenient || record.lenient);
    int count = static_cast<int>(Array());
    int key = 0;
    const Field *field = record.fields, *end = field + record.count;
    for (; field != end; ++field) {
        if (field->key == NoKey) continue;
        for (; key < field->key && key < count; ++key) Skip();
        // The array ended before this field, and field must stay on it for the clearing below.
        // With keys 0 and 2 and two entries, entry 1 is skipped and field 2 is the one cleared.
        if (key >= count) break;
        ++key;
        std::byte* value = At(to, field->offset);
        switch (field->kind) { // the most frequent ones
        case Kind::Int32:
        case Kind::Enum: As<int32_t>(value) = Int32(); break;
        case Kind::Int64: As<int64_t>(value) = Int64(); break;
        case Kind::String:
            if (TryNil())
                As<::String>(value) = nullptr;
            else
                As<::String>(value) = Text();
            break;
        default: Value(*field->type, value);
        }
    }
    // Entries beyond the last known key still have to be consumed, or the next value would be read
    // from the middle of this one.
    for (; key < count; ++key) Skip();
    // What the array did not reach is zero, whatever a new record starts with.
    if (!_lenient)
        for (; field != end; ++field)
            if (field->key != NoKey) record::ClearValue(*field->type, At(to, field->offset));
    _lenient = lenient;
    --_depth;
}

void Reader::List(const Type& type, void* to) {
    if (TryNil()) return type.holder->clear(to);
    size_t count = Array();
    type.holder->clear(to);
    // Elements may be far larger than their bytes, so room is made as they come.
    size_t batch = std::max<size_t>(16, 65536 / type.item->size);
    // The loop runs once even for a count of zero, so an empty array still reaches grow, while nil
    // ends at clear. grow receives the total so far and its result is fetched anew for each batch,
    // as the elements may have moved.
    size_t done = 0;
    do {
        size_t until = std::min(count, done + batch);
        auto* items = static_cast<std::byte*>(type.holder->grow(to, until));
        for (; done < until; ++done) Value(*type.item, items + done * type.item->size);
    } while (done < count);
}

void Reader::MapOf(const Type& type, void* to) {
    if (TryNil()) return type.holder->clear(to);
    size_t count = Map();
    type.holder->grow(to, count);
    struct Context {
        Reader& reader;
        const Type& type;
    } context{*this, type};
    // The lambda captures nothing and gets the reader through the context pointer. The key is read
    // before the value because that is their order in the bytes.
    auto fill = [](void* c, void* key, void* value) {
        auto& [reader, type] = *static_cast<Context*>(c);
        reader.Value(*type.key, key);
        reader.Value(*type.item, value);
    };
    for (; count > 0; --count)
        if (!type.holder->insert(to, fill, &context)) throw FormatError("A key comes twice in one map");
}

void Reader::Union(const Type& type, void* to) {
    const RecordType& base = *type.item->record;
    if (Array() != 2) throw FormatError("Invalid Union data was detected. Type:global::" + base.FullName());
    int32_t key = Int32();
    // An unknown choice is no error: the reference is cleared and its content skipped, so the
    // values after it are read correctly. With three choices, index 3 already ends here.
    if (key < 0 || static_cast<size_t>(key) >= base.choices.size()) {
        type.holder->clear(to);
        return Skip();
    }
    auto& choice = base.choices[static_cast<size_t>(key)];
    if (TryNil()) return type.holder->clear(to);
    // make puts an object of the chosen type into the reference, and its fields are then read
    // according to that type's own record.
    Record(*choice.record, choice.make(to));
}

Bytes WriteValue(const Type& type, const void* value) {
    Writer writer;
    writer.Value(type, value);
    // Written points into the writer's buffer, which the destructor passes on or frees, so the
    // result has to be built while the writer lives.
    return Bytes(writer.Written());
}

// The reader starts strict; a record marked lenient can still relax it for itself and what it
// contains.
void ReadValue(const Type& type, std::span<const uint8_t> bytes, void* to) { Reader(bytes).Value(type, to); }

} // namespace MessagePack
