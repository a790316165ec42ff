// The JSON half of the codec; the only file that sees the parser.
#include "base/Codec.hpp"
#include "base/Json.hpp"
#include "base/Untyped.hpp"

#include <array>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <simdjson.h>

namespace Shared
{

namespace
{

constexpr std::string_view Base64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Three bytes become four digits of six bits each, and missing bytes count as zero.
std::string ToBase64(std::string_view bytes)
{
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3)
    {
        const size_t left = bytes.size() - i;
        const uint32_t triple = uint32_t(uint8_t(bytes[i])) << 16 | uint32_t(left > 1 ? uint8_t(bytes[i + 1]) : 0) << 8
            | uint32_t(left > 2 ? uint8_t(bytes[i + 2]) : 0);
        // With n bytes left, n + 1 digits carry data and the rest is filled with '='. The single
        // byte "M" (0x4D) gives the digits 19 and 16, so "TQ==".
        for (size_t k = 0; k < 4; ++k)
            text += k <= left ? Base64[triple >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

// The first character outside the alphabet, '=' among them, ends the reading. Bits that don't fill
// a byte are dropped: "TQ==" gives 12 bits, of which the upper 8 are "M" and the last 4 are left
// over.
std::string FromBase64(std::string_view text)
{
    std::string bytes;
    uint32_t bits = 0;
    int count = 0;
    for (const char c : text)
    {
        const size_t digit = Base64.find(c);
        if (digit == std::string_view::npos)
            break;
        // Old bits run out at the top of the 32, which does no harm: fewer than 8 are pending
        // before a digit is added, so at most 13 matter.
        bits = bits << 6 | uint32_t(digit);
        count += 6;
        if (count >= 8)
            bytes += char(bits >> (count -= 8));
    }
    return bytes;
}

// ---- writing

void Write(std::string& to, const TypeInfo& type, const void* value);

// to_chars doesn't depend on the locale and gives the shortest digits that read back as the same
// value of type T, so a float isn't written with the digits of a double.
template <class T>
void WriteNumber(std::string& to, T value)
{
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(value))
            value = 0; // JSON has no word for it
    std::array<char, 40> digits;
    to.append(digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), value).ptr);
}

// Writes a quoted text such as "2024-01-02 03:04:05 +09:00", the form that ReadTime takes apart.
// The sign is written apart from the hours, or an offset of -30 minutes would lose it: it becomes
// -00:30.
void WriteTime(std::string& to, const Time& time)
{
    const Calendar c = Calendar::Of(time);
    const int offset = std::abs(time.OffsetMinutes);
    std::array<char, 96> text;
    std::snprintf(text.data(), text.size(), "\"%04d-%02d-%02d %02d:%02d:%02d %c%02d:%02d\"", c.Year, c.Month, c.Day,
        c.Hour, c.Minute, c.Second, time.OffsetMinutes < 0 ? '-' : '+', offset / 60, offset % 60);
    to += text.data();
}

// The fields of the record itself come first, then those of its base, and so on up the chain, all
// in one flat object.
void WriteRecord(std::string& to, const RecordInfo& info, const void* record)
{
    // Holds what goes before the next field: the brace for the first, a comma for the others. If
    // it is still the brace at the end, there was no field and both braces are due.
    char before = '{';
    for (const RecordInfo* part = &info; part; part = part->Base)
        for (const FieldInfo& field : part->Fields)
        {
            to += std::exchange(before, ',');
            AppendQuoted(to, field.Json);
            to += ':';
            Write(to, *field.Type, field.In(record));
        }
    to += before == '{' ? "{}" : "}";
}

// Plain kinds are written in the switch. Those that refer to or hold other values leave it by
// break and share the code below, which comes back here for their elements.
void Write(std::string& to, const TypeInfo& type, const void* value)
{
    switch (type.Kind)
    {
    case TypeKind::Int32: return WriteNumber(to, As<int32_t>(value));
    case TypeKind::Int64: return WriteNumber(to, As<int64_t>(value));
    case TypeKind::UInt32: return WriteNumber(to, As<uint32_t>(value));
    case TypeKind::UInt64: return WriteNumber(to, As<uint64_t>(value));
    case TypeKind::Bool: to += As<bool>(value) ? "true" : "false"; return;
    case TypeKind::Float32: return WriteNumber(to, As<float>(value));
    case TypeKind::Float64: return WriteNumber(to, As<double>(value));
    case TypeKind::Text: return As<Text>(value).IsAbsent() ? void(to += "null") : AppendQuoted(to, As<Text>(value));
    case TypeKind::Bytes:
        return As<Bytes>(value).IsAbsent() ? void(to += "null") : AppendQuoted(to, ToBase64(As<Bytes>(value)));
    case TypeKind::Time: return WriteTime(to, As<Time>(value));
    case TypeKind::Span: return WriteNumber(to, As<Span>(value).Ticks);
    case TypeKind::Value: return WriteRecord(to, *type.Record, value);
    case TypeKind::Ref:
    case TypeKind::Optional:
    case TypeKind::List:
    case TypeKind::Map: break;
    }

    // Absent is not the same as empty: an absent list is written as null, an empty one as [].
    if (type.Count(value) == TypeInfo::Absent)
    {
        to += "null";
        return;
    }
    const bool isList = type.Kind == TypeKind::List, isMap = type.Kind == TypeKind::Map;
    // The callback captures nothing, so all that it needs travels through the raw pointer. Before
    // works as in WriteRecord; for Ref and Optional it is zero, and their content gets neither
    // bracket nor comma.
    struct Context
    {
        std::string& To;
        const TypeInfo& Type;
        char Before;
    } context{to, type, isList ? '[' : isMap ? '{' : '\0'};
    type.ForEach(value, &context,
        [](void* raw, const void* key, const void* element)
        {
            auto& [to, type, before] = As<Context>(raw);
            if (before)
                to += std::exchange(before, ',');
            // Names in JSON must be texts. A text key brings its own quotes, any other gets them
            // here, so the number 7 becomes "7"; ReadKey turns it back.
            if (key && type.Key->Kind == TypeKind::Text)
                Write(to, *type.Key, key);
            else if (key)
            {
                to += '"';
                Write(to, *type.Key, key);
                to += '"';
            }
            if (key)
                to += ':';
            // A Ref describes its target by Record, the other kinds by Element.
            if (type.Kind == TypeKind::Ref)
                WriteRecord(to, *type.Record, element);
            else
                Write(to, *type.Element, element);
        });
    if (isList)
        to += context.Before == '[' ? "[]" : "]";
    if (isMap)
        to += context.Before == '{' ? "{}" : "}";
}

// ---- reading

using Element = simdjson::dom::element;

void Read(const TypeInfo& type, void* value, Element from);

// Takes nine parts, or six when the offset is left out, which then counts as +00:00. Any other
// number of parts means that the text broke off or has another form.
Time ReadTime(const std::string& text)
{
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, hours = 0, minutes = 0;
    char sign = '+';
    const int parts = std::sscanf(text.c_str(), "%d-%d-%d %d:%d:%d %c%d:%d", &year, &month, &day, &hour, &minute,
        &second, &sign, &hours, &minutes);
    // The month is checked before DaysInMonth is asked about it.
    if ((parts != 9 && parts != 6) || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month))
        throw std::runtime_error("no such time: " + text);
    return MakeTime(year, month, day, hour, minute, second, int16_t((sign == '-' ? -1 : 1) * (hours * 60 + minutes)));
}

