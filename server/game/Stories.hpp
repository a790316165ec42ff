#pragma once
#include "records/protocol/quest.hpp"
#include "records/user/rules.hpp"
#include "server/game/GameServer.hpp"

#include <set>

namespace Server
{

// Clients tell all flags and words that they hold. Known ones are added, and none is ever taken away.
void AddDramaFlags(Command& command, const List<Ref<DramaFlagData>>& flags);
void AddKeywords(Command& command, const List<Ref<KeywordData>>& keywords);

// What can be read from now on. Called after all that brings Knots, since clients count those first, too.
List<int64_t> OpenStories(Command& command, int64_t worldLayerId, MstQuestDifficultyEnum difficulty,
    const List<Ref<CalcDramaUnlock::DramaEventSet>>& events = {});

// Nobody gets back to the first town, and its story asked for more once: whoever left without opens it now.
void OpenStoryLeftBehind(Command& command);

struct StoryGains
{
    CalcBond::Result Bonds;
    List<Ref<ItemModel>> Rewards = List<Ref<ItemModel>>::Empty();
    List<int64_t> OpenedSceneIds = List<int64_t>::Empty();
};
// What was read on the way. Each story ties its knots the first time, those of `again` every time. `worldLayerId` and
// `difficulty` say whose places count for what opens next; 0 for a story outside of quests.
StoryGains ReadStories(Command& command, const DramaResultUnit* stories, const std::set<int64_t>& again,
    int64_t worldLayerId = 0, MstQuestDifficultyEnum difficulty = {});
void KeepAsRead(Command& command, int64_t sceneId); // told without a report: the book has it from then on

} // namespace Server
