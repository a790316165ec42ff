#pragma once
#include "core/App.hpp"
#include "data/rules/common/BitUtil.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "engine/Handle.hpp"
#include "engine/Transform.hpp"
#include "records/master/dungeon.hpp"

#include <map>
#include <optional>

namespace App
{

class DungeonAreaEvent;
class DungeonBlockObject;
class DungeonDoorObject;
class DungeonSwitchObject;
class DungeonTreasureObject;

// What the small map knows: where the crew has been, and whatever has an icon.
struct DungeonMiniMapInfo
{
    // The areas that the map's grid tells apart, numbered from 1. One that was walked once stays so in later runs.
    class AreaStatusInfo
    {
    public:
        struct AreaDetail
        {
            std::vector<Handle<SceneObject>> MiniMapList; // its floor on the map
            bool IsValid() const { return !MiniMapList.empty(); } // else it doesn't count
        };
        struct Count
        {
            int32_t All = 0, Walked = 0;
        };
        std::map<int32_t, AreaDetail> Details;

        AreaStatusInfo() = default;
        explicit AreaStatusInfo(List<int64_t> walkedAreaBits) : _walkedAreaBits{std::move(walkedAreaBits)} {}
        int32_t GetMaxAreaNo() const { return _walkedAreaBits.GetMaxIndex(); }
        bool IsWalked(int32_t areaNo) const { return _walkedAreaBits.IsOn(areaNo); }
        void SetWalked(int32_t areaNo); // only one that the map has
        const List<int64_t>& GetWalkedBits() const { return _walkedAreaBits.BitArray; }
        Count GetCount() const;
        FixedValueInt64 GetWalkedRate() const; // 0 to 1

    private:
        BitUtil::ArrayLong _walkedAreaBits;
    };

    struct MapIconInfo
    {
        struct IconStatus
        {
            MstDungeonMiniMapIconTypeEnum IconType{};
            bool Display = false;
            int32_t IndexNo = 0; // whether a timed door is open; which of those who wait for help
            std::string ContainerName; // of a chest's picture
            std::optional<Colour> Color;
            Vector3 Position, Angle; // in the world, degrees
            Vector3 Scale = One; // of a door: how wide and deep it is, in metres
            float ImageWidth = 0; // of an escape's line
        };
        using Icons = std::map<int32_t, IconStatus>; // by the number of what it stands for

        static constexpr int32_t PlayerFixSymbolNo = 1; // for what there is only one of
        Icons PlayerSelfs, PlayerDests, Enemys, DummyEnemys, Treasures, Doors, GimmickSwitchs, AreaEvents, EscapeLines,
            EscapeNextLines, Blocks;

        void SetPlayerOwn(const Transform& player);
        void SetPlayerDest(std::optional<Vector3> destination);
        void SetEnemy(int32_t symbolNo, MstDungeonEnemyMapIconEnum kind, Vector3 position, bool isShown);
        void SetDummyEnemy(int32_t symbolNo, Vector3 position);
        // These are shown only where the crew has been.
        void SetTreasure(const DungeonTreasureObject& treasure, bool isWalked);
        void SetRockfall(const DungeonBlockObject& block, bool isWalked);
        void SetDoor(const DungeonDoorObject& door, bool isWalked);
        void SetGimmickSwitch(const DungeonSwitchObject& object, bool isWalked);
        void SetAreaEvent(
            int32_t place, const DungeonAreaEvent& area, MstDungeonMiniMapIconTypeEnum type, bool isWalked);
        void SetEscapeLine(Vector3 position, float width);
        void SetEscapeNextLine(Vector3 position, float width);
    };

    AreaStatusInfo Area;
    MapIconInfo Icon;
};

} // namespace App
