#pragma once
#include "kit/players/FriendListItem.hpp"

namespace App
{

// Somebody was there: what they did, what it earned, and a heart for it. friend/SnsPortalListItem.json
class SnsPortalListItem final : public QelComponent
{
public:
    Callback<void()> OnClickGood;
    Callback<void(FriendListItem::ButtonType button)> OnClickFriend;

    void Initialize(const SnsHistoryData& history, Time lastCheckTime);
    void SetGoodFinish(); // just now

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowPresenter(const SnsHistoryData& history);

    Handle<SceneObject> _newMark, _ownInfo, _friendIcon, _goodFinish, _goodBalloon;
    Handle<FriendListItem> _friendListItem;
    Handle<Label> _point, _message, _goodPoint;
    Handle<AppButton> _goodButton;
};

} // namespace App
