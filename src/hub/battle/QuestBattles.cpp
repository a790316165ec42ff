/*
 * Prepares a quest's battle from the design data and works out what a party gains from a battle.
 * CreateQuestBattleBasicData puts party, enemies and settings together and then calls
 * CalcBattleResult, which turns enemies and fixed amounts into gold, treasures and experience,
 * with the levels before and after. Fixed amounts take the place of what the enemies bring.
 * TakeLessons fills in such fixed amounts of experience from a list of items.
 */
#include "hub/battle/QuestBattles.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubHooks.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "records/master/battle.hpp"
#include "records/master/enemy.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"
#include "records/master/weapon.hpp"

namespace App
{

namespace
{

// What the enemies of a battle bring.
class Spoils
{
public:
    // Writes straight into the result, which must outlive this object; only Exp is kept here,
    // because a fixed amount may still replace it.
    explicit Spoils(ClientPartyBattleResult& result) : _result(result) {}

    int64_t Exp = 0;

    void Add(const EnemyData& group, MstEventTypeEnum eventType)
    {
        for (const auto& enemy : group.BattleEnemyDataList)
        {
            // What an enemy yields and what it drops are separate: with 100 gold gained and a drop
            // of 50 gold, AddGold rises by 150. A drop that is neither weapon nor gold adds
            // nothing.
            _result.AddGold += GetGold(enemy->GainItemModelList);
            Exp += GetExp(enemy->GainItemModelList);
            if (!AddWeapon(enemy->DropItemModel) && IsGold(enemy->DropItemModel))
                _result.AddGold += enemy->DropItemModel->ItemCount;
        }
        for (const auto& item : group.BattleRewardList)
        {
            if (AddWeapon(item))
                continue;
            // Counts how often the item is rewarded, not its ItemCount; gold and event items below
            // add their ItemCount.
            if (item->ItemType == MstItemTypeEnum::DungeonItem)
                ++_result.DungeonItemIds[item->ItemId];
            else if (IsGold(item))
                _result.AddGold += item->ItemCount;
            else if (IsEventItem(item, eventType))
                _result.AddEventItem += item->ItemCount;
        }
    }

private:
    bool AddWeapon(const ItemModel* item) // true for any weapon, also one that the design data don't know
    {
        if (!IsWeapon(item))
            return false;
        const MasterdataAccessor& master = Master();
        const auto weapon = master.Get<MstWeaponRecord>().Get(item->ItemId);
        // From weapon to rarity to treasure model: if either row is missing, no treasure is
        // counted, but the item is still dealt with as a weapon.
        const auto rarity = weapon ? master.Get<MstWeaponRarityRecord>().Get(weapon->RarityId) : nullptr;
        if (rarity)
            ++_result.TreasureModelIds[rarity->TreasureModelId];
        return true;
    }

