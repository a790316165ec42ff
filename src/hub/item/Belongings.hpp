#pragma once
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword_names.hpp"
#include "records/protocol/home.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"

#include <map>
#include <utility>

namespace App
{

// What the player holds, and what people are called. What is missing counts 0 and reads as empty.
class Belongings : public virtual HubBase
{
public:
    // Food, tickets of quests and bookmarks are counted by the screens that use them, and 0 here.
    int64_t GetUserItemCount(const ItemModel& item) const;
    int64_t GetUserItemCount(MstItemTypeEnum itemType, int64_t itemId) const;

    Ref<BasicItemData> GetBasicItem(MstBasicItemIdEnum id) const;
    Ref<WeaponUpgradeSupportData> GetWeaponUpgradeSupportItem(int64_t supportItemId) const;
    int64_t GetCurrentStarOfFate(int64_t styleId) const;
    int64_t GetGold() const;
    int64_t GetGemSum() const;
    // Free and paid gems after that many continues of a battle; the second is below 0 when they don't suffice.
    std::pair<int64_t, int64_t> GetGemCount(int64_t continueCount) const;

    std::string GetCharacterName(int64_t charaId, int64_t userId) const; // the hero's is that player's
    Text GetHeroName() const;
    std::string GetHeroNameInStory() const; // "you" until the player has entered one
    Text GetUserName() const;
    bool IsCharaLvMax(int32_t lv) const;

    Ref<SpiritData> GetSpiritData(int64_t uniqueIdx) const;
    Ref<AccessoryData> GetAccessoryData(int64_t uniqueIdx) const;
    List<Ref<WeaponData>> GetWeaponDataList(int64_t weaponCategoryId) const;
    // With a count of 0 for what the player doesn't have.
    Ref<WeaponMaterialData> GetWeaponMaterialData(int64_t materialId) const;
    Ref<MagicStoneData> GetMagicStoneData(int64_t magicStoneId) const;
    Ref<MagicStoneMaterialData> GetMagicStoneMaterialData(int64_t materialId) const;
    std::map<int64_t, int64_t> GetEquipMagicStoneDictionary() const; // how many of each are set into weapons

    Ref<KeywordData> GetKeywordData(int64_t keywordId) const;
    // Of a world layer; with Invalid those of all types.
    List<Ref<KeywordData>> GetKeywordDataList(int64_t worldLayerId, MstKeywordTypeEnum keywordType, bool isMaxLv) const;
    bool AreDestinyWordsWhole(int64_t worldLayerId) const; // each of them has its highest level
    bool IsHaveMainStoryStill(int64_t worldLayerId) const;

    // ---- how full everything is

    int32_t GetWeaponCurrentNum() const { return int32_t(User().Weapons.size()); }
    int32_t GetSpiritCurrentNum() const { return int32_t(User().Spirits.size()); }
    int32_t GetAccessoryCurrentNum() const { return int32_t(User().Accessorys.size()); }
    int32_t GetWeaponMaxNum() const;
    int32_t GetSpiritMaxNum() const;
    int32_t GetAccessoryMaxNum() const;
    int32_t GetFriendMaxNum() const;
    bool IsEquipmentStockOver() const; // just full is not over

    // ---- on this device alone, until the server tells of it

    void SetBasicItem(const ItemModel& item); // adds it, as does the next
    void SetSpiritMaterial(const ItemModel& item);
    static void ReduceBasicItem(BasicItemData* item, int64_t useCount); // never below 0
    static void ReduceMaterial(WeaponMaterialData* material, int64_t useCount);

    AnswerTo<ProtocolStaminaRecoverRequest> SendStaminaRecover(MstStaminaTypeEnum staminaType, int64_t recoveryPoint,
        int64_t useGemCount, int64_t recoveryCount, Ref<ContributionBonus> contributionBonus);

private:
    void AddHere(const ItemModel& item);
};

} // namespace App
