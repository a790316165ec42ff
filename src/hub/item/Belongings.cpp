/*
 * Reads what the player holds from their records and the master tables, and adjusts some counts on
 * the device between answers of the server. Counts, names and limits are worked out anew at each
 * call, so no stored sums have to be kept in step. Questions go through User(), while additions go
 * through LiveUser() and put a raised copy of a record into its list. Reductions work the other
 * way: they lower the very record that the caller hands in.
 */
#include "hub/item/Belongings.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/item/CountedItems.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/CompareRecords.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"
#include "records/master/tutorial.hpp"
#include "records/master/weapon.hpp"
#include "records/protocol/home.hpp"
#include "records/protocol/quest.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Gives the held record itself when there is one, so a change to it shows in the player's data.
// Otherwise the caller gets a fresh record that carries the id but is in no list, so whatever is
// written to it goes no further. Either way the result isn't null.
template <class T, class Id>
Ref<T> FindOrZero(const List<Ref<T>>& held, Id T::* key, Id id)
{
    for (const auto& record : held)
        if (record.get()->*key == id)
            return record;
    const auto zero = MakeRef<T>();
    zero.get()->*key = id;
    return zero;
}

// Takes off at most what is there: 5 less 8 gives 0, not -3.
void Reduce(int64_t& count, int64_t by) { count = std::max<int64_t>(count - by, 0); }

} // namespace

int64_t Belongings::GetUserItemCount(const ItemModel& item) const
{
    switch (item.ItemType)
    {
    // These types end here as 0 without a look at the player's records; the others are left to the
    // general possession rule.
    case MstItemTypeEnum::Chara:
    case MstItemTypeEnum::Still:
    case MstItemTypeEnum::Bookmark:
    case MstItemTypeEnum::Food:
    case MstItemTypeEnum::QuestTicket:
    case MstItemTypeEnum::ContributionPoint: return 0;
    default: return GetPossession(&User(), &item);
    }
}

int64_t Belongings::GetUserItemCount(MstItemTypeEnum itemType, int64_t itemId) const
{
    return GetUserItemCount(ItemModel{.ItemType = itemType, .ItemId = itemId});
}

Ref<BasicItemData> Belongings::GetBasicItem(MstBasicItemIdEnum id) const
{
    const auto& items = User().BasicItems;
    const auto found = std::ranges::find_if(items, [id](const auto& item) { return item->ItemId == id; });
    // Invalid reads as nothing held, whatever the search has found.
    return id == MstBasicItemIdEnum::Invalid || found == items.end() ? nullptr : *found;
}

Ref<WeaponUpgradeSupportData> Belongings::GetWeaponUpgradeSupportItem(int64_t supportItemId) const
{
    const auto& items = User().WeaponUpgradeSupports;
    const auto found =
        std::ranges::find_if(items, [supportItemId](const auto& item) { return item->SupportItemId == supportItemId; });
    // An id of 0 means no item and gives null, even if a record carried it.
    return !supportItemId || found == items.end() ? nullptr : *found;
}

int64_t Belongings::GetCurrentStarOfFate(int64_t styleId) const
{
    return GetUserItemCount(MstItemTypeEnum::StarOfFate, styleId);
}

int64_t Belongings::GetGold() const { return Shared::GetGold(&User()); }

int64_t Belongings::GetGemSum() const
{
    const auto [free, paid] = GetGemCount(0);
    return free + paid;
}

// Spends free gems first and takes the rest from the paid ones. With 100 free and 50 paid, a price
// of 30 leaves 70 and 50, a price of 120 leaves 0 and 30, and a price of 200 leaves 0 and -50. A
// second number below 0 thus tells how many gems are missing.
std::pair<int64_t, int64_t> Belongings::GetGemCount(int64_t continueCount) const
{
    const int64_t total = GetContinuePrice(continueCount);
    const int64_t free = GetUserItemCount(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::FreeGem));
    const int64_t paid = GetUserItemCount(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::PayGem));
    return total < free ? std::pair(free - total, paid) : std::pair<int64_t, int64_t>(0, paid + free - total);
}

// ---- names

std::string Belongings::GetCharacterName(int64_t charaId, int64_t userId) const
{
    const auto chara = Master().Get<MstCharaRecord>().Get(charaId);
    if (!chara)
        return {};
    // Other characters have one name for everybody, so userId matters for the hero alone.
    if (!IsHero(chara))
        return chara->DisplayName;
    // A userId of 0 counts as the player, so only a nonzero id of somebody else gives the general
    // name for a foreign hero.
    return userId && userId != GetUserId() ? Message::Get(MstMessageTypeEnum::OtherHeroName)
                                           : std::string(GetHeroName());
}

