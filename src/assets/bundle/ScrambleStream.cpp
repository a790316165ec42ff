/*
 * Passes blocks between a caller and the base stream, unscrambling after a read and scrambling
 * before a write.
 */
#include "assets/bundle/ScrambleStream.hpp"

namespace App
{

size_t ScrambleStream::Read(char* buffer, size_t count)
{
    // Taken before the read, which moves the base stream past the block.
    const int64_t position = Position();
    count = _base->Read(buffer, count);
    _scrambler.Deobfuscate(buffer, count, position, Length());
    return count;
}

size_t ScrambleStream::Write(const char* buffer, size_t count)
{
    std::string block(buffer, count);
    _scrambler.Obfuscate(block.data(), count, Position(), Length());
    return _base->Write(block.data(), count);
}

} // namespace App
