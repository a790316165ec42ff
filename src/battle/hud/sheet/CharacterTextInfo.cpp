/*
 * Shows and hides a balloon of text, with _isOpen deciding whether a clip has to play.
 */
#include "battle/hud/sheet/CharacterTextInfo.hpp"

#include "ui/UIUtil.hpp"

#include <utility>

namespace App
{

HOVRA_COMPONENT(CharacterTextInfo)

void CharacterTextInfo::WhenCreated() { UIUtil::AddListener(_buttonClose, {this, &CharacterTextInfo::Close}); }

void CharacterTextInfo::Open(const std::string& text)
{
    UIUtil::SetText(_text, text);
    // A new text in an open balloon replaces the old one without playing "In" again.
    if (!std::exchange(_isOpen, true))
        UIUtil::Restart(_clipPlayer, "In");
}

void CharacterTextInfo::Close()
{
    if (std::exchange(_isOpen, false))
        UIUtil::Restart(_clipPlayer, "Out");
}

} // namespace App
