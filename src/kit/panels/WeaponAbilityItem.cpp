/*
 * Draws one line of a weapon's details: an ability with its value and grade colour, an unknown
 * one, an empty slot or a place bonus. The Initialize methods begin with InitDisplay, which puts
 * the line into a neutral state, and then turn on the parts they need, so a row can be used again
 * for other content. The light of a grade takes two steps: SetEffect stores the names of the
 * clips, and StartEffect plays them and forgets them.
 */
#include "kit/panels/WeaponAbilityItem.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "kit/panels/AbilityValue.hpp"
#include "records/master/ability.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SimpleWeaponInfoAbilityIcon)
HOVRA_COMPONENT(WeaponAbilityItem)

namespace
{

constexpr const char* Undecided = "???";

// D2 pads the number to two digits, so grade 2 gives "02", "In02" or "Loop02", depending on the
// format.
std::string NameOfGrade(const char* format, ColorGrade grade) { return Format(format, {int32_t(grade)}); }

} // namespace

void SimpleWeaponInfoAbilityIcon::Initialize(ColorGrade colorGrade)
{
    const bool isGood = colorGrade == ColorGrade::Grade2 || colorGrade == ColorGrade::Grade3;
    UIUtil::SetDisplay(this, isGood);
    // The array begins with the second grade: Grade2 takes sprite 0 and Grade3 takes sprite 1. The
    // check above keeps other grades from indexing outside it.
    if (isGood)
        _iconImage->Picture = _iconSprite[size_t(colorGrade) - 2];
}

void WeaponAbilityItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _abilityRoot, _abilityEffect, _abilityValue, _percent, _empty));
    fields.BindOptional(NAMED(_closeRoot, _emphasisAbilityRoot, _abilityGradeIcon, _button, _effectAnim,
        _gradeColorContainerList, _fontMaterialContainer));
}

void WeaponAbilityItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
}

// Also resets the font material and turns the button off, so callers must use SetFontMaterial and
// SetButton after an Initialize method, not before. The stored clip names are not touched here.
void WeaponAbilityItem::InitDisplay()
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_empty, false);
    UIUtil::SetDisplay(_abilityRoot, false);
    UIUtil::SetDisplay(_emphasisAbilityRoot, false);
    UIUtil::SetDisplay(_closeRoot, false);
    UIUtil::SetDisplay(_effectAnim, false);
    UIUtil::SetDisplay(_abilityGradeIcon, false);
    SetFontMaterial("Status_Normal_Outline_Black");
    _type = ItemType::Ability;
    SetButton(false);
}

void WeaponAbilityItem::SetEmpty()
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_empty, true);
    UIUtil::SetDisplay(_abilityRoot, false);
    UIUtil::SetDisplay(_closeRoot, false);
    UIUtil::SetDisplay(_effectAnim, false);
    UIUtil::SetDisplay(_abilityGradeIcon, false);
    _type = ItemType::Ability;
    // Drops any effect still waiting, so that StartEffect does not light up an empty line.
    _inStateName.clear();
    _loopStateName.clear();
}

// The root counts too: a line whose root is hidden is not reported as empty.
bool WeaponAbilityItem::IsEmpty() const { return _root->IsActive() && _empty->IsActive(); }

void WeaponAbilityItem::SetButton(bool isInteractable) { UIUtil::SetButtonInteractable(_button, isInteractable); }

void WeaponAbilityItem::SetFontMaterial(std::string_view fontMaterialName)
{
    // If the container is not bound or does not know the name, the label keeps the material it
    // has.
    if (FontMaterial material;
        _fontMaterialContainer && _fontMaterialContainer->TryGetMaterial(fontMaterialName, material))
        material.ApplyTo(_abilityValue);
}

