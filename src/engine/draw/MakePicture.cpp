#include "engine/draw/MakePicture.hpp"

#include "engine/draw/Texture.hpp"

namespace Engine
{

std::shared_ptr<const Picture> MakePicture(Bitmap bitmap)
{
    if (bitmap.Pixels.empty())
        return nullptr;
    const Vector2 size{float(bitmap.Width), float(bitmap.Height)};
    const auto picture = std::make_shared<Picture>();
    picture->Pixels = {
        std::make_shared<Texture>(bitmap.Width, bitmap.Height, std::move(bitmap.Pixels)), {0, 0, size.X, size.Y}};
    picture->Size = size;
    return picture;
}

} // namespace Engine
