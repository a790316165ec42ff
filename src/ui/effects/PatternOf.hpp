#pragma once
#include "core/App.hpp"
#include "engine/draw/PaintLook.hpp"
#include "engine/draw/Pictures.hpp"

namespace App
{

// Plain white for an empty name.
inline PaintLook::Pattern PatternOf(const std::string& picture, Vector2 scale = {1, 1}, Vector2 offset = {})
{
    const auto found = picture.empty() ? nullptr : Pictures::Get(picture);
    return {found ? found->Pixels : Spot(), scale, offset};
}

} // namespace App
