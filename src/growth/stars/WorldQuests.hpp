// The way from a coat to the memories that it opens on the coast.
#pragma once
#include "hub/event/FunctionLocks.hpp"

namespace App
{

FunctionLocks::FunctionLock GetWorldQuestLock();
void GoToWorldQuest(int64_t questId); // 0: to wherever the coast opens by itself

std::string GetRarityBreakQuestWord(bool isLast); // what the memory is called

} // namespace App
