#pragma once
#include "dungeon/core/FieldBase.hpp"

namespace App
{

class DungeonHpObject;
class DungeonLocatorObject;
class DungeonSwitchObject;
class DungeonTreasureObject;

// Touches of switches and marks, and whatever was touched at a bad moment. Those of chests and herbs are the run's.
class FieldTouches : public virtual FieldBase
{
public:
    void OnTouchGimmickSwitch(DungeonSwitchObject* object);
    void OnTouchGimmickLocator(DungeonLocatorObject* locator);
    void SetSwitchFlag(int64_t switchFlag); // and the doors that it opens

    void ResumeTreasureTouchCancel();
    void ResumeSwitchTouchCancel();
    void ResumeStairsTouchCancel();
    void ResumeEnemyEncountCancel();

    std::vector<Handle<DungeonTreasureObject>> GetTreasureObjects() const;
    DungeonTreasureObject* GetTreasureObject(int32_t symbolNo) const;
    std::vector<Handle<DungeonHpObject>> GetHpObjects() const;
    DungeonHpObject* GetHpObject(int32_t symbolNo) const;
};

} // namespace App
