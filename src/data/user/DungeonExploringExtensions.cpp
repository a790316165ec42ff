/*
 * Keeps the data of a dungeon run: it fills a new run with present lists, records what happens in
 * it and answers questions about its battles, enemies and rewards. Setup comes first, since
 * several functions add to lists or use the user cache that it makes. SaveCache copies parts of
 * the user's data into that cache and ApplyCache brings them back to a user. Most lookups hand out
 * the held record itself, so a change to it is a change to the run.
 */
#include "data/user/DungeonExploringExtensions.hpp"

#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/camp.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// In words of 64 bits: 256 bits for areas and 128 for treasures.
constexpr size_t AreaWords = 4, TreasureWords = 2;

// An absent list and an empty one are different states; one that is present keeps its contents.
template <class T>
void MakePresent(T& list)
{
    if (list.IsAbsent())
        list = T::Empty();
}
template <class T>
void MakePresent(Ref<T>& record)
{
    if (!record)
        record = MakeRef<T>();
}

template <class T>
void AddOnce(List<T>& list, T value)
{
    if (std::find(list.begin(), list.end(), value) == list.end())
        list.push_back(value);
}

// Passes over null entries. The first match is returned as the list holds it, not as a copy.
template <class T, class F>
Ref<T> FindIf(const List<Ref<T>>& list, F&& isWanted)
{
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const Ref<T>& record) { return record && isWanted(*record); });
    return found == list.end() ? nullptr : *found;
}

// Adds up one field over the battles, leaving out null ones. A sum too large for the field's type
// throws instead of wrapping round.
template <class T>
T Total(const DungeonExploringBattleInfo* info, T DungeonExploringBattleData::* part)
{
    T total = 0;
    if (info)
        for (const auto& battle : info->Battles)
            if (battle && __builtin_add_overflow(total, battle->*part, &total))
                throw std::overflow_error("the battles' total");
    return total;
}

} // namespace

// Fills only what is absent, so calling it on a run under way keeps the bits and records it has.
void Setup(DungeonExploringData& run)
{
    if (run.WalkedAreaBits.IsAbsent())
        run.WalkedAreaBits = List<int64_t>(AreaWords);
    if (run.DisableTreasureBits.IsAbsent())
        run.DisableTreasureBits = List<int64_t>(TreasureWords);
    MakePresent(run.CharaStatusDatas);
    MakePresent(run.PartySupportItems);
    MakePresent(run.PickedItemModels);
    MakePresent(run.HoldTreasureSymbols);
    MakePresent(run.DramaResultUnitData);
    MakePresent(run.BattleBondUpCharaIds);
    MakePresent(run.BondResults);
    MakePresent(run.UnlockDramaSceneIds);
    MakePresent(run.BattleInfo);
    MakePresent(run.TmpUser);
    MakePresent(run.OverridePartyEdits);
    MakePresent(run.BattleChainFinishStyleIds);
    MakePresent(run.DungeonCheckLogs);
    MakePresent(run.BattleCheckLogs);
    MakePresent(run.RunAwayEnemySymbolIds);
    // TmpUser has to be made above before its cache can be reached, and the cache before its
    // lists.
    MakePresent(run.TmpUser->Cache);
    CreateCacheLists(*run.TmpUser->Cache);
}

// LotteryData is taken as passed, even when null, because Setup doesn't create one.
Ref<DungeonExploringData> CreateExploringData(int64_t worldLayerId, int64_t questId, int64_t dungeonId, int32_t partyNo,
    Ref<DungeonLotteryData> lottery, Text verifyKey)
{
    auto run = MakeRef<DungeonExploringData>();
    Setup(*run);
    run->LotteryData = std::move(lottery);
    run->QuestId = questId;
    run->WorldLayerId = worldLayerId;
    run->DungeonId = dungeonId;
    run->UsePartyNo = partyNo;
    run->VerifyKey = std::move(verifyKey);
    return run;
}

// Keeps one edit for each id. A repeated id changes only the EditType of the held edit; a new edit
// is stored itself, not copied.
void AddOverridePartyEdit(DungeonExploringData& run, const Ref<DungeonOverridePartyEdit>& partyEdit)
{
    if (!partyEdit)
        return;
    if (const auto held = GetOverridePartyEdit(&run, partyEdit->MstPartyEditRecordId))
    {
        held->EditType = partyEdit->EditType;
        return;
    }
    run.OverridePartyEdits.push_back(partyEdit);
    // Keeps the list in order of id: 5 added to 3 and 7 ends between them.
    std::stable_sort(run.OverridePartyEdits.begin(), run.OverridePartyEdits.end(),
        [](const auto& a, const auto& b) { return a->MstPartyEditRecordId < b->MstPartyEditRecordId; });
}

