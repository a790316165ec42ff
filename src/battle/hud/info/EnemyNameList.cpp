/*
 * Lists enemies as they appear, one line for a kind and level, with a count. The news fills a
 * queue, from which EachFrame shows one arrival a frame, and each arrival restarts the three
 * seconds after which the lines leave. A pause stops both the queue and the time.
 */
#include "battle/hud/info/EnemyNameList.hpp"

#include "battle/figures/EnemyActor.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EnemyNameList)
HOVRA_COMPONENT(EnemyNameListItem)

void EnemyNameList::WhenCreated()
{
    BattleNews::OnEnemyName.Add({this, &EnemyNameList::AddData});
    BattleNews::OnEnemyNamesPaused.Add({this, &EnemyNameList::SetPause});
}

void EnemyNameList::AddData(EnemyActor* enemy)
{
    // Data and name are stored by value, so Show doesn't need the actor, however long a pause
    // delays it.
    _queue.push_back({enemy->EnemyStatus()->EnemyData(), enemy->Status->GetName()});
}

void EnemyNameList::EachFrame()
{
    if (_isPause)
        return;
    if (!_queue.empty())
    {
        Show(_queue.front());
        _queue.pop_front();
        _counter = Duration;
    }
    if (_items.empty() || (_counter -= Clock::DeltaTime()) >= 0)
        return;
    // The list is emptied before the lines leave, so an enemy of the same kind arriving now gets a
    // new line instead of raising the count on a departing one.
    for (const auto& item : std::exchange(_items, {}))
        item->Out();
    // Let go as the lines begin to leave, without waiting for their clips.
    _hold.reset();
}

void EnemyNameList::Show(const Arrival& arrival)
{
    const auto same = std::ranges::find_if(_items, [&](const auto& item) { return item->IsSame(arrival.Data); });
    if (same != _items.end())
        return (*same)->Add();
    _items.push_back(Instantiate<EnemyNameListItem>(_prefabItem, _layoutGroup));
    _items.back()->Initialize(arrival.Data, arrival.Name);
    if (!_hold)
        _hold.emplace(BattleNews::Show::EnemyNames);
}

void EnemyNameListItem::Initialize(const EnemySetData::EnemyData& data, const std::string& name)
{
    _data = data;
    UIUtil::SetText(_textLevel, "Lv." + std::to_string(data.Lv));
    UIUtil::SetText(_textName, name);
    Add();
    UIUtil::Restart(_clipPlayer, "Default");
    UIUtil::PlaySafeQueued(_clipPlayer, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

// The count starts at 0 and Initialize adds the first, so a new line reads ×1.
void EnemyNameListItem::Add() { UIUtil::SetText(_textNum, "×" + std::to_string(++_count)); }

bool EnemyNameListItem::IsSame(const EnemySetData::EnemyData& data) const
{
    return _data.GetEnemyId() == data.GetEnemyId() && _data.Lv == data.Lv;
}

void EnemyNameListItem::Out() { _life.Start(Leave()); }

Routine EnemyNameListItem::Leave()
{
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Out");
    GetSceneObject()->Destroy();
}

} // namespace App
