#include "engine/draw/Png.hpp"

#include <memory>

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Weverything"
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STB_IMAGE_STATIC
#include <stb/stb_image.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace Engine
{

std::optional<Bitmap> DecodePng(std::string_view bytes)
{
    Bitmap bitmap;
    int channels = 0;
    const std::unique_ptr<uint8_t, void (*)(void*)> pixels(
        stbi_load_from_memory(reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()), &bitmap.Width,
            &bitmap.Height, &channels, 4),
        stbi_image_free);
    if (!pixels)
        return std::nullopt;
    bitmap.Pixels.assign(pixels.get(), pixels.get() + size_t(bitmap.Width) * size_t(bitmap.Height) * 4);
    return bitmap;
}

static void Append(void* to, void* data, int size)
{
    static_cast<std::string*>(to)->append(static_cast<const char*>(data), size_t(size));
}

std::string EncodePng(const Bitmap& bitmap)
{
    std::string bytes;
    stbi_write_png_to_func(&Append, &bytes, bitmap.Width, bitmap.Height, 4, bitmap.Pixels.data(), bitmap.Width * 4);
    return bytes;
}

std::string EncodeJpeg(const Bitmap& bitmap, int quality)
{
    std::string bytes;
    stbi_write_jpg_to_func(&Append, &bytes, bitmap.Width, bitmap.Height, 4, bitmap.Pixels.data(), quality);
    return bytes;
}

} // namespace Engine
