/*
 * Works out what a party carries during a dungeon run and books the outcome of each fight and
 * story scene. The run held by PlayingQuest is the shared state: its lottery data says what a
 * symbol number stands for, its battle log says which fights count, and the tally joins the two by
 * number. A won fight therefore has to be logged before its loot shows up in the tally. Fights and
 * scenes write to the run and to the player's data, and without a valid run the public methods
 * change nothing.
 */
#include "hub/dungeon/DungeonRewards.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Sorts what was found into what the party is shown to carry; the rest shows in the result alone.
class Loot
{
public:
    // Nothing here remembers what was added, so the same treasure or enemy group passed twice
    // counts twice.
    DungeonRewardInfo Info;

    void Add(const TreasureData* treasure)
    {
        const ItemModel* item = treasure ? treasure->TreasureItemModel.get() : nullptr;
        if (!item)
            return;
        // A weapon counts as one whatever its ItemCount says, while the two kinds of material
        // count by ItemCount: a chest with 5 of them adds 5. Anything else goes to AddCounted,
        // which drops what is neither gold nor an Escape item.
        if (IsWeapon(item))
            Info.Treasure.Add(treasure->ModelId, *item, 1);
        else if (item->ItemType == MstItemTypeEnum::SpiritMaterial || item->ItemType == MstItemTypeEnum::WeaponMaterial)
            Info.Treasure.Add(treasure->ModelId, *item, int32_t(item->ItemCount));
        else
            AddCounted(item);
    }
    void Add(const EnemyData* enemies)
    {
        // A group whose enemy list is absent is skipped whole, its BattleRewardList included.
        if (!enemies || enemies->BattleEnemyDataList.IsAbsent())
            return;
        for (const auto& reward : enemies->BattleRewardList)
            AddCounted(reward);
        for (const auto& enemy : enemies->BattleEnemyDataList)
        {
            // A drop counts only if it is a weapon. The gained items are counted beside it, so one
            // enemy can add a chest and gold at once.
            if (IsWeapon(enemy->DropItemModel))
                AddDroppedWeapon(*enemy);
            for (const auto& item : enemy->GainItemModelList)
                AddCounted(item);
        }
    }
    void AddCounted(const ItemModel* item)
    {
        if (IsGold(item))
            Info.FreeGold += item->ItemCount;
        else if (IsEventItem(item, MstEventTypeEnum::Escape))
            Info.EventItemNum += item->ItemCount;
    }

private:
    // Changes the enemy it is given, not just Info. Doing it again sets the same chest, since the
    // id comes from master data alone.
    void AddDroppedWeapon(BattleEnemyData& enemy)
    {
        // The chest is found in two steps, from weapon to rarity to TreasureModelId. If a record
        // is missing or the id is below 1, the weapon isn't counted at all.
        const auto weapon = Master().Get<MstWeaponRecord>().Get(enemy.DropItemModel->ItemId);
        const auto rarity = weapon ? Master().Get<MstWeaponRarityRecord>().Get(weapon->RarityId) : nullptr;
        if (!rarity || rarity->TreasureModelId < 1)
            return;
        enemy.TreasureModelId = rarity->TreasureModelId; // the chest to be shown for it from now on
        Info.Treasure.Add(enemy.TreasureModelId, *enemy.DropItemModel, 1);
    }
};

// A row with a DramaEventId of 0 or less holds for the whole scene. One with id 7 holds only if
// event 7 is in the result.
template <class Row>
bool Applies(const Ref<const Row>& row, const DramaResult& result)
{
    return row->DramaEventId <= 0 || result.IsExistDramaEventId(row->DramaEventId);
}

} // namespace

