/*
 * Binds the parts that the camp icons share and turns a button tap into OnClick with the icon's
 * FieldPos, read at the tap, so it may be set after creation.
 */
#include "camp/icons/CampIconBase.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void CampIconBase::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _button, _anim, _group, _follower)); }

void CampIconBase::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnClick(FieldPos); }});
}

void CampIconBase::SetDisplay(bool onOff) { UIUtil::SetDisplay(_root, onOff); }

} // namespace App
