/*
 * Shows how one notification moves the daily mission counts of the enemy kinds. Initialize builds
 * a row for each kind that has mission steps, and the rows read their counts at that moment. Play
 * scrolls to the notified kind, and Add hands the notification to WallDefenseSystem and lets that
 * row count up to the new values. The rows must therefore exist before Add runs, or there would be
 * no older count to rise from.
 */
#include "wall/show/WallDefenseMissionProgress.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/wall_defense.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseMissionProgress)

void WallDefenseMissionProgress::Bind(SceneFields& fields)
{
    WallDefenseCutin::Bind(fields);
    fields.Bind(NAMED(_button, _targetItem, _layoutGroup, _scrollRect, _clearCutIn));
}

void WallDefenseMissionProgress::WhenCreated()
{
    WallDefenseCutin::WhenCreated();
    UIUtil::SetDisplay(_clearCutIn, false);
    UIUtil::AddListener(_button, {this, [this] { _isClosed = true; }});
}

void WallDefenseMissionProgress::Initialize(int64_t wdId, const NotificationParam& notificationParam)
{
    _notificationParam = notificationParam;
    for (const auto kind : {MstWdEnemyTypeEnum::Weak, MstWdEnemyTypeEnum::Strong})
    {
        const auto steps = GetDailyMissionSetRecordByEnemyType(Master(), wdId, kind);
        if (steps.empty())
            continue;
        // The size before the push is the index the new row is about to get.
        if (kind == notificationParam.EnemyType)
            _notified = _items.size();
        _items.push_back(Instantiate<WallDefenseMissionProgressTargetItem>(_targetItem, _layoutGroup));
        _items.back()->Initialize(wdId, kind, steps);
    }
    Start();
}

Routine WallDefenseMissionProgress::Play()
{
    UIUtil::SetDisplay(_simpleAnimation, true);
    _skipScreen->Show();
    co_yield _skipScreen->WaitForClip(_simpleAnimation, "In");
    // Spreads the rows evenly from 1 for the first to 0 for the last: of two rows, index 1 gives 1
    // - 1/1 = 0. A single row would divide by zero, so it takes 1.
    const float top = _items.size() > 1 ? 1 - float(_notified) / float(_items.size() - 1) : 1;
    Tween::Go(_scrollRect->NormalizedPosition().Y, top, 0.2f,
        {_scrollRect, [scroll = _scrollRect](float y) { scroll->SetNormalizedPosition({0, y}); }});
    co_yield Seconds{1};
    co_yield Add();
    // Looks at the gain just shown, so a mission that was already full does not bring the clip
    // again.
    if (std::ranges::any_of(_items, [](const auto& item) { return item->IsComplete(); }))
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_WallDefense_Progress_Clear_01);
        UIUtil::SetDisplay(_clearCutIn, true);
        _skipScreen->Show();
        co_yield _skipScreen->WaitForClip(_clearCutIn, "Default");
        UIUtil::SetDisplay(_clearCutIn, false);
    }
    _skipScreen->Hide();
    // A tap during the count-up has already set this; without the reset the screen would close at
    // once.
    _isClosed = false;
    while (!_isClosed)
        co_yield Frame();
    co_yield GoOut();
}

Routine WallDefenseMissionProgress::Add()
{
    // Must come before the rows' Add, which reads the counts back from the same system.
    WallDefenseSystem::Instance()->AddMissionProgressData(_notificationParam);
    const auto sound = AudioManager::PlaySe(SeMap::BundleCue::Se_Point_CountUp);
    for (const auto& item : _items)
        if (item->GetEnemyType() == _notificationParam.EnemyType)
            item->Add();
    // With no row of that kind, or no gain, this ends before a single frame is spent.
    while (std::ranges::any_of(_items, [](const auto& item) { return item->IsAdd(); }))
    {
        if (_skipScreen->IsSkipped())
            for (const auto& item : _items)
                item->Skip();
        co_yield Frame();
    }
    if (sound)
        sound->Stop();
}

} // namespace App
