/*
 * Queues gains of battle points and shows them as short flying texts, spaced out in time. A
 * listener on BattleNews fills the queue; EachFrame takes one entry at a time, rents a text from
 * the pool and hands it the data. The text plays its animation in a coroutine and then reports
 * through OnFinish, which puts it back into the pool.
 */
#include "battle/hud/controls/BpFlyText.hpp"

#include "base/Format.hpp"
#include "battle/BattleNews.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BpFlyText)
HOVRA_COMPONENT(BpFlyTexts)

void BpFlyText::Bind(SceneFields& fields) { fields.Bind(NAMED(_clipPlayer, _nullNormal, _nullSp, _textBps, _format)); }

void BpFlyText::SetDataSet(const DataSet& dataSet)
{
    const bool isNormal = dataSet.BpState == EntityStatus::BpState::Normal;
    UIUtil::SetDisplay(_nullNormal, isNormal);
    UIUtil::SetDisplay(_nullSp, !isNormal);
    for (const auto& label : _textBps)
        UIUtil::SetText(label, Format(_format, {dataSet.Value}));
    _life.Start(InOut());
}

Routine BpFlyText::InOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Default");
    OnFinish(this);
}

void BpFlyTexts::WhenCreated()
{
    _pool.Initialize(_bpFlyText, GetSceneObject(), BpFlyTextMaxNum);
    BattleNews::OnBattlePoints.Add({this,
        [this](EntityStatus*, int32_t value, EntityStatus::BpState state) { _queue.push_back({value, state}); }});
}

void BpFlyTexts::EachFrame()
{
    if (_queue.empty())
        return;
    // Time adds up only while something is queued, so two gains queued in the same frame show
    // after just over 0.5 and 1 second.
    _interval += Clock::DeltaTime();
    if (_interval <= BpFlyTextInterval)
        return;
    const auto text = _pool.Rent(true);
    // Without a free text, the entry and the elapsed interval stay as they are, so the next frame
    // tries again.
    if (!text)
        return;
    text->OnFinish = {this, [this](BpFlyText* finished) { _pool.Return(finished); }};
    text->SetDataSet(_queue.front());
    _queue.pop_front();
    _interval = 0;
}

} // namespace App
