/*
 * Answers the player's requests in a rescue event, where a party goes down a layer floor by floor
 * and brings up whoever waits there. Enter opens or continues a descent, draws the people who wait
 * on the floor and starts a run; Report ends that run, either through the Rescue class with
 * points, gifts and the next floor, or with a call for help or a new start. A player who has
 * called is found by others through FindRinging, gets a Helper on the account when one of them
 * wins that floor, and takes the helper in with Confirm. The state between requests lies in
 * RescuePlayingData, which is worked on as a copy and handed back with Change, and in the
 * account's Run and Helper. A floor must be entered before it can be reported.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/event/RescueDef.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/player_style.hpp"
#include "records/master/rescue.hpp"
#include "records/protocol/rescue.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "records/user/rescue.hpp"
#include "server/game/Events.hpp"
#include "server/game/Items.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"
#include "server/game/Rankings.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/Stories.hpp"
#include "server/game/StoryTours.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Server
{

namespace
{

constexpr size_t CallsPerFloor = 4, KeptPeople = 100;
constexpr Span RescueDelay{10 * TicksPerMinute}; // until somebody comes for the player

// Floors are found by their index within the layer, not by the row's Id. What requests, the
// challenge and the clear records call FloorId is this index, too.
const MstRescueLayerFloorRecord* FindFloor(const Command& command, int64_t layerId, int64_t floorIdx)
{
    return FindSingle(command.Master().Get<MstRescueLayerFloorRecord>().Each(layerId),
        [floorIdx](const auto& floor) { return floor.FloorIdx == floorIdx; });
}

const RescueClearData* FindClear(const Command& command, int64_t layerId, int64_t floorIdx)
{
    return FindFirst(command.User().RescueClears,
        [&](const RescueClearData& floor) { return floor.LayerId == layerId && floor.FloorId == floorIdx; });
}

// Progress held for another event isn't carried over: the caller then gets an empty play for the
// event asked for, without a challenge, and Enter takes that for a first descent.
Ref<RescuePlayingData> PlayOf(const Command& command, int64_t eventId) // to be changed
{
    const auto held = Clone(command.User().RescuePlayingData);
    return held && held->EventId == eventId ? held : MakeRef<RescuePlayingData>(RescuePlayingData{.EventId = eventId});
}

int64_t SumHp(const List<Ref<CharaStatusData>>& party)
{
    int64_t sum = 0;
    // The values come from the client. A missing status and a negative one add nothing, and the
    // upper bound keeps the 64-bit sum from overflowing: 300, -20 and an empty place make 300.
    for (const auto& status : party)
        sum += status ? std::clamp<int64_t>(status->Hp, 0, std::numeric_limits<int32_t>::max()) : 0;
    return sum;
}

// The party that goes down is the one that comes up.
void BeginChallenge(const Command& command, const ProtocolRescueEntryRequest& request, RescuePlayingData& play)
{
    play.ChallengeLayerId = request.LayerId;
    play.ChallengeFloorId = request.FloorId;
    play.RescueChallengeInfo = MakeRef<RescueChallengeInfo>();
    RescueChallengeInfo& challenge = *play.RescueChallengeInfo;
    // The party is noted on the first entry. Later floors, the glim rate and the leader who is
    // lent to others read it from here, and not from the party the player may have set up since.
    challenge.PartyCharaDatas = List<Ref<PartyCharaData>>::Empty();
    challenge.RescueItems = List<Ref<RescueItemModel>>::Empty();
    const auto isTaken = [&request](const auto& record) { return record.PartyNo == request.PartyNo; };
    for (const auto& unit : command.User().PartyCharas)
        if (isTaken(*unit))
            challenge.PartyCharaDatas.push_back(unit);
    for (const auto& extra : command.User().PartyExtras)
        if (isTaken(*extra))
            challenge.PartyExtraData = extra;
}

Ref<RescueItemModel> DrawGift(Command& command, const MstRescueLayerRecord& layer)
{
    // One roll from 0 to 99 is used up by the percentages in turn, and only gifts of this layer
    // type take from it. With gifts of 30 and 20 percent, a roll of 35 falls to 5 and then to -15,
    // which gives the second; a roll of 70 ends at 20 and gives nothing. Null is therefore a
    // normal result.
    int64_t roll = command.Game.Rand().NextInt(100);
    for (const MstRescueItemLotteryRecord& gift :
        command.Master().Get<MstRescueItemLotteryRecord>().Each(layer.RescueId))
        if (gift.Layer == layer.LayerType && (roll -= gift.LotteryPercent) < 0)
            return MakeRef<RescueItemModel>(
                RescueItemModel{.RescueItemId = gift.ItemId, .Count = 1, .PercentSum = gift.UpValuePerOne});
    return nullptr;
}

// Who can need help, as players of the request's language read of them.
auto ReadPeople(const Command& command, MasterdataAccessor& texts)
{
    // The rows are read into the caller's accessor, which has to outlive each use of them:
    // DrawCalls keeps pointers to the rows.
    command.Game.Design().ReadTexts<MstRescueDummyRequestRecord>(command.Game.Language(), texts);
    return texts.Get<MstRescueDummyRequestRecord>();
}

// Whoever is heard from a floor is still there when the player comes down, and is another one after the next rescue.
int64_t GetHeard(const Command& command, const MstRescueLayerFloorRecord& floor, size_t people)
{
    // No dice here, so that Appeals and DrawCalls name the same person for a floor. With 7 rescued
    // so far, floor Id 12, index 2 and 10 people it is (7 + 12 + 6) % 10 = 5. There must be at
    // least one person, or the remainder divides by zero; both callers see to that.
    int64_t rescued = 0;
    for (const auto& info : command.User().RescueInfos)
        rescued += info->RescueeNum;
    return (rescued + floor.Id + floor.FloorIdx * 3) % int64_t(people);
}

bool IsRinging(const ServerAccount& account, int64_t layerId, int64_t floorIdx) // and nobody has come yet
{
    // A Helper on the account means that the call has been answered, though the player hasn't
    // confirmed it yet. From then on the player isn't offered to others.
    const auto& play = account.UserData->RescuePlayingData;
    return play && play->RescueRequested && !account.Helper && play->ChallengeLayerId == layerId
        && play->ChallengeFloorId == floorIdx;
}

// Other players who ring from that floor: friends first, then whoever has waited longest.
std::vector<Ref<ServerAccount>> FindRinging(const Command& command, int64_t layerId, int64_t floorIdx)
{
    std::vector<Ref<ServerAccount>> players;
    for (const auto& [userId, account] : command.Game.Accounts().All())
        if (userId != command.Account->UserId && IsRinging(*account, layerId, floorIdx))
            players.push_back(account);
    // False sorts before true, hence the negation: a friend who rang at 10:05 comes before a
    // stranger who rang at 9:00. The order matters to both callers, as Appeals shows only the
    // first and DrawCalls takes them from the front.
    std::ranges::stable_sort(players, {},
        [&command](const auto& player)
        {
            return std::pair(!GetFriendData(&command.User(), player->UserId),
                player->UserData->RescuePlayingData->RescueRequestStartDateTime);
        });
    return players;
}

const PartyCharaData* GetLeader(const RescueChallengeInfo* challenge)
{
    // The lowest position with a style leads; places without one are passed over. Null if there is
    // none. The pointer belongs to the challenge's list and is good only as long as that is.
    const PartyCharaData* leader = nullptr;
    for (const auto& unit : FieldOf(challenge, &RescueChallengeInfo::PartyCharaDatas))
        if (unit->StyleId > 0 && (!leader || unit->PositionIdx < leader->PositionIdx))
            leader = unit;
    return leader;
}

// Expects a player with a RescuePlayingData, as FindRinging returns them; it is read unchecked.
RescueRequestAppeal GetAppealOf(const ServerAccount& player)
{
    const UserData& user = *player.UserData;
    const RescuePlayingData& play = *user.RescuePlayingData;
    const PartyCharaData* leader = GetLeader(play.RescueChallengeInfo);
    return {.LayerId = play.ChallengeLayerId,
        .FloorId = play.ChallengeFloorId,
        .StyleId = leader ? leader->StyleId : user.Profile->PublicFavoriteStyle,
        .UserName = user.Profile->UserName};
}

// Who waits on this floor: other players, and people of the harbour in the places that are left.
List<Ref<RescueRequestUserDisplayData>> DrawCalls(
    Command& command, const MstRescueLayerRecord& layer, const MstRescueLayerFloorRecord& floor)
{
    MasterdataAccessor texts;
    std::vector<const MstRescueDummyRequestRecord*> people;
    for (const MstRescueDummyRequestRecord& person : ReadPeople(command, texts))
        people.push_back(&person);
    auto calls = List<Ref<RescueRequestUserDisplayData>>::Empty();
    // The UserId has to be filled in before this is called, since friendship is looked up by it.
    // The index is taken before the call joins the list, so it runs from 1.
    const auto add = [&](const Ref<RescueRequestUserDisplayData>& call)
    {
        call->IsFriend = bool(GetFriendData(&command.User(), call->UserId));
        call->RescueRequestIdx = int64_t(calls.size()) + 1;
        call->DropRescueItem = DrawGift(command, layer);
        calls.push_back(call);
    };
    for (const auto& player : FindRinging(command, layer.Id, floor.FloorIdx))
    {
        if (calls.size() == CallsPerFloor)
            break;
        const auto call = MakeRef<RescueRequestUserDisplayData>();
        static_cast<ProfileDisplayData&>(*call) = *GetProfileOf(command.Game, player->UserId);
        call->StyleId = GetAppealOf(*player).StyleId;
        call->Lv = call->UserLv;
        add(call);
    }
    // Players have taken their places first. With two of them ringing, two more are drawn here;
    // with four, nobody. The loop also ends when the harbour has no people left.
    while (!people.empty() && calls.size() < CallsPerFloor)
    {
        // Without a ringing player the first place goes to the person whom Appeals has announced
        // for this floor. The other places are drawn at random.
        const auto one = people.begin()
            + (calls.empty() ? GetHeard(command, floor, people.size())
                             : command.Game.Rand().NextInt(int32_t(people.size())));
        // This refers to the row itself, not to the entry in the list, so it stays good after the
        // erase. Erasing keeps anybody from being drawn twice for one floor.
        const MstRescueDummyRequestRecord& person = **one;
        people.erase(one);
        const auto call = MakeRef<RescueRequestUserDisplayData>();
        // The profile goes in first because the lines after it overwrite parts of it with the
        // person's own row, whose text is in the player's language.
        if (const auto profile = GetProfileOf(command.Game, person.Id))
            static_cast<ProfileDisplayData&>(*call) = *profile;
        call->UserId = person.Id;
        call->UserName = person.UserName;
        call->UserLv = int32_t(person.Lv);
        call->Message = person.Message;
        call->PublicFavoriteStyle = call->StyleId = person.StyleId;
        call->Lv = person.Lv;
        add(call);
    }
    return calls;
}

void Enter(Command& command, const ProtocolRescueEntryRequest& request, ProtocolRescueEntryResponse& response)
{
    const auto layer = command.Master().Get<MstRescueLayerRecord>().Get(request.LayerId);
    const auto rescue = layer ? GetPlayedEvent<MstRescueRecord>(command, layer->RescueId) : nullptr;
    if (!rescue)
        return command.Refuse("the way down has closed", ResCodeOver);
    const auto* floor = FindFloor(command, layer->Id, request.FloorId);
    const auto dungeon = floor ? command.Master().Get<MstDungeonRecord>().Get(floor->DungeonId) : nullptr;
    const int64_t totalHp = SumHp(request.CharaStatusData);
    // The token is worked out from the summed health, so the statuses and the token of a request
    // have to fit each other. The number of statuses is limited as well.
    if (!dungeon || request.EntryToken != RescueDef::GetEntryToken(totalHp)
        || request.CharaStatusData.size() > MostStatuses)
        return command.Refuse("no such floor, or the party's health was made up");

    const auto play = PlayOf(command, rescue->Id);
    // Without a challenge the descent starts: only on floor 1, with health left, with a normal
    // party that has members, and on an open layer. With one, the request must name the very layer
    // and floor where the party stands, and no call for help may be pending.
    const bool isFirst = !play->RescueChallengeInfo;
    const bool isOpen = isFirst
        ? request.FloorId == 1 && totalHp > 0 && IsNormalPartyNo(MstPartyNoEnum(request.PartyNo))
            && HasMembers(command, int32_t(request.PartyNo)) && IsLayerOpen(*layer, command.User(), command.Master())
        : !play->RescueRequested && play->ChallengeLayerId == layer->Id && play->ChallengeFloorId == floor->FloorIdx;
    // The stamina comes last in the condition, so it isn't touched when the way down isn't open.
    if (!isOpen || !ChangeStamina(command, MstStaminaTypeEnum::Rescue, -layer->UseStamina))
        return command.Refuse("the way down isn't open, or costs too much");
    if (isFirst)
    {
        BeginChallenge(command, request, *play);
        // Set once for the whole descent: GetHpRank measures the health after each floor against
        // it.
        play->RescueChallengeInfo->FirstFloorEntryHp = totalHp;
    }
    const auto& party = play->RescueChallengeInfo->PartyCharaDatas;
    // On later floors the noted party decides, and the number in the request is used only if that
    // party has no units.
    const int32_t partyNo = party.empty() ? int32_t(request.PartyNo) : party.front()->PartyNo;
    // A sum of 0 keeps the statuses that are held, which are those left by the last won floor or
    // the empty list from Confirm.
    if (totalHp > 0)
        play->RescueChallengeInfo->RescueCharaStatusDatas = request.CharaStatusData;
    // Stored with the challenge because BringUp accepts only people from this list when the floor
    // is reported.
    play->RescueChallengeInfo->RescueRequestUsers = DrawCalls(command, *layer, *floor);
    LeaveQuest(command);
    command.Change(&UserData::RescuePlayingData, play);
    // Report finds the event again through this run and refuses without one.
    command.Account->Run = MakeRef<ServerRun>(ServerRun{
        .Breath = layer->UseStamina, .EventType = MstEventTypeEnum::Rescue, .EventId = rescue->Id, .PartyNo = partyNo});
    response.DungeonExploring = BeginRun(command, *dungeon,
        {.PartyNo = partyNo,
            .EventId = rescue->Id,
            .WorldLayerId = rescue->EventLayer,
            .Challenge = play->RescueChallengeInfo});
}

// Somebody already on the list keeps the old place instead of moving to the end. The 101st person
// pushes out the first, so the list never stays above 100.
void Remember(List<int64_t>& people, int64_t userId) // the latest ones
{
    if (std::ranges::find(people, userId) == people.end())
        people.push_back(userId);
    if (people.size() > KeptPeople)
        people.erase(people.begin());
}

template <class Gear>
Ref<Gear> LendGear(const Ref<Gear>& own)
{
    // A copy is changed, as the owner's gear has to keep its number.
    const auto lent = Clone(own);
    if (lent)
        lent->UniqueIdx = -1; // the borrower may have other gear of that number
    return lent;
}

// Whoever goes first lends a hand to those who were brought up: as the server knows them, whatever the client says.
Ref<RentalPartyUnitData> LendLeader(const Command& command, const RescueChallengeInfo* challenge)
{
    // The challenge has to be that of the player who sends the command: the leader's gear numbers
    // are looked up in this player's own data.
    const UserData& user = command.User();
    const PartyCharaData* leader = GetLeader(challenge);
    if (!leader)
        return nullptr;
    // Panels of the leader's style go along; those of other styles stay behind.
    auto panels = List<Ref<AbilityPanelData>>::Empty();
    std::ranges::copy_if(user.AbilityPanels, std::back_inserter(panels),
        [leader](const auto& panel) { return panel->StyleId == leader->StyleId; });
    return MakeRef<RentalPartyUnitData>(RentalPartyUnitData{.UserId = command.Account->UserId,
        .Chara = GetCharaData(&user, leader->CharaId),
        .Style = GetStyleData(&user, leader->StyleId),
        .Weapon = LendGear(GetWeaponData(&user, leader->WeaponUniqueIdx)),
        .Accessory = LendGear(GetAccessoryData(&user, leader->AccessoryUniqueIdx)),
        .BlessingSpirit = LendGear(GetSpiritData(&user, leader->SpiritUniqueIdx)),
        .AbilityPanels = panels,
        .DisableSpiritSkill = leader->DisableSpiritSkill});
}

// ---- the floor is over

// The way down begins anew from the first floor. What was reached there is no longer first.
void EndChallenge(Command& command, RescuePlayingData& play)
{
    // The loop runs over a copy of the list, because Change writes to the list itself. The records
    // stay and are only marked: Win sees from them that the first reward has been paid.
    for (const auto& floor : List<Ref<RescueClearData>>(command.User().RescueClears))
        if (floor->LayerId == play.ChallengeLayerId && floor->FloorClearState != RescueFloorClearState::RESETTED)
        {
            const auto reset = MakeRef<RescueClearData>(*floor);
            reset->FloorClearState = RescueFloorClearState::RESETTED;
            command.Change(&UserData::RescueClears, reset);
        }
    // Has to follow the loop, which still needs the layer. Only the event is kept; without a
    // challenge the next Enter counts as the first.
    play = {.EventId = play.EventId};
}

// Settles one won floor. It holds references to the command, the request, the response and the
// play, so it mustn't outlive the call in Report that makes it. It changes the play in place and
// leaves storing it to Report.
class Rescue
{
public:
    Rescue(Command& command, const ProtocolRescueResultRequest& request, ProtocolRescueResultResponse& response,
        RescuePlayingData& play)
        : _command(command),
          _request(request),
          _response(response),
          _play(play)
    {
    }

    bool Win()
    {
        const auto run = _command.Account->Run;
        const auto layer = _command.Master().Get<MstRescueLayerRecord>().Get(_play.ChallengeLayerId);
        const auto* floor = layer ? FindFloor(_command, layer->Id, _play.ChallengeFloorId) : nullptr;
        const Battleground where{.PartyNo = run->PartyNo,
            .DungeonId = run->DungeonId,
            .EventType = MstEventTypeEnum::Rescue,
            .EventId = run->EventId,
            .Challenge = _play.RescueChallengeInfo};
        // PayRun has the last word in this check. If it says no, Win returns before it counts,
        // clears or ranks anything, and Report refuses.
        if (!floor || !_request.DungeonResult || !PayRun(_command, *_request.DungeonResult, where, _gifts))
            return false;
        AddDramaFlags(_command, _request.DramaFlags);
        AddKeywords(_command, _request.Keywords);
        CountMissions(_command, _request.QuestMissionCounter);
        CountMissions(_command, MstMissionActionTypeEnum::ClearEventDungeon, 1);
        // Comes before the challenge is ended or moved on below, since it reads the people, the
        // party and the floor from it. It also fills the point detail that the tour points need.
        BringUp(where, *layer, *floor);

        // The layer ends where no floor has the next index, so the indexes of a layer must follow
        // each other without gaps.
        const bool isLast = !FindFloor(_command, layer->Id, floor->FloorIdx + 1);
        // Looked up before the new record is written, or each clear would look like a repeat. A
        // record in any state means that the first reward is gone.
        const RescueClearData* held = FindClear(_command, layer->Id, floor->FloorIdx);
        if (!held)
            Pay(floor->FirstClearRewardSet, EnumTagType::RescueFloorFirstClearReward);
        if (!held && isLast)
            Pay(layer->FirstClearRewardSet, EnumTagType::RescueFloorFirstClearReward); // shown with the floor's
        _command.Change(&UserData::RescueClears,
            MakeRef<RescueClearData>(RescueClearData{.LayerId = layer->Id,
                .FloorId = floor->FloorIdx,
                .FloorClearState = held ? RescueFloorClearState::RESETTED_CLEARED : RescueFloorClearState::CLEARED}));
        // The clear is recorded before this, so that EndChallenge marks the last floor as reset
        // together with the others.
        if (isLast)
            EndChallenge(_command, _play);
        else
        {
            ++_play.ChallengeFloorId;
            // The party goes on with the health it has left. The list of people is emptied because
            // they belonged to this floor; Enter draws new ones for the next.
            _play.RescueChallengeInfo->RescueCharaStatusDatas = _request.DungeonResult->ExploringData->CharaStatusDatas;
            _play.RescueChallengeInfo->RescueRequestUsers = List<Ref<RescueRequestUserDisplayData>>::Empty();
        }
        GiveTourPoints(_command, where, _response.RescuePointDetail->RescuePointOnce, _gifts);
        // Handed over only now, when the run, the floor, the layer and the tour have all put in
        // their share.
        _response.ItemModels = _gifts;
        _response.ActivityData = HearOfFriend(_command, where.EventType, where.EventId);
        return true;
    }

private:
    // Those who were there and are safe now give thanks, in points and in kind.
    void BringUp(const Battleground& where, const MstRescueLayerRecord& layer, const MstRescueLayerFloorRecord& floor)
    {
        RescueChallengeInfo& challenge = *_play.RescueChallengeInfo;
        _response.RescueeUserDisplayDataList = List<Ref<ProfileDisplayData>>::Empty();
        int64_t count = 0, friends = 0;
        // Goes through the people drawn at entry and uses the client's ids only to choose among
        // them. An id that wasn't drawn adds nothing, and one sent twice counts once.
        for (const auto& user : challenge.RescueRequestUsers)
            if (std::ranges::find(_request.RescueeUserIds, user->UserId) != _request.RescueeUserIds.end())
            {
                if (const auto profile = GetProfileOf(_command.Game, user->UserId))
                    _response.RescueeUserDisplayDataList.push_back(profile);
                Remember(_command.Account->Rescuees, user->UserId);
                CountMissions(_command, MstMissionActionTypeEnum::RescueStyle, 1, user->StyleId);
                // Between entry and report another player may have answered the call, so it is
                // checked again here. The points and the gift of this player don't depend on the
                // outcome.
                ChangeOther(_command, user->UserId,
                    [&](ServerAccount& other)
                    {
                        if (IsRinging(other, layer.Id, floor.FloorIdx)) // else somebody was faster
                            other.Helper = LendLeader(_command, &challenge);
                    });
                if (user->DropRescueItem)
                    AddGift(challenge.RescueItems, *user->DropRescueItem);
                ++count;
                friends += user->IsFriend;
            }
        const auto [hpRank, hpPercent] = GetHpRank(layer);
        const auto detail = MakeRef<RescuePointDetail>(RescuePointDetail{.RescueeNum = count,
            .Friend = friends,
            .HPBonus = hpRank,
            .FloorBonus = floor.PointFloorBonusRate,
            .SpiritBonus = GetGlimRate(),
            .StyleBonus = 1});
        // With 100 points a head, 50 more for a friend and a health base of 200, three people with
        // one friend among them at 80 percent make 300 + 50 + 160 = 510. Floor and glim rates of
        // 1.2 and 1.5 turn that into 918. The health part is paid even if nobody was brought up.
        const int64_t thanks = layer.BaseRescuePoint * count + layer.FriendRescueBonusPoint * friends
            + layer.HpBonusBasePoint * hpPercent / 100;
        detail->RescuePointOnce = std::llround(double(thanks) * detail->FloorBonus * detail->SpiritBonus);

        const RescueInfo* held = FindFirst(
            _command.User().RescueInfos, [this](const RescueInfo& info) { return info.EventId == _play.EventId; });
        // The first won floor of the event makes the record; later ones add to a copy of it.
        const auto info =
            MakeRef<RescueInfo>(held ? *held : RescueInfo{.EventId = _play.EventId, .RankingPermitted = true});
        info->RescueeNum += count;
        info->RescuePointSum += detail->RescuePointOnce;
        info->RankingPartysData = MakeRef<RankingPartysData>(RankingPartyOf(_command, where));
        // The new sum has to be in the player's data before the place is asked for, or the place
        // would be that of the old points.
        _command.Change(&UserData::RescueInfos, info);
        info->Ranking = GetPlace(_command, MstEventTypeEnum::Rescue, _play.EventId);
        // Below 1 means that there is no best place yet. A smaller number is better: after a best
        // of 12, a 9 replaces it and a 15 doesn't.
        _response.IsUpdateBestRanking = info->BestRanking < 1 || info->Ranking < info->BestRanking;
        if (_response.IsUpdateBestRanking)
            info->BestRanking = info->Ranking;
        detail->RescuePointSum = info->RescuePointSum;
        _response.RescuePointDetail = detail;
        CountMissions(_command, MstMissionActionTypeEnum::RescueCount, count);
        CountMissions(_command, MstMissionActionTypeEnum::RescuePt, detail->RescuePointOnce);
    }
    double GetGlimRate() const // of all that the party has taken along
    {
        const auto rescue = _command.Master().Get<MstRescueRecord>().Get(_play.EventId);
        // Bonuses are added to 100 percent, not multiplied with each other: glims worth 10 and 15
        // give a rate of 1.25. A place without a glim adds nothing.
        int64_t percent = 100;
        const auto add = [&](int64_t uniqueIdx)
        {
            if (const auto glim = GetSpiritData(&_command.User(), uniqueIdx))
                percent += GetSpiritBonus(rescue, _command.Master(), glim->SpiritId, glim->LimitBreakCnt);
        };
        for (const auto& unit : _play.RescueChallengeInfo->PartyCharaDatas)
            add(unit->SpiritUniqueIdx);
        if (const auto& extra = _play.RescueChallengeInfo->PartyExtraData)
            add(extra->SpiritUniqueIdx);
        return double(percent) / 100;
    }
    // By what is left of the hit points with which the party went down. What a rank asks for is also what it gives.
    std::pair<MstRescueHpBonusRankTypeEnum, int64_t> GetHpRank(const MstRescueLayerRecord& layer) const
    {
        using enum MstRescueHpBonusRankTypeEnum;
        const int64_t hp = SumHp(_request.DungeonResult->ExploringData->CharaStatusDatas);
        // Whole percent, rounded down; the lower bound of 1 prevents a division by zero. 1500 left
        // of 2000 is 75.
        const int64_t share = hp * 100 / std::max<int64_t>(_play.RescueChallengeInfo->FirstFloorEntryHp, 1);
        // The order counts, as the first rank that is reached wins. With 80, 60 and 30 asked for,
        // a share of 75 gets A and its 60 percent. C is what remains and asks for nothing.
        for (const auto& rank : {std::pair(S, layer.HpBonusPercentRankS), std::pair(A, layer.HpBonusPercentRankA),
                 std::pair(B, layer.HpBonusPercentRankB)})
            if (share >= rank.second)
                return rank;
        return {C, layer.HpBonusPercentRankC};
    }
    void Pay(int64_t rewardSetId, EnumTagType tag)
    {
        GiveRewardSet<MstRescueRewardSetRecord>(_command, rewardSetId, _play.EventId, tag, _gifts);
    }

    Command& _command;
    const ProtocolRescueResultRequest& _request;
    ProtocolRescueResultResponse& _response;
    RescuePlayingData& _play;
    // Gathers what the whole settlement gives, so that the response can show it as one list.
    Gifts _gifts;
};

// From that floor on: other players, and somebody of the harbour on every second one.
List<Ref<RescueRequestAppeal>> Appeals(const Command& command, int64_t layerId, int64_t floorIdx)
{
    auto appeals = List<Ref<RescueRequestAppeal>>::Empty();
    MasterdataAccessor texts;
    const auto people = ReadPeople(command, texts);
    for (const MstRescueLayerFloorRecord& floor : command.Master().Get<MstRescueLayerFloorRecord>().Each(layerId))
    {
        if (floor.FloorIdx < floorIdx)
            continue;
        // One appeal a floor at most, and a player goes before the harbour. FindRinging puts the
        // same player first when the floor is entered.
        if (const auto players = FindRinging(command, layerId, floor.FloorIdx); !players.empty())
        {
            appeals.push_back(MakeRef<RescueRequestAppeal>(GetAppealOf(*players.front())));
            continue;
        }
        // Floors an odd number of steps from the start are passed over: from floor 3 on, people of
        // the harbour are heard on 3, 5 and 7. The second test keeps GetHeard from dividing by
        // zero.
        if (((floor.FloorIdx ^ floorIdx) & 1) || !people.Count())
            continue;
        const auto person = people.At(size_t(GetHeard(command, floor, people.Count())));
        appeals.push_back(MakeRef<RescueRequestAppeal>(RescueRequestAppeal{
            .LayerId = layerId, .FloorId = floor.FloorIdx, .StyleId = person->StyleId, .UserName = person->UserName}));
    }
    return appeals;
}

void Report(Command& command, const ProtocolRescueResultRequest& request, ProtocolRescueResultResponse& response)
{
    const auto run = command.Account->Run;
    // If the held progress is for another event than the run, PlayOf returns an empty play and the
    // missing challenge leads to the refusal.
    const auto play = run ? PlayOf(command, run->EventId) : nullptr;
    if (!play || run->EventType != MstEventTypeEnum::Rescue || !play->RescueChallengeInfo)
        return command.Refuse("no such rescue is under way");
    response.ItemModels = List<Ref<ItemModel>>::Empty();
    if (request.ResultType == ProtocolQuestResultRequest::QuestResultTypeEnum::Win)
    {
        if (!Rescue(command, request, response, *play).Win())
            return command.Refuse("the rescue can't have ended like that");
    }
    else
    {
        if (request.DungeonResult)
            TakeContinues(command, request.DungeonResult->ExploringData);
        // With neither RESET nor SEND the challenge stays as it is, and the player can enter the
        // same floor again.
        if (request.RescueMopUpType == RescueMopUpTypeEnum::RESET)
            EndChallenge(command, *play);
        play->RescueRequested = request.RescueMopUpType == RescueMopUpTypeEnum::SEND;
        if (play->RescueRequested)
            play->RescueRequestStartDateTime = command.Now();
        // If it stayed, the new call would count as answered at once: IsRinging would hide it from
        // others, and Confirm would bring in the old helper.
        command.Account->Helper = nullptr; // of an earlier call
    }
    // A run can be reported only once. This has to wait until Win is through, which still reads
    // the run.
    command.Account->Run = nullptr;
    // After a win the number of rescued people has grown, and with it the people who are heard
    // have changed. The next Enter reckons with the same number and finds them there.
    response.RescueRequestAppealList = Appeals(command, play->ChallengeLayerId, play->ChallengeFloorId);
    command.Change(&UserData::RescuePlayingData, play);
}

bool IsSomebodyThere(const Command& command, const RescuePlayingData& play)
{
    // Another player's help is there as soon as that player has won the floor. Without it the
    // harbour steps in after the delay: for a call at 12:00 from 12:10 on, that minute included.
    return play.RescueRequested
        && (command.Account->Helper || command.Now() >= play.RescueRequestStartDateTime + RescueDelay);
}

void Reset(Command& command, const ProtocolRescueResetRequest&, ProtocolRescueResetResponse&)
{
    // The request names no event, so whatever progress is held is the one that ends.
    const auto play = Clone(command.User().RescuePlayingData);
    if (!play || !play->RescueChallengeInfo)
        return command.Refuse("nobody is down there");
    if (IsSomebodyThere(command, *play))
        return command.Refuse("somebody has come already", ResCodeAlreadyRescued);
    EndChallenge(command, *play);
    command.Change(&UserData::RescuePlayingData, play);
}

// ---- waiting

// A neighbour's first coat, which has seen as much as its floor asks for.
Ref<RentalPartyUnitData> Lend(const Command& command, const ServerNeighbour& neighbour, const RescuePlayingData& play)
{
    UserData wardrobe; // that neighbours haven't got
    // Null without a party, and below if the style has no row; Confirm then stores no unit to
    // borrow.
    const auto style = neighbour.Party.empty()
        ? nullptr
        : CreateStyleData(wardrobe, command.Master(), neighbour.Party.front(), PlayerStyleData::JoinStatus::Permanent);
    const auto row = style ? command.Master().Get<MstPlayerStyleRecord>().Get(style->StyleId) : nullptr;
    if (!row)
        return nullptr;
    const auto chara = CreateCharaData(wardrobe, command.Master(), row->CharaId);
    const auto* floor = FindFloor(command, play.ChallengeLayerId, play.ChallengeFloorId);
    // The highest of three: a new character at 1, a neighbour at 20 and a floor that recommends 35
    // give 35, so the helper is never below the floor.
    chara->Lv = std::max({chara->Lv, neighbour.UserLv, GetRecommendLevel(floor, command.Master())});
    return MakeRef<RentalPartyUnitData>(RentalPartyUnitData{.UserId = neighbour.UserId,
        .Chara = chara,
        .Style = style,
        .Weapon = neighbour.Weapons.empty() ? nullptr : MakeWeapon(command.Master(), neighbour.Weapons.front()),
        .AbilityPanels = List<Ref<AbilityPanelData>>::Empty()});
}

void Confirm(Command& command, const ProtocolRescueConfirmStateRequest&, ProtocolRescueConfirmStateResponse& response)
{
    const auto play = Clone(command.User().RescuePlayingData);
    const auto& people = command.Game.Neighbours();
    // Asking too early isn't refused: the answer just stays empty, and the client can ask again.
    // Neighbours are needed for the draw below, which can't pick from an empty list.
    if (!play || !IsSomebodyThere(command, *play) || people.empty())
        return;
    // Taken off the account in the same step, so that a helper serves for one call only.
    Ref<RentalPartyUnitData> lent = std::exchange(command.Account->Helper, nullptr);
    response.RescuerUserDisplayData = lent ? GetProfileOf(command.Game, lent->UserId) : nullptr;
    if (!response.RescuerUserDisplayData) // no other player, or one who has left since
    {
        const auto& neighbour = people[size_t(command.Game.Rand().NextInt(int32_t(people.size())))];
        response.RescuerUserDisplayData = GetProfileOf(command.Game, neighbour->UserId);
        lent = Lend(command, *neighbour, *play);
    }
    const int64_t helperId = response.RescuerUserDisplayData->UserId;
    response.RescuerOrder = GetPlaceOf(command, helperId, MstEventTypeEnum::Rescue, play->EventId);
    Remember(command.Account->Rescuers, helperId);

    // Ends the call, which also lets Enter accept the floor again; it refuses while a call is
    // pending.
    play->RescueRequested = false;
    if (play->RescueChallengeInfo) // the party is on its feet again, and not alone
    {
        play->RescueChallengeInfo->RescueCharaStatusDatas = List<Ref<CharaStatusData>>::Empty();
        play->RescueChallengeInfo->RentalPartyUnitData = lent;
    }
    command.Change(&UserData::RescuePlayingData, play);
    // The event's record is made by BringUp on the first won floor. The count goes into it only
    // where it exists.
    if (const RescueInfo* held = FindFirst(
            command.User().RescueInfos, [&play](const RescueInfo& info) { return info.EventId == play->EventId; }))
    {
        const auto info = MakeRef<RescueInfo>(*held);
        ++info->RescuerNum;
        command.Change(&UserData::RescueInfos, info);
    }
}

void GetAppeal(
    Command& command, const ProtocolRescueGetAppealRequest& request, ProtocolRescueGetAppealResponse& response)
{
    response.RescueRequestAppealList = Appeals(command, request.LayerId, request.FloorId);
}

void GetHistory(Command& command, const ProtocolRescueGetRescuerRescueeListRequest&,
    ProtocolRescueGetRescuerRescueeListResponse& response)
{
    // Totals over all events. They can be larger than the lists below, which keep each person once
    // and at most 100 of them.
    for (const auto& info : command.User().RescueInfos)
    {
        response.RescueeNum += info->RescueeNum;
        response.RescuerNum += info->RescuerNum;
    }
    const auto list = [&command](const List<int64_t>& userIds)
    {
        auto people = List<Ref<FriendData>>::Empty();
        // Somebody whose profile can't be found any more is left out of the list but stays in the
        // totals.
        for (const int64_t userId : userIds)
            if (const auto profile = GetProfileOf(command.Game, userId))
                people.push_back(MakeRef<FriendData>(FriendData{.FriendId = userId, .ProfileDisplayData = profile}));
        return people;
    };
    response.RescueeList = list(command.Account->Rescuees);
    response.RescuerList = list(command.Account->Rescuers);
}

} // namespace

// These six are the only ways in; the rest of the unnamed namespace is reached through them.
void AddRescueCommands(GameServer& game) { game.ForPlayers(Enter, Report, Reset, Confirm, GetAppeal, GetHistory); }

} // namespace Server
