/*
 * Runs the screen around the boards, which has two pages: the list of coats and the board of the
 * chosen one. Open decides the path: with a request it goes straight to the requested board, and
 * closing that answers the request; without one it begins at the list, whose way back leads to
 * Home. Tap handlers test that the page and the screen are idle, and whatever takes time runs as a
 * routine. Menu and character information lie over either page, and the window is told before and
 * after.
 */
#include "growth/panels/AbilityPanelEditSequence.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "crew/info/CharacterInformation.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/party/ClientParties.hpp"
#include "kit/tutorial/TaughtTap.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelEditSequence)

namespace
{

Ref<ClientPartyUnitData> GetMember(const Ref<PlayerStyleData>& style) // as somebody who carries nothing
{
    // CharacterInformation takes party units and not coats, so a unit is made up from the coat
    // alone.
    const auto unit = MakeRef<PartyUnitData>(PartyUnitData{
        .CharaId = GetCharaID(style), .StyleId = style->StyleId, .PositionIdx = MstPartyUnitPositionEnum::Max});
    return Hub<ClientParties>()->GetClientPartyUnitData(unit.get(), {});
}

} // namespace

void AbilityPanelEditSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _nullHeader, _nullStyleList, _nullPanelEdit, _backButton, _styleSelectList,
        _abilityPanelEditWindow, _commonMenuObject, _characterInformation));
}

void AbilityPanelEditSequence::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &AbilityPanelEditSequence::OnTapBack});
    // Looked up before Open runs, since the whole path depends on it. The order taken over here
    // also counts later: with 5, ShowCharaInfo puts its page at 6.
    _request = FindWhatWasTold<AbilityPanelEditRequest::CustomOpenSetting>();
    if (_request)
        _canvas->Order = _request->SortOrder;
}

void AbilityPanelEditSequence::WhenStarted() { Do({this, &AbilityPanelEditSequence::Open}); }

// Covers leaving in the middle of the lesson, when ShowTutorial doesn't get to its own LetGo.
void AbilityPanelEditSequence::WhenDestroyed() { TutorialManager::LetGo(); }

