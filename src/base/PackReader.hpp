#pragma once
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string_view>

namespace Shared
{

struct PackError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// Reads MessagePack from bytes that nobody vouches for: every length is checked against what is left. Throws PackError.
class PackReader
{
public:
    explicit PackReader(std::string_view bytes) : _rest(bytes) {}

    size_t Left() const { return _rest.size(); }
    uint8_t Peek() const
    {
        Need(1);
        return uint8_t(_rest[0]);
    }
    bool TakeNil(); // whether the next value is nil, which is then behind us

    bool Bool();
    uint64_t Unsigned(uint64_t most = UINT64_MAX);
    int64_t Signed(int64_t least = INT64_MIN, int64_t most = INT64_MAX);
    float Float();
    double Double();
    std::string_view Text()
    {
        const uint8_t mark = Peek();
        return (mark & 0xe0) == 0xa0 ? Take(1 + (mark & 0x1f)).substr(1) : LongText();
    }
    std::string_view Binary();
    std::string_view Extension(int8_t& type);
    size_t ListHead(); // no more than elements could follow
    size_t MapHead();
    void Skip(); // one value, whole

    struct Mark // an integer as it stands
    {
        uint64_t Magnitude;
        bool IsNegative; // then the value is ~Magnitude
    };

private:
    void Need(size_t count) const
    {
        if (count > _rest.size())
            throw PackError("the bytes end too early");
    }
    uint64_t BigEndian(int size)
    {
        uint64_t value = 0;
        if (_rest.size() >= sizeof(value)) // one load, of which a part counts
        {
            std::memcpy(&value, _rest.data(), sizeof(value));
            _rest.remove_prefix(size_t(size));
            return __builtin_bswap64(value) >> (64 - 8 * size);
        }
        for (const char byte : Take(size_t(size)))
            value = value << 8 | uint8_t(byte);
        return value;
    }
    std::string_view Take(size_t size)
    {
        Need(size);
        const std::string_view taken = _rest.substr(0, size);
        _rest.remove_prefix(size);
        return taken;
    }
    Mark Integer()
    {
        const uint8_t mark = Peek();
        if (mark >= 0x80)
            return LongInteger();
        _rest.remove_prefix(1);
        return {mark, false};
    }
    Mark LongInteger();
    std::string_view LongText();
    size_t Head(int fixed, int mark16, size_t leastSize);

    std::string_view _rest;
};

} // namespace Shared
