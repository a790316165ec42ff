/*
 * Turns the items of an OpenSetting into the units that the opening scene presents, in the same
 * order. Create looks up the style or spirit behind each item, links it to what came in its place,
 * and then decides whether it is new, featured or rare. For sets that allow a redraw it also
 * writes to the setting's NewStyles and NewSpirits, which RestoreNew reads later without changing
 * them. A setting must therefore be kept between those two calls.
 */
#include "draws/GachaOpenData.hpp"

#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "draws/GachaUtil.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The lowest rarity that counts as high, both for the rank and for a style that comes without a
// set.
constexpr int64_t HighRarity = 3;

bool IsRareStyle(const MstGachaSetRecord* set, int64_t styleId, const MasterdataAccessor& master)
{
    // Two levels: the set names its rarities, and each rarity names its own list of styles. Only
    // rarities with the rare flag are searched.
    for (const auto& rarity : master.Get<MstGachaStyleRarityLotSetRecord>().Each(set->StyleRarityLotSetId))
        if (rarity.RareFlag > 0)
            for (const auto& lot : master.Get<MstGachaStyleLotSetRecord>().Each(rarity.StyleLotSetId))
                if (lot.StyleLotId == styleId)
                    return true;
    return false;
}

void FillStyle(GachaOpenData& unit, const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    const auto gacha = set ? master.Get<MstGachaRecord>().Get(set->GachaId) : nullptr;
    unit.IsKeyCharacter = gacha && GachaUtil::IsKeyCharacter(gacha->Id, unit.StyleRecord, master);
    // The flag implies that the gacha was found, so its world layer can be read here.
    if (unit.IsKeyCharacter)
        unit.WorldLayerName = FieldOf(
            master.Get<MstWorldLayerRecord>().Get(gacha->KeyCharacterWorldLayerId), &MstWorldLayerRecord::LayerName);
    if (set)
    {
        unit.IsPickup = std::ranges::count(GachaUtil::GetPickupStyles(set, master), unit.StyleId) > 0;
        unit.IsRare = IsRareStyle(set, unit.StyleId, master);
    }
    else
        unit.IsPickup = unit.GetRarity() >= HighRarity && IsKeyCharacter(master, unit.StyleRecord->CharaId);
}

std::set<int64_t>& ShownAsNew(GachaManager::OpenSetting& setting, const GachaOpenData& unit)
{
    return unit.IsStyle() ? setting.NewStyles : setting.NewSpirits;
}

} // namespace

int64_t GachaOpenData::GetRarity() const
{
    return IsStyle() ? FieldOf(StyleRecord, &MstPlayerStyleRecord::InitRarityId)
                     : FieldOf(SpiritRecord, &MstSpiritRecord::RarityId);
}

// Featured goes before rarity: a featured unit of rarity 2 has rank 2, another one of rarity 3 has
// rank 1, and one of rarity 2 has rank 0.
int GachaOpenData::GetRank() const { return IsPickup ? 2 : GetRarity() >= HighRarity ? 1 : 0; }

List<Ref<GachaOpenData>> GachaOpenData::Create(GachaManager::OpenSetting& setting, const MasterdataAccessor& master)
{
    auto units = List<Ref<GachaOpenData>>::Empty();
    const auto& set = setting.GachaSetRecord;
    for (const auto& item : setting.ItemModels)
    {
        const auto unit = MakeRef<GachaOpenData>();
        if (item && item->ItemType == MstItemTypeEnum::Style)
            unit->StyleRecord = master.Get<MstPlayerStyleRecord>().Get(item->ItemId);
        else if (item && item->ItemType == MstItemTypeEnum::Spirit)
            unit->SpiritRecord = master.Get<MstSpiritRecord>().Get(item->ItemId);
        unit->StyleId = FieldOf(unit->StyleRecord, &MstPlayerStyleRecord::Id);
        unit->SpiritId = FieldOf(unit->SpiritRecord, &MstSpiritRecord::Id);
        // An item that is null, of another type or without a master record is dropped here, so the
        // list can be shorter than ItemModels, and the code below can rely on the item.
        if (unit->StyleId < 1 && unit->SpiritId < 1)
            continue;

        for (const auto& added : setting.AddItemModels)
            if (added && GetGachaLinkNumber(added) == GetGachaLinkNumber(item))
                unit->DuplicateItemModels.push_back(added);
        // New if nothing came in its place, or if one of the linked items is of the same type and
        // itself still counts as new.
        unit->IsNew = unit->DuplicateItemModels.empty()
            || std::ranges::any_of(unit->DuplicateItemModels,
                [&](const auto& added) { return added->ItemType == item->ItemType && Shared::IsNew(added); });
        if (unit->IsStyle())
            FillStyle(*unit, set, master);
        else
            unit->IsPickup = std::ranges::count(GachaUtil::GetPickupSpirits(set, master), unit->SpiritId) > 0;
        // The insert succeeds once per id. If style 7 is new in the first draw and comes again
        // after a redraw, the second insert fails and IsNew turns false.
        if (unit->IsNew && GachaUtil::IsRedraw(set, master))
            unit->IsNew = ShownAsNew(setting, *unit).insert(item->ItemId).second;
        units.push_back(unit);
    }
    return units;
}

void GachaOpenData::RestoreNew(
    const List<Ref<GachaOpenData>>& units, const GachaManager::OpenSetting& setting, const MasterdataAccessor& master)
{
    if (!GachaUtil::IsRedraw(setting.GachaSetRecord, master))
        return;
    // Worked on as copies, since each id is struck off at its first match. With style 7 in the set
    // and units 7, 7, only the first is marked.
    auto newStyles = setting.NewStyles, newSpirits = setting.NewSpirits;
    for (const auto& unit : units)
        if (unit->IsStyle() ? newStyles.erase(unit->StyleId) : newSpirits.erase(unit->SpiritId))
            unit->IsNew = true;
}

} // namespace App
