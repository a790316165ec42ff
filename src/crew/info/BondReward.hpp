#pragma once
#include "data/rules/chara/BondRewards.hpp"
#include "kit/icons/ItemModelIcon.hpp"

#include <vector>

namespace App
{

// What a character gives to those who know them well enough: crew/BondReward.json
class BondReward final : public QelComponent
{
public:
    void Initialize(const Shared::BondReward* reward); // none: hidden

private:
    enum ItemType
    {
        Lack, // not yet
        Clear, // can be had now
        Get // the player has it
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _infoRoot, _itemModel, _bondText)); }

    Handle<SceneObject> _root;
    std::vector<Handle<SceneObject>> _infoRoot; // one a type
    Handle<ItemModelIcon> _itemModel;
    Handle<Label> _bondText;
};

} // namespace App
