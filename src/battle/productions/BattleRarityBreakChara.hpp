#pragma once
#include "art/living/DisplayOffsetLoader.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"

namespace App
{

// Whose coat a fight is about, if it is about one. Else it stays as the scene has it.
class BattleRarityBreakChara final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    Routine Show(int64_t styleId);

    std::vector<Handle<Image>> _imageCharas; // all show the same
    Handle<SceneObject> _rootChara; // moved so that the picture looks right
    SpriteManager::LoadInfo _loadInfo;
    DisplayOffsetLoader _offsets;
};

} // namespace App
