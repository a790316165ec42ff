/*
 * Passes a skill on to its picture and chooses the ground by trigger type.
 */
#include "kit/icons/SkillIcon.hpp"

#include "records/master/skill.hpp"

namespace App
{

HOVRA_COMPONENT(SkillIcon)

void SkillIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_iconImage));
    fields.BindOptional(NAMED(_baseImage, _baseSprites));
}

void SkillIcon::Initialize(const ClientSkillRecord& skill)
{
    if (!skill.SkillRecord)
        return;
    // The comparison is the index: OverDrive gives 1, the others 0.
    if (_baseImage)
        _baseImage->Picture = _baseSprites[skill.SkillRecord->TriggerType == MstSkillTriggerTypeEnum::OverDrive];
    _iconImage->Initialize(skill);
}

} // namespace App
