/*
 * Shows one player's profile as tabs over pages, and carries out what the pages ask for. Show
 * creates the window and waits until it is closed. Initialize fills the pages at once from the
 * given profile, then Load fetches destinies and friendship and opens the first tab. Pages hand
 * their tasks to this window's Do and report changes through OnChange, which leads to Refresh.
 * _page decides which page is displayed and whether the screen can be shared. Leaving passes
 * through SaveTwitterOption, so a choice made on the Sns page is sent first.
 */
#include "friends/profile/PlayerProfileWindow.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "menus/home/VarnelEntry.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(PlayerProfileWindow)

using Words = MstMessageTypeEnum;

Routine PlayerProfileWindow::Show(Handle<SceneObject> parent, Mode mode, Ref<ProfileDisplayData> profile, bool isNpc)
{
    const auto window = Instantiate<PlayerProfileWindow>(Template::Find("profile/PlayerProfileWindow"), parent);
    window->OnClose = {window, [window] { window->GetSceneObject()->Destroy(); }};
    window->Initialize(mode, profile, isNpc);
    co_yield WaitUntilClosed(window);
}

void PlayerProfileWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backButton, _tabs, _pages, _destinyTabLockIcon, _nullWindow, _captureScreenButton,
        _playerProfilePublic, _playerProfileSns, _playerProfilePrivate, _playerProfileDestiny, _rankingHistory));
}

void PlayerProfileWindow::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &PlayerProfileWindow::OnTapBack});
    // The index is cast straight to Page, so the tabs must be bound in the order of that enum:
    // index 0 opens Public, index 3 Destiny. It is captured by value, as i has moved on by the
    // time of a tap.
    for (size_t i = 0; i < _tabs.size(); ++i)
        UIUtil::AddListener(_tabs[i]->GetButton(), {this, [this, i] { OnTapTab(Page(i)); }});
    // The ranking history is not among these; it gets its parent and its callback in OnTapTab.
    for (ProfilePage* page : std::initializer_list<ProfilePage*>{
             _playerProfilePublic, _playerProfileSns, _playerProfilePrivate, _playerProfileDestiny})
    {
        page->Do = {this, &PlayerProfileWindow::Do};
        page->OnChange = {this, &PlayerProfileWindow::Refresh};
        page->Windows = _nullWindow;
    }
    // Runs when the player shares, not here, so it reads the page that is open at that moment.
    // CanShare lets through Public and Destiny alone, which is why two cases are enough.
    const auto share = [this]
    { return _page == Page::Destiny ? SnsContents::GetProfileDestiny() : SnsContents::GetProfilePublic(); };
    SnsManager::ShareFrom(_captureScreenButton, this, {this, share}, {this, [this] { return IsIdle() && CanShare(); }});
    _playerProfilePublic->OnTapFriendRequest = {this, &PlayerProfileWindow::ChangeFriendship};
}

void PlayerProfileWindow::Initialize(Mode mode, const Ref<ProfileDisplayData>& profile, bool isNpc)
{
    _mode = mode;
    _profile = profile;
    _isNpc = isNpc;
    // On somebody else's profile this callback stays unset.
    if (mode == Mode::Self)
        _playerProfileDestiny->OnTapToBookmark = {this, &PlayerProfileWindow::AskToBookmark};
    UIUtil::SetDisplay(_tabs[size_t(Page::Private)], mode == Mode::Self);
    // _page is still None here, which is 4 and lies past the last real page, so UpdateUi selects
    // no tab and displays no page until Load is through.
    Refresh();
    SetFriendStatus(FriendStatus::Invalid);
    UpdateUi();
    Do({this, &PlayerProfileWindow::Load});
}

void PlayerProfileWindow::Refresh()
{
    // The player's own profile is fetched again each time, since a change may have put another
    // record in place of the one held in _profile.
    if (_mode == Mode::Self)
    {
        _profile = Hub()->User().Profile;
        _playerProfilePrivate->Initialize(*Hub()->User().Profile);
    }
    _playerProfilePublic->Initialize(_mode, _profile);
    _playerProfileSns->Initialize(_mode, _profile);
    _playerProfileDestiny->Refresh(_profile->UserName);
}

// ---- what has to be asked for

Routine PlayerProfileWindow::Load()
{
    // The page itself tells from the results whether its tab is open. OnTapTab relies on that
    // answer.
    _isOpenDestinyTab = _playerProfileDestiny->Initialize(co_await LoadDestinies());
    UIUtil::SetDisplay(_destinyTabLockIcon, !_isOpenDestinyTab);
    // A failure in here is told to the player and ends only the inner routine, so the Public page
    // opens all the same, with the friend status still Invalid.
    co_yield LoadFriendStatus();
    _page = Page::Public;
    UpdateUi();
}

// Own results are worked out layer by layer, leaving out layers without one; those of others are
// requested. An NPC yields an empty list without a request, and so does a failed request once it
// has been told.
Reply<PlayerProfileDestiny::Results> PlayerProfileWindow::LoadDestinies()
{
    auto results = PlayerProfileDestiny::Results::Empty();
    if (_mode == Mode::Self)
    {
        for (const auto& layer : Hub()->User().WorldLayers)
            if (const auto result = Hub<Destinies>()->CalcBookmarkCheck(layer->WorldLayerId))
                results.push_back(result);
    }
    else if (!_isNpc)
    {
        const auto answer = co_await Hub<ShopAndFriends>()->GetFriendBookmarkResult(_profile->UserId);
        if (IsSuccess(answer))
            results = answer->CalcBookmarkResults;
        else
            co_yield DialogManager::TellFailure(answer);
    }
    co_return results;
}

