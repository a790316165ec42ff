/*
 * Carries a fight from the field into the battle and brings its outcome back.
 * UpdateBattleStartWait gathers party, foes and settings into one BattleBasicData, hides the field
 * and plays the battle; UpdateBattleEndWait then takes the result into the party, clears the foes
 * that were met and shows the field again. They share _dungeonInfo.BattleInfo: the first notes the
 * foes' symbols, the party as it was and whether the fight was canceled, and the second relies on
 * these, so the order is fixed. A retry ends the second one early, with the field still hidden.
 */
#include "dungeon/run/RunBattles.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonContinueInfo.hpp"
#include "dungeon/hud/DungeonEncountEffect.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/run/RunParty.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/HubHooks.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

using DisplayFlag = IDungeonSystem::DisplayFlag;

// ---- before it

Ref<BattleBasicData> RunBattles::CreateBattleBasicData(const EventRT_Battle& ev)
{
    // Fills in what does not depend on the foes. Encounter type, enemy sets and cutscene are added
    // later by the two Take methods and by UpdateBattleStartWait.
    const MasterdataAccessor& master = Master();
    const auto layer = master.Get<MstWorldLayerRecord>().Get(_dungeonInfo.WorldLayerId);
    const auto dungeon = master.Get<MstDungeonRecord>().Get(_dungeonInfo.DungeonId);
    const auto party = Dungeon<RunParty>();
    const auto basic = MakeRef<BattleBasicData>();
    basic->PlayerName = Hub<Belongings>()->GetHeroNameInStory();
    basic->WeaponPlaceBonusSetId = layer ? layer->WeaponPlaceBonusSetId : 0;
    basic->IsDungeon = true;
    basic->WorldLayerId = _dungeonInfo.WorldLayerId;
    if (const auto sns = HubHooks::CreateSnsQuestData({.EventType = MstEventTypeEnum::Normal,
            .QuestRecord = master.Get<MstQuestRecord>().Get(_dungeonInfo.QuestId)}))
        basic->SnsQuestData = *sns;
    basic->EventType = MstEventTypeEnum::Normal;
    // The battle gets a copy of the party to work on, so its changes come back only through the
    // result that TakeBattleResult reads.
    basic->PartyData = _dungeonInfo.PartyData->CloneBattlePartyData();
    basic->FullPartyData = _dungeonInfo.PartyData;
    // This is the dungeon's own setting. An event battle replaces it with the one from its row,
    // and it may be null, which is why later readers test it.
    basic->MstBattleSettingRecord =
        dungeon ? master.Get<Shared::MstBattleSettingRecord>().Get(dungeon->BattleSettingId) : nullptr;
    basic->RetreatInfo = party->GetHeldThings();
    if (const auto& might = party->GetMightSetting())
        basic->MightSetting = *might;
    // The special staging for a boss's defeat is kept for event battles whose id is among the
    // values of this dictionary.
    const auto last = Dungeon<FieldLottery>()->CreateLastEventBattleDictionary();
    basic->UseBossDefeatProduction = ev.IsEventBattle()
        && std::ranges::any_of(last, [&ev](const auto& battle) { return battle.second == ev.EventBattleId; });
    return basic;
}

// The foes of the map's story; false when the run has none of them.
bool RunBattles::TakeEventEnemies(const EventRT_Battle& ev, BattleBasicData& basic, List<Ref<EnemyData>>& drawn) const
{
    const auto set = _dungeonInfo.EnemyInfo.EventEnemySets.find(ev.EventBattleId);
    if (set == _dungeonInfo.EnemyInfo.EventEnemySets.end())
        return false;
    const MasterdataAccessor& master = Master();
    const auto row = GetRecord(master.Get<MstDungeonEventBattleRecord>(), ev.EventBattleId, _dungeonInfo.DungeonId);
    // Without a row for this battle in this dungeon the setting becomes null, and the dungeon's
    // own is not kept as a fallback.
    basic.MstBattleSettingRecord =
        row ? master.Get<Shared::MstBattleSettingRecord>().Get(row->BattleSettingId) : nullptr;
    basic.EncountType = BattleConstants::EncountType::Normal;
    basic.EncountDirection = BattleConstants::EncountDirection::Up;
    basic.EnemySetDatas = {set->second};
    basic.ValidRetry = IsBattleRetryEnable(row.get());
    drawn.push_back(GetEventEnemyData(_dungeonInfo.LotData.get(), ev.EventBattleId));
    return true;
}

