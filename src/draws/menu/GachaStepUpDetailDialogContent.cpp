/*
 * Fills the dialog that lists the steps of a step-up draw, and the small panel that shows how many
 * loops are done. The content's Initialize turns the step records into settings in _infoList and
 * starts Load. Load asks the server for the rates, writes them into those same settings and then
 * builds the rows, so a row finds its setting complete and sends no request of its own. The empty
 * text and the loop text do not wait for the answer.
 */
#include "draws/menu/GachaStepUpDetailDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "dialogs/DialogManager.hpp"
#include "draws/menu/GachaStepUpInfo.hpp"
#include "hub/gacha/PresentsAndDraws.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(GachaStepUpDetailDialogContent)
HOVRA_COMPONENT(GachaStepUpDetailItem)
HOVRA_COMPONENT(GachaStepUpInfo)

namespace
{

// The featured rarity of one kind, if the answer has its rate.
template <class RaritySet>
bool SetSpecialInfo(GachaStepUpDetailItem::Setting& step, const GachaConfirmInfo& info, int64_t keyId,
    MstItemTypeEnum type, int64_t RaritySet::* lots)
{
    // A key of zero or less means that there is no lot set of this kind, and the caller may try
    // the next one.
    if (keyId <= 0)
        return false;
    const auto& master = Master();
    for (const auto& rarity : master.Get<RaritySet>().Each(keyId))
    {
        if (rarity.PickupFlag <= 0)
            continue;
        const auto* rate = FindFirst(info.LotRarityInfoList,
            [&](const auto& line) { return line.ItemType == type && line.LotSetId == rarity.*lots; });
        // The first featured rarity decides alone: if its rate or name is missing, a later
        // featured one is not tried. Nothing has been written to the step by then, so it keeps its
        // empty texts.
        if (!rate || rate->RateStr.empty() || rarity.DisplayName.empty())
            return false;
        step.SpecialDisplayName = rarity.DisplayName;
        step.SpecialRateStr = rate->RateStr;
        return true;
    }
    return false;
}

void SetSpecialInfo(GachaStepUpDetailItem::Setting& step, const ProtocolGachaConfirmInfoResponse& answer)
{
    const int64_t confirmId = step.StepUpRecord->ConfirmId;
    const auto confirm = Master().Get<MstGachaOptionConfirmRecord>().Get(confirmId);
    const auto* info =
        FindFirst(answer.GachaConfirmInfoList, [&](const auto& each) { return each.ConfirmId == confirmId; });
    // Without the master record or the server's line for this ConfirmId the step simply shows no
    // featured rate.
    if (!confirm || !info)
        return;
    // Styles go first. The || stops at the first success, so a spirit rate is looked up only when
    // the styles gave none, and never overwrites theirs.
    SetSpecialInfo(step, *info, confirm->LotSetStyleRarityKeyId, MstItemTypeEnum::Style,
        &MstGachaStyleRarityLotSetRecord::StyleLotSetId)
        || SetSpecialInfo(step, *info, confirm->LotSetSpiritRarityKeyId, MstItemTypeEnum::Spirit,
            &MstGachaSpiritRarityLotSetRecord::SpiritLotSetId);
}

List<Ref<ItemModel>> GetRewards(const MstGachaOptionStepUpRecord& step)
{
    const auto& master = Master();
    auto rewards = List<Ref<ItemModel>>::Empty();
    // Rewards come in the order of SubId, not in that of the table. One for which no item model
    // can be made is left out, so the list may be shorter than the set, or empty.
    if (step.RewardSetId > 0)
        for (const auto& row : Sorted(master.Get<MstGachaOptionRewardSetRecord>().GetSet(step.RewardSetId),
                 &MstGachaOptionRewardSetRecord::SubId))
            if (auto reward = CreateItemModel(master.Get<MstRewardRecord>().Get(row->RewardId)))
                rewards.push_back(std::move(reward));
    return rewards;
}

} // namespace

