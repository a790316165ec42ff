#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Somebody has beaten an Apostle: their face flies up to the gauge, and is gone: wall/GaugeUp.json
class WallDefenseWaveInfoGaugeUpEff final : public QelComponent
{
public:
    void Play(int64_t styleId) { Run(PlayOnce(styleId)); } // below 1: nobody knows who it was

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation, _face, _unknown)); }
    Routine PlayOnce(int64_t styleId);

    Handle<ClipPlayer> _animation; // "Default"
    Handle<Image> _face;
    Handle<SceneObject> _unknown;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
