/*
 * XORs a file's first 256 bytes with a pattern whose starting point depends on the file's length.
 */
#include "net/protocol/AppScrambler.hpp"

#include <algorithm>

namespace Shared
{

constinit const AppScrambler BundleScrambler{HOVRA_BUNDLE_PATTERN};

void AppScrambler::Obfuscate(char* data, size_t count, int64_t streamPos, int64_t length) const
{
    // At streamPos 250 at most 6 bytes change; from 256 on, none.
    const int64_t end = std::min(int64_t(count), ScrambleSize - streamPos);
    for (int64_t i = 0; i < end; ++i)
        data[i] ^= _pattern[size_t(streamPos + length + i) % _pattern.size()];
}

} // namespace Shared
