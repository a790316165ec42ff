/*
 * Keeps the badges of the home buttons, the web news and the last home answer, and works out which
 * event and which styles the home shows. A server answer enters this state through TakeHomeInfo,
 * which updates the buttons and then tells the listeners. SetHomeButtonInfo changes one badge on
 * the spot and tells the same listeners. The choice of event and the set of styles are worked out
 * anew on each call.
 */
#include "hub/home/HomeState.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/user/Clone.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/api/ResCode.hpp"
#include "records/user/chara.hpp"
#include "records/user/escape.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int32_t DispNewInfoDays = 6;

template <class T>
bool IsAggregated(const List<Ref<T>>& infos, int64_t eventId)
{
    // An event without an entry counts as aggregated too, so a user who holds no info for it is
    // treated as done with it.
    const T* info = FindFirst(infos, [eventId](const T& held) { return held.EventId == eventId; });
    return !info || info->RankingAggregated;
}

} // namespace

HomeState::HomeState()
{
    // Drops the listeners together with the data, so whoever still wants to hear of badges
    // afterwards has to subscribe again.
    const auto forget = [this]
    {
        _homeButtonInfoList.clear();
        _homeButtonInfoEvent.Clear();
        _lastSuccessProtocolHomeGetInfoResponse = nullptr;
        _webInfo = nullptr;
    };
    _onClearWorkData.Add({this, forget});
    // Counts each merge of user data without looking at what it changed, so a new number means
    // only that something was merged.
    _onMerged.Add({this, [this](const UserData*) { ++_changes; }});
}

// ---- badges and news

AnswerTo<ProtocolHomeGetInfoRequest> HomeState::SendHomeGetInfo(int32_t intervalSec)
{
    return SendHomeGetInfo(MstHomeButtonTypeEnum::Invalid, intervalSec);
}

AnswerTo<ProtocolHomeGetInfoRequest> HomeState::SendHomeGetInfo(MstHomeButtonTypeEnum target, int32_t intervalSec)
{
    // A recent answer is given back without asking: with an interval of 60, one from 59 seconds
    // ago is reused and one from exactly 60 is not. An interval of 0 always asks. The absolute
    // value treats an answer time ahead of the clock like one behind it.
    if (const auto last = _lastSuccessProtocolHomeGetInfoResponse;
        last && std::abs((TimeUtil::ServerTime() - last->ServerTime).Ticks) < intervalSec * TicksPerSecond)
        co_return last;
    const auto answer = co_await Ask(ProtocolHomeGetInfoRequest{
        .SnsPointLastCheck = AppPrefs::GetSnsPortalLastCheckTime(), .TargetHomeButtonTypeEnum = target});
    if (IsSuccess(answer))
        TakeHomeInfo(answer, target);
    co_return answer;
}

void HomeState::TakeHomeInfo(const Ref<ProtocolHomeGetInfoResponse>& response, MstHomeButtonTypeEnum target)
{
    // An answer without web news leaves the earlier news in place.
    if (response->WebInfo)
        _webInfo = response->WebInfo;
    _lastSuccessProtocolHomeGetInfoResponse = response;
    // Clears the badges first, so that a button missing from the answer loses its number. Say A
    // has 3 and B has 2, and the answer lists only B with 5: a full request leaves A at 0, one
    // aimed at B leaves A at 3, and B ends at 5 both times.
    for (HomeButtonInfo& info : _homeButtonInfoList)
        if (target == MstHomeButtonTypeEnum::Invalid || info.HomeButtonTypeEnum == target)
            info.BadgeNum = 0;
    for (const auto& info : response->ButtonInfo)
        if (HomeButtonInfo* held = FindHomeButtonInfo(info->HomeButtonTypeEnum))
            *held = *info;
        else
            _homeButtonInfoList.push_back(*info);
    _homeButtonInfoEvent();
}

// Points into the vector, so the result holds only until the list grows or is cleared.
// TakeHomeInfo looks it up anew for each entry for that reason.
HomeButtonInfo* HomeState::FindHomeButtonInfo(MstHomeButtonTypeEnum buttonType)
{
    const auto found = std::ranges::find(_homeButtonInfoList, buttonType, &HomeButtonInfo::HomeButtonTypeEnum);
    return found == _homeButtonInfoList.end() ? nullptr : &*found;
}

HomeButtonInfo HomeState::GetHomeButtonInfo(MstHomeButtonTypeEnum buttonType) const
{
    const auto found = std::ranges::find(_homeButtonInfoList, buttonType, &HomeButtonInfo::HomeButtonTypeEnum);
    // An unknown button gives a fresh info with only its type set. The result is a copy, so
    // changing it leaves the list as it is.
    return found == _homeButtonInfoList.end() ? HomeButtonInfo{.HomeButtonTypeEnum = buttonType} : *found;
}

void HomeState::SetHomeButtonInfo(MstHomeButtonTypeEnum buttonType, int64_t badgeNum)
{
    // A button that the server has not yet named is left out, and then the listeners are not
    // called either.
    HomeButtonInfo* held = FindHomeButtonInfo(buttonType);
    if (!held)
        return;
    held->BadgeNum = badgeNum;
    _homeButtonInfoEvent();
}

