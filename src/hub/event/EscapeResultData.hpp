#pragma once
#include "core/App.hpp"
#include "records/user/dungeon_run.hpp"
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
};

} // namespace App
