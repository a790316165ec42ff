#pragma once
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// A story of the coast as a row: what it is called, whose it is, what it brings the first time.
class WorldMapQuestSelectItem final : public QelComponent
{
public:
    void Initialize(const MstQuestRecord* quest);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _questTitleText, _questCategoryText;
    Handle<CharacterIcon> _styleIcon;
    Handle<SceneObject> _keyCharaIcon;
    std::vector<Handle<ItemModelIcon>> _itemModelIcons;
};

} // namespace App
