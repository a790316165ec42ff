#pragma once
#include "assets/AssetManager.hpp"

// From now on there are no assets, so widgets stand there without their pictures.
inline void StartWithoutPictures()
{
    (new Engine::SceneObject("Assets"))->Add<App::AssetManager>()->LoadSelectors.clear();
}
