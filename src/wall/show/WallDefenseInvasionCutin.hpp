#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "wall/show/WallDefenseCutin.hpp"

namespace App
{

// One of the storm's greatest foes has come: wall/InvasionCutin.json
class WallDefenseInvasionCutin final : public WallDefenseCutin
{
public:
    void Initialize(int64_t enemyId);

private:
    void Bind(SceneFields& fields) override;
    Routine Play() override;

    Handle<Image> _imageChara;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
