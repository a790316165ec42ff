/*
 * Writes the skill's display name into each bound label, and leaves the labels alone when there is
 * no skill.
 */
#include "battle/productions/overdrive/OverDriveSkillName.hpp"

#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(OverDriveSkillName)

void OverDriveSkillName::Initialize(const MstSkillRecord* skill)
{
    if (skill)
        for (const auto& text : _textName)
            UIUtil::SetText(text, skill->DisplayName);
}

} // namespace App
