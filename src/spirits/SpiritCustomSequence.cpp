/*
 * Runs a workshop screen that shows a menu or one of its tabs. _mode holds which, with none for
 * the menu; Current and UpdateDisp derive the open tab, the title, the header and the visible
 * parts from it, so a change of _mode is followed by UpdateDisp. The routines move the navigator
 * and open or close tabs in step. A request from elsewhere picks the tab, lends its sort order and
 * is told when the tab is left.
 */
#include "spirits/SpiritCustomSequence.hpp"

#include "core/Message.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/OpenWindow.hpp"
#include "gear/information/SpiritInformation.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SpiritCustomSequence)

namespace
{

using Walk = CommonNavigateCharacter::CharaAnimationState;
using HeaderMode = SpiritCustomUpgradeMaterialHeader::Mode;

struct Page
{
    MstMessageTypeEnum Title;
    bool HasGold = true, HasMaterials = true;
    HeaderMode Materials = HeaderMode::Upgrade;
    Walk Way = Walk::Pos01ToPos02Upgrade; // of the navigator, who also has something to say
};

const Page Menu{MstMessageTypeEnum::SpiritCustomTop};
// Indexed by CustomMode, so the entries have to keep that enum's order, and a new mode needs its
// entry here as well as a larger Modes.
const std::array<Page, SpiritCustomSequence::Modes> Pages{{
    {MstMessageTypeEnum::SpiritCustomUpgrade},
    {MstMessageTypeEnum::SpiritLimitBreakHeaderTitle, false, false, HeaderMode::Upgrade, Walk::Pos01ToPos02LimitBreak},
    {MstMessageTypeEnum::SpiritEvolutionHeaderTitle, true, false},
    {MstMessageTypeEnum::SpiritCustomDismantle, true, true, HeaderMode::Upgrade, Walk::Pos01ToPos02Dismantle},
    {MstMessageTypeEnum::SpiritAddMaxLvHeaderTitle, true, true, HeaderMode::AddMaxLv},
}};

MstNavigatorTalkTypeEnum GetSpiritTopTalkType()
{
    // The random offset is added to the number of SpiritTop1, so the talks for the menu have to
    // lie next to each other in the enum.
    return MstNavigatorTalkTypeEnum(int32_t(MstNavigatorTalkTypeEnum::SpiritTop1) + RandUtil().NextInt(4));
}

} // namespace

void SpiritCustomSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _nullTop, _nullTab, _tabButtons, _tabTemplates, _dismantleForUpgradeButton,
        _commonNavigateCharacter, _upgradeMaterialHeader, _titleText, _menuAnimation, _details, _commonMenuObject));
    fields.BindOperations(this, NAMED(&SpiritCustomSequence::OnTapBack));
}

void SpiritCustomSequence::WhenCreated()
{
    CustomSetting = FindWhatWasTold<CustomOpenSetting>();
    for (size_t mode = 0; mode < Modes; ++mode)
        OnTap(_tabButtons[mode], {this, [this, mode] { return GoToTab(CustomMode(mode)); }});
    UIUtil::AddListener(_dismantleForUpgradeButton,
        {this, [this]
            {
                // The tap counts only while a tab is open and idle, since GoToDismantle starts by
                // closing that tab.
                if (const auto tab = Current(); tab && tab->IsIdle())
                    Do({this, &SpiritCustomSequence::GoToDismantle});
            }});
    UIUtil::SetDisplay(_nullTop, !IsCustom());
    if (IsCustom())
        _canvas->Order = CustomSetting->SortOrder;
}

void SpiritCustomSequence::WhenStarted()
{
    _upgradeMaterialHeader->Initialize();
    _commonNavigateCharacter->Initialize(MstNavigatorTypeEnum::SpiritCustom, SpineManager::Type::Normal);
    _commonNavigateCharacter->PlayAnimation("Pos01Loop");
    _commonMenuObject->Initialize({.OpenCommonMenu = {this, &SpiritCustomSequence::OpenCommonMenu}});
    UpdateDisp();
    Do({this, &SpiritCustomSequence::Begin});
}

void SpiritCustomSequence::WhenDestroyed() { CustomSetting = nullptr; }

Routine SpiritCustomSequence::Begin()
{
    while (!_commonNavigateCharacter->IsReady())
        co_yield Frame();
    // The bound keeps a mode without a tab from indexing past the end of Pages and _tabs.
    if (IsCustom() && size_t(CustomSetting->CustomOpenMode) < Modes)
    {
        co_yield OpenTab(CustomSetting->CustomOpenMode);
        co_return;
    }
    HomeVisit::PlayHomeBgm();
    UIUtil::PlaySafe(_menuAnimation, "Loop");
    NowLoading::Instance()->Hide();
    Say(GetSpiritTopTalkType());
}

// ---- tabs

Routine SpiritCustomSequence::GoToTab(CustomMode mode)
{
    // Nothing waits for this animation: the routine handed back is OpenTab's, which starts with
    // the navigator's walk.
    UIUtil::PlaySafe(_menuAnimation, "Out");
    return OpenTab(mode);
}

Routine SpiritCustomSequence::OpenTab(CustomMode mode)
{
    co_yield _commonNavigateCharacter->WaitForPlayAnimation(Pages[size_t(mode)].Way);
    co_yield ShowTab(mode);
}