DungeonRewardInfo DungeonRewards::CalcDungeonHoldRewardInfo()
{
    Loot loot;
    const PlayingQuest& playing = *Hub<PlayingQuest>();
    // Without a valid run or its lottery data the answer is an empty tally, not a failure.
    if (!playing.IsValidDungeonExploring() || !playing.DungeonExploring->LotteryData)
        return loot.Info;
    const DungeonExploringData& run = *playing.DungeonExploring;
    // Treasures and enemies are only numbers in the run, so their contents are looked up in
    // LotteryData. Picked items carry their own contents and need no lookup.
    for (const int32_t symbolNo : run.HoldTreasureSymbols)
        loot.Add(GetTreasureData(run.LotteryData, symbolNo));
    for (const auto& [symbolNo, item] : run.PickedItemModels)
        loot.AddCounted(item);
    // LogBattle writes such numbers for won fights only, so a lost fight brings no loot here.
    for (const int32_t symbolNo : GetSymbolNoList(run.BattleInfo))
        loot.Add(GetEnemyData(run.LotteryData, symbolNo));
    for (const int64_t battleId : GetEventBattleIds(run.BattleInfo))
        loot.Add(GetEventEnemyData(run.LotteryData, battleId));
    return loot.Info;
}

// ---- fights

void DungeonRewards::SetDungeonBattleResult(const DungeonBattle& battle, const BattleResultData& result,
    ClientPartyData& party, const ClientPartyBattleResult& calculated)
{
    const PlayingQuest& playing = *Hub<PlayingQuest>();
    if (!playing.IsValidDungeonExploring())
        return;
    DungeonExploringData& run = *playing.DungeonExploring;
    const bool isWon = battle.ResultType == DungeonBattleResultType::Win;
    // Only a win is logged and raises levels in the player's data. A lost event battle of the
    // destiny kind takes back the chosen route instead.
    if (isWon && run.LotteryData)
    {
        LogBattle(battle, result, party);
        TakeLevels(calculated);
    }
    else if (battle.ResultType == DungeonBattleResultType::Lose && battle.EventBattleId >= 0
        && IsBattleTypeDestiny(
            GetRecord(Master().Get<MstDungeonEventBattleRecord>(), battle.EventBattleId, battle.DungeonId)))
        ForgetRoute(battle.WorldLayerId);

    for (const auto& [position, unit] : party.Units)
    {
        if (!unit)
            continue;
        // Has to be read before the updates below, because they change the unit in place and the
        // old maximum would be gone.
        const int64_t oldMaxHp = PlayingQuest::CalcMaxHp(*unit);
        // Results are matched by party position. A unit without a result, or one that isn't the
        // player's own, keeps its levels.
        if (const auto after = calculated.UnitResults.find(position);
            after != calculated.UnitResults.end() && after->second.IsOwner())
        {
            if (unit->Chara)
                after->second.CharaAfterLvData.Update(*unit->Chara);
            if (unit->BlessingSpirit)
                after->second.SpiritAfterLvData.Update(*unit->BlessingSpirit);
        }
        if (!unit->Status)
            continue;
        // A new level heals by what it adds, but gives nothing back that the run has taken.
        const int64_t newMaxHp = isWon ? PlayingQuest::CalcMaxHp(*unit) : oldMaxHp;
        const int64_t most = PlayingQuest::AdjustMaxHp(newMaxHp, unit->Status);
        // With 400 HP and a maximum that grows from 1000 to 1100, the unit gets 500, or 450 if
        // that is the adjusted ceiling. A fallen unit stays at 0, and after a loss both maxima are
        // equal, so nothing is healed.
        if (unit->Status->Hp >= 1 && unit->IsOwner() && newMaxHp > oldMaxHp && most >= 1)
            unit->Status->Hp = std::min(most, unit->Status->Hp + newMaxHp - oldMaxHp);
        // Done for each unit that has a status, healed or not, so that the run holds the state in
        // which the party leaves the fight.
        SetCharaStatusData(run, unit->Status);
    }
    if (party.MainSpirit)
    {
        party.MainSpirit = Clone(party.MainSpirit); // it may be the player's own record
        // Only the clone takes the levels here. The record in the player's data gets them in
        // TakeLevels, and only after a win.
        calculated.MainSpiritAfterLvData.Update(*party.MainSpirit);
    }
    Hub<PlayingQuest>()->SetDungeonExploringSupportItem(party.SupportItem);
}

