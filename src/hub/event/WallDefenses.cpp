/*
 * Works out which wall defense event is on, what the three parties bring to it, what a battle
 * against one foe looks like, and what the server is told about it. SetHelpList turns the server's
 * lists of foes into targets, and CreateWallDefenseBattleBasicData takes such a target and draws
 * on the spirit, style and party helpers to fill the battle. The mission counters in QuestTotals
 * are shared state around a fight: SendWalldefenseEntry resets them, and SendWalldefenseResult
 * updates, sends and clears them, so entry has to come before result.
 */
#include "hub/event/WallDefenses.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/CompareRecords.hpp"
#include "hub/event/EventBattle.hpp"
#include "hub/event/Rankings.hpp"
#include "hub/HubHooks.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/battle.hpp"
#include "records/master/wall_defense.hpp"

#include <algorithm>

namespace App
{

namespace
{

// What the function makes of each of the three parties, in sum.
template <class F>
int64_t SumOfParties(F&& valueOf)
{
    // A party that cannot be found adds nothing, so valueOf gets a real party each time and with
    // two parties set up the sum covers just those two.
    int64_t sum = 0;
    for (const MstPartyNoEnum partyNo : GetWdPartyNos())
        if (const auto party = Hub<ClientParties>()->GetClientPartyData(int32_t(partyNo)))
            sum += valueOf(*party);
    return sum;
}

// Adds up the bonus of the spirits that isMeant accepts. An empty slot counts 0, and isMeant is
// asked only after the null test, so it may read the spirit freely. Two copies of one spirit both
// count, each with its own limit breaks.
template <class F>
int64_t SumOfSpirits(const ClientPartyData& party, int64_t wdId, F&& isMeant)
{
    int64_t sum = 0;
    const auto add = [&](const SpiritData* spirit)
    { sum += spirit && isMeant(*spirit) ? WallDefenses::GetWallDefenseSpiritBonusNum(wdId, *spirit) : 0; };
    for (const auto& [position, unit] : party.Units)
        add(unit ? unit->BlessingSpirit.get() : nullptr);
    // The main spirit belongs to the party itself and not to a unit, so it needs its own call
    // after the loop over the units.
    add(party.MainSpirit);
    return sum;
}

int64_t GetSubMight(const ClientPartyData& party) // of those who stand behind
{
    // An empty sub position adds 0, so a party without anyone behind has a sub might of 0.
    int64_t might = 0;
    for (const auto position : {MstPartyUnitPositionEnum::Sub1, MstPartyUnitPositionEnum::Sub2})
        if (const auto unit = party.GetUnit(position))
            might += unit->GetMight();
    return might;
}

} // namespace

// Measured by server time, so the device's clock has no say in which event is current.
int64_t WallDefenses::GetCurrentWallDefenseEventId()
{
    return FieldOf(GetPeriodDisplayable(Master().Get<MstWdRecord>(), TimeUtil::ServerTime()), &MstWdRecord::Id);
}

// The same lookup by the playable period, so this can give 0 while the current event still has an
// id.
int64_t WallDefenses::GetPlayableWallDefenseEventId()
{
    return FieldOf(GetPeriodPlayable(Master().Get<MstWdRecord>(), TimeUtil::ServerTime()), &MstWdRecord::Id);
}

Ref<WalldefenseInfo> WallDefenses::GetWalldefenseInfo(int64_t eventId) const
{
    // The probe has only its EventId set, so the lookup rests on that field being enough to tell
    // two infos apart.
    return FindSame(User().WalldefenseInfos, WalldefenseInfo{.EventId = eventId});
}

List<Ref<const MstWdEnemyRecord>> WallDefenses::GetWallDefenseWeakSpecialBossRecords(int64_t eventId)
{
    // Id holds the event here, so one event has several rows and the enemy type tells them apart.
    auto bosses = Master().Get<MstWdEnemyRecord>().FindAll(
        [eventId](const auto& foe)
        {
            return foe.Id == eventId
                && (foe.EnemyType == MstWdEnemyTypeEnum::WeakSpecialBoss
                    || foe.EnemyType == MstWdEnemyTypeEnum::WeakProgressGoalBoss);
        });
    // Lowest AppearLv first. Foes with an equal level keep the order in which they were found, so
    // 30, 10, 10 becomes 10, 10, 30 with the two tens not swapped.
    std::ranges::stable_sort(bosses, {}, [](const auto& foe) { return foe->AppearLv; });
    return bosses;
}

// ---- the parties

Ref<WalldefenseStyleExtraData> WallDefenses::GetStyleExtraData(int64_t eventId, int64_t styleId) const
{
    // Both the event and the style have to match. A user without info for the event and a style
    // without an entry end alike, with null.
    if (const auto info = GetWalldefenseInfo(eventId))
        for (const auto& style : info->StyleExtraDatas)
            if (style->EventId == eventId && style->StyleId == styleId)
                return style;
    return nullptr;
}

int64_t WallDefenses::GetOverDrivePoint(int64_t eventId, int64_t styleId) const
{
    return FieldOf(GetStyleExtraData(eventId, styleId), &WalldefenseStyleExtraData::AddOdPoint);
}

Map<MstBattleExtraPointTypeEnum, int64_t> WallDefenses::GetExtraPointDic(int64_t eventId, int64_t styleId) const
{
    // A style without extra data gives an empty map, while one with such data gets a BurstSlash
    // entry even if its value is 0.
    auto points = Map<MstBattleExtraPointTypeEnum, int64_t>::Empty();
    if (const auto style = GetStyleExtraData(eventId, styleId))
        points[MstBattleExtraPointTypeEnum::BurstSlash] = style->AddBurstSlashPoint;
    return points;
}

// Writes the event's points into the status of each unit of the party it got, without making a
// copy here. Units that lack a status or a style are passed over and keep what they had. Without a
// valid event the party is not even looked up.
Ref<ClientPartyData> WallDefenses::GetWallDefenseClientPartyData(int32_t partyNo) const
{
    const auto event = GetValidRecord(Master().Get<MstWdRecord>());
    const auto party = event ? Hub<ClientParties>()->GetClientPartyData(partyNo) : nullptr;
    if (party)
        for (const auto& [position, unit] : party->Units)
            if (unit && unit->Status && unit->Style)
            {
                // The points are assigned and not added, so preparing the same party twice leaves
                // 50 points at 50 and does not make them 100.
                unit->Status->OverDrivePoint = int32_t(GetOverDrivePoint(event->Id, unit->Style->StyleId));
                unit->Status->ExtraPoints = GetExtraPointDic(event->Id, unit->Style->StyleId);
            }
    return party;
}

int64_t WallDefenses::GetWallDefenseSpiritBonusNum(int64_t wdId, const SpiritData& spiritData)
{
    // The step asked for is one above the limit break count: a spirit with no limit break asks for
    // step 1, one with four asks for step 5.
    return GetBonusItemNum(Master(), wdId, spiritData.SpiritId, int32_t(spiritData.LimitBreakCnt) + 1);
}

// Hands each party to the overload for one party, which picks the spirits by their id, so copies
// spread over several parties are added together.
int64_t WallDefenses::GetWallDefenseSpiritBonusNum(int64_t wdId, int64_t spiritId)
{
    return SumOfParties([&](const auto& party) { return GetWallDefenseSpiritBonusNum(party, wdId, spiritId); });
}

int64_t WallDefenses::GetWallDefenseSpiritBonusNum(
    const ClientPartyData& clientPartyData, int64_t wdId, int64_t spiritId)
{
    return SumOfSpirits(
        clientPartyData, wdId, [spiritId](const SpiritData& spirit) { return spirit.SpiritId == spiritId; });
}

// Without a spirit id each spirit in the parties counts. The battle data carries this sum as
// GraceCount.
int64_t WallDefenses::GetWallDefenseSpiritBonusNum(int64_t wdId)
{
    return SumOfParties([&](const auto& party) { return GetWallDefenseSpiritBonusNum(party, wdId); });
}

int64_t WallDefenses::GetWallDefenseSpiritBonusNum(const ClientPartyData& clientPartyData, int64_t wdId)
{
    return SumOfSpirits(clientPartyData, wdId, [](const SpiritData&) { return true; });
}

std::optional<StatusBonus> WallDefenses::GetWallDefenseAdditionalValue()
{
    // Hp alone decides whether there is a bonus: with Hp 120 and Atk 0 a bonus is returned, with
    // Hp 0 none is.
    const auto bonus = Hub<ClientParties>()->GetPartyBonusHpAtk(Hub<PartyStore>()->WallDefensePartys());
    return bonus.Hp > 0 ? std::optional(StatusBonus{.MaxHp = bonus.Hp, .Attack = bonus.Atk}) : std::nullopt;
}

// ---- the fight

float WallDefenses::GetWallDefenseBattleTime(bool isFullAttack)
{
    // The flag picks which field to read and not which record, so both kinds of attack follow the
    // same event. The two fields must have one type for this choice to compile.
    return float(FieldOf(HubHooks::GetWallDefenseRecord(),
        isFullAttack ? &MstWdRecord::FullBattleSeconds : &MstWdRecord::NormalBattleSeconds));
}

int64_t WallDefenses::GetWallDefenseBattleTurn(bool isFullAttack)
{
    return FieldOf(
        HubHooks::GetWallDefenseRecord(), isFullAttack ? &MstWdRecord::FullBattleTurn : &MstWdRecord::NormalBattleTurn);
}

// Finds the foe's record by event and enemy type, lets CreateEventBattle build the common part,
// then adds the rules of the wall. The foe and the spirit rows follow the target's EventId, while
// the limits, the style bonuses and the grace count follow the event record.
Ref<BattleBasicData> WallDefenses::CreateWallDefenseBattleBasicData(
    const Ref<WallDefenseTargetData>& wallDefenseTargetData, bool isFullAttack, int64_t specialItemCount,
    bool isWave) const
{
    const Ref<const MstWdRecord> event = HubHooks::GetWallDefenseRecord();
    const WallDefenseTargetData* target = wallDefenseTargetData;
    const auto foe = target && event
        ? GetRecord(Master().Get<MstWdEnemyRecord>(), target->EventId, target->GetEnemyTypeEnum())
        : nullptr;
    // A wave changes only the battle setting. The enemy set and the level come from the target,
    // and the experience from the foe's record, in either case.
    const auto battle = !foe ? nullptr
                             : CreateEventBattle({.QuestInfo = {.EventType = MstEventTypeEnum::WallDefense,
                                                      .WallDefenseRecord = event,
                                                      .WallDefenseTargetData = wallDefenseTargetData},
                                   .PartyData = GetWallDefenseClientPartyData(PartyStore::GetCurrentWdPartyNo()),
                                   .BattleSettingId = isWave ? foe->BattleSettingWave : foe->BattleSettingNormal,
                                   .EnemySetId = target->GetEnesetId(),
                                   .Lv = int32_t(target->GetLevel()),
                                   .FixedExp = foe->BattleExp,
                                   .RewardEventType = MstEventTypeEnum::WallDefense});
    // Past this point target, event and foe are all known to exist, since without them no battle
    // is made. The lines below read them without asking again and must stay behind this test.
    if (!battle)
        return nullptr;
    battle->BattleCutsceneId = battle->MstBattleSettingRecord->DefaultCutsceneId;
    battle->VictoryConditions = BattleConstants::VictoryConditions::DefeatLeader;
    battle->UseBossDefeatProduction = true;
    battle->UseEffectiveSkill = true;
    battle->BossHpInfo = BattleBasicData::BossHpInfoType::DiffHpValue;
    battle->UseChainDamageSizeL = true;
    battle->IsContinuousChain = true;
    battle->TimeLimit = GetWallDefenseBattleTime(isFullAttack);
    battle->TurnLimit = GetWallDefenseBattleTurn(isFullAttack);
    battle->AdditionalValue = GetWallDefenseAdditionalValue().value_or(StatusBonus());
    // The event's ability for a full attack goes to the player's side, and a normal attack goes
    // without it.
    if (isFullAttack)
        battle->AddAbility(event->FullAbilityId, 0, ActorGroup::Player, 0, false, 0);
    AddStyleBonusAbilities<MstWdStyleBonusAbilitySettingRecord, MstWdStyleBonusRecord>(*battle, event->Id);

    // The data are created inside the battle and the reference writes straight into them. Another
    // emplace would replace the object and lose what has been filled in.
    BattleWallDefenseData& wall = battle->BattleWallDefenseData.emplace();
    wall.EventId = target->EventId;
    auto spirits = GetValidRecord(Master().Get<MstWdSpiritBonusRecord>(), target->EventId);
    // Highest priority first, with equal ones left in their given order: 1, 3, 3 becomes 3, 3, 1.
    // A listed spirit that no party carries still gets its entry, with a sum of 0.
    std::ranges::stable_sort(spirits, std::greater(), [](const auto& row) { return row->Priority; });
    for (const auto& row : spirits)
        if (row->SpiritId >= 1)
            wall.SpiritBonus.push_back({row->SpiritId, GetWallDefenseSpiritBonusNum(target->EventId, row->SpiritId)});
    wall.WalldefenseHelpDisplayData = target->HelpDisplayData;
    // Counted afresh over all spirits in the parties, not by adding up the list above.
    wall.GraceCount = GetWallDefenseSpiritBonusNum(event->Id);
    wall.SpecialItemCount = specialItemCount;
    wall.SubMight = GetSubMight(*battle->PartyData);
    return battle;
}

// ---- commands

void WallDefenses::SetHelpList(Targets& targetDatas, int64_t eventId, const Foes& myEnemyDataList,
    const Foes& helpDisplayDataList, const Foes& attackedDisplayDataList)
{
    using enum WallDefenseTargetData::Kind;
    // The ids run on through all three lists in the order attacked, own, help: with two attacked,
    // one own and three to help, they are 0 and 1, then 2, then 3 to 5. An empty entry uses up no
    // number. New targets are appended, so a list that already holds some would see ids from 0
    // again.
    int64_t dataId = 0;
    for (const auto& [kind, foes] : {std::pair(Attacked, &attackedDisplayDataList), std::pair(Own, &myEnemyDataList),
             std::pair(Help, &helpDisplayDataList)})
        for (const auto& foe : *foes)
            if (foe)
                targetDatas.push_back(MakeRef<WallDefenseTargetData>(WallDefenseTargetData{
                    .EventId = eventId, .DataId = dataId++, .TargetKind = kind, .HelpDisplayData = foe}));
}

Reply<WallDefenses::WalldefenseNews> WallDefenses::SendWalldefenseGetInfo(int64_t eventId, bool onlyWaveNotification)
{
    HubHooks::InitWallDefenseMissionProgress();
    ProtocolWalldefenseGetInfoRequest request;
    request.OnlyWaveNotifications = onlyWaveNotification;
    // The event id is captured by value and the cached ranking time is dropped before the answer
    // is merged, so it is already gone when the new data arrive.
    const auto forget = [eventId](const auto&)
    { Hub<Rankings>()->ClearCachedRankingUpdateTime(MstEventTypeEnum::WallDefense, eventId); };
    const auto answer = co_await Ask(std::move(request), {.BeforeMerge = {Always, forget}});
    WalldefenseNews news{.ResCode = CodeOf(answer)};
    // The code is stored before this test, so a refusal still reaches the caller, while the fields
    // of the answer are read only after a success.
    if (!IsSuccess(answer))
        co_return news;
    news.HelpNotifications = answer->HelpNotificationList;
    news.WaveNum = answer->WaveNum;
    // A request for waves only brings back the notifications and the wave number. The items and
    // targets stay empty, and the notifications are not checked.
    if (!onlyWaveNotification)
    {
        HubHooks::CheckHelpNotifications(news.HelpNotifications);
        news.AddItemList = answer->AddItemList;
        SetHelpList(news.TargetDatas, eventId, answer->MyEnemyDataList, answer->HelpDisplayDataList,
            answer->AttackedDisplayDataList);
    }
    co_return news;
}

AnswerTo<ProtocolWalldefenseReloadEnemyRequest> WallDefenses::SendWalldefenseReloadEnemy(
    const Ref<WalldefenseHelpDisplayData>& walldefenseHelpDisplayData)
{
    ProtocolWalldefenseReloadEnemyRequest request;
    // A foe is named by the player who found it together with its index there, so both must be
    // sent. The data are read at once and must not be null.
    request.SearcherUserId = walldefenseHelpDisplayData->SearcherUserId;
    request.SearchersEnemyIndex = walldefenseHelpDisplayData->SearchersEnemyIndex;
    return Ask(std::move(request));
}

AnswerTo<ProtocolWalldefenseEntryRequest> WallDefenses::SendWalldefenseEntry(
    ProtocolWalldefenseEntryRequest requestData)
{
    // Done before the request goes out and whatever the server then says, so a new fight does not
    // start with the counts of the last one.
    Hub<QuestTotals>()->InitQuestMissionCounter();
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    return Ask(std::move(requestData));
}

AnswerTo<ProtocolWalldefenseResultRequest> WallDefenses::SendWalldefenseResult(
    BattleConstants::BattleResultEnum resultTypeEnum, int64_t damageValue, int64_t chainValue,
    Ref<BattleCheckLog> battleCheckLog, List<Ref<CharaStatusData>> statusDatas, List<int64_t> wantProfileDataUserIds)
{
    using ResultTypeEnum = ProtocolQuestResultRequest::QuestResultTypeEnum;
    using BattleConstants::BattleResultEnum;
    // Has to run before the counter is copied into the request below, or the server would get the
    // state from before this update.
    Hub<QuestTotals>()->UpdateQuestMissionCounter();
    ProtocolWalldefenseResultRequest request;
    // Break and TimeUp are both reported as TimeOut, and whatever is neither of these nor a win
    // counts as a loss.
    request.ResultType = resultTypeEnum == BattleResultEnum::Win ? ResultTypeEnum::Win
        : resultTypeEnum == BattleResultEnum::Break || resultTypeEnum == BattleResultEnum::TimeUp
        ? ResultTypeEnum::TimeOut
        : ResultTypeEnum::Lose;
    request.QuestMissionCounter = Hub<QuestTotals>()->QuestMissionCounter;
    request.Damage = damageValue;
    request.Chain = chainValue;
    request.WantProfileDataUserIds = std::move(wantProfileDataUserIds);
    request.BattleCheckLogs = List<Ref<BattleCheckLog>>::Empty();
    // Without a log the list stays empty instead of holding a null entry.
    if (battleCheckLog)
        request.BattleCheckLogs.push_back(std::move(battleCheckLog));
    request.CharaStatusDatas = std::move(statusDatas);
    HubHooks::InitWallDefenseMissionProgress();

    // The event is looked up when the answer is stored, not when the request is sent. If there is
    // none, the ranking cache is left alone, but the notifications are still checked and the
    // reward log is still marked for fetching.
    const auto store = [](const Ref<ProtocolWalldefenseResultResponse>& answer)
    {
        if (const auto wd = HubHooks::GetWallDefenseRecord())
            Hub<Rankings>()->ClearCachedRankingUpdateTime(MstEventTypeEnum::WallDefense, wd->Id);
        HubHooks::CheckHelpNotifications(answer->HelpNotificationList);
        SetUpdateWdRewardLog(true);
    };
    const auto answer = co_await Ask(std::move(request), {.Store = {Always, store}});
    // Cleared only after the wait, and without a look at the answer, so a refused result leaves no
    // totals behind either.
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    co_return answer;
}

AnswerTo<ProtocolWalldefenseGetRewardLogRequest> WallDefenses::SendWalldefenseGetRewardLog()
{
    return Ask(ProtocolWalldefenseGetRewardLogRequest());
}

} // namespace App
