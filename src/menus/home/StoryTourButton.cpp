#include "art/sprites/SpriteManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/StoryTours.hpp"
#include "menus/home/HomeButton.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"
#include "records/master/story_tour.hpp"
#include "records/user/item.hpp"
#include "records/user/ranking.hpp"

#include <numeric>

namespace App
{

// The way aboard the lantern ferry, while it lies in the harbour.
class StoryTourButton final : public HomeButton
{
public:
    void Initialize(bool isOpen, const std::string& lockMessage) override
    {
        HomeButton::Initialize(isOpen, lockMessage);
        const auto tours =
            EventWindows::GetEventTimeInfoList(false).GetInfoToRewardEndList(MstEventTypeEnum::StoryTour);
        _tour =
            tours.empty() ? nullptr : MasterdataAccessor::Instance().Get<MstStoryTourRecord>().Get(tours[0].EventId);
        GetSceneObject()->SetActive(bool(_tour));
        if (!_tour)
            return;
        SetTimeText(tours[0]);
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
        SetComBadge(isShown && _tour && (CanMaxOpenEventGacha() || CanReceiveReward()));
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(_buttonImage, _infoText));
    }

    void WhenDestroyed() override
    {
        _loadInfo.Unload();
        HomeButton::WhenDestroyed();
    }

    void SetTimeText(const EventTimeInfo& tour)
    {
        using enum MstMessageTypeEnum;
        if (tour.IsPlayable())
            _infoText->Text = Message::Get(EventPlayableInfo)
                + (DateTimeDef::IsInfinity(tour.EndTime) ? "" : " " + AppTimeUtil::GetRemainingString(tour.EndTime));
        else if (tour.IsPlayEndToRewardEnd())
            _infoText->Text =
                Message::Get(ReceiveRewardPeriod) + " " + AppTimeUtil::GetRemainingString(tour.RewardEndTime);
        else
            _infoText->Text = Message::Get(EventNotice) + " "
                + Message::Get(EventNoticeTime, {AppTimeUtil::GetMdHmString(tour.StartTime)});
    }

    // The lucky box can be drawn from as often as goes at once.
    bool CanMaxOpenEventGacha() const
    {
        const auto& master = MasterdataAccessor::Instance();
        const int64_t most = FieldOf(
            GetRecord(master.Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::EventGachaOpenMaxNum),
            &MstCommonSettingParamRecord::LongParam1);
        const auto box = master.Get<MstEventGachaRecord>().Get(_tour->EventGachaId);
        const auto held = FindFirst(Hub()->User().EventGachaDatas,
            [&](const auto& gacha) { return gacha.EventGachaId == _tour->EventGachaId; });
        if (!box || !held || box->UsePoint < 1)
            return false;
        const int64_t left = std::accumulate(held->BoxStates.begin(), held->BoxStates.end(), int64_t(0),
            [](int64_t sum, const auto& prize) { return sum + prize->RemainLotCount; });
        const int64_t points = Hub<EventWindows>()->GetEventItemNum(MstEventTypeEnum::StoryTour, _tour->Id);
        return left >= most && points / box->UsePoint >= most;
    }

    bool CanReceiveReward() const
    {
        const auto held =
            FindFirst(Hub()->User().StoryTourInfos, [&](const auto& tour) { return tour.EventId == _tour->Id; });
        if (!held)
            return false;
        int64_t next = 0; // the points of the first reward that is still to come
        for (const auto& row :
            MasterdataAccessor::Instance().Get<MstStoryTourPointRewardRecord>().Each(_tour->EventReward))
            if (row.NeedPoint > held->GetRewardEventPoint && (next == 0 || row.NeedPoint < next))
                next = row.NeedPoint;
        return next > 0 && held->TotalEventPoint >= next;
    }

    Handle<Image> _buttonImage;
    Handle<Label> _infoText;
    SpriteManager::LoadInfo _loadInfo;
    Ref<const MstStoryTourRecord> _tour; // none while there is none
};

HOVRA_COMPONENT(StoryTourButton)

} // namespace App
