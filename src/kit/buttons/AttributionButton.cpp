/*
 * Sets up a button for one attribution and hands its taps to the parent, which decides about the
 * mark; the mark's visibility is the state that IsCheckMark reads back.
 */
#include "kit/buttons/AttributionButton.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AttributionButton)

void AttributionButton::Initialize(const Handle<SceneObject>& parent, MstAttributionEnum attribution, bool isCheck)
{
    _parent = parent;
    _attributionEnum = attribution;
    _attributionIcon->Initialize(attribution, StatusType::None, false, true);
    SetCheckMark(isCheck);
    UIUtil::AddListener(_button, {this, &AttributionButton::OnTap});
}

void AttributionButton::OnTap()
{
    // Without a parent a tap has no effect.
    if (_parent)
        _parent->Send(&IEventSystemAttributionButton::OnTapAttributionButton, this);
}

void AttributionButton::SetCheckMark(bool onOff) { UIUtil::SetDisplay(_checkMark, onOff); }

} // namespace App
