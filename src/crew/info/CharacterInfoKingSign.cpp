/*
 * Shows a king sign at one level and plays its animation a set number of times after a delay;
 * EachFrame drives the coroutine that Initialize starts.
 */
#include "crew/info/CharacterInfoKingSign.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharacterInfoKingSign)

void CharacterInfoKingSign::Initialize(const Ref<const Picture>& styleSprite, int level)
{
    for (const auto& image : _styleImage)
        image->SetPicture(styleSprite);
    // Levels count from 1, entries from 0: level 2 shows index 1, and level 0 counts as 1.
    for (size_t i = 0; i < _nullLevel.size(); ++i)
        UIUtil::SetDisplay(_nullLevel[i], int(i) == std::max(level, 1) - 1);
    _playing.Start(Play());
}

Routine CharacterInfoKingSign::Play()
{
    co_yield Seconds{_animationStartTime};
    for (int i = 0; i < _animationCount; ++i)
    {
        co_yield UIUtil::WaitForPlayAnimation(_kingAnimation, "InOut");
        UIUtil::Restart(_kingAnimation, "Default");
    }
}

} // namespace App
