#pragma once
#include "engine/sound/SoundReader.hpp"

#include <string>

struct OggVorbis_File;

namespace Engine
{

// Decodes one sound of an Ogg Vorbis file as it is read. Such files can be joined end to end; the result holds as many
// sounds.
class VorbisReader final : public SoundReader
{
public:
    // Null when the file is missing, damaged or has no such sound, or when that has not one or two channels at the
    // mixer's rate.
    static std::unique_ptr<VorbisReader> Open(const std::string& path, size_t sound = 0);

    static std::vector<size_t> Lengths(const std::string& path); // in frames, of all its sounds; 0 for one as above

    size_t Read(std::span<float> samples) override;
    void Seek(size_t frame) override;

private:
    using File = std::unique_ptr<OggVorbis_File, void (*)(OggVorbis_File*)>;
    static File OpenFile(const std::string& path);
    VorbisReader(File file, int sound, size_t start, size_t frames, int channels)
        : _file(std::move(file)),
          _sound(sound),
          _start(start),
          _frames(frames),
          _channels(channels)
    {
    }

    File _file;
    int _sound; // its number in the file
    size_t _start; // of this sound among all frames of the file
    size_t _frames;
    size_t _frame = 0;
    int _channels;
};

} // namespace Engine
