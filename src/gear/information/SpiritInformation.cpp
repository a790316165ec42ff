/*
 * Fills the window about one spirit, switches its pages, handles the large picture and leads to
 * the workshop. Initialize draws everything from the setting and ends in Begin; a step to another
 * spirit and the return from the workshop both come through ShowOther, which runs it again. The
 * large picture stays for as long as _isWhole is set, and the ways out of it only clear that flag.
 * GoToWorkshop saves the lock, lets the owner do its part, and afterwards compares the player's
 * data with what it was before.
 */
#include "gear/information/SpiritInformation.hpp"

#include "core/Message.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/Clock.hpp"
#include "engine/Pointer.hpp"
#include "gear/information/SpiritInfoFormationDialogContent.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/panels/SpiritInfoBonusDialogContent.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SpiritInformation)

void SpiritInformation::Bind(SceneFields& fields)
{
    GearInformation::Bind(fields);
    fields.Bind(NAMED(_pages, _pageMarks, _pageButtons, _nullSpirit2D, _nullSpirit2DWhole, _nullSpiritWhole,
        _2dFullButton, _spiritUpgradeButton, _spiritLimitBreakButton, _spiritEvolutionButton, _spiritAddMaxLvButton,
        _addBonusButton, _spiritWholeBackButton, _spiritWholeButton));
    fields.Bind(NAMED(_spiritName, _anotherName, _level, _levelNext, _description, _rarityIconList, _limitBreakIconList,
        _levelGauge, _spiritStatusParam, _spiritInfoProtection, _details, _pinch, _full2DScrollRect));
    fields.BindOptional(NAMED(_limitBreakBadge, _evolutionBadge, _spiritWholeName, _spiritGrade,
        _spiritAddMaxLvCountText, _spiritAddMaxLvUsableCountText, _selectedOffsetY));
}

void SpiritInformation::WhenCreated()
{
    GearInformation::WhenCreated();
    UIUtil::SetDisplay(_nullSpiritWhole, false);
    for (size_t page = 0; page < Pages; ++page)
        UIUtil::AddListener(_pageButtons[page],
            {this, [this, page]
                {
                    // Pages stay put while a routine of the window is running.
                    if (IsIdle())
                        SetDisplay(DisplayMode(int(page)));
                }});
    const auto leadTo = [this](AppButton* button, CustomMode mode)
    { UIUtil::AddListener(button, {this, [this, mode] { Do({this, [this, mode] { return GoToWorkshop(mode); }}); }}); };
    leadTo(_spiritUpgradeButton, CustomMode::Upgrade);
    leadTo(_spiritLimitBreakButton, CustomMode::LimitBreak);
    leadTo(_spiritEvolutionButton, CustomMode::Evolution);
    leadTo(_spiritAddMaxLvButton, CustomMode::AddMaxLv);
    OnTap(_addBonusButton, {this, &SpiritInformation::ShowBonus});
    OnTap(_2dFullButton, {this, &SpiritInformation::ShowWhole});
    // ShowWhole notices the cleared flag when it next runs, and hides the picture itself.
    UIUtil::AddListener(_spiritWholeBackButton, {this, [this] { _isWhole = false; }});
    UIUtil::AddListener(_spiritWholeButton, {this, &SpiritInformation::OnTapWhole});
    _pinch->OnPinch.Add({this, &SpiritInformation::OnPinch});

    using AbilityType = DetailWindows::AbilityType;
    const auto showOf = [this](AbilityType type) -> Callback<void(Ref<const MstAbilityRecord>)>
    {
        return {this, [this, type](const Ref<const MstAbilityRecord>& ability)
            {
                if (IsIdle())
                    _details->ShowAbility(ability, type);
            }};
    };
    _spiritStatusParam->OnTapAbilityButton = showOf(AbilityType::Normal);
    _spiritInfoProtection->OnTapProtectionAbility = showOf(AbilityType::Protection);
    _spiritInfoProtection->OnTapPartyProtectionAbility = showOf(AbilityType::PartyProtection);
    _spiritInfoProtection->OnTapFormationInfo = {this, [this] { Do({this, &SpiritInformation::ShowFormation}); }};
    const auto showSkill = [this](const Ref<const MstSpiritEvolutionRecord>& evolution)
    {
        if (IsIdle())
            _details->ShowSkill(Master().Get<MstSkillRecord>().Get(evolution->SkillId), evolution->SkillSlot);
    };
    _spiritStatusParam->OnTapSkillButton = {this, showSkill};
}

