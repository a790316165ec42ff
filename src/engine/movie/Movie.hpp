#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct th_dec_ctx;

namespace Engine
{

// The pictures of an Ogg Theora file, at even steps. They are held in memory as they were packed.
class Movie
{
public:
    static std::shared_ptr<Movie> Read(const std::string& path); // null when it is missing, damaged or empty

    int Width() const { return _width; }
    int Height() const { return _height; }
    double Seconds() const { return double(_packets.size()) * _frameSeconds; }

    // Writes the picture of that moment as red, green, blue, alpha; false, and nothing is written, when it is the one
    // that was written last.
    bool Draw(double seconds, std::vector<uint8_t>& pixels);

private:
    using Packets = std::vector<std::string>;

    Movie() = default;
    static std::vector<Packets> TakeApart(const std::string& file);
    bool Open(Packets packets);
    void Convert(std::vector<uint8_t>& pixels) const;

    Packets _packets; // one a picture
    std::shared_ptr<th_dec_ctx> _decoder;
    int _width = 0, _height = 0, _left = 0, _top = 0; // what is shown of the packed area
    double _frameSeconds = 0;
    size_t _drawn = size_t(-1);
};

} // namespace Engine
