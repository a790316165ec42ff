/*
 * One row of the panel: a material, the player's stock of it and the number chosen, kept between 0
 * and that stock. Taps and held buttons both go through Change, which calls OnChangeValue when the
 * number really moved. The owner answers with UpdateDisp, which redraws the row and can also end a
 * hold. IsIdleParent and OnChangeValue must be set before the buttons are used.
 */
#include "spirits/SpiritMaterialSelector.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "engine/Clock.hpp"
#include "hub/HubBase.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritMaterialSelector)

using StringExtensions::WithComma;

void SpiritMaterialSelector::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_iconImage, _nameText, _worthText, _useNumText, _maxNumText, _remainNumText, _minusButton, _plusButton));
}

void SpiritMaterialSelector::WhenCreated()
{
    for (const auto& [button, step] : {std::pair(_plusButton, 1), {_minusButton, -1}})
    {
        UIUtil::AddListener(button, {this, [this, step] { Change(step); }});
        UIUtil::AddListenerHold(button, {this, [this, button] { OnLongPress(button); }});
    }
}

void SpiritMaterialSelector::Initialize(const Material& material)
{
    _material = material;
    // Read once here, so the row must be initialized again after the stock has changed.
    _currentNum = GetPossession(&Hub()->User(), material.Type, material.Id);
    _useNum = 0;
    const ItemModel item{.ItemType = material.Type, .ItemId = material.Id};
    ShowPicture(_iconImage, GetPicturePath(&item));
    UIUtil::SetText(_nameText, Text(GetItemName(&item, Master())));
    UIUtil::SetText(_worthText, "+" + WithComma(material.Worth));
    UpdateDisp(false);
}

// Neither redraws nor reports, which lets the owner set several rows and then refresh once.
void SpiritMaterialSelector::SetUseNum(int64_t count) { _useNum = std::clamp<int64_t>(count, 0, _currentNum); }

int64_t SpiritMaterialSelector::GetGold() const
{
    return GetFeedingGold({.ItemType = _material.Type, .ItemId = _material.Id, .ItemCount = _useNum});
}

void SpiritMaterialSelector::UpdateDisp(bool isMax)
{
    // A row counts as full when the spirit is, or when its own stock is used up: 5 chosen of 5
    // shows the maximum label and turns the plus button off.
    isMax |= !Selectable();
    UIUtil::SetText(_remainNumText, WithComma(_currentNum - _useNum));
    UIUtil::SetDisplay(_useNumText, _useNum > 0 && !isMax);
    UIUtil::SetDisplay(_maxNumText, _useNum > 0 && isMax);
    UIUtil::SetText(isMax ? _maxNumText : _useNumText, WithComma(_useNum));
    UIUtil::SetButtonInteractable(_plusButton, !isMax);
    UIUtil::SetButtonInteractable(_minusButton, _useNum > 0);
    // Ends a held plus at the limit; a held minus may go on.
    if (isMax && _pressed == _plusButton)
        _pressed = nullptr;
}

void SpiritMaterialSelector::Change(int64_t count)
{
    const int64_t before = _useNum;
    if (IsIdleParent())
        SetUseNum(_useNum + count);
    // Silent when the clamp left the number alone, such as minus at 0. With 3 left, a step of 10
    // adds 3 and is reported.
    if (_useNum != before)
        OnChangeValue();
}

void SpiritMaterialSelector::OnLongPress(const Handle<AppButton>& button)
{
    if (!IsIdleParent())
        return;
    // Set before the first step, because the owner's refresh during that step asks IsLongPress.
    _pressed = button;
    _calculationNum.InitCount();
    Repeat();
}

void SpiritMaterialSelector::Repeat()
{
    Change((_pressed == _plusButton ? 1 : -1) * _calculationNum.GetNum(Clock::DeltaTime()));
}

void SpiritMaterialSelector::EachFrame()
{
    // Checked before repeating, so that no step follows once the button is released.
    if (_pressed && !_pressed->IsPressed())
        _pressed = nullptr;
    if (_pressed)
        Repeat();
}

} // namespace App
