#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "records/master/mission.hpp"
#include "wall/show/WallDefenseMissionProgressProgressItem.hpp"

namespace App
{

// The day's chores about one kind of foe: wall/MissionProgressTarget.json
class WallDefenseMissionProgressTargetItem final : public QelComponent
{
public:
    using Steps = List<Ref<const MstWdMissionSetRecord>>;

    void Initialize(int64_t wdId, MstWdEnemyTypeEnum wdEnemyTypeEnum, const Steps& steps);
    MstWdEnemyTypeEnum GetEnemyType() const { return _enemyType; }

    void Add();
    bool IsAdd() const;
    void Skip();
    bool IsComplete() const; // one of them is done

    static bool IsMissionComplete(MstWdEnemyTypeEnum wdEnemyTypeEnum); // all of them, to their last step

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _imageChara;
    Handle<Label> _textTargetName;
    Ref<const Template> _progressItem;
    Handle<SceneObject> _layoutGroup;
    SpriteManager::LoadInfo _loadInfo;
    MstWdEnemyTypeEnum _enemyType{};
    std::vector<Handle<WallDefenseMissionProgressProgressItem>> _items;
};

} // namespace App
