/*
 * Fills one icon from plain values: an empty sprite hides the image, and a rank of 0 shows neither
 * _nullUp nor _nullDown.
 */
#include "battle/hud/StatusEffectIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StatusEffectIcon)

void StatusEffectIcon::Initialize(const std::string& sprite, int64_t turn, int32_t rank)
{
    _image->Picture = sprite;
    _image->SetEnabled(!sprite.empty());
    UIUtil::SetText(_textTurn, std::to_string(turn));
    UIUtil::SetDisplay(_nullUp, rank > 0);
    UIUtil::SetDisplay(_nullDown, rank < 0);
}

} // namespace App
