#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Shared
{

// Writes MessagePack, every number and length in its shortest form.
class PackWriter
{
public:
    void Nil() { Byte(0xc0); }
    void Bool(bool value) { Byte(value ? 0xc3 : 0xc2); }
    void Unsigned(uint64_t value);
    void Signed(int64_t value);
    void Float(float value);
    void Double(double value);
    void Text(std::string_view text);
    void Binary(std::string_view bytes);
    void Binary32(std::string_view bytes); // always with a length of four bytes
    void Extension(int8_t type, std::string_view data);
    void ListHead(size_t count) { Head(0x90, 16, 0xdc, count); }
    void MapHead(size_t count) { Head(0x80, 16, 0xde, count); }
    void Raw(std::string_view packed) { _bytes += packed; }

    const std::string& Bytes() const { return _bytes; }
    std::string Take() { return std::move(_bytes); }

private:
    void Byte(int byte) { _bytes.push_back(char(byte)); }
    void BigEndian(uint64_t value, int size);
    void Marked(int mark, uint64_t value, int size);
    void Head(int fixed, size_t fixedCount, int mark16, size_t count);

    std::string _bytes;
};

} // namespace Shared
