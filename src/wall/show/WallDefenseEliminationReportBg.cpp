/*
 * Shows the points as pins on a map and moves them on when new ones are reached. Initialize draws
 * the earlier state, and AdvancePinStatus plays the change to the current one. Each pin runs its
 * own animation, so this class starts them together and then waits until all are idle.
 */
#include "wall/show/WallDefenseEliminationReportBg.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/enemy.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseEliminationReportBg)

using enum SeMap::BundleCue;
using enum WallDefenseEliminationReportPin::PinCondition;

// The points take the last pins. With ten pins and four points, point 0 is pin 6 and point 3 is
// pin 9. There must be at least as many pins as points.
WallDefenseEliminationReportPin* WallDefenseEliminationReportBg::GetPin(int point, const Setting& setting) const
{
    return _pins.at(_pins.size() - setting.PointParams.size() + size_t(point));
}

void WallDefenseEliminationReportBg::Initialize(const Setting& setting)
{
    _startPin->Initialize(Clear);
    // Pins in front of the first point belong to no point and stay like this.
    for (const auto& pin : _pins)
    {
        pin->Initialize(Unknown);
        pin->SetLevel(0);
    }
    for (int i = 0; setting.IsPoint(i); ++i)
    {
        const auto pin = GetPin(i, setting);
        // With BeforeIndex 1, points 0 and 1 are clear, 2 is next and the others are unknown.
        pin->Initialize(i <= setting.BeforeIndex ? Clear : i == setting.BeforeIndex + 1 ? Next : Unknown);
        pin->SetLevel(setting.PointParams[size_t(i)].Level);
    }
    ShowFaces(setting);
}

void WallDefenseEliminationReportBg::ShowFaces(const Setting& setting)
{
    if (setting.BeforeLevel >= setting.MaxLevel)
        return;
    const int last = int(setting.PointParams.size()) - 1;
    // Faces are set in advance for all pins that may turn during the news, and for the last one.
    // With BeforeIndex 0, CurrentIndex 1 and five points, these are 0, 1, 2 and 4.
    for (int i = std::max(setting.BeforeIndex, 0); i <= last; ++i)
        if (i <= setting.CurrentIndex + 1 || i == last)
            GetPin(i, setting)
                ->SetEnemy(
                    FieldOf(GetEnemyRecord(setting.PointParams[size_t(i)].EnemyRecord, Master()), &MstEnemyRecord::Id));
}

// The setting is taken by value, as the routine goes on across frames and must not depend on the
// caller's copy.
Routine WallDefenseEliminationReportBg::AdvancePinStatus(Setting setting)
{
    for (int i = setting.BeforeIndex + 1; i <= setting.CurrentIndex; ++i)
        GetPin(i, setting)->Change(Clear);
    const int next = setting.CurrentIndex + 1;
    AudioManager::PlaySe(setting.IsPoint(next) ? Se_WallDefense_Progress_Defeat_01 : Se_WallDefense_Progress_Defeat_02);
    co_yield WaitForPins();
    co_yield Seconds{0.9f};
    if (!setting.IsPoint(next))
        co_return;

    GetPin(next, setting)->Change(Next);
    // The next point has none after it, so it is the final one.
    _isNeedShowTutorial = !setting.IsPoint(next + 1);
    AudioManager::PlaySe(
        _isNeedShowTutorial ? Se_WallDefense_Progress_Defeat_Next_02 : Se_WallDefense_Progress_Defeat_Next_01);
    co_yield WaitForPins();
}

Routine WallDefenseEliminationReportBg::WaitForPins()
{
    while (!std::ranges::all_of(_pins, [](const auto& pin) { return pin->IsIdle(); }))
        co_yield Frame();
}

} // namespace App
