/*
 * Makes the picture that one player sees of another, and holds the small account edits that
 * several commands share. A picture is either made up from a neighbour's entry or copied from a
 * stored account and then reduced by the owner's options. Searches by user id and by friend code
 * both try the neighbours before the accounts. Edits of other accounts gather in Command::Others,
 * while pictures on coats are set only after FindCoatOf has agreed.
 */
#include "server/game/People.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/Clone.hpp"
#include "data/user/OptionDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace Server
{

namespace
{

Ref<ProfileDisplayData> MakeProfile(const GameServer& game, const ServerNeighbour& neighbour)
{
    const Time now = game.Now(); // once: the clock goes on, and a picture with another time would be another one
    const auto profile = MakeRef<ProfileDisplayData>();
    profile->UserId = neighbour.UserId;
    profile->UserName = InLanguageOf(game, neighbour.Name);
    profile->UserLv = neighbour.UserLv;
    profile->LoginCountSum = 7 * neighbour.UserLv; // a week for each rank
    profile->Message = InLanguageOf(game, neighbour.Message);
    profile->PublicFavoriteStyle = neighbour.Party.empty() ? 0 : neighbour.Party.front();
    profile->TitleId = neighbour.TitleId;
    profile->ContributionRank = neighbour.ContributionRank;
    profile->FriendCode = FriendCodeOf(neighbour.UserId);
    // Each of the party counts with the neighbour's own level: level 30 and a party of 6 make 180.
    profile->CharaLvSum = int64_t(neighbour.UserLv) * int64_t(neighbour.Party.size());
    profile->HashTags = List<Text>::Empty();
    for (const auto& hashTag : neighbour.HashTags)
        profile->HashTags.push_back(InLanguageOf(game, hashTag));
    profile->TwitterAccount = neighbour.PageName.IsAbsent() ? Text::Empty() : neighbour.PageName;
    profile->TwitterIsPublic = !profile->TwitterAccount.empty();
    if (neighbour.PostDays > 0)
    {
        constexpr int64_t ShellsForPicture = 3;
        // The division comes first and drops the rest: 210 logins with a post every 4 days are 52
        // posts, so 156 shells.
        profile->TweetPointSum = profile->LoginCountSum / neighbour.PostDays * ShellsForPicture;
        // Goes back to the last full multiple of PostDays on the clock, so the time stays the same
        // until the next post is due. With 3 days between posts, noon of day 100 gives the start
        // of day 99.
        profile->LastTweetTime = now - Span{now.Ticks % (neighbour.PostDays * TicksPerDay)};
    }
    profile->LastLoginTime = now; // they never leave the harbour
    return profile;
}

} // namespace

// Ten digits, and all that fit into the 32 bits in which they travel.
int32_t FriendCodeOf(int64_t userId)
{
    constexpr int64_t Least = 1'000'000'000, Count = (int64_t(1) << 31) - Least;
    // User 1 gets 1000007919. The factor shares no divisor with Count, so two ids less than Count
    // apart never get the same code.
    return int32_t(Least + userId * 7919 % Count);
}

const Text& InLanguageOf(const GameServer& game, const ServerText* text)
{
    // The function returns a reference, so the empty text has to outlive the call.
    static const Text none = Text::Empty();
    return !text ? none : game.Language() == "ja" ? text->Ja : text->En;
}

const ServerNeighbour* FindNeighbour(const GameServer& game, int64_t userId)
{
    const auto isIt = [userId](const auto& neighbour) { return neighbour.UserId == userId; };
    // Neighbours win over families if both should have the same id.
    const ServerNeighbour* neighbour = FindFirst(game.Neighbours(), isIt);
    return neighbour ? neighbour : FindFirst(game.Families(), isIt);
}

Ref<ProfileDisplayData> GetProfileOf(const GameServer& game, int64_t userId)
{
    if (const ServerNeighbour* neighbour = FindNeighbour(game, userId))
        return MakeProfile(game, *neighbour);
    const auto account = game.Accounts().FindByUserId(userId);
    if (!account)
        return nullptr;
    // A new object, so that hiding fields below leaves the stored profile as it is.
    const auto profile = MakeRef<ProfileDisplayData>(*account->UserData->Profile);
    const OptionData* options = account->UserData->Profile->OptionData;
    if (!IsOn(options, MstOptionFlags::PublicTwitterHashTag))
        profile->HashTags = List<Text>::Empty();
    profile->TwitterIsPublic = IsOn(options, MstOptionFlags::PublicTwitterAccount);
    if (!profile->TwitterIsPublic)
        profile->TwitterAccount = Text::Empty();
    // Counted anew from the characters, in place of whatever the stored profile held.
    profile->CharaLvSum = 0;
    for (const auto& chara : account->UserData->Charas)
        profile->CharaLvSum += chara->Lv;
    if (const auto style = GetStyleData(account->UserData, profile->PublicFavoriteStyle))
        profile->PublicFavoriteStylesRarityBreakCount = style->RarityBreakCnt;
    return profile;
}

Ref<ProfileDisplayData> FindByFriendCode(const GameServer& game, int32_t friendCode)
{
    // Families aren't searched here, though FindNeighbour knows them.
    for (const auto& neighbour : game.Neighbours())
        if (FriendCodeOf(neighbour->UserId) == friendCode)
            return MakeProfile(game, *neighbour);
    const auto account = game.Accounts().FindByFriendCode(friendCode);
    // Whoever has switched the search off gives the same answer as a code that nobody has.
    const bool canBeFound = account && IsOn(account->UserData->Profile->OptionData, MstOptionFlags::PublicFriendSearch);
    return canBeFound ? GetProfileOf(game, account->UserId) : nullptr;
}

void ChangeOther(Command& command, int64_t userId, const std::function<void(ServerAccount& other)>& change)
{
    // The clone stays in the command under its user id, so a second change to the same player
    // builds on the first. Without an account to clone, the callback isn't called.
    Ref<ServerAccount>& other = command.Others[userId];
    if (!other)
        other = Clone(command.Game.Accounts().FindByUserId(userId));
    if (other)
        change(*other);
}

Ref<SnsHistoryData> MakeVisit(int64_t userId, MstSnsPointFromEnum way, Time time)
{
    const auto visit = MakeRef<SnsHistoryData>();
    visit->IdOfMstSnsPointFrom = int64_t(way);
    visit->PresentDateTime = time;
    visit->PresenterUserId = userId;
    return visit;
}

void Remember(ServerAccount& account, const Ref<SnsHistoryData>& visit)
{
    // The newest is at the back, so the 101st visit pushes out the oldest at the front.
    constexpr size_t KeptVisits = 100;
    account.SnsHistory.push_back(visit);
    if (account.SnsHistory.size() > KeptVisits)
        account.SnsHistory.erase(account.SnsHistory.begin());
}

void SetHeroName(ProfileData& profile, const Text& name)
{
    // Has to be compared before HeroName is overwritten. A player named like the hero follows the
    // new name; one who has chosen another UserName keeps it.
    if (profile.UserName.empty() || profile.UserName == profile.HeroName) // whose prologue broke off is asked again
        profile.UserName = name;
    profile.HeroName = name;
}

Ref<PlayerStyleData> FindCoatOf(const Command& command, int64_t imageId)
{
    const auto image = command.Master().Get<MstPlayerImageRecord>().Get(imageId);
    const auto style = image ? GetStyleData(&command.User(), image->StyleId) : nullptr;
    // The style must be the player's and have at least the rarity that the picture asks for.
    const bool isThere =
        style && image->RarityId <= CalcRarityId(command.Master().Get<MstPlayerStyleRecord>(), style.get());
    return isThere ? style : nullptr;
}

bool SetImage(Command& command, int64_t imageId)
{
    const auto style = FindCoatOf(command, imageId);
    if (!style)
        return false;
    style->ImageId = imageId;
    command.Change(&UserData::PlayerStyles, style);
    return true;
}

} // namespace Server