void SpiritInformation::Initialize(const Setting& setting)
{
    if (!setting.Spirit)
        return;
    _setting = setting;
    _spirit = setting.Spirit;
    ShowNames();
    ShowLevel();
    ShowAddMaxLv();
    _rarityIconList->Initialize(_spirit);
    _limitBreakIconList->Initialize({.Mode = LimitBreakSetting::Mode::Spirit, .Spirit = _spirit});
    _spiritStatusParam->Initialize(_spirit);
    _spiritInfoProtection->Initialize(_spirit);
    // The same spirit is loaded twice, once for the page and once for the large picture, each with
    // its own loader.
    _spirit2DLoader.Load(*_spirit, _nullSpirit2D, false);
    _spirit2DWholeLoader.Load(*_spirit, _nullSpirit2DWhole, false);
    ShowButtons();
    SetDisplay(setting.InitDisplayMode);
    // Only Dungeon goes without the lock; Restrict loses the workshop buttons but keeps it.
    Begin(_spirit->UniqueIdx, setting.ChangeList, setting.Mode != Mode::Dungeon);
}

void SpiritInformation::ShowNames()
{
    const auto record = GetSpiritRecord(_spirit);
    const auto textOf = [&record](Text MstSpiritRecord::* field)
    { return record ? record.get()->*field : Text::Empty(); };
    UIUtil::SetText(_spiritName, textOf(&MstSpiritRecord::DisplayName));
    UIUtil::SetText(_spiritWholeName, textOf(&MstSpiritRecord::DisplayName));
    UIUtil::SetText(_anotherName, textOf(&MstSpiritRecord::AnotherName));
    UIUtil::SetText(_description, textOf(&MstSpiritRecord::Text));
    UIUtil::SetText(_spiritGrade, GetGradeName(_spirit, Master()));
}

void SpiritInformation::ShowLevel()
{
    UIUtil::SetText(_level, std::to_string(_spirit->Lv));
    const bool isMax = IsMaxLevel(_spirit, Master());
    // Below the top level the gauge divides by NextExp, so without a positive value the text and
    // gauge stay as they were and only the level is new.
    if (!isMax && _spirit->NextExp <= 0)
        return;
    UIUtil::SetText(_levelNext, isMax ? "Max" : "Next:" + std::to_string(_spirit->NextExp - _spirit->DispExp));
    // With DispExp 30 and NextExp 120 the text reads "Next:90" and the gauge stands at 0.25.
    UIUtil::SetGaugeValue(_levelGauge, isMax ? 1 : float(_spirit->DispExp) / float(_spirit->NextExp));
}

void SpiritInformation::ShowAddMaxLv()
{
    const auto usable =
        GetCurrentUsableRecordList(Master().Get<MstSpiritAddMaxLvMaterialUsableRecord>(), QueryContext().Now());
    // With no record usable at this time there is no limit to show, and back() on an empty list
    // would be undefined.
    if (usable.empty())
        return;
    UIUtil::SetText(_spiritAddMaxLvCountText, std::to_string(_spirit->AddMaxLvCount));
    UIUtil::SetText(_spiritAddMaxLvUsableCountText, std::to_string(usable.back()->UsableMaxNum));
}

void SpiritInformation::ShowButtons()
{
    UIUtil::SetDisplay(_limitBreakBadge, IsLimitBreakable(_spirit));
    UIUtil::SetDisplay(_evolutionBadge, IsEvolvable(_spirit));
    // The badges depend on the spirit alone, these buttons on the mode alone.
    for (const auto& button :
        {_spiritUpgradeButton, _spiritLimitBreakButton, _spiritEvolutionButton, _spiritAddMaxLvButton})
        UIUtil::SetDisplay(button, _setting.Mode == Mode::Normal);
}

void SpiritInformation::SetDisplay(DisplayMode mode)
{
    _currentDisplayMode = mode;
    for (size_t page = 0; page < Pages; ++page)
    {
        const bool isCurrent = page == size_t(mode);
        UIUtil::SetDisplay(_pages[page], isCurrent);
        UIUtil::SetDisplay(_pageMarks[page], isCurrent);
        UIUtil::SetButtonInteractable(_pageButtons[page], !isCurrent);
        // The offset is optional in the scene; at its default of 0 the current button stays level
        // with the others.
        _pageButtons[page]->GetRect()->AnchoredPosition.Y = isCurrent ? _selectedOffsetY : 0;
    }
}

// ---- the large picture

Routine SpiritInformation::ShowWhole()
{
    _isWhole = true;
    UIUtil::SetDisplay(_nullSpiritWhole, true);
    while (_isWhole)
        co_yield Frame();
    UIUtil::SetDisplay(_nullSpiritWhole, false);
}

void SpiritInformation::EachFrame()
{
    // Counts down only while nothing is pressed: after a pinch sets 3, the third such frame turns
    // scrolling back on. A further pinch starts the count anew.
    if (_pinchFrames > 0 && !Pointer::IsDown && --_pinchFrames == 0) // only then a finger may move it again
        _full2DScrollRect->SetEnabled(true);
    GearInformation::EachFrame(); // the last thing: it may close the window
}

void SpiritInformation::OnPinch(float apart)
{
    constexpr float Step = 0.05f;
    if (!_isWhole || apart == 0)
        return;
    // Otherwise the fingers that pinch would drag the picture along as well.
    _full2DScrollRect->SetEnabled(false);
    _pinchFrames = 3;
    // Only the sign of apart counts, not its size: each call moves the scale by 0.05, so it takes
    // about 20 from 1 to the limit of 2. A step past either end is cut off there.
    SetWholeScale(std::clamp(_pinchScale + (apart > 0 ? Step : -Step), 1.0f, 2.0f));
}

