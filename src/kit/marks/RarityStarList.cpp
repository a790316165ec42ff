/*
 * Shows lit and unlit stars for the rarity of styles, weapons, spirits, accessories and magic
 * stones. The overloads reduce an item to two numbers for the first Initialize, which makes stars
 * only when it lacks some and hides the spare ones. A null item returns early, so the stars of the
 * last call stay in view.
 */
#include "kit/marks/RarityStarList.hpp"

#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RarityStar)
HOVRA_COMPONENT(RarityStarList)

void RarityStar::Initialize(bool onOff)
{
    UIUtil::SetDisplay(_rarityOn, onOff);
    UIUtil::SetDisplay(_rarityOff, !onOff);
}

void RarityStarList::Initialize(int64_t rarityNum, int64_t maxRarityNum)
{
    // Below 1 the whole grid is hidden and its stars are left untouched; the next valid call shows
    // it again.
    UIUtil::SetDisplay(_grid, rarityNum >= 1);
    if (rarityNum < 1)
        return;
    // Takes the larger number, so a highest rarity below the current one can't cut off lit stars:
    // 5 and 3 give five stars.
    const auto length = size_t(std::max(rarityNum, maxRarityNum));
    while (_iconList.size() < length)
        _iconList.push_back(Instantiate<RarityStar>(_star, _grid));
    // Goes over the spare stars too: after a call with 6, a call with 4 has to hide indices 4 and
    // 5.
    for (size_t i = 0; i < _iconList.size(); ++i)
    {
        UIUtil::SetDisplay(_iconList[i], i < length);
        _iconList[i]->Initialize(int64_t(i) < rarityNum);
    }
}

void RarityStarList::Initialize(const PlayerStyleData* style)
{
    if (!style)
        return;
    const int64_t rarity = CalcRarityId(Master().Get<MstPlayerStyleRecord>(), style);
    // Passing the rarity twice leaves no unlit stars; of the overloads here, only the one for
    // spirits passes a separate maximum.
    Initialize(rarity, rarity);
}

void RarityStarList::Initialize(const WeaponData* weapon)
{
    if (weapon)
        Initialize(GetRarity(weapon, Master()), GetRarity(weapon, Master()));
}

void RarityStarList::Initialize(const SpiritData* spirit)
{
    if (spirit)
        Initialize(CalcRarity(spirit, Master()), GetMaxRarityId(spirit));
}

void RarityStarList::Initialize(const AccessoryData* accessory)
{
    if (!accessory)
        return;
    const auto record = GetAccessoryRecord(accessory);
    // An accessory without a record still shows one star.
    const int64_t rarity = record ? record->RarityId : 1;
    Initialize(rarity, rarity);
}

void RarityStarList::Initialize(const MagicStoneData* stone)
{
    if (!stone)
        return;
    const auto record = GetMagicStoneRecord(stone);
    // Falls back to one star, as for accessories.
    const int64_t rarity = record ? record->RarityId : 1;
    Initialize(rarity, rarity);
}

} // namespace App
