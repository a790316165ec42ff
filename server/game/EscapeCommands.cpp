/*
 * Sends a crew into a layer of the escape event and settles how it came out. Enter checks event,
 * layer and party, takes the stamina and stores a ServerRun in the account. Report accepts a
 * result only if it fits that run: a win goes through the Escape class, which pays the rewards and
 * updates the player's records, and anything else returns the price. The run is cleared at the
 * very end because both ways still read it.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/escape.hpp"
#include "records/protocol/escape.hpp"
#include "records/user/escape.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "server/game/Events.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Rankings.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/Stories.hpp"
#include "server/game/StoryTours.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// The Id of these rows is that of the event, shared by all its layers, and DungeonId tells the
// layers apart. That is why other functions here use course.Id as an event id.
const MstEscapeDungeonSetRecord* FindCourse(const Command& command, int64_t eventId, int64_t dungeonId)
{
    return FindSingle(command.Master().Get<MstEscapeDungeonSetRecord>().Each(eventId),
        [dungeonId](const auto& course) { return course.DungeonId == dungeonId; });
}

// Null means that there is no record for this layer. IsOpen and Rate both take that as never
// cleared.
const EscapeData* FindEscape(const Command& command, int64_t eventId, int64_t dungeonId)
{
    return FindFirst(command.User().Escapes,
        [&](const EscapeData& escape) { return escape.EventId == eventId && escape.DungeonId == dungeonId; });
}

// Each layer waits for the one above it.
bool IsOpen(const Command& command, const MstEscapeDungeonSetRecord& course)
{
    // Only the level directly above counts: level 3 asks for a clear time on level 2, whatever
    // happened on level 1. The first level finds no such row and depends on its entry condition
    // alone.
    for (const auto& other : command.Master().Get<MstEscapeDungeonSetRecord>().Each(course.Id))
        if (int32_t(other.Level) + 1 == int32_t(course.Level))
        {
            const EscapeData* above = FindEscape(command, course.Id, other.DungeonId);
            if (!above || above->ClearTimeIsMillisecond < 1)
                return false;
        }
    return IsEntryOpen(course.EntryCondition, command.User(), command.Master());
}

void Enter(Command& command, const ProtocolEscapeEntryRequest& request, ProtocolEscapeEntryResponse& response)
{
    const auto event = GetPlayedEvent<MstEscapeRecord>(command, request.EventId);
    if (!event)
        return command.Refuse("the cave has closed", ResCodeOver);
    const auto* course = FindCourse(command, event->Id, request.DungeonId);
    const auto dungeon = course ? command.Master().Get<MstDungeonRecord>().Get(course->DungeonId) : nullptr;
    // The order matters: the null test protects the use of course behind it, and stamina is spent
    // only when nothing else speaks against entering.
    if (!dungeon || !IsOpen(command, *course) || !IsNormalPartyNo(MstPartyNoEnum(request.PartyNo))
        || !HasMembers(command, request.PartyNo)
        || !ChangeStamina(command, MstStaminaTypeEnum::Escape, -course->UseStamina))
        return command.Refuse("the cave isn't open, nobody is in that party, or it costs too much");
    // Must happen before the new run is stored, since it returns the price of the account's
    // current run and then drops that run. The new price has been paid by now, so what comes back
    // here can't help to pay it.
    LeaveQuest(command);
    // Breath and EventType are what ReturnPrice needs if the crew fails. PartyNo and EventId are
    // read again when the result comes in.
    command.Account->Run = MakeRef<ServerRun>(ServerRun{.Breath = course->UseStamina,
        .EventType = MstEventTypeEnum::Escape,
        .EventId = event->Id,
        .PartyNo = request.PartyNo});
    response.DungeonExploring = BeginRun(command, *dungeon, {.PartyNo = request.PartyNo, .EventId = event->Id});
}

// Null is allowed, since a chest may have no such item.
bool IsFeather(const ItemModel* item)
{
    return item && item->ItemType == MstItemTypeEnum::DungeonItem
        && item->ItemId == int64_t(MstDungeonItemEnum::JadeFeather);
}

// Goes through the drawn chests, not the client's list. A symbol told twice counts once and one
// that was never drawn counts nothing: with 1, 2, 3 drawn and 2, 2, 9 told, the result is 1.
int64_t CountChests(const DungeonExploringData& told, const DungeonLotteryData& drawn, auto&& isWanted)
{
    return std::ranges::count_if(drawn.TreasureDataList,
        [&](const auto& chest)
        {
            return isWanted(*chest)
                && std::ranges::find(told.HoldTreasureSymbols, chest->SymbolNo) != told.HoldTreasureSymbols.end();
        });
}

// Those that lay about, and those in chests.
int64_t CountFeathers(const Command& command, const DungeonExploringData& told, const DungeonLotteryData& drawn)
{
    // Counts items, not their ItemCount: a picked item counts as one feather however large its
    // count is.
    return std::ranges::count_if(GetPicked(command, told), [](const auto& item) { return IsFeather(item); })
        + CountChests(told, drawn, [](const TreasureData& chest) { return IsFeather(chest.TreasureItemModel); });
}

// They are in no list, like the Glims' share: the client works out from the sum what time has brought.
bool IsForBeingQuick(const ItemModel* item)
{
    return item->Tag == EnumTagType::EscapeAchievedRankReward && IsEventItem(item, MstEventTypeEnum::Escape);
}

// Settles one won run. It keeps references to the command and the request, so it mustn't outlive
// them, and it needs the account's Run until it is done. Win is called once, and Gained is
// complete only if that returned true.
class Escape
{
public:
    Escape(Command& command, const ProtocolEscapeResultRequest& request) : _command(command), _request(request) {}

    Gifts Gained;

    bool Win()
    {
        const auto run = _command.Account->Run;
        const auto* course = FindCourse(_command, run->EventId, run->DungeonId);
        const DungeonExploringData* told =
            _request.DungeonResult ? _request.DungeonResult->ExploringData.get() : nullptr;
        // The client is believed: how fast a crew can be depends on its feathers, its foes and the player's thumb.
        const int64_t time = _request.ClearTime.Ticks / (TicksPerSecond / 1000);
        // The division drops fractions, so less than a millisecond becomes 0 and is refused. It
        // has to be, because the records below read a time under 1 as never cleared.
        if (!course || !told || !run->Lottery || time < 1)
            return false;
        const int64_t feathers = CountFeathers(_command, *told, *run->Lottery);
        const int64_t chests = CountChests(*told, *run->Lottery, [](const TreasureData&) { return true; });
        const Battleground where{.PartyNo = run->PartyNo,
            .DungeonId = run->DungeonId,
            .EventType = MstEventTypeEnum::Escape,
            .EventId = run->EventId};
        // Comes before all records and mission counts, so a result that can't be paid doesn't get
        // into any of them.
        if (!PayRun(_command, *_request.DungeonResult, where, Gained))
            return false;
        Rate(*course, time, feathers);
        AddDramaFlags(_command, _request.DramaFlags);
        AddKeywords(_command, _request.Keywords);
        CountMissions(_command, _request.QuestMissionCounter);
        CountMissions(_command, MstMissionActionTypeEnum::ClearEventDungeon, 1);
        CountMissions(_command, MstMissionActionTypeEnum::EscapeTreasureBox, chests);
        CountMissions(_command, MstMissionActionTypeEnum::EscapeFeatherCount, feathers);
        // Summed while the rewards for rank are still in the list, since they count as crystals
        // too. With 100 found, 50 for the rank and Glims at 120 percent, 150 are counted here, 30
        // are added and the missions get 180.
        int64_t crystals = 0;
        for (const auto& item : Gained)
            crystals += item->ItemType == MstItemTypeEnum::EventItem ? item->ItemCount : 0;
        std::erase_if(Gained, IsForBeingQuick);
        crystals += PayForGlims(crystals);
        CountMissions(_command, MstMissionActionTypeEnum::EscapeGetCrystal, crystals);
        // Comes after the sum, so whatever it adds to Gained isn't counted as crystals.
        GiveTourPoints(_command, where, crystals, Gained);
        return true;
    }

private:
    void Rate(const MstEscapeDungeonSetRecord& course, int64_t time, int64_t feathers)
    {
        const EscapeData* held = FindEscape(_command, course.Id, course.DungeonId);
        const auto escape =
            MakeRef<EscapeData>(held ? *held : EscapeData{.EventId = course.Id, .DungeonId = course.DungeonId});
        // Has to be remembered before the time is overwritten, as everything up to that point
        // depends on it.
        const bool isFirst = escape->ClearTimeIsMillisecond < 1;
        if (isFirst)
            Pay(course.FirstRewardSetId, EnumTagType::EscapeFirstClearReward);
        const int32_t rank = int32_t(GetEscapeClearRank(course, time)); // the smaller number is the better one
        // Pays each grade once, when it is first reached. A first clear at rank 2 pays the grades
        // 2 and 3; a later one at rank 1 pays only grade 1, because 2 and 3 aren't below the old
        // rank.
        for (const auto& grade : _command.Master().Get<MstEscapeClearRankRewardRecord>().Each(course.RankRewardSetId))
            if (rank <= int32_t(grade.BorderRank) && (isFirst || int32_t(grade.BorderRank) < escape->ClearRank))
                Pay(grade.RewardSet, EnumTagType::EscapeAchievedRankReward);
        escape->DashCount += feathers;
        // May change only after the grades were compared with the old rank. On a first clear the
        // new values are taken as they are, since std::min would keep the empty record's time of
        // 0. Rank and time each keep their best.
        escape->ClearRank = isFirst ? rank : std::min(rank, escape->ClearRank);
        escape->ClearTimeIsMillisecond = isFirst ? time : std::min(time, escape->ClearTimeIsMillisecond);
        _command.Change(&UserData::Escapes, escape);

        const EscapeInfo* known =
            FindFirst(_command.User().EscapeInfos, [&](const EscapeInfo& info) { return info.EventId == course.Id; });
        // An equal time is no improvement, so the party and place of the earlier run stay.
        if (course.Level != MstEscapeLayerTypeEnum::DeepLayer // the one that is ranked
            || (known && known->BestTimeIsMillisecond > 0 && known->BestTimeIsMillisecond <= time))
            return;
        const auto info =
            MakeRef<EscapeInfo>(known ? *known : EscapeInfo{.EventId = course.Id, .RankingPermitted = true});
        info->BestTimeIsMillisecond = time;
        // The party is stored together with the time it achieved, and replaced only when that time
        // is beaten.
        info->RankingPartysData = MakeRef<RankingPartysData>(
            RankingPartyOf(_command, {.PartyNo = _command.Account->Run->PartyNo}, int32_t(course.Level)));
        // GetPlace isn't handed the new time, so the record is stored before it is asked.
        _command.Change(&UserData::EscapeInfos, info);
        info->Ranking = GetPlace(_command, MstEventTypeEnum::Escape, course.Id);
        // Below 1 means no place so far. The smaller place is the better one: after a best of 12,
        // place 8 replaces it and place 20 doesn't.
        if (info->BestRanking < 1 || info->Ranking < info->BestRanking)
            info->BestRanking = info->Ranking;
    }
    // Some Glims of the party add their share, rounded up. It's in no list: the client works it out from the sum.
    int64_t PayForGlims(int64_t crystals)
    {
        const ServerRun& run = *_command.Account->Run;
        List<Ref<SpiritData>> glims;
        const auto add = [&](const auto& holders)
        {
            for (const auto& holder : holders)
                if (holder->PartyNo == run.PartyNo)
                    glims.push_back(GetSpiritData(&_command.User(), holder->SpiritUniqueIdx));
        };
        add(_command.User().PartyCharas);
        add(_command.User().PartyExtras);
        // The bonus is a percentage of the whole, so 100 means nothing extra. At 110 percent, 55
        // crystals give (55 * 10 + 99) / 100 = 6, which is 5.5 rounded up.
        const int64_t percent = GetEscapeSpiritBonus(run.EventId, glims, _command.Master()).Crystals;
        const int64_t more = percent > 100 ? (crystals * (percent - 100) + 99) / 100 : 0;
        if (more > 0)
            Give(_command,
                {.ItemType = MstItemTypeEnum::EventItem,
                    .ItemId = int64_t(MstEventTypeEnum::Escape),
                    .ItemCount = more,
                    .EventId = run.EventId});
        return more;
    }
    // The rewards land in Gained, where Win adds up their crystals. The tag is how IsForBeingQuick
    // recognises them afterwards.
    void Pay(int64_t rewardSetId, EnumTagType tag)
    {
        GiveRewardSet<MstEscapeRewardSetRecord>(_command, rewardSetId, _command.Account->Run->EventId, tag, Gained);
    }

    Command& _command;
    const ProtocolEscapeResultRequest& _request;
};

void Report(Command& command, const ProtocolEscapeResultRequest& request, ProtocolEscapeResultResponse& response)
{
    const auto run = command.Account->Run;
    if (!run || run->EventType != MstEventTypeEnum::Escape || run->EventId != request.EventId
        || run->DungeonId != request.DungeonId)
        return command.Refuse("no such run is under way");
    response.ItemModels = List<Ref<ItemModel>>::Empty();
    // Every result other than a win counts as a failed run, with the price returned and an empty
    // item list.
    if (request.QuestResultType == ProtocolQuestResultRequest::QuestResultTypeEnum::Win)
    {
        Escape escape(command, request);
        if (!escape.Win())
            return command.Refuse("the run can't have ended like that");
        response.ItemModels = escape.Gained;
        response.ActivityData = HearOfFriend(command, run->EventType, run->EventId);
    }
    else
    {
        ReturnPrice(command);
        if (request.DungeonResult)
            TakeContinues(command, request.DungeonResult->ExploringData);
    }
    // With the run gone, the same result can't be reported and paid a second time.
    command.Account->Run = nullptr;
}

} // namespace

void AddEscapeCommands(GameServer& game) { game.ForPlayers(Enter, Report); }

} // namespace Server
