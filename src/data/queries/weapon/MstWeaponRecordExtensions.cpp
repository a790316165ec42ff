/*
 * Answers questions about weapons from the design data by following ids from row to row. One group
 * goes from a weapon to its info, category, models and grades. Another links limit break steps and
 * rarities to bonus rates, and bonus sets to the world layers that refer to them. The rest finds
 * album texts, categories and rarities. Nothing is kept between calls: each answer is read from
 * the tables or context passed in.
 */
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"

#include "core/util/StringDefine.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "records/Lookups.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

std::string GetDisplayName(const MasterTable<MstWeaponRecord>& table, int64_t weaponId)
{
    return FieldOf(table.Get(weaponId), &MstWeaponRecord::DisplayName);
}

Ref<const MstWeaponInfoRecord> GetInfo(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    // Despite its name, this lookup yields the row that the weapon's id points to, not the id; the
    // category, model and place bonus getters below work the same way.
    return GetInfoId(weapon, master);
}

Ref<const MstWeaponCategoryRecord> GetCategory(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    return GetCategoryId(weapon, master);
}

Ref<const MstWeaponModelRecord> GetWeaponModel(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    return GetRightModelId(weapon, master);
}

Ref<const MstWeaponModelRecord> GetSubWeaponModel(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    return GetLeftModelId(weapon, master);
}

Ref<const MstWeaponModelRecord> GetPrimaryWeaponModel(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    // Which hand is primary belongs to the category, so two weapons of one category have it on the
    // same side.
    const bool isLeft = FieldOf(GetCategory(weapon, master), &MstWeaponCategoryRecord::PrimaryLeftFlag) != 0;
    return isLeft ? GetSubWeaponModel(weapon, master) : GetWeaponModel(weapon, master);
}

int64_t GetMaxGradeId(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    // Starts at 0, which is also the answer for a null weapon or one whose bonus id has no rows.
    int64_t grade = 0;
    if (weapon)
        for (const auto& row : master.Get<MstWeaponGradeBonusRecord>().Each(weapon->GradeBonusId))
            grade = std::max(grade, row.Grade);
    return grade;
}

Ref<const MstWeaponPlaceBonusRecord> GetPlaceBonusRecord(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    return GetPlaceBonusId(weapon, master);
}

std::string GetPlaceBonusName(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    return FieldOf(GetPlaceBonusRecord(weapon, master), &MstWeaponPlaceBonusRecord::DisplayName);
}

int64_t GetWorldLayerBonusRate(const MasterdataAccessor& master, int32_t step, int64_t weaponRarityId)
{
    const auto bonus = GetRecord(master.Get<MstWeaponLimitBreakBonusRecord>(), weaponRarityId, step);
    // Rate is in per cent and the result in ten-thousandths: a Rate of 120 gives 12000, which is
    // x1.2. A missing row, or one with Id 0, counts as no bonus and gives 10000.
    return bonus && bonus->Id != 0 ? bonus->Rate * 100 : 10'000;
}

int32_t GetFirstStepPlaceBonus(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    // Step 0 can be a real answer, so -1 stands for "nothing found yet" and makes the loop take
    // the first row that fits.
    int32_t first = -1;
    // The rows need not come in order of Step, so all are looked at and the lowest Step wins. A
    // Rate of exactly 100 changes nothing and doesn't count: with 100 at step 2, 130 at step 5 and
    // 120 at step 4, the answer is 4.
    for (const auto& row : master.Get<MstWeaponLimitBreakBonusRecord>())
        if (weapon && row.Id >= 1 && row.RarityId == weapon->RarityId && row.Rate > 100
            && (first < 0 || row.Step < first))
            first = row.Step;
    return first;
}

bool HavePlaceBonus(const MstWeaponRecord* weapon, const MasterdataAccessor& master)
{
    return GetFirstStepPlaceBonus(weapon, master) >= 0;
}

bool IsExistPlaceBonusId(const MasterTable<MstWeaponPlaceBonusSetRecord>& table, int64_t setId, int64_t bonusId)
{
    const auto set = table.Each(setId);
    return std::any_of(set.begin(), set.end(), [&](const auto& row) { return row.BonusId == bonusId; });
}

List<Ref<const MstWeaponPlaceBonusRecord>> GetPlaceBonusRecords(const MasterdataAccessor& master, int64_t setId)
{
    auto bonuses = List<Ref<const MstWeaponPlaceBonusRecord>>::Empty();
    // A row whose bonus can't be found is left out, so the list can be shorter than the set.
    for (const auto& row : master.Get<MstWeaponPlaceBonusSetRecord>().Each(setId))
        if (auto bonus = GetBonusId(&row, master))
            bonuses.push_back(std::move(bonus));
    return bonuses;
}

List<Ref<const MstWorldLayerRecord>> GetWorldLayerRecords(
    const MstWeaponPlaceBonusRecord* bonus, const MasterdataAccessor& master)
{
    const auto sets = master.Get<MstWeaponPlaceBonusSetRecord>();
    // Goes the other way round, from a bonus to its layers: each layer names a set, and the layer
    // is kept if that set contains the bonus. This reads the set rows anew for each layer. A null
    // bonus matches no layer.
    return master.Get<MstWorldLayerRecord>().FindAll(
        [&](const auto& layer) { return bonus && IsExistPlaceBonusId(sets, layer.WeaponPlaceBonusSetId, bonus->Id); });
}

