#pragma once
#include "engine/Maths.hpp"

namespace Engine
{

// Draws the effects of the Volumes over what a camera has drawn: the radial blur, the wave noise, the tilt shift, the
// lens and the grading.
namespace PostPasses
{

void Draw(Vector2 pixels, uint32_t layers); // onto the present target, which is that large
void Forget(); // what was made for drawing

} // namespace PostPasses
} // namespace Engine
