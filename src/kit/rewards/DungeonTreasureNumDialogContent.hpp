#pragma once
#include "dialogs/Dialog.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/icons/TreasureIcon.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// One kind of thing that the crew holds: a chest stands for Salvage.
class TreasureNumListItem final : public QelComponent
{
public:
    void Show(const DungeonRewardInfo::TreasureNumInfo& info);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_treasureIcon, _itemIcon, _num)); }

    Handle<TreasureIcon> _treasureIcon;
    Handle<ItemModelIcon> _itemIcon;
    Handle<Label> _num;
};

class TreasureNumList final : public QelComponent
{
public:
    using Infos = List<DungeonRewardInfo::TreasureNumInfo>;

    void Setup(const Infos& infos);
    // Salvage in equal chests, and equal things, count together. Salvage comes last.
    static Infos Group(const Infos& infos, const MasterdataAccessor& master = MasterdataAccessor::Instance());

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_grid, _noItem)); }
    void ShowItem(int index, SceneObject* cell) const;

    Handle<QelUIEndlessGrid> _grid;
    Handle<Label> _noItem;
    Infos _infos;
};

// What a run holds so far; also what is lost when the crew turns back.
class DungeonTreasureNumDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class DungeonType // which kind of run
    {
        None, // a fight outside
        Normal,
        Escape,
        Rescue
    };

    static Ref<Dialog::Setting> MakeInfoDialog(const RetreatInfo& held);
    static std::string GetRetreatTitle(); // in red
    static Ref<Dialog::Setting> MakeRetreatDialog(const RetreatInfo& held, DungeonType type); // Yes turns back

    void Initialize(const RetreatInfo& held, DungeonType type, bool isRetreat);

private:
    void Bind(SceneFields& fields) override;

    Handle<TreasureNumList> _treasureNumList;
    Handle<Label> _textGoldNum, _textSpiritMaterialNum, _textBondNum, _textFoodNum, _textEventItemNum, _textCaution;
    Handle<SceneObject> _objCaution, _objSpirit, _objBond, _objFood, _objEventItem;
    Handle<CommonItemIcon> _eventItemIcon;
};

} // namespace App
