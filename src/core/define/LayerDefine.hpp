#pragma once

namespace App::LayerDefine
{

constexpr int Default = 0, UI = 5, Entity = 8, DungeonMiniMapParts = 9, CutScene = 10;
constexpr int DefaultMask = 1 << Default, EntityMask = 1 << Entity; // physics casts look for entities

} // namespace App::LayerDefine
