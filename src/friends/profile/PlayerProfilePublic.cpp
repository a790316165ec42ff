/*
 * Fills the public page of a player and runs the changes they can make to their own. Initialize
 * keeps mode and profile and must come before SetFriendData and the getters, which read them.
 * Numbers come partly from the given profile and partly from the player's live data, depending on
 * the mode. The editing routines end in OnChange, after which Initialize is expected again with
 * the new profile.
 */
#include "friends/profile/PlayerProfilePublic.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/Platform.hpp"
#include "home/SelectFavoriteStyleWindow.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/players/ProfileText.hpp"
#include "kit/players/TitleEditWindow.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "storage/AppPrefs.hpp"

#include <numeric>

namespace App
{

HOVRA_COMPONENT(ProfileTextItem)
HOVRA_COMPONENT(PlayerProfilePublic)

using Words = MstMessageTypeEnum;

void PlayerProfilePublic::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_person, _charaFaceIcon, _friendIcon, _favoriteFriendOn, _userNameText,
        _contributionRankNameColorContainer, _contributionRankIcon, _titleIcon, _rankNumTextItem, _loginNumTextItem,
        _charaLvSumItem, _snsPointNumTextItem, _messageTextItem, _friendCodeTextItem, _userNameEditButton,
        _titleEditButton, _messageEditButton, _selectFavoriteStyleButton, _friendCodeCopyButton, _friendRequestButton));
}

void PlayerProfilePublic::WhenCreated()
{
    // Taken before ShowName first recolours the label; later the original tint could no longer be
    // read from it.
    _userNameColour = _userNameText->Tint;
    const auto editMessage = [this]
    {
        return EditProfileText(
            {.Name = Words::SelfMessage, .Field = &ProfileData::Message, .MaxLength = MessageMaxLength}, OnChange);
    };
    OnTap(_userNameEditButton, {this, &PlayerProfilePublic::EditUserName});
    OnTap(_messageEditButton, {this, editMessage});
    OnTap(_titleEditButton, {this, &PlayerProfilePublic::EditTitle});
    OnTap(_selectFavoriteStyleButton, {this, &PlayerProfilePublic::SelectFavoriteStyle});
    // The lambda looks up OnTapFriendRequest at the tap. Handing over the callback itself would
    // fix whatever it holds at creation.
    OnTap(_friendRequestButton, {this, [this] { return OnTapFriendRequest(); }});
    UIUtil::AddListener(_friendCodeCopyButton, {this, &PlayerProfilePublic::CopyFriendCode});
}

// ---- who it is

void PlayerProfilePublic::Initialize(ProfileMode mode, const Ref<ProfileDisplayData>& profile)
{
    _mode = mode;
    _profile = profile;
    const bool isSelf = mode == ProfileMode::Self;
    for (const auto& button :
        {_userNameEditButton, _titleEditButton, _messageEditButton, _selectFavoriteStyleButton, _friendCodeCopyButton})
        UIUtil::SetDisplay(button, isSelf);

    const int64_t styleId = profile->PublicFavoriteStyle;
    const auto images = GetRecords(Master().Get<MstPlayerImageRecord>(), styleId);
    // A chosen image wins; 0 means none, and the style's first image steps in. With 0 chosen and
    // images 12 and 13 this gives 12, with 13 chosen it gives 13, and with no images at all it
    // stays 0.
    const int64_t imageId = profile->PublicFavoriteStyleImage || images.empty() ? profile->PublicFavoriteStyleImage
                                                                                : images.front()->Id; // none chosen yet
    // exchange stores the new id and returns the old one, so the picture is shown anew just when
    // it differs. The initial -1 lets even an id of 0 through the first time.
    if (std::exchange(_imageId, imageId) != imageId)
        _person->Show(imageId);
    SpriteManager::SetStyleFace(_charaFaceIcon, styleId, imageId, _styleFaceLoadInfo);
    ShowName(*profile);
    ShowNumbers(*profile);
}

void PlayerProfilePublic::ShowName(const ProfileDisplayData& profile)
{
    Colour colour;
    // Ranks without a colour of their own get the label's original tint, which also clears the
    // colour left by a profile shown before.
    if (!_contributionRankNameColorContainer->TryGetColor(
            GetContributionRankUserNameColorContainerName(profile.ContributionRank), colour))
        colour = _userNameColour;
    UIUtil::SetText(_userNameText, profile.UserName);
    UIUtil::SetColor(_userNameText, colour);
    _contributionRankIcon->Initialize(profile.ContributionRank);
    _titleIcon->SetTitle(profile.TitleId);
}

