/*
 * Handles what players do about friends: they list them, search, ask, accept, remove and mark
 * them, and read what others have answered. The others are either accounts or neighbours, who have
 * no account. An offer to an account waits in that account's FriendOffers; one to a neighbour
 * waits in the player's own AskedNeighbours until HearNeighbours finds it due. Both ways end in
 * Befriend, which checks the room and writes the friendship. Hearing the neighbours can change
 * offers and friends, so the commands that list them do that first.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/map/CalcBookmark.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/web.hpp"
#include "records/protocol/friend.hpp"
#include "records/user/progress.hpp"
#include "server/game/Friends.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

constexpr int32_t ResCodeFriendAlready = 1004, ResCodeFriendsFull = 1005; // the list of one of them
constexpr Span NeighbourDelay{5 * TicksPerMinute}; // until they answer; everybody has something on the stove

// True if userId has asked the owner of `account`, not the other way round. Offer calls it in both
// directions.
bool IsWaiting(const ServerAccount& account, int64_t userId)
{
    return std::ranges::find(account.FriendOffers, userId) != account.FriendOffers.end();
}

// A friendship goes by the friend's user id: each has one at most.
Ref<FriendData> MakeFriend(const Ref<ProfileDisplayData>& profile)
{
    return MakeRef<FriendData>(
        FriendData{.FriendId = profile->UserId, .FriendIdx = profile->UserId, .ProfileDisplayData = profile});
}

// Records that Remove has emptied carry no FriendId and take up no room. The limit goes by the
// level of the user passed in, so each side is measured by its own: with a limit of 30, a 30th
// friend still fits and a 31st doesn't.
bool HasRoomForFriend(const Command& command, const UserData& user)
{
    return std::ranges::count_if(user.Friends, [](const auto& held) { return held->FriendId > 0; })
        < StockDef::GetFriendMaxNum(command.Master(), user.Profile->UserLv);
}

// Returns false before the first write if the profile is unknown or either side is full, so the
// offer stays and can be tried again later. For a neighbour only the player's own room counts.
bool Befriend(Command& command, int64_t userId)
{
    const auto profile = GetProfileOf(command.Game, userId);
    const auto other = command.Game.Accounts().FindByUserId(userId); // none for neighbours
    if (!profile || !HasRoomForFriend(command, command.User())
        || (other && !HasRoomForFriend(command, *other->UserData)))
        return false;
    // The offer leaves both accounts, whichever side had made it.
    std::erase(command.Account->FriendOffers, userId);
    command.Change(&UserData::Friends, MakeFriend(profile));
    ChangeOther(command, userId,
        [self = GetProfileOf(command.Game, command.Account->UserId)](ServerAccount& other)
        {
            std::erase(other.FriendOffers, self->UserId);
            PutRecord(other.UserData->Friends, MakeFriend(self));
        });
    return true;
}

// Those who were asked accept, as long as there is room; at once if the clock was ahead when they were.
void HearNeighbours(Command& command)
{
    // Asked at 12:00, a neighbour is due at 12:05 but not at 12:04. With the clock put back to
    // 11:50, the second test alone would hold the answer back until 12:05 comes round again.
    const auto isDue = [now = command.Now()](Time asked) { return now < asked || asked + NeighbourDelay <= now; };
    // The predicate does the work: Befriend runs only for those who are due, and an entry goes
    // only if it succeeds. With a full list the entry stays for the next call. Befriend must not
    // touch AskedNeighbours, which is being walked here.
    std::erase_if(command.Account->AskedNeighbours,
        [&](const auto& asked) { return isDue(asked.second) && Befriend(command, asked.first); });
}

// The latest picture that each neighbour among the friends has shown.
void SeePosts(Command& command)
{
    ServerAccount& account = *command.Account;
    for (const auto& held : command.User().Friends)
    {
        const ServerNeighbour* neighbour = FindNeighbour(command.Game, held->FriendId);
        if (!neighbour || neighbour->PostDays < 1)
            continue;
        const int64_t id = neighbour->UserId;
        const Time posted = GetProfileOf(command.Game, id)->LastTweetTime;
        // A visit of any kind counts. With a picture posted at 10:00, a visit at 10:00 or later
        // covers it; once the next is posted at 14:00, that visit is too old and a new one is
        // remembered.
        const auto isSeen = [&, now = command.Now()](const auto& visit) // one from the future: the clock was ahead
        { return visit.PresenterUserId == id && posted <= visit.PresentDateTime && visit.PresentDateTime <= now; };
        // Dated by the picture, not by the clock, so that isSeen finds this very entry next time
        // and the picture isn't remembered twice.
        if (!FindFirst(account.SnsHistory, isSeen))
            Remember(account, MakeVisit(id, MstSnsPointFromEnum::ShareScreenShot, posted));
    }
}

// As they are today, without those who are friends no longer.
List<Ref<FriendData>> ListFriends(const Command& command)
{
    auto friends = List<Ref<FriendData>>::Empty();
    for (const auto& held : command.User().Friends)
        if (const auto profile = held->FriendId > 0 ? GetProfileOf(command.Game, held->FriendId) : nullptr)
        {
            // Cloned, as the name and picture are refreshed below and the record held so far
            // should stay as it was.
            friends.push_back(Clone(held)); // with all that the player has noted about them
            friends.back()->FriendIdx = profile->UserId;
            friends.back()->ProfileDisplayData = profile;
        }
    // Here the emptied records finally go: the stored list is replaced as a whole, without Change,
    // although the command is const.
    command.Account->UserData->Friends = friends;
    return friends;
}

void GetFriendList(Command& command, const ProtocolGetFriendListRequest&, ProtocolGetFriendListResponse& response)
{
    // Before the list is made, so that whoever accepts now is in it already.
    HearNeighbours(command);
    response.Friends = ListFriends(command);
}

void Search(Command& command, const ProtocolFriendSearchRequest& request, ProtocolFriendSearchResponse& response)
{
    response.ProfileDisplayData = FindByFriendCode(command.Game, request.SearchCode);
    if (!response.ProfileDisplayData)
        command.Refuse("nobody has that number", ResCodeNobody);
}

void ListOffers(Command& command, const ProtocolFriendOfferedListRequest&, ProtocolFriendOfferedListResponse& response)
{
    // May add offers as well as friends, so both lists below have to be read after it.
    MeetNeighbours(command);
    response.OfferedProfileDisplayData = List<Ref<ProfileDisplayData>>::Empty();
    for (const int64_t userId : command.Account->FriendOffers)
        if (const auto profile = GetProfileOf(command.Game, userId))
            response.OfferedProfileDisplayData.push_back(profile);
    response.Friends = ListFriends(command);
}

// Whoever has asked already accepts at once. A friend among strangers has accepted a moment ago, and holds up nobody.
void Offer(Command& command, const ProtocolFriendOfferListRequest& request, ProtocolFriendOfferListResponse&)
{
    const int64_t self = command.Account->UserId;
    // A set, so that somebody named twice is asked, and counted for the missions, once.
    std::set asked(request.OfferUserIdList.begin(), request.OfferUserIdList.end());
    const auto isFriend = [&command](int64_t userId)
    {
        const auto held = GetFriendData(&command.User(), userId);
        if (held)
            command.Change(&UserData::Friends, held); // the player hasn't heard of it yet
        return bool(held);
    };
    // Refused only if friends were struck out and nobody is left. A friend and a stranger together
    // go on with the stranger alone, and an empty request passes without effect.
    if (std::erase_if(asked, isFriend) && asked.empty())
        return command.Refuse("they are friends", ResCodeFriendAlready);
    for (const int64_t userId : asked)
    {
        if (userId == self || !GetProfileOf(command.Game, userId))
            return command.Refuse("no such player", int32_t(SystemResCode::PlayerUnknown));
        const bool isNeighbour = FindNeighbour(command.Game, userId);
        // An offer still open is skipped before the missions are counted, so asking again earns
        // nothing. The account isn't checked for null: a profile that is no neighbour's has to
        // belong to an account.
        if (isNeighbour ? command.Account->AskedNeighbours.contains(userId)
                        : IsWaiting(*command.Game.Accounts().FindByUserId(userId), self))
            continue; // for the answer
        // Befriend looks at the room on both sides. For a new offer only the player's own is
        // checked; the other's matters once they accept.
        if (IsWaiting(*command.Account, userId))
        {
            if (!Befriend(command, userId))
                return command.Refuse("one of them has no room", ResCodeFriendsFull);
        }
        else if (!HasRoomForFriend(command, command.User()))
            return command.Refuse("there is no room", ResCodeFriendsFull);
        else if (isNeighbour)
            command.Account->AskedNeighbours[userId] = command.Now();
        else
            ChangeOther(command, userId, [self](ServerAccount& other) { other.FriendOffers.push_back(self); });
        CountMissions(command, MstMissionActionTypeEnum::OfferFriend, 1);
    }
}

void Receive(Command& command, const ProtocolFriendReceiveRequest& request, ProtocolFriendReceiveResponse&)
{
    using Operation = ProtocolFriendReceiveRequest::OperationTypeEnum;
    if (!IsWaiting(*command.Account, request.OfferedId)
        || (request.Operation != Operation::Permit && request.Operation != Operation::Reject))
        return command.Refuse("nobody has asked");
    // If there is no room, Befriend has changed nothing and the offer can still be accepted later.
    if (request.Operation == Operation::Reject)
        std::erase(command.Account->FriendOffers, request.OfferedId);
    else if (!Befriend(command, request.OfferedId))
        command.Refuse("one of them has no room", ResCodeFriendsFull);
}

// The record stays without a friend until the whole list is asked for. The friend may have left before.
void Remove(Command& command, const ProtocolFriendRemoveRequest& request, ProtocolFriendRemoveResponse&)
{
    // An id of zero must not reach the search, since emptied records have no FriendId and could
    // match it.
    const auto held = request.RemoveId > 0 ? GetFriendData(&command.User(), request.RemoveId) : nullptr;
    if (!held && !GetProfileOf(command.Game, request.RemoveId))
        return command.Refuse("no such player", int32_t(SystemResCode::PlayerUnknown));
    // Puts a record with the same FriendIdx but no FriendId in place of the friend.
    // HasRoomForFriend doesn't count it and ListFriends drops it.
    command.Change(
        &UserData::Friends, MakeRef<FriendData>(FriendData{.FriendIdx = held ? held->FriendIdx : request.RemoveId}));
    ChangeOther(command, request.RemoveId,
        [self = command.Account->UserId](ServerAccount& other)
        {
            std::erase_if(
                other.UserData->Friends, [self](const auto& friendship) { return friendship->FriendId == self; });
        });
}

// The marks of those who have left meanwhile go with them.
void SetFavorites(Command& command, const ProtocolFriendFavoriteRequest& request, ProtocolFriendFavoriteResponse&)
{
    for (const auto& wanted : request.FavoriteDatas)
        if (const auto held = Clone(wanted ? GetFriendData(&command.User(), wanted->FriendId) : nullptr))
        {
            held->IsFavorite = wanted->IsFavorite;
            command.Change(&UserData::Friends, held);
        }
    // Update yields nothing if no record was changed, so the request is refused only when none of
    // the marks belongs to a friend.
    if (!command.Update())
        command.Refuse("they are no friends", ResCodeNoFriend);
}

// A page for each town that has been answered, of somebody whose whole story nobody keeps.
List<Ref<CalcBookmark::CalcResult>> TellAnswers(const MasterdataAccessor& master, const ServerNeighbour& neighbour)
{
    using enum CalcBookmark::CalcResult::MapStatusEnum;
    auto results = List<Ref<CalcBookmark::CalcResult>>::Empty();
    auto towns = GetSortedRecordList(master.Get<MstWorldLayerRecord>(), MstWorldLayerTypeEnum::MainStory);
    // Towns and answers are matched by position alone. A tutorial left in the list would shift
    // each later answer to the wrong town.
    std::erase_if(towns, [](const auto& town) { return IsTutorial(town); });
    // Stops at the shorter list: with five towns and three answers, the first three towns get a
    // page.
    for (size_t i = 0; i < std::min(towns.size(), neighbour.Answers.size()); ++i)
        results.push_back(MakeRef<CalcBookmark::CalcResult>(CalcBookmark::CalcResult{.Origin = Clear,
            .Another = Lock,
            .Sin = Lock,
            .WorldLayerId = towns[i]->Id,
            .SelectRouteType = neighbour.Answers[i],
            .FirstSelectRouteType = neighbour.Answers[i]}));
    return results;
}

void GetDetails(Command& command, const ProtocolGetFriendProfileDetailDataRequest& request,
    ProtocolGetFriendProfileDetailDataResponse& response)
{
    response.CalcBookmarkResults = List<Ref<CalcBookmark::CalcResult>>::Empty();
    // Neighbours come first, because the search among accounts below finds none for them.
    if (const ServerNeighbour* neighbour = FindNeighbour(command.Game, request.TargetUserId))
    {
        response.CalcBookmarkResults = TellAnswers(command.Master(), *neighbour);
        return;
    }
    const auto account = command.Game.Accounts().FindByUserId(request.TargetUserId);
    if (!account)
        return command.Refuse("no such player", int32_t(SystemResCode::PlayerUnknown));
    // Made from the data of the player who is looked at, not of the one who asks.
    const auto setting = CalcBookmark::CreateSetting(*account->UserData, command.Now());
    for (const auto& layer : account->UserData->WorldLayers)
        if (const auto result = CalcBookmark::CalcBookmarkCheck(command.Master(), layer->WorldLayerId, setting))
            response.CalcBookmarkResults.push_back(result);
}

} // namespace

// Answers are heard before posts are seen, so that a neighbour who accepts now shows their picture
// in the same call.
void MeetNeighbours(Command& command)
{
    ServerAccount& account = *command.Account;
    HearNeighbours(command);
    SeePosts(command);
    for (const auto& neighbour : command.Game.Neighbours())
    {
        const int64_t id = neighbour->UserId;
        // At an AsksAtLevel of 10, a player of level 9 isn't asked yet and one of level 10 is;
        // below 1 a neighbour never asks unprompted.
        if (neighbour->AsksAtLevel < 1 || command.User().Profile->UserLv < neighbour->AsksAtLevel
            || std::ranges::find(account.MetNeighbours, id) != account.MetNeighbours.end())
            continue;
        // Marked even if no offer follows, so each neighbour comes up once: neither a rejection
        // nor a friendship that ends later brings another offer.
        account.MetNeighbours.push_back(id);
        Remember(account, MakeVisit(id, MstSnsPointFromEnum::ShowTwitter, command.Now()));
        // No offer from a friend, nor from somebody whose own answer is still awaited.
        if (!GetFriendData(&command.User(), id) && !account.AskedNeighbours.contains(id))
            account.FriendOffers.push_back(id);
    }
}

void AddFriendCommands(GameServer& game)
{
    game.ForPlayers(GetFriendList, Search, ListOffers, Offer, Receive, Remove, SetFavorites, GetDetails);
}

} // namespace Server
