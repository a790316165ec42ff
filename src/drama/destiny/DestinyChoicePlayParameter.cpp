/*
 * Turns the command of a choice scene, the master tables and the player's progress into one plain
 * set of data that the scene reads later. Initialize fills General first, because the talk lines
 * take their names from it and the routes their destiny id. MakeRoute then builds each valid
 * route: its three keywords with a status, up to four key characters, the main speaker and the
 * texts. The scene's manager and the story are asked for too, and both may be absent.
 */
#include "drama/destiny/DestinyChoicePlayParameter.hpp"

#include "base/Format.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "drama/destiny/DestinyChoiceManager.hpp"
#include "drama/player/DramaManager.hpp"
#include "records/master/audio.hpp"
#include "records/master/chara.hpp"

#include <algorithm>

namespace App
{

namespace
{

using RouteType = MstDestinyRouteTypeFlags;

// Other values become Invalid, which Initialize leaves out of RouteInfos.
RouteType RouteOf(DramaCommandDestinyChoice::RouteType route)
{
    using Type = DramaCommandDestinyChoice::RouteType;
    return route == Type::A ? RouteType::A : route == Type::B ? RouteType::B : RouteType::Invalid;
}

DestinyChoicePlayParameter::KeywordSetting CreateKeywordSetting(
    int64_t keywordId, const List<Ref<KeywordData>>& currents)
{
    using Status = DestinyChoicePlayParameter::KeywordSetting::KeywordStatus;
    const auto found =
        std::ranges::find_if(currents, [keywordId](const auto& keyword) { return keyword->KeywordId == keywordId; });
    if (found == currents.end())
        return {keywordId, Status::Unknown};
    const auto row = Master().Get<MstKeywordRecord>().Get(keywordId);
    // The highest level is tested before level 1, so a word that is complete at level 1 is Hope,
    // not Known. Below the top, level 1 is Known and any other level Death; without a master row
    // Hope can't be reached.
    if (row && IsLvMax(row, (*found)->Lv, Master()))
        return {keywordId, Status::Hope};
    return {keywordId, (*found)->Lv == 1 ? Status::Known : Status::Death};
}

// Navigators and supporters have the same fields.
template <class Speaker>
DestinyChoicePlayParameter::KeyCharaSetting KeyCharaOf(const Speaker& speaker, int64_t dramaFlagId)
{
    return {.CharaId = speaker.CharaId,
        .BodyId = speaker.BodyId,
        .FaceId = speaker.FaceId,
        .DramaFlagId = dramaFlagId,
        .Message = speaker.Message,
        .VoiceId = speaker.VoiceId};
}

int64_t HeroVoiceIdOf(int64_t destinyId, RouteType route)
{
    // Destiny 1003 on route A gives 1003 % 1000 = 3, padded to two digits:
    // "Voice11010_DestinyChoice_Route_03A". Routes other than A end in "B".
    const std::string cueName = Format("{0}{1:D2}{2}",
        {std::string(DestinyChoicePlayParameter::HeroVoiceCueNamePrefix), destinyId % 1000,
            std::string(route == RouteType::A ? "A" : "B")});
    const auto voice = Master().Get<MstAudioVoiceCharaRecord>().Find(
        [&cueName](const MstAudioVoiceCharaRecord& row) { return row.CueName == cueName; });
    return FieldOf(voice, &MstAudioVoiceCharaRecord::Id);
}

} // namespace

void DestinyChoicePlayParameter::RouteInfo::AddKeyChara(KeyCharaSetting chara, bool isEligible)
{
    // Places go to whoever is added first; after the fourth, further people are dropped silently.
    if (chara.CharaId < 1 || !isEligible || KeyCharaSettings.size() >= KeyCharaSettingMax)
        return;
    // Without a manager the offset stays as it was given, 0 by default.
    if (const auto manager = DestinyChoiceManager::Instance())
        chara.Offset = manager->GetOffset(chara.CharaId);
    KeyCharaSettings.push_back(std::move(chara));
}

void DestinyChoicePlayParameter::Initialize(const DramaCommandDestinyChoice& command,
    const List<Ref<KeywordData>>& currents, const List<int64_t>& notSelectedCharaIds)
{
    const auto mascot = Master().Get<MstCharaRecord>().Get(command.MascotCharaId);
    General = {.DestinyId = command.DestinyId,
        .HeroCharaId = command.HeroCharaId,
        .MascotCharaId = command.MascotCharaId,
        .MascotBodyId = command.MascotBodyId,
        .MascotFaceId = command.MascotFaceId,
        .MascotName = FieldOf(mascot, &MstCharaRecord::DisplayName),
        .GuideName = command.GuideName,
        .VisionImageId = command.VisionImageId};
    // Has to be settled before MakeTalk, which copies the name into the mascot's lines.
    if (General.MascotName.empty())
        General.MascotName = "Mascot";
    General.BeforeTalkInfos = MakeTalk(command.BeforeChoiceTalkItems);
    General.AfterTalkInfos = MakeTalk(command.AfterChoiceTalkItems);

    RouteInfos.clear();
    // emplace keeps the first entry, so a second item for the same route changes nothing.
    for (const auto& data : command.RouteItems)
        if (const RouteType route = RouteOf(data->Route); route != RouteType::Invalid)
            RouteInfos.emplace(route, MakeRoute(*data, route, currents, notSelectedCharaIds));
}

std::vector<DestinyChoicePlayParameter::TalkInfo> DestinyChoicePlayParameter::MakeTalk(
    const List<Ref<DramaCommandDestinyChoice::TalkData>>& items) const
{
    using Speaker = DramaCommandDestinyChoice::SpeakerType;
    std::vector<TalkInfo> talk;
    // Speakers other than these two get an empty name.
    for (const auto& item : items)
        talk.push_back({item->SpeakerId,
            item->SpeakerId == Speaker::Mascot          ? General.MascotName
                : item->SpeakerId == Speaker::BlackKing ? General.GuideName
                                                        : "",
            item->Message, item->VoiceCueName});
    return talk;
}

DestinyChoicePlayParameter::RouteInfo DestinyChoicePlayParameter::MakeRoute(
    const DramaCommandDestinyChoice::RouteData& data, RouteType route, const List<Ref<KeywordData>>& currents,
    const List<int64_t>& notSelectedCharaIds) const
{
    RouteInfo info;
    // A word the player doesn't have still takes its place as Unknown, so there are three settings
    // in the command's order.
    for (const int64_t keywordId : {data.Keyword01, data.Keyword02, data.Keyword03})
        info.KeywordSettings.push_back(CreateKeywordSetting(keywordId, currents));

    const auto story = DramaManager::Instance();
    // With no story running, no flag counts as achieved, so people checked by flag stay out.
    const auto hasFlag = [&story](int64_t flagId) { return story && story->HasDramaFlag(flagId); };
    // People who didn't come along are left out whatever their flag says.
    const auto add = [&](KeyCharaSetting chara, bool isEligible)
    {
        const bool isHere = std::ranges::find(notSelectedCharaIds, chara.CharaId) == notSelectedCharaIds.end();
        info.AddKeyChara(std::move(chara), isHere && isEligible);
    };
    const auto destiny = Master().Get<MstDestinyRecord>().Get(General.DestinyId);
    // The order of these three loops decides who gets the four places: destiny characters, then
    // navigators, then supporters. Navigators need no flag and carry 0.
    for (const auto& chara : GetDestinyCharaRecords(destiny, route, Master()))
        add({.CharaId = chara->CharaId,
                .BodyId = chara->CharaBodyId,
                .FaceId = chara->CharaFaceId,
                .DramaFlagId = chara->NeedAchievedDramaFlagId,
                .Message = chara->DestinyWord,
                .VoiceId = chara->DestinyWordVoiceId},
            hasFlag(chara->NeedAchievedDramaFlagId));
    for (const auto& navigator : data.Navigators)
        add(KeyCharaOf(*navigator, 0), true);
    for (const auto& supporter : data.Supporters)
        add(KeyCharaOf(*supporter, supporter->DramaFlagId), hasFlag(supporter->DramaFlagId));
    // Runs after the limit is applied, so it changes the order but not who is in. People without a
    // flag move to the front and each group keeps its order: flags 7, 0, 9, 0 become 0, 0, 7, 9.
    std::ranges::stable_partition(
        info.KeyCharaSettings, [](const KeyCharaSetting& chara) { return chara.DramaFlagId == 0; });

    info.MainChara = {.CharaId = data.MainCharaId,
        .BodyId = data.MainBodyId,
        .FaceId = data.MainFaceId,
        .MonologueBackgroundId = data.MonologueBackgroundId,
        .MonologueMessage = data.MonologueMessage,
        .VoiceCueName = data.MainVoiceCueName};
    info.SynthesisKeyword =
        FieldOf(GetRouteRecord(destiny, route, Master()), &MstDestinyRouteRecord::DestinyChoiceWord);
    info.SynthesisYell = data.SynthesisYell;
    info.MenuInformation = data.MenuInformation;
    info.FinalConfirmMessage = data.FinalConfirmMessage;
    info.SelectionHeroVoiceId = HeroVoiceIdOf(General.DestinyId, route);
    return info;
}

} // namespace App
