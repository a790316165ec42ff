#include "engine/sound/VorbisReader.hpp"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace Engine
{

std::unique_ptr<VorbisReader> VorbisReader::Open(const std::string& path, size_t sound)
{
    auto opened = std::make_unique<OggVorbis_File>();
    if (ov_fopen(path.c_str(), opened.get()) != 0)
        return nullptr;
    File file(opened.release(),
        [](OggVorbis_File* each)
        {
            ov_clear(each);
            delete each;
        });

    if (sound >= static_cast<size_t>(ov_streams(file.get())))
        return nullptr;
    const int link = static_cast<int>(sound);
    const vorbis_info* info = ov_info(file.get(), link);
    if (!info || info->rate != long{SoundWave::Rate} || info->channels < 1 || info->channels > 2)
        return nullptr;
    size_t start = 0;
    for (int i = 0; i < link; ++i)
        start += static_cast<size_t>(ov_pcm_total(file.get(), i));
    if (ov_pcm_seek(file.get(), static_cast<ogg_int64_t>(start)) != 0)
        return nullptr;
    const auto frames = static_cast<size_t>(ov_pcm_total(file.get(), link));
    return std::unique_ptr<VorbisReader>(new VorbisReader(std::move(file), start, frames, info->channels));
}

size_t VorbisReader::Read(std::span<float> samples)
{
    const size_t wanted = std::min(samples.size() / 2, _frames - _frame);
    size_t done = 0;
    while (done < wanted)
    {
        float** channels = nullptr;
        const long frames = ov_read_float(_file.get(), &channels, static_cast<int>(wanted - done), nullptr);
        if (frames <= 0)
            break; // damaged: it ends here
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
