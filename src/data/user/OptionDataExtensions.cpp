/*
 * Tests and changes bits of an option mask and brings settings back into range; a null option
 * reads as off and is left alone.
 */
#include "data/user/OptionDataExtensions.hpp"

#include <algorithm>

namespace Shared
{

bool IsOn(const OptionData* option, MstOptionFlags flag)
{
    // With flag 6, a mask of 2 is not enough, as 2 & 6 gives 2.
    return option && (option->OptionFlag & int64_t(flag)) == int64_t(flag);
}

void SetFlag(OptionData* option, MstOptionFlags flag, bool isOn)
{
    if (option)
        option->OptionFlag = isOn ? option->OptionFlag | int64_t(flag) : option->OptionFlag & ~int64_t(flag);
}

void Correct(OptionData* option)
{
    if (!option)
        return;
    if (NameOf(option->GraphicSpec).empty())
        option->GraphicSpec = OptionData::Graphic::Medium;
    for (float* volume : {&option->BgmVolume, &option->AmbVolume, &option->SeVolume, &option->VoiceVolume})
        *volume = *volume >= 0 ? std::min(*volume, 1.f) : 0; // what is no number is silent
}

} // namespace Shared
