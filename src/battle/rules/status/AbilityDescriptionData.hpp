#pragma once
#include "data/queries/ability/AbilityElementData.hpp"

#include <string>
#include <vector>

namespace App
{

// Abilities as they are listed for somebody: under a name, with where they come from.
struct AbilityDescriptionData
{
    std::string Name;
    std::string Type; // "Spirit"; empty for what the battle has given
    std::vector<Ref<AbilityElementData>> AbilityElementDatas;
    int64_t Turn = 0; // left; 0 for good
};

// An element that somebody has for some turns only.
struct AdditionalAbilityElementData
{
    Ref<App::AbilityElementData> AbilityElementData;
    int64_t Turn = 0; // left; below 0 for ever
};

} // namespace App
