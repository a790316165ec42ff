/*
 * Keeps a member's spirit skill beside the style's skill, switches the on and off looks, and gives
 * both names on request.
 */
#include "party/rows/CharaListSpiritSkillIcon.hpp"

#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharaListSpiritSkillIcon)

void CharaListSpiritSkillIcon::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
}

void CharaListSpiritSkillIcon::Initialize(
    const ClientSkillRecord& spirit, const std::optional<ClientSkillRecord>& style, bool disable, bool inactive)
{
    _spirit = spirit;
    _style = style;
    UIUtil::SetDisplay(_nullOn, !disable);
    UIUtil::SetDisplay(_nullOff, disable);
    // Separate from disable: a skill that is switched off can still be tapped, while inactive
    // locks the button in either look.
    UIUtil::SetButtonInteractable(_button, !inactive);
}

std::pair<std::string, std::string> CharaListSpiritSkillIcon::GetSkillName() const
{
    const auto nameOf = [](const std::optional<ClientSkillRecord>& skill) -> std::string
    { return skill && skill->SkillRecord ? skill->SkillRecord->DisplayName : Text(); };
    return {nameOf(_spirit), nameOf(_style)};
}

} // namespace App