// Fields may come in any order, and names that no field has are passed over. A name is compared
// with the fields of the record and of all its bases, and the search doesn't stop at the first
// match.
void ReadRecord(const RecordInfo& info, void* record, Element from)
{
    // Must come before the fields are read: it gives their defaults to those that the JSON leaves
    // out, and would wipe the others if it came later.
    if (info.HasDefaults)
        info.Reset(record);
    for (const auto [name, value] : simdjson::dom::object(from))
        for (const RecordInfo* part = &info; part; part = part->Base)
            for (const FieldInfo& field : part->Fields)
                if (field.Json == name)
                    Read(*field.Type, field.In(record), value);
}

// The counterpart of the quoted keys in Write: the name is kept as a text or parsed as a whole
// number, according to the kind of the key.
void ReadKey(const TypeInfo& type, void* key, std::string_view text)
{
    if (type.Kind == TypeKind::Text)
    {
        As<Text>(key) = Text(std::string(text));
        return;
    }
    int64_t number = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc())
        throw std::runtime_error("a number expected as key");
    // Storing through the signed type leaves the same bits as the unsigned one: 4000000000 becomes
    // 0xEE6B2800 either way.
    if (type.Kind == TypeKind::Int32 || type.Kind == TypeKind::UInt32)
        As<int32_t>(key) = int32_t(number);
    else
        As<int64_t>(key) = number;
}

// Goes through int64_t, which holds every value of the 32-bit types, so the range can be checked
// before narrowing. For uint32_t, -1 is refused and doesn't turn into 4294967295.
template <class T>
T ReadWhole(Element from)
{
    const int64_t number = from;
    if (number < std::numeric_limits<T>::min() || number > std::numeric_limits<T>::max())
        throw std::runtime_error("the number does not fit");
    return T(number);
}