Text Belongings::GetHeroName() const { return Shared::GetHeroName(&User()); }
Text Belongings::GetUserName() const { return Shared::GetUserName(&User()); }

std::string Belongings::GetHeroNameInStory() const
{
    // Without a profile the step reads as Invalid. From Finish on the name counts as entered with
    // no look at the step table; before that the table decides for the step at hand.
    const auto step = User().Profile ? User().Profile->PrologueStep : MstPrologueStepEnum::Invalid;
    return step >= MstPrologueStepEnum::Finish || IsNameEntered(Master().Get<MstPrologueStepParamRecord>(), step)
        ? std::string(GetHeroName())
        : Message::Get(MstMessageTypeEnum::You);
}

bool Belongings::IsCharaLvMax(int32_t lv) const { return lv >= GetCharaMaxLv(&User()); }

// ---- gear

Ref<SpiritData> Belongings::GetSpiritData(int64_t uniqueIdx) const
{
    const auto spirit = Shared::GetSpiritData(&User(), uniqueIdx);
    // A record whose SpiritId isn't above 0 counts as an empty place, so callers need to test for
    // null alone.
    return spirit && spirit->SpiritId > 0 ? spirit : nullptr;
}

Ref<AccessoryData> Belongings::GetAccessoryData(int64_t uniqueIdx) const
{
    const auto accessory = Shared::GetAccessoryData(&User(), uniqueIdx);
    // Empty places are sorted out as for spirits.
    return accessory && accessory->AccessoryId > 0 ? accessory : nullptr;
}

List<Ref<WeaponData>> Belongings::GetWeaponDataList(int64_t weaponCategoryId) const
{
    auto weapons = List<Ref<WeaponData>>::Empty();
    const auto rows = Master().Get<MstWeaponRecord>();
    // A weapon without a master row has no category to compare and is passed over. The list is
    // new, but its records are those of the player's data.
    for (const auto& weapon : User().Weapons)
        if (const auto row = rows.Get(weapon->WeaponId); row && row->CategoryId == weaponCategoryId)
            weapons.push_back(weapon);
    return weapons;
}

Ref<WeaponMaterialData> Belongings::GetWeaponMaterialData(int64_t materialId) const
{
    return FindOrZero(User().WeaponMaterials, &WeaponMaterialData::MaterialId, materialId);
}

Ref<MagicStoneData> Belongings::GetMagicStoneData(int64_t magicStoneId) const
{
    return FindOrZero(User().MagicStoneDatas, &MagicStoneData::MagicStoneId, magicStoneId);
}

Ref<MagicStoneMaterialData> Belongings::GetMagicStoneMaterialData(int64_t materialId) const
{
    return FindOrZero(User().MagicStoneMaterialDatas, &MagicStoneMaterialData::MaterialId, materialId);
}

std::map<int64_t, int64_t> Belongings::GetEquipMagicStoneDictionary() const
{
    std::map<int64_t, int64_t> stones;
    // Ids of 0 or less are no stones and aren't counted. Two weapons with {7, 0} and {7, 9} give 2
    // for stone 7 and 1 for stone 9.
    for (const auto& weapon : User().Weapons)
        for (const int64_t stone : weapon->MagicStoneIds)
            if (stone > 0)
                ++stones[stone];
    return stones;
}

// ---- words and pictures

Ref<KeywordData> Belongings::GetKeywordData(int64_t keywordId) const
{
    return keywordId > 0 ? Shared::GetKeywordData(&User(), keywordId) : nullptr;
}

List<Ref<KeywordData>> Belongings::GetKeywordDataList(
    int64_t worldLayerId, MstKeywordTypeEnum keywordType, bool isMaxLv) const
{
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(worldLayerId);
    const auto ids = keywordType == MstKeywordTypeEnum::Invalid ? GetKeywordIds(layer, Master())
                                                                : GetKeywordIds(layer, Master(), keywordType);
    // Wanted are held keywords that belong to the layer. The highest level is looked up last, and
    // only if isMaxLv asks for it.
    const auto isWanted = [&](const KeywordData& keyword)
    {
        return keyword.KeywordId > 0 && std::ranges::find(ids, keyword.KeywordId) != ids.end()
            && (!isMaxLv || IsLvMax(Master().Get<MstKeywordRecord>().Get(keyword.KeywordId), keyword.Lv, Master()));
    };
    auto keywords = List<Ref<KeywordData>>::Empty();
    std::ranges::copy_if(
        User().Keywords, std::back_inserter(keywords), [&](const auto& keyword) { return isWanted(*keyword); });
    return keywords;
}

