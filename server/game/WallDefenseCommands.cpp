/*
 * Keeps a player's wall filled with foes, lets the player fight them, and pays for the victories
 * that follow. The foes are held in the account's WallFoes, while WallHelp notes for some of them
 * what others have done and who ended it. GetInfo settles what was left, clears the wall and fills
 * it again; Enter takes the price and stores a run; Report needs that run to find the foe, book
 * the damage and perhaps call friends. When several players hold the same foe, each has a copy,
 * and TellPlayers carries every counted blow to the others. PayLeftovers uses the same settling
 * step for a storm that has ended.
 */
#include "data/rules/battle/EnemyGrowth.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/LotteryUtil.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/event/WalldefenseResCode.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/CharaStatusDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "records/master/battle.hpp"
#include "records/master/enemy.hpp"
#include "records/master/wall_defense.hpp"
#include "records/protocol/wall_defense.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "records/user/wall_defense.hpp"
#include "server/game/Events.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"
#include "server/game/Rankings.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/StoryTours.hpp"
#include "server/game/WallDefense.hpp"
#include "server/game/WallNews.hpp"
#include "server/game/WallWaves.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

using Foe = WalldefenseHelpDisplayData;

constexpr size_t OwnFoes = 2, HelpFoes = 2; // as many as can be seen at once
constexpr size_t CalledFriends = 3;
constexpr int64_t FullAttack = 3; // stamina
constexpr int64_t FinishersChain = 10; // of neighbours who bring it to an end
constexpr int32_t WorstShot = 100, BestShot = 350; // per cent of what the shells can do
constexpr int64_t CallersChain = 5; // of neighbours who call for help: they have tried
constexpr Span LongestFight{TicksPerHour}; // with the game put aside in between
constexpr Span Absence{2 * TicksPerDay}; // after which nobody calls a player any more
// So long before it goes home the neighbours end what the player has begun: sooner when no other player may still come.
constexpr Span LeftToNeighbours{50 * TicksPerMinute}, LeftByPlayers{10 * TicksPerMinute};

// Stays true after friends were called: CallFriends changes only PrevUserId, and FinishFoes
// compares the two ids to see that somebody was called.
bool IsOwn(const Command& command, const Foe& foe) { return foe.SearcherUserId == command.Account->UserId; }

// A foe is known by two values together, its searcher and the number it got when it was found.
// Null when this account doesn't hold it.
Foe* FindFoe(const ServerAccount& account, int64_t searcherUserId, int64_t index)
{
    return FindFirst(account.WallFoes,
        [&](const Foe& foe) { return foe.SearcherUserId == searcherUserId && foe.SearchersEnemyIndex == index; });
}

// Null as long as nothing about others has been noted for this foe. CallPlayer and TellPlayers are
// what create the entry.
ServerWallHelp* FindHelp(const ServerAccount& account, const Foe& foe)
{
    return FindFirst(account.WallHelp, [&foe](const ServerWallHelp& help)
        { return help.SearcherUserId == foe.SearcherUserId && help.EnemyIndex == foe.SearchersEnemyIndex; });
}
List<Ref<WalldefenseDamageInfo>> GetPlayers(const ServerAccount& account, const Foe& foe) // others who have fought it
{
    return FieldOf(FindHelp(account, foe), &ServerWallHelp::Fighters);
}
// Call it after foes have been taken out of WallFoes. GetInfo dereferences the foe of each entry
// that remains, which works only because entries without a foe are dropped here first.
void ForgetHelp(ServerAccount& account) // against foes that have gone
{
    std::erase_if(account.WallHelp,
        [&account](const auto& help) { return !FindFoe(account, help->SearcherUserId, help->EnemyIndex); });
}

// The first enemy of the set stands for the whole foe, with its hit points at the foe's level. The
// result is 0 when the set is empty or its enemy is unknown; then nothing is left to take off, and
// the first fight that isn't lost ends the foe.
int64_t MaxHpOf(const Command& command, const Foe& foe)
{
    const auto set = command.Master().Get<MstEnemySetRecord>().Each(foe.EnesetId);
    const auto leader = set.IsEmpty() ? nullptr : command.Master().Get<MstEnemyRecord>().Get((*set.begin()).EnemyId);
    return leader ? GetLevelStatus(leader, command.Master(), int32_t(foe.EnemyLv), MstCharaStatusTypeEnum::MaxHitPoint)
                  : 0;
}

// A neighbour who calls for help has done a fifth of it.
int64_t CallersDamage(const Command& command, const Foe& foe)
{
    // Worked out anew at each call and stored nowhere by itself, so AddFoe adds exactly what
    // GetShare takes off later. Of 1000 hit points it is 200; for a foe that a player has found it
    // is 0.
    return FindNeighbour(command.Game, foe.SearcherUserId) ? MaxHpOf(command, foe) / 5 : 0;
}

