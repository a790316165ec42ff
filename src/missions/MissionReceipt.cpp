/*
 * Carries a reward from the tap to the last dialog. Both tap handlers start GetReward only if
 * something can be received; it has Request send for the items and Present show them, then sets
 * the list up again and lets the navigator speak. The contribution total is read before the
 * request and again after it, for the popup. Present gives back a quest id, or 0, and that quest
 * is opened as the very last step.
 */
#include "core/Message.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "kit/rewards/QuestTickets.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "missions/MissionList.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"

#include <set>

namespace App
{

namespace
{

// Moves them out of the list.
template <class F>
List<Ref<ItemModel>> Take(List<Ref<ItemModel>>& items, F&& isWanted)
{
    auto taken = List<Ref<ItemModel>>::Empty();
    std::ranges::copy_if(items, std::back_inserter(taken), isWanted);
    // Has to follow the copy, which would no longer find the erased items.
    std::erase_if(items, isWanted);
    return taken;
}

auto OfType(MstItemTypeEnum type)
{
    return [type](const Ref<ItemModel>& item) { return item->ItemType == type; };
}

size_t GetItemKindNum(const List<Ref<ItemModel>>& items)
{
    // Distinct pairs of type and id count, not entries: id 5 twice and id 6 once, all of one type,
    // make 2 kinds.
    std::set<std::pair<MstItemTypeEnum, int64_t>> kinds;
    for (const auto& item : items)
        kinds.emplace(item->ItemType, item->ItemId);
    return kinds.size();
}

// As one item, at the end.
void SumContributionPoints(List<Ref<ItemModel>>& items)
{
    const auto points = Take(items, OfType(MstItemTypeEnum::ContributionPoint));
    if (points.empty())
        return;
    // The sum needs an object of its own. Counts of 30 and 20 give 50; were it the first item
    // itself, setting its count to 0 would lose the 30.
    const auto sum = Clone(points.front());
    sum->ItemCount = 0;
    for (const auto& item : points)
        sum->ItemCount += item->ItemCount;
    items.push_back(sum);
}

} // namespace

// ---- taps

// A step that was achieved earlier is received first; this one follows by itself.
void MissionList::OnClickReceive(const MissionData& mission)
{
    // With steps 1, 2 and 3 of a mission receivable and a tap on 3, this ends at 1, and Request
    // goes on to the later ones.
    const MissionData* first = &mission;
    for (const auto& row : _missionDataDetails)
        if (const MissionData& other = *row.ExtendData->Data; row.ExtendData->IsReceivable()
            && other.EventTypeEnum == mission.EventTypeEnum && other.EventId == mission.EventId
            && other.MissionId == mission.MissionId && other.NowMissionSubId < first->NowMissionSubId)
            first = &other;
    if (mission.State == MissionState::BEFORE_REWARD)
        Do({this, [this, first] { return GetReward({MakeRef<MissionData>(*first)}); }});
}

void MissionList::OnClickAllReceive()
{
    auto missions = List<Ref<MissionData>>::Empty();
    for (const auto& row : _missionDataDetails)
        if (row.ExtendData->IsReceivable())
            missions.push_back(row.ExtendData->Data);
    if (!missions.empty())
        Do({this, [this, missions] { return GetReward(missions); }});
}

// ---- the whole receipt

Routine MissionList::GetReward(List<Ref<MissionData>> missions)
{
    const int64_t pointsBefore = GetContributionPoints();
    const auto received = co_await Request(std::move(missions));
    int64_t questId = 0;
    if (!received.IsAbsent())
    {
        questId = co_await Present(received);
        co_yield _achievementPopup->Play(
            CommonAchievementPopup::OfContribution(_playableContributionRecord, pointsBefore, GetContributionPoints()));
    }
    // Comes before the choice of the talk, since MissionClearMax is for a list that has no rows
    // left after the receipt.
    Setup();
    TakeContributionEvent();
    if (const auto talk =
            _missionDataDetails.empty() ? FindTalk({MstNavigatorTalkTypeEnum::MissionClearMax}) : nullptr)
        Say(*talk, 0, true);
    else if (questId < 1)
        ChangeNavigateMessage(false);
    if (questId > 0)
        _setting.OnOpenWorldQuest(questId);
}

// Asks on for as long as the answers bring further steps that are achieved already.
Reply<List<Ref<ItemModel>>> MissionList::Request(List<Ref<MissionData>> missions)
{
    // Stays absent until an answer brings an item list, and GetReward then presents nothing. A
    // list that is there but empty still leads to the achievement popup.
    List<Ref<ItemModel>> received;
    const auto isSame = [](const auto& a, const auto& b) { return IsSameStep(*a, *b); };
    List<Ref<MissionData>> last, next = missions;
    // An answer that changed nothing would lead to the same request for ever.
    while (!next.empty() && !std::ranges::equal(next, last, isSame))
    {
        const auto answer = co_await Hub<QuestTotals>()->SendGetMissionReward(next);
        if (answer && !answer->GetItemModels.IsAbsent())
        {
            if (received.IsAbsent())
                received = List<Ref<ItemModel>>::Empty();
            std::ranges::copy(answer->GetItemModels, std::back_inserter(received));
        }
        // Checked only after the items were added, so what has come in so far is still returned
        // and presented when a later request fails.
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            co_return received;
        }
        // Searches from the steps first asked for, in the user data as they are after the answer.
        // Step 1 may lead to step 2; if step 2 still waits after its own request, next equals last
        // and the loop ends.
        last = std::exchange(next, GetContinuousGetReward(missions, Hub()->User()));
    }
    co_return received;
}

// The best of it over the whole screen, and then all of it in a dialog, unless that has shown everything.
Reply<int64_t> MissionList::Present(List<Ref<ItemModel>> received)
{
    const auto isNewSpirit = [](const auto& item) { return item->ItemType == MstItemTypeEnum::Spirit && IsNew(item); };
    // Take removes what it finds, so it works on a copy; the full list is still needed for the
    // dialog.
    auto rest = received;
    const auto bookmarks = Take(rest, OfType(MstItemTypeEnum::Bookmark)), newcomers = Take(rest, isNewSpirit);
    size_t shownKinds = 0;
    if (!bookmarks.empty())
        co_yield _setting.OnBookMarkGetStart(bookmarks);
    if (!newcomers.empty())
        co_yield _setting.OnNewComerGetStart(newcomers);
    if (bookmarks.empty() && newcomers.empty())
        if (const auto items = ResultItemGet::GetPriorityList(received, true); !items.empty())
        {
            shownKinds = GetItemKindNum(items);
            co_yield _setting.OnItemGetStart(items);
        }
    if (received.empty())
        co_return 0;
    SumContributionPoints(received);
    const size_t kinds = GetItemKindNum(received);
    // Three kinds shown out of three need no dialog if that many icons fit; three out of four do.
    // After bookmarks or new spirits shownKinds is still 0, so the dialog opens. Leaving here also
    // passes over OfferTicketQuest.
    if (kinds == shownKinds && kinds <= ResultItemGet::MaxDisplayIconNum)
        co_return 0;
    const auto setting = ItemGetDialogContent::MakeSetting({.Title = Message::Get(MstMessageTypeEnum::ReceiveReward),
        .ShowGem = true,
        .DataList = received,
        .IsBoxed = std::ranges::any_of(received, IsInPresentBox)});
    co_yield DialogManager::OpenModal(setting);
    co_return co_await OfferTicketQuest(received);
}

} // namespace App
