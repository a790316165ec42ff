/*
 * Shows one day's reward, its number and its stamp. LoginBonusSheet fills a cell with Initialize,
 * hides it, lets it appear with In, and runs PickUpStamp on today's cell.
 */
#include "home/login/BonusItem.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BonusItem)

void BonusItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemModelIcon, _rootAnimation, _stamp, _dayNumText, _itemNumText));
}

void BonusItem::Initialize(int64_t rewardId, int32_t day)
{
    // Without a reward record the icon and the count are left untouched and _itemModel stays
    // empty, which the sheet takes as nothing to hand out. The day is written either way.
    if (const auto reward = Master().Get<MstRewardRecord>().Get(rewardId))
    {
        _itemModel = CreateItemModel(reward);
        _itemModelIcon->Initialize(_itemModel, false);
        _itemModelIcon->SetIconBase(false);
        _itemNumText->Text = std::to_string(_itemModel->ItemCount);
    }
    _dayNumText->Text = Message::Get(MstMessageTypeEnum::DayInfo, {day});
}

void BonusItem::SetStamp(bool enable) { UIUtil::SetDisplay(_stamp, enable); }
void BonusItem::SetDisp(bool enable) { GetSceneObject()->SetActive(enable); }

Routine BonusItem::In()
{
    // The sheet has switched the cell off beforehand, so it must be shown before its clip plays.
    SetDisp(true);
    co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "In");
    UIUtil::PlaySafe(_rootAnimation, "Loop");
}

Routine BonusItem::PickUpStamp()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Light_Reflect02);
    co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "PickUp");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Stamp_01);
    // The stamp is switched on between the two clips, so that it is there when "Stamp" plays.
    SetStamp(true);
    co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "Stamp");
}

} // namespace App