// One person's part in a foe. People is a head count that comes down to 1 if that person has
// fought and 0 if not.
struct Share
{
    int64_t Damage = 0, Chain = 0, People = 0;
};

// What neither the neighbour who has called nor other players have done was the player, until somebody ends it.
Share GetShare(const Command& command, const Foe& foe)
{
    // The sums of the foe cover everybody, so the player's part is what remains after the others
    // are taken off. With 1000 hit points, a neighbour's call and sums of 500 damage, chain 12 and
    // 2 people, the player has 300, 7 and 1.
    Share share{foe.DamageSum, foe.ChainSum, foe.AttackerSum};
    if (FindNeighbour(command.Game, foe.SearcherUserId))
        share = {share.Damage - CallersDamage(command, foe), share.Chain - CallersChain, share.People - 1};
    // Each fighter on the list must have been counted once in AttackerSum, or People no longer
    // ends at 0 or 1.
    for (const auto& player : GetPlayers(*command.Account, foe))
        share = {share.Damage - player->MaxDamage, share.Chain - player->UsersChainSum, share.People - 1};
    return share;
}

// Lost fights don't count, since Report leaves the sums alone for them.
bool HasFought(const Command& command, const Foe& foe) { return GetShare(command, foe).People > 0; } // the player

const WalldefenseInfo* InfoOf(const Command& command, int64_t eventId)
{
    return FindFirst(
        command.User().WalldefenseInfos, [eventId](const WalldefenseInfo& info) { return info.EventId == eventId; });
}

// Somebody who has no foe of their own on the wall: nobody calls for help twice.
const ServerNeighbour* DrawNeighbour(const Command& command)
{
    // The searcher of each foe on the wall is ruled out. Null when no neighbour remains, which
    // callers have to handle.
    std::vector<const ServerNeighbour*> free;
    for (const auto& one : command.Game.Neighbours())
        if (std::ranges::none_of(
                command.Account->WallFoes, [&one](const auto& foe) { return foe->SearcherUserId == one->UserId; }))
            free.push_back(one);
    return free.empty() ? nullptr : free[size_t(command.Game.Rand().NextInt(int32_t(free.size())))];
}

// The other players who know of a foe. Those of neighbours nobody else knows.
std::vector<int64_t> FindPlayers(const Command& command, const Foe& foe)
{
    std::vector<int64_t> players;
    // Foes of neighbours are numbered by the account that holds them, so two accounts can have the
    // same neighbour and number for two different foes. Matching them would mix up separate
    // fights.
    if (!FindNeighbour(command.Game, foe.SearcherUserId))
        for (const auto& [userId, account] : command.Game.Accounts().All())
            if (userId != command.Account->UserId && FindFoe(*account, foe.SearcherUserId, foe.SearchersEnemyIndex))
                players.push_back(userId);
    return players;
}

// They see what somebody has done to it.
void TellPlayers(Command& command, const Foe& foe, int64_t fighterId, int64_t damage, int64_t chain)
{
    for (const int64_t userId : FindPlayers(command, foe))
        ChangeOther(command, userId,
            [&](ServerAccount& other)
            {
                // FindPlayers has listed only accounts that hold this foe, so the pointer can be
                // used without a check.
                Foe& theirs = *FindFoe(other, foe.SearcherUserId, foe.SearchersEnemyIndex);
                // The whole foe is overwritten, with sums, best fighter and Destroyed. Who is
                // shown before it and whether a friend sent it differ from account to account, so
                // these fields are put back from the old copy.
                const Foe before = std::exchange(theirs, foe);
                theirs.PrevUserId = before.PrevUserId;
                theirs.PrevUserName = before.PrevUserName;
                theirs.PrevUserStyleId = before.PrevUserStyleId;
                theirs.IsFromFriend = before.IsFromFriend;

                ServerWallHelp* help = FindHelp(other, foe);
                // The one who called friends may have no entry yet: CallPlayer creates it only on
                // the side of the friend who is called.
                if (!help)
                    help = other.WallHelp
                               .emplace_back(MakeRef<ServerWallHelp>(ServerWallHelp{
                                   .SearcherUserId = foe.SearcherUserId, .EnemyIndex = foe.SearchersEnemyIndex}))
                               .get();
                auto* fighter =
                    FindFirst(help->Fighters, [fighterId](const auto& one) { return one.UserId == fighterId; });
                if (!fighter)
                    fighter = help->Fighters.emplace_back(MakeFighter(GetProfileOf(command.Game, fighterId))).get();
                // Adds up over all fights in spite of the name: 300 and then 150 make 450.
                // GetShare relies on the total when it takes the others off the sums.
                fighter->MaxDamage += damage;
                fighter->UsersChainSum += chain;
                // Waits in the other account until FinishFoes finds it there, tells the victory
                // and sets it back to 0.
                if (foe.Destroyed)
                    help->FinisherUserId = fighterId;
            });
}

