#pragma once
#include "core/App.hpp"
#include "engine/Template.hpp"

namespace App
{

// What a coat brings along besides its model.
struct StyleSetting
{
    Ref<const Template> StyleFace; // stands beside the character in the order of turns
};

} // namespace App
