#pragma once
#include "friends/profile/HashTagButton.hpp"
#include "net/api/WebApi.hpp"
#include "records/protocol/player.hpp"
#include "records/user/profile.hpp"

#include <optional>

namespace App
{

// Where else a player is to be found: their page on the microblog, if they show it, and their tags.
class PlayerProfileSns final : public ProfilePage
{
public:
    void Initialize(ProfileMode mode, const Ref<ProfileDisplayData>& profile); // also after each change
    bool IsOptionChange() const; // the player has chosen to show the page, or not to, and nobody knows yet
    AnswerTo<ProtocolSetProfileRequest> SendPublicTwitter();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool IsPublic() const;
    void ShowAccount();
    void OnTapPublic();
    Routine OpenTwitter();
    Routine ChangeCooperation();
    Routine EditHashTags();
    Routine TakeHashTag(std::string hashTag);

    std::vector<Handle<HashTagButton>> _hashTagButtons;
    Handle<AppButton> _openTwitterButton, _publicButton, _cooperationButton;
    Handle<SceneObject> _publicSetOn, _publicSetOff, _cooperationSetOn, _cooperationSetOff;
    Handle<SceneObject> _shareInfo; // who sees all this

    ProfileMode _mode{};
    Ref<ProfileDisplayData> _profile;
    std::optional<bool> _isPublic; // as the player has chosen here
};

} // namespace App
