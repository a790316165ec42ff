#include "engine/sound/VorbisFile.hpp"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <memory>

namespace Engine::VorbisFile
{

std::optional<SoundWave> Read(const std::string& path)
{
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0)
        return std::nullopt;
    const std::unique_ptr<OggVorbis_File, int (*)(OggVorbis_File*)> closing(&file, ov_clear);

    SoundWave wave;
    for (;;)
    {
        float** channels = nullptr;
        const long frames = ov_read_float(&file, &channels, 4096, nullptr);
        if (frames == 0)
            return wave;
        const vorbis_info* info = ov_info(&file, -1); // may change within a file
        if (frames < 0 || !info || info->rate != long{SoundWave::Rate} || info->channels < 1 || info->channels > 2)
            return std::nullopt;
        for (long i = 0; i < frames; ++i)
        {
            wave.Samples.push_back(channels[0][i]);
            wave.Samples.push_back(channels[info->channels - 1][i]);
        }
    }
}

} // namespace Engine::VorbisFile
