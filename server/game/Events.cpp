/*
 * Does the upkeep that the events share and helps the commands that start or end a run.
 * BeginEvents clears a closed shaft, turns money of past events into gold in the present box and
 * creates the player's records for events that are running. What an unfinished run has cost lies
 * in the account's Run. ReturnPrice empties those fields as it pays them back, and LeaveQuest
 * relies on it before dropping the run.
 */
#include "server/game/Events.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/chara.hpp"
#include "records/user/escape.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/ranking.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"
#include "server/game/Items.hpp"
#include "server/game/Stamina.hpp"

#include <algorithm>
#include <optional>
#include <utility>

namespace Server
{

namespace
{

template <class Event, class Info>
void Begin(Command& command, List<Ref<Info>> UserData::* infos)
{
    const auto event = GetPeriodPlayable(command.Master().Get<Event>(), command.Now());
    // A record that exists is left alone, so results already achieved in the event survive every
    // further call.
    if (event && !FindSame(command.User().*infos, Info{.EventId = event->Id}))
        command.Change(infos, MakeRef<Info>(Info{.EventId = event->Id, .RankingPermitted = true}));
}

// The title of the event whose money this is, if it is over: then it buys nothing any more.
std::optional<Text> FindPastEvent(const Command& command, const ItemModel& item)
{
    using enum MstEventTypeEnum;
    // Goes by RewardEnd, not End, so the money keeps its worth while rewards can still be had. An
    // unknown event gives no title and thus doesn't count as past.
    const auto find = [&](const auto& events) -> std::optional<Text>
    {
        const auto event = events.Get(item.EventId);
        return event && event->RewardEnd <= command.Now() ? std::optional(event->Title) : std::nullopt;
    };
    // Items that aren't event items are treated as Normal and end in the default branch, like
    // those of event types without a case here.
    switch (item.ItemType == MstItemTypeEnum::EventItem ? MstEventTypeEnum(item.ItemId) : Normal)
    {
    case Rescue: return find(command.Master().Get<MstRescueRecord>());
    case Escape: return find(command.Master().Get<MstEscapeRecord>());
    case WallDefense: return find(command.Master().Get<MstWdRecord>());
    case StoryTour: return find(command.Master().Get<MstStoryTourRecord>());
    default: return std::nullopt;
    }
}

// Somebody buys what the player has left of it.
void BuyLeftovers(Command& command)
{
    // Loops over a copy, because Take changes the player's list on the way.
    for (const auto& held : List<Ref<EventItemData>>(command.User().EventItems))
    {
        const ItemModel left{.ItemType = MstItemTypeEnum::EventItem,
            .ItemId = int64_t(held->EventType),
            .ItemCount = held->ItemCount,
            .EventId = held->EventId};
        const auto title = FindPastEvent(command, left);
        // The present is sent only after Take has succeeded, so the same money can't be sold
        // twice.
        if (title && left.ItemCount > 0 && Take(command, left))
            PutIntoPresentBox(command, WorthNow(command, left), *title);
    }
}

// Nobody waits in a shaft that has closed: the next one begins at its top. While the clock stands before its opening,
// which is a wrong clock, the crew stays where it is.
void LeaveShaft(Command& command)
{
    const auto held = command.User().RescuePlayingData;
    const auto shaft = held ? command.Master().Get<MstRescueRecord>().Get(held->EventId) : nullptr;
    // A shaft that is no longer in the master data counts as closed too.
    if (held && held->RescueChallengeInfo && (!shaft || shaft->End <= command.Now()))
        command.Change(&UserData::RescuePlayingData, MakeRef<RescuePlayingData>());
}

} // namespace

// Calling it again at the same moment changes nothing more: the shaft is left, the money is sold
// and the records exist.
void BeginEvents(Command& command)
{
    LeaveShaft(command);
    BuyLeftovers(command);
    Begin<MstEscapeRecord>(command, &UserData::EscapeInfos);
    Begin<MstRescueRecord>(command, &UserData::RescueInfos);
    Begin<MstWdRecord>(command, &UserData::WalldefenseInfos);
    Begin<MstSeasonChallengeRecord>(command, &UserData::SeasonChallengeInfos);
}

// An item of a past event becomes ten coppers for each piece, so 25 of them are worth 250.
// Everything else is returned unchanged.
ItemModel WorthNow(const Command& command, const ItemModel& item)
{
    constexpr int64_t CoppersForEach = 10;
    return FindPastEvent(command, item) ? MakeGold(item.ItemCount * CoppersForEach) : item;
}

// A single suspended chara makes the whole party unfit, even if others are ready. Places without a
// style are ignored, and a party with nothing else in it gives false.
bool HasMembers(const Command& command, int32_t partyNo)
{
    bool isAnybodyThere = false;
    for (const auto& unit : command.User().PartyCharas)
        if (unit->PartyNo == partyNo && unit->StyleId > 0)
        {
            if (FieldOf(GetCharaData(&command.User(), unit->CharaId), &CharaData::CurCharaStatus)
                == CharaData::CharaStatus::Suspend)
                return false;
            isAnybodyThere = true;
        }
    return isAnybodyThere;
}

// Records plain numbers as they are now, so later changes to a style don't alter the stored party.
// Members whose style the player doesn't have are left out.
RankingPartysData RankingPartyOf(const Command& command, const Battleground& where, int32_t typeIndex)
{
    const auto party = MakeRef<RankingPartyData>(RankingPartyData{.PartyTypeIndex = typeIndex});
    party->RankingPartyUnitDataList = List<Ref<RankingPartyUnitData>>::Empty();
    for (const auto& unit : GetCrew(command, where))
        if (const auto style = GetStyleData(&command.User(), unit->StyleId))
            party->RankingPartyUnitDataList.push_back(
                MakeRef<RankingPartyUnitData>(RankingPartyUnitData{.StyleId = style->StyleId,
                    .RarityId = CalcRarityId(command.Master().Get<MstPlayerStyleRecord>(), style),
                    .Position = unit->PositionIdx}));
    return {.RankingPartyDataList = {party}};
}

void LeaveQuest(Command& command)
{
    // Needs the run, so it has to come before the next line.
    ReturnPrice(command);
    command.Account->Run = nullptr;
    const auto held = command.User().PlayingQuestData;
    if (!held || !held->Enable)
        return;
    // Only a copy with Enable switched off is stored; the other details of the quest are kept.
    const auto quest = MakeRef<PlayingQuestData>(*held);
    quest->Enable = false;
    command.Change(&UserData::PlayingQuestData, quest);
}

void ReturnPrice(Command& command)
{
    const auto run = command.Account->Run;
    if (!run)
        return;
    // The event type is cast to a stamina type, so both enums must use the same value wherever an
    // event costs stamina. std::exchange sets the field to 0 while handing over the old amount, so
    // a second call returns nothing.
    if (run->Breath) // each event has its own
        ChangeStamina(command, MstStaminaTypeEnum(run->EventType), std::exchange(run->Breath, 0));
    if (run->TicketQuestId)
        Give(command, MakeQuestTicket(std::exchange(run->TicketQuestId, 0)));
    const WalldefenseInfo* wall = FindFirst(
        command.User().WalldefenseInfos, [&run](const WalldefenseInfo& info) { return info.EventId == run->EventId; });
    if (!wall || !run->Shots)
        return;
    const auto loaded = MakeRef<WalldefenseInfo>(*wall);
    // Unused shots go back on top of what is left: with 7 in store and 3 in the run, the record
    // ends at 10 and the run at 0.
    loaded->MercuryCannonballCount += std::exchange(run->Shots, 0);
    command.Change(&UserData::WalldefenseInfos, loaded);
}

} // namespace Server