List<Text> GetPlaceBonusLayerNames(const MasterdataAccessor& master, int64_t setId)
{
    auto names = List<Text>::Empty();
    const auto bonuses = GetPlaceBonusRecords(master, setId);
    // The set's first bonus alone decides the layers. An empty set passes null, which leads to an
    // empty list of names; front() must not be reached then.
    for (const auto& layer : GetWorldLayerRecords(bonuses.empty() ? nullptr : bonuses.front().get(), master))
        if (layer->Id > 0 && !layer->TutorialFlag)
            names.push_back(FieldOf(
                master.Get<MstWorldLayerLabelRecord>().Get(layer->LabelId), &MstWorldLayerLabelRecord::DisplayName));
    return names;
}

std::string GetWeaponAlbumTypeText(MstWeaponAlbumTypeEnum albumType, const QueryContext& context)
{
    // Collabo has no case here and gets an empty text, while GetWeaponAlbumTypeValueText does give
    // it a layer name.
    switch (albumType)
    {
    case MstWeaponAlbumTypeEnum::MainStory: return context.Message(MstMessageTypeEnum::MainStory);
    case MstWeaponAlbumTypeEnum::Escape: return context.Message(MstMessageTypeEnum::EscapeEvent);
    case MstWeaponAlbumTypeEnum::Rescue: return context.Message(MstMessageTypeEnum::RescueEvent);
    case MstWeaponAlbumTypeEnum::WallDefense: return context.Message(MstMessageTypeEnum::WallDefenseEvent);
    default: return "";
    }
}

std::string GetWeaponAlbumTypeValueText(
    int64_t value, MstWeaponAlbumTypeEnum albumType, const MasterdataAccessor& master)
{
    // The type tells which table the value is an id of, so the same number names a layer, an
    // escape, a rescue or a wall defense. A new type needs a case here, or it shows as an empty
    // text.
    switch (albumType)
    {
    case MstWeaponAlbumTypeEnum::MainStory:
    case MstWeaponAlbumTypeEnum::Collabo:
        return FieldOf(master.Get<MstWorldLayerRecord>().Get(value), &MstWorldLayerRecord::LayerName);
    case MstWeaponAlbumTypeEnum::Escape:
        return FieldOf(master.Get<MstEscapeRecord>().Get(value), &MstEscapeRecord::Title);
    case MstWeaponAlbumTypeEnum::Rescue:
        return FieldOf(master.Get<MstRescueRecord>().Get(value), &MstRescueRecord::Title);
    case MstWeaponAlbumTypeEnum::WallDefense: return FieldOf(master.Get<MstWdRecord>().Get(value), &MstWdRecord::Title);
    default: return "";
    }
}

std::string GetDisplayName(const MasterTable<MstWeaponCategoryRecord>& table, int64_t categoryId)
{
    return FieldOf(table.Get(categoryId), &MstWeaponCategoryRecord::DisplayName);
}

List<Ref<const MstWeaponCategoryRecord>> GetRecordByAttribution(
    const MasterTable<MstWeaponCategoryRecord>& table, MstAttributionEnum attribution)
{
    // Rows with an id below 1 are passed over even when their attribution matches.
    return table.FindAll([&](const auto& row) { return row.Id >= 1 && row.MainAttribution == attribution; });
}

List<int64_t> GetDismantleRestrictIdList(const MasterTable<MstWeaponRarityRecord>& table)
{
    List<int64_t> ids = List<int64_t>::Empty();
    for (const auto& rarity : table)
        if (rarity.Id > 0 && rarity.DismantleRestriction > 0)
            ids.push_back(rarity.Id);
    return ids;
}

Ref<const MstWeaponRarityRecord> GetLowestRarity(const MasterTable<MstWeaponRarityRecord>& table)
{
    // Lowest means the smallest Id from 1 up, wherever the row stands in the table. The plain
    // pointer serves for comparing; table.Of turns the winner into the Ref that callers get.
    const MstWeaponRarityRecord* lowest = nullptr;
    for (const auto& rarity : table)
        if (rarity.Id >= 1 && (!lowest || rarity.Id < lowest->Id))
            lowest = &rarity;
    return lowest ? table.Of(*lowest) : nullptr;
}

int64_t GetLowestRarityTreasureModelId(const MasterTable<MstWeaponRarityRecord>& table)
{
    return FieldOf(GetLowestRarity(table), &MstWeaponRarityRecord::TreasureModelId);
}

Ref<const MstWeaponRarityRecord> GetRarity(const MasterTable<MstWeaponRarityRecord>& table, int32_t abilityNum)
{
    // The search is by the number of abilities, not by the rarity's Id.
    return FindBy(table, &MstWeaponRarityRecord::AbilityNum, abilityNum);
}

std::string GetSuccessRateWithRankBonusToString(const MstWeaponUpgradeRecipeRecord& recipe, const QueryContext& context)
{
    return StringDefine::FormatFloat(GetSuccessRateWithRankBonus(recipe, context));
}

} // namespace App