void WeaponAbilityItem::SetGradeColor(ColorGrade grade)
{
    if (!_gradeColorContainerList)
        return;
    // Containers are named by grade alone, such as "01" for the first, and each is asked for one
    // colour for the name and one for the value.
    const std::string container = NameOfGrade("{0:D2}", grade);
    UIUtil::SetColor(_abilityEffect, _gradeColorContainerList->GetColor(container, "Text_AbilityName"));
    UIUtil::SetColor(_abilityValue, _gradeColorContainerList->GetColor(container, "Text_AbilityNum"));
}

void WeaponAbilityItem::InitializeAbility(int64_t abilityElementId)
{
    InitDisplay();
    // An id below 1 means an empty slot. An id without a record is not the same: the line then
    // stays as InitDisplay left it, with neither the ability nor the empty mark on.
    if (abilityElementId < 1)
        SetEmpty();
    else if (const auto element = Master().Get<MstAbilityElementRecord>().Get(abilityElementId))
        InitializeAbility(element);
}

void WeaponAbilityItem::InitializeAbility(const Ref<const MstAbilityElementRecord>& abilityElement)
{
    InitDisplay();
    if (!abilityElement || abilityElement->Id < 1)
    {
        SetEmpty();
        return;
    }
    UIUtil::SetDisplay(_abilityRoot, true);
    UIUtil::SetText(_abilityEffect, GetShortText(abilityElement));
    AbilityValue(GetValueText(abilityElement)).ShowOn(_abilityValue, _percent);
    // An ability by itself has no grade, so it gets the colours of the first.
    // InitializeWeaponAbility puts the real ones over them.
    SetGradeColor(ColorGrade::Grade1);
}

void WeaponAbilityItem::InitializeWeaponAbility(
    int64_t weaponId, int64_t slotId, int64_t abilityElementId, bool isSimpleIcon)
{
    // Comes first because it resets the whole line; the emphasis, grade and badge set below would
    // be lost otherwise. If the weapon is unknown, the plain ability line remains.
    InitializeAbility(abilityElementId);
    const auto& master = Master();
    const auto weapon = master.Get<MstWeaponRecord>().Get(weaponId);
    if (!weapon)
        return;
    // Slots count from 1, so only a filled first slot is emphasised.
    UIUtil::SetDisplay(_emphasisAbilityRoot, abilityElementId > 0 && slotId == 1);
    _colorGrade = GetAbilityElementColorGrade(weapon, master, slotId, abilityElementId);
    SetGradeColor(_colorGrade);
    if (isSimpleIcon && _abilityGradeIcon)
        _abilityGradeIcon->Initialize(_colorGrade);
}

void WeaponAbilityItem::InitializeUndecided()
{
    InitDisplay();
    UIUtil::SetDisplay(_abilityRoot, true);
    UIUtil::SetDisplay(_percent, false);
    UIUtil::SetText(_abilityEffect, Undecided);
    UIUtil::SetText(_abilityValue, Undecided);
}

void WeaponAbilityItem::InitializePlaceBonus(int64_t weaponId, int32_t limitBreakNum)
{
    InitDisplay();
    const auto& master = Master();
    const auto weapon = master.Get<MstWeaponRecord>().Get(weaponId);
    const auto bonus = GetPlaceBonusRecord(weapon, master);
    if (!bonus)
        return;
    // Set before the checks below, so a line that is still closed, or that says there is no bonus,
    // also answers true to IsPlaceBonus.
    _type = ItemType::WeaponPlaceBonus;
    if (ShowNoPlaceBonus(*bonus))
        return;
    const int32_t firstStep = GetFirstStepPlaceBonus(weapon, master);
    // A negative first step means that no limit break opens the bonus. With a first step of 2, a
    // weapon broken once shows the closed mark and one broken twice shows the rate.
    if (firstStep < 0 || limitBreakNum < firstStep)
    {
        UIUtil::SetDisplay(_closeRoot, true);
        return;
    }
    // The rate is per ten thousand, as the hundredths of such a number are.
    const int64_t rate = GetWorldLayerBonusRate(master, limitBreakNum, weapon->RarityId) - 10000;
    // 10000 is the plain strength, so a rate of 12500 leaves 2500, which read as hundredths is 25.
    ShowPlaceBonus(weapon, "+" + FixedValueInt64::OfHundredths(rate).ToStringOmissionZero());
}

