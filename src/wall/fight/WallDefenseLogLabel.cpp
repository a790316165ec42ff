/*
 * Shows a title and a name, or hides the whole label. Whether onTap is set decides colour,
 * underline and button together, so a name never looks tappable when it is not.
 */
#include "wall/fight/WallDefenseLogLabel.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseLogLabel)

void WallDefenseLogLabel::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textTitle, _textName, _underline, _button, _plain, _link));
}

void WallDefenseLogLabel::Show(const std::string& title, const std::string& name, const Callback<void()>& onTap)
{
    // Undoes an earlier Hide, so a label can be used again.
    UIUtil::SetDisplay(this, true);
    UIUtil::SetText(_textTitle, title);
    UIUtil::SetText(_textName, name);
    UIUtil::SetColor(_textName, onTap ? _link : _plain);
    UIUtil::SetDisplay(_underline, bool(onTap));
    UIUtil::SetButtonInteractable(_button, bool(onTap));
    UIUtil::AddListener(_button, onTap);
}

void WallDefenseLogLabel::Hide() { UIUtil::SetDisplay(this, false); }

} // namespace App
