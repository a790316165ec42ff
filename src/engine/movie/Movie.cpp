#include "engine/movie/Movie.hpp"

#include "base/SafeFile.hpp"

#include <theora/theoradec.h>

#include <algorithm>
#include <cstring>
#include <map>

namespace Engine
{

namespace
{

constexpr uint32_t LargestSide = 4096;

ogg_packet ToOgg(const std::string& packet, size_t index)
{
    ogg_packet result{};
    result.packet = reinterpret_cast<unsigned char*>(const_cast<char*>(packet.data())); // which nobody writes to
    result.bytes = long(packet.size());
    result.b_o_s = index == 0;
    result.granulepos = -1;
    result.packetno = int64_t(index);
    return result;
}

struct Headers // of a Theora stream
{
    th_info Info;
    th_comment Comment;
    th_setup_info* Setup = nullptr;

    Headers()
    {
        th_info_init(&Info);
        th_comment_init(&Comment);
    }
    Headers(const Headers&) = delete;
    ~Headers()
    {
        th_setup_free(Setup);
        th_comment_clear(&Comment);
        th_info_clear(&Info);
    }
};

uint8_t ToByte(int value) { return uint8_t(std::clamp(value >> 8, 0, 255)); }

} // namespace

std::shared_ptr<Movie> Movie::Read(const std::string& path)
{
    for (Packets& packets : TakeApart(Shared::ReadWholeFile(path).value_or("")))
        if (const std::shared_ptr<Movie> movie(new Movie); movie->Open(std::move(packets)))
            return movie;
    return nullptr;
}

// The packets of each stream that the file interleaves.
std::vector<Movie::Packets> Movie::TakeApart(const std::string& file)
{
    ogg_sync_state pages;
    ogg_sync_init(&pages);
    if (char* buffer = ogg_sync_buffer(&pages, long(file.size())))
    {
        std::memcpy(buffer, file.data(), file.size());
        ogg_sync_wrote(&pages, long(file.size()));
    }
    std::map<int, std::pair<ogg_stream_state, Packets>> streams; // by serial number
    ogg_page page;
    while (const int result = ogg_sync_pageout(&pages, &page))
    {
        if (result < 0)
            continue; // damaged bytes were skipped
        const int serial = ogg_page_serialno(&page);
        const auto [stream, isNew] = streams.try_emplace(serial);
        auto& [state, packets] = stream->second;
        if (isNew)
            ogg_stream_init(&state, serial);
        ogg_stream_pagein(&state, &page);
        ogg_packet packet;
        while (const int found = ogg_stream_packetout(&state, &packet))
            if (found > 0)
                packets.emplace_back(reinterpret_cast<const char*>(packet.packet), size_t(packet.bytes));
    }
    ogg_sync_clear(&pages);

    std::vector<Packets> result;
    for (auto& [serial, stream] : streams)
    {
        result.push_back(std::move(stream.second));
        ogg_stream_clear(&stream.first);
    }
    return result;
}

bool Movie::Open(Packets packets)
{
    Headers headers;
    size_t first = 0;
    for (; first < packets.size(); ++first)
    {
        ogg_packet packet = ToOgg(packets[first], first);
        const int result = th_decode_headerin(&headers.Info, &headers.Comment, &headers.Setup, &packet);
        if (result < 0)
            return false;
        if (result == 0)
            break; // the first picture
    }
    const th_info& info = headers.Info;
    if (first == packets.size() || info.fps_numerator == 0 || info.fps_denominator == 0
        || std::max(info.frame_width, info.frame_height) > LargestSide)
        return false;
    _decoder.reset(th_decode_alloc(&info, headers.Setup), th_decode_free);
    _packets.assign(std::make_move_iterator(packets.begin() + long(first)), std::make_move_iterator(packets.end()));
    _width = int(info.pic_width);
    _height = int(info.pic_height);
    _left = int(info.pic_x);
    _top = int(info.pic_y);
    _frameSeconds = double(info.fps_denominator) / info.fps_numerator;
    return _decoder != nullptr;
}

bool Movie::Draw(double seconds, std::vector<uint8_t>& pixels)
{
    const size_t wanted = size_t(std::clamp(seconds / _frameSeconds, 0.0, double(_packets.size() - 1)));
    if (wanted == _drawn)
        return false;
    const auto isWhole = [this](size_t index) // needs none before it
    {
        ogg_packet packet = ToOgg(_packets[index], index);
        return th_packet_iskeyframe(&packet) == 1;
    };
    size_t next = wanted;
    while (next > 0 && next != _drawn + 1 && !isWhole(next))
        --next;
    for (; next <= wanted; ++next)
    {
        ogg_packet packet = ToOgg(_packets[next], next);
        th_decode_packetin(_decoder.get(), &packet, nullptr); // a damaged one leaves the picture before it
    }
    _drawn = wanted;
    Convert(pixels);
    return true;
}

void Movie::Convert(std::vector<uint8_t>& pixels) const
{
    th_ycbcr_buffer planes;
    th_decode_ycbcr_out(_decoder.get(), planes);
    const int halfX = planes[1].width < planes[0].width, halfY = planes[1].height < planes[0].height; // of the colours
    pixels.resize(size_t(_width) * size_t(_height) * 4);
    uint8_t* pixel = pixels.data();
    for (int y = _top; y < _top + _height; ++y)
    {
        const uint8_t* light = planes[0].data + y * planes[0].stride;
        const uint8_t* blues = planes[1].data + (y >> halfY) * planes[1].stride;
        const uint8_t* reds = planes[2].data + (y >> halfY) * planes[2].stride;
        for (int x = _left; x < _left + _width; ++x, pixel += 4)
        {
            const int grey = 298 * (light[x] - 16) + 128, blue = blues[x >> halfX] - 128, red = reds[x >> halfX] - 128;
            pixel[0] = ToByte(grey + 409 * red);
            pixel[1] = ToByte(grey - 100 * blue - 208 * red);
            pixel[2] = ToByte(grey + 516 * blue);
            pixel[3] = 255;
        }
    }
}

} // namespace Engine