Routine SpiritCustomSequence::ShowTab(CustomMode mode)
{
    const auto request = CustomSetting;
    Handle<SpiritTab>& tab = _tabs[size_t(mode)];
    // A tab is built on its first use and kept, so coming back to it finds the same object.
    if (!tab)
    {
        tab = Instantiate<SpiritTab>(_tabTemplates[size_t(mode)], _nullTab);
        tab->SetParent(this);
    }
    _mode = mode;
    UpdateDisp();
    // The requested spirit is handed over once: the exchange empties the request, so a tab opened
    // later gets null.
    co_yield tab->Open(request ? std::exchange(request->CustomSpiritData, nullptr) : nullptr);
}

Routine SpiritCustomSequence::CloseTab()
{
    // Close comes before the reset, because Current returns null as soon as _mode is empty.
    co_yield Current()->Close();
    _mode.reset();
    UpdateDisp();
}

void SpiritCustomSequence::LeaveTab()
{
    // With a request, its opener decides what follows and learns from IsExecute how the tab
    // stands; that way needs an open tab, as Current is dereferenced. Otherwise the menu comes
    // back.
    if (IsCustom())
        CustomSetting->OnTapBack(Current()->IsExecute());
    else
        Do({this, &SpiritCustomSequence::GoToMenu});
}

Routine SpiritCustomSequence::GoToMenu()
{
    co_yield CloseTab();
    _commonNavigateCharacter->PlayMessageAnimation("Out", MstNavigatorTalkTypeEnum::Invalid, false);
    UIUtil::Restart(_menuAnimation, "Default");
    co_yield _commonNavigateCharacter->WaitForPlayAnimation("Pos02To01");
    Say(GetSpiritTopTalkType());
}

Routine SpiritCustomSequence::GoToDismantle()
{
    co_yield CloseTab();
    // CloseTab has just brought the menu back through UpdateDisp; it is hidden again so that it
    // doesn't show while the navigator walks to the next tab.
    UIUtil::SetDisplay(_nullTop, false);
    co_yield _commonNavigateCharacter->WaitForPlayAnimation(Walk::Pos02To01TransDismantle);
    co_yield ShowTab(CustomMode::Dismantle);
}

void SpiritCustomSequence::UpdateDisp()
{
    const Page& page = _mode ? Pages[size_t(*_mode)] : Menu;
    UIUtil::SetDisplay(_nullTop, !_mode && !IsCustom());
    // A tab that isn't built yet is null, and so is Current in the menu; asking for the tab first
    // keeps the two nulls from counting as a match.
    for (const auto& tab : _tabs)
        UIUtil::SetDisplay(tab, tab && tab == Current());
    _upgradeMaterialHeader->SetDisplay(page.HasGold, page.HasMaterials, page.Materials);
    UIUtil::SetText(_titleText, Message::Get(page.Title));
    UIUtil::SetDisplay(_dismantleForUpgradeButton, !IsCustom() && _mode == CustomMode::Upgrade);
}

// ---- what lies over them

bool SpiritCustomSequence::IsTakingInput() const
{
    return IsIdle() && _commonMenuObject->IsClose() && !_details->IsOpen();
}

void SpiritCustomSequence::OpenCommonMenu()
{
    if (IsTakingInput() && (!_mode || Current()->IsIdle()))
        _commonMenuObject->Show();
}

Reply<bool> SpiritCustomSequence::OpenSpiritInfo(Ref<SpiritData> spirit, List<Ref<SpiritData>> others)
{
    SpiritInformation::Setting setting{.Spirit = spirit, .Mode = SpiritInformation::Mode::Restrict};
    // The others are passed on only if there are at least two and the shown spirit is among them:
    // for spirit 7, {7, 9} is, while {7} and {8, 9} are not.
    if (others.size() > 1 && std::ranges::count(others, spirit->UniqueIdx, &SpiritData::UniqueIdx))
        for (const auto& other : others)
            setting.ChangeList.push_back(other->UniqueIdx);
    const auto window = Instantiate<SpiritInformation>(Template::Find("gear/SpiritInformation"));
    // Relative to this canvas, so the window stays above it under a requester's sort order, too:
    // 10 gives 12.
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize(setting);
    return WaitForWindow(_canvas, window);
}

void SpiritCustomSequence::Say(MstNavigatorTalkTypeEnum talk)
{
    _commonNavigateCharacter->PlayMessageAnimation("Default", talk, false);
}

void SpiritCustomSequence::SendAside()
{
    _commonNavigateCharacter->PlayAnimation("Pos02LimitBreak");
    _commonNavigateCharacter->PlayMessageAnimation("Out", MstNavigatorTalkTypeEnum::Invalid, false);
}

void SpiritCustomSequence::CallBack(MstNavigatorTalkTypeEnum talk)
{
    _commonNavigateCharacter->PlayAnimation("Pos02In");
    Say(talk);
}

void SpiritCustomSequence::OnTapBack()
{
    if (!IsTakingInput())
        return;
    // An open tab handles the tap itself; only from the menu does it lead to Home.
    if (const auto tab = Current())
    {
        tab->Back();
        return;
    }
    HomeVisit::ForceOpenUpgradeMenu = true;
    GoTo(SceneDefine::StaticScene::Home);
}

} // namespace App