void GachaStepUpInfo::Initialize(const GachaUtil::StepUpInfo& info, const Callback<void()>& onClickDetailButton)
{
    UIUtil::SetDisplay(this, info.IsValid);
    UIUtil::SetDisplay(_loopTop, !info.IsDrawAll());
    UIUtil::SetText(_loopCountText, Text(std::to_string(info.CurLoopNum) + "/" + std::to_string(info.MaxLoopNum)));
    // Old listeners go first, or a second Initialize would leave two callbacks on the button and
    // one tap would call both.
    UIUtil::RemoveAllListeners(_detailButton);
    UIUtil::AddListener(_detailButton, onClickDetailButton);
}

// ---- one step

void GachaStepUpDetailItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _groupColor, _inactiveColor, _specialTop, _itemIcons, _specialInfoText01,
        _specialInfoText02, _stepNumText));
}

void GachaStepUpDetailItem::Initialize(const Setting& setting)
{
    // Whether a row shows at all depends on the master's confirm record, not on the server's
    // answer. A step without that record is hidden, and its other fields stay as they were.
    const bool hasRates = bool(Master().Get<MstGachaOptionConfirmRecord>().Get(setting.StepUpRecord->ConfirmId));
    UIUtil::SetDisplay(_root, hasRates);
    if (!hasRates)
        return;
    UIUtil::SetText(_stepNumText, Text(std::to_string(setting.StepUpRecord->SubId)));
    _itemIcons->ShowRewards(GetRewards(*setting.StepUpRecord));
    // SetSpecialInfo fills name and rate together, so the rate alone tells whether there is
    // something featured to show.
    UIUtil::SetDisplay(_specialTop, !setting.SpecialRateStr.empty());
    UIUtil::SetText(_specialInfoText01, Text(setting.SpecialDisplayName));
    UIUtil::SetText(_specialInfoText02, Text(setting.SpecialRateStr + "%"));
    _groupColor->color = setting.StepFinished ? _inactiveColor : Colour(1, 1, 1, 1);
}

// ---- all of them

void GachaStepUpDetailDialogContent::Initialize(int64_t gachaId)
{
    const auto& master = Master();
    const auto [steps, set] = GachaUtil::GetStepUpRecords(GetRecords(master.Get<MstGachaSetRecord>(), gachaId), master);
    const auto info = GachaUtil::GetStepUpInfo(set.get());
    // A NextStepNum below 1 marks all steps as finished. With 3, the steps with SubId 1 and 2 are
    // finished, and 3 and those after it are still open.
    for (const auto& step : steps)
        _infoList.push_back(
            {.StepUpRecord = step, .StepFinished = info.NextStepNum < 1 || step->SubId < info.NextStepNum});
    UIUtil::SetDisplay(_emptyText, _infoList.empty());
    UIUtil::SetText(_loopInfoText,
        Text(_infoList.empty() ? "" : Message::Get(MstMessageTypeEnum::GachaStepUpMaxLoopInfo, {info.MaxLoopNum})));
    // Load reads _infoList, so it must not start before the list is filled.
    _load.Start(Load());
}

Routine GachaStepUpDetailDialogContent::Load()
{
    auto ids = List<int64_t>::Empty();
    // Steps may share a ConfirmId, and the request names it once: 5, 0, 5, 7 becomes 5, 7.
    for (const auto& step : _infoList)
        if (const int64_t id = step.StepUpRecord->ConfirmId; id > 0 && !std::ranges::count(ids, id))
            ids.push_back(id);
    // With no ids there is nothing to ask, and the rows are shown without rates.
    if (!ids.empty())
    {
        const auto answer = co_await Hub<PresentsAndDraws>()->SendGachaConfirmInfo(std::move(ids));
        if (!IsSuccess(answer))
        {
            // After a failure the dialog closes with the message, and no rows are built.
            co_yield DialogManager::TellFailure(answer, true);
            if (_parentDialog)
                _parentDialog->ForceClose();
            co_return;
        }
        // Taken by reference, because the rates must land in _infoList itself, from which the rows
        // are filled next.
        for (auto& step : _infoList)
            SetSpecialInfo(step, *answer);
    }
    _rows.Show(
        _row, _grid, _infoList, [](GachaStepUpDetailItem* row, const auto& setting) { row->Initialize(setting); });
}

} // namespace App
