/*
 * Runs the screen on which a coat gets its next star, panel points or a join order. Begin opens
 * the style named by a request, or shows the list to pick from. OpenStyle chooses one of three
 * windows, or a refusal, from the style's state; ShowWindow then holds that routine until the
 * window closes, after which the list returns or the screen below is told. _window is set for just
 * that time, and the back button and the menu turn to it first.
 */
#include "growth/stars/RarityBreakSequence.hpp"

#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "crew/info/StylePages.hpp"
#include "crew/ShopHooks.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/Refusal.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/SceneFields.hpp"
#include "growth/panels/AbilityPanelEditRequest.hpp"
#include "growth/stars/RarityBreakUtil.hpp"
#include "growth/stars/WorldQuests.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/style/Styles.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakSequence)

namespace
{

// As the player would have it, for one that isn't there yet.
Ref<PlayerStyleData> FindStyle(int64_t styleId)
{
    if (const auto style = GetStyleData(&Hub()->User(), styleId))
        return style;
    const auto& master = Master();
    const auto record = master.Get<MstPlayerStyleRecord>().Get(styleId);
    const int64_t rarity = FieldOf(record, &MstPlayerStyleRecord::InitRarityId);
    // Nothing is written to the user's data: a style the player doesn't have gets an object of its
    // own, with the stars it would start with and the picture for them.
    return MakeRef<PlayerStyleData>(PlayerStyleData{
        .StyleId = styleId, .InitRarityWhenAcquisition = rarity, .ImageId = GetDefaultImageId(record, master, rarity)});
}

} // namespace

void RarityBreakSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _titleText, _backButton, _styleSelectList, _rarityBreakQuestOpen, _getPanelPointWindow,
        _joinOrderWindow, _headerStarOfFate, _headerPanelPoint, _starOfFateIcon, _panelPointIcon, _starOfFateNumText,
        _panelPointNumText, _commonMenuObject));
}

void RarityBreakSequence::WhenCreated()
{
    // Null when nothing was told. A request with OnTapBack makes this an overlay; one without it
    // only opens its style first and leads to the list afterwards.
    _request = FindWhatWasTold<CustomOpenSetting>();
    UIUtil::AddListener(_backButton, {this, &RarityBreakSequence::OnTapBack});
    // The three windows share one StarOfFate header. Each callback copies the window pointer,
    // because the loop variable is gone by the time it runs.
    for (StarWindow* window :
        std::initializer_list<StarWindow*>{_rarityBreakQuestOpen, _getPanelPointWindow, _joinOrderWindow})
    {
        window->OnTranslateShop = {this, [window] { ShopHooks::GotoShop(window->StyleId()); }};
        window->OnUpdateHeaderStarOfFate = {this, [this](bool enable, int64_t styleId, int64_t count)
            {
                UIUtil::SetDisplay(_headerStarOfFate, enable);
                // A window that hides its header sends style 0, for which there is no icon; the
                // old one stays in the hidden header.
                if (styleId > 0)
                    _starOfFateIcon->Initialize(GetSceneObject(), styleId);
                UIUtil::SetText(_starOfFateNumText, std::to_string(count));
            }};
    }
    _getPanelPointWindow->OnUpdateHeaderPanelPoint = {this, [this](bool enable, int64_t styleId, int64_t count)
        {
            UIUtil::SetDisplay(_headerPanelPoint, enable);
            if (styleId > 0)
                _panelPointIcon->InitializeByStyleId(GetSceneObject(), styleId);
            UIUtil::SetText(_panelPointNumText, std::to_string(count));
        }};
    _getPanelPointWindow->OnTranslateAbilityPanel = {this, [](int64_t styleId)
        {
            AbilityPanelEditRequest::CustomOpenSetting board;
            board.TargetStyleId = styleId;
            board.OnTapBack = {Always, [](bool) { GoTo(SceneDefine::StaticScene::AbilityPanelEdit); }}; // to its list
            GoTo(std::move(board));
        }};
    _rarityBreakQuestOpen->OnSetHeaderText = {this, [this](const std::string& title) { _titleText->Text = title; }};
    _joinOrderWindow->OnDispCamera = {this, [this](bool isShown) { _canvas->SetEnabled(isShown); }};
    _joinOrderWindow->OnTapCharaInfo = {this, &RarityBreakSequence::ShowCharaInfo};
    _joinOrderWindow->OnResetStyleList = {this, [this] { _styleSelectList->ResetPosition(); }};
    Hub<Styles>()->CheckRarityBreakBadge(true);
}

void RarityBreakSequence::WhenStarted() { Do({this, &RarityBreakSequence::Begin}); }

// ---- coming and going