// The player hears of a victory that somebody else has brought to an end.
void TellVictory(Command& command, const Foe& foe, int64_t finisherId, const Share& share, int64_t eventId,
    List<WallNews>& told, Gifts& gifts)
{
    // The share is handed in because it can't be worked out here any more: a neighbour who ended
    // the foe is already in its sums but not among the fighters.
    const auto news = MakeVictory(command, foe,
        {.FinisherUserId = finisherId,
            .NeighbourId = finisherId,
            .Damage = share.Damage,
            .Chain = share.Chain,
            .Players = GetPlayers(*command.Account, foe)});
    // PayVictory appends to the gifts, so everything from this position on belongs to this
    // victory. These items get the number of the news they came with; after two earlier news that
    // is 3.
    const size_t first = gifts.size();
    PayVictory(command, foe, *news, eventId, gifts);
    news->NotiIndex = int64_t(told.size()) + 1;
    for (size_t i = first; i < gifts.size(); ++i)
        SetCommon(*gifts[i], EnumSubParamType::WdNotiIndex, news->NotiIndex);
    told.push_back(news);
}

// What the player has begun and left, others bring to an end: another player, or the neighbours shortly before it goes
// home and after the storm.
void FinishFoes(Command& command, const MstWdRecord& storm, List<WallNews>& told, Gifts& gifts)
{
    // After the storm nothing is worth waiting for, so the time a foe has left no longer holds
    // back its end.
    const bool isOver = storm.End <= command.Now();
    for (const auto& foe : command.Account->WallFoes)
    {
        // A foe the player has found also counts as begun when a friend was called, even if each
        // fight was lost and the share is empty.
        const bool isOwn = IsOwn(command, *foe), isCalled = isOwn && foe->PrevUserId != foe->SearcherUserId;
        // Has to be taken before the neighbour's blow is added below, or that blow would be
        // counted as the player's.
        const Share share = GetShare(command, *foe);
        if (!(isCalled || share.People > 0) || foe->LimitDateTime <= storm.Start) // it has gone home with another storm
            continue;
        // Comes before the check for Destroyed, because a foe that another player has ended is
        // already marked so. Setting the finisher to 0 keeps the victory from being told and paid
        // twice.
        if (ServerWallHelp* help = FindHelp(*command.Account, *foe); help && help->FinisherUserId)
            TellVictory(command, *foe, std::exchange(help->FinisherUserId, 0), share, storm.Id, told, gifts);
        if (foe->Destroyed)
            continue;
        const Span rest = foe->LimitDateTime - command.Now();
        // With 30 minutes left, a foe that another player knows stays open, while one known to
        // nobody else is ended now. At 10 minutes or less, or when its time has run out, both are.
        if (!isOver && (rest > LeftToNeighbours || (rest > LeftByPlayers && !FindPlayers(command, *foe).empty())))
            continue;
        // The neighbour who was called, or who asked for help, comes first. For foes shared only
        // among players this finds nobody, and a free neighbour is drawn; if there is none either,
        // the foe stays as it is.
        const ServerNeighbour* neighbour = FindNeighbour(command.Game, isOwn ? foe->PrevUserId : foe->SearcherUserId);
        if (!neighbour)
            neighbour = DrawNeighbour(command);
        if (!neighbour)
            continue;
        // A neighbour who called for help has also done the first fifth. Of 1000 hit points with
        // 500 taken, 200 of them by the caller, the last blow is 500 and the neighbour's whole
        // part 700.
        const int64_t left = MaxHpOf(command, *foe) - foe->DamageSum, theirs = left + CallersDamage(command, *foe);
        foe->DamageSum += left;
        foe->ChainSum += FinishersChain;
        ++foe->AttackerSum;
        foe->Destroyed = true;
        if (theirs > foe->MvpDamage)
            foe->MvpUserId = neighbour->UserId;
        // Must follow the changes above: the others receive the foe as it stands now, and only
        // with Destroyed set do they note who ended it.
        TellPlayers(command, *foe, neighbour->UserId, left, FinishersChain);
        TellVictory(command, *foe, neighbour->UserId, share, storm.Id, told, gifts);
    }
}

// Who is seen on the wall, before this foe.
void PutOnWall(Foe& foe, const ProfileDisplayData& one)
{
    foe.PrevUserId = one.UserId;
    foe.PrevUserName = one.UserName;
    foe.PrevUserStyleId = one.PublicFavoriteStyle;
}

