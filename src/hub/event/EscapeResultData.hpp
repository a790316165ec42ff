#pragma once
#include "core/App.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/escape.hpp"
#include "records/user/profile.hpp"

namespace App
{

struct EscapeResultData;

struct EscapeElementResultDungeonData
{
    int64_t DungeonId = 0;
    Ref<EscapeResultData> EscapeResult;
};

struct EscapeElementResultData
{
    Ref<EscapeElementResultDungeonData> Dungeon;

    void CreateDungeonData(int64_t dungeonId, Ref<EscapeResultData> escapeResult);
    int64_t GetAddGoldNum() const;
    int64_t GetTotalRealAddBondPoint() const;
    List<Ref<ItemModel>> GetItemModels() const;
};

// What came of an escape.
struct EscapeResultData
{
    Ref<Shared::DungeonResultData> DungeonResultData;
    int64_t EventId = 0;
    int64_t DungeonId = 0;
    float ClearTime = 0; // seconds
    List<EscapeElementResultData> ElementResults = List<EscapeElementResultData>::Empty();
    Ref<Shared::ActivityData> ActivityData; // what a friend has done there
    bool GameOver = false;

    int64_t GetAddGoldNum() const;
    int64_t GetTotalRealAddBondPoint() const;
    List<Ref<ItemModel>> GetItemModels() const;
    const EscapeElementResultDungeonData* GetElementResultDungeonData() const; // the first; none without one
};

// For the screens, which tell what has changed.
struct EscapeResultStartData
{
    Ref<EscapeResultData> Result = MakeRef<EscapeResultData>();
    Ref<EscapeInfo> PreEscapeInfo; // as the player had them before; none the first time
    Ref<EscapeData> PreEscapeData;
    int64_t PreEventItemNum = 0; // crystals
};

} // namespace App
