#pragma once
#include "dungeon/run/RunBase.hpp"

namespace App
{

class DungeonHpObject;
class DungeonItemObject;
class DungeonTreasureObject;

// What the crew picks up: chests, herbs, things on the ground.
class RunTouches : public virtual RunBase
{
public:
    virtual void OnTouchTreasure(DungeonTreasureObject* treasure);
    bool OnTouchHpItem(DungeonHpObject* object); // whether it was taken
    virtual bool OnTouchDungeonItemObject(DungeonItemObject* object);

    static int64_t GetItemModelId(const TreasureData* treasure); // the chest that stands for it
    static std::string CreateWeaponString(const TreasureData& treasure);
    static bool IsAddInventory(const DungeonItemObject& object);

protected:
    virtual void HoldTreasure(int32_t symbolNo);
    virtual void TellItem(const TreasureData& drawn); // that was in a chest
    int64_t _appendAddEnemyLv = 0; // what cursed chests have added to every foe
    std::vector<int64_t> _appendPopEnemyList; // whom they have called, on a run that goes on

private:
    static void OpenTreasure(DungeonTreasureObject& treasure, const TreasureData& drawn);
    void TellTreasure(const DungeonTreasureObject& treasure, const TreasureData& drawn);
};

} // namespace App
