#include "base/PackWriter.hpp"

#include <bit>

namespace Shared
{

void PackWriter::BigEndian(uint64_t value, int size)
{
    char bytes[8];
    for (int i = 0; i < size; ++i)
        bytes[i] = char(value >> (8 * (size - 1 - i)));
    _bytes.append(bytes, size_t(size));
}

void PackWriter::Marked(int mark, uint64_t value, int size)
{
    Byte(mark);
    BigEndian(value, size);
}

void PackWriter::Unsigned(uint64_t value)
{
    if (value < 0x80)
        Byte(int(value));
    else if (value <= UINT8_MAX)
        Marked(0xcc, value, 1);
    else if (value <= UINT16_MAX)
        Marked(0xcd, value, 2);
    else if (value <= UINT32_MAX)
        Marked(0xce, value, 4);
    else
        Marked(0xcf, value, 8);
}

void PackWriter::Signed(int64_t value)
{
    if (value >= 0)
        Unsigned(uint64_t(value));
    else if (value >= -32)
        Byte(int(value) & 0xff);
    else if (value >= INT8_MIN)
        Marked(0xd0, uint64_t(value), 1);
    else if (value >= INT16_MIN)
        Marked(0xd1, uint64_t(value), 2);
    else if (value >= INT32_MIN)
        Marked(0xd2, uint64_t(value), 4);
    else
        Marked(0xd3, uint64_t(value), 8);
}

void PackWriter::Float(float value) { Marked(0xca, std::bit_cast<uint32_t>(value), 4); }
void PackWriter::Double(double value) { Marked(0xcb, std::bit_cast<uint64_t>(value), 8); }

void PackWriter::Text(std::string_view text)
{
    if (text.size() < 32)
        Byte(0xa0 | int(text.size()));
    else if (text.size() <= UINT8_MAX)
        Marked(0xd9, text.size(), 1);
    else if (text.size() <= UINT16_MAX)
        Marked(0xda, text.size(), 2);
    else
        Marked(0xdb, text.size(), 4);
    _bytes += text;
}

void PackWriter::Binary(std::string_view bytes)
{
    if (bytes.size() <= UINT8_MAX)
        Marked(0xc4, bytes.size(), 1);
    else if (bytes.size() <= UINT16_MAX)
        Marked(0xc5, bytes.size(), 2);
    else
        return Binary32(bytes);
    _bytes += bytes;
}

void PackWriter::Binary32(std::string_view bytes)
{
    Marked(0xc6, bytes.size(), 4);
    _bytes += bytes;
}

void PackWriter::Extension(int8_t type, std::string_view data)
{
    const size_t size = data.size();
    if (size && size <= 16 && std::has_single_bit(size))
        Byte(0xd4 + std::countr_zero(size));
    else if (size <= UINT8_MAX)
        Marked(0xc7, size, 1);
    else if (size <= UINT16_MAX)
        Marked(0xc8, size, 2);
    else
        Marked(0xc9, size, 4);
    Byte(type);
    _bytes += data;
}

void PackWriter::Head(int fixed, size_t fixedCount, int mark16, size_t count)
{
    if (count < fixedCount)
        Byte(fixed | int(count));
    else if (count <= UINT16_MAX)
        Marked(mark16, count, 2);
    else
        Marked(mark16 + 1, count, 4);
}

} // namespace Shared
