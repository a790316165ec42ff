#pragma once
#include "art/living/LivingPicture.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "friends/profile/ProfilePage.hpp"
#include "friends/profile/ProfileTextItem.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/players/TitleIcon.hpp"
#include "records/user/profile.hpp"

namespace App
{

// What everybody may know of a player. Their own page has a pen beside whatever can be changed.
class PlayerProfilePublic final : public ProfilePage
{
public:
    enum class FriendStatus
    {
        Invalid, // nobody plays them, or it isn't known yet
        Self,
        Friend,
        Offered, // they ask the player
        Stranger
    };
    Callback<Routine()> OnTapFriendRequest;

    void Initialize(ProfileMode mode, const Ref<ProfileDisplayData>& profile); // also after each change
    void SetFriendData(FriendStatus status);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowNumbers(const ProfileDisplayData& profile);
    void ShowName(const ProfileDisplayData& profile);
    int64_t GetFriendCode() const;
    int64_t GetCharaLvSum() const;
    void CopyFriendCode();
    Routine EditUserName();
    Routine EditTitle();
    Routine SelectFavoriteStyle();

    Handle<LivingPicture> _person; // whom they like best
    Handle<Image> _charaFaceIcon;
    Handle<SceneObject> _friendIcon, _favoriteFriendOn;
    Handle<Label> _userNameText;
    Handle<ColorContainer> _contributionRankNameColorContainer;
    Handle<ContributionRankIcon> _contributionRankIcon;
    Handle<TitleIcon> _titleIcon;
    Handle<ProfileTextItem> _rankNumTextItem, _loginNumTextItem, _charaLvSumItem, _snsPointNumTextItem;
    Handle<ProfileTextItem> _messageTextItem, _friendCodeTextItem;
    Handle<AppButton> _userNameEditButton, _titleEditButton, _messageEditButton, _selectFavoriteStyleButton;
    Handle<AppButton> _friendCodeCopyButton, _friendRequestButton;

    ProfileMode _mode{};
    Ref<ProfileDisplayData> _profile;
    int64_t _imageId = -1;
    Colour _userNameColour; // of most players
    SpriteManager::LoadInfo _styleFaceLoadInfo;
};

} // namespace App