// Another player finds the foe among those that ask for help. False when nobody is there, or has enough to do.
bool CallPlayer(Command& command, const Foe& foe, int64_t userId)
{
    // Somebody whose last login lies two days back or more is passed over, and CallFriends goes on
    // to the next friend.
    const auto account = command.Game.Accounts().FindByUserId(userId);
    if (!account || account->UserData->Profile->LastLoginTime + Absence <= command.Now())
        return false;
    const auto self = GetProfileOf(command.Game, command.Account->UserId);
    bool isCalled = false;
    ChangeOther(command, userId,
        [&](ServerAccount& other)
        {
            // The extra hour leaves time to report a fight that was begun just before the limit,
            // since Report looks the foe up again. Two attackers with two known fighters mean the
            // holder has no part in it; with three attackers the holder has fought, and the foe
            // stays until it is settled.
            const auto isForgotten = [&](const auto& held) // gone, and the other one has never fought it
            {
                return IsOfAnother(command.Game, *held, userId) && held->LimitDateTime + LongestFight <= command.Now()
                    && held->AttackerSum <= int64_t(GetPlayers(other, *held).size());
            };
            std::erase_if(other.WallFoes, isForgotten); // they may never look at the wall
            ForgetHelp(other);
            // Foes that are beaten or out of time take up no place, so only open ones count
            // towards the limit.
            const auto isWaiting = [&](const auto& held)
            {
                return IsOfAnother(command.Game, *held, userId) && !held->Destroyed
                    && held->LimitDateTime > command.Now();
            };
            // A friend who already has the foe counts as called, but gets no second copy. This
            // happens when the player fails against the same foe again.
            isCalled = FindFoe(other, foe.SearcherUserId, foe.SearchersEnemyIndex);
            if (isCalled || size_t(std::ranges::count_if(other.WallFoes, isWaiting)) >= HelpFoes)
                return;
            isCalled = true;
            // A copy, so that showing the player before it changes only what the friend sees.
            const auto call = MakeRef<Foe>(foe);
            PutOnWall(*call, *self);
            call->IsFromFriend = true;
            other.WallFoes.push_back(call);
            // The friend starts with the fighters the player knows of, so that GetShare comes out
            // empty on the friend's side before the first fight there.
            const auto help = MakeRef<ServerWallHelp>(ServerWallHelp{.SearcherUserId = foe.SearcherUserId,
                .EnemyIndex = foe.SearchersEnemyIndex,
                .Fighters = GetPlayers(*command.Account, foe),
                .IsUnheard = true});
            // The player is never on the player's own list and is added here. After 300 damage by
            // the player alone, the friend sees a sum of 300 and one fighter with 300, which
            // leaves a share of 0. Somebody who has only lost isn't in the sums and must not be
            // listed.
            if (const Share share = GetShare(command, foe); share.People > 0)
                help->Fighters.push_back(MakeFighter(self, share.Damage, share.Chain));
            other.WallHelp.push_back(help);
        });
    return isCalled;
}

// Friends hear of a foe that the player couldn't send home, and the first of them comes.
List<int64_t> CallFriends(Command& command, Foe& foe)
{
    // Neighbours need no message and simply count as called; FinishFoes lets them act later. The
    // count is checked first, so that once three have been called no further account is touched.
    auto called = List<int64_t>::Empty();
    for (const auto& held : command.User().Friends)
        if (called.size() < CalledFriends
            && (FindNeighbour(command.Game, held->FriendId) || CallPlayer(command, foe, held->FriendId)))
        {
            // Makes PrevUserId differ from the searcher, which is how FinishFoes knows that this
            // foe was called for.
            if (called.empty())
                PutOnWall(foe, *GetProfileOf(command.Game, held->FriendId));
            called.push_back(held->FriendId);
        }
    return called;
}

// ---- the sea sends them

const MstWdEnemyRecord* DrawEnemy(Command& command, const MstWdRecord& event, int64_t level, bool isWave)
{
    struct Lot : WeightLotteryItemBase
    {
        const MstWdEnemyRecord* Row;
    };
    std::vector<Lot> lots;
    // Rows with a weight of 0 stay out of the draw, and AppearLv is the lowest level at which a
    // row can come. Waves and quiet times have separate weights. Null when no row fits.
    for (const MstWdEnemyRecord& row : command.Master().Get<MstWdEnemyRecord>().Each(event.Id))
        if (const int64_t weight = isWave ? row.WaveSearchPercentage : row.NormalSearchPercentage;
            weight > 0 && row.AppearLv <= level)
            lots.push_back({{int32_t(weight)}, &row});
    return lots.empty() ? nullptr : LotteryUtil::WeightLottery(lots, command.Game.Rand()).Row;
}

// Whom the report on the storm names at this level.
const MstWdEnemyRecord* FindBoss(const Command& command, int64_t eventId, int64_t level)
{
    // The level must match exactly, unlike in DrawEnemy, where a row stays possible at every
    // higher level.
    for (const MstWdEnemyRecord& row : command.Master().Get<MstWdEnemyRecord>().Each(eventId))
        if (row.AppearLv == level
            && (row.EnemyType == MstWdEnemyTypeEnum::WeakSpecialBoss
                || row.EnemyType == MstWdEnemyTypeEnum::WeakProgressGoalBoss))
            return &row;
    return nullptr;
}

