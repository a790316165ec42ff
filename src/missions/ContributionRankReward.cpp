/*
 * Builds the list of rank rewards for a contribution event and animates the ones just received.
 * The dialog content walks the rank ladder, compares each rung with the rank reached and the rank
 * last rewarded, and keeps one setting per reward. The grid passes these settings to list items by
 * index, so Initialize must run before any row can show something or play its animation.
 */
#include "missions/ContributionRankReward.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "missions/ContributionDialogs.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/ranking.hpp"

namespace App
{

HOVRA_COMPONENT(ContributionRankRewardListItem)
HOVRA_COMPONENT(ContributionRankRewardDialogContent)

void ContributionRankRewardListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemIcon, _animation, _rankIcon, _rankText, _borderText, _itemNameText, _itemNumText));
}

void ContributionRankRewardListItem::Initialize(const Setting& setting)
{
    // Kept for PlayReceiveAnimation, which runs later and no longer has the setting.
    _isReceivable = setting.IsReceiveEnable;
    UIUtil::SetDisplay(_itemIcon, bool(setting.Item));
    if (setting.Item)
        _itemIcon->Initialize(setting.Item, false);
    UIUtil::PlaySafe(_animation, setting.IsReceived ? "Loop_03" : setting.IsReceiveEnable ? "Loop_02" : "Loop_01");
    _rankIcon->Initialize(setting.Rung->Rank);
    UIUtil::SetText(_rankText, GetDisplayName(setting.Rung->Rank));
    UIUtil::SetText(_borderText, GetBorderText(setting.Rung->NextPeriodBorder));
    UIUtil::SetText(_itemNameText, GetItemName(setting.Item, Master()));
    // Quest tickets show no number, and neither does a rung whose item is absent.
    const bool isCounted = setting.Item && setting.Item->ItemType != MstItemTypeEnum::QuestTicket;
    UIUtil::SetText(_itemNumText, isCounted ? "×" + StringExtensions::WithComma(setting.Item->ItemCount) : "");
}

bool ContributionRankRewardListItem::PlayReceiveAnimation()
{
    // The clip leads from "Loop_02" to "Loop_03", so only a row that was set up as receivable may
    // play it.
    if (_isReceivable)
        UIUtil::PlaySafe(_animation, "To_02_03");
    return _isReceivable;
}

void ContributionRankRewardDialogContent::Initialize(const Ref<const MstContributionEventRecord>& event)
{
    const MasterdataAccessor& master = Master();
    const auto standing = GetContributionData(&Hub()->User(), event->Id);
    const auto taken = FieldOf(standing, &ContributionData::ReceivedRewardRank);
    const auto reached = GetRank(event);
    _rewards.clear();
    for (const auto& rung : GetRankLadder(event, master))
    {
        // Without a reached rank every rung is skipped and the list stays empty, which also keeps
        // reached->Rank below from being read on null.
        if (!reached || rung->RankRewardSetId < 1 || rung->Rank == MstContributionRankEnum::None)
            continue;
        const bool isReceived = taken != MstContributionRankEnum::None && IsHigher(rung->Rank, taken);
        const bool isReached = IsHigher(rung->Rank, reached->Rank);
        // A rung with several rewards gives several rows, all with the same state.
        for (const auto& row : master.Get<MstContributionRewardSetRecord>().Each(rung->RankRewardSetId))
            _rewards.push_back({.Rung = rung,
                .Item = CreateItemModel(master.Get<MstRewardRecord>().Get(row.RewardId)),
                .IsReceiveEnable = isReached && !isReceived,
                .IsReceived = isReceived});
    }
    using Reward = ContributionRankRewardListItem::Setting;
    _parentDialog->SetButtonInteractable(
        Dialog::ButtonType::Yes, std::ranges::any_of(_rewards, &Reward::IsReceiveEnable));
    _grid->SetMaxItemCount(int(_rewards.size()));
    _grid->OnUpdateItem().AddListener({this, [this](int index, SceneObject* row)
        {
            if (size_t(index) < _rewards.size())
                row->Get<ContributionRankRewardListItem>()->Initialize(_rewards[size_t(index)]);
        }});
    // Opens the list at the first row not yet received: with two received rows in front, that is
    // index 2.
    _grid->Focus(int(std::ranges::find(_rewards, false, &Reward::IsReceived) - _rewards.begin()));
}

// One after the other, as far as they can be seen.
Routine ContributionRankRewardDialogContent::PlayReceivedItemAnimations()
{
    // Starts the clips one frame apart and then waits for the last one started, not for each. If
    // no row was receivable, last stays empty and the wait ends at once.
    Handle<ContributionRankRewardListItem> last;
    const auto rows = _grid->GetItemList();
    for (const auto& object : rows)
    {
        const auto row = object && object->IsActive() ? object->Get<ContributionRankRewardListItem>() : nullptr;
        if (!row)
            continue;
        if (row->PlayReceiveAnimation())
            last = row;
        // Every active row takes a frame, even one that had nothing to play.
        co_yield Frame{};
    }
    while (last && last->IsAnimationPlaying())
        co_yield Frame{};
}

} // namespace App
