/*
 * Shows the player's stills on three tabs and lays a chosen one, picture or film, over the whole
 * window. All three albums report a tap to OnTapStill, which starts ShowPhoto or PlayMovie as a
 * routine. The button handlers don't end these routines directly: they set flags or stop the
 * player, and _shown tells them which of the two is open. In Select mode a picture can also be
 * sent as the profile's photo, after which the window closes.
 */
#include "album/AlbumWindow.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/cells/MainStoryAlbumSet.hpp"
#include "menus/home/HomeVisit.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"

namespace App
{

HOVRA_COMPONENT(AlbumWindow)

using Words = MstMessageTypeEnum;

void AlbumWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabRoots, _tabButtons, _backButton, _overlayBackButton, _executeButton, _titleText,
        _mainStoryContent, _emptyText, _mainStoryAlbumSet, _styleAlbum, _extraAlbum, _nullOverlay, _noSpoilerIcon,
        _stillImage, _movieImage));
}

void AlbumWindow::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &AlbumWindow::OnTapBack});
    UIUtil::AddListener(_overlayBackButton, {this, &AlbumWindow::OnTapOverlayBack});
    UIUtil::AddListener(_executeButton, {this, &AlbumWindow::OnTapExecute});
    // The index becomes the Tab, so the buttons and the roots must stand in the order of that
    // enum: 0 is MainStory, 1 Chara, 2 Extra.
    for (size_t i = 0; i < _tabButtons.size(); ++i)
        UIUtil::AddListener(_tabButtons[i],
            {this, [this, i](bool isOn)
                {
                    if (isOn)
                        OnTapTab(Tab(i));
                }});
    UIUtil::SetDisplay(_nullOverlay, false);
}

Routine AlbumWindow::Show(Handle<SceneObject> parent, Mode mode)
{
    const auto window = Instantiate<AlbumWindow>(Template::Find("album/AlbumWindow"), parent);
    // OnClose must be set before anything can close the window, as OnTapBack and SendPhoto call it
    // without a check.
    window->OnClose = {window, [window] { window->GetSceneObject()->Destroy(); }};
    window->Initialize(mode);
    co_yield WaitUntilClosed(window);
}

void AlbumWindow::Initialize(Mode mode)
{
    const std::string photo = Message::Get(Words::PrivatePhoto);
    UIUtil::SetText(
        _titleText, mode == Mode::Browse ? Message::Get(Words::Album) : Message::Get(Words::ChangeInfo, {photo}));
    UIUtil::SetDisplay(_executeButton, mode == Mode::Select);
    CreateMainStory(mode);
    // The callback comes before Initialize, since that refreshes the grid and the thumbnails take
    // over the callback as it stands then.
    _styleAlbum->OnTapIcon = {this, &AlbumWindow::OnTapStill};
    _styleAlbum->Initialize(mode);
    _extraAlbum->OnTapIcon = {this, &AlbumWindow::OnTapStill};
    // Without a picture of an event the tab can't be reached at all.
    UIUtil::SetDisplay(_tabButtons[size_t(Tab::Extra)], _extraAlbum->Initialize(mode));
    OnTapTab(Tab::MainStory);
    for (const StillThumbnail* still : _mainStoryContent->GetAllInChildren<StillThumbnail>(true))
        if (still->IsChosen())
            ScrollTo(still->GetSceneObject());
}

void AlbumWindow::CreateMainStory(Mode mode)
{
    bool isEmpty = true;
    for (const int64_t layerId : Hub<StoryMaps>()->GetReachedWorldLayer(false))
    {
        if (mode == Mode::Select && !Hub<Belongings>()->IsHaveMainStoryStill(layerId))
            continue; // nothing there can be chosen
        const auto set = Instantiate<MainStoryAlbumSet>(_mainStoryAlbumSet, _mainStoryContent);
        set->OnTapIcon = {this, &AlbumWindow::OnTapStill};
        // A set that has nothing to show is only switched off. The text for an empty page appears
        // if no set was filled, also when each layer was skipped above.
        if (set->Initialize(layerId, mode))
            isEmpty = false;
        else
            set->GetSceneObject()->SetActive(false);
    }
    UIUtil::SetDisplay(_emptyText, isEmpty);
}

void AlbumWindow::ScrollTo(const SceneObject* thumbnail)
{
    LayoutGroup::ArrangeBelow(_mainStoryContent); // the towns have no places yet
    const auto list = _mainStoryContent->GetInParents<ScrollRect>();
    const Rect area = _mainStoryContent->GetRect()->GetRect();
    // The part that doesn't fit into the view is what can be scrolled: a content of 1000 in a view
    // of 400 hides 600.
    const float view = list->Viewport->GetRect()->GetRect().Height, hidden = area.Height - view;
    const float place = Canvas::ToLocal(_mainStoryContent, Canvas::ToScreen(thumbnail)).Y - area.Y; // from below
    // Puts the thumbnail into the middle of the view, with 0 as the bottom and 1 as the top. With
    // the 600 from above, a place of 500 gives (500 - 200) / 600 = 0.5, while a place of 100 would
    // give less than 0 and is held at the bottom. If all fits, there is nothing to scroll and
    // nothing to divide by.
    if (hidden > 0)
        list->SetNormalizedPosition({0, std::clamp((place - view / 2) / hidden, 0.0f, 1.0f)});
}

// ---- pages

void AlbumWindow::OnTapTab(Tab tab)
{
    _tab = tab;
    for (size_t i = 0; i < _tabRoots.size(); ++i)
        UIUtil::SetDisplay(_tabRoots[i], i == size_t(tab));
    // Whoever comes back to the events starts at their first page again.
    if (tab != Tab::Extra)
        _extraAlbum->ResetState();
}

