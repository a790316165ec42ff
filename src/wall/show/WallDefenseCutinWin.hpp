#pragma once
#include "kit/players/TitleIcon.hpp"
#include "records/user/profile_names.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "wall/show/WallDefenseCutin.hpp"
#include "wall/show/WallDefenseCutinWinItem.hpp"

namespace App
{

class WallDefenseTargetListItem;

// A foe that others have fought, too, is gone. First what it was, then who was there, then what it has brought:
// wall/CutinWin01.json, and wall/CutinWin02.json for the greatest ones.
class WallDefenseCutinWin final : public WallDefenseCutin
{
public:
    void Initialize(const Ref<WalldefenseHelpNotification>& helpNotification);
    bool IsLike() const { return _liked; }
    int64_t GetMvpUserId() const { return _mvpUserId; } // 0 while nobody knows them

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    Routine Play() override;

    void ShowMvp(int64_t userId);
    void ShowResult();
    void OnTapLike();
    void OnTapTwitter();

    std::vector<Handle<WallDefenseCutinWinItem>> _wallDefenseCutinWinItems;
    Handle<TitleIcon> _titleIcon; // of whoever did the most
    Handle<Label> _textTitle, _textMessage, _textEnemyType, _textEnemyName, _textTotalChain, _textAttackerCount,
        _textTime;
    Handle<AppButton> _likeButton, _buttonTwitter;
    Handle<CaptureScreenButton> _captureButton;
    Handle<SceneObject> _objLikeOn, _objLikeOff;
    Handle<WallDefenseTargetListItem> _targetListItem;

    Ref<WalldefenseHelpNotification> _data;
    Ref<ProfileDisplayData> _mvp;
    int64_t _mvpUserId = 0;
    bool _liked = false;
};

} // namespace App
