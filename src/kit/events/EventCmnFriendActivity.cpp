/*
 * Announces on screen what a friend has achieved in an event. Setup shows the panel, fills in the
 * friend's name, the mission and the face, and starts the animation, so one call does it all.
 */
#include "kit/events/EventCmnFriendActivity.hpp"

#include "core/Message.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventCmnFriendActivity)

void EventCmnFriendActivity::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _textTag, _textAchieveTitle, _textAchieveMission, _anim, _charaIcon));
}

void EventCmnFriendActivity::Setup(const Setting& setting)
{
    const auto& activity = setting.ActivityData;
    // Without an activity nothing is touched, so the panel keeps its current state.
    if (!activity)
        return;
    UIUtil::SetDisplay(_root, true);
    _textAchieveTitle->IsRich = false; // a player's name is no markup
    UIUtil::SetText(_textAchieveTitle, Message::Get(MstMessageTypeEnum::ActivityFriendAchieved, {activity->UserName}));
    UIUtil::SetText(_textAchieveMission,
        EventWindows::CreateMissionText(
            activity->EventType, activity->EventId, activity->MissionId, activity->MissionSubId));
    if (!setting.TagText.empty())
        UIUtil::SetText(_textTag, setting.TagText);
    UIUtil::PlaySafe(_anim, "In");
    // Queued behind "In" so that the entrance plays out before the resting clip.
    UIUtil::PlaySafeQueued(_anim, "Default", ClipPlayer::QueueMode::CompleteOthers);
    _charaIcon->InitializeByStyleId(GetSceneObject(), activity->StyleId);
}

} // namespace App
