#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Engine
{

struct Bitmap
{
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels; // red, green, blue, alpha; the upper row first
};

std::optional<Bitmap> DecodePng(std::string_view bytes);
std::string EncodePng(const Bitmap& bitmap);
std::string EncodeJpeg(const Bitmap& bitmap, int quality); // without its alpha

} // namespace Engine
