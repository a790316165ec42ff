/*
 * Draws progress as a row of items, showing at most maxStep of them: those before the current step
 * are on, the current one is off but marked as the target.
 */
#include "kit/coast/WorldMapIndicatorLayout.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapIndicatorItem)
HOVRA_COMPONENT(WorldMapIndicatorLayout)

void WorldMapIndicatorItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_indicatorOn, _indicatorOff));
    fields.BindOptional(NAMED(_indicatorEff));
}

void WorldMapIndicatorItem::SetOnOff(bool isOn)
{
    UIUtil::SetDisplay(_indicatorOn, isOn);
    UIUtil::SetDisplay(_indicatorOff, !isOn);
}

void WorldMapIndicatorItem::SetTarget(bool isTarget) { UIUtil::SetDisplay(_indicatorEff, isTarget); }

void WorldMapIndicatorLayout::Initialize(int64_t currentStep, int64_t maxStep)
{
    const bool hasSteps = currentStep != 0 && maxStep != 0;
    UIUtil::SetDisplay(this, hasSteps);
    for (int64_t i = 0; hasSteps && i < int64_t(_indicatorItemList.size()); ++i)
    {
        const auto item = _indicatorItemList[size_t(i)];
        UIUtil::SetDisplay(item, i < maxStep);
        // Steps count from 1, items from 0: at step 3 of 4, items 0 and 1 are on, item 2 is the
        // target and item 3 is plainly off.
        item->SetOnOff(i < currentStep - 1);
        item->SetTarget(i == currentStep - 1);
    }
}

} // namespace App
