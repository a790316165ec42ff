/*
 * Turns records into MessagePack and back by walking their type tables, and packs the resulting
 * bytes into LZ4 blocks. Write and Reader::Read are mirror images that switch on the type's kind:
 * plain values are handled on the spot, while references, optionals, lists and maps go through the
 * type's own functions and recurse. Inside the reader every failure is a PackError, which the
 * public functions turn into false, null or nothing. Limits on nesting, memory and block length
 * hold back input that claims more than it carries.
 */
#include "base/Codec.hpp"

#include "base/PackReader.hpp"
#include "base/PackWriter.hpp"
#include "base/Untyped.hpp"

#include <algorithm>
#include <lz4.h>

namespace Shared
{

namespace
{

constexpr int64_t UnixEpochSeconds = 62'135'596'800; // from the year 1 to 1970
constexpr int64_t LastSecond = 253'402'300'799; // of the year 9999, since 1970
constexpr int8_t TimestampType = -1;
constexpr int DeepestNesting = 64;

// The most significant byte comes first: 0x1234 in 4 bytes gives 00 00 12 34.
std::string BigEndian(uint64_t value, int size)
{
    std::string bytes;
    for (int i = size - 1; i >= 0; --i)
        bytes.push_back(char(value >> (8 * i)));
    return bytes;
}

// ---- writing

void Write(PackWriter& to, const TypeInfo& type, const void* value);

// A timestamp of the clock's reading, as if that were UTC, and the offset in minutes.
void WriteTime(PackWriter& to, const Time& time)
{
    // Ticks count from the year 1 and last 100 nanoseconds each. For times before 1970 the seconds
    // turn negative, while the nanoseconds still count forward from that second.
    const int64_t seconds = time.Ticks / TicksPerSecond - UnixEpochSeconds;
    const uint64_t nanoseconds = uint64_t(time.Ticks % TicksPerSecond) * 100;
    to.ListHead(2);
    // Picks the shortest of MessagePack's three timestamp forms. Whole seconds that fit in 32 bits
    // take 4 bytes; seconds below 2^34 share 8 bytes with the nanoseconds, which need only the
    // upper 30 bits; anything else, such as a time before 1970, takes 12.
    if (seconds >= 0 && seconds <= int64_t(UINT32_MAX) && !nanoseconds)
        to.Extension(TimestampType, BigEndian(uint64_t(seconds), 4));
    else if (seconds >= 0 && seconds < int64_t(1) << 34)
        to.Extension(TimestampType, BigEndian(nanoseconds << 34 | uint64_t(seconds), 8));
    else
        to.Extension(TimestampType, BigEndian(nanoseconds, 4) + BigEndian(uint64_t(seconds), 8));
    to.Signed(time.OffsetMinutes);
}

void WriteRecord(PackWriter& to, const RecordInfo& info, const void* record)
{
    // The map's head holds the number of entries and comes before them, so the fields of the
    // record and all its bases are counted first.
    size_t count = 0;
    for (const RecordInfo* part = &info; part; part = part->Base)
        count += part->Fields.size();
    to.MapHead(count);
    for (const RecordInfo* part = &info; part; part = part->Base)
        for (const FieldInfo& field : part->Fields)
        {
            to.Text(field.Name);
            Write(to, *field.Type, field.In(record));
        }
}

void Write(PackWriter& to, const TypeInfo& type, const void* value)
{
    switch (type.Kind)
    {
    case TypeKind::Int32: return to.Signed(As<int32_t>(value));
    case TypeKind::Int64: return to.Signed(As<int64_t>(value));
    case TypeKind::UInt32: return to.Unsigned(As<uint32_t>(value));
    case TypeKind::UInt64: return to.Unsigned(As<uint64_t>(value));
    case TypeKind::Bool: return to.Bool(As<bool>(value));
    case TypeKind::Float32: return to.Float(As<float>(value));
    case TypeKind::Float64: return to.Double(As<double>(value));
    case TypeKind::Text: return As<Text>(value).IsAbsent() ? to.Nil() : to.Text(As<Text>(value));
    case TypeKind::Bytes: return As<Bytes>(value).IsAbsent() ? to.Nil() : to.Binary(As<Bytes>(value));
    case TypeKind::Time: return WriteTime(to, As<Time>(value));
    case TypeKind::Span: return to.Signed(As<Span>(value).Ticks);
    case TypeKind::Value: return WriteRecord(to, *type.Record, value);
    // These four hold other values and are dealt with below the switch.
    case TypeKind::Ref:
    case TypeKind::Optional:
    case TypeKind::List:
    case TypeKind::Map: break;
    }

    const size_t count = type.Count(value);
    // An absent holder becomes nil, which keeps it apart from an empty list or map, written as a
    // head with the count 0.
    if (count == TypeInfo::Absent)
        return to.Nil();
    if (type.Kind == TypeKind::List)
        to.ListHead(count);
    else if (type.Kind == TypeKind::Map)
        to.MapHead(count);
    // The callback captures nothing, so the writer and the type reach it through the raw pointer.
    struct Context
    {
        PackWriter& To;
        const TypeInfo& Type;
    } context{to, type};
    type.ForEach(value, &context,
        [](void* raw, const void* key, const void* element)
        {
            const auto& [to, type] = As<Context>(raw);
            if (key)
                Write(to, *type.Key, key);
            // A reference is written as the bare record, with no mark of its own; ReadHolder
            // counts on that.
            if (type.Kind == TypeKind::Ref)
                WriteRecord(to, *type.Record, element);
            else
                Write(to, *type.Element, element);
        });
}

// ---- reading

class Reader
{
public:
    // The memory budget grows with the input: 100 bytes may ask for 64 * 100 + 1,000,000 =
    // 1,006,400 bytes.
    explicit Reader(std::string_view bytes) : _from(bytes), _memoryLeft(bytes.size() * 64 + 1'000'000) {}

