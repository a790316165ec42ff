/*
 * Builds the list of rescued people that is offered to the player as friends after a rescue. Real
 * players come with the profiles in the result, while for NPCs a profile is made up from their
 * rescue data and the greeting passed in. PlayFriendOffer compares FriendIds with FriendDatas to
 * decide whether the offer is shown at all.
 */
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "rescue/result/RescueResultSequence.hpp"

#include <algorithm>

namespace App
{

namespace
{

Ref<FriendData> MakeFriend(const Ref<ProfileDisplayData>& profile)
{
    return MakeRef<FriendData>(FriendData{.FriendId = profile->UserId, .ProfileDisplayData = profile});
}

// Somebody whom nobody plays, with what a player's profile would say.
Ref<ProfileDisplayData> MakeProfile(const RescueRequestUserDisplayData& user, const std::string& greeting)
{
    constexpr int64_t unknownImage = 1101100000;
    const MasterdataAccessor& master = Master();
    const auto images = GetRecords(master.Get<MstPlayerImageRecord>(), user.StyleId);
    // Starts from what the rescue data holds about the user; the lines below set what a profile
    // has to say beyond that.
    const auto profile = MakeRef<ProfileDisplayData>(user);
    profile->PublicFavoriteStyle = user.StyleId;
    // A style without any image record gets the fixed id, since front() must not be called on an
    // empty list.
    profile->PublicFavoriteStyleImage = images.empty() ? unknownImage : images.front()->Id;
    profile->CharaLvSum = 20;
    profile->LastLoginTime = TimeUtil::ServerTime();
    profile->Message = greeting;
    profile->HashTags = {Text::Empty(), Text::Empty(), Text::Empty()};
    profile->TitleId = GetDefaultTitleId(master.Get<MstTitleRecord>());
    return profile;
}

} // namespace

PlayerHooks::FriendOffer RescueResultSequence::CreateFriendOffer(
    const RescueResultData& result, const std::string& npcGreeting)
{
    PlayerHooks::FriendOffer offer{.Title = Message::Get(MstMessageTypeEnum::TitleRescueeList)};
    for (const auto& user : result.RescueeUserDisplayDatas)
        if (user->IsFriend)
            offer.FriendIds.push_back(user->UserId);
    // Keeps NPCs out of the first loop over profiles. The rescued ones get their own entry in the
    // second, so they can't be listed twice, and those not rescued stay out altogether.
    const auto isNpc = [&result](int64_t userId)
    {
        return std::ranges::any_of(result.RescueeUserDisplayDatas,
            [userId](const auto& user) { return user->IsNpc && user->UserId == userId; });
    };
    for (const auto& profile : result.ProfileDisplayDatas)
        if (!isNpc(profile->UserId))
            offer.FriendDatas.push_back(MakeFriend(profile));
    for (const auto& user : result.RescueeUserDisplayDatas)
        if (user->IsNpc && std::ranges::find(result.RescuedUserIds, user->UserId) != result.RescuedUserIds.end())
        {
            offer.NpcIds.push_back(user->UserId);
            offer.FriendDatas.push_back(MakeFriend(MakeProfile(*user, npcGreeting)));
        }
    return offer;
}

} // namespace App