// Heralds introduce themselves.
int64_t DrawName(Command& command, int64_t eventId)
{
    const auto names = command.Master().Get<MstWdApostleRecord>().FindAll(
        [eventId](const auto& row) { return row.OnlyEvent == 0 || row.OnlyEvent == eventId; });
    // Rows with OnlyEvent 0 fit every event. The id is 0 when no row fits.
    return names.empty() ? 0 : names[size_t(command.Game.Rand().NextInt(int32_t(names.size())))]->Id;
}

// One that the player has found, or that somebody of the harbour asks for help with.
void AddFoe(Command& command, const MstWdRecord& event, bool isOwn, bool isWave)
{
    const WalldefenseInfo* info = InfoOf(command, event.Id);
    // One above the highest level beaten so far: 5 after 4, and 1 when there is no entry yet or
    // its value is below 0.
    int64_t level = std::max<int64_t>(info ? info->WeakDestroyLv : 0, 0) + 1;
    const MstWdEnemyRecord* boss = FindBoss(command, event.Id, level);
    if (boss
        && std::ranges::any_of(command.Account->WallFoes,
            [&](const auto& foe)
            {
                return foe->EnemyTypeEnum == boss->EnemyType && foe->EnemyLv == level
                    && !IsOfAnother(command.Game, *foe, command.Account->UserId);
            }))
    {
        // While the boss of level 5 stands on the wall, new foes come at level 4 and no second
        // boss is placed.
        --level; // the others wait behind it
        boss = nullptr;
    }
    const MstWdEnemyRecord* row = DrawEnemy(command, event, level, isWave);
    if (!row)
        return;
    // The boss takes the place of a weak foe only; a drawn one of type Strong or higher stays.
    // This rests on the order of the enum values.
    if (boss && row->EnemyType < MstWdEnemyTypeEnum::Strong)
        row = boss;
    const auto foe = MakeRef<Foe>();
    foe->SearcherUserId = foe->PrevUserId = command.Account->UserId;
    if (const ServerNeighbour* one = isOwn ? nullptr : DrawNeighbour(command))
    {
        foe->SearcherUserId = one->UserId;
        PutOnWall(*foe, *GetProfileOf(command.Game, one->UserId));
        // The caller counts as one attacker with a chain already made. Both values must equal what
        // GetShare takes off, or the player would seem to have fought.
        foe->AttackerSum = 1;
        foe->ChainSum = CallersChain;
    }
    // Counts up for foes of neighbours too and is never set back, so an old request or help entry
    // can't meet a newer foe.
    foe->SearchersEnemyIndex = ++command.Account->WallFoeCount;
    foe->EnemyTypeEnum = row->EnemyType;
    if (row->EnemyType == MstWdEnemyTypeEnum::Apostle)
        foe->EnemyNameId = DrawName(command, event.Id);
    foe->EnesetId = row->EnemySetId;
    // A MaxLv of 0 sets no limit. With 30, a foe due at level 42 comes at 30.
    foe->EnemyLv = row->MaxLv > 0 ? std::min(level, row->MaxLv) : level;
    foe->LimitDateTime = command.Now() + Span{row->TimeLimitMinutes * TicksPerMinute};
    // Needs the searcher, the enemy set and the level, so it must come after they are set. A foe
    // the player has found starts at 0 and without a best fighter.
    if ((foe->DamageSum = CallersDamage(command, *foe)) > 0)
    {
        foe->MvpUserId = foe->PrevUserId;
        foe->MvpUserName = foe->PrevUserName;
        foe->MvpStyleId = foe->PrevUserStyleId;
        foe->MvpDamage = foe->DamageSum;
    }
    command.Account->WallFoes.push_back(foe);
}

// Whoever comes to the wall and has never put a crew there finds the usual one. Not before: what it has counts as in
// use.
void ManTheWall(Command& command)
{
    // Kept as a list of its own, because Change adds to the player's party members while the loop
    // runs.
    const auto members = command.User().PartyCharas;
    if (std::ranges::any_of(members, [](const auto& unit) { return IsWdPartyNo(MstPartyNoEnum(unit->PartyNo)); }))
        return;
    for (const auto& unit : members)
        if (unit->PartyNo == int32_t(MstPartyNoEnum::Normal1))
        {
            // Only the party number differs; the original stays in the normal party. If that party
            // is empty, nothing is added and the next visit tries again.
            const auto copy = MakeRef<PartyCharaData>(*unit);
            copy->PartyNo = int32_t(MstPartyNoEnum::WdLeftteam);
            command.Change(&UserData::PartyCharas, copy);
        }
}