Ref<DungeonOverridePartyEdit> GetOverridePartyEdit(const DungeonExploringData* run, int64_t mstPartyEditRecordId)
{
    return run ? FindIf(run->OverridePartyEdits,
                     [&](const auto& edit) { return edit.MstPartyEditRecordId == mstPartyEditRecordId; })
               : nullptr;
}

// User, character and style together identify a status. The run stores a deep copy, so later
// changes to the caller's record don't reach it.
void SetCharaStatusData(DungeonExploringData& run, const Ref<CharaStatusData>& status)
{
    if (!status)
        return;
    auto& list = run.CharaStatusDatas;
    const auto same = std::find_if(list.begin(), list.end(),
        [&](const auto& held)
        {
            // Unlike the lookup below, this doesn't pass over null entries, so the list must hold
            // none.
            return held->UserId == status->UserId && held->CharaId == status->CharaId
                && held->StyleId == status->StyleId;
        });
    if (same != list.end())
        *same = Clone(status);
    else
        list.push_back(Clone(status));
}

Ref<CharaStatusData> GetCharaStatusData(
    const DungeonExploringData* run, int64_t userId, int64_t charaId, int64_t styleId)
{
    return run ? FindIf(run->CharaStatusDatas, [&](const auto& status)
                     { return status.UserId == userId && status.CharaId == charaId && status.StyleId == styleId; })
               : nullptr;
}

void AddHoldTreasureSymbol(DungeonExploringData& run, int32_t symbolNo) { AddOnce(run.HoldTreasureSymbols, symbolNo); }

void AddBattleBondUpCharaId(DungeonExploringData& run, int64_t charaId) { AddOnce(run.BattleBondUpCharaIds, charaId); }

void AddUnlockDramaSceneId(DungeonExploringData& run, int64_t dramaSceneId)
{
    AddOnce(run.UnlockDramaSceneIds, dramaSceneId);
}

void AddReadDramaSceneData(DungeonExploringData& run, const Ref<ReadDramaData>& scene)
{
    if (!scene)
        return;
    // Made here if needed, so this works even on a run that lacks the result unit.
    MakePresent(run.DramaResultUnitData);
    auto& scenes = run.DramaResultUnitData->ReadDramaDatas;
    // The first record of a scene stays; a second one with the same id is dropped.
    if (!FindIf(scenes, [&](const auto& held) { return held.DramaSceneId == scene->DramaSceneId; }))
        scenes.push_back(scene);
}

bool IsExistSymbolNo(const DungeonExploringBattleData* battle, int32_t symbolNo)
{
    // The number must be above 0, so asking for 0 finds nothing even if a battle holds 0.
    return battle && battle->CurrentType == DungeonExploringBattleData::BattleType::Symbol && battle->SymbolNo > 0
        && battle->SymbolNo == symbolNo;
}

bool IsExistSymbolNo(const DungeonExploringBattleInfo* info, int32_t symbolNo)
{
    return info
        && std::any_of(info->Battles.begin(), info->Battles.end(),
            [symbolNo](const auto& battle) { return IsExistSymbolNo(battle, symbolNo); });
}

List<int32_t> GetSymbolNoList(const DungeonExploringBattleInfo* info)
{
    // Keeps the order of the battles and any repeated numbers. Entries must not be null here.
    auto numbers = List<int32_t>::Empty();
    if (info)
        for (const auto& battle : info->Battles)
            if (battle->CurrentType == DungeonExploringBattleData::BattleType::Symbol)
                numbers.push_back(battle->SymbolNo);
    return numbers;
}

List<int64_t> GetEventBattleIds(const DungeonExploringBattleInfo* info)
{
    // Takes the battles that GetSymbolNoList leaves out for being events, again in their order and
    // with repeats.
    auto ids = List<int64_t>::Empty();
    if (info)
        for (const auto& battle : info->Battles)
            if (battle->CurrentType == DungeonExploringBattleData::BattleType::EventBattle)
                ids.push_back(battle->EventBattleId);
    return ids;
}