// Adds entries to the run's battle log, one for each new symbol and one for an event battle. It
// needs a valid run with lottery data, which the caller has checked.
void DungeonRewards::LogBattle(
    const DungeonBattle& battle, const BattleResultData& result, const ClientPartyData& party)
{
    DungeonExploringData& run = *Hub<PlayingQuest>()->DungeonExploring;
    using BattleType = DungeonExploringBattleData::BattleType;
    // The entry is appended first and then returned, so the caller can still fill in SymbolNo or
    // EventBattleId on the same shared object.
    const auto log = [&](BattleType type, bool isWithCosts)
    {
        const auto entry = MakeRef<DungeonExploringBattleData>(DungeonExploringBattleData{.CurrentType = type});
        if (isWithCosts)
        {
            entry->ContinueNum = result.ContinueCount;
            entry->UsePayGemNum = result.UsePayGem;
            entry->UseFreeGemNum = result.UseFreeGem;
        }
        for (const auto& [position, unit] : party.Units)
            if (unit && unit->Style)
                entry->Units[position] = MakeRef<DungeonExploringBattleUnitData>(DungeonExploringBattleUnitData{
                    .Position = unit->Position, .UserId = unit->UserId, .StyleId = unit->Style->StyleId});
        run.BattleInfo->Battles.push_back(entry);
        return entry;
    };
    // Several symbols can be met in one fight, but its continues and gems were spent once. For new
    // symbols 3, 4 and 5 only the entry of 3 gets the costs; if 3 is skipped, they go to 4.
    bool isFirst = true;
    // A symbol that is already logged is passed over, which keeps its loot from counting twice.
    for (const int32_t symbolNo : battle.SymbolNos)
        if (!IsExistSymbolNo(run.BattleInfo, symbolNo) && GetEnemyData(run.LotteryData, symbolNo))
            log(BattleType::Symbol, std::exchange(isFirst, false))->SymbolNo = symbolNo;
    if (battle.EventBattleId >= 1 && GetEventEnemyData(run.LotteryData, battle.EventBattleId))
        log(BattleType::EventBattle, true)->EventBattleId = battle.EventBattleId;
}

// Each record is copied, updated and stored through LiveUser, so whoever still holds the old
// record doesn't see it change.
void DungeonRewards::TakeLevels(const ClientPartyBattleResult& calculated)
{
    const auto takeSpirit = [this](int64_t uniqueIdx, const CalcSpiritLv::LvData& after)
    {
        // An index with no spirit behind it does nothing, so the callers needn't check whether one
        // was equipped.
        if (const auto held = GetSpiritData(&User(), uniqueIdx))
        {
            const auto spirit = MakeRef<SpiritData>(*held);
            after.Update(*spirit);
            SetSpiritData(LiveUser(), spirit);
        }
    };
    for (const auto& [position, unit] : calculated.UnitResults)
    {
        // Results of units that belong to someone else must not reach the player's records.
        if (!unit.IsOwner())
            continue;
        if (const auto held = GetCharaData(&User(), unit.CharaId))
        {
            const auto chara = MakeRef<CharaData>(*held);
            unit.CharaAfterLvData.Update(*chara);
            SetCharaData(LiveUser(), chara);
        }
        takeSpirit(unit.SpiritUniqueIdx, unit.SpiritAfterLvData);
    }
    // The main spirit belongs to the party and not to a unit, so the loop above doesn't cover it.
    takeSpirit(calculated.MainSpiritUniqueIdx, calculated.MainSpiritAfterLvData);
}