    void Read(const TypeInfo& type, void* value);
    std::shared_ptr<void> ReadRows(const RecordInfo& record, size_t& count);
    bool IsAtEnd() const { return _from.Left() == 0; }

private:
    Time ReadTime();
    void ReadRecord(const RecordInfo& info, void* record);
    void ReadHolder(const TypeInfo& type, void* value);
    void Spend(size_t size) // a few bytes may ask for a lot of memory
    {
        // Compared before subtracting, since _memoryLeft is unsigned and would wrap around. What
        // is spent is not given back, so the budget covers the whole read and not one value at a
        // time.
        if (size > _memoryLeft)
            throw PackError("the contents are out of proportion");
        _memoryLeft -= size;
    }

    PackReader _from;
    size_t _memoryLeft;
    // Counts the records being read at the moment. A PackError leaves it raised, so a reader is of
    // no further use after a failure.
    int _depth = 0;
};

Time Reader::ReadTime()
{
    if (_from.ListHead() != 2)
        throw PackError("a time has two parts");
    int8_t type = 0;
    const std::string_view data = _from.Extension(type);
    const auto number = [&data](size_t at, size_t size)
    {
        uint64_t value = 0;
        for (size_t i = at; i < at + size; ++i)
            value = value << 8 | uint8_t(data[i]);
        return value;
    };
    int64_t seconds = 0, nanoseconds = 0;
    if (type != TimestampType || (data.size() != 4 && data.size() != 8 && data.size() != 12))
        throw PackError("a timestamp expected");
    if (data.size() == 4)
        seconds = int64_t(number(0, 4));
    else if (data.size() == 8)
    {
        // Undoes the packing in WriteTime: the lower 34 bits are seconds, the upper 30
        // nanoseconds.
        seconds = int64_t(number(0, 8) & ((uint64_t(1) << 34) - 1));
        nanoseconds = int64_t(number(0, 8) >> 34);
    }
    else
    {
        nanoseconds = int64_t(number(0, 4));
        // All 64 bits are taken and read as signed, which brings back the negative seconds of
        // times before 1970.
        seconds = int64_t(number(4, 8));
    }
    // Keeps the time within the years 1 to 9999. That also keeps the multiplication below from
    // overflowing: the largest result is about 3.2e18 ticks, and an int64_t holds about 9.2e18.
    if (seconds < -UnixEpochSeconds || seconds > LastSecond || nanoseconds > 999'999'999)
        throw PackError("no such time");
    // At most 14 hours either way, so 840 minutes, which fits in 16 bits.
    const auto offset = int16_t(_from.Signed(-14 * 60, 14 * 60));
    return {(seconds + UnixEpochSeconds) * TicksPerSecond + nanoseconds / 100, offset};
}

void Reader::ReadRecord(const RecordInfo& info, void* record)
{
    // Records can refer to records of the same type, so the input alone decides how deep the
    // recursion goes. The limit stops it before the stack runs out.
    if (++_depth > DeepestNesting)
        throw PackError("nested too deeply");
    if (info.HasDefaults)
        info.Reset(record); // what is missing reads as absent, not as a new record has it
    // WriteRecord puts a record's own fields first and then those of each base, so this cursor
    // usually points at the very field that comes next and saves a search by name.
    const RecordInfo* part = &info; // where the next field is expected
    size_t next = 0;
    for (size_t count = _from.MapHead(); count; --count)
    {
        const std::string_view name = _from.Text();
        // A loop and not a single step, because a base may have no fields of its own.
        while (part && next == part->Fields.size())
        {
            part = part->Base;
            next = 0;
        }
        // The cursor moves only on a match. With fields A, B, C and input A, X, B, the unknown X
        // is looked up in vain and skipped, and B still matches at once. If B is missing from the
        // input, C is found by name, and so is whatever follows.
        const FieldInfo* field = part && part->Fields[next].Name == name ? &part->Fields[next++] : info.Find(name);
        if (field)
            Read(*field->Type, field->In(record));
        else
            _from.Skip();
    }
    --_depth;
}

void Reader::Read(const TypeInfo& type, void* value)
{
    switch (type.Kind)
    {
    // The bounds go to the reader, so that the cast to 32 bits loses nothing.
    case TypeKind::Int32: As<int32_t>(value) = int32_t(_from.Signed(INT32_MIN, INT32_MAX)); return;
    case TypeKind::Int64: As<int64_t>(value) = _from.Signed(); return;
    case TypeKind::UInt32: As<uint32_t>(value) = uint32_t(_from.Unsigned(UINT32_MAX)); return;
    case TypeKind::UInt64: As<uint64_t>(value) = _from.Unsigned(); return;
    case TypeKind::Bool: As<bool>(value) = _from.Bool(); return;
    case TypeKind::Float32: As<float>(value) = _from.Float(); return;
    case TypeKind::Float64: As<double>(value) = _from.Double(); return;
    // Nil reads as an absent text and not as an empty one, just as Write tells the two apart.
    case TypeKind::Text: As<Text>(value) = _from.TakeNil() ? Text() : Text(std::string(_from.Text())); return;
    case TypeKind::Bytes: As<Bytes>(value) = _from.TakeNil() ? Bytes() : Bytes(std::string(_from.Binary())); return;
    case TypeKind::Time: As<Time>(value) = ReadTime(); return;
    case TypeKind::Span: As<Span>(value).Ticks = _from.Signed(); return;
    case TypeKind::Value: return ReadRecord(*type.Record, value);
    case TypeKind::Ref:
    case TypeKind::Optional:
    case TypeKind::List:
    case TypeKind::Map: return ReadHolder(type, value);
    }
}

void Reader::ReadHolder(const TypeInfo& type, void* value)
{
    // Nil has to be tested first, because any of the four kinds may be absent and none of the
    // heads below would match it.
    if (_from.TakeNil())
    {
        type.Reset(value);
        return;
    }
    // Charged before Add makes the record, so that a chain of tiny references can't use up memory
    // unchecked.
    if (type.Kind == TypeKind::Ref)
    {
        Spend(type.Record->Size);
        return ReadRecord(*type.Record, type.Add(value, nullptr));
    }
    if (type.Kind == TypeKind::Optional)
        return Read(*type.Element, type.Add(value, nullptr));

    size_t count = type.Kind == TypeKind::List ? _from.ListHead() : _from.MapHead();
    // Reading replaces what the list or map held before; without this the new elements would join
    // the old ones.
    type.Clear(value);
    Spend(count * type.Size);
    for (; count; --count)
        if (type.Kind == TypeKind::List)
            Read(*type.Element, type.Add(value, nullptr));
        else
        {
            // The key is read in full into storage of its own, since Add needs it to find the
            // place for the element.
            const std::shared_ptr<void> key = type.NewKey();
            Read(*type.Key, key.get());
            Read(*type.Element, type.Add(value, key.get()));
        }
}

std::shared_ptr<void> Reader::ReadRows(const RecordInfo& record, size_t& count)
{
    // The count is set before the rows are read and stays set when one of them fails, so a caller
    // has to go by the returned pointer.
    count = _from.ListHead();
    Spend(count * record.Size);
    std::shared_ptr<void> rows = record.NewRows(count);
    for (size_t i = 0; i < count; ++i)
        ReadRecord(record, static_cast<char*>(rows.get()) + i * record.Size);
    return rows;
}

// ---- blocks

constexpr size_t BlockSize = 32'768;
constexpr int8_t BlockListType = 98, SingleBlockType = 99;
constexpr size_t MostGrowth = 255; // of a block: no LZ4 data grows more

std::string ExpandBlock(std::string_view block, size_t size, size_t limit)
{
    // Tested before the memory is set aside: a block of 100 bytes can't claim more than 25,500.
    if (size > limit || size > block.size() * MostGrowth)
        throw PackError("a block's length can't be true");
    std::string plain(size, '\0');
    // LZ4 returns a negative number for damaged data and a smaller one when the block ends early;
    // only the exact length will do.
    if (LZ4_decompress_safe(block.data(), plain.data(), int(block.size()), int(size)) != int(size))
        throw PackError("a damaged block");
    return plain;
}

} // namespace

std::string PackValue(const TypeInfo& type, const void* value)
{
    PackWriter to;
    Write(to, type, value);
    return to.Take();
}

bool UnpackValue(const TypeInfo& type, void* value, std::string_view bytes)
{
    try
    {
        Reader reader(bytes);
        reader.Read(type, value);
        // Bytes left over after the value count as a failure too, although the value has been
        // filled by then.
        return reader.IsAtEnd();
    }
    catch (const PackError&)
    {
        return false;
    }
}

std::string PackRows(const RecordInfo& record, const void* rows, size_t count)
{
    PackWriter to;
    to.ListHead(count);
    for (size_t i = 0; i < count; ++i)
        WriteRecord(to, record, static_cast<const char*>(rows) + i * record.Size);
    return to.Take();
}

std::shared_ptr<void> UnpackRows(const RecordInfo& record, std::string_view bytes, size_t& count)
{
    try
    {
        Reader reader(bytes);
        std::shared_ptr<void> rows = reader.ReadRows(record, count);
        return reader.IsAtEnd() ? rows : nullptr;
    }
    catch (const PackError&)
    {
        return nullptr;
    }
}

std::string Compress(std::string_view packed)
{
    PackWriter sizes, blocks;
    size_t count = 0;
    // Cuts the input into blocks of 32,768 bytes: 70,000 bytes give two full ones and one of
    // 4,464. The test for a count of 0 lets empty input through once, so that there is always at
    // least one block.
    for (size_t at = 0; at < packed.size() || count == 0; at += BlockSize, ++count)
    {
        const std::string_view part = packed.substr(at, BlockSize);
        std::string block(size_t(LZ4_compressBound(int(part.size()))), '\0');
        const int size = LZ4_compress_default(part.data(), block.data(), int(part.size()), int(block.size()));
        // Lengths and blocks are gathered apart, because all the lengths stand in the header ahead
        // of the first block.
        sizes.Unsigned(part.size());
        blocks.Binary32(std::string_view(block).substr(0, size_t(size)));
    }
    PackWriter whole;
    // The header is an element of the list as well, so three blocks make a list of four.
    whole.ListHead(count + 1);
    whole.Extension(BlockListType, sizes.Bytes());
    whole.Raw(blocks.Bytes());
    return whole.Take();
}

std::optional<std::string> Expand(std::string_view compressed, size_t limit)
{
    try
    {
        PackReader reader(compressed);
        const uint8_t first = reader.Peek();
        int8_t type = 0;
        // These first bytes are MessagePack's list heads. Plain packed rows begin the same way, so
        // the list counts as compressed only if its first element is an extension of
        // BlockListType.
        if ((first & 0xf0) == 0x90 || first == 0xdc || first == 0xdd)
        {
            PackReader probe = reader;
            size_t count = probe.ListHead();
            const uint8_t mark = count ? probe.Peek() : 0;
            const bool isExtension = (mark >= 0xd4 && mark <= 0xd8) || (mark >= 0xc7 && mark <= 0xc9);
            const std::string_view header = isExtension ? probe.Extension(type) : "";
            if (type == BlockListType)
            {
                std::string plain;
                // The first --count takes off the header and the later ones the blocks. Each block
                // may use only what the earlier ones left of the limit; as none gets past it, the
                // subtraction can't go below zero.
                for (PackReader sizes(header); --count;)
                    plain += ExpandBlock(probe.Binary(), sizes.Unsigned(), limit - plain.size());
                return probe.Left() ? std::nullopt : std::optional(std::move(plain));
            }
        }
        else if ((first >= 0xc7 && first <= 0xc9) || (first >= 0xd4 && first <= 0xd8))
        {
            const std::string_view data = reader.Extension(type);
            if (type == SingleBlockType)
            {
                // The extension starts with the plain length as a packed number. What the reader
                // has left after that is the LZ4 data.
                PackReader inside(data);
                const size_t size = inside.Unsigned();
                return ExpandBlock(data.substr(data.size() - inside.Left()), size, limit);
            }
        }
        return compressed.size() > limit ? std::nullopt : std::optional(std::string(compressed)); // as it stands
    }
    catch (const PackError&)
    {
        return std::nullopt;
    }
}

} // namespace Shared
