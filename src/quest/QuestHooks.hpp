#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

namespace App
{

// What a quest shows between its parts and other folders bring; start-up fills these in.
struct QuestHooks
{
    // record book: the words that a story has given, until the player has seen them
    static inline Callback<Routine(int64_t worldLayerId, int64_t dramaChapterId, List<int64_t> keywordIds)>
        ShowNewKeywords;
};

} // namespace App