void GetInfo(
    Command& command, const ProtocolWalldefenseGetInfoRequest& request, ProtocolWalldefenseGetInfoResponse& response)
{
    const auto event = GetPeriodPlayable(command.Master().Get<MstWdRecord>(), command.Now());
    if (!event)
        return command.Refuse("there is no storm", int32_t(WalldefenseResCode::Over));
    response.WaveNum = GetWave(command, event->Id);
    response.HelpNotificationList = List<Ref<WalldefenseHelpNotification>>::Empty();
    response.AddItemList = List<Ref<ItemModel>>::Empty();
    response.MyEnemyDataList = response.HelpDisplayDataList = response.AttackedDisplayDataList =
        List<Ref<Foe>>::Empty();
    // Comes before the early return, so both kinds of request hear of the waves. A request for
    // these alone leaves the foes as they are.
    TellOfWaves(command, event->Id, response);
    if (request.OnlyWaveNotifications)
        return;
    ManTheWall(command);
    Gifts gifts;
    // Must come before foes are removed below: those that others have ended or whose time has run
    // out are still to be told and paid.
    FinishFoes(command, *event, response.HelpNotificationList, gifts);
    response.AddItemList = gifts;
    auto& foes = command.Account->WallFoes;
    std::erase_if(foes, [&command](const auto& foe) { return foe->Destroyed || foe->LimitDateTime <= command.Now(); });
    // Fills up the player's foes and those of others separately, two of each. Foes sent by friends
    // count among the latter, so fewer neighbours call.
    for (const auto& [isOwn, most] : {std::pair(true, OwnFoes), std::pair(false, HelpFoes)})
        for (size_t held = size_t(std::ranges::count_if(
                 foes, [&, own = isOwn](const auto& foe) { return IsOwn(command, *foe) == own; }));
            held < most; ++held)
        {
            AddFoe(command, *event, isOwn, response.WaveNum > 0);
            if (!isOwn && held + 1 == most && !foes.empty()) // only the last one calls aloud
                response.HelpNotificationList.push_back(MakeCallForHelp(command, *foes.back()));
        }
    // Has to run before the next loop, which uses the foe of each entry without a check.
    ForgetHelp(*command.Account);
    // Calls from friends that were placed while the player was away. The mark is cleared as it is
    // read, so each is told once.
    for (const auto& help : command.Account->WallHelp)
        if (std::exchange(help->IsUnheard, false))
            response.HelpNotificationList.push_back(
                MakeCallForHelp(command, *FindFoe(*command.Account, help->SearcherUserId, help->EnemyIndex)));
    // The player's own foes are split by whether anybody has fought them; those of others go to
    // one list in either case.
    for (const auto& foe : foes)
        (!IsOwn(command, *foe)         ? response.HelpDisplayDataList
                : foe->AttackerSum > 0 ? response.AttackedDisplayDataList
                                       : response.MyEnemyDataList)
            .push_back(foe);
}

void ReloadEnemy(Command& command, const ProtocolWalldefenseReloadEnemyRequest& request,
    ProtocolWalldefenseReloadEnemyResponse& response)
{
    const Foe* foe = FindFoe(*command.Account, request.SearcherUserId, request.SearchersEnemyIndex);
    if (!foe || foe->Destroyed)
        return command.Refuse("nobody is there any more", int32_t(WalldefenseResCode::TargetDefeated));
    // A copy of what the account holds now, including blows that other players have struck since
    // the wall was last shown.
    response.UpdateHelpDisplayData = MakeRef<Foe>(*foe);
}

// ---- the fight

void Enter(Command& command, const ProtocolWalldefenseEntryRequest& request, ProtocolWalldefenseEntryResponse& response)
{
    const auto event = GetPeriodPlayable(command.Master().Get<MstWdRecord>(), command.Now());
    const WalldefenseInfo* info = event ? InfoOf(command, event->Id) : nullptr;
    const Foe* foe = FindFoe(*command.Account, request.SearcherUserId, request.SearchersEnemyIndex);
    if (!event)
        return command.Refuse("there is no storm", int32_t(WalldefenseResCode::Over));
    if (!foe || foe->LimitDateTime <= command.Now())
        return command.Refuse("nobody is there any more", int32_t(WalldefenseResCode::TargetChanged));
    if (foe->Destroyed)
        return command.Refuse("somebody has won already", int32_t(WalldefenseResCode::TargetDefeated));
    // ChangeStamina stands last because it spends: if an earlier condition fails, it isn't reached
    // and nothing is lost. Shells are bounded twice, by the event and by the stock, so with a
    // limit of 3 and 2 in stock a request for 3 is refused.
    if (!info || !IsWdPartyNo(MstPartyNoEnum(request.PartyNo)) || !HasMembers(command, request.PartyNo)
        || request.UseStamina < 1 || request.UseBulletCount < 0 || request.UseBulletCount > event->MercuryCannonShellNum
        || request.UseBulletCount > info->MercuryCannonballCount
        || !ChangeStamina(command, MstStaminaTypeEnum::WallDefense, -request.UseStamina))
        return command.Refuse("no such party, or more than the player can spend");
    if (request.UseBulletCount > 0)
    {
        const auto fewer = MakeRef<WalldefenseInfo>(*info);
        fewer->MercuryCannonballCount -= request.UseBulletCount;
        command.Change(&UserData::WalldefenseInfos, fewer);
    }
    LeaveQuest(command);
    // Report finds the foe, the party and the price here and not in the request. An account has
    // one run, so LeaveQuest comes first.
    command.Account->Run = MakeRef<ServerRun>(ServerRun{.Breath = request.UseStamina,
        .Shots = request.UseBulletCount,
        .EventType = MstEventTypeEnum::WallDefense,
        .EventId = event->Id,
        .PartyNo = request.PartyNo,
        .SearcherUserId = foe->SearcherUserId,
        .EnemyIndex = foe->SearchersEnemyIndex});
    response.LatestHelpDisplayData = MakeRef<Foe>(*foe);
    // Both ends can come up: NextInt gets 251 and gives 0 to 250, which makes 100 to 350.
    response.SilverDamagePercent = WorstShot + command.Game.Rand().NextInt(BestShot - WorstShot + 1);
}

