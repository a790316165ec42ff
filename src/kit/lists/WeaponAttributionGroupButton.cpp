/*
 * Joins the buttons for all weapon categories of one physical attribution under a button that
 * marks them together. Initialize() hands the ready-made buttons out to the categories, and _used
 * lists those that got one; marks are read and set through that list alone. The attribution button
 * follows the others: it is on when all of them are. OnTap is called only for the player's taps,
 * after both kinds of button are up to date.
 */
#include "kit/lists/WeaponAttributionGroupButton.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponAttributionGroupButton)

void WeaponAttributionGroupButton::Initialize(const Setting& setting)
{
    // For any other attribution nothing changes, and _used stays as it was.
    if (!IsPhysicsAttribution(setting.MainAttribution))
        return;
    const auto isMarked = [&setting](int64_t id)
    {
        const auto& marked = setting.FilterWeaponCategoryList;
        // With IsAll no button is marked, whatever the list holds.
        return !setting.IsAll && std::ranges::find(marked, id) != marked.end();
    };
    const auto categories = GetRecordByAttribution(Master().Get<MstWeaponCategoryRecord>(), setting.MainAttribution);
    _used.clear();
    // Only ids above 0 get a button, and only as long as there are buttons. Ids 0, 1, 2 and 3 with
    // four buttons fill three of them, and the fourth is hidden below.
    for (const auto& category : categories)
        if (category->Id > 0 && _used.size() < _weaponTypeButton.size())
        {
            const auto& button = _weaponTypeButton[_used.size()];
            button->Initialize(GetSceneObject(), category->Id, isMarked(category->Id));
            _used.push_back(button);
        }
    for (size_t i = 0; i < _weaponTypeButton.size(); ++i)
        UIUtil::SetDisplay(_weaponTypeButton[i], i < _used.size());
    // IsAllCheck() reads the marks just set, so this has to come after them. It is also true when
    // _used is empty, and IsAll then keeps the mark off.
    _attributionButton->Initialize(GetSceneObject(), setting.MainAttribution, !setting.IsAll && IsAllCheck());
}

bool WeaponAttributionGroupButton::IsAllCheck() const
{
    return std::ranges::all_of(_used, [](const auto& button) { return button->IsCheckMark(); });
}

bool WeaponAttributionGroupButton::IsCheckAny() const
{
    return std::ranges::any_of(_used, [](const auto& button) { return button->IsCheckMark(); });
}

List<int64_t> WeaponAttributionGroupButton::GetCheckedWeaponCategoryId() const
{
    auto ids = List<int64_t>::Empty();
    for (const auto& button : _used)
        if (button->IsCheckMark())
            ids.push_back(button->GetWeaponCategoryId());
    return ids;
}

MstAttributionEnum WeaponAttributionGroupButton::GetAttribution() const
{
    return _attributionButton ? _attributionButton->GetAttribution() : MstAttributionEnum::None;
}

void WeaponAttributionGroupButton::SetAllButton(bool isSet)
{
    _attributionButton->SetCheckMark(isSet);
    for (const auto& button : _used)
        button->SetCheckMark(isSet);
}

void WeaponAttributionGroupButton::SetWeaponCategoryButton(int64_t categoryId, bool isCheck)
{
    for (const auto& button : _used)
        if (button->GetWeaponCategoryId() == categoryId)
            button->SetCheckMark(isCheck);
}

void WeaponAttributionGroupButton::OnTapAttributionButton(AttributionButton* button)
{
    if (_used.empty())
        return;
    // In a group with two of three marked, the attribution button is off, so a tap marks all
    // three; the next tap clears them.
    SetAllButton(!button->IsCheckMark());
    OnTap(this);
}

void WeaponAttributionGroupButton::OnTapWeaponTypeButton(WeaponTypeButton* button)
{
    button->SetCheckMark(!button->IsCheckMark());
    // Worked out after the flip: unmarking one of three marked kinds turns the attribution button
    // off, and marking it again turns it on.
    _attributionButton->SetCheckMark(IsAllCheck());
    OnTap(this);
}

} // namespace App