int32_t GetTotalContinueNum(const DungeonExploringBattleInfo* info)
{
    return Total(info, &DungeonExploringBattleData::ContinueNum);
}
int64_t GetTotalUsePayGemNum(const DungeonExploringBattleInfo* info)
{
    return Total(info, &DungeonExploringBattleData::UsePayGemNum);
}
int64_t GetTotalUseFreeGemNum(const DungeonExploringBattleInfo* info)
{
    return Total(info, &DungeonExploringBattleData::UseFreeGemNum);
}

// Gives a user the lists that the cache works with; those already present are untouched.
void CreateCacheLists(UserData& user)
{
    MakePresent(user.Charas);
    MakePresent(user.Spirits);
    MakePresent(user.CharaBonds);
    MakePresent(user.WorldLayerBonds);
    MakePresent(user.Keywords);
    MakePresent(user.DramaScenes);
    MakePresent(user.DramaFlags);
    MakePresent(user.DungeonEventFlags);
}

namespace
{

// Hands each record to the setter for its kind and clears no list itself. Drama flags and dungeon
// event flags aren't part of the copy. Saving and applying both go through here, so a kind added
// here travels both ways.
void CopySnapshot(const UserData& from, UserData& to)
{
    const auto copy = [&to](const auto& list, auto set)
    {
        for (const auto& record : list)
            set(to, record);
    };
    copy(from.Charas, SetCharaData);
    copy(from.Spirits, SetSpiritData);
    copy(from.CharaBonds, SetCharaBondData);
    copy(from.WorldLayerBonds, SetWorldLayerBondData);
    copy(from.Keywords, SetKeywordData);
    copy(from.DramaScenes, SetDramaSceneData);
}

} // namespace

void SaveCache(DungeonExploringUserDataCache& cache, const UserData* original)
{
    // Without a cache user nothing is saved; Setup is what creates it.
    if (original && cache.Cache)
        CopySnapshot(*original, *cache.Cache);
}

void ApplyCache(const DungeonExploringUserDataCache& cache, UserData* original)
{
    if (!original)
        return;
    // Done even when there is no cache to apply, so the user has these lists present afterwards
    // either way.
    CreateCacheLists(*original);
    if (cache.Cache)
        CopySnapshot(*cache.Cache, *original);
}

void RemoveDramaFlag(DungeonExploringUserDataCache& cache, int64_t dramaFlagId)
{
    if (!cache.Cache)
        return;
    auto& flags = cache.Cache->DramaFlags;
    // Takes out the first flag with this id; an unknown id changes nothing.
    const auto found =
        std::find_if(flags.begin(), flags.end(), [&](const auto& flag) { return flag->DramaFlagId == dramaFlagId; });
    if (found != flags.end())
        flags.erase(found);
}

Ref<TreasureData> GetTreasureData(const DungeonLotteryData* lottery, int32_t symbolNo)
{
    return lottery ? FindIf(lottery->TreasureDataList, [&](const auto& data) { return data.SymbolNo == symbolNo; })
                   : nullptr;
}

Ref<EnemyData> GetEnemyData(const DungeonLotteryData* lottery, int32_t symbolNo)
{
    // Enemies of symbols and of event battles stand in the same list. The check for a number above
    // 0 keeps a question for 0 from finding an entry that merely has no number of this sort; the
    // event lookup below does the same.
    return lottery && symbolNo > 0
        ? FindIf(lottery->EnemyDataList, [&](const auto& data) { return data.SymbolNo == symbolNo; })
        : nullptr;
}

Ref<EnemyData> GetEventEnemyData(const DungeonLotteryData* lottery, int64_t eventBattleId)
{
    return lottery && eventBattleId > 0
        ? FindIf(lottery->EnemyDataList, [&](const auto& data) { return data.EventBattleId == eventBattleId; })
        : nullptr;
}

List<Ref<ItemModel>> GetItemModels(const DungeonResultData* result)
{
    auto items = List<Ref<ItemModel>>::Empty();
    if (result)
        for (const auto* list : {&result->Treasures, &result->Enemys})
            std::copy_if(list->begin(), list->end(), std::back_inserter(items),
                [](const Ref<ItemModel>& item) { return item != nullptr; });
    return items;
}

bool IsValidCamp(const DungeonResultData* result) { return result && IsValidCamp(result->Camp.get()); }

} // namespace Shared
