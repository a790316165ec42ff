/*
 * Reads and writes the extra entries of an item, which SubParamDic holds as text. The number
 * readers go through Find and Number, so a null item, a missing key and an unreadable text end up
 * as the same 0. The setters end in one of the two SetCommon overloads, which add the entry or
 * overwrite it. They write the forms that the readers take back: plain decimal digits, and the
 * words "True" and "False".
 */
#include "data/user/ItemSubParams.hpp"

#include "records/master/item.hpp"

#include <charconv>

namespace Shared
{

namespace
{

// The view refers to text that the dictionary holds, so use it before that entry changes.
std::string_view Find(const ItemModel* item, EnumSubParamType key)
{
    if (!item)
        return "";
    const auto found = item->SubParamDic.find(key);
    return found == item->SubParamDic.end() ? std::string_view() : found->second;
}

template <class T>
T Number(const ItemModel* item, EnumSubParamType key)
{
    const std::string_view text = Find(item, key);
    T number = 0;
    // The whole text must be one number that fits T: "12" gives 12, but "12a", " 12" and "+12"
    // give 0, and so does "3000000000" when T is int32_t.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

} // namespace

int64_t GetTargetCharaId(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::TargetCharaId); }
int64_t GetKeyCharaBonusCharaId(const ItemModel* item)
{
    return Number<int64_t>(item, EnumSubParamType::KeyCharaBonusCharaId);
}
int64_t GetCharaBonusExp(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::CharaBonusExp); }
int64_t GetWeaponIdx(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::WeaponIdx); }
int64_t GetWeaponGrade(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::WeaponGrade); }

int64_t GetTreasureModelId(const ItemModel* item) { return Number<int64_t>(item, EnumSubParamType::TreasureModelId); }
int32_t GetGachaLinkNumber(const ItemModel* item) { return Number<int32_t>(item, EnumSubParamType::GachaLinkNumber); }
// The comparison is exact, so neither "true" nor "1" counts.
bool IsNew(const ItemModel* item) { return Find(item, EnumSubParamType::IsNew) == "True"; }
bool IsInPresentBox(const ItemModel* item)
{
    // Gear with an index of 1 or more is already held. A missing or unreadable index reads as 0,
    // so such gear counts as in the box.
    switch (item ? item->ItemType : MstItemTypeEnum::Invalid)
    {
    case MstItemTypeEnum::Weapon: return GetWeaponIdx(item) < 1;
    case MstItemTypeEnum::Spirit: return GetCommon(item, EnumSubParamType::SpiritIdx) < 1;
    case MstItemTypeEnum::Accessory: return GetCommon(item, EnumSubParamType::AccessoryIdx) < 1;
    default: return false;
    }
}

int64_t GetCommon(const ItemModel* item, EnumSubParamType key) { return Number<int64_t>(item, key); }

// Pass an exact int64_t or bool: a plain int converts equally well to both overloads, which makes
// the call ambiguous.
void SetCommon(ItemModel& item, EnumSubParamType key, int64_t value) { item.SubParamDic[key] = std::to_string(value); }
void SetCommon(ItemModel& item, EnumSubParamType key, bool value)
{
    item.SubParamDic[key] = std::string(value ? "True" : "False");
}

void SetKeyCharaBonusCharaId(ItemModel& item, int64_t charaId)
{
    SetCommon(item, EnumSubParamType::KeyCharaBonusCharaId, charaId);
}
void SetWeaponIdx(ItemModel& item, int64_t weaponIdx) { SetCommon(item, EnumSubParamType::WeaponIdx, weaponIdx); }
void SetWeaponGrade(ItemModel& item, int64_t grade) { SetCommon(item, EnumSubParamType::WeaponGrade, grade); }
void SetAccessoryIdx(ItemModel& item, int64_t idx) { SetCommon(item, EnumSubParamType::AccessoryIdx, idx); }
void SetSpiritIdx(ItemModel& item, int64_t idx) { SetCommon(item, EnumSubParamType::SpiritIdx, idx); }
void SetTreasureModelId(ItemModel& item, int64_t id) { SetCommon(item, EnumSubParamType::TreasureModelId, id); }
void SetLottery(ItemModel& item, bool isDrawn) { SetCommon(item, EnumSubParamType::LotteryFlag, isDrawn); }
void SetExchangeIds(ItemModel& item, int64_t exchangeId, int64_t exchangeSubId)
{
    SetCommon(item, EnumSubParamType::ExchangeId, exchangeId);
    SetCommon(item, EnumSubParamType::ExchangeSubId, exchangeSubId);
}

} // namespace Shared
