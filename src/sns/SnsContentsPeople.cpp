// Draws, stories, the player, and events among others.
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstKingSignRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/map/DestinyEndings.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/WallDefenses.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/chara.hpp"
#include "records/master/destiny.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/spirit.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "records/user/wall_defense.hpp"
#include "sns/SnsContentsBuilder.hpp"

namespace App::SnsContents
{

using Kind = MstSnsMessageEnum;

namespace
{

// GetAnotherAndName makes the form of the name that goes into tags. GetGachaSpiritGet says the
// plain DisplayName in its message, so the two can differ for one spirit.
std::string GetSpiritName(int64_t spiritId) { return GetAnotherAndName(Master().Get<MstSpiritRecord>().Get(spiritId)); }

// The answer of each town in a letter: left or right.
std::string GetDestinyChoiceLog()
{
    // Letters follow the order of GetSortedRecordList without a separator: three main-story towns
    // answered B, A, B give "RLR". Tutorial layers and layers of other types are left out. A town
    // without data, or with a route that is neither A nor B, adds no letter, so a letter's place
    // in the string isn't a town's number.
    std::string log;
    for (const auto& layer : GetSortedRecordList(Master().Get<MstWorldLayerRecord>()))
        if (layer->LayerType == MstWorldLayerTypeEnum::MainStory && !layer->TutorialFlag)
            if (const auto destiny = GetDestinyData(&Hub()->User(), layer->DestinyId))
                log += destiny->SelectRouteType == MstDestinyRouteTypeFlags::B ? "R"
                    : destiny->SelectRouteType == MstDestinyRouteTypeFlags::A  ? "L"
                                                                               : "";
    // Empty until a town is answered; both callers hand it on as a tag argument all the same.
    return log;
}

} // namespace

// ---- draws

Data GetGachaStyleGet(const Draw& draw)
{
    // The builder gets its kind before the style is looked up. An unknown style therefore still
    // gives a Data, built without Say and without tags.
    SnsContentsBuilder text(draw.IsPickup ? Kind::GachaStyleGetPickup : Kind::GachaStyleGet);
    if (const auto style = Master().Get<MstPlayerStyleRecord>().Get(draw.StyleId))
        text.Say({SnsNames::GetUserName(),
                     FieldOf(Master().Get<MstCharaRecord>().Get(style->CharaId), &MstCharaRecord::DisplayName),
                     style->GreetingMessage})
            .AddTags1({SnsNames::GetStyleName(draw.StyleId)})
            .AddTags2({draw.GachaName});
    return text.Build();
}

// Works as GetGachaStyleGet does, but looks the draw up by its SpiritId.
Data GetGachaSpiritGet(const Draw& draw)
{
    SnsContentsBuilder text(draw.IsPickup ? Kind::GachaSpiritGetPickup : Kind::GachaSpiritGet);
    if (const auto spirit = Master().Get<MstSpiritRecord>().Get(draw.SpiritId))
        text.Say({SnsNames::GetUserName(), spirit->DisplayName})
            .AddTags1({GetSpiritName(draw.SpiritId)})
            .AddTags2({draw.GachaName});
    return text.Build();
}

Data GetGachaResult(const Draw& draw, int64_t lotCount)
{
    // Exactly ten draws take the multiple wording; 1, 9 or 11 take the single one. IsPickup then
    // picks the variant: lotCount 10 with it set gives GachaResultMultiplePickup, lotCount 1
    // without it gives GachaResult.
    SnsContentsBuilder text(lotCount == 10 ? draw.IsPickup ? Kind::GachaResultMultiplePickup : Kind::GachaResultMultiple
            : draw.IsPickup                ? Kind::GachaResultPickup
                                           : Kind::GachaResult);
    // A StyleId above zero decides that the draw is told as a style. The SpiritId is looked up
    // only when there is none.
    const std::string name = draw.StyleId > 0 ? SnsNames::GetStyleName(draw.StyleId) : GetSpiritName(draw.SpiritId);
    text.Say();
    // An empty name is held back so that no blank tag is added; the gacha's name follows either
    // way.
    if (!name.empty())
        text.AddTags1({name});
    return text.AddTags2({draw.GachaName}).Build();
}

// One kind serves here, with no pickup variant to choose. The weapon is named in the tags and not
// in the message.
Data GetEventGachaResultWeaponDetail(int64_t weaponId)
{
    return SnsContentsBuilder(Kind::EventGachaResultWeaponDetail)
        .Say({SnsNames::GetUserName()})
        .AddTags1({FieldOf(Master().Get<MstWeaponRecord>().Get(weaponId), &MstWeaponRecord::DisplayName)})
        .Build();
}

// ---- stories and answers

Data GetDramaData(const std::string& speaker, const std::string& line, const std::string& title)
{
    // The arguments go in as speaker, quoted line, title. An empty line is passed as an empty
    // string, since otherwise a bare pair of brackets would show.
    SnsContentsBuilder text(Kind::DramaPlaying);
    text.Say({speaker, line.empty() ? "" : "「" + line + "」", title});
    // With a speaker the work ends here. Without one, both tag calls are skipped and the text has
    // to be tidied below.
    if (!speaker.empty())
        return text.AddTags1({speaker}).AddTags2().Build();
    Data data = text.Build();
    // Cuts leading line breaks but not spaces: in "\n\n「Hello」" the search stops at index 2, so
    // two characters go. A message of nothing but breaks gives npos, and erase then clears it
    // whole.
    data.Message.erase(0, data.Message.find_first_not_of("\r\n")); // where the speaker would stand
    return data;
}

// Reads the answers from the user data at the time of the call. GetProfileDestiny fills its text
// the same way under another kind.
Data GetDestinyChoiceHistory()
{
    return SnsContentsBuilder(Kind::DestinyChoiceHistory)
        .Say({SnsNames::GetUserName()})
        .AddTags1({GetDestinyChoiceLog()})
        .Build();
}

namespace
{

// An answer that settles a sign tells who stood for each of its three routes, and the words that chose them.
void TellKingSign(
    SnsContentsBuilder& text, const MstDestinyEndingRecord& ending, int64_t destinyId, int64_t kingSignRouteNo)
{
    // The sign is found by the destiny, the routes by the sign's id and the route number. Without
    // a sign routes stays null, so the one test of routes below covers both lookups, and sign can
    // be used after it.
    const auto sign = GetRecordByDestinyId(Master().Get<MstKingSignRecord>(), destinyId);
    const auto routes =
        sign ? GetRecord(Master().Get<MstKingSignRouteSettingRecord>(), sign->Id, kingSignRouteNo) : nullptr;
    // Leaving here keeps the ordinary message that GetDestinyEndingImage has already set.
    if (!routes || ending.SnsMessageImageKingSign.empty())
        return;
    // The routes go in as one, two, three, and the keywords are put into the message in the order
    // they come back.
    const auto told =
        GetRouteCharaAndKeyword(sign, {routes->DestinyRoute1, routes->DestinyRoute2, routes->DestinyRoute3}, Master());
    // The characters are added even if the message below can't be made; neither step waits for the
    // other.
    text.AddCharas(List<int64_t>(told.CharaIds.begin(), told.CharaIds.end()));
    // Three keywords are read by index, so there must be exactly three. With two, the ordinary
    // message stays, although the characters have been added.
    const auto message = GetMessageParamRecord(Master(), sign->Id, kingSignRouteNo);
    if (message && told.Keywords.size() == 3)
        text.SetMessage(Format(ending.SnsMessageImageKingSign,
            {message->EndingSns, told.Keywords[0], told.Keywords[1], told.Keywords[2]}));
}

} // namespace

Data GetDestinyEndingImage(
    int64_t destinyId, int64_t kingSignRouteNo, MstDestinyRouteTypeFlags routeType, MstDestinyEndingTypeEnum endingType)
{
    SnsContentsBuilder text(Kind::DestinyEndingImage);
    if (const auto ending = GetRecord(Master().Get<MstDestinyEndingRecord>(), destinyId, routeType, endingType))
    {
        // The ordinary message must be set first, because TellKingSign may replace it. The other
        // way round, it would overwrite the sign's text.
        text.SetMessage(ending->SnsMessageImage).AddLines(ending->HashTagCommon);
        TellKingSign(text, *ending, destinyId, kingSignRouteNo);
    }
    return text.Build();
}

Data GetDestinyEndingMovie(int64_t destinyId, MstDestinyRouteTypeFlags routeType, MstDestinyEndingTypeEnum endingType)
{
    SnsContentsBuilder text(Kind::DestinyEndingMovie);
    const auto ending = GetRecord(Master().Get<MstDestinyEndingRecord>(), destinyId, routeType, endingType);
    // An unknown ending leaves FilePath unset, so the caller gets a Data without a film.
    if (!ending)
        return text.Build();
    // The common hashtags come first; those of the key character follow only for KeyCharaComplete.
    text.SetMessage(ending->SnsMessageMovie).AddLines(ending->HashTagCommon);
    if (endingType == MstDestinyEndingTypeEnum::KeyCharaComplete)
        text.AddLines(ending->HashTagKeyChara);
    Data data = text.Build();
    // Set on the finished Data, after Build. SnsManager::ShareMovie finds and downloads the film
    // by this path.
    data.FilePath = GetSnsPath(ending);
    return data;
}

// ---- the player

Data GetProfilePublic()
{
    SnsContentsBuilder text(Kind::ProfilePublic);
    // Uses the profile's Message and PublicFavoriteStyle, while GetProfileMyPhoto uses the private
    // comment. The title is told by its Text here and by its Name in GetEventRankingWinning.
    if (const auto& profile = Hub()->User().Profile)
        text.Say({profile->UserName, profile->Message})
            .AddTags1({SnsNames::GetStyleName(profile->PublicFavoriteStyle),
                FieldOf(Master().Get<MstTitleRecord>().Get(profile->TitleId), &MstTitleRecord::Text)});
    return text.Build();
}

Data GetProfileMyPhoto()
{
    SnsContentsBuilder text(Kind::ProfileMyPhoto);
    const auto& profile = Hub()->User().Profile;
    if (!profile)
        return text.Build();
    // Either part is enough for a quote. A character alone gives its name and empty brackets, a
    // comment alone gives just the bracketed comment; with both empty the quote is an empty
    // string.
    const bool isSaid = !profile->PrivateComment.empty() || !profile->PrivateCommentChara.empty();
    const std::string quote = isSaid ? profile->PrivateCommentChara + "「" + profile->PrivateComment + "」" : "";
    return text.Say({profile->UserName, quote}).AddTags1().Build();
}

Data GetProfileDestiny()
{
    return SnsContentsBuilder(Kind::ProfileDestinyChoice)
        .Say({SnsNames::GetUserName()})
        .AddTags1({GetDestinyChoiceLog()})
        .Build();
}

// ---- among others

namespace
{

// GetEventPeriod gives a pair, of which this takes the first part and GetEnd the second. Both
// format it with GetYmdString.
std::string GetStart(MstEventTypeEnum eventType, int64_t eventId)
{
    return AppTimeUtil::GetYmdString(EventWindows::GetEventPeriod(eventType, eventId).first);
}

std::string GetEnd(MstEventTypeEnum eventType, int64_t eventId)
{
    return AppTimeUtil::GetYmdString(EventWindows::GetEventPeriod(eventType, eventId).second);
}

} // namespace

Data GetEventRankingNow(MstEventTypeEnum eventType, int64_t eventId, int64_t rank)
{
    // The rank goes in as a number, after the two dates.
    return SnsContentsBuilder(Kind::EventRankingNow)
        .Say({SnsNames::GetUserName(), GetStart(eventType, eventId), GetEnd(eventType, eventId), rank})
        .AddTags1({EventWindows::GetEventTitle(eventType, eventId)})
        .Build();
}

Data GetEventRankingWinning(MstEventTypeEnum eventType, int64_t eventId, int64_t order, int64_t titleId,
    MstSeasonChallengeRankTypeEnum rankType)
{
    const std::string start = GetStart(eventType, eventId), end = GetEnd(eventType, eventId);
    // None stands for an event told by its number in order. With any other rankType, order isn't
    // used and the rank's DisplayName takes its place.
    const bool isSeason = rankType != MstSeasonChallengeRankTypeEnum::None;
    SnsContentsBuilder text(isSeason ? Kind::SeasonChallengeRankingWinning : Kind::EventRankingWinning);
    // A rankType without a record gets an empty message. The tags below are added in all three
    // cases.
    if (!isSeason)
        text.Say({order, start, end});
    else if (const auto rank = Master().Get<MstSeasonChallengeRankTypeParamRecord>().Get(int64_t(rankType)))
        text.Say({rank->DisplayName, start, end});
    else
        text.SetMessage("");
    return text
        .AddTags1({EventWindows::GetEventTitle(eventType, eventId),
            FieldOf(Master().Get<MstTitleRecord>().Get(titleId), &MstTitleRecord::Name)})
        .Build();
}

// Looks nothing up: the caller gives the title and the time, and the kind is fixed to the season
// challenge.
Data GetEventRankingTop10(const std::string& title, Time updateTime)
{
    return SnsContentsBuilder(Kind::SeasonChallengeRankingTop10)
        .Say({AppTimeUtil::GetMdHmString(updateTime)})
        .AddTags1({title})
        .Build();
}

Data GetContributionRankWinning(int64_t contributionId, MstContributionRankEnum rankType)
{
    const auto rank = Master().Get<MstContributionRankParamRecord>().Get(int64_t(rankType));
    const auto event = Master().Get<MstContributionEventRecord>().Get(contributionId);
    // The period comes from ContributionEvents, so GetStart and GetEnd, which ask EventWindows,
    // have no part here.
    const auto [start, end] = ContributionEvents::GetContributionEventPeriod(contributionId);
    return SnsContentsBuilder(Kind::ContributionRankWinning)
        .Say({FieldOf(rank, &MstContributionRankParamRecord::DisplayName), AppTimeUtil::GetYmdString(start),
            AppTimeUtil::GetYmdString(end)})
        .AddTags1({FieldOf(event, &MstContributionEventRecord::Title)})
        .Build();
}

Data GetWallDefenseApostleDefeat(int64_t eventId, const std::string& foe, int64_t chainNum)
{
    // One constant keeps the start, the end and the title on the same event type; each is looked
    // up by type and id together.
    constexpr auto Type = MstEventTypeEnum::WallDefense;
    return SnsContentsBuilder(Kind::WallDefenseApostleDefeat)
        .Say({foe, GetStart(Type, eventId), GetEnd(Type, eventId)})
        .AddTags1({chainNum, EventWindows::GetEventTitle(Type, eventId)})
        .Build();
}

Data GetWallDefenseWeakProgress(int64_t eventId)
{
    using enum MstMessageTypeEnum;
    SnsContentsBuilder text(Kind::WallDefenseWeakProgress);
    const auto info = Hub<WallDefenses>()->GetWalldefenseInfo(eventId);
    // Nothing is said without the event's info, nor below with too few parties; the Data then has
    // just its kind to go by.
    if (!info)
        return text.Build();
    std::vector<std::string> leaders;
    // A party without units still takes its place with an empty name, so that later leaders don't
    // move up. A party that isn't there at all is skipped and lowers the count.
    for (const MstPartyNoEnum partyNo : GetWdPartyNos())
        if (const auto party = Hub<PartyStore>()->GetPartyData(int32_t(partyNo)))
            leaders.push_back(party->Units.empty() ? "" : SnsNames::GetCharaName(party->Units.front()->CharaId));
    // Three leaders are read by index below. A fourth would pass this test but not be told.
    if (leaders.size() < 3)
        return text.Build();
    const auto bosses = WallDefenses::GetWallDefenseWeakSpecialBossRecords(eventId);
    // The empty test must come first, since back() needs an element. The last record sets the end:
    // if its AppearLv is 30, a WeakDestroyLv of 30 is over and 29 isn't.
    const bool isOver = !bosses.empty() && info->WeakDestroyLv >= bosses.back()->AppearLv;
    // Below level 1 a wording without a number is used; from 1 on the level is told. The closing
    // part stays empty until isOver.
    text.Say({info->WeakDestroyLv < 1 ? Message::Get(WdEliminationReportNoProgressSnsMessage)
                                      : Message::Get(WdEliminationReportProgressSnsMessage, {info->WeakDestroyLv}),
        isOver ? Message::Get(WdEliminationReportMaxProgressSnsMessage) : ""});
    return text
        .AddTags1({info->MercuryCannonballCount, leaders[0], leaders[1], leaders[2],
            EventWindows::GetEventTitle(MstEventTypeEnum::WallDefense, eventId)})
        .Build();
}

} // namespace App::SnsContents
