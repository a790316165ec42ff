#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "kit/marks/DungeonHpGauge.hpp"

namespace App
{

class EntityStatus;

// Who a fighter is, and how they are.
class CharacterBasicInfo final : public QelComponent
{
public:
    void Initialize(const EntityStatus& fighter);

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _imageChara;
    Handle<Label> _textTitle, _textLevel, _textName, _textHpMax; // the title is the species
    Handle<DungeonHpGauge> _hpGauge;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
