#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "records/master/common.hpp"

namespace App
{

// Somebody who plays one of the crew by hand, and looks at everybody before each skill.
struct Hand
{
    enum class Use
    {
        WhenBest,
        Always, // and the Second Wind as soon as there is one
        Never
    };

    int64_t StyleId = 0; // whom; nobody if there is none
    MstPlayerSkillSlotEnum Slot = MstPlayerSkillSlotEnum::None;
    Use SlotUse = Use::WhenBest;

    void WhenTurn(bool isIn) const; // the game plays the others
    void Act() const; // each frame

private:
    Ref<const MstSkillRecord> Choose(const CharacterActor& self) const;
};

} // namespace App
