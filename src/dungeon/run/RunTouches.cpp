#include "dungeon/run/RunTouches.hpp"

namespace App
{

void RunTouches::OnTouchTreasure(DungeonTreasureObject*) {} // to come
bool RunTouches::OnTouchHpItem(DungeonHpObject*) { return {}; } // to come
bool RunTouches::OnTouchDungeonItemObject(DungeonItemObject*) { return {}; } // to come
int64_t RunTouches::GetItemModelId(const TreasureData*) { return {}; } // to come
std::string RunTouches::CreateWeaponString(const TreasureData&) { return {}; } // to come
bool RunTouches::IsAddInventory(const DungeonItemObject&) { return {}; } // to come

} // namespace App
