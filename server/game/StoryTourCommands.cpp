/*
 * Handles a timed tour from its points to its rewards and its lucky box, and also the points and
 * history of sharing. Quests and events turn their results into point items; CountTourPoints adds
 * such items to the player's total for that tour, and TakeRewards pays out whatever lies between
 * the total and the mark of the last payout. BeginStoryTours creates the player's record and first
 * box, without which the reward and box commands refuse. Sharing works apart from the tours, on
 * lists kept in the account.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/common/LotteryUtil.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/web.hpp"
#include "records/protocol/event.hpp"
#include "records/protocol/gacha.hpp"
#include "records/protocol/sns.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "records/user/ranking.hpp"
#include "server/game/Items.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"
#include "server/game/StoryTours.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

// Points are earned only while this finds a tour, that is until End. FindTour goes by RewardEnd
// instead, so rewards and the box can be open when no more points are given.
Ref<const MstStoryTourRecord> FindPlayedTour(const Command& command)
{
    return command.Master().Get<MstStoryTourRecord>().Find(
        [&](const auto& tour) { return tour.Id > 0 && command.Context().IsWithinPeriod(tour.Start, tour.End); });
}

// The latest one; its rewards and its box stay open until the end of the rewards.
Ref<const MstStoryTourRecord> FindTour(const Command& command)
{
    const auto open = command.Master().Get<MstStoryTourRecord>().FindAll(
        [&](const auto& tour) { return tour.Id > 0 && command.Context().IsWithinPeriod(tour.Start, tour.RewardEnd); });
    // The rewards of one tour can still be open when the next has begun. Then the one with the
    // greatest InfoStart is taken.
    return open.empty() ? nullptr
                        : *std::ranges::max_element(open, {}, [](const auto& tour) { return tour->InfoStart; });
}

// The item id is the same for all tours, as it only names the kind of event. EventId tells whose
// points they are, and CountTourPoints relies on both. A count of zero or less gives nothing.
void GivePoints(Command& command, const MstStoryTourRecord& tour, int64_t count, Gifts& gifts)
{
    if (count > 0)
        Give(command,
            ItemModel{.ItemType = MstItemTypeEnum::EventItem,
                .ItemId = int64_t(MstEventTypeEnum::StoryTour),
                .ItemCount = count,
                .EventId = tour.Id},
            &gifts);
}

// What the crew's coats add, in per cent.
template <class Rate, class Bonus>
int64_t GetFavour(const Command& command, const Battleground& where, int64_t Bonus::* rateId)
{
    // Percentages are added up, not multiplied: two members with 20 and 15 give 35. A member
    // counts with the rarity the style had when acquired and its number of breaks, both of which
    // must match the rate's row. Members whose style the user doesn't hold add nothing.
    int64_t percent = 0;
    const auto bonuses = command.Master().Get<Bonus>().Each(where.EventId);
    for (const auto& member : GetCrew(command, where))
        if (const auto style = GetStyleData(&command.User(), member->StyleId))
            for (const Bonus& bonus : bonuses)
                for (const Rate& rate : command.Master().Get<Rate>())
                    if (bonus.StyleId == style->StyleId && rate.Id == bonus.*rateId
                        && rate.InitRarity == style->InitRarityWhenAcquisition
                        && rate.RarityBreakCnt == style->RarityBreakCnt)
                        percent += rate.AddBonusRate;
    return percent;
}

// Both kinds of event are reckoned alike from their own tables. The member pointer is passed along
// because the two bonus tables name the field for the rate's id differently. Any other kind of
// event adds 0, which leaves its points as they are.
int64_t GetFavour(const Command& command, const Battleground& where)
{
    switch (where.EventType)
    {
    case MstEventTypeEnum::Rescue:
        return GetFavour<MstRescueStyleBonusEventItemSettingRecord>(
            command, where, &MstRescueStyleBonusRecord::BonusEventItemSettingId);
    case MstEventTypeEnum::WallDefense:
        return GetFavour<MstWdStyleBonusEventItemSettingRecord>(
            command, where, &MstWdStyleBonusRecord::BonusEventItemSetteingId);
    default: return 0;
    }
}

// What the player's points have earned since the last time.
std::vector<int64_t> TakeRewards(Command& command, const MstStoryTourRecord& tour, const StoryTourInfo& held)
{
    // A row is due above the old mark and up to the total, the total included. With a mark of 100
    // and a total of 300, rows at 200 and 300 are due, while those at 100 and 400 are not.
    std::vector<int64_t> rewards;
    for (const auto& row : command.Master().Get<MstStoryTourPointRewardRecord>().Each(tour.EventReward))
        if (held.GetRewardEventPoint < row.NeedPoint && row.NeedPoint <= held.TotalEventPoint)
            rewards.push_back(row.RewardId);
    if (!rewards.empty())
    {
        // The mark moves as soon as the ids are collected, so that a second call finds nothing.
        // The caller must therefore hand out all that is returned. When nothing is due the mark
        // can stay, since no row lies between it and the total.
        const auto info = MakeRef<StoryTourInfo>(held);
        info->GetRewardEventPoint = info->TotalEventPoint;
        command.Change(&UserData::StoryTourInfos, info);
    }
    return rewards;
}

// Nobody has to fetch them in time: what still waits when a tour is over is sent.
void SendLateRewards(Command& command)
{
    // The loop runs over a copy of the list, because TakeRewards changes the user's list on the
    // way.
    for (const auto& held : List<Ref<StoryTourInfo>>(command.User().StoryTourInfos))
        if (const auto tour = command.Master().Get<MstStoryTourRecord>().Get(held->EventId);
            tour && tour->RewardEnd <= command.Now())
            for (const int64_t reward : TakeRewards(command, *tour, *held))
                SendReward(command, reward, tour->Title, tour->Id);
}

void GetReward(Command& command, const ProtocolStoryTourGetRewardRequest&, ProtocolStoryTourGetRewardResponse& response)
{
    // A tour past its RewardEnd isn't found here; what it still owed goes out through
    // SendLateRewards instead.
    const auto tour = FindTour(command);
    const auto held = tour ? FindSame(command.User().StoryTourInfos, StoryTourInfo{.EventId = tour->Id}) : nullptr;
    if (!held)
        return command.Refuse("no tour is on", ResCodeOver);
    Gifts gifts;
    for (const int64_t reward : TakeRewards(command, *tour, *held))
        if (!GiveReward(command, reward, gifts))
            return command.Refuse("a reward can't be given");
    if (gifts.empty())
        return command.Refuse("no reward is due");
    response.GetItemList = gifts;
}

// ---- the lucky box

// That of the tour, if it is the one that is asked for.
Ref<const MstEventGachaRecord> FindBox(const Command& command, int64_t eventGachaId)
{
    // The id comes from the request, so it is compared with the tour's own box. A box of an
    // earlier tour is refused even if the player still holds its row.
    const auto tour = FindTour(command);
    return tour && tour->EventGachaId == eventGachaId ? command.Master().Get<MstEventGachaRecord>().Get(eventGachaId)
                                                      : nullptr;
}

// Builds a full box: each line starts with the whole count of its prize. Lines hold only the
// SubId, so the contents must be looked up again with the same boxCount.
Ref<EventGachaData> MakeBox(const Command& command, const MstEventGachaRecord* gacha, int64_t boxCount)
{
    const auto box = MakeRef<EventGachaData>(EventGachaData{.EventGachaId = gacha->Id, .BoxCount = boxCount});
    for (const auto& prize : GetGachaLotSetRewards(gacha, command.Master(), boxCount))
        box->BoxStates.push_back(
            MakeRef<BoxStates>(BoxStates{.BoxSubId = prize->SubId, .RemainLotCount = prize->LotCount}));
    return box;
}

// A line of the box goes with its last prize.
Ref<ItemModel> TakePrize(Command& command, const MstEventGachaRecord& gacha, EventGachaData& box)
{
    // Each line weighs as much as it has prizes left, which gives every single prize the same
    // chance: lines with 1 and 9 left are drawn in 10 and 90 of 100 cases. At least one prize must
    // be left, which DrawFromBox makes sure of before it starts.
    std::vector<CommonWeightLottery> lots;
    for (const auto& [prize, count] : GetRemainLotSetRewards(&gacha, command.Context()))
        lots.push_back({{count}, prize->SubId});
    const int64_t subId = LotteryUtil::WeightLottery(lots, command.Game.Rand()).Id;
    const auto line = std::ranges::find_if(box.BoxStates, [subId](const auto& one) { return one->BoxSubId == subId; });
    if (--(*line)->RemainLotCount < 1)
        box.BoxStates.erase(line);
    // The prize is looked up in the box's full contents, because its line may just have been
    // erased.
    const auto prizes = GetGachaLotSetRewards(&gacha, command.Master(), box.BoxCount);
    const auto prize = std::ranges::find_if(prizes, [subId](const auto& one) { return one->SubId == subId; });
    const auto item = CreateItemModel(GetRequired(command.Master().Get<MstRewardRecord>(), (*prize)->RewardId));
    // A highest grade of 0 means that no grade is set. Otherwise one roll decides between the two
    // ends: with a rate of 30, rolls below 30 give the highest grade and the others the lowest,
    // with nothing in between.
    if (const int64_t best = (*prize)->DropWeaponGradeMax; best > 0)
        SetWeaponGrade(*item,
            command.Game.Rand().NextInt(100) < (*prize)->DropWeaponGradeMaxRate ? best : (*prize)->DropWeaponGradeMin);
    return item;
}

void DrawFromBox(Command& command, const ProtocolEventGachaRequest& request, ProtocolEventGachaResponse& response)
{
    const auto gacha = FindBox(command, request.EventGachaId);
    if (!gacha)
        return command.Refuse("the box went with its tour", ResCodeOver);
    const auto box = Clone(GetEventGachaData(&command.User(), gacha->Id));
    // What is left is the sum over all lines, so lines with 2 and 3 left allow five draws at most.
    int64_t left = 0;
    for (const auto& prize : GetRemainLotSetRewards(gacha, command.Context()))
        left += prize.second;
    // Take comes last because it pays. A request for too many, for fewer than one or without a box
    // is refused before anything is spent.
    if (!box || request.LotCount < 1 || request.LotCount > left
        || !Take(command, *GetBoxPrice(*gacha, request.LotCount, command.Master())))
        return command.Refuse("the box holds fewer, or they can't be paid");
    // The box is recorded before the draws, since TakePrize reads what is left from the command's
    // context while it counts down in this box.
    command.Change(&UserData::EventGachaDatas, box);
    response.GachaHitItemList = response.AddItemList = List<Ref<ItemModel>>::Empty();
    for (int64_t i = 1; i <= request.LotCount; ++i)
    {
        const auto item = TakePrize(command, *gacha, *box);
        // The number of the draw ties the two lists together: one shows what was drawn, the other
        // what was given for it. If the second draw is turned into something else, the drawn item
        // and every gift for it carry a 2.
        SetCommon(*item, EnumSubParamType::GachaLinkNumber, i);
        response.GachaHitItemList.push_back(item);
        const auto lot = FindBy( // at Lost Property, which says what a second coat is worth
            command.Master().Get<MstGachaStyleLotSetRecord>(), &MstGachaStyleLotSetRecord::StyleLotId, item->ItemId);
        // The list starts empty for each draw; shared by all, it would have earlier gifts numbered
        // and added again.
        Gifts gifts;
        if (!Give(command, *WorthOf(command, item, FieldOf(lot, &MstGachaStyleLotSetRecord::DuplicateReward)), &gifts))
            return command.Refuse("a prize can't be given");
        for (const auto& gift : gifts)
        {
            SetCommon(*gift, EnumSubParamType::GachaLinkNumber, i);
            response.AddItemList.push_back(gift);
        }
    }
}

// Whenever the player wants to: what is left in this one is gone.
void ResetBox(Command& command, const ProtocolEventGachaBoxResetRequest& request, ProtocolEventGachaBoxResetResponse&)
{
    const auto gacha = FindBox(command, request.EventGachaId);
    if (!gacha)
        return command.Refuse("the box went with its tour", ResCodeOver);
    const auto held = GetEventGachaData(&command.User(), gacha->Id);
    if (!held)
        return command.Refuse("no box is open");
    // The new box is full and has the next number, so box 2 is followed by box 3, whether or not
    // anything was left. The number also selects the contents.
    command.Change(&UserData::EventGachaDatas, MakeBox(command, gacha, held->BoxCount + 1));
}

// ---- sharing

// Points for each way of sharing, so many times in so many days.
void EarnPoints(Command& command, MstSnsPointFromEnum way)
{
    // Earns nothing for a way that the table doesn't have, or whose limit is reached. The entries
    // kept in the account are both the record of past earnings and the means to count them.
    const auto row =
        FindBy(command.Master().Get<MstSnsPointFromParamRecord>(), &MstSnsPointFromParamRecord::EnumId, way);
    auto& earned = command.Account->SnsPoints;
    if (!row)
        return;
    const auto isOfThatWay = [&row](const auto& entry) { return entry->IdOfMstSnsPointFrom == row->Id; };
    // Both ends are left out: with PerDays at 1, an entry from 23 hours ago still counts and one
    // from exactly 24 hours ago doesn't.
    const auto isRecent = [now = command.Now(), days = Span{row->PerDays * TicksPerDay}](Time time)
    { return now - days < time && time < now + days; }; // a clock that was far ahead holds nobody up
    // Only entries of this way are dropped. Those of other ways have their own number of days and
    // are tidied when their turn comes.
    std::erase_if(earned, [&](const auto& entry) { return isOfThatWay(entry) && !isRecent(entry->PresentDateTime); });
    // With NumberOfTimes at 3 and three entries left after the tidying, this call adds no entry,
    // no points and no mission count.
    if (std::ranges::count_if(earned, isOfThatWay) >= row->NumberOfTimes)
        return;
    earned.push_back(MakeRef<SnsQueueData>(SnsQueueData{
        .IdOfMstSnsPointFrom = row->Id, .PresentDateTime = command.Now(), .PresenterUserId = command.Account->UserId}));
    command.ChangeProfile().TweetPointSum += row->GetSnsPoint;
    CountMissions(command, MstMissionActionTypeEnum::TweetPoint, row->GetSnsPoint);
}

// With everybody as they are today, but for those whose account is gone.
List<Ref<SnsHistoryData>> TellHistory(const Command& command)
{
    auto history = List<Ref<SnsHistoryData>>::Empty();
    for (const auto& held : command.Account->SnsHistory)
        if (const auto profile = GetProfileOf(command.Game, held->PresenterUserId))
        {
            // The display data goes into a copy, so the history in the account isn't filled with
            // profiles that would grow old.
            history.push_back(MakeRef<SnsHistoryData>(*held));
            history.back()->PresenterDisplayData = profile;
        }
    return history;
}

void Share(Command& command, const ProtocolSnsTriggerRequest& request, ProtocolSnsTriggerResponse& response)
{
    const MstSnsPointFromEnum way = request.SnsPointFromEnum;
    if (!FindBy(command.Master().Get<MstSnsPointFromParamRecord>(), &MstSnsPointFromParamRecord::EnumId, way))
        return command.Refuse("no such way of sharing");
    // A set, because the same person can be named in the request, be liked and be a friend, and
    // should still get the visit once.
    std::set<int64_t> others(request.TargetUserIdList.begin(), request.TargetUserIdList.end());
    // A liked entry is known by who shared it and when. One that already bears the mark is
    // skipped, so sending the same like again earns nothing.
    for (const auto& liked : request.PortalsLikeHistoryDataList)
        for (auto& held : command.Account->SnsHistory)
            if (liked && !held->Liked && held->PresenterUserId == liked->PresenterUserId
                && held->PresentDateTime == liked->PresentDateTime)
            {
                held->Liked = true;
                others.insert(held->PresenterUserId);
                EarnPoints(command, way);
            }
    // For GoodPortal the points come from the loop above, once for each newly liked entry. A
    // request that likes nothing new then earns none.
    if (way != MstSnsPointFromEnum::GoodPortal)
        EarnPoints(command, way);
    const auto visit = MakeVisit(command.Account->UserId, way, command.Now());
    // These three ways also go into the player's own history and to all friends. The others reach
    // only the people named in the request or newly liked.
    if (way == MstSnsPointFromEnum::ShareScreenShot || way == MstSnsPointFromEnum::ShareMovie
        || way == MstSnsPointFromEnum::FriendsShare)
    {
        command.ChangeProfile().LastTweetTime = command.Now();
        Remember(*command.Account, visit);
        for (const auto& held : command.User().Friends)
            others.insert(held->FriendId);
    }
    for (const int64_t userId : others)
        if (userId != command.Account->UserId)
            ChangeOther(command, userId, [visit](ServerAccount& other) { Remember(other, visit); });
    response.SnsHistoryDataList = TellHistory(command);
}

void GetHistory(Command& command, const ProtocolSnsGetHistoryRequest&, ProtocolSnsGetHistoryResponse& response)
{
    response.SnsHistoryDataList = TellHistory(command);
}

} // namespace

void BeginStoryTours(Command& command)
{
    // This comes before the search for a tour, as late rewards must go out even when no tour is
    // on.
    SendLateRewards(command);
    const auto tour = FindTour(command);
    if (!tour)
        return;
    // Only a missing row is created; a new one at each login would wipe the points and the mark.
    // The box is treated the same way, and starts with number 1, from which ResetBox counts on.
    if (!FindFirst(command.User().StoryTourInfos, [&](const auto& info) { return info.EventId == tour->Id; }))
        command.Change(&UserData::StoryTourInfos, MakeRef<StoryTourInfo>(StoryTourInfo{.EventId = tour->Id}));
    const auto gacha = command.Master().Get<MstEventGachaRecord>().Get(tour->EventGachaId);
    if (gacha && !GetEventGachaData(&command.User(), gacha->Id))
        command.Change(&UserData::EventGachaDatas, MakeBox(command, gacha, 1));
}

void GiveTourPoints(Command& command, int64_t breath, Gifts& gifts)
{
    // The rate is in per cent and the division cuts off: 5 Breath at a rate of 150 give 7 points.
    // A quest that took no Breath gives a fixed number instead of none.
    if (const auto tour = FindPlayedTour(command))
        GivePoints(command, *tour,
            breath > 0 ? breath * tour->MainQuestEventPointRate / 100 : tour->ApZeroQuestEventPoint, gifts);
}

void GiveTourPoints(Command& command, const Battleground& where, int64_t eventPoint, Gifts& gifts)
{
    const auto tour = FindPlayedTour(command);
    const auto conversion = FindBy(command.Master().Get<MstStoryTourEventPointConversionSetRecord>(),
        &MstStoryTourEventPointConversionSetRecord::EventType, where.EventType);
    if (!tour || !conversion)
        return;
    // Finds the highest step that the points reach, whatever the order of the rows. With steps 0,
    // 100 and 500 worth 10, 30 and 80, 250 points give 30. Starting from -1 lets a step at 0
    // count.
    int64_t count = 0, reached = -1;
    for (const auto& step : command.Master().Get<MstStoryTourEventPointConversionRecord>().Each(conversion->ConvertId))
        if (reached < step.BasePoint && step.BasePoint <= eventPoint)
        {
            reached = step.BasePoint;
            count = step.ConvertPoint;
        }
    // The product is formed before the division, so little is lost: 30 points with 25 per cent
    // more give 30 * 125 / 100, which is 37.
    GivePoints(command, *tour, count * (100 + GetFavour(command, where)) / 100, gifts);
}

void CountTourPoints(Command& command, const ItemModel& points)
{
    if (points.ItemId != int64_t(MstEventTypeEnum::StoryTour)
        || !command.Master().Get<MstStoryTourRecord>().Get(points.EventId))
        return;
    // Serves as the key for the search and as the blank row when nothing is held, so points count
    // even if the tour began after the player's login.
    const StoryTourInfo begun{.EventId = points.EventId}; // since the last login
    const auto held = FindSame(command.User().StoryTourInfos, begun);
    const auto info = MakeRef<StoryTourInfo>(held ? *held : begun);
    info->TotalEventPoint += points.ItemCount;
    command.Change(&UserData::StoryTourInfos, info);
}

void AddStoryTourCommands(GameServer& game) { game.ForPlayers(GetReward, DrawFromBox, ResetBox, Share, GetHistory); }

} // namespace Server
