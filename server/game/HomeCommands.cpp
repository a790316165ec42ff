/*
 * Answers what the home screen asks: badge numbers and news tabs, who stands where, event scenes
 * with their rewards, dismantling settings and the address of a campaign page. AddHomeCommands
 * hands the handlers to the game server, and each gets the command, its own request and a response
 * to fill. A request that doesn't fit the master data or the player's data ends in Refuse. Changes
 * to styles, events and layers go through Command::Change.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/master/web.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/home.hpp"
#include "records/protocol/sns.hpp"
#include "records/protocol/story.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"
#include "server/game/Friends.hpp"
#include "server/game/Items.hpp"
#include "server/game/People.hpp"
#include "server/game/Rankings.hpp"
#include "server/game/Stories.hpp"
#include "server/game/WallWaves.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// ---- badges and news

bool IsWaveRunning(const Command& command)
{
    // A storm must be on now and its wave number must be above 0. Without a storm the test ends
    // before the Id is read.
    const auto storm = GetPeriodPlayable(command.Master().Get<MstWdRecord>(), command.Now());
    return storm && GetWave(command, storm->Id) > 0;
}

// Event gives 1 or 0, as the bool turns into a number, while the others count entries. Offers and
// news from people without a profile are left out.
int64_t CountBadge(const Command& command, MstHomeButtonTypeEnum button, Time snsPointLastCheck)
{
    const ServerAccount& account = *command.Account;
    const auto isKnown = [&command](int64_t userId) { return bool(GetProfileOf(command.Game, userId)); };
    // An entry dated exactly at the last check counts as seen; only a later one is news, and never
    // the player's own.
    const auto isNews = [&](const auto& entry)
    {
        return entry->PresenterUserId != account.UserId && snsPointLastCheck < entry->PresentDateTime
            && isKnown(entry->PresenterUserId);
    };
    switch (button)
    {
    case MstHomeButtonTypeEnum::Event: return IsWaveRunning(command);
    case MstHomeButtonTypeEnum::Friend: return std::ranges::count_if(account.FriendOffers, isKnown);
    case MstHomeButtonTypeEnum::SNS: // the portal opens only for those who have a page of their own
        return command.User().Profile->TwitterAccount.empty() ? 0 : std::ranges::count_if(account.SnsHistory, isNews);
    case MstHomeButtonTypeEnum::PresentBox: return CountPresents(command);
    default: return 0;
    }
}

// Makes one tab for each InfoType among the entries that run now, dated with the latest start. Two
// running entries of one type, begun on the 3rd and the 8th, give a single tab with the 8th.
Ref<WebInfo> CollectNews(const Command& command)
{
    const auto news = MakeRef<WebInfo>();
    news->Tabs = List<Ref<WebInfoTab>>::Empty();
    for (const auto& entry : command.Master().Get<MstWebInfoRecord>())
    {
        if (!command.Context().IsWithinPeriod(entry.Start, entry.End))
            continue;
        WebInfoTab* tab = FindFirst(news->Tabs, [&](const auto& held) { return held.InfoType == entry.InfoType; });
        if (!tab)
        {
            news->Tabs.push_back(MakeRef<WebInfoTab>(WebInfoTab{.InfoType = entry.InfoType}));
            tab = news->Tabs.back();
        }
        tab->LatestStartTime = std::max(tab->LatestStartTime, entry.Start);
    }
    return news;
}

void GetInfo(Command& command, const ProtocolHomeGetInfoRequest& request, ProtocolHomeGetInfoResponse& response)
{
    // These two come first, so that whatever they change in the account is in the badge numbers
    // below.
    MeetNeighbours(command);
    CloseRankings(command);
    response.ButtonInfo = List<Ref<HomeButtonInfo>>::Empty();
    // Invalid asks for all four buttons. Another value gets its own badge, or an empty list when
    // it is none of the four.
    for (const auto button : {MstHomeButtonTypeEnum::Event, MstHomeButtonTypeEnum::Friend, MstHomeButtonTypeEnum::SNS,
             MstHomeButtonTypeEnum::PresentBox})
        if (request.TargetHomeButtonTypeEnum == MstHomeButtonTypeEnum::Invalid
            || request.TargetHomeButtonTypeEnum == button)
            response.ButtonInfo.push_back(MakeRef<HomeButtonInfo>(HomeButtonInfo{
                .HomeButtonTypeEnum = button, .BadgeNum = CountBadge(command, button, request.SnsPointLastCheck)}));
    response.WebInfo = CollectNews(command);
}

// ---- who is there, and what they tell

void SetHomeStyle(Command& command, const ProtocolSetHomeStyleRequest& request, ProtocolSetHomeStyleResponse&)
{
    // Every place is checked before the first style changes. 0 can't be asked for: people leave
    // home by not being named.
    for (const auto& [place, styleId] : request.SetHomeStyleNoDic)
        if (place < 1 || place > HomePlaces || !IsJoined(GetStyleData(&command.User(), styleId)))
            return command.Refuse("no such place, or somebody who hasn't joined");
    // An absent dictionary leaves the styles alone, while an empty one sends everybody away from
    // home.
    const bool isOnlyPictures = request.SetHomeStyleNoDic.IsAbsent();
    // The loop runs over a copy, as Change works on the player's own list.
    for (const auto& held : isOnlyPictures ? List<Ref<PlayerStyleData>>() : List(command.User().PlayerStyles))
    {
        int32_t place = 0;
        // Whoever isn't named keeps the 0. If A stood at 2 and B at 1, and the request has only A
        // at 1, A moves to 1 and B to 0.
        for (const auto& [wanted, styleId] : request.SetHomeStyleNoDic)
            if (styleId == held->StyleId)
                place = wanted;
        if (place == held->HomeStyleNo)
            continue;
        const auto style = Clone(held);
        style->HomeStyleNo = place;
        command.Change(&UserData::PlayerStyles, style);
    }
    for (const int64_t imageId : request.MstPlayerImageIds)
        if (!SetImage(command, imageId))
            return command.Refuse("a picture that the player hasn't got");
}

// Each is told once.
void PlayHomeEvent(
    Command& command, const ProtocolHomeEventDramaPlayRequest& request, ProtocolHomeEventDramaPlayResponse& response)
{
    const auto event = command.Master().Get<MstHomeEventRecord>().Get(request.PlayEventId);
    if (!event || event->Id < 1 || !command.Context().IsWithinPeriod(event->Start, event->End)
        || !IsQuestCleared(&command.User(), event->ConditionQuestId)
        || FindFirst(
            command.User().HomeEvents, [&](const auto& read) { return read.ReadHomeEventId == request.PlayEventId; }))
        return command.Refuse("that isn't told now, or was told");
    // This mark is what the check above looks for, so a second request for the same event is
    // refused.
    command.Change(&UserData::HomeEvents,
        MakeRef<HomeEventData>(HomeEventData{.ReadHomeEventId = event->Id, .ReadDateTime = command.Now()}));
    KeepAsRead(command, event->DramaScene);
    Gifts gifts;
    for (const auto& row : command.Master().Get<MstHomeEventRewardSetRecord>().Each(event->RewardSet))
        if (!GiveReward(command, row.RewardId, gifts))
            return command.Refuse("a reward can't be given");
    response.GetItemModels = gifts;
}

// ---- settings and addresses

void SetAutoDismantle(Command& command, const ProtocolSetWeaponAutoDismantleSettingRequest& request,
    ProtocolSetWeaponAutoDismantleSettingResponse&)
{
    for (const auto& [layerId, rarityId] : request.WorldLayerWeaponRarityDic)
    {
        const auto layer = Clone(GetWorldLayerData(&command.User(), layerId));
        // Only a rarity above 0 has to exist in the master data; 0 or less is stored without a
        // lookup.
        if (!layer || (rarityId > 0 && !command.Master().Get<MstWeaponRarityRecord>().Get(rarityId)))
            return command.Refuse("no such town or rarity");
        layer->AutoDismantleWeaponRarityId = rarityId;
        command.Change(&UserData::WorldLayers, layer);
    }
}

void GetCampaignUrl(
    Command& command, const ProtocolGetKolvaneCampaignUrlRequest&, ProtocolGetKolvaneCampaignUrlResponse& response)
{
    const auto page = FindBy(
        command.Master().Get<MstWebParamRecord>(), &MstWebParamRecord::WebType, MstWebTypeEnum::KolvaneCampaignInfo);
    if (!page)
        return command.Refuse("there is no such page");
    response.Url = page->DefaultUrl;
}

} // namespace

void AddHomeCommands(GameServer& game)
{
    game.ForPlayers(GetInfo, SetHomeStyle, PlayHomeEvent, SetAutoDismantle, GetCampaignUrl);
}

} // namespace Server
