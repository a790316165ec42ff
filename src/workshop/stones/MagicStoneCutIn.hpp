#pragma once
#include "dialogs/TaskComponent.hpp"
#include "kit/cells/MagicStoneListItem.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/Rows.hpp"
#include "workshop/stones/MagicStoneGenerateResourceList.hpp"

namespace App
{

// Base of what shows the stones that were made, until the player taps it away.
class MagicStoneCutIn : public TaskComponent
{
public:
    void Initialize(const List<Ref<ItemModel>>& items); // shows itself
    Routine WaitForFinish(); // it is hidden then
    void OnTapOk(); // once everything is there

protected:
    void Bind(SceneFields& fields) override;

private:
    virtual void ShowItems(const List<Ref<ItemModel>>& items) = 0;

    Handle<ClipPlayer> _animation; // "Default" and "Out"
    Handle<MagicStoneGenerateResourceList> _recourceList;
    bool _isFinish = false;
};

// Ground stones, each of which can be looked at.
class MagicStoneGenerateCutIn final : public MagicStoneCutIn
{
    void Bind(SceneFields& fields) override;
    void ShowItems(const List<Ref<ItemModel>>& items) override;
    void OnPressItem(MagicStoneListItem* cell);

    Handle<SceneObject> _grid;
    Ref<const Template> _cell;
    Rows<MagicStoneListItem> _cells;
};

// What came out of other stones, or what is given besides.
class MagicStoneRecycleRewardItem final : public QelComponent
{
public:
    void Initialize(const Ref<ItemModel>& item); // hidden without one

private:
    void Bind(SceneFields& fields) override;

    Handle<MagicStoneListItem> _magicStoneIcon;
    Handle<ItemModelIcon> _additionalItem;
    Handle<Label> _magicStoneName, _magicStoneEffect, _magicStoneValue;
};

class MagicStoneRecycleCutIn final : public MagicStoneCutIn
{
    void Bind(SceneFields& fields) override;
    void ShowItems(const List<Ref<ItemModel>>& items) override;

    Handle<MagicStoneRecycleRewardItem> _magicStoneIcon, _additionalItem;
};

// The first of that kind; none without one.
Ref<ItemModel> FindItem(const List<Ref<ItemModel>>& items, MstItemTypeEnum type);

} // namespace App
