/*
 * Shows the story tour button from the first notice until the rewards end. Initialize picks the
 * tour and stores its record in _tour and its times in _time; ShowNews and EachFrame work from
 * these two. An empty _tour means no button, and every path that needs the record tests it first.
 * When the time is up, EachFrame drops the tour and hides the button.
 */
#include "art/sprites/SpriteManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/StoryTours.hpp"
#include "menus/home/HomeButton.hpp"
#include "records/master/event.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/story_tour.hpp"
#include "records/user/ranking.hpp"

namespace App
{

// The way aboard the lantern ferry, while it lies in the harbour.
class StoryTourButton final : public HomeButton
{
public:
    void Initialize(bool isOpen, const std::string& lockMessage) override
    {
        HomeButton::Initialize(isOpen, lockMessage);
        // Only the first tour of the list is used, even if several overlap.
        const auto tours =
            EventWindows::GetEventTimeInfoList(false).GetInfoToRewardEndList(MstEventTypeEnum::StoryTour);
        // Stays empty as well when the master table has no row for the event, and the button is
        // hidden just the same.
        _tour = tours.empty() ? nullptr : Master().Get<MstStoryTourRecord>().Get(tours[0].EventId);
        GetSceneObject()->SetActive(bool(_tour));
        if (!_tour)
            return;
        _time = tours[0];
        SetTimeText();
        // The path comes through a callback. _loadInfo goes along with the picture's loading so
        // that WhenDestroyed can unload it.
        Hub<StoryTours>()->GetStoryTourAssetFolderPath(_tour->Id,
            {this, [this](const StoryTourAssetFolderPathList& paths)
                {
                    SpriteManager::SetStoryTourHomeImage(
                        _buttonImage, paths.StoryButtonFolderPath, _tour->Id, _loadInfo);
                }});
    }

    void ShowNews(bool isShown) override
    {
        GetSceneObject()->SetActive(isShown && _tour);
        // The test of _tour has to come first, as both reward checks dereference it.
        SetComBadge(isShown && _tour && (CanMaxOpenEventGacha() || CanReceiveReward()));
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(_buttonImage, _infoText));
    }

    void WhenDestroyed() override { _loadInfo.Unload(); }

    void EachFrame() override
    {
        if (!_tour)
            return;
        if (_time.IsInfoToRewardEnd())
            return SetTimeText();
        _tour = nullptr; // the next one comes with a login
        // Hides the button and clears the badge; with false as argument the checks that need a
        // tour are skipped.
        ShowNews(false);
    }

    // One line for the phase, one for the time. A playable tour without an end has no second line,
    // and the notice with its start date is what remains when neither play nor reward period
    // applies.
    void SetTimeText()
    {
        using enum MstMessageTypeEnum;
        if (_time.IsPlayable())
            _infoText->Text = Message::Get(EventPlayableInfo)
                + (DateTimeDef::IsInfinity(_time.EndTime) ? "" : "\n" + AppTimeUtil::GetRemainingString(_time.EndTime));
        else if (_time.IsPlayEndToRewardEnd())
            _infoText->Text =
                Message::Get(ReceiveRewardPeriod) + "\n" + AppTimeUtil::GetRemainingString(_time.RewardEndTime);
        else
            _infoText->Text = Message::Get(EventNotice) + "\n"
                + Message::Get(EventNoticeTime, {AppTimeUtil::GetMdHmString(_time.StartTime)});
    }

    // The lucky box can be drawn from as often as goes at once.
    bool CanMaxOpenEventGacha() const
    {
        return Hub<StoryTours>()
            ->GetBoxNumbers(Master().Get<MstEventGachaRecord>().Get(_tour->EventGachaId))
            .IsMaxOpenable();
    }

    // Reaching the mark is enough: 300 points against a NeedPoint of 300 give true. No tour info
    // or no next reward gives false.
    bool CanReceiveReward() const
    {
        const auto info = Hub<StoryTours>()->GetStoryTourInfo(_tour->Id);
        const auto next = Hub<StoryTours>()->GetNextReward(_tour);
        return info && next && info->TotalEventPoint >= next->NeedPoint;
    }

    Handle<Image> _buttonImage;
    Handle<Label> _infoText;
    SpriteManager::LoadInfo _loadInfo;
    Ref<const MstStoryTourRecord> _tour; // none while there is none
    // Filled only together with a tour, so read it only after testing _tour.
    EventTimeInfo _time;
};

HOVRA_COMPONENT(StoryTourButton)

} // namespace App
