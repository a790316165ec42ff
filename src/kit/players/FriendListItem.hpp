#pragma once
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/marks/RarityIconList.hpp"
#include "kit/players/TitleIcon.hpp"
#include "records/user/profile_names.hpp"
#include "ui/AppToggle.hpp"

#include <optional>

namespace App
{

// Another player, as a row of any list: friend/FriendListItem.json. It tells its owner what was tapped and does nothing
// itself.
class FriendListItem final : public QelComponent
{
public:
    enum class DispMode // which buttons there are
    {
        List, // friends
        Notification, // they ask
        Search,
        Rescuee,
        Rescuer,
        Summarize, // marked one by one, to ask several at once
        Friend, // the same list; this one is a friend already
        SnsPortal
    };
    enum class ButtonType
    {
        SNS,
        Profile,
        Favorite,
        Release,
        Approve,
        Reject,
        Apply,
        Back,
        Check,
        Good
    };
    using TapCallback = Callback<void(ButtonType, FriendListItem*)>;

    void Initialize(const Ref<FriendData>& friendData, DispMode dispMode, const TapCallback& callback);
    void UpdateDisp(); // the buttons

    void SetDispGoodButton(bool isShown);
    void SetDispProfileButton(bool isShown);
    void SetTag(const std::string& text, std::optional<Colour> colour = {}); // an empty one changes nothing
    void SetChecked(bool isOn);
    bool IsCheck() const { return _applyToggle->IsOn(); }
    void SetCheckedGood(bool isLiked); // once; it can't be taken back
    bool IsCheckGood() const { return _liked; }
    const Ref<FriendData>& GetFriendData() const { return _friendData; }

    static std::string ShortenMessage(const std::string& message); // to one short line

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _isIdle = true; }

    void ShowProfile(const ProfileDisplayData& profile);
    void ShowNobody();
    void ShowFavorite(bool isFavorite);
    void OnTap(AppButton* button, ButtonType type);
    void OnTapFavorite();
    void OnCheckApply(bool isOn);

    Handle<Image> _favoriteIcon;
    Handle<Label> _nameText, _messageText, _loginTimeText, _totalLevel, _textTag;
    Handle<SceneObject> _nullCharaIcon, _nullRarityIconList, _nullTag;
    Handle<CharacterIcon> _characterIcon;
    Handle<RarityIconList> _rarityIconList;
    Handle<TitleIcon> _titleIcon;
    Handle<ContributionRankIcon> _contributionRankIcon;
    Handle<ColorContainer> _contributionRankNameColorContainer;
    std::string _favoriteOn, _favoriteOff; // pictures
    Handle<AppButton> _snsButton, _snsNewButton, _profileButton, _favoriteButton, _releaseButton, _approveButton,
        _rejectButton, _applyButton, _backButton, _likeButton;
    Handle<SceneObject> _objLikeOn, _objLikeOff, _objFriend, _objApplyToggle, _objApplyToggleOn;
    Handle<AppToggle> _applyToggle;

    Ref<FriendData> _friendData;
    DispMode _dispMode = DispMode::List;
    TapCallback _callback;
    bool _liked = false;
    bool _isIdle = false; // a row that was just filled with somebody else takes no tap meant for the last one
};

} // namespace App
