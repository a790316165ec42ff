#pragma once
#include "data/queries/event/EventTimeInfoList.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"

#include <utility>
#include <vector>

namespace App
{

// The timed events: when they run, what their rows say, and whether the player's data know of them. What is unknown is
// empty, 0, or the year 1.
class EventWindows : public virtual HubBase
{
public:
    static EventTimeInfoList GetEventTimeInfoList(bool isCheckFunctionLock); // none while events are locked

    static std::pair<Time, Time> GetEventPeriod(MstEventTypeEnum eventType, int64_t eventId);
    static std::string GetBannerName(MstEventTypeEnum eventType, int64_t eventId);
    static std::string GetEventTitle(MstEventTypeEnum eventType, int64_t eventId);
    static std::string GetRewardInfoUrl(MstEventTypeEnum eventType, int64_t eventId);
    static int64_t GetLinkContributionId(MstEventTypeEnum eventType, int64_t eventId);
    static std::string CreateMissionText(
        MstEventTypeEnum eventType, int64_t eventId, int64_t missionId, int64_t missionSubId);

    int64_t GetEventItemNum(MstEventTypeEnum eventType, int64_t eventId) const;
    // It runs, and the player's data lack its record: only a login brings that.
    bool IsEventNeedRelogin(MstEventTypeEnum eventType, int64_t eventId) const;

    struct EntryLock
    {
        bool IsLocked = false;
        std::string Message;

        explicit operator bool() const { return IsLocked; }
    };
    EntryLock IsEventLayerEntryLock(int64_t conditionId) const;

    // Of those among rescue, escape and wall defense that can be played now.
    static std::vector<PartyEditQuestInfo> GetPlayableSerialEventQuestInfoList();
    static PartyEditQuestInfo GetPlayableSerialEventQuestInfo(); // the first one
};

} // namespace App