Routine AbilityPanelEditSequence::Open()
{
    // Over another screen the music that is playing goes on.
    if (!_request)
        HomeVisit::PlayHomeBgm();
    co_yield HomeVisit::CheckReloginAndWait();
    // The menu's choice is just stored here. ShowMenu waits for the menu and acts on the choice
    // from its own loop.
    _commonMenuObject->Initialize({.OpenCommonMenu = {this,
                                       [this]
                                       {
                                           if (IsStyleSelect() || IsPanelEdit())
                                               Do({this, &AbilityPanelEditSequence::ShowMenu});
                                       }},
        .OnTranslation = {this, [this](Way way) { _chosenWay = std::move(way); }}});
    // Needed with a request too, because ShowCharaInfo reads the current list in both cases.
    InitializeList();
    if (_request)
    {
        UIUtil::SetDisplay(_nullHeader, _request->EnableHeader);
        UIUtil::SetDisplay(_commonMenuObject, _request->EnableHeader);
        ShowBoard(_request->TargetStyleId);
    }
    else
    {
        ShowPage(Page::StyleSelect);
        co_yield ShowTutorial();
    }
    // Asked again because Teach may already have taken the loading screen away.
    if (NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->HideAndWaitFinish(false);
}

void AbilityPanelEditSequence::ShowPage(Page page)
{
    // IsStyleSelect and IsPanelEdit read this, so taps go to the page that can be seen.
    _page = page;
    UIUtil::SetDisplay(_nullStyleList, page == Page::StyleSelect);
    UIUtil::SetDisplay(_nullPanelEdit, page == Page::PanelEdit);
}

// On the board the window has the say, as planned points may be lost. While the page is busy, or
// before Open has shown one, the tap does nothing.
void AbilityPanelEditSequence::OnTapBack()
{
    if (IsPanelEdit())
        _abilityPanelEditWindow->OnTapBack();
    else if (IsStyleSelect())
    {
        // Set before the scene changes, so that Home finds it.
        HomeVisit::ForceOpenUpgradeMenu = true;
        GoTo(SceneDefine::StaticScene::Home);
    }
}

// ---- coats

void AbilityPanelEditSequence::InitializeList()
{
    _styleSelectList->Initialize({.Mode = StyleSelectListItem::Mode::AbilityPanel,
        .OnTapItem = {this, &AbilityPanelEditSequence::OnTapItem},
        .OnPressItem = {this, &AbilityPanelEditSequence::OnOpenCharaInfo},
        .OnOpenSortFilter = {this, [this] { return IsStyleSelect(); }}});
}

void AbilityPanelEditSequence::OnTapItem(const Ref<PlayerStyleData>& style)
{
    if (!IsStyleSelect())
        return;
    // The id is copied into the routine, which may run on after the caller's reference is gone. A
    // coat that can't be upgraded gets a message and the list stays.
    if (AbilityPanelUtil::IsUpgradableAbilityPanel(style))
        return Do({this, [this, styleId = style->StyleId] { return OpenStyle(styleId); }});
    SimpleInformation::Tell(
        Message::Get(MstMessageTypeEnum::MsgUnselectedChara, {GetDisplayName(GetChara(Master(), style->StyleId))}));
}

Routine AbilityPanelEditSequence::OpenStyle(int64_t styleId)
{
    // The list has to finish its clip before ShowBoard hides it. The lesson takes this way as
    // well.
    co_yield _styleSelectList->PlayOut();
    ShowBoard(styleId);
}

Routine AbilityPanelEditSequence::ReturnToList()
{
    ShowPage(Page::StyleSelect);
    _abilityPanelEditWindow->Clear(); // not before it is out of sight
    // Upgrades on the board can change what the list shows, so it is brought up to date before it
    // plays in.
    _styleSelectList->Refresh();
    co_yield _styleSelectList->PlayIn();
}

// ---- the board

void AbilityPanelEditSequence::ShowBoard(int64_t styleId)
{
    ShowPage(Page::PanelEdit);
    // With a request the window gets no list of coats; otherwise it gets them as the list
    // currently shows them.
    _abilityPanelEditWindow->Initialize({.OnClosePanelEdit = {this, &AbilityPanelEditSequence::OnClosePanelEdit},
        .TargetStyleId = styleId,
        .OnOpenCharaInfo = {this, &AbilityPanelEditSequence::OnOpenCharaInfo},
        .SettingStyleData = _request ? List<Ref<PlayerStyleData>>() : _styleSelectList->GetCurrentList()});
}

void AbilityPanelEditSequence::OnClosePanelEdit(bool isChange)
{
    // Only the request needs to hear whether something was changed; the list is refreshed either
    // way.
    if (_request)
        _request->OnTapBack(isChange);
    else
        Do({this, &AbilityPanelEditSequence::ReturnToList});
}

// ---- what lies over both

Routine AbilityPanelEditSequence::ShowMenu()
{
    _abilityPanelEditWindow->SetCommonMenu(true);
    // Drops a choice left over from an earlier opening.
    _chosenWay.reset();
    _commonMenuObject->Show();
    while (!_commonMenuObject->IsClose())
    {
        co_yield Frame();
        // The exchange empties the choice, so one tap leads to one GoTo although the loop runs
        // until the menu has closed.
        if (_chosenWay)
            GoTo(*std::exchange(_chosenWay, {}));
    }
    _abilityPanelEditWindow->SetCommonMenu(false);
}

void AbilityPanelEditSequence::OnOpenCharaInfo(const Ref<PlayerStyleData>& style)
{
    if (IsStyleSelect() || IsPanelEdit())
        Do({this, [this, style] { return ShowCharaInfo(style); }});
}

// The coat is taken by value, because the routine outlives the handler that was given a reference.
Routine AbilityPanelEditSequence::ShowCharaInfo(Ref<PlayerStyleData> style)
{
    // Coats the player hasn't been joined by are left out of those the page can change to.
    std::vector<CharacterInformation::ChangeSetting> others;
    for (const auto& other : _styleSelectList->GetCurrentList())
        if (IsJoined(other))
            others.push_back({.Mode = CharacterInformation::Mode::AbilityPanel, .Unit = GetMember(other)});
    const auto page = Instantiate<CharacterInformation>(_characterInformation);
    CharacterInformation::Setting setting;
    setting.Mode = CharacterInformation::Mode::AbilityPanel;
    setting.Unit = GetMember(style);
    setting.SortOrder = _canvas->Order + 1;
    setting.ChangeSettingList = std::move(others);
    page->Initialize(std::move(setting));
    _abilityPanelEditWindow->SetCommonMenu(true);
    co_yield WaitForWindow(_canvas, page);
    _abilityPanelEditWindow->SetCommonMenu(false);
    // Over another screen the list page isn't shown and needs no refresh.
    if (!_request)
        _styleSelectList->Refresh();
    // Reads the remaining points anew, so that changes made on the page above are seen here.
    if (_page == Page::PanelEdit)
        _abilityPanelEditWindow->UpdatePoints();
}

// ---- the first visit

Routine AbilityPanelEditSequence::ShowTutorial()
{
    const auto tutorials = TutorialManager::Instance();
    if (tutorials
        && tutorials->GetNeedTutorial(MstTutorialSceneTypeEnum::AabilityPanelEdit, {})
            == MstTutorialTypeEnum::AbilityPanelEdit)
    {
        // Teach can stop early, so what it locks is released here and not at its end.
        co_yield Teach();
        TutorialManager::LetGo(); // also when there was nothing to tap
        _styleSelectList->SetScrollEnable(true);
        _styleSelectList->ResetButton();
        _abilityPanelEditWindow->ResetPanelEdit();
    }
    // Reached with or without a lesson, once the first visit has settled.
    AppTimeUtil::EnableCheckRelogin = true;
}

// Patches that have just opened are shown until the player taps. A routine of its own is stepped after the board: no
// touch gets in between, such as one that spends all points.
Routine AbilityPanelEditSequence::LetSeeNewPanels(Answer<bool> isSeen)
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->SetTransparentBlock(false);
    // The window is busy while the cut-in that ShowBoard started is running. The block returns
    // before the answer is given, so Teach doesn't go on with an open screen.
    while (!_abilityPanelEditWindow->IsIdle())
        co_yield Frame();
    tutorials->SetTransparentBlock(true);
    *isSeen = true;
}

