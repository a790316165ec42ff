/*
 * Shows a quest's stars row by row. PlayStart fills the rows, lets the panel's own clip finish,
 * then starts the rows 0.3 seconds apart and ends once they all report finished. A row won just
 * now plays its lighting clip and calls the shared callback; the other rows finish at once.
 */
#include "results/QuestResultMission.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QuestResultMission)
HOVRA_COMPONENT(QuestResultMissionItem)

void QuestResultMission::Bind(SceneFields& fields) { fields.Bind(NAMED(_simpleAnim, _items)); }

void QuestResultMissionItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_simpleAnim, _itemOnText));
    fields.BindOptional(NAMED(_itemOffText, _looseText));
}

void QuestResultMissionItem::Setup(const MissionItemData& data)
{
    _itemData = data;
    UIUtil::SetText(_itemOnText, data.ItemName);
    UIUtil::SetText(_itemOffText, data.ItemName);
    UIUtil::SetDisplay(_looseText, data.IsLoose);
    // The normal name is hidden only if the row is loose and the layout has a loose label to show
    // instead.
    UIUtil::SetDisplay(_itemOnText, !data.IsLoose || !_looseText);
    // A star won just now starts unlit here, so that Light can play the change.
    UIUtil::Restart(_simpleAnim, data.OnOff && !data.Changed ? "OnLoop" : "Default");
}

void QuestResultMissionItem::StartIn(const Callback<void()>& onAnimFinish) { Run(Light(onAnimFinish)); }

Routine QuestResultMissionItem::Light(Callback<void()> onAnimFinish)
{
    if (_itemData.OnOff && _itemData.Changed)
    {
        UIUtil::StopSafe(_simpleAnim);
        co_yield Seconds{0.4f};
        AudioManager::PlaySe(SeMap::BundleCue::Se_Mission_Clear);
        UIUtil::Restart(_simpleAnim, "OffToOn");
        co_yield Seconds{0.2f};
        // Told 0.2 seconds into the clip, not at its end.
        onAnimFinish();
        co_yield UIUtil::WaitForNormalizedTime(_simpleAnim, "OffToOn");
    }
    _isFinished = true;
}

void QuestResultMission::PlayStart(MissionData missionData, Callback<void()> onAnimFinish)
{
    // A row without data keeps its defaults, counts as not won and finishes at once, so Play still
    // ends.
    for (size_t i = 0; i < _items.size() && i < missionData.size(); ++i)
        _items[i]->Setup(missionData[i]);
    Run(Play(std::move(onAnimFinish)));
}

Routine QuestResultMission::Play(Callback<void()> onAnimFinish)
{
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnim, "Default");
    for (const auto& item : _items)
    {
        item->StartIn(onAnimFinish);
        co_yield Seconds{0.3f};
    }
    while (!std::ranges::all_of(_items, [](const auto& item) { return item->IsFinished(); }))
        co_yield Frame{};
    _isFinished = true;
}

} // namespace App