// What somebody has gathered for their Second Wind waits for the next fight there, as it does on a run.
void KeepWind(
    const Command& command, int32_t partyNo, const List<Ref<CharaStatusData>>& statuses, WalldefenseInfo& info)
{
    const int64_t most = GetSystemParam(command.Master(), MstBattleSystemTypeEnum::MaxOverDrive);
    for (const auto& unit : command.User().PartyCharas)
    {
        // Only styles that stand in the party of this run are kept; a status sent for another
        // style is passed over.
        const auto* status = unit->PartyNo != partyNo || unit->StyleId < 1
            ? nullptr
            : FindFirst(statuses, [&](const auto& one) { return one.StyleId == unit->StyleId; });
        if (!status)
            continue;
        // Each style has one entry, so the old one goes before the new one is added. Styles that
        // didn't fight this time keep theirs.
        std::erase_if(info.StyleExtraDatas, [status](const auto& kept) { return kept->StyleId == status->StyleId; });
        info.StyleExtraDatas.push_back(
            MakeRef<WalldefenseStyleExtraData>(WalldefenseStyleExtraData{.EventId = info.EventId,
                .StyleId = status->StyleId,
                .AddOdPoint = std::clamp<int64_t>(status->OverDrivePoint, 0, most),
                .AddBurstSlashPoint =
                    std::max<int64_t>(GetExtraPoint(status, MstBattleExtraPointTypeEnum::BurstSlash), 0)}));
    }
}

