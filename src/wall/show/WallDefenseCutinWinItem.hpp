#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/wall_defense_names.hpp"

namespace App
{

// Somebody who took part in a victory, and how much: wall/CutinWinItem.json
class WallDefenseCutinWinItem final : public QelComponent
{
public:
    void Initialize(const WalldefenseDamageInfo& damageInfo);

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _imageChara;
    Handle<Label> _textName, _textChain;
    Handle<SceneObject> _nullFriend, _nullYou;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
