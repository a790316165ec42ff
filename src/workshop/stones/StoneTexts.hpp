#pragma once
#include "core/App.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// What is written of a stone. A layout may leave out any of it.
struct StoneLabels
{
    Handle<Label> Name, Ability, Value, Information;
};
void ShowStoneTexts(int64_t magicStoneId, const StoneLabels& labels); // nothing is written of what there isn't

} // namespace App
