#pragma once
#include "engine/draw/Pictures.hpp"

namespace Engine
{

// A picture without a name, out of pixels that came up while the game runs; none without any.
std::shared_ptr<const Picture> MakePicture(Bitmap bitmap);

} // namespace Engine