void SpiritInformation::OnTapWhole()
{
    constexpr double LongestPause = 0.3; // between two taps that belong together
    // Each tap is stored, even one that comes too late, so it can begin the next pair. With taps
    // at 10.0, 10.5 and 10.7 the second is only remembered, and the third, 0.2 later, puts the
    // picture back to its place and size.
    if (Clock::RealTime() - std::exchange(_lastTap, Clock::RealTime()) > LongestPause)
        return;
    _nullSpirit2DWhole->GetRect()->AnchoredPosition = {};
    SetWholeScale(1);
}

void SpiritInformation::SetWholeScale(float scale)
{
    _pinchScale = scale;
    _nullSpirit2DWhole->GetTransform()->SetLocalScale({scale, scale, 1});
}

// ---- the player's spirits

void SpiritInformation::OnTapBack()
{
    // The first way back leaves the large picture, the next one the window.
    if (_isWhole)
        _isWhole = false;
    else
        GearInformation::OnTapBack();
}

bool SpiritInformation::Has(int64_t uniqueIdx) const { return bool(Shared::GetSpiritData(&Hub()->User(), uniqueIdx)); }

bool SpiritInformation::IsLocked(int64_t uniqueIdx) const
{
    return FieldOf(Shared::GetSpiritData(&Hub()->User(), uniqueIdx), &SpiritData::IsLock);
}

Routine SpiritInformation::SendLock(bool isLocked)
{
    co_yield DialogManager::TellFailure(co_await Hub<Equipment>()->SendSpiritLock(_spirit, isLocked));
}

void SpiritInformation::ShowOther(int64_t uniqueIdx)
{
    _setting.Spirit = Shared::GetSpiritData(&Hub()->User(), uniqueIdx);
    // The player stays on the page that is open, rather than the one the window began with.
    _setting.InitDisplayMode = _currentDisplayMode;
    Initialize(_setting);
}

void SpiritInformation::WhenNoneIsLeft()
{
    // The owner's list no longer matches what the player has, so it must hear of a change. The
    // base is called directly, because the override here would merely put away a large picture
    // that is open.
    _isChange = true;
    GearInformation::OnTapBack();
}

// ---- what the buttons open

Routine SpiritInformation::ShowBonus()
{
    return DialogManager::OpenModal(
        SpiritInfoBonusDialogContent::MakeSetting(_spirit, SpiritInfoBonusDialogContent::Mode::LimitBreak));
}

Routine SpiritInformation::ShowFormation()
{
    return DialogManager::OpenModal(SpiritInfoFormationDialogContent::MakeSetting(_spirit));
}

Routine SpiritInformation::GoToWorkshop(CustomMode mode)
{
    // Refused before anything is saved or the owner is told, so the window stays just as it was.
    if (mode == CustomMode::LimitBreak && IsMaxLimitBreakCount(_spirit))
    {
        SimpleInformation::Tell(MstMessageTypeEnum::IsMaxLimitBreak);
        co_return;
    }
    co_yield SaveLock();
    if (OnShowSpiritCustom)
    {
        // The owner may call ShowSpiritCustom from within this call, before the wait below has
        // begun; GoOnToWorkshop allows for that by waiting until it has.
        OnShowSpiritCustom(_spirit, mode);
        // If the owner calls StayHere, the trip ends here. The lock is already saved, and
        // _isChange is kept for Close.
        if (!co_await WaitForOwner())
            co_return;
    }
    // A change of the player's data replaces the record, and the lock may just have been one.
    const auto before = Shared::GetSpiritData(&Hub()->User(), _spirit->UniqueIdx);
    const auto request = MakeRef<SpiritCustomRequest::CustomOpenSetting>();
    request->CustomSpiritData = before;
    request->CustomOpenMode = mode;
    // The request is left for the next screen before ShowWorkshop creates it.
    Screen::TellNext(request);

    const size_t count = Hub()->User().Spirits.size();
    co_yield ShowWorkshop(request, SpiritCustomRequest::Canvas);
    const auto after = Shared::GetSpiritData(&Hub()->User(), _spirit->UniqueIdx);
    // A different record means that this spirit changed; a different count shows that others came
    // or went even if this one is untouched. What the workshop itself reported is kept by the |=.
    _isChange |= after != before || Hub()->User().Spirits.size() != count;
    // Comes after the comparison, since it hands over _isChange and clears it if an owner is
    // waiting.
    TellOwner();
    // ShowOther takes over the current page, so the page must be set first.
    SetDisplay(DisplayMode::Status);
    // A spirit that is still there is drawn again from its new record. For one that is gone the
    // window closes without SaveLock, as no lock is left to keep.
    if (after)
        ShowOther(after->UniqueIdx);
    else
        OnClose(true); // it has turned back into what it ate
}

} // namespace App