// Compares how many destiny words are held at their highest level with how many the layer has: 3
// of 4 is false, 4 of 4 is true. A layer with none compares 0 with 0 and counts as whole. This
// relies on the player having one record a keyword.
bool Belongings::AreDestinyWordsWhole(int64_t worldLayerId) const
{
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(worldLayerId);
    return GetKeywordDataList(worldLayerId, MstKeywordTypeEnum::Destiny, true).size()
        == GetKeywordIds(layer, Master(), MstKeywordTypeEnum::Destiny).size();
}

bool Belongings::IsHaveMainStoryStill(int64_t worldLayerId) const
{
    // One held picture is enough, and a layer without any gives false.
    return std::ranges::any_of(GetMainStoryStillRecords(Master().Get<MstStillRecord>(), worldLayerId),
        [this](const auto& still) { return GetStillData(&User(), still->Id); });
}

// ---- stock

int32_t Belongings::GetWeaponMaxNum() const { return StockDef::GetWeaponMaxNum(Master(), GetUserLv()); }
// Looked up by the player's level at each call, like the other limits, so a new level counts at
// once.
int32_t Belongings::GetSpiritMaxNum() const { return StockDef::GetSpiritMaxNum(Master(), GetUserLv()); }
int32_t Belongings::GetAccessoryMaxNum() const { return StockDef::GetAccessoryMaxNum(Master(), GetUserLv()); }
int32_t Belongings::GetFriendMaxNum() const { return StockDef::GetFriendMaxNum(Master(), GetUserLv()); }

bool Belongings::IsEquipmentStockOver() const
{
    // One kind above its limit is enough: with room for 100 weapons, the 101st makes this true
    // however few spirits and accessories there are.
    return GetWeaponCurrentNum() > GetWeaponMaxNum() || GetSpiritCurrentNum() > GetSpiritMaxNum()
        || GetAccessoryCurrentNum() > GetAccessoryMaxNum();
}

void Belongings::SetBasicItem(const ItemModel& item)
{
    // Items of another type are dropped without a word, here and in SetSpiritMaterial.
    if (item.ItemType == MstItemTypeEnum::BasicItem)
        AddHere(item);
}

void Belongings::SetSpiritMaterial(const ItemModel& item)
{
    if (item.ItemType == MstItemTypeEnum::SpiritMaterial)
        AddHere(item);
}

// WithCounted picks what belongs to the item's type: the list in the user data, a blank record to
// search it by, and the field that counts. The steps below are thus the same for each type.
void Belongings::AddHere(const ItemModel& item)
{
    WithCounted(item,
        [&](auto list, const auto& blank, auto count)
        {
            const auto held = FindSame(LiveUser().*list, blank);
            // The sum goes into a copy, so whoever still has the old record keeps its old count.
            // With 3 held and 2 added, the list gets a new record with 5. If nothing is held, the
            // blank is the start.
            const auto record = MakeRef<std::decay_t<decltype(blank)>>(held ? *held : blank);
            record.get()->*count += item.ItemCount;
            PutRecord(LiveUser().*list, record);
        });
}

// Unlike AddHere this writes into the given record, so all who share it see the lower count. Null
// changes nothing.
void Belongings::ReduceBasicItem(BasicItemData* item, int64_t useCount)
{
    if (item)
        Reduce(item->ItemCount, useCount);
}

void Belongings::ReduceMaterial(WeaponMaterialData* material, int64_t useCount)
{
    if (material)
        Reduce(material->CurrentCnt, useCount);
}

// Packs the values into the request as they are; this method itself changes neither stamina nor
// gems on the device.
AnswerTo<ProtocolStaminaRecoverRequest> Belongings::SendStaminaRecover(MstStaminaTypeEnum staminaType,
    int64_t recoveryPoint, int64_t useGemCount, int64_t recoveryCount, Ref<ContributionBonus> contributionBonus)
{
    ProtocolStaminaRecoverRequest request;
    request.StaminaType = staminaType;
    request.recoveryPoint = recoveryPoint;
    request.useGemCount = useGemCount;
    request.recoveryCount = recoveryCount;
    request.ContributionBonus = std::move(contributionBonus);
    return Ask(std::move(request));
}

} // namespace App