Routine AbilityPanelEditSequence::Teach()
{
    const auto& master = Master();
    const auto tutorials = TutorialManager::Instance();
    const auto lesson = GetRecord(master.Get<MstTutorialParamRecord>(), MstTutorialTypeEnum::AbilityPanelEdit);
    const auto style = master.Get<MstPlayerStyleRecord>().Get(lesson->StyleId);
    // A missing coat looks up set 0, and without a record the lesson ends before anything is
    // locked.
    const auto panel = GetAbilityPanelSetRecord(master.Get<MstAbilityPanelSetRecord>(),
        style ? style->AbilityPanelSetId : 0, lesson->PlayerRarityId, lesson->AbilityPanelId);
    if (!panel)
        co_return;
    // Focus gets one frame to move the list before scrolling is turned off.
    _styleSelectList->Focus(lesson->StyleId);
    co_yield Frame();
    _styleSelectList->SetScrollEnable(false);
    if (NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->HideAndWaitFinish(false);

    tutorials->SetExternalInput(false);
    tutorials->SetTransparentBlock(true);
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::AbilityPanelEdit_01);
    // Without a button to tap there is nothing to wait for; ShowTutorial then cleans up.
    const auto button = _styleSelectList->SetButtonForTutorial(lesson->StyleId);
    if (!button)
        co_return;
    co_yield WaitForTaughtTap(button);
    co_yield OpenStyle(lesson->StyleId);
    // Both routines share this answer: LetSeeNewPanels runs beside this one and writes it, and the
    // loop below waits for it.
    const Answer<bool> isSeen;
    Run(LetSeeNewPanels(isSeen));
    while (!*isSeen)
        co_yield Frame();
    co_yield _abilityPanelEditWindow->TutorialAbilityPanelUpgrade(panel);
    // Nothing waits for a tap on the menu here. The button is framed, a message follows, and both
    // are left out when there is no button.
    if (const auto menu = _commonMenuObject->GetOpenButton())
    {
        auto frame = TutorialManager::RectBlockSetting::Around(menu);
        frame.EnableFullBlock = true;
        co_yield tutorials->ShowRectBlock(frame);
        co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::AbilityPanelEdit_05);
    }
}

} // namespace App
