/*
 * Keeps a row of weapon type buttons and the attribution button above them in step. Initialize
 * hands out the weapon categories of one physical attribution to the buttons at hand; taps on
 * either kind come back here, change the marks and then report through OnTap. The marks themselves
 * are the state, so queries read them from the buttons.
 */
#include "kit/buttons/WeaponAttributionGroupButton.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeaponAttributionGroupButton)

void WeaponAttributionGroupButton::Initialize(const Setting& setting)
{
    _mainAttribution = setting.MainAttribution;
    _weaponTypeButtons.clear();
    // The list was cleared above, so buttons from an earlier use no longer count; what is
    // displayed stays untouched.
    if (!IsPhysicsAttribution(_mainAttribution))
        return;
    const List<int64_t>& marked = setting.FilterWeaponCategoryList;
    const auto categories =
        GetRecordByAttribution(MasterdataAccessor::Instance().Get<MstWeaponCategoryRecord>(), _mainAttribution);
    // With five buttons and three categories the first three are set up and the last two hidden.
    for (size_t i = 0; i < _weaponTypeButton.size(); ++i)
    {
        UIUtil::SetDisplay(_weaponTypeButton[i], i < categories.size());
        if (i >= categories.size())
            continue;
        const int64_t id = categories[i]->Id;
        // IsAll outweighs the list: no button is marked then, even if its id is in there.
        _weaponTypeButton[i]->Initialize(
            GetSceneObject(), id, !setting.IsAll && std::ranges::find(marked, id) != marked.end());
        _weaponTypeButtons.push_back(_weaponTypeButton[i]);
    }
    // Has to come last, as IsAllCheck reads the marks set in the loop.
    _attributionButton->Initialize(GetSceneObject(), _mainAttribution, !setting.IsAll && IsAllCheck());
}

bool WeaponAttributionGroupButton::IsAllCheck() const
{
    // With no buttons in use the answer is true.
    return std::ranges::all_of(_weaponTypeButtons, [](const auto& button) { return button->IsCheckMark(); });
}

List<int64_t> WeaponAttributionGroupButton::GetCheckedWeaponCategoryId() const
{
    List<int64_t> ids;
    for (const auto& button : _weaponTypeButtons)
        if (button->IsCheckMark())
            ids.push_back(button->GetWeaponCategoryId());
    return ids;
}

void WeaponAttributionGroupButton::SetAllButton(bool isSet)
{
    _attributionButton->SetCheckMark(isSet);
    for (const auto& button : _weaponTypeButtons)
        button->SetCheckMark(isSet);
}

void WeaponAttributionGroupButton::SetWeaponCategoryButton(int64_t categoryId, bool isCheck)
{
    for (const auto& button : _weaponTypeButtons)
        if (button->GetWeaponCategoryId() == categoryId)
            button->SetCheckMark(isCheck);
}

void WeaponAttributionGroupButton::OnTapAttributionButton(AttributionButton* button)
{
    // The old mark is read before SetAllButton overwrites it: a marked sign clears the group, an
    // unmarked one fills it.
    SetAllButton(!button->IsCheckMark());
    OnTap(this);
}

void WeaponAttributionGroupButton::OnTapWeaponTypeButton(WeaponTypeButton* button)
{
    // Flipped before IsAllCheck looks, or the sign would follow the state before the tap.
    button->SetCheckMark(!button->IsCheckMark());
    _attributionButton->SetCheckMark(IsAllCheck());
    OnTap(this);
}

} // namespace App
