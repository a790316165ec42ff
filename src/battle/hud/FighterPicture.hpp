#pragma once
#include "art/sprites/SpriteManager.hpp"

namespace App
{

class EntityStatus;

// The face of whoever fights, as soon as it is there. What has none leaves the image as it is.
void SetFace(Image* image, const EntityStatus* fighter, SpriteManager::LoadInfo& loadInfo);

} // namespace App
