#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "records/master/common.hpp"

namespace App
{

// Somebody who plays the crew by hand, and looks at everybody before each skill.
struct Hand
{
    enum class Use
    {
        WhenBest,
        Always, // and the Second Wind as soon as there is one
        Never
    };

    int64_t StyleId = 0; // whose skill is played in another way; nobody's if there is none
    MstPlayerSkillSlotEnum Slot = MstPlayerSkillSlotEnum::None;
    Use SlotUse = Use::WhenBest;

    void Act() const; // each frame
};

} // namespace App