void Report(
    Command& command, const ProtocolWalldefenseResultRequest& request, ProtocolWalldefenseResultResponse& response)
{
    // Held here as well, because the account's run is cleared further down while its values are
    // still needed for pay and missions.
    const auto run = command.Account->Run;
    const bool isWall = run && run->EventType == MstEventTypeEnum::WallDefense;
    Foe* foe = isWall ? FindFoe(*command.Account, run->SearcherUserId, run->EnemyIndex) : nullptr;
    const WalldefenseInfo* held = isWall ? InfoOf(command, run->EventId) : nullptr;
    if (!foe || !held || request.Damage < 0 || request.Chain < 0 || request.Chain > MostPoints)
        return command.Refuse("no such fight is under way");
    // A fight that was lost, or given up, leaves the foe as before, and costs nothing.
    const bool isLost = request.ResultType == ProtocolQuestResultRequest::QuestResultTypeEnum::Lose;
    const int64_t left = std::max<int64_t>(MaxHpOf(command, *foe) - foe->DamageSum, 0);
    // Damage beyond what is left doesn't count: a blow of 500 against 120 gives 120 to the sums
    // and to the score.
    const int64_t damage = isLost ? 0 : std::min(request.Damage, left);
    const bool wasGone = foe->Destroyed; // another player was faster; the player hears of it at the wall
    const auto info = MakeRef<WalldefenseInfo>(*held);
    if (!isLost)
    {
        // Must stand before the player is counted, and adds 1 only at the first fight that isn't
        // lost; later ones add 0.
        foe->AttackerSum += !HasFought(command, *foe);
        foe->DamageSum += damage;
        foe->ChainSum += request.Chain;
        // Stays true when another player was faster, since then nothing is left and the damage is
        // 0 as well.
        foe->Destroyed = damage == left;
        info->Score += damage;
        info->RankingPartysData = MakeRef<RankingPartysData>(RankingPartyOf(command, {.PartyNo = run->PartyNo}));
        KeepWind(command, run->PartyNo, request.CharaStatusDatas, *info);
    }
    const Share share = GetShare(command, *foe);
    // Compares the player's total over all fights, this one included. A tie leaves the earlier
    // best fighter in place.
    if (share.Damage > foe->MvpDamage)
    {
        foe->MvpUserId = command.Account->UserId;
        foe->MvpUserName = command.User().Profile->UserName;
        foe->MvpStyleId = command.User().Profile->PublicFavoriteStyle;
        foe->MvpDamage = share.Damage;
    }
    // Follows the choice of the best fighter, so that the others' copies carry it. A foe that was
    // already gone isn't reported again, which would replace its finisher.
    if (!isLost && !wasGone)
        TellPlayers(command, *foe, command.Account->UserId, damage, request.Chain);
    command.Change(&UserData::WalldefenseInfos, info);
    info->Ranking = GetPlace(command, MstEventTypeEnum::WallDefense, run->EventId);
    // Comes before the run is cleared, as it gets nothing but the command to find the price with.
    if (isLost)
        ReturnPrice(command);
    command.Account->Run = nullptr;

    Gifts gifts;
    response.HelpNotificationList = List<Ref<WalldefenseHelpNotification>>::Empty();
    // Only the fight that ended the foe is told and paid here; a player who came too late hears of
    // it through FinishFoes.
    if (foe->Destroyed && !wasGone)
    {
        const auto news = MakeVictory(command, *foe,
            {.FinisherUserId = command.Account->UserId,
                .NeighbourId = IsOwn(command, *foe) ? 0 : foe->SearcherUserId,
                .Damage = share.Damage,
                .Chain = share.Chain,
                .Players = GetPlayers(*command.Account, *foe)});
        response.HelpNotificationList.push_back(news);
        PayVictory(command, *foe, *news, run->EventId, gifts);
    }
    // The foe keeps only its type and enemy set, so the row it came from is looked up again for
    // the experience it gives.
    const auto kind = command.Master().Get<MstWdEnemyRecord>().Find([&](const auto& row)
        { return row.Id == run->EventId && row.EnemyType == foe->EnemyTypeEnum && row.EnemySetId == foe->EnesetId; });
    if (!isLost)
    {
        const Battleground where{.PartyNo = run->PartyNo, .EventType = run->EventType, .EventId = run->EventId};
        PayExp(command, where, FieldOf(kind, &MstWdEnemyRecord::BattleExp));
        GiveTourPoints(command, where, damage, gifts);
        CountMissions(command, request.QuestMissionCounter);
        // Only a fight entered with exactly 3 stamina counts as a full attack.
        CountMissions(command, MstMissionActionTypeEnum::WallDefFullPowerAttackCount, run->Breath == FullAttack);
        CountMissions(command, MstMissionActionTypeEnum::WinBattle, foe->Destroyed && !wasGone);
        CountMissions(command, MstMissionActionTypeEnum::CooperChainCount, request.Chain);
        if (foe->EnemyTypeEnum == MstWdEnemyTypeEnum::Apostle)
            CountMissions(command, MstMissionActionTypeEnum::WdApostleBestDamage, damage);
    }
    response.AddItemList = gifts;
    // Friends are called after each fight that leaves the player's own foe standing, a lost one
    // included. For foes of others nobody is called.
    response.HelpRequestFriendUserIds =
        IsOwn(command, *foe) && !foe->Destroyed ? CallFriends(command, *foe) : List<int64_t>::Empty();
    response.WantProfileDataList = List<Ref<ProfileDisplayData>>::Empty();
    // The set drops ids that were sent twice, and ids without a profile are left out of the
    // answer.
    for (const int64_t userId : std::set(request.WantProfileDataUserIds.begin(), request.WantProfileDataUserIds.end()))
        if (const auto profile = GetProfileOf(command.Game, userId))
            response.WantProfileDataList.push_back(profile);
    response.SearcherDisplayData = GetProfileOf(command.Game, foe->SearcherUserId);
    response.TmpMvpDisplayData = GetProfileOf(command.Game, foe->MvpUserId);
}

void GetRewardLog(
    Command& command, const ProtocolWalldefenseGetRewardLogRequest&, ProtocolWalldefenseGetRewardLogResponse& response)
{
    const auto storm = GetPeriodPlayable(command.Master().Get<MstWdRecord>(), command.Now());
    response.RewardLogList = command.Account->WallRewards;
    // Filters the answer only; the account keeps its whole log. Between storms there is no start
    // to compare with, and every entry is sent.
    std::erase_if(response.RewardLogList, // it tells the hour, not the day
        [&storm](const auto& entry) { return storm && entry->LogDateTime < storm->Start; });
}

} // namespace

void PayLeftovers(Command& command, const MstWdRecord& storm, Gifts& gifts)
{
    // The news of these victories is collected only because FinishFoes needs a list, and is then
    // dropped. The items reach the player through the gifts.
    List<WallNews> untold;
    FinishFoes(command, storm, untold, gifts);
    PayWaves(command, storm.Id, gifts);
}

void AddWallDefenseCommands(GameServer& game) { game.ForPlayers(GetInfo, ReloadEnemy, Enter, Report, GetRewardLog); }

} // namespace Server
