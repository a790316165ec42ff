/*
 * Links a style to its character and tells where either is in use. The style's master record gives
 * the character id, and with it the player's own character data is found. The party checks come in
 * two kinds, by style id and by character id; both test one party first and are then run over a
 * list of parties through PartyWith. The drama checks at the end look for unread scenes of a
 * character, and the camp check narrows that search to the chapter of a quest's layer.
 */
#include "data/queries/user/UserStyleDataExtensions.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/style/StyleGrowth.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "records/user/rescue.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Gives the first party that passes the test, as a plain pointer into what the list holds, or
// nullptr. The callers that return bool rely on nullptr turning into false.
template <class F>
const PartyData* PartyWith(const Parties& partys, F&& isWanted)
{
    const auto party = std::find_if(partys.begin(), partys.end(), isWanted);
    return party == partys.end() ? nullptr : *party;
}

} // namespace

int64_t CharaOf(int64_t styleId, const MasterdataAccessor& master)
{
    return FieldOf(master.Get<MstPlayerStyleRecord>().Get(styleId), &MstPlayerStyleRecord::CharaId);
}

Ref<CharaData> GetCharaDataByStyleId(int64_t styleId, const QueryContext& context)
{
    const auto style = context.Master.Get<MstPlayerStyleRecord>().Get(styleId);
    return style ? GetCharaData(context.User(), style->CharaId) : nullptr;
}

int64_t GetCharaID(const PlayerStyleData* style, const QueryContext& context)
{
    // Goes through the player's character data, so unlike CharaOf, which reads master data alone,
    // it finds the id only for a character that the player has.
    return style ? FieldOf(GetCharaDataByStyleId(style->StyleId, context), &CharaData::CharaId) : 0;
}

int32_t GetCharaLevel(const PlayerStyleData* style, const QueryContext& context)
{
    const auto chara = style ? GetCharaDataByStyleId(style->StyleId, context) : nullptr;
    return chara ? chara->Lv : 1;
}

std::string GetCharaLevelText(const PlayerStyleData* style, const QueryContext& context)
{
    return "Lv." + std::to_string(GetCharaLevel(style, context));
}

Ref<PartyData> GetCurrentPartyData(const QueryContext& context)
{
    const PlayerView& player = *context.Player;
    // The lists are searched in this order and the first match wins, so an ordinary party comes
    // before a wall defense or season challenge party of the same number.
    for (const Parties* partys : {&player.Partys(), &player.WallDefensePartys(), &player.SeasonChallengePartys()})
        for (const auto& party : *partys)
            if (party && party->PartyNo == player.GetCurrentPartyNo())
                return party;
    return nullptr;
}

bool IsInCurrentParty(const PlayerStyleData* style, const PartyData* party)
{
    // Without the test for a positive id, a style with id 0 would match any unit whose StyleId is
    // 0.
    return style && style->StyleId > 0 && party
        && std::any_of(party->Units.begin(), party->Units.end(),
            [&](const auto& unit) { return unit && unit->StyleId == style->StyleId; });
}

bool IsInParty(const PlayerStyleData* style, const Parties& partys)
{
    return PartyWith(partys, [&](const auto& party) { return IsInCurrentParty(style, party); });
}

bool IsInWallDefenseParty(const PlayerStyleData* style, const Parties& partys) { return IsInParty(style, partys); }
bool IsInSeasonChallengeParty(const PlayerStyleData* style, const Parties& partys) { return IsInParty(style, partys); }

bool IsInRescueParty(const PlayerStyleData* style, const QueryContext& context)
{
    // The rescue party counts only while a rescue event is playable; otherwise its units are not
    // looked at.
    return GetEventTimeInfoList(context).GetPlayable(MstEventTypeEnum::Rescue, context)
        && IsInCurrentParty(style, context.Player->RescueParty());
}

bool IsSameCharaInCurrentParty(const PlayerStyleData* style, const PartyData* party, const MasterdataAccessor& master)
{
    // Compares characters, not styles, so the same style in the party counts too. If styles 101
    // and 102 both belong to character 7, a party with 101 gives true for either. An id of 0 is
    // refused, as it would match units without a character.
    const int64_t charaId = FieldOf(GetStyleRecord(style, master), &MstPlayerStyleRecord::CharaId);
    return charaId > 0 && party
        && std::any_of(party->Units.begin(), party->Units.end(),
            [&](const auto& unit) { return unit && unit->CharaId == charaId; });
}

bool IsSameCharaInParty(const PlayerStyleData* style, const Parties& partys, const MasterdataAccessor& master)
{
    return PartyWith(partys, [&](const auto& party) { return IsSameCharaInCurrentParty(style, party, master); });
}

bool IsSameCharaInWallDefenseParty(
    const PlayerStyleData* style, const Parties& wdPartys, const MasterdataAccessor& master)
{
    return IsSameCharaInParty(style, wdPartys, master);
}

int32_t GetSameCharaInWallDefenseParty(
    const PlayerStyleData* style, const Parties& partys, const MasterdataAccessor& master)
{
    const PartyData* party =
        PartyWith(partys, [&](const auto& one) { return IsSameCharaInCurrentParty(style, one, master); });
    return party ? party->PartyNo : 0;
}

bool RemainUnreadDrama(
    const CharaData* chara, MstQuestDifficultyEnum difficulty, int64_t chapterId, const QueryContext& context)
{
    if (!chara)
        return false;
    // The list covers the character's bond scenes for this difficulty and chapter; one unread
    // scene among them is enough.
    const auto scenes = GetCharaBondDramaList(context, difficulty, chapterId, chara->CharaId);
    return std::any_of(scenes.begin(), scenes.end(),
        [&](const auto& scene) { return IsUnread(GetDramaSceneData(context.User(), scene->Id)); });
}

bool HasCampStory(const CharaData* chara, const MstQuestRecord* quest, const QueryContext& context)
{
    const auto dungeon = GetQuestDungeon(quest, context);
    const auto layer = GetWorldLayerRecord(quest, context);
    const int64_t chapterId = layer ? GetChapterId(context.Master.Get<MstDramaChapterRecord>(), layer->Id) : 0;
    // The chapter must be positive because RemainUnreadDrama takes 0 to mean any chapter: a layer
    // without a chapter would otherwise offer stories from everywhere.
    return dungeon && !IsRestrictCamp(dungeon, context) && chapterId > 0
        && RemainUnreadDrama(chara, quest->QuestDifficultyType, chapterId, context);
}

} // namespace App
