#pragma once
#include "records/master/player_names.hpp"
#include "records/user/profile.hpp"

namespace Shared
{

bool IsOn(const OptionData* option, MstOptionFlags flag); // every bit of it
void SetFlag(OptionData* option, MstOptionFlags flag, bool isOn);
void Correct(OptionData* option); // a level that doesn't exist, volumes out of their range

} // namespace Shared
