/*
 * Leads from a chosen foe through its details, the confirming dialog and the fight, then back to
 * the wall. The steps are states of the sequence: QuestDetail, ConfirmDialog and Battle, after
 * which comes GetInfo if there was a fight, or ReloadAll if none came about. They share _targetId
 * and the model, where the dialog leaves the shells and stamina that the entry request sends.
 * EnterBattle turns the server's answer into battle data; PlayBattle runs the battle, shows news
 * and rewards, and puts the field's figures back.
 */
#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "battle/BattleNews.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/event/WalldefenseResCode.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "net/api/ResCode.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/protocol/wall_defense.hpp"
#include "shop/ShopManager.hpp"
#include "wall/fight/WallDefenseBattleResult.hpp"
#include "wall/fight/WallDefenseConfirmDialogContent.hpp"
#include "wall/fight/WallDefenseTargetList.hpp"
#include "wall/WallDefenseSequence.hpp"

namespace App
{

namespace
{

// The current party is left out because the result screen gets it separately. With parties 1, 2
// and 3 and 2 as the current one, 1 and 3 come back in that order; a number without party data is
// skipped.
std::vector<Ref<ClientPartyData>> GetOtherParties() // which stand on the wall as well
{
    std::vector<Ref<ClientPartyData>> parties;
    for (const MstPartyNoEnum partyNo : GetWdPartyNos())
        if (int32_t(partyNo) != PartyStore::GetCurrentWdPartyNo())
            if (const auto party = Hub<WallDefenses>()->GetWallDefenseClientPartyData(int32_t(partyNo)))
                parties.push_back(party);
    return parties;
}

// Each limit belongs to the lower step: 200 is still normal, 201 to 300 critical, 301 and above
// special.
InitialDamage::DisplayType GetDisplayType(int64_t silverDamagePercent)
{
    using enum InitialDamage::DisplayType;
    return silverDamagePercent <= 200 ? MercuryCannonNormal
        : silverDamagePercent <= 300  ? MercuryCannonCritical
                                      : MercuryCannonSpecial;
}

} // namespace

// ---- who goes

bool WallDefenseSequence::IsQuestDetailReady() const { return _questDetail && _questDetail->IsReady(); }

Routine WallDefenseSequence::UpdateQuestDetail()
{
    if (IsEventOver())
    {
        _stateMachine.Next(State::EventEnd);
        co_return;
    }
    // Made on the first visit and kept; later visits initialize it again with the target chosen by
    // then.
    if (!_questDetail)
        _questDetail = Instantiate<App::QuestDetail>(Template::Find("wall/QuestDetail"), _questDetailRoot);
    _questDetail->Initialize({.EventInfo = {.EventType = MstEventTypeEnum::WallDefense,
                                  .WallDefenseRecord = Model()->WdRecord(),
                                  .WallDefenseTargetData = Model()->GetData(_targetId)},
        .OnTapBack = {this, &WallDefenseSequence::OnClickBack},
        .OnTapToQuest = {this, [this] { _stateMachine.Next(State::ConfirmDialog); }},
        .OnOpenPartyEdit = {this, [this] { ShowField(false); }},
        .OnClosePartyEdit = {this, [this] { ShowField(true); }}}); // no Root: the detail waits on this very screen
    // The buttons change the state through the callbacks above, so this loop just watches for the
    // end of the storm. Both must hold before it ends: the storm is over and the detail is ready.
    // Until then it keeps waiting, even if the storm has ended.
    while (!IsEventOver() || !IsQuestDetailReady())
        co_yield Frame{};
    _stateMachine.Next(State::EventEnd);
}

Routine WallDefenseSequence::UpdateConfirmDialog()
{
    const auto model = Model();
    const auto party = Hub<WallDefenses>()->GetWallDefenseClientPartyData(PartyStore::GetCurrentWdPartyNo());
    // Time has passed on the detail screen, so the foe is checked again before anything is asked.
    // A foe that is gone calls for new lists, while an empty party leads back to the detail, where
    // it can be edited.
    if (!model->GetData(_targetId)->IsValidTime())
    {
        co_yield ShowMessage(MstMessageTypeEnum::WdMsgTargetGone);
        _stateMachine.Next(State::ReloadAll);
        co_return;
    }
    if (!party || party->ValidUnits().empty())
    {
        co_yield ShowMessage(MstMessageTypeEnum::WdPartyEmptyMessage);
        _stateMachine.Next(State::QuestDetail);
        co_return;
    }
    if (IsEventOver())
    {
        _stateMachine.Next(State::EventEnd);
        co_return;
    }
    const auto choice = co_await WallDefenseConfirmDialogContent::Ask(model->WdRecord()->MercuryCannonShellNum);
    // The field may have started loading, or a wave check may be running, while the dialog was
    // open. Leaving has to wait until that is done.
    while (_isDisabledTransition)
        co_yield Frame{};
    // Both values go to the model because the Battle state reads them from there. A stamina of 0
    // means no fight, and the player returns to the detail.
    model->UseSpecialItemCount = choice.Shells;
    model->UseStamina = choice.Stamina;
    _stateMachine.Next(choice.Stamina > 0 ? State::Battle : State::QuestDetail);
}

// ---- the fight

Routine WallDefenseSequence::UpdateBattle()
{
    AppTimeUtil::EnableCheckRelogin = true;
    if (AppTimeUtil::CheckReloginDialog())
        co_return;
    if (IsEventOver())
    {
        _stateMachine.Next(State::EventEnd);
        co_return;
    }
    // With 3 chosen and 1 left, 2 are lacking and the recovery dialog is opened for 2. Afterwards
    // the player confirms again, whether or not anything was recovered, so the amount is compared
    // afresh on the next attempt.
    const int64_t lacking = Model()->UseStamina - GetCurrentStamina(MstStaminaTypeEnum::WallDefense);
    if (lacking > 0)
    {
        co_yield ShopManager::ShowApRecoverDialog(MstStaminaTypeEnum::WallDefense, {}, lacking);
        _stateMachine.Next(State::ConfirmDialog);
        co_return;
    }
    const auto battle = co_await EnterBattle();
    if (battle)
        co_yield PlayBattle(battle);
    _stateMachine.Next(battle ? State::GetInfo : State::ReloadAll);
}

// Without a battle the foe isn't there any more, or not as the player has seen it.
Reply<Ref<BattleBasicData>> WallDefenseSequence::EnterBattle()
{
    const auto model = Model();
    const auto target = model->GetData(_targetId);
    ProtocolWalldefenseEntryRequest request;
    request.SearcherUserId = target->GetSearcherUserId();
    request.SearchersEnemyIndex = target->GetEnemyIndex();
    request.UseBulletCount = model->UseSpecialItemCount;
    request.PartyNo = PartyStore::GetCurrentWdPartyNo();
    request.UseStamina = model->UseStamina;
    const auto answer = co_await Hub<WallDefenses>()->SendWalldefenseEntry(std::move(request));
    using enum WalldefenseResCode;
    const auto result = WalldefenseResCode(CodeOf(answer));
    // These codes are ordinary outcomes here and must be caught before CheckAnswer, which lets the
    // state go on only after a good one. Just one of them has a message of its own at this point.
    if (result == TargetDefeated)
        co_yield ShowMessage(MstMessageTypeEnum::WdMsgTargetDefeated);
    if (result == TargetDefeated || result == TargetChanged || result == Over)
        co_return nullptr;
    co_yield CheckAnswer(CodeOf(answer));
    const auto latest = answer->LatestHelpDisplayData;
    if (!latest)
        co_return nullptr;
    // The target takes over the server's latest data before it is judged again, as the foe may
    // have run out of time or fallen since it was chosen. If both are true, the message says that
    // it is gone.
    target->HelpDisplayData = latest;
    if (const bool isGone = !target->IsValidTime(); isGone || latest->Destroyed)
    {
        co_yield ShowMessage(isGone ? MstMessageTypeEnum::WdMsgTargetGone : MstMessageTypeEnum::WdMsgTargetDefeated);
        co_return nullptr;
    }
    // What all have done to the foe so far: with 1000 HP at most and 400 remaining, the sum is
    // 600.
    latest->DamageSum = target->GetMaxHp() - target->GetRemainingHp();

    const auto setting = Hub<WallDefenses>()->CreateWallDefenseBattleBasicData(
        target, model->IsFullAttack(), model->UseSpecialItemCount, model->IsArrivedWave());
    if (!setting) // the storm has ended in between
        co_return nullptr;
    // Has to be set before the initial damage, which is calculated with this chain. An attacker
    // value of 3 and a style bonus of 5 start the battle at 8.
    setting->InitialChain = int32_t(target->GetAttacker() + model->GetStyleBonusNum());
    const BattleWallDefenseData& wall = *setting->BattleWallDefenseData;
    // Without grace or special items there is no opening shot, and the list gets no entry, not
    // even one of zero damage.
    if (wall.GraceCount + wall.SpecialItemCount > 0)
        setting->InitialDamages.push_back(
            {.DamageValue =
                    WallDefenseSystem::GetInitialDamage(wall.GraceCount, wall.SpecialItemCount, *setting->PartyData,
                        target->GetWeakAttributionEnums(Master()), setting->InitialChain, answer->SilverDamagePercent),
                .DispType = GetDisplayType(answer->SilverDamagePercent)});
    co_return setting;
}

// The loading screen covers both changes of scene, into the battle and out of it. In between, the
// routine first waits for the battle to finish, then for the news shown on top of its result.
Routine WallDefenseSequence::PlayBattle(Ref<BattleBasicData> battle)
{
    const auto manager = BattleManager::Instance();
    const auto loading = NowLoading::Instance();
    co_yield loading->ShowAndWaitFinish();
    SetSelectCamera(false);
    UIUtil::SetDisplay(_targetList, false);
    co_yield manager->StartBattle(SequenceManager::Current(), battle);
    // The result window is made through this call, and _battleResult must be set by the time the
    // news below is shown in it.
    BattleNews::OnResult.Add({this, &WallDefenseSequence::ShowBattleResult});
    ShowAll(false);
    co_yield manager->PlayBattle();
    co_yield loading->HideAndWaitFinish();
    const List<Ref<EventItemData>> eventItems = Hub()->User().EventItems; // the result replaces them, as does the next
    const List<Ref<StoryTourInfo>> storyTours = Hub()->User().StoryTourInfos;
    co_yield manager->WaitForBattleFinished();

    if (battle->BattleWallDefenseData->WalldefenseHelpDisplayData->EnemyTypeEnum == MstWdEnemyTypeEnum::Apostle)
        _isShowResultRanking = CheckUpdateHighestRanking();
    // Takes the rewards out and leaves an empty list behind, so the next fight doesn't show them a
    // second time.
    const auto rewards = std::exchange(Model()->AddItemList, WallDefenseSystem::Items::Empty());
    // Has to come before the unloading: the result window hangs below the battle's canvas and
    // offers the place where the news opens.
    co_yield WaitForHelpNotifications(_battleResult->NullWindow(), _battleResult->NullWindow());
    co_yield loading->ShowAndWaitFinish();
    co_yield manager->Unload();
    // The pool lets go of its references first; assets that it still held would not count as
    // unused in the next step.
    ObjectPoolManager::Instance()->ReleaseRefAll();
    co_yield Hub<AssetUpkeep>()->RequestAndWaitUnloadUnusedAssets(false);
    co_yield StoryTourPointResult::Show(nullptr,
        {.ResultMode = StoryTourPointResult::ResultMode::WallDefenseBattle,
            .CurrentPartyData = battle->PartyData,
            .OtherPartyDataList = GetOtherParties(),
            .EventId = Model()->GetEventId(),
            .RewardList = rewards,
            .EventItemDataList = eventItems,
            .StoryTourInfoList = storyTours});
    // The field is shown again before its figures are made anew, since the fight has let go of the
    // old ones.
    ShowAll(true);
    co_yield ReSpawnCharacters();
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_WallDefense_TOP);
    // The state after this is GetInfo, and from there the player is to arrive at the list of foes
    // instead of the main selection.
    _isSkipMainSelect = true;
}

// Called when the battle reports its result. The window is placed below the battle's own canvas,
// so it lasts no longer than that scene.
void WallDefenseSequence::ShowBattleResult()
{
    _battleResult = Instantiate<WallDefenseBattleResult>(
        Template::Find("wall/WallDefenseBattleResult"), BattleCore::Instance()->UiCanvas());
}

} // namespace App
