/*
 * Takes MessagePack values one by one from the front of a view. Each reader first takes the mark
 * byte, which tells the kind and often the size, then the content, so a value of the wrong kind
 * has already lost its mark when PackError is thrown. Texts and bytes come back as views into the
 * input, which must outlive them. After ListHead or MapHead the caller reads the elements itself,
 * or passes over them with Skip.
 */
#include "base/PackReader.hpp"

#include <bit>

namespace Shared
{

bool PackReader::TakeNil()
{
    if (Peek() != 0xc0)
        return false;
    _rest.remove_prefix(1);
    return true;
}

bool PackReader::Bool()
{
    const uint64_t mark = BigEndian(1);
    if (mark != 0xc2 && mark != 0xc3)
        throw PackError("a bool expected");
    return mark == 0xc3;
}

// Marks from 0xe0 hold a small negative number themselves: 0xff gives magnitude 0, so ~0 = -1, and
// 0xe0 gives 31, so -32. In the other ranges the low bits choose 1, 2, 4 or 8 bytes.
PackReader::Mark PackReader::LongInteger()
{
    const uint64_t mark = BigEndian(1);
    if (mark >= 0xe0)
        return {0xff - mark, true};
    if (mark >= 0xcc && mark <= 0xcf)
        return {BigEndian(1 << (mark - 0xcc)), false};
    if (mark < 0xd0 || mark > 0xd3)
        throw PackError("an integer expected");
    const int bits = 8 << (mark - 0xd0);
    // Shifting up and back down spreads the sign bit: the single byte 0x80 becomes -128, kept as
    // magnitude 127.
    const int64_t value = int64_t(BigEndian(bits / 8) << (64 - bits)) >> (64 - bits);
    return value < 0 ? Mark{~uint64_t(value), true} : Mark{uint64_t(value), false};
}

uint64_t PackReader::Unsigned(uint64_t most)
{
    const auto [value, isNegative] = Integer();
    if (isNegative || value > most)
        throw PackError("the number does not fit");
    return value;
}

int64_t PackReader::Signed(int64_t least, int64_t most)
{
    const auto [magnitude, isNegative] = Integer();
    // One bound serves both signs, since ~INT64_MAX is INT64_MIN.
    if (magnitude > uint64_t(INT64_MAX))
        throw PackError("the number does not fit");
    const int64_t value = isNegative ? ~int64_t(magnitude) : int64_t(magnitude);
    if (value < least || value > most)
        throw PackError("the number does not fit");
    return value;
}

float PackReader::Float()
{
    if (BigEndian(1) != 0xca)
        throw PackError("a float expected");
    return std::bit_cast<float>(uint32_t(BigEndian(4)));
}

double PackReader::Double()
{
    if (BigEndian(1) != 0xcb)
        throw PackError("a double expected");
    return std::bit_cast<double>(BigEndian(8));
}

std::string_view PackReader::LongText()
{
    const uint64_t mark = BigEndian(1);
    if (mark < 0xd9 || mark > 0xdb)
        throw PackError("a text expected");
    return Take(BigEndian(1 << (mark - 0xd9)));
}

std::string_view PackReader::Binary()
{
    const uint64_t mark = BigEndian(1);
    if (mark < 0xc4 || mark > 0xc6)
        throw PackError("bytes expected");
    return Take(BigEndian(1 << (mark - 0xc4)));
}

// The type byte stands between the size and the content and isn't counted in the size.
std::string_view PackReader::Extension(int8_t& type)
{
    const uint64_t mark = BigEndian(1);
    size_t size = 0;
    if (mark >= 0xd4 && mark <= 0xd8)
        size = size_t(1) << (mark - 0xd4);
    else if (mark >= 0xc7 && mark <= 0xc9)
        size = BigEndian(1 << (mark - 0xc7));
    else
        throw PackError("an extension expected");
    type = int8_t(BigEndian(1));
    return Take(size);
}

size_t PackReader::Head(int fixed, int mark16, size_t leastSize)
{
    const int mark = int(BigEndian(1));
    size_t count = 0;
    if ((mark & 0xf0) == fixed)
        count = size_t(mark & 15);
    else if (mark == mark16 || mark == mark16 + 1)
        count = BigEndian(mark == mark16 ? 2 : 4);
    else
        throw PackError(fixed == 0x90 ? "a list expected" : "a map expected");
    // Each element takes at least leastSize bytes, so a count that the remaining bytes can't hold
    // fails here, before a caller reserves memory by it.
    Need(count * leastSize);
    return count;
}

size_t PackReader::ListHead() { return Head(0x90, 0xdc, 1); }
size_t PackReader::MapHead() { return Head(0x80, 0xde, 2); }

void PackReader::Skip()
{
    // Counts the values still to pass, the present one included. For 0x92 0x01 0x02 it goes from 1
    // up to 3, then down to 0 with the list and its two numbers.
    for (uint64_t left = 1; left; --left) // a counter in place of recursion: the bytes may nest as deep as they like
    {
        const int mark = int(BigEndian(1));
        // These are whole with their mark; continue still counts them off.
        if (mark < 0x80 || mark >= 0xe0 || mark == 0xc0 || mark == 0xc2 || mark == 0xc3)
            continue;
        // A map owes two values for each entry, a list one. Kinds with content take it at once,
        // extensions with one byte more for their type. Only 0xc1 reaches the end of the chain.
        if (mark < 0x90)
            left += uint64_t(mark & 15) * 2;
        else if (mark < 0xa0)
            left += uint64_t(mark & 15);
        else if (mark < 0xc0)
            Take(size_t(mark & 31));
        else if (mark >= 0xc4 && mark <= 0xc6)
            Take(BigEndian(1 << (mark - 0xc4)));
        else if (mark >= 0xc7 && mark <= 0xc9)
            Take(BigEndian(1 << (mark - 0xc7)) + 1);
        else if (mark == 0xca || mark == 0xcb)
            Take(mark == 0xca ? 4 : 8);
        else if (mark >= 0xcc && mark <= 0xd3)
            Take(size_t(1) << (mark & 3));
        else if (mark >= 0xd4 && mark <= 0xd8)
            Take((size_t(1) << (mark - 0xd4)) + 1);
        else if (mark >= 0xd9 && mark <= 0xdb)
            Take(BigEndian(1 << (mark - 0xd9)));
        else if (mark == 0xdc || mark == 0xdd)
            left += BigEndian(mark == 0xdc ? 2 : 4);
        else if (mark == 0xde || mark == 0xdf)
            left += BigEndian(mark == 0xde ? 2 : 4) * 2;
        else
            throw PackError("an unknown mark");
    }
}

} // namespace Shared