// Whoever chased the crew, and the one that it has met; false when somebody is missing.
bool RunBattles::TakeSymbolEnemies(const EventRT_Battle& ev, BattleBasicData& basic, List<Ref<EnemyData>>& drawn)
{
    // A reference into BattleInfo, not a local list: after the fight the same symbols decide which
    // foes are cleared, counted and rewarded.
    auto& symbols = _dungeonInfo.BattleInfo.EnemySymbols;
    symbols = GetLinkedEnemySymbols(ev.EncountSymbolNo, true);
    symbols.push_back(ev.EncountSymbolNo);
    using Type = BattleConstants::EncountType;
    // A normal encounter counts as surrounded once somebody else has joined in. With linked
    // symbols 4 and 7 and the met symbol 2 the list is 4, 7, 2, so Normal becomes
    // SurroundingsAttack; with 2 alone it stays Normal. Other encounter types are kept whatever
    // the number.
    basic.EncountType =
        ev.EncountType == Type::Normal && symbols.size() > 1 ? Type::SurroundingsAttack : ev.EncountType;
    basic.EncountDirection = ev.EncountDirection;
    basic.EnemyForwardDirection = ev.EnemyForward;
    basic.ValidPreemptiveAction = ev.IsDashAttack;
    basic.EnemySetDatas = List<EnemySetData>::Empty();
    for (const int32_t symbol : symbols)
    {
        const auto set = _dungeonInfo.EnemyInfo.SymbolEnemySets.find(symbol);
        // The lists may be half filled by now, which does no harm because the caller cancels the
        // fight on false.
        if (set == _dungeonInfo.EnemyInfo.SymbolEnemySets.end())
            return false;
        const auto& row = set->second.DungeonEnemyRecord;
        // The first foe with this icon that yields a cutscene settles it, together with the music.
        // Without a setting both stay 0, and the caller looks for a default cutscene.
        if (const auto& setting = basic.MstBattleSettingRecord;
            row && row->MapIcon == MstDungeonEnemyMapIconEnum::BA && basic.BattleCutsceneId < 1)
        {
            basic.BattleCutsceneId = setting ? setting->BaCutsceneId : 0;
            basic.BattleBgmId = setting ? setting->BaBgmId : 0;
        }
        basic.EnemySetDatas.push_back(set->second.EnemySetData);
        drawn.push_back(GetEnemyData(_dungeonInfo.LotData.get(), symbol));
    }
    return true;
}

