/*
 * Keeps the state of one dungeon run in DungeonExploring and writes it to a file under a name that
 * the server gives. A run counts once Valid is set, which BeginDungeonExploring does after copying
 * the player's progress in that dungeon. Setters check this first and otherwise do nothing. Flags
 * raised on the way go to a cache inside the run, and queries look there before they turn to the
 * player's data. Saving needs both that cache and a usable file name, so the run must have begun
 * and the name must be set beforehand.
 */
#include "hub/quest/PlayingQuest.hpp"

#include "base/SafeFile.hpp"
#include "core/ErrorBase.hpp"
#include "core/ErrorManager.hpp"
#include "data/queries/battle/StatusParam.hpp"
#include "data/queries/dungeon/MstDungeonParamRecordExtensions.hpp"
#include "data/rules/common/BitUtil.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/user/CharaStatusDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/PartyDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/Platform.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "storage/Savedata.hpp"

#include <algorithm>

namespace App
{

namespace
{

std::string GetDungeonSaveDirName() { return FileUtil::GetDocumentsPath() + "/Dx"; }

// Without its file a run that breaks off would go on from before.
class RunSaveError final : public ErrorBase
{
public:
    RunSaveError() : ErrorBase(0, "the run can't be saved") {}
    void Retry() override
    {
        ErrorBase::Retry();
        // A save that fails again requests this error anew, so the retry can be repeated until the
        // file is written.
        Hub<PlayingQuest>()->SaveDungeonData();
    }
};

} // namespace

PlayingQuest::PlayingQuest()
{
    // Clearing the work data drops the file name as well as the run, while a replacement of the
    // player's data below drops the run alone and keeps the name.
    _onClearWorkData.Add({this, [this]
        {
            ClearExploringSaveFileName();
            ClearDungeonExploring();
        }});
    _onReplaced.Add({this, &PlayingQuest::ClearDungeonExploring}); // a run belongs to the data it began with
}

PlayingQuest::PlayingQuestState PlayingQuest::CheckPlayingQuestDataValid() const
{
    const PlayingQuestData* quest = User().PlayingQuestData;
    const bool isEntered = quest && quest->Enable;
    // Testing isEntered first also guards the pointer. A quest entered with another app version
    // gives IsResumable false and IsEntered true, so a caller can tell it from no quest at all.
    return {isEntered && quest->AppVersion == AppFacts::Version() && quest->QuestId > 0
            && !quest->ExploringFileName.empty(),
        isEntered};
}

Routine PlayingQuest::SendQuestCancel(int64_t questId, int64_t questElementSubId)
{
    ProtocolQuestResultRequest request;
    request.QuestId = questId;
    request.QuestElementSubId = questElementSubId;
    request.QuestResultType = ProtocolQuestResultRequest::QuestResultTypeEnum::Lose;
    // Runs before the answer is merged, so that the server's changes land on the restored data and
    // aren't undone by the restoring.
    const auto restore = [this](const auto&) { RestoreUserData(); };
    return Ask(std::move(request), {.BeforeMerge = {this, restore}});
}

// ---- the run

void PlayingQuest::BeginDungeonExploring(const Ref<DungeonExploringData>& run)
{
    // A null run or a dungeon that the player's data lack returns here, and the run held until now
    // stays as it was.
    const auto dungeon = run ? GetDungeonData(&User(), run->DungeonId) : nullptr;
    if (!dungeon)
        return;
    // The run starts from what the player's record of the dungeon says about walked areas,
    // treasures and switches, not from whatever these fields held on arrival.
    run->WalkedAreaBits = dungeon->WalkedAreaBits;
    run->DisableTreasureBits = dungeon->DisableTreasureBits;
    run->WaledAreaRate = dungeon->WaledAreaRate;
    run->GimmickSwitchBit = dungeon->GimmickSwitchBit;
    run->AppVersion = std::string(AppFacts::Version());
    run->Valid = true;
    Setup(*run);
    DungeonExploring = run;
}

void PlayingQuest::ApplyDungeonExploringCache()
{
    // A cache implies a valid run with a TmpUser, so neither needs a check of its own here.
    if (RunCache())
        ApplyCache(*DungeonExploring->TmpUser, &LiveUser());
}

// The pointer belongs to the run: don't keep it across a change of DungeonExploring. Null stands
// for no valid run, no TmpUser or no cache.
const UserData* PlayingQuest::RunCache() const
{
    return IsValidDungeonExploring() && DungeonExploring->TmpUser ? DungeonExploring->TmpUser->Cache.get() : nullptr;
}

// For someone outside the run the result is a new object that the run doesn't hold, so changes to
// it are not saved. ExistCharaStatusData tells the two cases apart.
Ref<CharaStatusData> PlayingQuest::GetCharaStatusData(int64_t userId, int64_t charaId, int64_t styleId) const
{
    const auto status =
        IsValidDungeonExploring() ? Shared::GetCharaStatusData(DungeonExploring, userId, charaId, styleId) : nullptr;
    return status ? status
                  : MakeRef<CharaStatusData>(CharaStatusData{.UserId = userId, .CharaId = charaId, .StyleId = styleId});
}

bool PlayingQuest::ExistCharaStatusData(int64_t userId, int64_t charaId, int64_t styleId) const
{
    return IsValidDungeonExploring() && Shared::GetCharaStatusData(DungeonExploring, userId, charaId, styleId);
}

int64_t PlayingQuest::CalcMaxHp(const ClientPartyUnitData& unit)
{
    return CharacterParameter(unit).GetStatusParam().GetParam(MstCharaStatusTypeEnum::MaxHitPoint);
}

// Without a status the maximum comes back unchanged.
int64_t PlayingQuest::AdjustMaxHp(int64_t maxHp, const CharaStatusData* status)
{
    return status ? GetAdjustMaxHp(status, maxHp) : maxHp;
}

void PlayingQuest::SetTempDungeonEventFlag(int64_t dungeonId, int64_t dungeonEventFlagId)
{
    // A flag without a master record is dropped, so that the cache holds none that the design data
    // don't know.
    if (RunCache() && Master().Get<MstDungeonEventFlagRecord>().Get(dungeonEventFlagId))
        SetDungeonEventFlagData(*DungeonExploring->TmpUser->Cache,
            MakeRef<DungeonEventFlagData>(DungeonEventFlagData{
                .DungeonId = dungeonId, .DungeonEventFlagId = dungeonEventFlagId, .Achieved = true}));
}

bool PlayingQuest::IsDungeonEventFlagOn(int64_t dungeonId, int64_t dungeonEventFlagId) const
{
    // An entry in the run's cache decides even when it says not achieved; the player's own data
    // are asked when there is no entry. Outside a run the cache passed here is null.
    const auto flag = GetDungeonEventFlagData(RunCache(), dungeonId, dungeonEventFlagId);
    return flag ? flag->Achieved : IsAchievedDungeonEventFlag(&User(), dungeonId, dungeonEventFlagId);
}

void PlayingQuest::SetTempDramaFlag(int64_t dramaFlagId)
{
    if (RunCache() && Master().Get<MstDramaFlagRecord>().Get(dramaFlagId))
        SetDramaFlagData(*DungeonExploring->TmpUser->Cache,
            MakeRef<DramaFlagData>(DramaFlagData{.DramaFlagId = dramaFlagId, .Achieved = true}));
}

bool PlayingQuest::IsDramaFlagOn(int64_t dramaFlagId) const
{
    // The same precedence as for event flags: first the run's cache, then the player's data.
    const auto flag = GetDramaFlagData(RunCache(), dramaFlagId);
    return flag ? flag->Achieved : IsAchievedDramaFlag(&User(), dramaFlagId);
}

void PlayingQuest::SetDungeonExploringHoldTreasure(int32_t symbolNo)
{
    if (IsValidDungeonExploring())
        AddHoldTreasureSymbol(*DungeonExploring, symbolNo);
}

// Marks the spot as picked, counts the item up or adds it, and returns what the party now holds.
// Outside a run the list is empty.
List<Ref<PartySupportItemData>> PlayingQuest::SetDungeonExploringPickedSupportItem(
    int64_t supportItemId, int32_t symbolNo)
{
    auto held = List<Ref<PartySupportItemData>>::Empty();
    if (!IsValidDungeonExploring())
        return held;
    // The spot is marked before the item is looked up, so it counts as picked even when the item
    // has no master record.
    BitUtil::SimpleLong picked{DungeonExploring->PickedSupportItemBit};
    picked.Set(symbolNo, true);
    DungeonExploring->PickedSupportItemBit = picked.Bit;

    auto& items = DungeonExploring->PartySupportItems;
    const auto same = std::ranges::find(items, supportItemId, [](const auto& item) { return item->Id; });
    if (same != items.end())
        Add(**same, 1);
    else if (const auto row = Master().Get<MstItemPartySupportRecord>().Get(supportItemId))
        items.push_back(
            MakeRef<PartySupportItemData>(PartySupportItemData{.Id = supportItemId, .Current = 1, .Max = row->MaxNum}));
    // Copies, so that a caller who changes the returned items doesn't change the run's.
    for (const auto& item : items)
        held.push_back(Clone(item));
    return held;
}

void PlayingQuest::SetDungeonExploringSupportItem(const ClientPartySupportItem& item)
{
    if (!IsValidDungeonExploring())
        return;
    // The list is replaced, not merged: items that the party no longer holds vanish from the run.
    // Each entry is cloned to keep the two sides apart.
    DungeonExploring->PartySupportItems = List<Ref<PartySupportItemData>>::Empty();
    for (const auto& held : item.Items)
        DungeonExploring->PartySupportItems.push_back(Clone(held));
}

void PlayingQuest::SetDungeonExploringCharaStatusDatas(List<Ref<CharaStatusData>> statuses)
{
    // An absent list leaves the statuses alone, whereas one that is present but empty replaces
    // them.
    if (IsValidDungeonExploring() && !statuses.IsAbsent())
        DungeonExploring->CharaStatusDatas = std::move(statuses);
}

void PlayingQuest::SetDungeonExploringWalkedAreaBits(List<int64_t> bits, int64_t rate)
{
    // Bits and rate belong together, so an empty list leaves the rate untouched too.
    if (!IsValidDungeonExploring() || bits.empty())
        return;
    DungeonExploring->WalkedAreaBits = std::move(bits);
    DungeonExploring->WaledAreaRate = rate;
}

void PlayingQuest::SetDungeonExploringGimmickSwitchBit(int64_t bit)
{
    if (IsValidDungeonExploring())
        DungeonExploring->GimmickSwitchBit = bit;
}

void PlayingQuest::SetDungeonExploringPickedItem(int32_t symbolNo, MstDungeonItemKindEnum itemKind)
{
    // Each spot number is filled once; a second call for it keeps the first item. Numbers below 1
    // are ignored.
    if (symbolNo < 1 || !IsValidDungeonExploring() || DungeonExploring->PickedItemModels.contains(symbolNo))
        return;
    const MasterdataAccessor& master = Master();
    const auto kind = GetRecord(master.Get<MstDungeonItemKindParamRecord>(), itemKind);
    const auto item = kind && kind->Count > 0 && kind->RewardId > 0
        ? CreateItemModel(master.Get<MstRewardRecord>().Get(kind->RewardId))
        : nullptr;
    if (!item)
        return;
    // The kind multiplies the reward's own amount: a reward of 5 with a kind count of 3 is kept as
    // 15.
    item->ItemCount *= kind->Count;
    DungeonExploring->PickedItemModels[symbolNo] = item;
}

void PlayingQuest::AddDungeonCheckLog(const DungeonCheckLog& log)
{
    if (IsValidDungeonExploring())
        DungeonExploring->DungeonCheckLogs.push_back(MakeRef<DungeonCheckLog>(log));
}

// ---- its file

std::string PlayingQuest::GetSavePath() const
{
    // A name with a slash is turned down, so the file lies directly in the run directory, where
    // DeleteDungeonData clears it. An empty result tells saving and loading to do nothing.
    const bool isPlainName =
        IsInnerPath(_playingQuestSaveFileName) && _playingQuestSaveFileName.find('/') == Text::npos;
    return isPlainName ? GetDungeonSaveDirName() + "/" + _playingQuestSaveFileName : std::string();
}

void PlayingQuest::SaveDungeonData()
{
    SavedataWithHash<DungeonSaveData> save;
    save.Path = GetSavePath();
    save.Type = SerializeType::MessagePack;
    if (save.Path.empty() || !RunCache())
        return;
    // The run's cache is brought up to date from the player's data before the run is written,
    // since the file holds the run and not the whole player.
    SaveCache(*DungeonExploring->TmpUser, &User());
    QuestTotals& totals = *Hub<QuestTotals>();
    // Must precede the save below, which stores the counter as it stands at that moment.
    totals.UpdateQuestMissionCounter();
    save.Save(MakeRef<DungeonSaveData>(
        DungeonSaveData{.ExploringData = DungeonExploring, .QuestMissionCounter = totals.QuestMissionCounter}));
    if (save.IsError)
        ErrorManager::Instance()->RequestError(MakeRef<RunSaveError>());
}

// Hands back the file's content without making it the current run; the caller has to put
// ExploringData in place. Setup is applied here, as BeginDungeonExploring does for a new run. A
// file without ExploringData is still returned.
Ref<DungeonSaveData> PlayingQuest::LoadDungeonData() const
{
    SavedataWithHash<DungeonSaveData> save;
    save.Path = GetSavePath();
    save.Type = SerializeType::MessagePack;
    const auto loaded = save.Path.empty() ? nullptr : save.Load();
    if (loaded && loaded->ExploringData)
        Setup(*loaded->ExploringData);
    return loaded;
}

// Empties the directory instead of removing one file, so it needs no file name and works after the
// name has been cleared.
void PlayingQuest::DeleteDungeonData() { FileUtil::CleanDirectory(GetDungeonSaveDirName()); }

} // namespace App
