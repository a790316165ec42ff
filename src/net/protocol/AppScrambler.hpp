#pragma once
#include <cstdint>
#include <string_view>

namespace Shared
{

// Keeps the beginning of a bundle's file from being read as what it is. Doing it twice undoes it. The pattern is a
// setting of the build, shared with the content tools. Any thread.
class AppScrambler
{
public:
    explicit constexpr AppScrambler(std::string_view pattern) : _pattern(pattern) {}

    // A block that stands at `streamPos` in a file of `length` bytes.
    void Obfuscate(char* data, size_t count, int64_t streamPos, int64_t length) const;
    void Deobfuscate(char* data, size_t count, int64_t streamPos, int64_t length) const
    {
        Obfuscate(data, count, streamPos, length);
    }

private:
    static constexpr int64_t ScrambleSize = 256;
    std::string_view _pattern;
};

extern const AppScrambler BundleScrambler;

} // namespace Shared