Routine RunBattles::UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry)
{
    // A retry starts from the battle and not from the field, so there is nobody to push back.
    if (!isRetry)
        co_yield UpdateKnockBack(ev);
    AudioManager::StopAmbAll();
    DungeonBattleInfo& battle = _dungeonInfo.BattleInfo;
    // Cleared before anything is noted, so that nothing from the fight before is carried over.
    battle.Clear();
    battle.EventBattleId = ev->EventBattleId;
    // A copy, because a retry takes each unit's status back from it.
    battle.PartyBefore = _dungeonInfo.PartyData->Clone();
    const auto basic = CreateBattleBasicData(*ev);
    const auto menus = Dungeon<FieldMenus>();
    if (menus->GetActionList() && IsPrologueFinish(&Hub()->User()))
        basic->UseAutoBattleResult = menus->GetActionList()->IsAutoToggleOn();
    // The count of continues so far is passed on only where continuing is allowed; elsewhere it is
    // 0.
    basic->ValidContinue = ValidContinue();
    basic->ContinueCount =
        basic->ValidContinue ? GetTotalContinueNum(Hub<PlayingQuest>()->DungeonExploring->BattleInfo.get()) : 0;

    auto drawn = List<Ref<EnemyData>>::Empty();
    // One of the two fills in foes and encounter. They run before the cutscene is chosen below,
    // since both can change what that choice rests on.
    const bool isComplete =
        ev->IsEventBattle() ? TakeEventEnemies(*ev, *basic, drawn) : TakeSymbolEnemies(*ev, *basic, drawn);
    if (ev->IsEventBattle())
        basic->Tutorial = HubHooks::GetNeedTutorial(MstTutorialSceneTypeEnum::DungeonEventBattle, _dungeonInfo.QuestId);
    if (basic->BattleCutsceneId < 1 && basic->MstBattleSettingRecord)
        basic->BattleCutsceneId = basic->MstBattleSettingRecord->DefaultCutsceneId;
    const auto manager = BattleManager::Instance();
    // A foe without data or a missing battle manager cancels the fight while the field is still
    // shown. UpdateBattleEndWait finds the flag and turns it into a defeat.
    battle.Canceled = !isComplete || !manager;
    if (battle.Canceled)
        co_return;

    basic->PartyData->TakeDefaultWeapons();
    using Mode = DungeonDefine::SystemMode;
    // Worked out before the fight, from the party and the foes drawn for it. The event type
    // follows the run's mode here, while the battle's own EventType is Normal in all modes.
    basic->ClientPartyBattleResult = QuestBattles::CalcBattleResult({.PartyData = _dungeonInfo.PartyData,
        .EnemyDatas = drawn,
        .EventType = _dungeonInfo.SystemMode == Mode::Escape ? MstEventTypeEnum::Escape
            : _dungeonInfo.SystemMode == Mode::Rescue        ? MstEventTypeEnum::Rescue
                                                             : MstEventTypeEnum::Normal,
        .QuestId = _dungeonInfo.QuestId,
        .EventId = _dungeonInfo.EventId,
        .DungeonId = _dungeonInfo.DungeonId,
        .ForceCharaLvTable = Hub<Bonds>()->GetCharaLvTableFromStoredUserData()});
    basic->OffsetY = FieldFoes::GetBattleFieldOffset();
    // Kept beside the battle's data, since the rewards need it after the fight.
    battle.BattleResult = *basic->ClientPartyBattleResult;

    // The encounter effect plays out before the loading screen covers it. Event battles do not
    // wait for it.
    if (auto* effect = menus->GetEncountEffect(); effect && !ev->IsEventBattle())
        co_yield effect->WaitFinish();
    // The loading screen has to be fully up before the field goes dark, or the player would see it
    // vanish.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SetFieldDisplay(false);
    if (auto* camera = Dungeon<FieldViews>()->GetDungeonCamera())
        camera->ResetZoom(true);
    HideEncountEffects();
    if (menus->GetEncountEffect())
        menus->GetEncountEffect()->SetDisplay(false);
    co_yield manager->StartBattle(SystemSceneName(), basic);
    co_yield manager->PlayBattle();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

void RunBattles::HideEncountEffects()
{
    // The 3D effect is destroyed, while the 2D one belongs to the menus and is merely hidden.
    CommonUtil::SafeDestroy(_preemptiveAttackEffect3D);
    if (auto* effect = Dungeon<FieldMenus>()->GetEncountEffect2D())
        effect->SetDisplay(false);
}

void RunBattles::SetFieldDisplay(bool isShown)
{
    // Field, main camera and sign canvas are switched together, so that none of them shows through
    // the battle. UpdateBattleStartWait turns them off and UpdateBattleEndWait turns them on
    // again.
    Dungeon<FieldRun>()->SetDisplay(DisplayFlag::All, isShown);
    UIUtil::SetDisplay(_basicRoot->MainCamera, isShown); // the fight has its own
    if (_basicRoot->UICameraCanvas)
        _basicRoot->UICameraCanvas->SetEnabled(isShown); // signs over heads
}

// ---- after it

Routine RunBattles::UpdateBattleEndWait()
{
    const DungeonBattleInfo& battle = _dungeonInfo.BattleInfo;
    // No battle was started, so there is nothing to wait for, to unload or to show again.
    if (battle.Canceled)
    {
        SetEventBattleResult(battle, DungeonBattleResultType::Lose, false);
        _dungeonInfo.ResultInfo.SetResultLose();
        co_return;
    }
    const auto manager = BattleManager::Instance();
    HideEncountEffects();
    co_yield manager->WaitForBattleFinished();
    // A copy of the result, as it is still read after the manager has unloaded the battle.
    const BattleResultData result = manager->GetResult();
    Hub<Bonds>()->SetBattleStyleChainFinish(result);
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    // Leaves before rewards, clearing and totals, so a fight that is tried again counts for
    // nothing yet. The field stays hidden under the loading screen.
    if (result.IsRetry)
    {
        SetEventBattleResult(battle, DungeonBattleResultType::Lose, true);
        // The Pearls for getting up come back, so the strength that they brought goes.
        for (const auto& [position, unit] : _dungeonInfo.PartyData->Units)
            if (const auto before = unit ? battle.PartyBefore->GetUnit(position) : nullptr)
                unit->Status = before->Status;
        AudioManager::StopAll();
        co_yield manager->Unload();
        co_return;
    }
    // Has to come before the foes are cleared further down: the count of rare enemies looks up
    // their actors by symbol.
    const auto type = TakeBattleResult(result);
    SetEventBattleResult(battle, type, false);
    co_yield manager->Unload();
    SetFieldDisplay(true);
    // The enemies stay out of sight until the met ones are gone and the party is up to date; the
    // last line decides whether they return.
    UIUtil::SetDisplay(_basicRoot->EnemyRoot, false);

    const auto field = Dungeon<FieldSpawning>();
    // The symbols are cleared one by one first, and the list of entities is swept once afterwards.
    // This happens after a defeat as well.
    for (const int32_t symbol : battle.EnemySymbols)
        field->ClearEnemyEntity(symbol, false);
    field->ActorEntityList.RemoveInvalidEntity();
    _dungeonInfo.EncountInfo.Clear();
    // Called after a win and after a defeat alike; the result type tells them apart.
    Hub<DungeonRewards>()->SetDungeonBattleResult(
        {.ResultType = type,
            .WorldLayerId = _dungeonInfo.WorldLayerId,
            .DungeonId = _dungeonInfo.DungeonId,
            .SymbolNos = {battle.EnemySymbols.begin(), battle.EnemySymbols.end()},
            .EventBattleId = battle.EventBattleId},
        result, *_dungeonInfo.PartyData, battle.BattleResult);
    Dungeon<FieldFoes>()->CtrlSetEncountEnemyFlag(false);
    const bool isRescue = _dungeonInfo.SystemMode == DungeonDefine::SystemMode::Rescue;
    // Renewed after a fight on a rescue; in other modes the value is left as it was.
    if (isRescue)
        _lastBattleHpAddBuff = FixedValueInt64::OfHundredths(Hub<RescueEvents>()->GetProofHpEffectAddRate());

    const auto ways = Dungeon<FieldWays>();
    // Stops a movement begun before the fight, so that the crew does not walk on when the field
    // returns.
    if (auto* hand = ways->GetPlayerController())
        hand->Stop();
    if (field->PlayerActor)
        field->PlayerActor->Stamina.RecoverGauge(ways->GetActionParamValue(
            MstDungeonActionParamCategoryEnum::Common, MstDungeonActionParamTypeEnum::BattleRecoverGauge));
    UpdateContinueInfo();
    const auto party = Dungeon<RunParty>();
    // The party data is brought up to date before a swap is tried, and the figure's model is
    // changed only if that swap reports true.
    party->UpdatePartyData();
    if (party->SwapClientPartyData())
        co_yield party->UpdateActorModel();
    Dungeon<FieldMenus>()->UpdateInventoryInfo();
    AudioManager::StopAll();
    // After an event battle on a rescue the enemies stay hidden; in the other cases they come
    // back.
    UIUtil::SetDisplay(_basicRoot->EnemyRoot, !isRescue || !battle.IsEventBattle());
}

// How everybody has come out of it.
DungeonBattleResultType RunBattles::TakeBattleResult(const BattleResultData& result)
{
    // Units are found by user and style, not by the position in the result, so a changed order
    // does no harm. Somebody whom the party does not know is passed over. The status is cloned, so
    // that the party holds one of its own.
    ClientPartyData& party = *_dungeonInfo.PartyData;
    for (const auto& [position, status] : result.CharaStatusDatas)
        if (const auto unit = status ? party.GetUnit(party.GetUnitPos(status->UserId, status->StyleId)) : nullptr)
            unit->Status = Clone(status);
    // An empty list leaves the party's support items as they were.
    if (!result.SupportItem.Items.empty())
        party.SupportItem = result.SupportItem.Clone();
    // Whatever is not a win counts as a defeat here and marks the whole run as lost. The totals
    // below are reached after a win only.
    if (result.BattleResultEnum != BattleConstants::BattleResultEnum::Win)
    {
        _dungeonInfo.ResultInfo.SetResultLose();
        return DungeonBattleResultType::Lose;
    }
    Hub<QuestTotals>()->AddBattleTotalizingData(result.BattleTotalizingData);
    SetBlackAlternativeDestroyNum(_dungeonInfo.BattleInfo.EnemySymbols, _dungeonInfo.EnemyInfo);
    SetRareEnemyDestroyNum(_dungeonInfo.BattleInfo.EnemySymbols);
    return DungeonBattleResultType::Win;
}

void RunBattles::SetEventBattleResult(
    const DungeonBattleInfo& battleInfo, DungeonBattleResultType resultType, bool retry)
{
    // An ordinary encounter leaves the last noted event result untouched.
    if (battleInfo.IsEventBattle())
        Dungeon<FieldFoes>()->BattleResultInfo = {battleInfo.EventBattleId, resultType, retry};
}

void RunBattles::SetBlackAlternativeDestroyNum(
    const std::vector<int32_t>& enemySymbolIds, const DungeonEnemyInfo& enemyInfo)
{
    // Counts single foes and not symbols: one marked symbol with enemies 5, 5 and 8 adds 2 for 5
    // and 1 for 8. Symbols without a set or a record are passed over.
    auto& counts = Hub<QuestTotals>()->DungeonTotals().BlackAlternativeDestroyTable;
    for (const int32_t symbol : enemySymbolIds)
    {
        const auto set = enemyInfo.SymbolEnemySets.find(symbol);
        if (set == enemyInfo.SymbolEnemySets.end() || !set->second.DungeonEnemyRecord
            || set->second.DungeonEnemyRecord->MapIcon != MstDungeonEnemyMapIconEnum::BA)
            continue;
        for (const auto& enemy : set->second.EnemySetData.Enemys)
            ++counts[enemy.GetEnemyId()];
    }
}

void RunBattles::SetRareEnemyDestroyNum(const std::vector<int32_t>& enemySymbolIds)
{
    // Here a symbol counts once, however many foes stand behind it, and one whose actor is gone
    // adds nothing.
    const auto field = Dungeon<FieldSpawning>();
    for (const int32_t symbol : enemySymbolIds)
        if (const auto* enemy = field->GetEnemyActor(symbol); enemy && enemy->IsRareEnemy())
            ++Hub<QuestTotals>()->DungeonTotals().RareEnemyDestoryNum;
}

// ---- what is left

bool RunBattles::ValidContinue() const
{
    // Continuing takes all three: the prologue is done, the run is a default one and the
    // difficulty is Origin. Escape and rescue runs are thereby left out.
    return IsPrologueFinish(&Hub()->User()) && _dungeonInfo.SystemMode == DungeonDefine::SystemMode::Default
        && Dungeon<FieldEvents>()->IsCurrentDifficulty(MstQuestDifficultyEnum::Origin);
}

void RunBattles::UpdateContinueInfo()
{
    // Where continuing is not allowed the display is set up with null instead of the run.
    if (auto* info = Dungeon<FieldMenus>()->GetContinueInfo())
        info->Setup(ValidContinue() ? Hub<PlayingQuest>()->DungeonExploring.get() : nullptr);
}

int64_t RunBattles::GetRemainBattleNum() const
{
    const auto field = Dungeon<FieldSpawning>();
    const auto isSeen = [](const auto& entity)
    { return entity->GetEnemyActor() && !entity->GetEnemyActor()->IsHide(); };
    const auto isOpen = [](const auto& area)
    { return area && area->ContainsEnableBattle() && area->GetSceneObject()->IsActive(); };
    // Adds foes on the field that are not hidden to active areas that still hold a battle. Three
    // such foes and one such area make 4; an entity without an enemy actor does not count.
    return std::ranges::count_if(field->ActorEntityList.Entitys(), isSeen)
        + std::ranges::count_if(field->GetDungeonMap()->AreaEventList, isOpen);
}

} // namespace App
