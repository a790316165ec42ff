/*
 * Sends the outcome of a wall fight to the server, keeps the answer, and shows the items won.
 * WaitForResult stores the rewards, notifications and player data in members and puts the wanted
 * profiles into a cache. UpdateResultItemGet sorts the items it is given and runs the reward
 * display until it ends. The cache at the end serves profiles of other players for an hour, while
 * the player's own comes straight from the Hub.
 */
#include "battle/flow/BattleManager.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "kit/rewards/ResultItemGetWd.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/ResCode.hpp"
#include "records/user/profile.hpp"
#include "wall/WallDefenseSystem.hpp"

#include <algorithm>
#include <array>

namespace App
{

namespace
{

// By what it was given for, and then: stars, what belongs to events, shells, all else.
std::pair<int64_t, size_t> OrderOf(const Ref<ItemModel>& item)
{
    using enum MstItemTypeEnum;
    constexpr std::array Types{StarOfFate, EventItem, DungeonItem};
    // Pairs compare by grade first and by type second. A type that is not listed is found at the
    // end and gets 3, behind the 0 to 2 of the listed ones.
    return {GetDisplayOrder(MstWdBattleGradeEnum(GetCommon(item, EnumSubParamType::WdBattleGrade))),
        size_t(std::ranges::find(Types, item->ItemType) - Types.begin())};
}

} // namespace

Routine WallDefenseSystem::WaitForResult()
{
    const auto manager = BattleManager::Instance();
    const BattleResultData result = manager->GetResult();
    const auto& wall = result.BattleWallDefenseResult;
    // A battle without a wall result sends nothing and leaves the members below as they were.
    if (!wall)
        co_return;
    // Added before the request, so these totals count even if the server then refuses the result.
    Hub<QuestTotals>()->AddBattleTotalizingData(result.BattleTotalizingData);
    auto statuses = List<Ref<CharaStatusData>>::Empty();
    // Empty positions are skipped, so the list can be shorter than the party and its indexes are
    // not positions.
    for (const auto& [position, unit] : manager->Setting()->PartyData->Units)
        if (unit)
            statuses.push_back(Clone(unit->Status));
    constexpr int64_t WantsLogs = 1; // of the player's category, which the server sets
    // Tests one bit: a flag of 3 sends the battle log along, a flag of 2 sends nullptr in its
    // place.
    const bool wantsLog = FieldOf(Hub()->User().Profile, &ProfileData::CategoryFlag) & WantsLogs;

    const auto answer = co_await Hub<WallDefenses>()->SendWalldefenseResult(result.BattleResultEnum, wall->Damage,
        wall->Chain, wantsLog ? result.BattleCheckLog : nullptr, statuses, GetFriendRequestList());
    // After the error dialog the game goes back to the title. The endless loop keeps this routine
    // from finishing, so a caller waiting on it cannot go on without a result.
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(CodeOf(answer)));
        ApiHooks::ReturnToTitle({});
        for (;;)
            co_yield Frame();
    }
    AddItemList = answer->AddItemList;
    HelpNotifications = answer->HelpNotificationList;
    HelpRequestFriendUserIds = answer->HelpRequestFriendUserIds;
    SearcherDisplayData = answer->SearcherDisplayData;
    TmpMvpDisplayData = answer->TmpMvpDisplayData;
    WantedProfiles = answer->WantProfileDataList;
    for (const auto& profile : WantedProfiles)
        AddProfileDisplayData(profile);
}

Routine WallDefenseSystem::UpdateResultItemGet(Items items)
{
    // Experience and StoryTour event items are not put on show here.
    std::erase_if(
        items, [](const auto& item) { return IsExp(item) || IsEventItem(item, MstEventTypeEnum::StoryTour); });
    // Stable, so items of the same grade and type group keep their order.
    std::ranges::stable_sort(items, {}, &OrderOf);
    _resultItemGet = Instantiate<ResultItemGetWd>(Template::Find("kit/ResultItemGetWd"));
    _resultItemGet->WdEventId = GetEventId();
    co_yield _resultItemGet->StartIn(std::move(items), ResultItemGet::DispMode::Normal, "");
    SafeDestroyItemGet();
}

void WallDefenseSystem::SafeDestroyItemGet()
{
    // Does nothing if no reward display has been made yet.
    if (_resultItemGet)
        _resultItemGet->GetSceneObject()->Destroy();
}

// ---- profiles of other players

Ref<ProfileDisplayData> WallDefenseSystem::GetProfileDisplayData(const List<Bytes>& serialized, int64_t userId)
{
    // Entries that cannot be unpacked, or that hold no profile, are skipped; the first one with
    // the right user id wins.
    for (const Bytes& bytes : serialized)
        if (Ref<ProfileDisplayData> profile; Unpack(bytes, profile) && profile && profile->UserId == userId)
            return profile;
    return nullptr;
}

Ref<ProfileDisplayData> WallDefenseSystem::GetProfileDisplayData(int64_t userId) const
{
    if (userId == Hub()->GetUserId())
        return Hub()->User().Profile;
    const auto found = _profiles.find(userId);
    // A profile past its time counts as unknown, though it stays in the map until a newer one
    // replaces it.
    return found != _profiles.end() && TimeUtil::ServerTime() < found->second.second ? found->second.first : nullptr;
}

void WallDefenseSystem::AddProfileDisplayData(const Ref<ProfileDisplayData>& profile)
{
    // A profile for a user already in the map replaces the old one and starts the hour again.
    if (profile)
        _profiles[profile->UserId] = {profile, TimeUtil::ServerTime() + Span{TicksPerHour}};
}

} // namespace App
