#include "sounds/VorbisWriter.hpp"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

namespace Sounds
{

namespace
{

class Encoder
{
public:
    Encoder(float quality, int serial)
    {
        vorbis_info_init(&_info);
        if (vorbis_encode_init_vbr(&_info, 2, long{Engine::SoundWave::Rate}, quality) != 0)
            throw std::runtime_error("the Vorbis encoder refuses its settings");
        vorbis_comment_init(&_comment);
        vorbis_analysis_init(&_state, &_info);
        vorbis_block_init(&_state, &_block);
        ogg_stream_init(&_stream, serial);
        WriteHeaders();
    }
    Encoder(const Encoder&) = delete;
    ~Encoder()
    {
        ogg_stream_clear(&_stream);
        vorbis_block_clear(&_block);
        vorbis_dsp_clear(&_state);
        vorbis_comment_clear(&_comment);
        vorbis_info_clear(&_info);
    }

    void Add(const float* samples, int frames) // none at the end
    {
        float** channels = vorbis_analysis_buffer(&_state, std::max(frames, 1));
        for (int i = 0; i < frames; ++i)
        {
            channels[0][i] = samples[i * 2];
            channels[1][i] = samples[i * 2 + 1];
        }
        vorbis_analysis_wrote(&_state, frames);
        while (vorbis_analysis_blockout(&_state, &_block) == 1)
        {
            vorbis_analysis(&_block, nullptr);
            vorbis_bitrate_addblock(&_block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&_state, &packet) != 0)
                ogg_stream_packetin(&_stream, &packet);
            WritePages(&ogg_stream_pageout);
        }
    }

    std::string Finish()
    {
        Add(nullptr, 0);
        WritePages(&ogg_stream_flush);
        return std::move(_bytes);
    }

private:
    void WriteHeaders()
    {
        ogg_packet packets[3];
        vorbis_analysis_headerout(&_state, &_comment, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& packet : packets)
            ogg_stream_packetin(&_stream, &packet);
        WritePages(&ogg_stream_flush); // sound begins on a page of its own
    }
    void WritePages(int (*next)(ogg_stream_state*, ogg_page*))
    {
        ogg_page page;
        while (next(&_stream, &page) != 0)
        {
            _bytes.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
            _bytes.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
        }
    }

    vorbis_info _info;
    vorbis_comment _comment;
    vorbis_dsp_state _state;
    vorbis_block _block;
    ogg_stream_state _stream;
    std::string _bytes;
};

} // namespace

std::string EncodeVorbis(const Engine::SoundWave& wave, float quality, int serial)
{
    Encoder encoder(quality, serial);
    constexpr size_t piece = 4096;
    for (size_t frame = 0; frame < wave.Frames(); frame += piece)
        encoder.Add(&wave.Samples[frame * 2], static_cast<int>(std::min(piece, wave.Frames() - frame)));
    return encoder.Finish();
}

} // namespace Sounds
