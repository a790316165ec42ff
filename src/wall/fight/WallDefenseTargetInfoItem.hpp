#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "wall/fight/WallDefenseHpGauge.hpp"
#include "wall/fight/WallDefenseMvpPlayer.hpp"

namespace App
{

// The foe that the player has in mind: its picture, and what is known of it.
class WallDefenseTargetInfoItem final : public QelComponent
{
public:
    void Initialize(const WallDefenseTargetData& target);
    void UpdateHpGauge(const WallDefenseTargetData& target) { _hpGauge->Initialize(target, true); }

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _enemyImage;
    std::vector<Handle<SceneObject>> _lights; // behind common foes, behind a Majin, behind an Apostle
    Handle<Label> _textName, _textType;
    Handle<WallDefenseHpGauge> _hpGauge;
    Handle<WallDefenseMvpPlayer> _mvpPlayer;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
