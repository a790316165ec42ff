#pragma once
#include "dialogs/DialogContent.hpp"
#include "kit/cells/MagicStoneListItem.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/items/ItemList.hpp"
#include "kit/marks/CombineText.hpp"
#include "workshop/stones/StoneOdds.hpp"

namespace App
{

// How often a stone of that rarity comes out, and what comes with it.
class MagicStoneRecycleItemCheckResultItem final : public QelComponent
{
public:
    void Initialize(const RarityChance& chance, const MstMagicStoneRecycleRecipeRecord* recipe);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_rateText, _resultMagicStone, _magicStoneMaterialIcon));
    }

    Handle<CombineText> _rateText;
    Handle<MagicStoneListItem> _resultMagicStone;
    Handle<ItemModelIcon> _magicStoneMaterialIcon;
};

// Whether stones are melted down: what it costs, and what may come of it.
class MagicStoneRecycleItemCheckDialogContent final : public DialogContent
{
public:
    using Recipe = Ref<const MstMagicStoneRecycleRecipeRecord>;

    static Ref<Dialog::Setting> MakeQuestion(const Recipe& recipe);
    void Initialize(const Recipe& recipe);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine ShowOdds();

    std::vector<Handle<MagicStoneRecycleItemCheckResultItem>> _magicStoneCheckResultItems;
    Handle<Label> _titleRecipe;
    Handle<ItemList> _materialItem;
    Handle<AppButton> _lotteryInfoButton;
    Recipe _recipe;
};

} // namespace App