void WeaponAbilityItem::InitializePlaceBonusMapSelect(int64_t weaponId)
{
    InitDisplay();
    const auto& master = Master();
    const auto weapon = master.Get<MstWeaponRecord>().Get(weaponId);
    const auto bonus = GetPlaceBonusRecord(weapon, master);
    if (!bonus || ShowNoPlaceBonus(*bonus))
        return;
    _type = ItemType::WeaponPlaceBonus;
    // Without an owned weapon there is no limit break count to work out a rate from, so only the
    // place is named.
    ShowPlaceBonus(weapon, Undecided);
}

bool WeaponAbilityItem::ShowNoPlaceBonus(const MstWeaponPlaceBonusRecord& bonus)
{
    // A record with an Id of 0 or less says that the weapon has no bonus. Returning true tells the
    // caller that the line is finished.
    if (bonus.Id > 0)
        return false;
    UIUtil::SetDisplay(_abilityRoot, true);
    UIUtil::SetDisplay(_percent, false);
    UIUtil::SetText(_abilityEffect, Message::Get(MstMessageTypeEnum::NoWorldLayerBonus));
    UIUtil::SetText(_abilityValue, "");
    return true;
}

void WeaponAbilityItem::ShowPlaceBonus(const MstWeaponRecord* weapon, const std::string& rate)
{
    UIUtil::SetDisplay(_emphasisAbilityRoot, true);
    UIUtil::SetDisplay(_abilityRoot, true);
    UIUtil::SetDisplay(_percent, true);
    const std::string place = GetPlaceBonusName(weapon, Master());
    UIUtil::SetText(_abilityEffect, Message::Get(MstMessageTypeEnum::WeaponPlaceBonus, {place}));
    UIUtil::SetText(_abilityValue, rate);
}

void WeaponAbilityItem::SetEffect(const MstAbilityElementRecord* abilityElement, ColorGrade colorGrade)
{
    if (!abilityElement)
        return;
    _inStateName = NameOfGrade("In{0:D2}", colorGrade);
    // The first grade has an opening clip but no loop to follow it.
    if (colorGrade > ColorGrade::Grade1)
        _loopStateName = NameOfGrade("Loop{0:D2}", colorGrade);
}

void WeaponAbilityItem::StartEffect()
{
    if (_inStateName.empty() || !_effectAnim)
        return;
    UIUtil::SetDisplay(_effectAnim, true);
    _effectAnim->Stop();
    if (!_effectAnim->Find(_inStateName))
        return;
    // The exchange empties the name as it is used, so a second StartEffect without a new SetEffect
    // plays nothing.
    _effectAnim->Restart(std::exchange(_inStateName, {}));
    // Queued, so the loop waits until the opening clip has run to its end.
    if (const std::string loop = std::exchange(_loopStateName, {}); !loop.empty())
        _effectAnim->PlayQueued(loop, ClipPlayer::QueueMode::CompleteOthers);
}

void ShowAbilityElements(const std::vector<Handle<WeaponAbilityItem>>& rows,
    const List<Ref<const MstAbilityElementRecord>>& elements, const Callback<void()>& onTap)
{
    for (size_t i = 0; i < rows.size(); ++i)
    {
        if (i < elements.size())
        {
            // The order matters: InitializeAbility turns the button off, so SetButton has to
            // follow it. Elements beyond the last row are not shown.
            rows[i]->InitializeAbility(elements[i]);
            rows[i]->SetButton(true);
            rows[i]->OnTap = onTap;
        }
        UIUtil::SetDisplay(rows[i], i < elements.size());
    }
}

} // namespace App
