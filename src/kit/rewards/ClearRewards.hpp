#pragma once
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// What a quest gives the first time: kit/FirstClearReward.json
class FirstClearReward final : public QelComponent
{
public:
    void Initialize(const List<Ref<ItemModel>>& itemModels, bool achieveFirstClear, bool isWorldQuest);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _textFirstAchieve, _textAchieve; // the heading of a story's quest, of a world's
    std::vector<Handle<ItemModelIcon>> _itemModelIcons;
    Handle<Label> _emptyText;
};

// What all its stars together give: kit/AllAchieveReward.json
class AllAchieveReward final : public QelComponent
{
public:
    void Initialize(const List<Ref<ItemModel>>& itemModels, bool isAchieved); // an absent list hides it

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_itemModelIcons)); }

    std::vector<Handle<ItemModelIcon>> _itemModelIcons;
};

} // namespace App
