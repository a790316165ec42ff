#pragma once
#include "core/App.hpp"
#include "engine/camera/Camera.hpp"

namespace App::DramaBackdrop
{

// A blurred picture of what the camera sees, or of the screen behind any loading. None when nothing is drawn at all.
std::shared_ptr<const Picture> Take(Camera* camera);

} // namespace App::DramaBackdrop