Routine RarityBreakSequence::Begin()
{
    // An overlay takes its place in the drawing order from the request and leaves the music of the
    // screen below alone.
    if (IsOverlay())
        _canvas->Order = _request->SortOrder;
    else
        HomeVisit::PlayHomeBgm();
    co_yield HomeVisit::CheckReloginAndWait();
    // The list is set up even when a request keeps it hidden: ShowCharaInfo reads its current
    // styles, and a request without OnTapBack ends on it.
    SetupStyleList();
    _commonMenuObject->Initialize({.OpenCommonMenu = {this, &RarityBreakSequence::OpenMenu}});
    UIUtil::SetDisplay(_styleSelectList, !_request);
    if (_request)
    {
        // The loading cover isn't lifted here, since OpenStyle does that on each of its ways, once
        // there is a window or a refusal to show. The tutorials are left out when a style was
        // asked for.
        co_yield OpenStyle(FindStyle(_request->TargetStyleId));
        co_return;
    }
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield ShowTutorials();
}

Routine RarityBreakSequence::ShowTutorials()
{
    co_yield TutorialManager::ShowImageIfNeeded(
        MstTutorialSceneTypeEnum::StyleRarityBreak, MstTutorialTypeEnum::StyleRarityBreakIntroduction);
    if (!Hub<Styles>()->GetPartRarityBreakableStyleList().empty())
        co_yield TutorialManager::Instance()->ShowImage(MstTutorialTypeEnum::PartRarityBreakIntroduction);
}

void RarityBreakSequence::SetupStyleList()
{
    // A tap opens the style, a press shows its character page. Both routines take what they need
    // by value, so it outlives the callback that started them.
    _styleSelectList->Initialize({.Mode = StyleSelectListItem::Mode::RarityBreak,
        .OnTapItem = {this,
            [this](const Ref<PlayerStyleData>& style) { Do({this, [this, style] { return OpenStyle(style); }}); }},
        .OnPressItem = {this, [this](const Ref<PlayerStyleData>& style)
            { Do({this, [this, style] { return ShowCharaInfo(style->StyleId); }}); }},
        .OnOpenSortFilter = {this, [this] { return IsIdle(); }}});
}

void RarityBreakSequence::OnTapBack()
{
    // An open window comes first, because this screen is itself still busy in ShowWindow and
    // wouldn't count as idle. An overlay without a window ignores the button; it ends through
    // OpenStyle instead.
    if (_window)
        _window->Close();
    else if (IsIdle() && !IsOverlay())
    {
        HomeVisit::ForceOpenUpgradeMenu = true;
        GoTo(SceneDefine::StaticScene::Home);
    }
}

void RarityBreakSequence::OpenMenu()
{
    // While a window is open its own idleness decides, as this screen's routine is waiting for it
    // the whole time.
    if (_window ? _window->IsIdle() : IsIdle())
        _commonMenuObject->Show();
}

// ---- one style

Routine RarityBreakSequence::OpenStyle(Ref<PlayerStyleData> style)
{
    const auto& master = Master();
    // With most at 5, a playable and editable style at 3 gets the quest window while StarOfFate is
    // still to be paid, and once all is paid, the refusal that leads to a quest for star 4. At 5
    // it gets the panel point window, provided that 5 reaches PanelPointExchangeableRarity.
    const int64_t most = GetMaxRarity(GetStyleRecord(style), master), now = GetStyleRarityId(style->StyleId);
    // This test has to come first: a style that isn't playable yet is offered an order, whatever
    // its stars. One that is playable but not editable falls through to the refusal.
    if (!IsPlayable(style))
        co_yield ShowWindow(_joinOrderWindow, style->StyleId, MstMessageTypeEnum::JoinOrder);
    else if (IsPartyEditable(style) && now < most && !IsPayMaxStarOfFate(style, master))
        co_yield ShowWindow(_rarityBreakQuestOpen, style->StyleId, MstMessageTypeEnum::RarityBreak);
    else if (IsPartyEditable(style) && now >= most && now >= CalcPlayerStyle::PanelPointExchangeableRarity)
        co_yield ShowWindow(_getPanelPointWindow, style->StyleId, MstMessageTypeEnum::GetPanelPoint);
    else
    {
        // No window opens on this way, so the loading cover has to go before the dialog, which
        // would otherwise come up beneath or behind the wait.
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        co_yield Refuse(style, now < most);
    }

    // An overlay hands control back to its opener. Otherwise the list returns only if it was
    // hidden: after a refusal from the list it is still there, and playing it in again would be a
    // needless jump.
    if (IsOverlay())
        _request->OnTapBack(true);
    else if (!_styleSelectList->GetSceneObject()->IsActive())
        co_yield ShowStyleList();
}

