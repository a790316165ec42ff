#pragma once
#include "hub/camp/CampSetting.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/drama/StoryProgress.hpp"

namespace App
{

void JoinDungeon(); // answers what figures and the hub ask of a dungeon, from start-up on

// What a run asks of the modes that come after it; start-up fills these in. The run goes on at once without them.
struct DungeonHooks
{
    struct BondResultStartData
    {
        int64_t WorldLayerId = 0;
        MstQuestDifficultyEnum Difficulty{};
        StoryProgress::UnlockDramaResult UnlockDramaResult;
        Ref<DramaResult> Result;
        int64_t BeforeCharaLvMax = 0, AfterCharaLvMax = 0;
    };

    // record book: who has come closer in a story; its scene stays until it is unloaded
    static inline Callback<Routine(BondResultStartData startData)> NoticeBondResult;
    static inline Callback<Routine(std::string activeSceneName)> UnloadBondResult;
    // record book: the words that a first visit has brought
    static inline Callback<Routine(int64_t worldLayerId)> ShowKeywordList;
    // record book: over the field, until the player closes it. Without it the menu's button does nothing.
    static inline Callback<Routine(int64_t worldLayerId)> ShowVarnel;
    // camp: ends when the crew has left it and its scene is gone
    static inline Callback<Routine(Ref<CampSetting> setting, std::string activeSceneName)> PlayCamp;
};

} // namespace App
