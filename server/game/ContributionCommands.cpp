#include "data/rules/common/Find.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/user/CompareRecords.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/item.hpp"
#include "records/protocol/event.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "server/game/Contribution.hpp"
#include "server/game/Items.hpp"
#include "server/game/LoginBonuses.hpp"
#include "server/game/Missions.hpp"

namespace Server
{

namespace
{

// What all ranks bring that the player has reached and wasn't rewarded for: from now on they are.
std::vector<int64_t> TakeRankRewards(Command& command, const MstContributionEventRecord* event)
{
    std::vector<int64_t> rewards;
    while (const auto rank = CanReceiveRankReward(event, command.Context()))
    {
        const auto held = GetContributionData(&command.User(), event->Id);
        const auto standing =
            MakeRef<ContributionData>(held ? *held : ContributionData{.ContributionEventId = event->Id});
        standing->ReceivedRewardRank = *rank;
        command.Change(&UserData::ContributionDatas, standing);
        const auto rung = GetRankSettingRecordByRank(event, command.Master(), *rank);
        for (const auto& row : command.Master().Get<MstContributionRewardSetRecord>().Each(rung->RankRewardSetId))
            rewards.push_back(row.RewardId);
    }
    return rewards;
}

// Nobody has to fetch thanks in time: what still waits when an event is over goes into the present box. A final ranking
// may have brought points for one in which the player was away.
void SendRankRewards(Command& command)
{
    for (const auto& points : List<Ref<ContributionPointData>>(command.User().ContributionPointDatas))
        if (const auto event = command.Master().Get<MstContributionEventRecord>().Get(points->ContributionEventId);
            event && event->End <= command.Now())
            for (const int64_t reward : TakeRankRewards(command, event.get()))
                SendReward(command, reward, event->Title);
}

// The last event's points decide about the rank in this one. The event; 0 when there is none to enter.
int64_t Enter(Command& command)
{
    const QueryContext context = command.Context();
    const auto event = GetCurrentContributionEventRecord(context);
    if (!event || GetContributionData(&command.User(), event->Id))
        return 0;
    SendRankRewards(command);
    const auto last = GetPreviousEventRecord(event, command.Master().Get<MstContributionEventRecord>());
    const auto rung = last ? GetRank(last, context) : GetRankSettingRecordByPoint(event, command.Master(), 0);
    const auto standing = MakeRef<ContributionData>(ContributionData{
        .ContributionEventId = event->Id, .Rank = FieldOf(rung, &MstContributionRankSettingRecord::Rank)});
    command.Change(&UserData::ContributionDatas, standing);
    command.ChangeProfile().ContributionRank = standing->Rank;
    return event->Id;
}

void EnterEvent(
    Command& command, const ProtocolContributionEventInitRequest&, ProtocolContributionEventInitResponse& response)
{
    response.ContributionEventId = Enter(command);
    if (!response.ContributionEventId)
        return command.Refuse("there is no event to enter");
    response.GetItemList = List<Ref<ItemModel>>::Empty();
    if (const auto gift = BeginSheetOfRank(command))
        response.GetItemList.push_back(gift);
}

// All that the points have earned so far.
void ReceiveRankReward(Command& command, const ProtocolContributionReceiveRankRewardRequest& request,
    ProtocolContributionReceiveRankRewardResponse& response)
{
    const auto event = command.Master().Get<MstContributionEventRecord>().Get(request.ContributionEventId);
    const auto held = event ? GetContributionData(&command.User(), event->Id) : nullptr;
    if (!held || !CanReceiveRankReward(event, command.Context()))
        return command.Refuse("no reward is due");
    Gifts gifts;
    for (const int64_t reward : TakeRankRewards(command, event.get()))
        if (!GiveReward(command, reward, gifts))
            return command.Refuse("a reward can't be given");
    response.GetItemList = gifts;
}

} // namespace

void BeginContribution(Command& command)
{
    // Whoever hasn't come ashore yet has missed nothing, however long that takes.
    if (command.User().ContributionDatas.empty() || !IsPrologueFinish(&command.User()))
        Enter(command);
}

void AddContributionPoints(Command& command, const ContributionPointData& points)
{
    const auto event = points.ContributionEventId
        ? command.Master().Get<MstContributionEventRecord>().Get(points.ContributionEventId)
        : GetCurrentContributionEventRecord(command.Context());
    if (!event || points.Point < 1)
        return;
    const auto sum = MakeRef<ContributionPointData>(points);
    sum->ContributionEventId = event->Id;
    if (const auto held = FindSame(command.User().ContributionPointDatas, *sum))
        sum->Point += held->Point;
    command.Change(&UserData::ContributionPointDatas, sum);
    CountMissions(command, MstMissionActionTypeEnum::ContributionBestPoint,
        GetEnableContributionPointSum(event->Id, command.Context()));
}

void AddContributionCommands(GameServer& game) { game.ForPlayers(EnterEvent, ReceiveRankReward); }

} // namespace Server
