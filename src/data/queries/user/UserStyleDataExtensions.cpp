#include "data/queries/user/UserStyleDataExtensions.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/event/EventTimeInfoList.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/style/StyleGrowth.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/player_style.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "records/user/rescue.hpp"

#include <algorithm>

namespace App
{

namespace
{

template <class F>
const PartyData* PartyWith(const Parties& partys, F&& isWanted)
{
    const auto party = std::find_if(partys.begin(), partys.end(), isWanted);
    return party == partys.end() ? nullptr : *party;
}

} // namespace

Ref<const MstPlayerStyleRecord> GetStyleRecord(const PlayerStyleData* style, const MasterdataAccessor& master)
{
    return style ? master.Get<MstPlayerStyleRecord>().Get(style->StyleId) : nullptr;
}

Ref<CharaData> GetCharaDataByStyleId(int64_t styleId, const QueryContext& context)
{
    const auto style = context.Master.Get<MstPlayerStyleRecord>().Get(styleId);
    return style ? GetCharaData(context.User(), style->CharaId) : nullptr;
}

int64_t GetCharaID(const PlayerStyleData* style, const QueryContext& context)
{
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

int64_t GetCurrentStarOfFate(int64_t styleId, const QueryContext& context)
{
    return FieldOf(GetStarOfFateData(context.User(), styleId), &StarOfFateData::StarOfFateCount);
}

int64_t GetNeedJoinOrderStarOfFate(int64_t styleId, const QueryContext& context)
{
    const auto item = GetJoinOrderShopRecord(context, styleId, context.Now());
    return item ? GetNeedItemModel(*item, context, 0, 1)->ItemCount : 0;
}

bool CanJoinOrder(const PlayerStyleData* style, const QueryContext& context)
{
    return style && GetJoinOrderShopRecord(context, style->StyleId, context.Now())
        && GetCurrentStarOfFate(style->StyleId, context) >= GetNeedJoinOrderStarOfFate(style->StyleId, context);
}

int64_t GetUseStarOfFateStepRarityId(const PlayerStyleData* style, const MasterdataAccessor& master)
{
    return GetStyleRecord(style, master) ? CalcRarityId(style->InitRarityWhenAcquisition, style->UseStarOfFateCnt) : 0;
}

int64_t GetNeedStarOfFate(const PlayerStyleData* style, const MasterdataAccessor& master, int64_t targetRarity)
{
    const int64_t setId = FieldOf(GetStyleRecord(style, master), &MstPlayerStyleRecord::StarOfFateSetId);
    const auto step =
        setId > 0 ? GetStarOfFateSetRecord(master.Get<MstStarOfFateSetRecord>(), setId, targetRarity) : nullptr;
    return FieldOf(step, &MstStarOfFateSetRecord::NeedCount);
}

bool IsPayMaxStarOfFate(const PlayerStyleData* style, const MasterdataAccessor& master)
{
    const auto record = GetStyleRecord(style, master);
    return record && IsPlayable(style) && GetUseStarOfFateStepRarityId(style, master) >= GetMaxRarity(record, master);
}

bool CanUnlockRarityBreakQuest(const PlayerStyleData* style, const QueryContext& context)
{
    if (!style || IsPayMaxStarOfFate(style, context))
        return false;
    const int64_t rarity = GetStyleRarityId(style->StyleId, context);
    if (rarity <= 0 || rarity >= GetMaxRarity(GetStyleRecord(style, context), context))
        return false;
    const int64_t next = GetUseStarOfFateStepRarityId(style, context) + 1;
    return GetCurrentStarOfFate(style->StyleId, context) >= GetNeedStarOfFate(style, context, next);
}

StarOfFateStep GetCurrentNeedStarOfFate(const PlayerStyleData* style, const QueryContext& context)
{
    if (!style)
        return {};
    if (!IsPlayable(style))
        return {GetNeedJoinOrderStarOfFate(style->StyleId, context), style->InitRarityWhenAcquisition};
    if (IsPayMaxStarOfFate(style, context))
        return {};
    const int64_t next = GetUseStarOfFateStepRarityId(style, context) + 1;
    return {GetNeedStarOfFate(style, context, next), next};
}

Ref<PartyData> GetCurrentPartyData(const QueryContext& context)
{
    const PlayerView& player = *context.Player;
    for (const Parties* partys : {&player.Partys(), &player.WallDefensePartys(), &player.SeasonChallengePartys()})
        for (const auto& party : *partys)
            if (party && party->PartyNo == player.GetCurrentPartyNo())
                return party;
    return nullptr;
}

bool IsInCurrentParty(const PlayerStyleData* style, const PartyData* party)
{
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
    const auto events = GetEventTimeInfoList(context);
    const EventTimeInfo* rescue = events.GetPlayable(MstEventTypeEnum::Rescue, context);
    const auto playing = context.User() ? context.User()->RescuePlayingData : nullptr;
    // While wall defences are locked, so are all timed events.
    const bool isLocked = context.Player->IsFunctionLocked(MstEventTypeEnum::WallDefense);
    if (!style || !rescue || isLocked || !playing || playing->EventId != rescue->EventId
        || playing->ChallengeFloorId == 0 || playing->ChallengeLayerId == 0 || !playing->RescueChallengeInfo)
        return false;
    const auto& charas = playing->RescueChallengeInfo->PartyCharaDatas;
    return std::any_of(
        charas.begin(), charas.end(), [&](const auto& chara) { return chara && chara->StyleId == style->StyleId; });
}

bool IsSameCharaInCurrentParty(const PlayerStyleData* style, const PartyData* party, const MasterdataAccessor& master)
{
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
    const auto scenes = GetCharaBondDramaList(context, difficulty, chapterId, chara->CharaId);
    return std::any_of(scenes.begin(), scenes.end(),
        [&](const auto& scene) { return IsUnread(GetDramaSceneData(context.User(), scene->Id)); });
}

} // namespace App