void AlbumWindow::OnTapBack()
{
    // Back undoes one layer at a time: first the picture or film, then a page of the event album,
    // and only then the window.
    if (_shown != Shown::None)
        return OnTapOverlayBack();
    // Back() of the event album already turns the page when it returns true, so it may be asked
    // only while its tab is open.
    if (IsIdle() && (_tab != Tab::Extra || !_extraAlbum->Back()))
        OnClose();
}

void AlbumWindow::OnTapStill(int64_t stillId)
{
    const auto still = Master().Get<MstStillRecord>().Get(stillId);
    if (still && still->Id >= 1)
        Do({this, [this, still] { return ShowStill(still); }});
}

Routine AlbumWindow::ShowStill(Ref<const MstStillRecord> still)
{
    return still->StillMediaType == MstStillMediaTypeEnum::Movie ? PlayMovie(still->StillMediaTypeValue)
                                                                 : ShowPhoto(still);
}

void AlbumWindow::SetOverlay(bool isShown)
{
    UIUtil::SetDisplay(_nullOverlay, isShown);
    OnSetCommonMenu(!isShown);
}

// ---- a picture

Routine AlbumWindow::ShowPhoto(Ref<const MstStillRecord> still)
{
    // A flag left over from the picture before would end the loop below at once.
    _isTapped = _isChosen = false;
    UIUtil::SetDisplay(_noSpoilerIcon, !IsSnsBroadcastAllow(still, Master(), TimeUtil::ServerTime()));
    SpriteManager::SetDramaOverlayImage(_stillImage, still->Id, _loadInfo);
    // With nothing to wait for, the overlay stays closed. Otherwise it opens only after the load,
    // so that the new picture is there from the start.
    if (!_loadInfo.LoadState)
        co_return;
    co_yield _loadInfo.LoadState;
    _shown = Shown::Photo;
    SetOverlay(true);
    while (!_isTapped)
        co_yield Frame();
    // From here on taps on the overlay do nothing, so the picture can't be sent twice while the
    // request runs.
    _shown = Shown::None;
    if (_isChosen)
        co_yield SendPhoto(still->Id); // it stays until the window goes
    SetOverlay(false);
}

void AlbumWindow::OnTapOverlayBack()
{
    if (_shown == Shown::Photo)
        _isTapped = true;
    else if (_shown == Shown::Movie)
        AskStopMovie();
}

void AlbumWindow::OnTapExecute()
{
    // Both flags are needed: the loop in ShowPhoto waits for the first alone and looks at the
    // second afterwards.
    if (_shown == Shown::Photo)
        _isTapped = _isChosen = true;
}

Routine AlbumWindow::SendPhoto(int64_t stillId)
{
    // If the picture is already the chosen one, or there is no profile, no request is made and the
    // window just closes.
    if (const auto& held = Hub()->User().Profile; held && held->PrivatePhoto != stillId)
    {
        // The changes go into a new profile, so the held one still names the old picture if the
        // request fails.
        const auto profile = MakeRef<ProfileData>(*held);
        profile->PrivatePhoto = stillId;
        profile->PrivateComment = profile->PrivateCommentChara = "";
        const auto answer = co_await Hub<AccountCommands>()->SendSetProfileData(profile);
        if (IsSuccess(answer))
            SimpleInformation::Tell(Message::Get(Words::ChangeResult, {Message::Get(Words::PrivatePhoto)}));
        co_yield DialogManager::TellFailure(answer);
    }
    // This is reached on success and on failure alike.
    OnClose();
}

// ---- a film

Routine AlbumWindow::PlayMovie(int64_t movieId)
{
    const std::string path = MoviePlayer::GetAppLoadPath(movieId);
    if (path.empty())
        co_return;
    // A film in the bundles may have to be downloaded first. Refusing or failing ends here, before
    // the music stops or the overlay opens.
    if (AssetBundleManager::Instance()->ExistsInBundles(path, true)
        && co_await DownloadManager::Instance()->DownloadConfirmDialog({path})
            != DownloadManager::DownloadResult::Success)
        co_return;
    AudioManager::StopBgmAll();
    UIUtil::SetDisplay(_noSpoilerIcon, false);
    UIUtil::SetDisplay(_stillImage, false);
    _shown = Shown::Movie;
    SetOverlay(true);
    UIUtil::SetDisplay(_movieImage, false); // until it has a first picture
    co_yield _moviePlayer.Play(
        _movieImage->GetSceneObject(), movieId, {this, [this] { UIUtil::SetDisplay(_movieImage, true); }});
    // The film is over or was stopped by AskStopMovie. The state is cleared before the overlay
    // goes, and the home's music starts again since all of it was stopped above.
    _moviePlayer.Clean();
    _shown = Shown::None;
    SetOverlay(false);
    HomeVisit::PlayHomeBgm();
}

void AlbumWindow::AskStopMovie()
{
    // The film rests while the question is open. Any button but Yes lets it go on.
    _moviePlayer.Pause(true);
    const auto dialog = MakeQuestion(Words::ConfirmWindow, Message::Get(Words::MsgMovieStopCaution));
    dialog->OnClick = {this, [this](Dialog::ButtonType button)
        {
            if (button == Dialog::ButtonType::Yes)
                _moviePlayer.Stop();
            else
                _moviePlayer.Pause(false);
        }};
    DialogManager::OpenModeless(dialog);
}

} // namespace App
