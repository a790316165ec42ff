// The quests of the coast: in which order they are offered, and how one leads to the next.
#pragma once
#include "core/App.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"

namespace App
{

// By kind, those that can be played first. Below 0: `a` stands before `b`.
struct QuestCompare
{
    static int GetQuestTypeOrder(const MstQuestRecord* quest);
    static int Compare(const Ref<const MstQuestRecord>& a, const Ref<const MstQuestRecord>& b);
    static void Sort(List<Ref<const MstQuestRecord>>& quests);
};

// The quest of the coast that clearing another one opens.
NextOpenQuests GetNextOpenQuestClearTable();

bool HasBattle(const MstQuestRecord* quest); // also one in a dungeon: somebody has to be chosen who goes

} // namespace App
