#include "movies/MovieWriter.hpp"

#include <theora/theoraenc.h>

#include <algorithm>
#include <cstring>
#include <iterator>
#include <stdexcept>
#include <vector>

namespace Movies
{

namespace
{

struct Page
{
    double End; // the second up to which it reaches
    std::string Bytes;
};

void Append(std::vector<Page>& pages, const ogg_page& page, double end)
{
    std::string bytes(reinterpret_cast<char*>(page.header), size_t(page.header_len));
    bytes.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
    pages.push_back({end, std::move(bytes)});
}

std::vector<Page> ReadSound(const std::string& file)
{
    constexpr double Rate = 48000;
    ogg_sync_state sync;
    ogg_sync_init(&sync);
    std::memcpy(ogg_sync_buffer(&sync, long(file.size())), file.data(), file.size());
    ogg_sync_wrote(&sync, long(file.size()));
    std::vector<Page> pages;
    for (ogg_page page; ogg_sync_pageout(&sync, &page) == 1;)
    {
        if (!pages.empty() && ogg_page_bos(&page))
            break; // another sound begins
        Append(pages, page, double(ogg_page_granulepos(&page)) / Rate);
    }
    ogg_sync_clear(&sync);
    return pages;
}

} // namespace

struct MovieWriter::Encoder
{
    ogg_stream_state Stream{};
    th_enc_ctx* Context = nullptr;
    std::vector<Page> Pages, Sound;
    int Width, Height;
    std::vector<uint8_t> Planes[3];

    explicit Encoder(const Setting& setting);
    ~Encoder()
    {
        th_encode_free(Context);
        ogg_stream_clear(&Stream);
    }
    void WriteHeaders();
    void TakePages(bool isAll);
    void Fill(const Engine::Bitmap& picture);
};

MovieWriter::Encoder::Encoder(const Setting& setting)
    : Sound(ReadSound(setting.Sound)),
      Width(setting.Width),
      Height(setting.Height)
{
    th_info info;
    th_info_init(&info);
    info.frame_width = info.pic_width = uint32_t(Width);
    info.frame_height = info.pic_height = uint32_t(Height);
    info.fps_numerator = uint32_t(setting.FramesPerSecond);
    info.fps_denominator = 1;
    info.pixel_fmt = TH_PF_420;
    info.quality = setting.Quality;
    info.keyframe_granule_shift = 6;
    Context = th_encode_alloc(&info);
    th_info_clear(&info);
    if (!Context)
        throw std::runtime_error("Theora can't pack pictures of that size");
    ogg_stream_init(&Stream, 0x4D6F7669);
    WriteHeaders();
    const size_t size = size_t(Width) * size_t(Height);
    for (size_t i = 0; i < 3; ++i)
        Planes[i].resize(i == 0 ? size : size / 4);
}

void MovieWriter::Encoder::WriteHeaders()
{
    th_comment comment;
    th_comment_init(&comment);
    ogg_packet packet;
    while (th_encode_flushheader(Context, &comment, &packet) > 0)
    {
        ogg_stream_packetin(&Stream, &packet);
        if (Pages.empty())
            TakePages(true); // the first one stands alone
    }
    th_comment_clear(&comment);
    TakePages(true);
}

void MovieWriter::Encoder::TakePages(bool isAll)
{
    ogg_page page;
    while (isAll ? ogg_stream_flush(&Stream, &page) : ogg_stream_pageout(&Stream, &page))
        Append(Pages, page, th_granule_time(Context, ogg_page_granulepos(&page)));
}

void MovieWriter::Encoder::Fill(const Engine::Bitmap& picture)
{
    if (picture.Width != Width || picture.Height != Height)
        throw std::runtime_error("a picture of another size");
    const size_t width = size_t(Width), height = size_t(Height);
    for (size_t y = 0; y < height; y += 2)
        for (size_t x = 0; x < width; x += 2)
        {
            int sums[3] = {}; // of four pixels, which share their colours
            for (size_t i = 0; i < 4; ++i)
            {
                const size_t at = (y + i / 2) * width + x + i % 2;
                const uint8_t* pixel = &picture.Pixels[at * 4];
                Planes[0][at] = uint8_t(((66 * pixel[0] + 129 * pixel[1] + 25 * pixel[2] + 128) >> 8) + 16);
                for (size_t k = 0; k < 3; ++k)
                    sums[k] += pixel[k];
            }
            const size_t at = y / 2 * (width / 2) + x / 2;
            Planes[1][at] = uint8_t(((-38 * sums[0] - 74 * sums[1] + 112 * sums[2] + 512) >> 10) + 128);
            Planes[2][at] = uint8_t(((112 * sums[0] - 94 * sums[1] - 18 * sums[2] + 512) >> 10) + 128);
        }
}

MovieWriter::MovieWriter(const Setting& setting) : _encoder(std::make_unique<Encoder>(setting)) {}
MovieWriter::~MovieWriter() = default;

void MovieWriter::Add(const Engine::Bitmap& picture)
{
    _encoder->Fill(picture);
    th_ycbcr_buffer planes;
    for (size_t i = 0; i < 3; ++i)
    {
        const int part = i == 0 ? 1 : 2, width = picture.Width / part;
        planes[i] = {width, picture.Height / part, width, _encoder->Planes[i].data()};
    }
    th_encode_ycbcr_in(_encoder->Context, planes);
    ogg_packet packet;
    while (th_encode_packetout(_encoder->Context, false, &packet) > 0)
        ogg_stream_packetin(&_encoder->Stream, &packet);
    _encoder->TakePages(false);
}

std::string MovieWriter::Finish()
{
    _encoder->TakePages(true);
    std::vector<Page>&pictures = _encoder->Pages, &sound = _encoder->Sound;
    std::string file; // the first pages tell what there is, the others go by their time
    for (std::vector<Page>* pages : {&pictures, &sound})
        if (!pages->empty())
        {
            file += pages->front().Bytes;
            pages->erase(pages->begin());
        }
    std::vector<Page> all;
    std::merge(pictures.begin(), pictures.end(), sound.begin(), sound.end(), std::back_inserter(all),
        [](const Page& a, const Page& b) { return a.End < b.End; });
    for (const Page& page : all)
        file += page.Bytes;
    return file;
}

} // namespace Movies
