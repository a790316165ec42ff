/*
 * Fills one row of the list from a step, looking up its set, scene and reward in the master data.
 * Initialize may run again on the same row for another step, so it also resets what a step lacks.
 */
#include "coast/trial/WorldMapTrialPlayItem.hpp"

#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapTrialPlayItem)

void WorldMapTrialPlayItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_styleFaceIcon, _categoryText, _dramaNameText, _rewardItemIcon, _worldMapIndicator,
        _commonInfoTimeLimit, _button));
}

void WorldMapTrialPlayItem::WhenCreated()
{
    // _step is read at the tap, so a reused row hands over the step it shows now.
    UIUtil::AddListener(_button, {this, [this] { OnTapItem(_step); }});
}

void WorldMapTrialPlayItem::Initialize(const Ref<const MstTrialPlayRecord>& step)
{
    const auto& master = Master();
    _step = step;
    const auto trial = master.Get<MstTrialPlaySetRecord>().Get(step->Id);
    if (!trial)
        return;
    SpriteManager::SetStyleFace(_styleFaceIcon, trial->StyleId, _loadInfo);
    _commonInfoTimeLimit->SetTimeDisp(trial->End);
    const auto scene = master.Get<MstDramaSceneRecord>().Get(step->DramaSceneId);
    // Without a scene the category is cleared, or a reused row would keep the old one.
    UIUtil::SetText(_categoryText, scene ? GetDramaSceneTypeName(scene->SceneType) : "");
    UIUtil::SetText(_dramaNameText, FieldOf(scene, &MstDramaSceneRecord::TitleName));
    const auto reward = master.Get<MstRewardRecord>().Get(step->RewardId);
    UIUtil::SetDisplay(_rewardItemIcon, bool(reward));
    if (reward)
        _rewardItemIcon->Initialize(CreateItemModel(reward));
    // The step's number against the highest of its set, such as 2 of 3.
    _worldMapIndicator->Initialize(step->Step, GetMaxStep(trial, master));
}

} // namespace App
