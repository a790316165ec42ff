/*
 * Draws one slot for a magic stone: a frame coloured by the categories it accepts, and the icon,
 * name and value of the stone in it. Setup copies the Setting and redraws everything from that
 * copy. SetEquipMode, CheckCanEquip and SetSelected then change only highlights and whether the
 * button reacts. A tap hands SlotIndex to the OnClick of the copy.
 */
#include "kit/cells/MagicStoneAbilityItem.hpp"

#include "art/sprites/PicturePaths.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "kit/panels/AbilityValue.hpp"
#include "records/master/ability.hpp"
#include "records/master/magic_stone.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MagicStoneAbilityItem)

namespace
{

constexpr int64_t PlainCategory = 10; // has neither a sign nor a colour

} // namespace

void MagicStoneAbilityItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _textAbility, _textValue, _imgIcon, _imgSlorFrame, _imgSlorFrameAlmighty, _imgSlorFrameHalfs, _colorContainer));
    fields.BindOptional(
        NAMED(_objTouchable, _objCursor, _objTarget, _objPercent, _objSlotPlus, _objSetEffect, _animSet, _btn));
}

void MagicStoneAbilityItem::WhenCreated()
{
    const auto tap = [this]
    {
        // Before Setup there is no OnClick to call.
        if (_isSetUp)
            _setting.OnClick(_setting.SlotIndex);
    };
    UIUtil::AddListener(_btn, {this, tap});
    // Setup may have run first, and what it drew must stay. Otherwise the default id 0 makes this
    // an empty place that can't be tapped.
    if (_isSetUp)
        return;
    ShowStone();
    for (SceneObject* object : {_objTouchable, _objCursor, _objTarget, _objSetEffect})
        UIUtil::SetDisplay(object, false);
    UIUtil::SetButtonInteractable(_btn, false);
}

void MagicStoneAbilityItem::Setup(const Setting& setting)
{
    _setting = setting;
    _isSetUp = true;
    // Sorts the copy, not the caller's list. ShowFrame colours the halves in this order, so {5, 2}
    // and {2, 5} look the same.
    std::ranges::sort(_setting.TargetCategoryIds);
    // Reset enables the button, so it has to run before TouchEnable is applied.
    Reset();
    UIUtil::SetButtonInteractable(_btn, setting.TouchEnable);
    SetEquipMode(false);
    UIUtil::SetDisplay(_objSetEffect, false);
    ShowFrame();
    ShowStone();
}

void MagicStoneAbilityItem::ShowFrame()
{
    const List<int64_t>& categories = _setting.TargetCategoryIds;
    // No category at all shows no frame. Two or more show the halves, which take the first two;
    // isDouble also keeps the index below within the list.
    const bool isSingle = categories.size() == 1, isDouble = categories.size() > 1;
    _isAlmighty = isSingle && categories[0] == 0;
    UIUtil::SetDisplay(_imgSlorFrameAlmighty, _isAlmighty);
    UIUtil::SetDisplay(_imgSlorFrame, isSingle && !_isAlmighty);
    if (isSingle && !_isAlmighty)
        _imgSlorFrame->Tint = FrameColor(categories[0]);
    for (size_t i = 0; i < _imgSlorFrameHalfs.size(); ++i)
    {
        UIUtil::SetDisplay(_imgSlorFrameHalfs[i], isDouble);
        if (isDouble)
            _imgSlorFrameHalfs[i]->Tint = FrameColor(categories[i]);
    }
}

Colour MagicStoneAbilityItem::FrameColor(int64_t categoryId) const
{
    // An unknown category gets the default colour, just as the plain one does.
    const auto category = Master().Get<MstAbilityCategoryRecord>().Get(categoryId);
    return category && category->Id != PlainCategory ? _colorContainer->GetColor(category->ContainerName) : Colour();
}

void MagicStoneAbilityItem::ShowStone()
{
    const MasterdataAccessor& master = Master();
    const int64_t id = _setting.MagicStoneId;
    // The ability element is stored under the stone's own id. An id below 1 or without a stone
    // record gives null, and the texts stay hidden.
    const auto element =
        id >= 1 && master.Get<MstMagicStoneRecord>().Get(id) ? master.Get<MstAbilityElementRecord>().Get(id) : nullptr;
    UIUtil::SetDisplay(_imgIcon, id >= 1);
    UIUtil::SetDisplay(_textAbility, bool(element));
    UIUtil::SetDisplay(_textValue, bool(element));
    UIUtil::SetDisplay(_objPercent, false);
    if (!element)
        return;
    if (const std::string picture = GetPicturePath(GetAbilityCategoryRecord(element)); !picture.empty())
        _imgIcon->Picture = picture;
    UIUtil::SetText(_textAbility, Text(GetShortText(element)));

    AbilityValue(GetValueText(element)).ShowOn(_textValue, _objPercent);
}

void MagicStoneAbilityItem::SetEquipMode(bool onOff)
{
    UIUtil::SetDisplay(_objTouchable, onOff);
    UIUtil::SetDisplay(_objSlotPlus, onOff);
    _mode = onOff ? Mode::Equip : Mode::Normal;
}

// With targets {2, 5}, category 5 fits and 3 doesn't. A 0 among other ids isn't a wildcard: only a
// 0 that stands alone makes the slot almighty. The result replaces the TouchEnable given to Setup.
void MagicStoneAbilityItem::CheckCanEquip(int64_t categoryId)
{
    if (!_isSetUp)
        return;
    const bool isFit =
        _isAlmighty || std::ranges::find(_setting.TargetCategoryIds, categoryId) != _setting.TargetCategoryIds.end();
    UIUtil::SetDisplay(_objTarget, false); // its clip begins anew
    UIUtil::SetDisplay(_objTarget, isFit);
    UIUtil::SetButtonInteractable(_btn, isFit);
}

void MagicStoneAbilityItem::SetSelected(bool onOff) { UIUtil::SetDisplay(_objCursor, onOff); }

// Ends what SetSelected and CheckCanEquip have marked, but not the equip mode. The button is
// enabled here whatever TouchEnable said.
void MagicStoneAbilityItem::Reset()
{
    SetSelected(false);
    UIUtil::SetButtonInteractable(_btn, true);
    UIUtil::SetDisplay(_objTarget, false);
}

// The effect is hidden only once the clip has ended, so the routine must be run to its end. Setup
// hides the effect as well, for a slot filled again meanwhile.
Routine MagicStoneAbilityItem::PlaySetAnim()
{
    UIUtil::SetDisplay(_objSetEffect, true);
    co_yield UIUtil::WaitForPlayAnimation(_animSet, "Default");
    UIUtil::SetDisplay(_objSetEffect, false);
}

void MagicStoneAbilityItem::SetParent(SceneObject* parent)
{
    GetSceneObject()->SetParent(parent, false);
    // The position is relative to the new parent, so this puts the slot at its origin.
    GetTransform()->SetLocalPosition({});
}

} // namespace App
