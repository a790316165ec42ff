#pragma once
#include "engine/draw/Png.hpp"

#include <memory>
#include <string>

namespace Movies
{

// Packs pictures as Ogg Theora, with an Ogg Vorbis file between them as their sound.
class MovieWriter
{
public:
    struct Setting
    {
        int Width = 0, Height = 0; // multiples of 16
        int FramesPerSecond = 30;
        int Quality = 30; // 0 to 63
        std::string Sound; // the file's bytes, or silent
    };

    explicit MovieWriter(const Setting& setting); // throws when nothing can be packed that way
    ~MovieWriter();

    void Add(const Engine::Bitmap& picture);
    std::string Finish(); // the whole file

private:
    struct Encoder;
    std::unique_ptr<Encoder> _encoder;
};

} // namespace Movies
