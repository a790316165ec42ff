/*
 * Puts a scrambler between a ByteStream's user and the stream below it. Length, position and
 * seeking go straight to the base, so a byte has the same offset in both forms, and reading can
 * start anywhere in the file.
 */
#pragma once
#include "core/App.hpp"
#include "engine/assets/ByteStream.hpp"
#include "net/protocol/AppScrambler.hpp"

namespace App
{

// Reads a scrambled file as if it were a plain one.
class ScrambleStream final : public ByteStream
{
public:
    ScrambleStream(std::unique_ptr<ByteStream> base, const AppScrambler& scrambler)
        : _base(std::move(base)),
          _scrambler(scrambler)
    {
    }

    int64_t Length() const override { return _base->Length(); }
    int64_t Position() const override { return _base->Position(); }
    bool Seek(int64_t position) override { return _base->Seek(position); }
    size_t Read(char* buffer, size_t count) override;
    size_t Write(const char* buffer, size_t count) override;

private:
    const std::unique_ptr<ByteStream> _base;
    const AppScrambler _scrambler;
};

} // namespace App
