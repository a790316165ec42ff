#pragma once
#include "data/queries/event/EventTimeInfoList.hpp"
#include "hub/HubBase.hpp"
#include "records/master/home.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/home.hpp"
#include "records/protocol/player.hpp"
#include "records/protocol/sns.hpp"
#include "records/protocol/story.hpp"

#include <map>
#include <optional>
#include <vector>

namespace App
{

// The home: who is there, the badges of its buttons, and its news.
class HomeState : public virtual HubBase
{
public:
    // ---- badges and news

    // Asks the server unless the last good answer is younger than so many seconds; that one is then given at once.
    // Without a target all badges are asked for.
    AnswerTo<ProtocolHomeGetInfoRequest> SendHomeGetInfo(int32_t intervalSec);
    AnswerTo<ProtocolHomeGetInfoRequest> SendHomeGetInfo(MstHomeButtonTypeEnum target, int32_t intervalSec);

    void AddListenerHomeButtonInfo(const Callback<void()>& listener) { _homeButtonInfoEvent.AddOnce(listener); }
    void RemoveListenerHomeButtonInfo(const Callback<void()>& listener) { _homeButtonInfoEvent.Remove(listener); }
    HomeButtonInfo GetHomeButtonInfo(MstHomeButtonTypeEnum buttonType) const; // no badge while the server named none
    void SetHomeButtonInfo(MstHomeButtonTypeEnum buttonType, int64_t badgeNum); // of those that the server named
    bool IsDuringWallDefenseWave() const { return GetHomeButtonInfo(MstHomeButtonTypeEnum::Event).BadgeNum > 0; }

    int64_t Changes() const { return _changes; } // of the player's data, so far: any of them may call for a badge

    std::vector<WebInfoTab> GetNewMarkWebInfoTabs() const; // news of the last days that the player hasn't seen

    static std::optional<EventTimeInfo> GetHomeButtonDisplayEventInfo(); // what the event button shows
    static bool IsEndAggregated(
        MstEventTypeEnum eventType, int64_t eventId); // its final ranking is counted, or no one's

    // ---- who is there

    struct HomeStyleSet
    {
        enum class Position : int32_t
        {
            None,
            Pos1,
            Pos2,
            Pos3,
            Pos4
        };
        std::map<Position, Ref<PlayerStyleData>> PosTable;

        void Set(int32_t position, const Ref<PlayerStyleData>& style); // none leaves the place empty
        Ref<PlayerStyleData> Get(int32_t position) const;
        Map<int32_t, int64_t> GetIdTable() const; // as SendHomeStyleSet takes it
    };
    HomeStyleSet GetHomeStyleSet() const;
    AnswerTo<ProtocolSetHomeStyleRequest> SendHomeStyleSet(Map<int32_t, int64_t> noStyleDic, List<int64_t> imageIds);

    // ---- what else the home and its menus send

    AnswerTo<ProtocolHomeEventDramaPlayRequest> SendHomeEventDramaPlay(int64_t homeEventId);
    AnswerTo<ProtocolSetProfileRequest> SendTitleId(int64_t titleId);
    AnswerTo<ProtocolSetWeaponAutoDismantleSettingRequest> SendSetWeaponAutoDismantleSetting(
        Map<int64_t, int64_t> worldLayerWeaponRarityDic);
    AnswerTo<ProtocolGetKolvaneCampaignUrlRequest> SendKolvaneCampaignEntryInfo();

protected:
    HomeState();

private:
    void TakeHomeInfo(const Ref<ProtocolHomeGetInfoResponse>& response, MstHomeButtonTypeEnum target);
    HomeButtonInfo* FindHomeButtonInfo(MstHomeButtonTypeEnum buttonType);

    std::vector<HomeButtonInfo> _homeButtonInfoList; // one a button
    Event<> _homeButtonInfoEvent;
    int64_t _changes = 0;
    Ref<ProtocolHomeGetInfoResponse> _lastSuccessProtocolHomeGetInfoResponse;
    Ref<WebInfo> _webInfo; // of the last answer that had any
};

} // namespace App