    ClientPartyBattleResult& _result;
};

template <class Key, class Value>
const Value* Find(const std::map<Key, Value>& map, const Key& key)
{
    // A pointer lets the caller tell a missing entry from a stored 0, which matters for a fixed
    // bonus.
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

// What everybody gets alike, and what some get on top.
void QuestBattles::CalcBattleResultSetting::TakeLessons(const List<Ref<ItemModel>>& items)
{
    for (const auto& item : items)
    {
        // Skipping amounts below 1 leaves the fields at what they were, so such an item can't wipe
        // out an earlier one.
        if (!IsExp(item) || item->ItemCount <= 0)
            continue;
        if (item->ItemId == int64_t(MstItemExpTargetEnum::Spirit))
            FixedSpiritExp = item->ItemCount;
        if (item->ItemId != int64_t(MstItemExpTargetEnum::Chara))
            continue;
        // ItemCount includes the character's bonus. For 1200 with a bonus of 200, the table gets
        // 200 and FixedExp 1000; CalcBattleResult adds the two again. FixedExp is one value for
        // the whole party, so the last item to set it wins.
        const int64_t bonus = GetCharaBonusExp(item);
        FixedCharaBonusExpTable[GetTargetCharaId(item)] = bonus;
        if (item->ItemCount > bonus)
            FixedExp = item->ItemCount - bonus;
    }
}

Ref<ClientPartyBattleResult> QuestBattles::CalcBattleResult(const CalcBattleResultSetting& setting)
{
    const MasterdataAccessor& master = Master();
    const auto result = MakeRef<ClientPartyBattleResult>();
    // Without a party the result is empty, but not null.
    if (!setting.PartyData)
        return result;
    // Has to come first: the loops below only fill in positions that UnitResults already has.
    result->Setup(*setting.PartyData);
    Spoils spoils(*result);
    for (const auto& group : setting.EnemyDatas)
        spoils.Add(*group, setting.EventType);
    // Replaces the gold gathered above and doesn't add to it: 250 from enemies and 1000 fixed make
    // 1000. Treasures, dungeon items and event items stay. Below 1 means that nothing is fixed,
    // also for both kinds of experience.
    if (setting.FixedGold >= 1)
        result->AddGold = setting.FixedGold;
    const int64_t addExp = setting.FixedExp >= 1 ? setting.FixedExp : spoils.Exp;

    const int32_t targetLv = CalcCharaLv::GetExpBonusTargetLv(
        master, setting.QuestId, setting.EventType, setting.EventId, setting.DungeonId);
    // Without a hub there is no user to take the limit from.
    const int32_t maxLv = Hub() ? GetCharaMaxLv(&Hub()->User()) : 0;
    const int64_t spiritExp =
        setting.FixedSpiritExp >= 1 ? setting.FixedSpiritExp : CalcSpiritLv::GetBattleExp(master, setting.EventType);
    // Everybody is gathered first and the levels are worked out in one go afterwards.
    List<CalcCharaLv::LvData> charas;
    List<CalcSpiritLv::LvData> spirits;
    const auto addSpirit = [&](const SpiritData* spirit)
    {
        if (spirit && spirit->SpiritId > 0)
            if (const auto lv = CalcSpiritLv::LvData::Convert(master, spirit, spiritExp))
                spirits.push_back(*lv);
    };
    for (const auto& [position, unit] : setting.PartyData->Units)
    {
        // Units that aren't the player's own gain nothing, and neither do their spirits.
        if (!unit || !unit->IsOwner() || !result->UnitResults.contains(position))
            continue;
        const int64_t charaId = unit->Chara->CharaId;
        const int64_t* fixedBonus = Find(setting.FixedCharaBonusExpTable, charaId);
        const int32_t* forcedLv = Find(setting.ForceCharaLvTable, charaId);
        // A fixed bonus wins, even one of 0. Otherwise the bonus depends on the level, and a
        // forced level goes before the unit's own.
        const int64_t bonus = fixedBonus
            ? *fixedBonus
            : CalcCharaLv::GetExpBonus(master, targetLv, forcedLv ? *forcedLv : unit->Chara->Lv, addExp);
        // The bonus is noted by itself, yet the character is raised by both: 1000 for everybody
        // and a bonus of 200 make 1200.
        result->UnitResults[position].CharaBonusExp = bonus;
        if (const auto lv = CalcCharaLv::LvData::Convert(unit->Chara, maxLv, addExp + bonus))
            charas.push_back(*lv);
        addSpirit(unit->BlessingSpirit);
    }
    // The main spirit belongs to the party and not to a unit, so it is added once, outside the
    // loop.
    addSpirit(setting.PartyData->MainSpirit);

    const auto charaLvs = CalcCharaLv::CalcLv(master, charas);
    const auto spiritLvs = CalcSpiritLv::CalcLv(master, spirits);
    for (auto& [position, unit] : result->UnitResults)
    {
        // Characters are found by their id, spirits by their unique index. A unit without a result
        // for its character is skipped together with its spirit.
        const auto* chara = unit.IsOwner() ? charaLvs.GetResultLv(unit.CharaId) : nullptr;
        if (!chara)
            continue;
        unit.CharaBeforeLvData = chara->BeforeLvData;
        unit.CharaAfterLvData = chara->AfterLvData;
        if (const auto* spirit = spiritLvs.GetResultLv(unit.SpiritUniqueIdx))
        {
            unit.SpiritBeforeLvData = spirit->BeforeLvData;
            unit.SpiritAfterLvData = spirit->AfterLvData;
        }
    }
    // The same list of results serves the main spirit; without one, the levels before and after
    // aren't touched.
    if (const auto* spirit = result->MainSpiritId > 0 ? spiritLvs.GetResultLv(result->MainSpiritUniqueIdx) : nullptr)
    {
        result->MainSpiritBeforeLvData = spirit->BeforeLvData;
        result->MainSpiritAfterLvData = spirit->AfterLvData;
    }
    return result;
}

// Gives the design data's rows the shape of drawn enemies, so that EnemySetData::Create and
// CalcBattleResult can take them. Gains stay empty, as a quest's gold and experience come from its
// battle row.
Ref<EnemyData> QuestBattles::CreateQuestBattleEnemySet(int64_t enemySetId)
{
    const auto group = MakeRef<EnemyData>(EnemyData{.EnemySetId = enemySetId});
    group->BattleEnemyDataList = List<Ref<BattleEnemyData>>::Empty();
    for (const auto& row : Master().Get<MstEnemySetRecord>().Each(enemySetId))
    {
        const auto enemy =
            MakeRef<BattleEnemyData>(BattleEnemyData{.EnemyId = row.EnemyId, .EnemySetSubId = row.SubId});
        enemy->GainItemModelList = List<Ref<ItemModel>>::Empty();
        group->BattleEnemyDataList.push_back(enemy);
    }
    return group;
}

Ref<BattleBasicData> QuestBattles::CreateQuestBattleBasicData(int64_t worldLayerId, int64_t questBattleId,
    const Ref<const MstQuestRecord>& quest, const Ref<const MstQuestElementRecord>& questElement)
{
    const MasterdataAccessor& master = Master();
    // Layer and battle may both be missing; what is read from them below then falls back to 0,
    // null or level 1.
    const auto layer = master.Get<MstWorldLayerRecord>().Get(worldLayerId);
    const auto battle = master.Get<MstQuestBattleRecord>().Get(questBattleId);
    const auto basic = MakeRef<BattleBasicData>();
    basic->PlayerName = Hub<Belongings>()->GetHeroNameInStory();
    basic->WeaponPlaceBonusSetId = layer ? layer->WeaponPlaceBonusSetId : 0;
    basic->WorldLayerId = worldLayerId;
    basic->MstBattleSettingRecord =
        battle ? master.Get<Shared::MstBattleSettingRecord>().Get(battle->BattleSettingId) : nullptr;
    // Goes from battle to setting to cutscene, and a gap at either step gives 0.
    basic->BattleCutsceneId = basic->MstBattleSettingRecord ? basic->MstBattleSettingRecord->DefaultCutsceneId : 0;
    if (const auto sns = HubHooks::CreateSnsQuestData({.EventType = MstEventTypeEnum::Normal, .QuestRecord = quest}))
        basic->SnsQuestData = *sns;
    basic->EventType = MstEventTypeEnum::Normal;
    basic->PartyData = Hub<ClientParties>()->CreateQuestClientPartyData(quest, questElement);
    basic->EncountType = BattleConstants::EncountType::Normal;
    basic->EncountDirection = BattleConstants::EncountDirection::Up;

    const auto enemies = CreateQuestBattleEnemySet(battle ? battle->EnemySetId : 0);
    // The SubIds come from the rows of the same set, so the enemies match there; one without an
    // enemy record is still left out.
    auto set = EnemySetData::Create(enemies->EnemySetId, enemies->BattleEnemyDataList);
    // A level below 1 in the row leaves the enemies at their initial level of 1.
    set.SetLv(battle ? battle->Lv : 1);
    basic->EnemySetDatas = {set};

    if (basic->PartyData)
        basic->PartyData->TakeDefaultWeapons();
    // Only these quests have a style whose star is at stake; for others the setting isn't touched.
    if (quest && quest->QuestType == MstQuestTypeEnum::RarityBreak)
    {
        const auto [styleId, rarityId] = GetQuestTargetStyle(quest, master);
        basic->BattleRarityBreakSetting = {.StyleId = styleId, .RarityId = rarityId};
    }
    const int64_t questId = quest ? quest->Id : 0;
    basic->Tutorial = HubHooks::GetNeedTutorial(MstTutorialSceneTypeEnum::QuestBattle, questId);
    // Comes last, since it needs the party and the enemies made above. It copes with a missing
    // party by itself.
    basic->ClientPartyBattleResult = CalcBattleResult({.PartyData = basic->PartyData,
        .EnemyDatas = {enemies},
        .FixedGold = battle ? battle->DropGold : 0,
        .FixedExp = battle ? battle->DropExp : 0,
        .QuestId = questId});
    return basic;
}

} // namespace App
