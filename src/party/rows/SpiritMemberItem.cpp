/*
 * Fills one place with a spirit and switches it between its empty look and its picture.
 * Initialize() stores the spirit and starts loading the icon, and EachFrame() shows the picture
 * once that load is over. Taps and long presses go out through the callbacks, but are dropped
 * while a picture loads.
 */
#include "party/rows/SpiritMemberItem.hpp"

#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritMemberItem)

void SpiritMemberItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullEmpty, _nullSpirit, _nullSelect, _spiritIcon, _button, _lvText));
    fields.BindOptional(NAMED(_nullEvent, _nullProtectionEffect, _rarityStar, _selectOffsetY));
}

void SpiritMemberItem::WhenCreated()
{
    const auto tell = [this](Callback<void(SpiritMemberItem*)> SpiritMemberItem::* callback)
    {
        // The member is read at the press, not here, so OnTap and OnPress may still be set after
        // WhenCreated().
        return Callback<void()>(this,
            [this, callback]
            {
                if (!IsLoading())
                    (this->*callback)(this);
            });
    };
    UIUtil::AddListener(_button, tell(&SpiritMemberItem::OnTap));
    UIUtil::AddListenerLongPress(_button, tell(&SpiritMemberItem::OnPress));
}

void SpiritMemberItem::Initialize(const Ref<SpiritData>& spirit, bool isEvent)
{
    _spirit = spirit;
    UIUtil::SetDisplay(_nullEmpty, true); // until the picture is there
    UIUtil::SetDisplay(_nullSpirit, false);
    SetSelect(false);
    SetProtectionArrow(false);
    UIUtil::SetDisplay(_nullEvent, spirit && isEvent);
    // Stands before the return for null, so that a place that becomes empty also gives up the load
    // of its former spirit.
    _loadInfo.Cancel();
    UIUtil::SetText(_lvText, spirit ? std::to_string(spirit->Lv) : "");
    if (!spirit)
        return;
    SpriteManager::SetSpiritStrip(_spiritIcon, spirit->SpiritId, _loadInfo);
    if (_rarityStar)
        _rarityStar->Initialize(spirit);
}

void SpiritMemberItem::EachFrame()
{
    const bool isShown = _spirit && !IsLoading();
    UIUtil::SetDisplay(_nullEmpty, !isShown);
    UIUtil::SetDisplay(_nullSpirit, isShown);
}

void SpiritMemberItem::SetProtectionArrow(bool isDisp) { UIUtil::SetDisplay(_nullProtectionEffect, isDisp); }

void SpiritMemberItem::SetSelect(bool isSet)
{
    // The shift is relative, so only a change of state may apply it: with an offset of 15, a
    // second SetSelect(true) would otherwise lift the place by 30. The test reads _nullSelect and
    // must come before SetDisplay() changes it.
    if (isSet != IsSelected())
        GetRect()->AnchoredPosition.Y += isSet ? _selectOffsetY : -_selectOffsetY;
    UIUtil::SetDisplay(_nullSelect, isSet);
}

void SpiritMemberItem::SetButton(bool isEnabled) { UIUtil::SetButtonInteractable(_button, isEnabled); }

} // namespace App
