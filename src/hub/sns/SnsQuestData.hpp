#pragma once
#include <string>

namespace App
{

// What players who share a battle or a party say it was for.
struct SnsQuestData
{
    std::string QuestName, TitleName;
};

} // namespace App
