/*
 * Shows one mission's count against its goal, as text and on two gauges. Initialize reads both
 * numbers from WallDefenseSystem and sets the gauges alike. Add reads the count again and moves
 * only the text and _gaugeUp through SetCurrent, so _gauge keeps the old value and the difference
 * between them is the gain.
 */
#include "wall/show/WallDefenseMissionProgressProgressItem.hpp"

#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/mission.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseMissionProgressProgressItem)

void WallDefenseMissionProgressProgressItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textTitle, _textProgress, _gauge, _gaugeUp, _itemModelIcon));
}

void WallDefenseMissionProgressProgressItem::Initialize(
    MstMissionActionTypeEnum actionTypeEnum, MstWdEnemyTypeEnum enemyTypeEnum, const Ref<ItemModel>& reward)
{
    _actionTypeEnum = actionTypeEnum;
    _enemyTypeEnum = enemyTypeEnum;
    UIUtil::SetText(_textTitle, GetDisplayName(GetBattleGradeEnum(actionTypeEnum)));
    _itemModelIcon->Initialize(reward, false);

    const auto [count, goal] = WallDefenseSystem::Instance()->GetMissionProgressCount(actionTypeEnum, enemyTypeEnum);
    // Needed before SetCurrent, which prints the goal and divides by it.
    _goal = goal;
    SetCurrent(float(std::min(count, goal)));
    UIUtil::SetGaugeValue(_gauge, _gaugeUp->Value());
}

void WallDefenseMissionProgressProgressItem::SetCurrent(float current)
{
    _current = current;
    // The cast drops the fraction while the tween runs: 2.7 of 5 reads "2/5", with the gauge at
    // 0.54. A goal of 0 leaves the gauge empty instead of dividing by zero.
    UIUtil::SetText(_textProgress, Format("{0}/{1}", {int64_t(current), _goal}));
    UIUtil::SetGaugeValue(_gaugeUp, _goal > 0 ? current / float(_goal) : 0);
}

void WallDefenseMissionProgressProgressItem::Add()
{
    const int64_t count = WallDefenseSystem::Instance()->GetMissionProgressCount(_actionTypeEnum, _enemyTypeEnum).first;
    const float next = float(std::min(count, _goal));
    // Both sides are capped at the goal: with 5 of 5 shown, a count of 6 gives 5 again, so there
    // is no gain, no tween, and IsComplete stays false.
    _hasGained = next > _current;
    if (_hasGained)
        _tweener = Tween::Go(_current, next, 0.4f, {this, &WallDefenseMissionProgressProgressItem::SetCurrent});
}

void WallDefenseMissionProgressProgressItem::Skip()
{
    if (_tweener)
        _tweener->Complete();
}

MstWdBattleGradeEnum WallDefenseMissionProgressProgressItem::GetBattleGradeEnum(MstMissionActionTypeEnum action)
{
    switch (action)
    {
    case MstMissionActionTypeEnum::WallDefEnemyRankAttackCount: return MstWdBattleGradeEnum::Helper;
    case MstMissionActionTypeEnum::WallDefEnemyRankSearchCount: return MstWdBattleGradeEnum::Searcher;
    case MstMissionActionTypeEnum::WallDefEnemyRankFinishCount: return MstWdBattleGradeEnum::Finisher;
    case MstMissionActionTypeEnum::WallDefEnemyRankMVPCount: return MstWdBattleGradeEnum::Mvp;
    default: return MstWdBattleGradeEnum::Invalid;
    }
}

} // namespace App