// What is known locally is checked first, and the list of offers is requested only for a player
// who is neither oneself nor a friend. The id is compared too, because one's own profile can also
// be opened in Mode::Other. For an NPC who is no friend, or after a failure, the status stays as
// it was.
Routine PlayerProfileWindow::LoadFriendStatus()
{
    if (_mode == Mode::Self || _profile->UserId == Hub()->GetUserId())
        SetFriendStatus(FriendStatus::Self);
    else if (Hub<ShopAndFriends>()->IsFriend(_profile->UserId))
        SetFriendStatus(FriendStatus::Friend);
    else if (!_isNpc)
    {
        const auto answer = co_await Hub<ShopAndFriends>()->SendFriendOfferedList();
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            co_return;
        }
        const bool isOffered = std::ranges::any_of(answer->OfferedProfileDisplayData,
            [this](const auto& profile) { return profile->UserId == _profile->UserId; });
        SetFriendStatus(isOffered ? FriendStatus::Offered : FriendStatus::Stranger);
    }
}

// ---- pages

void PlayerProfileWindow::OnTapTab(Page page)
{
    // Event is exempt from the check for the same page, so a second tap on it sets the ranking
    // history up anew.
    if (!IsIdle() || (page == _page && page != Page::Event))
        return;
    // _page is left alone here, so the page that was open stays open behind the message.
    if (page == Page::Destiny && !_isOpenDestinyTab)
        return SimpleInformation::Tell(
            Message::Get(_mode == Mode::Self ? Words::NotOpenDestinyTabSelf : Words::NotOpenDestinyTabOther));
    _page = page;
    UpdateUi();
    if (page == Page::Event)
        _rankingHistory->Setup({.UserId = _profile->UserId,
            .IsOwn = _mode == Mode::Self,
            .IsShrink = true,
            .IsNpc = _isNpc,
            .RankingListParent = _nullWindow,
            .OnClickBack = {this, &PlayerProfileWindow::OnTapBack}});
}

void PlayerProfileWindow::UpdateUi()
{
    for (size_t i = 0; i < _tabs.size(); ++i)
    {
        _tabs[i]->Set(i == size_t(_page));
        UIUtil::SetDisplay(_pages[i], i == size_t(_page));
    }
    UIUtil::SetDisplay(_captureScreenButton, CanShare());
}

Routine PlayerProfileWindow::Leave()
{
    co_yield SaveTwitterOption();
    // Has to come last: the callback set in Show destroys this window.
    OnClose();
}

Routine PlayerProfileWindow::SaveTwitterOption()
{
    if (!_playerProfileSns->IsOptionChange())
        co_return;
    // Neither caller looks at how the request went, so a failed save does not keep the player from
    // leaving.
    co_yield DialogManager::TellFailure(co_await _playerProfileSns->SendPublicTwitter());
}

// The book opens where the towns can be called back.
Routine PlayerProfileWindow::AskToBookmark()
{
    if (co_await DialogManager::Ask(MakeQuestion(Words::ConfirmWindow, Message::Get(Words::MsgToReDoCaution)))
        != Dialog::ButtonType::Yes)
        co_return;
    // GoTo does not pass through Leave, so the choice has to be saved here as well.
    co_yield SaveTwitterOption();
    GoTo(VarnelEntry{.OpensBookmarkList = true});
}

// ---- friendship

void PlayerProfileWindow::SetFriendStatus(FriendStatus status)
{
    // The status is kept besides being displayed, because ChangeFriendship picks its words by it
    // and SendFriendship its request.
    _friendStatus = status;
    _playerProfilePublic->SetFriendData(status);
}

Routine PlayerProfileWindow::ChangeFriendship()
{
    // The cases must match those in SendFriendship, or the player would confirm one thing and send
    // another. With Offered, for example, the question is about approving and the request is
    // SendFriendReceive with true; whatever is neither Friend nor Offered counts as a new request.
    const auto [title, question, done] = _friendStatus == FriendStatus::Friend
        ? std::tuple(Words::TitleFriendRelese, Words::MsgFriendRelese, Words::MsgFriendRemoveResult)
        : _friendStatus == FriendStatus::Offered
        ? std::tuple(Words::TitleFriendRegist, Words::MsgFriendRegistApprove, Words::MsgFriendOfferedResult)
        : std::tuple(Words::FriendApply, Words::MsgFriendRequestConfirm, Words::MsgFriendRequestResult);
    if (co_await DialogManager::Ask(MakeQuestion(title, Message::Get(question))) != Dialog::ButtonType::Yes)
        co_return;
    if (const int32_t code = co_await SendFriendship(); !IsSuccess(code))
    {
        co_yield DialogManager::TellFailure(code);
        co_return;
    }
    SimpleInformation::Tell(done);
    // Read back from the hub instead of derived from the request: an approved offer turns into
    // Friend once the hub lists the player, while a request just sent leaves them a Stranger.
    SetFriendStatus(Hub<ShopAndFriends>()->IsFriend(_profile->UserId) ? FriendStatus::Friend : FriendStatus::Stranger);
}

// Reduces three kinds of answer to their code, so that ChangeFriendship can treat success and
// failure alike.
Reply<int32_t> PlayerProfileWindow::SendFriendship()
{
    const auto hub = Hub<ShopAndFriends>();
    switch (_friendStatus)
    {
    case FriendStatus::Friend: co_return CodeOf(co_await hub->SendFriendRemove(_profile->UserId));
    case FriendStatus::Offered: co_return CodeOf(co_await hub->SendFriendReceive(_profile->UserId, true));
    default: co_return CodeOf(co_await hub->SendFriendOfferList({_profile->UserId}));
    }
}

} // namespace App
