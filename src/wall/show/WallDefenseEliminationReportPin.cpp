/*
 * Shows one pin, which has a separate look for each condition, with one of them visible at rest.
 * Initialize switches to a look at once, while Change fades from one to the other. IsIdle tells
 * the map when a pin has settled.
 */
#include "wall/show/WallDefenseEliminationReportPin.hpp"

#include "base/Format.hpp"
#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseEliminationReportPin)

void WallDefenseEliminationReportPin::Initialize(PinCondition condition)
{
    _current = condition;
    for (size_t i = 0; i < _packages.size(); ++i)
        UIUtil::SetDisplay(_packages[i].Animation, i == size_t(condition));
    UIUtil::PlaySafe(_packages[size_t(condition)].Animation, "Loop");
}

void WallDefenseEliminationReportPin::SetLevel(int64_t level)
{
    // All looks get the level, as any of them may be shown later. Level 7 becomes "07", and
    // anything below 1 leaves the label empty.
    for (const Package& package : _packages)
        UIUtil::SetText(package.Level, level < 1 ? "" : Format("{0:D2}", {level}));
}

void WallDefenseEliminationReportPin::SetEnemy(int64_t enemyId)
{
    for (const Package& package : _packages)
        if (package.Icon)
            package.Icon->Initialize(enemyId);
}

bool WallDefenseEliminationReportPin::IsIdle() const
{
    const auto& face = _packages[size_t(_current)].Icon;
    // A face that was never given an enemy is not waited for, as it has nothing to load.
    return !_isChanging && (!face || !face->IsInitialized() || face->IsIdle());
}

void WallDefenseEliminationReportPin::Change(PinCondition next)
{
    // Set before the routine starts, so that a wait right after Change already finds the pin busy.
    _isChanging = true;
    Run(PlayChange(next));
}

// Both looks are visible while the old one leaves and the new one comes in. The new condition must
// differ from the current one, or the pin would hide itself at the end.
Routine WallDefenseEliminationReportPin::PlayChange(PinCondition next)
{
    const Handle<ClipPlayer> from = _packages[size_t(_current)].Animation, to = _packages[size_t(next)].Animation;
    _current = next;
    UIUtil::SetDisplay(to, true);
    UIUtil::Restart(to, "In");
    co_yield UIUtil::WaitForPlayAnimation(from, "Out");
    UIUtil::SetDisplay(from, false);
    co_yield UIUtil::WaitForNormalizedTime(to, "In");
    _isChanging = false;
}

} // namespace App