std::vector<WebInfoTab> HomeState::GetNewMarkWebInfoTabs() const
{
    std::vector<WebInfoTab> tabs;
    // A tab is new if it started after the last look, has already started and is less than six
    // days old. Last seen on day 10, with a start on day 12, it is marked on day 15 but no longer
    // on day 18.
    const Time seen = AppPrefs::GetOperatorInfoLastCheckTime(), now = TimeUtil::ServerTime();
    if (_webInfo)
        for (const auto& tab : _webInfo->Tabs)
            if (tab && seen < tab->LatestStartTime && tab->LatestStartTime < now
                && now - tab->LatestStartTime < Span{DispNewInfoDays * TicksPerDay})
                tabs.push_back(*tab);
    return tabs;
}

std::optional<EventTimeInfo> HomeState::GetHomeButtonDisplayEventInfo()
{
    const EventTimeInfoList events = EventWindows::GetEventTimeInfoList(false);
    if (const EventTimeInfo* playable = events.GetPlayableSerialEvent())
        return *playable;
    // With nothing playable, the serial event whose InfoStartTime is latest wins, and on a tie the
    // first one stays. An event between the end of play and the end of rewards drops out once its
    // ranking is aggregated.
    std::optional<EventTimeInfo> latest;
    for (const EventTimeInfo& event : events.Infos)
        if (IsSerial(event.EventType)
            && !(event.IsPlayEndToRewardEnd() && IsEndAggregated(event.EventType, event.EventId))
            && (!latest || latest->InfoStartTime < event.InfoStartTime))
            latest = event;
    return latest;
}

bool HomeState::IsEndAggregated(MstEventTypeEnum eventType, int64_t eventId)
{
    const UserData& user = Hub()->User();
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return IsAggregated(user.RescueInfos, eventId);
    case MstEventTypeEnum::Escape: return IsAggregated(user.EscapeInfos, eventId);
    case MstEventTypeEnum::WallDefense: return IsAggregated(user.WalldefenseInfos, eventId);
    // Other types never count as aggregated, so they stay in the choice above.
    default: return false;
    }
}

// ---- who is there

void HomeState::HomeStyleSet::Set(int32_t position, const Ref<PlayerStyleData>& style)
{
    // Places outside Pos1 to Pos4 are ignored, so a style that stands nowhere in the home does not
    // enter the set. A null style empties its place instead of being stored, and GetIdTable relies
    // on that when it reads each style.
    if (position < int32_t(Position::Pos1) || position > int32_t(Position::Pos4))
        return;
    if (style)
        PosTable[Position(position)] = style;
    else
        PosTable.erase(Position(position));
}

Ref<PlayerStyleData> HomeState::HomeStyleSet::Get(int32_t position) const
{
    const auto found = PosTable.find(Position(position));
    return found == PosTable.end() ? nullptr : found->second;
}

Map<int32_t, int64_t> HomeState::HomeStyleSet::GetIdTable() const
{
    auto ids = Map<int32_t, int64_t>::Empty();
    for (const auto& [position, style] : PosTable)
        if (style->StyleId > 0)
            ids[int32_t(position)] = style->StyleId;
    return ids;
}

HomeState::HomeStyleSet HomeState::GetHomeStyleSet() const
{
    HomeStyleSet set;
    // If two styles name the same place, the later one in the list takes it.
    for (const auto& style : User().PlayerStyles)
        if (style)
            set.Set(style->HomeStyleNo, style);
    return set;
}

AnswerTo<ProtocolSetHomeStyleRequest> HomeState::SendHomeStyleSet(
    Map<int32_t, int64_t> noStyleDic, List<int64_t> imageIds)
{
    ProtocolSetHomeStyleRequest request;
    request.SetHomeStyleNoDic = std::move(noStyleDic);
    request.MstPlayerImageIds = std::move(imageIds);
    return Ask(std::move(request));
}

// ---- what else the home and its menus send

AnswerTo<ProtocolHomeEventDramaPlayRequest> HomeState::SendHomeEventDramaPlay(int64_t homeEventId)
{
    return Ask(ProtocolHomeEventDramaPlayRequest{.PlayEventId = homeEventId});
}

AnswerTo<ProtocolSetProfileRequest> HomeState::SendTitleId(int64_t titleId)
{
    // Works on a clone, so the user's own profile keeps its old title until the server's answer
    // changes it. The whole profile is sent, with only the title replaced.
    const Ref<ProfileData> profile = Clone(User().Profile);
    profile->TitleId = titleId;
    return Hub<AccountCommands>()->SendSetProfileData(profile);
}

AnswerTo<ProtocolSetWeaponAutoDismantleSettingRequest> HomeState::SendSetWeaponAutoDismantleSetting(
    Map<int64_t, int64_t> worldLayerWeaponRarityDic)
{
    ProtocolSetWeaponAutoDismantleSettingRequest request;
    request.WorldLayerWeaponRarityDic = std::move(worldLayerWeaponRarityDic);
    return Ask(std::move(request));
}

AnswerTo<ProtocolGetKolvaneCampaignUrlRequest> HomeState::SendKolvaneCampaignEntryInfo()
{
    return Ask(ProtocolGetKolvaneCampaignUrlRequest());
}

} // namespace App
