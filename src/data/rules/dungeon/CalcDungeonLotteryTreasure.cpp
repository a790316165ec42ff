/*
 * Fills the chests of a dungeon run and picks which of them the run keeps. TreasureLottery checks
 * the chest rows, lets FillChest complete one chest after another in table order, and only then
 * sorts and cuts the list. FillChest takes the content from a fixed row or from a weighted draw,
 * and afterwards settles the weapon grade, the model and the tag on the same item. The draws come
 * from the shared random source, so the order of chests and of the steps within a chest affects
 * the results.
 */
#include "data/rules/dungeon/CalcDungeonLotteryTreasure.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/dungeon/CalcDungeonWeapon.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/user/ItemSubParams.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared::CalcDungeonLotteryTreasure
{

namespace
{

// A reward id without a row is an error here, whereas an enemy's drop may come out as nothing.
Ref<ItemModel> ItemOf(int64_t rewardId, const MasterdataAccessor& master)
{
    return CreateItemModel(GetRequired(master.Get<MstRewardRecord>(), rewardId));
}

// One draw for the content, and one for the chest's extra effect where there are any.
void LotteryRandomTreasure(const DungeonLotterySetting& setting, int64_t randomId, TreasureData& treasure)
{
    const MasterdataAccessor& master = setting.Master;
    // The chest gives only a category. Together with the dungeon's TreasureLotSetId it selects the
    // lottery, so the same chest can hold different things in different dungeons.
    const int64_t categoryId = GetRequired(master.Get<MstTreasureRandomRecord>(), randomId)->CategoryId;
    const MstDungeonTreasureLotterySetRecord* set = nullptr;
    const auto sets = master.Get<MstDungeonTreasureLotterySetRecord>().Each(setting.Dungeon.TreasureLotSetId);
    // The first row of the category wins; later ones are passed over.
    for (const auto& row : sets)
        if (!set && row.CategoryId == categoryId)
            set = &row;
    if (!set)
        throw RuleError("no treasure lottery for category " + std::to_string(categoryId));

    const auto contents = LotsOf(master.Get<MstDungeonTreasureLotteryItemRecord>().Each(set->LotItemId),
        &MstDungeonTreasureLotteryItemRecord::RewardId);
    treasure.TreasureItemModel = ItemOf(LotteryUtil::WeightLottery(contents, setting.Rand).Id, master);
    // Without an append lottery the second draw is not made, and AppendId keeps its initial value.
    if (set->LotAppendId < 1)
        return;
    const auto appends = LotsOf(master.Get<MstDungeonTreasureLotteryAppendRecord>().Each(set->LotAppendId),
        &MstDungeonTreasureLotteryAppendRecord::AppendId);
    treasure.AppendId = LotteryUtil::WeightLottery(appends, setting.Rand).Id;
}

// A fixed chest gives the weapon its default grade and draws nothing. In a random chest the grade
// is drawn and the weapon is marked as a lottery result, with the key character that LotGrade
// returns.
void SetGrade(const DungeonLotterySetting& setting, bool isFix, ItemModel& weapon)
{
    if (isFix)
    {
        SetWeaponGrade(weapon, GetRequired(setting.Master.Get<MstWeaponRecord>(), weapon.ItemId)->DefaultGradeId);
        return;
    }
    const auto [grade, charaId] = CalcDungeonWeapon::LotGrade(setting);
    SetLottery(weapon, true);
    SetKeyCharaBonusCharaId(weapon, charaId);
    SetWeaponGrade(weapon, grade);
}

int64_t ModelId(const MasterdataAccessor& master, const MstTreasureRecord& treasure, const ItemModel& item)
{
    const auto ofType = [&master](MstTreasureModelTypeEnum type)
    {
        const auto model = FindBy(master.Get<MstTreasureModelRecord>(), &MstTreasureModelRecord::ModelType, type);
        return model ? model->Id : throw RuleError("no treasure model of type " + std::to_string(int(type)));
    };
    // The order of the checks sets their rank. ViewModelInItem shows the item's own model whatever
    // the other flags say. After that, a chest that doesn't relocate looks like Fix01, and one
    // that does shows its item unless it is cursed.
    if (treasure.ViewModelInItem >= 1)
        return GetTreasureModelIdFromItemModel(master, &item);
    if (treasure.RelocationFlag <= 0)
        return ofType(MstTreasureModelTypeEnum::Fix01);
    if (treasure.CursedFlag <= 0)
        return GetTreasureModelIdFromItemModel(master, &item);
    return ofType(MstTreasureModelTypeEnum::Cursed01);
}

Ref<TreasureData> FillChest(const DungeonLotterySetting& setting, const MstDungeonTreasureRecord& chest)
{
    const MasterdataAccessor& master = setting.Master;
    const auto row = master.Get<MstTreasureRecord>().Get(chest.TreasureId);
    if (!row)
        throw RuleError("No treasure data ");
    const bool isFix = row->LotType == MstTreasureLotteryTypeEnum::Fix;
    const auto treasure = MakeRef<TreasureData>(TreasureData{
        .SymbolNo = chest.SymbolNo, .TreasureId = chest.TreasureId, .IsRelocation = row->RelocationFlag > 0});
    if (isFix)
        treasure->TreasureItemModel =
            ItemOf(GetRequired(master.Get<MstTreasureFixRecord>(), row->FixId)->RewardId, master);
    else
        LotteryRandomTreasure(setting, row->RandomId, *treasure);
    if (!treasure->TreasureItemModel)
        throw RuleError("No treasure data2 ");

    // A reference into the chest's own item, so all the changes below end up in the returned data.
    ItemModel& item = *treasure->TreasureItemModel;
    if (item.ItemType == MstItemTypeEnum::Weapon)
        SetGrade(setting, isFix, item);
    treasure->ModelId = ModelId(master, *row, item);
    SetTreasureModelId(item, treasure->ModelId);
    if (item.ItemType == MstItemTypeEnum::EventItem)
        item.EventId = setting.EventId;
    item.Tag = EnumTagType::AddTreasure;
    return treasure;
}

// Each chest also counts itself, so a count other than 1 means that its SymbolNo is shared.
void CheckSymbols(const MasterRowSet<MstDungeonTreasureRecord>& chests)
{
    for (const auto& chest : chests)
        if (std::count_if(chests.begin(), chests.end(), [&](const auto& one) { return one.SymbolNo == chest.SymbolNo; })
            != 1)
            throw RuleError("duplicate symbolNo . symbolNo :" + std::to_string(chest.SymbolNo));
}

} // namespace

List<Ref<TreasureData>> TreasureLottery(const DungeonLotterySetting& setting)
{
    auto treasures = List<Ref<TreasureData>>::Empty();
    if (setting.Dungeon.TreasureId == 0)
        return treasures;
    const auto chests = setting.Master.Get<MstDungeonTreasureRecord>().Each(setting.Dungeon.TreasureId);
    // Runs before the first draw, so a bad set throws while the random source is still untouched.
    CheckSymbols(chests);
    for (const auto& chest : chests)
        treasures.push_back(FillChest(setting, chest));

    // False sorts before true, so chests that stay in place come first, then those that relocate,
    // each group by ascending TreasureId; the stable sort keeps table order among equals. The cut
    // below therefore removes relocating chests with high ids first. With MaxTreasure 2, a chest 7
    // that stays and relocating chests 2 and 5 leave 7 and 2.
    std::stable_sort(treasures.begin(), treasures.end(), [](const auto& a, const auto& b)
        { return std::pair(a->IsRelocation, a->TreasureId) < std::pair(b->IsRelocation, b->TreasureId); });
    // A negative MaxTreasure counts as 0 and keeps no chest; the conversion to size_t would
    // otherwise make it huge.
    const size_t kept = size_t(std::max(setting.Dungeon.MaxTreasure, 0));
    if (kept < treasures.size())
        treasures.resize(kept);
    return treasures;
}

} // namespace Shared::CalcDungeonLotteryTreasure
