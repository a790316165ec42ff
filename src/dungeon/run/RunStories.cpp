/*
 * Plays a story in the middle of a run and lets its outcome take effect on the party.
 * UpdateDramaWait leads: it plays the scene, stores the gains, rebuilds the party, heals it, tells
 * of bonds and then brings the field back with figures that fit the new party. The order is part
 * of the work, since each step uses what the one before has left. Tutorial images and the list of
 * learned words are separate entries beside it.
 */
#include "dungeon/run/RunStories.hpp"

#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "dungeon/core/FieldRecovery.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/hud/DungeonAdvLoading.hpp"
#include "dungeon/run/RunParty.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

using DisplayFlag = IDungeonSystem::DisplayFlag;

// A drama without a result stores no gains and tells of no bonds, but the party is still refreshed
// and the field still comes back. Otherwise the run would stay hidden.
Routine RunStories::UpdateDramaWait(int64_t dramaSceneId, bool /*isPlayDeactive*/)
{
    const auto party = Dungeon<RunParty>();
    const auto setting = Hub<DramaSettings>()->CreateDungeonDramaSetting(
        _dungeonInfo.WorldLayerId, _dungeonInfo.PartyData->GetCharaIds(), dramaSceneId, _dungeonInfo.QuestId);
    if (!setting)
        co_return;
    // Has to be read before the story plays: NoticeStoryGains compares against it at the end.
    const int64_t bondsBefore = party->GetGainBondNum();
    const auto result = co_await PlayDrama(setting);

    DungeonRewards::DungeonDramaResult gained;
    if (result)
    {
        gained = Hub<DungeonRewards>()->SetDungeonDramaResult(_dungeonInfo.QuestId, _dungeonInfo.WorldLayerId, *result);
        // The edits go into the stored run before UpdatePartyData creates the party again.
        for (const auto& [editId, type] : gained.PartyEdits)
            AddOverridePartyEdit(*Hub<PlayingQuest>()->DungeonExploring,
                MakeRef<DungeonOverridePartyEdit>(
                    DungeonOverridePartyEdit{.MstPartyEditRecordId = editId, .EditType = type}));
    }
    party->UpdatePartyData();
    // Follows the refresh because it changes the Status of units in PartyData. Done earlier, it
    // could touch units that are about to be replaced.
    RecoverParty(gained.AddHpRate, gained.AddOdValue);
    if (result)
        co_yield TellOfBonds(gained, result);

    const auto field = Dungeon<FieldRun>();
    // PlayDrama switched this canvas off, and nothing else here switches it on again.
    if (_basicRoot->UICameraCanvas)
        _basicRoot->UICameraCanvas->SetEnabled(true);
    field->SetDisplay(DisplayFlag::All, true);
    // Enemies stay out of sight while the party's figures are exchanged, and return on the last
    // line.
    UIUtil::SetDisplay(_basicRoot->EnemyRoot, false);
    // Must precede UpdateActorModel, so that the figures are made for those who have stepped in.
    party->SwapClientPartyData();
    co_yield party->UpdateActorModel();
    party->NoticeStoryGains(dramaSceneId, bondsBefore);
    UIUtil::SetDisplay(_basicRoot->EnemyRoot, true);
}

// Ends behind the loading screen.
Reply<Ref<DramaResult>> RunStories::PlayDrama(Ref<DramaSetting> setting)
{
    // One loading screen is enough: the story's own is started only if the general one isn't up
    // already.
    if (!NowLoading::Instance()->IsShow() && _basicRoot->AdvLoading)
        co_yield _basicRoot->AdvLoading->StartIn();
    const auto field = Dungeon<FieldRun>();
    field->SetDisplay(DisplayFlag::All, true);
    if (_basicRoot->UICameraCanvas)
        _basicRoot->UICameraCanvas->SetEnabled(false);
    // Both are captured by value, so the callback doesn't depend on the members at the moment the
    // player calls it. It acts on hiding alone, and UpdateDramaWait does the showing.
    const auto hide = [field, loading = _basicRoot->AdvLoading](bool isShown)
    {
        if (isShown) // once the story's gains are counted
            return;
        field->SetDisplay(DisplayFlag::All, false);
        UIUtil::SetDisplay(loading, false);
    };
    co_return co_await DramaManager::Instance()->PlayToEnd(setting,
        {.ShowScreen = {field, hide},
            .CaptureCamera = _basicRoot->MainCamera,
            .ReturnActiveSceneName = SystemSceneName()});
}

