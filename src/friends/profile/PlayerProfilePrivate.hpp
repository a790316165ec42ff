#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "friends/profile/PlayerProfilePrivateFullScreen.hpp"
#include "friends/profile/ProfilePage.hpp"
#include "friends/profile/ProfileTextItem.hpp"
#include "records/user/profile.hpp"

namespace App
{

// What only the player sees: a picture out of the album, with words below it, and the hero's name.
class PlayerProfilePrivate final : public ProfilePage
{
public:
    void Initialize(const ProfileData& profile); // also after each change

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowComment(const ProfileData& profile);
    Routine SelectPhoto();

    Handle<Image> _stillImage;
    Handle<SceneObject> _noSpoilerIcon; // it isn't to be shown around yet
    Handle<AppButton> _commentCharaChangeButton, _commentChangeButton, _selectPhotoButton, _heroNameChangeButton;
    Handle<AppButton> _fullScreenButton;
    Handle<ProfileTextItem> _myComment;
    Colour _textColor, _emptyTextColor; // the latter while the player has written nothing
    Handle<PlayerProfilePrivateFullScreen> _privateFullScreen;

    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
