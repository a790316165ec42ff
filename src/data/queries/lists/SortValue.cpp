/*
 * Turns one of the player's things into a SortValue, the key by which a list can order it for a
 * chosen SortParam type. Weapons, spirits and accessories go through a ValueOf overload that maps
 * the type to a number; monoliths, stones and styles work it out in GetSortValue itself. The Id of
 * the master row goes along with the number. A missing thing gets a Front of -1 in place of an Id
 * and a value.
 */
#include "data/queries/lists/SortValue.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"

namespace App
{

namespace
{

using Key = SortParam::Type;

// Dividing TicksPerSecond by 1000 first gives the ticks in a millisecond; the integer division
// then drops whatever is finer than that.
int64_t ToMilliseconds(Time time) { return time.UtcTicks() / (TicksPerSecond / 1000); }

// Weapons answer to Lv with their upgrade count, and to Hp and Defense with UniqueIdx, as for
// Index. Types that aren't listed give 0, so all weapons tie on them.
int64_t ValueOf(const WeaponData& weapon, Key type, const MasterdataAccessor& master)
{
    switch (type)
    {
    case Key::Lv:
    case Key::UpgradeCount: return weapon.UpgradeCnt;
    case Key::Hp:
    case Key::Defense:
    case Key::Index: return weapon.UniqueIdx;
    case Key::Rarity: return GetRarity(&weapon, master);
    case Key::Attack: return GetAttack(&weapon, master);
    case Key::LimitBreak: return weapon.LimitBreakCnt;
    case Key::Grade: return weapon.Grade;
    default: return 0;
    }
}

int64_t ValueOf(const SpiritData& spirit, Key type, const MasterdataAccessor& master)
{
    // The statuses are computed through the master data on each call, unlike the level and the
    // counts, which are read straight from the spirit.
    const auto status = [&](MstCharaStatusTypeEnum status) { return GetStatusValue(&spirit, master, status); };
    switch (type)
    {
    case Key::Lv:
    case Key::UpgradeCount: return spirit.Lv;
    case Key::Index: return spirit.UniqueIdx;
    case Key::Rarity: return CalcRarity(&spirit, master);
    case Key::LimitBreak: return spirit.LimitBreakCnt;
    case Key::AddMaxLv: return spirit.AddMaxLvCount;
    case Key::Hp: return status(MstCharaStatusTypeEnum::MaxHitPoint);
    case Key::Attack: return status(MstCharaStatusTypeEnum::Attack);
    case Key::Defense: return status(MstCharaStatusTypeEnum::Defense);
    case Key::Agility: return status(MstCharaStatusTypeEnum::Agility);
    case Key::Strength: return status(MstCharaStatusTypeEnum::Strength);
    case Key::Vitality: return status(MstCharaStatusTypeEnum::Vitality);
    case Key::Accuracy: return status(MstCharaStatusTypeEnum::Accuracy);
    case Key::Evasion: return status(MstCharaStatusTypeEnum::Evasion);
    default: return 0;
    }
}

// Here Lv, UpgradeCount, Hp and LimitBreak all fall back on UniqueIdx, so sorting by them gives
// the same order as Index.
int64_t ValueOf(const AccessoryData& accessory, Key type, const MasterdataAccessor& master)
{
    switch (type)
    {
    case Key::Lv:
    case Key::UpgradeCount:
    case Key::Hp:
    case Key::LimitBreak:
    case Key::Index: return accessory.UniqueIdx;
    case Key::Rarity: return FieldOf(GetAccessoryRecord(&accessory, master), &MstAccessoryRecord::RarityId);
    case Key::Attack: return GetAttack(&accessory, master);
    case Key::Defense: return GetDefense(&accessory, master);
    default: return 0;
    }
}

} // namespace

SortValue GetSortValue(const WeaponData* weapon, Key type, const MasterdataAccessor& master)
{
    // The members that aren't named keep their defaults. The -1 lies below the 0 to 15 that styles
    // use for Front.
    return weapon ? SortValue{.Value = ValueOf(*weapon, type, master), .Id = weapon->WeaponId} : SortValue{.Front = -1};
}

SortValue GetSortValue(const SpiritData* spirit, Key type, const MasterdataAccessor& master)
{
    return spirit ? SortValue{.Value = ValueOf(*spirit, type, master), .Id = spirit->SpiritId} : SortValue{.Front = -1};
}

SortValue GetSortValue(const AccessoryData* accessory, Key type, const MasterdataAccessor& master)
{
    return accessory ? SortValue{.Value = ValueOf(*accessory, type, master), .Id = accessory->AccessoryId}
                     : SortValue{.Front = -1};
}

SortValue GetSortValue(const MonolithData* monolith, Key type, const MasterdataAccessor& master)
{
    if (!monolith)
        return {.Front = -1};
    const auto row = master.Get<MstMonolithRecord>().Get(monolith->MonolithId);
    // Rarity is the one type that tells monoliths apart by value; the others give 0 and leave just
    // the Id.
    return {.Value = type == Key::Rarity ? FieldOf(row, &MstMonolithRecord::Rarity) : 0, .Id = monolith->MonolithId};
}

// `equipped` is how many of these stones to leave out of the count, and it matters for
// PossessionNum alone: 10 stones with 3 equipped count as 7.
SortValue GetSortValue(const MagicStoneData* stone, Key type, const MasterdataAccessor& master, int64_t equipped)
{
    if (!stone)
        return {.Front = -1};
    SortValue value{.Id = stone->MagicStoneId};
    // Stones are kept as a count, so the time of the last addition serves as their age; gaining
    // another one makes the whole stack recent.
    if (type == Key::Index)
        value.Value = ToMilliseconds(stone->LastAddTime);
    else if (type == Key::Rarity)
        value.Value = FieldOf(GetMagicStoneRecord(stone, master), &MstMagicStoneRecord::RarityId);
    else if (type == Key::PossessionNum)
        value.Value = stone->Count - equipped;
    return value;
}

SortValue GetSortValue(const PlayerStyleData* style, Key type, const MasterdataAccessor& master)
{
    if (!style)
        return {.Front = -1};
    const bool isSuspended = style->CurCharaStatus == CharaData::CharaStatus::Suspend;
    // Each test adds its weight when it fails, and each weight exceeds the sum of those after it
    // (8 against 4 + 2 + 1), so an earlier test outweighs all later ones. A playable, editable
    // style that is neither a guest nor suspended gets 2 + 1 = 3; the same one as a guest gets 1.
    SortValue value{.Front = int64_t(!IsPlayable(style)) * 8 + int64_t(!IsPartyEditable(style)) * 4
            + int64_t(!IsGuest(style)) * 2 + int64_t(!isSuspended),
        .Id = style->StyleId};
    if (type == Key::Index)
        value.Value = ToMilliseconds(style->JoinDate);
    else if (type == Key::Rarity)
        value.Value = CalcRarityId(master.Get<MstPlayerStyleRecord>(), style);
    else if (type == Key::AlphabeticalOrder)
    {
        const auto chara = GetChara(master, style->StyleId);
        // The hero gets 0 and everybody else 1, so the value separates the hero from the rest and
        // the name is left to order the others.
        value.Value = int64_t(!IsHero(chara));
        value.Name = FieldOf(chara, &MstCharaRecord::SortName);
    }
    // For any other type the value stays at its default, and Front and Id are all that is filled
    // in.
    return value;
}

} // namespace App
