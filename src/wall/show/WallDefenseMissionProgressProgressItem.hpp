#pragma once
#include "core/QelComponent.hpp"
#include "engine/Tween.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/master/wall_defense_names.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// One of the day's chores at the wall, and how far it is: wall/MissionProgressRow.json
class WallDefenseMissionProgressProgressItem final : public QelComponent
{
public:
    void Initialize(MstMissionActionTypeEnum actionTypeEnum, MstWdEnemyTypeEnum enemyTypeEnum,
        const Ref<ItemModel>& reward); // none: it brings nothing

    void Add(); // counts up to what the event's model has by now; never beyond the goal
    bool IsAdd() const { return _tweener; }
    void Skip();
    bool IsComplete() const { return _hasGained && _current >= _goal; } // by the last gain

    static MstWdBattleGradeEnum GetBattleGradeEnum(MstMissionActionTypeEnum action); // whose deed it is

private:
    void Bind(SceneFields& fields) override;
    void SetCurrent(float current);

    Handle<Label> _textTitle, _textProgress;
    Handle<QelUIGauge> _gauge, _gaugeUp; // the second one lies behind, and shows what is gained
    Handle<ItemModelIcon> _itemModelIcon;

    MstMissionActionTypeEnum _actionTypeEnum{};
    MstWdEnemyTypeEnum _enemyTypeEnum{};
    float _current = 0;
    int64_t _goal = 0;
    bool _hasGained = false;
    Handle<Tween> _tweener;
};

} // namespace App
