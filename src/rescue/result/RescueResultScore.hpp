#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "hub/event/RescueResultData.hpp"
#include "kit/events/EventCmnFriendActivity.hpp"
#include "kit/events/EventCmnResultRanking.hpp"
#include "kit/rescue/DungeonRescueeListItem.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

// Who came up, what each of them is worth, and what that adds up to. Whoever commands the rescues has something to say
// about it.
class RescueResultScore final : public QelComponent
{
public:
    void Setup(const RescueResultData& result);
    bool IsReady() const { return !_loadInfo.LoadState || _loadInfo.LoadState->IsDone(); } // the portrait is there
    Routine PlayScore();
    Routine PlayRanking();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetupRescueeIcons(const RescueResultData& result);
    void SetupScore(const RescuePointDetail& points);

    std::vector<Handle<DungeonRescueeListItem>> _rescueesItem;
    Handle<Image> _imgCommander;
    Handle<Label> _textFriendNum, _textBossScore, _textFloorRate, _textBonusRate;
    Handle<QelUITextCountUp> _textGainPoint, _textTotalPoint;
    Handle<SceneObject> _objBonus, _objRanking, _root;
    Handle<ClipPlayer> _anim; // "In"
    Handle<EventCmnResultRanking> _resultRanking;
    Handle<CaptureScreenButton> _captureButton; // on it
    Handle<EventCmnFriendActivity> _activityInfo;
    SpriteManager::LoadInfo _loadInfo;
    Ref<Shared::ActivityData> _activity;
    int64_t _rescueId = 0, _bestRanking = 0;
    bool _isEverybodySafe = false;
};

} // namespace App