void RunStories::RecoverParty(int64_t addHpRate, int64_t addOdValue)
{
    constexpr int64_t perCent = 100; // in what recovery counts
    // Zero skips the call. A rate of 30 is passed on as 3000.
    if (addHpRate != 0)
        Dungeon<FieldRecovery>()->RecoverAllUnit(addHpRate * perCent);
    if (addOdValue == 0)
        return;
    for (const auto& [position, unit] : _dungeonInfo.PartyData->Units)
        if (unit && unit->Status)
        {
            // The amount may be negative, and the floor keeps the points from going below zero: 20
            // with -50 added becomes 0, not -30.
            unit->Status->OverDrivePoint = std::max<int64_t>(unit->Status->OverDrivePoint + addOdValue, 0);
            // Also written to the stored run, so that it agrees with the party on the field.
            SetCharaStatusData(*Hub<PlayingQuest>()->DungeonExploring, unit->Status);
        }
}

Routine RunStories::TellOfBonds(DungeonRewards::DungeonDramaResult gained, Ref<DramaResult> result)
{
    // The same level goes in as before and after, so the notice has no rise of the maximum to
    // report.
    const int64_t levelMax = GetCharaMaxLv(&Hub()->User());
    co_yield DungeonHooks::NoticeBondResult({.WorldLayerId = _dungeonInfo.WorldLayerId,
        .Difficulty = DungeonManager::Instance()->GetCurrentDifficulty(),
        .UnlockDramaResult = gained.UnlockDramaResult,
        .Result = result,
        .BeforeCharaLvMax = levelMax,
        .AfterCharaLvMax = levelMax});
    // Stands between showing and unloading, so the bond scene is still loaded while the unlocked
    // stories are told.
    co_yield Hub<StoryProgress>()->NoticeDramaResultInfo(
        MakeRef<StoryProgress::UnlockDramaResult>(gained.UnlockDramaResult));
    co_yield DungeonHooks::UnloadBondResult(SystemSceneName());
}

Routine RunStories::UpdateTutorialWait(MstTutorialTypeEnum tutorial)
{
    return TutorialManager::Instance()->ShowImage(tutorial); // of any other kind there is nothing to show here
}

// ---- words

bool RunStories::CheckShowKeywordList(bool firstClear, const CampData* camp, int64_t dungeonId, int64_t worldLayerId)
{
    const MasterdataAccessor& master = Master();
    const auto layer = master.Get<MstWorldLayerRecord>().Get(worldLayerId);
    if (!layer) // the coast has no words
        return false;
    // Looked up in the Origin difficulty, whichever one was played, so the town counts as done by
    // its first version.
    const auto map = GetMapRecord(layer, master, MstQuestDifficultyEnum::Origin);
    if (map && map->Id > 0)
    {
        const auto goal = GetPlaceQuest(
            GetMapGoalPlace(master.Get<MstMapPlaceRecord>(), map->Id), master, MstQuestDifficultyEnum::Origin);
        const auto played = goal ? GetQuestData(&Hub()->User(), goal->Id) : nullptr;
        // A goal that was cleared once ends the lists for this layer. If the map, its goal or the
        // user's record of it is missing, the town counts as not done and the tests go on.
        if (played && played->ClearCnt > 0)
            return false;
    }
    const auto dungeon = master.Get<MstDungeonRecord>().Get(dungeonId);
    // Each of these must hold. A camp that is present but in the state Invalid counts as no camp,
    // while one in another state suppresses the list.
    return firstClear && dungeon && (!camp || camp->State == MstCampControlTypeEnum::Invalid)
        && dungeon->IgnoreResultShowKeyword == 0;
}

Routine RunStories::UpdateShowKeyword()
{
    // The camera and the canvas are off for as long as the list is open, and are switched on again
    // once it has ended.
    UIUtil::SetDisplay(_basicRoot->MainCamera, false);
    UIUtil::SetDisplay(_basicRoot->CanvasRoot, false);
    co_yield DungeonHooks::ShowKeywordList(_dungeonInfo.WorldLayerId);
    UIUtil::SetDisplay(_basicRoot->MainCamera, true);
    UIUtil::SetDisplay(_basicRoot->CanvasRoot, true);
}

} // namespace App