// The conversions from an Element throw when the JSON holds another type, so a null for a number
// or a bool makes the whole reading fail. Parse catches this.
void Read(const TypeInfo& type, void* value, Element from)
{
    const bool isNull = from.is_null();
    switch (type.Kind)
    {
    case TypeKind::Int32: As<int32_t>(value) = ReadWhole<int32_t>(from); return;
    case TypeKind::Int64: As<int64_t>(value) = int64_t(from); return;
    case TypeKind::UInt32: As<uint32_t>(value) = ReadWhole<uint32_t>(from); return;
    case TypeKind::UInt64: As<uint64_t>(value) = uint64_t(from); return;
    case TypeKind::Bool: As<bool>(value) = bool(from); return;
    case TypeKind::Float32: As<float>(value) = float(double(from)); return;
    case TypeKind::Float64: As<double>(value) = double(from); return;
    case TypeKind::Text: As<Text>(value) = isNull ? Text() : Text(std::string(std::string_view(from))); return;
    case TypeKind::Bytes: As<Bytes>(value) = isNull ? Bytes() : Bytes(FromBase64(from)); return;
    case TypeKind::Time: As<Time>(value) = ReadTime(std::string(std::string_view(from))); return;
    case TypeKind::Span: As<Span>(value).Ticks = int64_t(from); return;
    case TypeKind::Value: return ReadRecord(*type.Record, value, from);
    case TypeKind::Ref:
    case TypeKind::Optional:
        // Null resets the value. Otherwise Add gives the place into which the content is read.
        if (isNull)
            type.Reset(value);
        else if (type.Kind == TypeKind::Ref)
            ReadRecord(*type.Record, type.Add(value, nullptr), from);
        else
            Read(*type.Element, type.Add(value, nullptr), from);
        return;
    case TypeKind::List:
        if (isNull)
            return type.Reset(value);
        // Clearing first means that the JSON replaces the old elements and isn't appended to them;
        // if a name comes twice in a record, the later list wins.
        type.Clear(value);
        for (const Element element : simdjson::dom::array(from))
            Read(*type.Element, type.Add(value, nullptr), element);
        return;
    case TypeKind::Map:
        if (isNull)
            return type.Reset(value);
        type.Clear(value);
        for (const auto [name, element] : simdjson::dom::object(from))
        {
            // The type of the key is known only at run time, so NewKey makes one to be filled. It
            // must be complete before Add, which uses it to give the place for the element.
            const std::shared_ptr<void> key = type.NewKey();
            ReadKey(*type.Key, key.get(), name);
            Read(*type.Element, type.Add(value, key.get()), element);
        }
        return;
    }
}

// Turns each std::exception, from the parser as well as from read, into false. An empty text gives
// false without being parsed.
template <class F>
bool Parse(std::string_view json, F&& read)
{
    // A byte order mark is dropped before the test for emptiness, so a text of nothing else counts
    // as empty.
    if (json.starts_with("\xef\xbb\xbf"))
        json.remove_prefix(3);
    if (json.empty())
        return false;
    // One parser for each thread, whose buffers are used again. The elements point into it and
    // last only until its next parse, so read must neither keep them nor call Parse itself.
    thread_local simdjson::dom::parser parser;
    try
    {
        read(parser.parse(json.data(), json.size()));
        return true;
    }
    catch (const std::exception&)
    {
        return false;
    }
}

} // namespace

std::string ValueToJson(const TypeInfo& type, const void* value)
{
    std::string json;
    Write(json, type, value);
    return json;
}

// Reads straight into the value: after false it may hold some of the new content beside the old.
bool ValueFromJson(const TypeInfo& type, void* value, std::string_view json)
{
    return Parse(json, [&](Element root) { Read(type, value, root); });
}

// Reads a list of objects into one block of rows, record.Size bytes apart. When it returns null,
// count is of no use: it is either untouched or already set by the rows counted.
std::shared_ptr<void> RowsFromJson(const RecordInfo& record, std::string_view json, size_t& count)
{
    std::shared_ptr<void> rows;
    const bool isRead = Parse(json,
        [&](Element root)
        {
            const simdjson::dom::array list = root;
            // The list is walked twice because NewRows needs the number of rows before the first
            // can be filled.
            count = 0;
            for ([[maybe_unused]] const Element row : list)
                ++count;
            rows = record.NewRows(count);
            // The row type is unknown here, so the step from row to row is made in bytes.
            auto* next = static_cast<char*>(rows.get());
            for (const Element row : list)
            {
                ReadRecord(record, next, row);
                next += record.Size;
            }
        });
    return isRead ? rows : nullptr;
}

} // namespace Shared