Routine RarityBreakSequence::ShowWindow(Handle<StarWindow> window, int64_t styleId, MstMessageTypeEnum title)
{
    // A style opened by request finds the list already hidden, so there is no clip to wait for.
    if (_styleSelectList->GetSceneObject()->IsActive())
        co_yield _styleSelectList->PlayOut();
    UIUtil::SetDisplay(_styleSelectList, false);
    _titleText->Text = Message::Get(title);
    // Set before Open, so that back and menu reach the window from its first frame.
    _window = window;
    window->Open(styleId);
    NowLoading::Instance()->Hide(); // it comes in meanwhile
    // Open sets the style id at once, so this holds until the window leaves. An id below 1 is not
    // opened and ends the loop immediately; a window with nothing to offer closes itself and ends
    // it too.
    while (window->IsOpen())
        co_yield Frame();
    _window = nullptr;
}

Routine RarityBreakSequence::ShowStyleList()
{
    _titleText->Text = Message::Get(MstMessageTypeEnum::RarityBreak);
    UIUtil::SetDisplay(_styleSelectList, true);
    // Stars may have changed while the list was hidden, so it is refreshed before it plays in.
    _styleSelectList->Refresh();
    co_yield _styleSelectList->PlayIn();
}

Routine RarityBreakSequence::Refuse(Ref<PlayerStyleData> style, bool hasMoreStars)
{
    // This is a plain function that passes on the routine of the chosen answer, so the caller
    // waits for that one directly.
    if (!IsPartyEditable(style))
    {
        // The short notice is for a suspended character in the full screen. It isn't waited for:
        // the empty routine lets OpenStyle go on at once. All others, and an overlay in each case,
        // get the dialog.
        if (style->CurCharaStatus != CharaData::CharaStatus::Suspend || IsOverlay())
            return RarityBreakUtil::TellNotEditable();
        const auto chara = GetChara(Master(), style->StyleId);
        SimpleInformation::Tell(Message::Get(MstMessageTypeEnum::MsgUnselectedChara, {GetDisplayName(chara)}));
        return {};
    }
    // OpenStyle has already sent unpaid styles to their window, so here only the quest is left. A
    // style at 3 asks for star 4.
    if (hasMoreStars)
        return OfferQuest(style->StyleId, GetStyleRarityId(style->StyleId) + 1);
    return DialogManager::OpenModal(MakeRefusal(Message::Get(MstMessageTypeEnum::CannotGetPanelPoint),
        Message::Get(MstMessageTypeEnum::NotExchangeablePanelPoint)));
}

// All stars are paid; what is missing is a memory on the coast.
Routine RarityBreakSequence::OfferQuest(int64_t styleId, int64_t rarityId)
{
    // Checked before the question, so that the player isn't asked about a quest that can't be
    // entered yet.
    if (const auto lock = GetWorldQuestLock())
    {
        co_yield DialogManager::OpenModal(MakeRefusal(Message::Get(MstMessageTypeEnum::LockWorldQuest), lock.Message));
        co_return;
    }
    const auto& master = Master();
    // With a maximum of 5, going for 5 names the last star's quest in the question, going for 4
    // the ordinary one.
    const bool isLast = rarityId >= GetMaxRarity(master.Get<MstPlayerStyleRecord>().Get(styleId), master);
    if (!co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::CannotGetPanelPoint),
            Message::Get(MstMessageTypeEnum::ConditionGetPanelPoint, {GetRarityBreakQuestWord(isLast)})))
        co_return;
    const auto quests = QuestEntry::GetRarityBreakQuest(styleId, rarityId);
    // Without a matching quest the id is 0; front() must not be called on an empty list.
    GoToWorldQuest(quests.empty() ? 0 : quests.front()->Id);
}

// ---- somebody's page

Routine RarityBreakSequence::ShowCharaInfo(int64_t styleId)
{
    if (!GetChara(Master(), styleId))
        co_return;
    const auto page = Instantiate<CharacterInformation>(Template::Find("crew/CharacterInformation"));
    // FindStyle also serves styles the player doesn't have, so their page can be opened too. The
    // list's current styles go along as the other pages.
    auto setting =
        MakeStylePages(FindStyle(styleId), _styleSelectList->GetCurrentList(), CharacterInformation::Mode::JoinOrder);
    // One above this canvas, which in an overlay carries the request's order: 20 there puts the
    // page at 21.
    setting.SortOrder = _canvas->Order + 1;
    page->Initialize(std::move(setting));
    co_yield WaitForWindow(_canvas, page);
}

} // namespace App
