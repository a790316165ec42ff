/*
 * Shows one enemy kind with its name, its face and a row for each mission action found among the
 * given steps. After Initialize has made the rows, the other instance methods pass their calls on
 * to them; one moving row makes IsAdd true, and one row that has just reached its goal makes
 * IsComplete true. IsMissionComplete is static and asks WallDefenseSystem itself, so it needs no
 * rows.
 */
#include "wall/show/WallDefenseMissionProgressTargetItem.hpp"

#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/queries/mission/MstMissionSetRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "records/Lookups.hpp"
#include "records/master/enemy.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseMissionProgressTargetItem)

namespace
{

using enum MstMissionActionTypeEnum;
// The rows appear in this order, and IsMissionComplete demands these same four actions.
constexpr std::array MissionActionTypeEnums = {
    WallDefEnemyRankAttackCount, WallDefEnemyRankSearchCount, WallDefEnemyRankFinishCount, WallDefEnemyRankMVPCount};

} // namespace

void WallDefenseMissionProgressTargetItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_imageChara, _textTargetName, _progressItem, _layoutGroup));
}

void WallDefenseMissionProgressTargetItem::Initialize(
    int64_t wdId, MstWdEnemyTypeEnum wdEnemyTypeEnum, const Steps& steps)
{
    const auto& master = Master();
    _enemyType = wdEnemyTypeEnum;
    UIUtil::SetText(_textTargetName, GetDisplayName(wdEnemyTypeEnum));
    const auto enemy = GetEnemyRecord(GetRecord(master.Get<MstWdEnemyRecord>(), wdId, wdEnemyTypeEnum), master);
    SpriteManager::SetEnemyKneeUp(_imageChara, GetEnemySpriteType(wdEnemyTypeEnum), FieldOf(enemy, &MstEnemyRecord::Id),
        SpriteManager::CharaKneeUpPart::Face, _loadInfo);

    for (const MstMissionActionTypeEnum action : MissionActionTypeEnums)
    {
        // Takes the first step whose mission has this action and ignores later ones. The step only
        // decides that there is a row and what reward it shows; count and goal come from
        // WallDefenseSystem by action and kind.
        const auto step = std::ranges::find_if(steps, [&](const auto& row)
            { return FieldOf(GetMissionId(row, master), &MstWdMissionRecord::ActionType) == action; });
        if (step == steps.end())
            continue;
        const auto rewards = GetRewardRecords(*step, master);
        _items.push_back(Instantiate<WallDefenseMissionProgressProgressItem>(_progressItem, _layoutGroup));
        // Only the first reward is shown; a step without rewards passes null.
        _items.back()->Initialize(
            action, wdEnemyTypeEnum, rewards.empty() ? nullptr : CreateItemModel(rewards.front()));
    }
}

void WallDefenseMissionProgressTargetItem::Add()
{
    for (const auto& item : _items)
        item->Add();
}

bool WallDefenseMissionProgressTargetItem::IsAdd() const
{
    return std::ranges::any_of(_items, [](const auto& item) { return item->IsAdd(); });
}

void WallDefenseMissionProgressTargetItem::Skip()
{
    for (const auto& item : _items)
        item->Skip();
}

bool WallDefenseMissionProgressTargetItem::IsComplete() const
{
    return std::ranges::any_of(_items, [](const auto& item) { return item->IsComplete(); });
}

bool WallDefenseMissionProgressTargetItem::IsMissionComplete(MstWdEnemyTypeEnum wdEnemyTypeEnum)
{
    // Counts of 3/3, 5/5, 1/1 and 0/1 give false, since one open action is enough. Unlike
    // IsComplete this looks at the totals, whether or not anything was gained just now.
    return std::ranges::all_of(MissionActionTypeEnums,
        [wdEnemyTypeEnum](const auto action)
        {
            const auto [count, goal] = WallDefenseSystem::Instance()->GetMissionProgressCount(action, wdEnemyTypeEnum);
            return count >= goal;
        });
}

} // namespace App