void PlayerProfilePublic::ShowNumbers(const ProfileDisplayData& profile)
{
    const auto show = [](ProfileTextItem* item, Words title, const std::string& value)
    { item->Initialize(value, Message::Get(title)); };
    show(_rankNumTextItem, Words::Rank, std::to_string(profile.UserLv));
    show(_loginNumTextItem, Words::LoginNum, std::to_string(profile.LoginCountSum));
    show(_charaLvSumItem, Words::TotalCharaLevel, std::to_string(GetCharaLvSum()));
    show(_snsPointNumTextItem, Words::SnsPoint, std::to_string(profile.TweetPointSum));
    show(_messageTextItem, Words::SelfMessage, profile.Message);
    show(_friendCodeTextItem, Words::FriendId, StringExtensions::WithComma(GetFriendCode()));
}

int64_t PlayerProfilePublic::GetFriendCode() const
{
    // The player's own code comes from the network session, not from the profile.
    return _mode == ProfileMode::Self ? NetworkManager::FriendCode : _profile->FriendCode;
}

int64_t PlayerProfilePublic::GetCharaLvSum() const
{
    const auto& charas = Hub()->User().Charas;
    // For the player's own page the levels are added up from the characters held now, so levels
    // 10, 20 and 5 show 35. The int64_t start value keeps the sum in 64 bits.
    return _mode == ProfileMode::Other ? _profile->CharaLvSum
                                       : std::accumulate(charas.begin(), charas.end(), int64_t(0),
                                             [](int64_t sum, const auto& chara) { return sum + chara->Lv; });
}

void PlayerProfilePublic::SetFriendData(FriendStatus status)
{
    const auto held = Hub<ShopAndFriends>()->GetFriendData(_profile->UserId);
    // Needs both the status and an entry in the friend data. As held may be null, the favourite
    // mark below reads it only after isFriend has proved true.
    const bool isFriend = status == FriendStatus::Friend && held;
    UIUtil::SetDisplay(_friendIcon, isFriend);
    UIUtil::SetDisplay(_favoriteFriendOn, isFriend && held->IsFavorite);
    // Relies on the order of FriendStatus: Friend, Offered and Stranger get the button, Invalid
    // and Self don't.
    UIUtil::SetDisplay(_friendRequestButton, status >= FriendStatus::Friend);
    UIUtil::SetText(_friendRequestButton,
        Message::Get(status == FriendStatus::Friend ? Words::FriendRemove
                : status == FriendStatus::Offered   ? Words::FriendOffered
                                                    : Words::FriendApply));
}

// ---- what the player changes

Routine PlayerProfilePublic::EditUserName()
{
    const auto tell = [this]
    {
        // Part of the completion callback, so opening the editor alone doesn't switch off the
        // recommendation to change the name.
        AppPrefs::SetDisableRecommendChangeUserName();
        OnChange();
    };
    return EditProfileText(
        {.Name = Words::UserName, .Field = &ProfileData::UserName, .MaxLength = UserNameMaxLength}, {this, tell});
}

Routine PlayerProfilePublic::EditTitle()
{
    co_yield TitleEditWindow::Show(Windows);
    OnChange();
}

Routine PlayerProfilePublic::SelectFavoriteStyle()
{
    const auto window = Instantiate<SelectFavoriteStyleWindow>(Template::Find("profile/PortraitWindow"), Windows);
    // Shared with OnClose, which holds a copy of it. Empty means the window is still open; the
    // loop below tests for a value, so an answer of false ends it too.
    const Answer<std::optional<bool>> isChanged;
    window->OnClose = {Always, [isChanged](bool isChange) { *isChanged = isChange; }};
    window->Initialize(SelectFavoriteStyleWindow::Mode::Profile);
    while (!*isChanged)
        co_yield Frame();
    window->GetSceneObject()->Destroy();
    // Compares the style on show with the one held now, so it has to come before OnChange, which
    // may bring a new profile. Another image of the same style gives no message.
    if (_profile->PublicFavoriteStyle != Hub()->User().Profile->PublicFavoriteStyle)
        SimpleInformation::Tell(Message::Get(Words::ChangeResult, {Message::Get(Words::IconCharacter)}));
    OnChange();
}

void PlayerProfilePublic::CopyFriendCode()
{
    // Plain digits, without the commas that the page shows.
    SetClipboardText(std::to_string(GetFriendCode()));
    SimpleInformation::Tell(Words::MsgCopyClipboard);
}

} // namespace App
