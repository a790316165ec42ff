/*
 * Shows the player's private picture with its words and lets them change both. WhenCreated wires
 * the buttons once; Initialize can run again and again, filling the page and the full-screen view
 * from the given profile. The editing routines change nothing on the page themselves: they end in
 * OnChange, and the page is up to date after the next Initialize.
 */
#include "friends/profile/PlayerProfilePrivate.hpp"

#include "album/AlbumWindow.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/HubBase.hpp"
#include "kit/players/ProfileText.hpp"
#include "kit/tutorial/NameEntryDialogContent.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/progress.hpp"

namespace App
{

HOVRA_COMPONENT(PlayerProfilePrivate)

using Words = MstMessageTypeEnum;

void PlayerProfilePrivate::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_stillImage, _noSpoilerIcon, _commentCharaChangeButton, _commentChangeButton, _selectPhotoButton,
        _heroNameChangeButton, _fullScreenButton, _myComment, _textColor, _emptyTextColor, _privateFullScreen));
}

void PlayerProfilePrivate::WhenCreated()
{
    // Takes the text's description by value, as the tap comes long after WhenCreated has returned.
    // OnChange is read through this at the tap, so it may be set after creation.
    const auto edit = [this](AppButton* button, const ProfileText& text)
    { OnTap(button, {this, [this, text] { return EditProfileText(text, OnChange); }}); };
    edit(_commentCharaChangeButton,
        {.Name = Words::PrivateCommentChara,
            .Field = &ProfileData::PrivateCommentChara,
            .MaxLength = PrivateCommentCharaCount,
            .CanEmpty = true,
            .IsPublic = false});
    edit(_commentChangeButton,
        {.Name = Words::PrivateComment,
            .Field = &ProfileData::PrivateComment,
            .MaxLength = PrivateCommentCount,
            .CanEmpty = true,
            .IsPublic = false});
    OnTap(_selectPhotoButton, {this, &PlayerProfilePrivate::SelectPhoto});
    const auto changeHeroName = [this]
    {
        return DialogManager::OpenModal(NameEntryDialogContent::MakeSetting(
            NameEntryDialogContent::Mode::Profile, {this, [this](std::string) { OnChange(); }}));
    };
    OnTap(_heroNameChangeButton, {this, changeHeroName});
    UIUtil::AddListener(_fullScreenButton, {this, [this] { UIUtil::SetDisplay(_privateFullScreen, true); }});
}

void PlayerProfilePrivate::Initialize(const ProfileData& profile)
{
    // Comes before the early return below, so the words appear even without a picture.
    ShowComment(profile);
    // Null when the player doesn't hold the chosen still. Then image, full-screen button and icon
    // all stay hidden, and the full-screen view isn't filled.
    const auto held = GetStillData(&Hub()->User(), profile.PrivatePhoto);
    const MasterdataAccessor& master = Master();
    const auto still = master.Get<MstStillRecord>().Get(profile.PrivatePhoto);
    // Depends on the server's time, so the same picture can change from withheld to shareable
    // between two calls. A still without a master record counts as not shareable.
    const bool isShareable = still && IsSnsBroadcastAllow(still, master, TimeUtil::ServerTime());
    UIUtil::SetDisplay(_stillImage, false);
    UIUtil::SetDisplay(_fullScreenButton, bool(held));
    UIUtil::SetDisplay(_noSpoilerIcon, held && !isShareable);
    if (!held)
        return;
    SpriteManager::SetDramaOverlayImage(_stillImage, held->StillId, _loadInfo);
    // Gets the profile as it is, without the default words that ShowComment puts in for empty
    // ones.
    _privateFullScreen->Initialize(profile, *held, isShareable);
}

Routine PlayerProfilePrivate::SelectPhoto()
{
    co_yield AlbumWindow::Show(Windows, AlbumWindow::Mode::Select);
    // Runs once the album's routine is over, without asking whether another picture was picked.
    OnChange();
}

void PlayerProfilePrivate::ShowComment(const ProfileData& profile)
{
    const std::string &comment = profile.PrivateComment, &speaker = profile.PrivateCommentChara;
    // Words and speaker fall back separately: with "Hi" and no speaker, "Hi" stands in _textColor
    // below a default speaker in _emptyTextColor.
    _myComment->Initialize(comment.empty() ? Message::Get(Words::DefaultPrivateComment) : comment,
        speaker.empty() ? Message::Get(Words::DefaultPrivateCommentChara) : speaker);
    _myComment->SetColorValueText(comment.empty() ? _emptyTextColor : _textColor);
    _myComment->SetColorTitleText(speaker.empty() ? _emptyTextColor : _textColor);
}

} // namespace App
