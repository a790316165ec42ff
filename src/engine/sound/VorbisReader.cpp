#include "engine/sound/VorbisReader.hpp"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace Engine
{

namespace
{

bool CanPlay(OggVorbis_File* file, int sound)
{
    const vorbis_info* info = ov_info(file, sound);
    return info && info->rate == long{SoundWave::Rate} && info->channels >= 1 && info->channels <= 2;
}

size_t LengthOf(OggVorbis_File* file, int sound)
{
    return static_cast<size_t>(std::max<ogg_int64_t>(ov_pcm_total(file, sound), 0));
}

} // namespace

VorbisReader::File VorbisReader::OpenFile(const std::string& path)
{
    const auto close = [](OggVorbis_File* file)
    {
        ov_clear(file);
        delete file;
    };
    auto opened = std::make_unique<OggVorbis_File>();
    return {ov_fopen(path.c_str(), opened.get()) == 0 ? opened.release() : nullptr, close};
}

std::vector<size_t> VorbisReader::Lengths(const std::string& path)
{
    std::vector<size_t> lengths;
    if (const File file = OpenFile(path))
        for (int sound = 0; sound < ov_streams(file.get()); ++sound)
            lengths.push_back(CanPlay(file.get(), sound) ? LengthOf(file.get(), sound) : 0);
    return lengths;
}

std::unique_ptr<VorbisReader> VorbisReader::Open(const std::string& path, size_t sound)
{
    File file = OpenFile(path);
    const int wanted = static_cast<int>(sound);
    if (!file || wanted >= ov_streams(file.get()) || !CanPlay(file.get(), wanted))
        return nullptr;
    size_t start = 0;
    for (int before = 0; before < wanted; ++before)
        start += LengthOf(file.get(), before);
    const int channels = ov_info(file.get(), wanted)->channels;
    const size_t frames = LengthOf(file.get(), wanted);
    std::unique_ptr<VorbisReader> reader(new VorbisReader(std::move(file), wanted, start, frames, channels));
    reader->Seek(0);
    return reader;
}

size_t VorbisReader::Read(std::span<float> samples)
{
    const size_t wanted = std::min(samples.size() / 2, _frames - _frame);
    size_t done = 0;
    while (done < wanted)
    {
        float** channels = nullptr;
        int sound = _sound;
        const long frames = ov_read_float(_file.get(), &channels, static_cast<int>(wanted - done), &sound);
        if (frames <= 0 || sound != _sound)
            break; // damaged: it ends here, or sooner than it says
        for (long i = 0; i < frames; ++i, ++done)
        {
            samples[done * 2] = channels[0][i];
            samples[done * 2 + 1] = channels[_channels - 1][i];
        }
    }
    _frame += done;
    return done;
}

void VorbisReader::Seek(size_t frame)
{
    _frame = std::min(frame, _frames);
    if (ov_pcm_seek(_file.get(), static_cast<ogg_int64_t>(_start + _frame)) != 0)
        _frame = _frames;
}

} // namespace Engine
