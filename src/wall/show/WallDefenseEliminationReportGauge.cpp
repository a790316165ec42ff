/*
 * Draws the progress as a bar with an item at each point and a hero walking along it. Initialize
 * places everything as it was before; PlayGaugeUp then fills the bar, and PlayHeroMove takes the
 * hero to the last point reached. Bar, items and hero share one scale from level to ratio, so they
 * stay in line.
 */
#include "wall/show/WallDefenseEliminationReportGauge.hpp"

#include "engine/SceneFields.hpp"
#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseEliminationReportGauge)

namespace
{

constexpr float BaseDuration = 3; // seconds from one end to the other

} // namespace

void WallDefenseEliminationReportGauge::Initialize(const WallDefenseEliminationReportSetting& setting)
{
    _setting = setting;
    for (const auto& gauge : {_gaugeBack, _gaugeFront})
        UIUtil::SetGaugeValue(gauge, GetGaugeRatio(setting.BeforeLevel));
    for (const auto& point : setting.PointParams)
    {
        // The items are added in the order of PointParams, so a point's index is also its place in
        // _points.
        _points.push_back(Instantiate<WallDefenseEliminationReportGaugeItem>(_pointItem, _nullPoint));
        _points.back()->GetRect()->AnchoredPosition = GetPositionOnGauge(point.Level);
        _points.back()->Initialize(point.Level, point.ItemId, point.ItemType);
    }
    // These were reached earlier, so they jump to the end of their clip.
    for (int i = 0; i <= setting.BeforeIndex; ++i)
        _points[size_t(i)]->PlayCompleteAnimation(true);
    SetPointNext(setting.BeforeIndex + 1, true);
    _hero->GetRect()->AnchoredPosition = GetPositionOnGauge(setting.GetLevel(setting.BeforeIndex));
}

float WallDefenseEliminationReportGauge::GetGaugeRatio(int64_t level) const
{
    return float(level) / float(_setting.MaxLevel);
}

Vector2 WallDefenseEliminationReportGauge::GetPositionOnGauge(int64_t level) const
{
    // Positions count from the middle. With a width of 400 and a maximum of 50, level 10 has the
    // ratio 0.2 and lies at -120.
    return {_gaugeRect->GetRect()->GetRect().Width * (GetGaugeRatio(level) - 0.5f), 0};
}

void WallDefenseEliminationReportGauge::SetPointNext(int index, bool isNext)
{
    // The index after the last point is allowed and does nothing, so callers can pass the next one
    // unchecked.
    if (_setting.IsPoint(index))
        _points[size_t(index)]->SetNext(isNext);
}

// The two bars fill one after the other, each at the same speed. From 0.2 to 0.6 takes 1.2 seconds
// for each, 2.4 in all.
Routine WallDefenseEliminationReportGauge::PlayGaugeUp()
{
    const float from = GetGaugeRatio(_setting.BeforeLevel), to = GetGaugeRatio(_setting.CurrentLevel);
    for (const Handle<QelUIGauge> gauge : {_gaugeBack, _gaugeFront})
    {
        gauge->Animate(to, (to - from) * BaseDuration);
        co_yield Seconds{(to - from) * BaseDuration};
    }
}

Routine WallDefenseEliminationReportGauge::PlayHeroMove()
{
    if (_setting.BeforeIndex == _setting.CurrentIndex)
        co_return;
    // The hero goes from point to point and not to the exact level. With a maximum of 50, the way
    // from point 10 to point 20 takes 0.6 seconds.
    const int64_t from = _setting.GetLevel(_setting.BeforeIndex), to = _setting.GetLevel(_setting.CurrentIndex);
    const auto walk = Tween::Move(_hero, GetPositionOnGauge(to),
        (GetGaugeRatio(to) - GetGaugeRatio(from)) * BaseDuration, {.Way = Ease::InOutSine});
    while (walk)
        co_yield Frame();
    for (int i = _setting.BeforeIndex + 1; i <= _setting.CurrentIndex; ++i)
        _points[size_t(i)]->PlayCompleteAnimation(false);
    // The old mark must go before the new one is set, or two points would be marked as next.
    SetPointNext(_setting.BeforeIndex + 1, false);
    SetPointNext(_setting.CurrentIndex + 1, true);
}

} // namespace App