void DungeonRewards::ForgetRoute(int64_t worldLayerId)
{
    DungeonExploringData& run = *Hub<PlayingQuest>()->DungeonExploring;
    const auto destiny = GetDestinyRecord(Master(), worldLayerId);
    if (!destiny)
        return;
    run.SelectDestinyRouteType = MstDestinyRouteTypeFlags::Invalid; // the Question will be asked again
    // Flags of all the destiny's routes are removed, not just those of the chosen one. They are
    // taken from the run's TmpUser.
    for (const auto& route : GetRouteRecords(destiny, Master()))
        if (route->RouteSaveDramaFlagId >= 1)
            RemoveDramaFlag(*run.TmpUser, route->RouteSaveDramaFlagId);
}

// ---- stories

DungeonRewards::DungeonDramaResult DungeonRewards::SetDungeonDramaResult(
    int64_t questId, int64_t worldLayerId, const DramaResult& result)
{
    DungeonDramaResult drama;
    PlayingQuest& playing = *Hub<PlayingQuest>();
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(result.DramaSceneId);
    if (!scene || scene->Id <= 0 || !playing.IsValidDungeonExploring())
        return drama;
    DungeonExploringData& run = *playing.DungeonExploring;
    DramaResultUnit& report = *run.DramaResultUnitData;

    // A choice is kept only on a layer with a destiny record, the same record that ForgetRoute
    // needs to clear it.
    if (result.ChoiceDestinyRoute != MstDestinyRouteTypeFlags::Invalid && GetDestinyRecord(Master(), worldLayerId))
        run.SelectDestinyRouteType = result.ChoiceDestinyRoute;
    for (const int64_t flagId : result.DramaFlags)
        playing.SetTempDramaFlag(flagId);
    // Bonds rise only while the run's report has no set for this scene. The sets copied in below
    // are what this check reads next time, so it must come before the copying.
    if (std::ranges::none_of(report.SceneSets, [&](const auto& set) { return set->DramaSceneId == scene->Id; }))
    {
        const auto up = Hub<Bonds>()->SetDramaResultBondUp(result);
        drama.BondResult = up.Result;
        std::ranges::copy(up.Setting.SceneSets, std::back_inserter(report.SceneSets));
    }
    drama.UnlockDramaResult.BondUpCharaIds = CalcBond::GetCharaIds(drama.BondResult);
    // A repeated scene is entered as well, with an empty bond result.
    run.BondResults.push_back(MakeRef<CalcBond::Result>(drama.BondResult));
    std::ranges::copy(result.GetDramaEventSets(), std::back_inserter(report.DramaEventSets));
    StoryProgress& stories = *Hub<StoryProgress>();
    stories.SetDramaResultKeyword(result);

    // The map is keyed by EditId, so if two rows that apply name the same edit, the later one
    // wins.
    for (const auto& edit : GetPartyEditRecords(scene, Master()))
        if (Applies(edit, result) && Master().Get<MstPartyEditRecord>().Get(edit->EditId) && edit->EditId >= 1)
            drama.PartyEdits[edit->EditId] = edit->EditType;
    for (const auto& param : GetPartyParamRecords(scene, Master()))
    {
        if (!Applies(param, result))
            continue;
        // Values are assigned, not summed: rows of 10 and then 20 for the same type give 20.
        if (param->ParamType == MstDramaScenePartyParamTypeEnum::AddHpRate)
            drama.AddHpRate = param->ParamValue;
        else if (param->ParamType == MstDramaScenePartyParamTypeEnum::AddOdValue)
            drama.AddOdValue = param->ParamValue;
    }

    // The reading is stored before the unlocks are asked for, so they are worked out with this
    // scene already marked.
    stories.SetDramaResultRead(result);
    AddReadDramaSceneData(run, result.GetReadDramaData());
    drama.UnlockDramaResult.UnlockDramaSceneIds =
        stories.SetDramaResultUnlockDrama(questId, worldLayerId, result.GetDramaEventSets());
    // The run keeps the unlocked scenes for itself, beside the list that goes back to the caller.
    for (const int64_t id : drama.UnlockDramaResult.UnlockDramaSceneIds)
        AddUnlockDramaSceneId(run, id);
    return drama;
}

} // namespace App
