// The crew on its way: dungeons, fights, camps.
#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "records/master/camp.hpp"
#include "records/master/chara.hpp"
#include "records/master/enemy.hpp"
#include "records/master/escape.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/user/party.hpp"
#include "sns/SnsContentsBuilder.hpp"

namespace App::SnsContents
{

using Kind = MstSnsMessageEnum;

namespace
{

Ref<const MstQuestRecord> GetQuest(int64_t questId) { return Master().Get<MstQuestRecord>().Get(questId); }

// Null counts as no challenge, so a kind can be chosen before the quest is checked, as
// GetDungeonExploring and GetDungeonResultRareWeapon do.
bool IsChallenge(const MstQuestRecord* quest)
{
    return quest
        && (quest->QuestDifficultyType == MstQuestDifficultyEnum::Challenge
            || quest->QuestDifficultyType == MstQuestDifficultyEnum::Extreme);
}

// Call it only for a quest that passes IsChallenge: whatever isn't Extreme is told as Challenge,
// an ordinary quest included.
std::string GetDifficulty(const MstQuestRecord& quest)
{
    return Message::Get(quest.QuestDifficultyType == MstQuestDifficultyEnum::Extreme
            ? MstMessageTypeEnum::DifficultyExtreme
            : MstMessageTypeEnum::DifficultyChallenge);
}

// A challenge tells how hard it is, between the town and the quest.
void SayQuest(SnsContentsBuilder& text, int64_t worldLayerId, const MstQuestRecord& quest)
{
    // A challenge has four arguments and an ordinary quest three, so the quest's name moves from
    // third place to fourth. The kind of the builder must come from the same IsChallenge test, or
    // text and arguments won't fit together.
    const std::string user = SnsNames::GetUserName(), layer = SnsNames::GetLayerName(worldLayerId);
    if (IsChallenge(&quest))
        text.Say({user, layer, GetDifficulty(quest), quest.DisplayName});
    else
        text.Say({user, layer, quest.DisplayName});
}

void AddBonusCharas(SnsContentsBuilder& text, const List<int64_t>& charaIds)
{
    // AddTags2 is called once per character found. An id of zero or below is passed over even if a
    // record answers to it, and so is an id without a record.
    for (const int64_t charaId : charaIds)
        if (const auto chara = Master().Get<MstCharaRecord>().Get(charaId); chara && charaId > 0)
            text.AddTags2({chara->DisplayName});
}

// Some of the crew are on loan, and another player's hero isn't "you".
std::string GetRescuerName(const ClientPartyUnitData& unit)
{
    // Both conditions must hold for the other name: the unit belongs to somebody else and is a
    // hero. The player's own hero and a borrowed character who is no hero go through GetCharaName.
    const int64_t charaId = unit.Chara->CharaId;
    return !unit.IsOwner() && IsHero(Master().Get<MstCharaRecord>().Get(charaId))
        ? Message::Get(MstMessageTypeEnum::OtherHeroName)
        : SnsNames::GetCharaName(charaId);
}

// Gathers in one pass what the exploring texts tell of a party. It copies ids, count and name, so
// it doesn't follow later changes to the party.
struct PartyFacts
{
    List<int64_t> CharaIds = List<int64_t>::Empty(); // without the guest
    int64_t LivingNum = 0;
    std::string LeaderName; // of the first who stands

    explicit PartyFacts(const ClientPartyData& party)
    {
        for (const auto& [position, unit] : party.Units)
        {
            // Status and Chara are both read below, so a place that lacks either, or has no unit,
            // is skipped before it counts for anything.
            if (!unit || !unit->Status || !unit->Chara)
                continue;
            // The guest is kept out of the ids alone. A living guest still counts in LivingNum and
            // can become the leader.
            if (position != MstPartyUnitPositionEnum::Extra)
                CharaIds.push_back(unit->Chara->CharaId);
            // The increment yields the old count, so only the first living unit sees 0 and sets
            // the name. With Hp 0, 50 and 80 the second unit leads and LivingNum ends at 2. The Hp
            // test stands first so that the fallen aren't counted; if nobody stands, the name
            // stays empty.
            if (unit->Status->Hp > 0 && LivingNum++ == 0)
                LeaderName = GetRescuerName(*unit);
        }
    }
};

struct ShaftNames // empty for a floor that nobody knows
{
    std::string Shaft, Layer, Floor;

    ShaftNames(int64_t rescueId, int64_t layerId, int64_t floorIdx)
    {
        const auto rescue = Master().Get<MstRescueRecord>().Get(rescueId);
        const auto layer = GetLayerRecord(Master().Get<MstRescueLayerRecord>(), rescueId, layerId);
        const auto floor = GetLayerFloorRecord(Master().Get<MstRescueLayerFloorRecord>(), layerId, floorIdx);
        // The names are set together or not at all, which lets callers test Floor alone.
        if (!rescue || !layer || !floor)
            return;
        Shaft = rescue->Detail;
        Layer = layer->LayerName;
        Floor = floor->FloorName;
    }
};

Data TellOfSomebodyBelow(
    Kind kind, const ShaftNames& names, int64_t styleId, SnsContentsBuilder::Arguments said) // who rings, or has come
{
    // An unknown floor or style gives a default Data, not one built with this kind, so no text
    // goes out with half its names.
    if (names.Floor.empty() || !Master().Get<MstPlayerStyleRecord>().Get(styleId))
        return {};
    return SnsContentsBuilder(kind)
        .Say(said)
        .AddTags1({names.Shaft, SnsNames::GetStyleName(styleId), names.Layer, names.Floor})
        .Build();
}

} // namespace

Data GetDungeonExploring(int64_t worldLayerId, int64_t questId, const ClientPartyData& party, int64_t remainBattleNum)
{
    const auto quest = GetQuest(questId);
    // The message differs by kind, so the choice here and the choice of arguments below must rest
    // on the same test.
    SnsContentsBuilder text(IsChallenge(quest) ? Kind::DungeonChallengeExploring : Kind::DungeonExploring);
    if (!quest)
        return text.Build();
    const PartyFacts facts(party);
    const std::string user = SnsNames::GetUserName(), layer = SnsNames::GetLayerName(worldLayerId);
    // SayQuest can't serve here, because the two numbers have to follow the quest's name in the
    // same call: six arguments for a challenge, five otherwise.
    if (IsChallenge(quest))
        text.Say({user, layer, GetDifficulty(*quest), quest->DisplayName, facts.LivingNum, remainBattleNum});
    else
        text.Say({user, layer, quest->DisplayName, facts.LivingNum, remainBattleNum});
    // With the whole party fallen, LeaderName is empty and is passed on as it is.
    return text.AddCharas(facts.CharaIds).AddTags1({facts.LeaderName}).Build();
}

Data GetEscapeDungeonExploring(
    int64_t escapeId, int64_t dungeonId, const ClientPartyData& party, int64_t remainBattleNum)
{
    SnsContentsBuilder text(Kind::EscapeDungeonExploring);
    // Both ids must match: a row with the right DungeonId under another escape isn't taken.
    const auto course = Master().Get<MstEscapeDungeonSetRecord>().Find(
        [&](const auto& row) { return row.Id == escapeId && row.DungeonId == dungeonId; });
    if (!course)
        return text.Build();
    const PartyFacts facts(party);
    return text.Say({SnsNames::GetUserName(), GetLevelText(course), facts.LivingNum, remainBattleNum})
        .AddCharas(facts.CharaIds)
        .AddTags1({facts.LeaderName})
        .Build();
}

Data GetEscapeNewRecord(int64_t escapeId, int64_t dungeonId, MstEscapeClearRankTypeEnum clearRank, bool isNewRecord)
{
    const auto event = Master().Get<MstEscapeRecord>().Get(escapeId);
    const auto course = GetEscapeDungeonByDungeonId(event, Master(), dungeonId);
    // isNewRecord changes the kind alone; course, rank and title are filled in alike for both.
    return SnsContentsBuilder(isNewRecord ? Kind::EscapeNewRecord : Kind::EscapeNoUpdate)
        .Say({FieldOf(course, &MstEscapeDungeonSetRecord::DisplayName), GetRankName(clearRank)})
        .AddTags1({FieldOf(event, &MstEscapeRecord::Title)})
        .Build();
}

Data GetRescueDungeonExploring(
    int64_t rescueId, int64_t layerId, int64_t floorIdx, const ClientPartyData& party, int64_t remainBattleNum)
{
    SnsContentsBuilder text(Kind::RescueDungeonExploring);
    // Looks up layer and floor itself, since ShaftNames would also demand the rescue's record,
    // which this text doesn't use.
    const auto layer = GetLayerRecord(Master().Get<MstRescueLayerRecord>(), rescueId, layerId);
    const auto floor = GetLayerFloorRecord(Master().Get<MstRescueLayerFloorRecord>(), layerId, floorIdx);
    if (!layer || !floor)
        return text.Build();
    const PartyFacts facts(party);
    // The names are joined into one tag instead of going through AddCharas: a bare character id
    // can't tell that a hero belongs to another player, and GetRescuerName can.
    std::vector<std::string> names; // the guest's, too
    for (const auto& unit : party.ValidUnits())
        names.push_back(GetRescuerName(*unit));
    return text.Say({SnsNames::GetUserName(), layer->LayerName, floor->FloorName, facts.LivingNum, remainBattleNum})
        .AddTag(SnsNames::Join(names))
        .AddTags1({facts.LeaderName})
        .Build();
}

Data GetRescueSuccess(int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t rescueItemId)
{
    const ShaftNames names(rescueId, layerId, floorIdx);
    const auto gift = Master().Get<MstRescueItemRecord>().Get(rescueItemId);
    // Floor and gift must both be known, or a default Data comes back. The gift's Title is the
    // whole of what is said; the place goes into the tags.
    if (names.Floor.empty() || !gift)
        return {};
    return SnsContentsBuilder(Kind::RescueSuccess)
        .Say({gift->Title})
        .AddTags1({names.Shaft, names.Layer, names.Floor})
        .Build();
}

Data GetRescuerArrived(
    int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t rescuerStyleId, const std::string& rescuerName)
{
    // Says two names, the player's and the rescuer's; the rescuer's style goes into the tags.
    return TellOfSomebodyBelow(Kind::RescueArrived, ShaftNames(rescueId, layerId, floorIdx), rescuerStyleId,
        {SnsNames::GetUserName(), rescuerName});
}

Data GetRescueRequesting(int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t styleId)
{
    // Says the player's name alone, and otherwise takes the same path as GetRescuerArrived.
    return TellOfSomebodyBelow(
        Kind::RescueRequesting, ShaftNames(rescueId, layerId, floorIdx), styleId, {SnsNames::GetUserName()});
}

Data GetDungeonClear(int64_t worldLayerId, int64_t questId, const List<int64_t>& charaIds,
    const List<int64_t>& bonusCharaIds, bool completeClear)
{
    const auto quest = GetQuest(questId);
    if (!quest)
        return {};
    using enum MstQuestDifficultyEnum;
    // Outside the challenges, only Origin and Another have a wording for a complete clear. With
    // completeClear set, an Origin quest gives DungeonCompleteClear, an Extreme one
    // DungeonChallengeCompleteClear, and any other difficulty falls back to DungeonClear.
    const bool isStory = quest->QuestDifficultyType == Origin || quest->QuestDifficultyType == Another;
    SnsContentsBuilder text(IsChallenge(quest)
            ? completeClear ? Kind::DungeonChallengeCompleteClear : Kind::DungeonChallengeClear
            : completeClear && isStory ? Kind::DungeonCompleteClear
                                       : Kind::DungeonClear);
    SayQuest(text, worldLayerId, *quest);
    // The crew goes in by id, the bonus characters by name as second tags.
    text.AddCharas(charaIds);
    AddBonusCharas(text, bonusCharaIds);
    return text.Build();
}

Data GetDungeonUseSkipTicket(
    int64_t worldLayerId, int64_t questId, const List<int64_t>& bonusCharaIds, int64_t useTicketNum)
{
    const auto quest = GetQuest(questId);
    if (!quest)
        return {};
    SnsContentsBuilder text(IsChallenge(quest) ? Kind::DungeonChallengeSkipTicket : Kind::DungeonSkipTicket);
    const std::string layer = SnsNames::GetLayerName(worldLayerId);
    // The player isn't named here, so there is one argument fewer than in SayQuest: three for a
    // challenge, two otherwise.
    if (IsChallenge(quest))
        text.Say({layer, GetDifficulty(*quest), quest->DisplayName});
    else
        text.Say({layer, quest->DisplayName});
    // The number of tickets is told as a tag and isn't part of the message.
    text.AddTags1({useTicketNum});
    AddBonusCharas(text, bonusCharaIds);
    return text.Build();
}

Data GetDungeonResultRareWeapon(int64_t worldLayerId, int64_t questId, int64_t weaponId)
{
    const auto quest = GetQuest(questId);
    SnsContentsBuilder text(
        IsChallenge(quest) ? Kind::DungeonChallengeResultRareWeapon : Kind::DungeonResultRareWeapon);
    // An unknown quest gives a Data of the ordinary kind, where GetDungeonClear gives a default
    // one.
    if (!quest)
        return text.Build();
    SayQuest(text, worldLayerId, *quest);
    return text.AddTags1({FieldOf(Master().Get<MstWeaponRecord>().Get(weaponId), &MstWeaponRecord::DisplayName)})
        .Build();
}

// ---- at the fire

Data GetCampCooking(int64_t firstCharaId, int64_t secondCharaId, int64_t campCookingId)
{
    const auto cooking = Master().Get<MstCampCookingRecord>().Get(campCookingId);
    // The message takes no arguments; the two characters and the dish are told in the tags, in
    // that order.
    return SnsContentsBuilder(Kind::CampCooking)
        .Say()
        .AddTags1({SnsNames::GetCharaName(firstCharaId), SnsNames::GetCharaName(secondCharaId),
            GetFoodName(cooking, Master())})
        .Build();
}

Data GetCampStoryResult(int64_t charaId)
{
    // A hero gets a kind of its own. The name is used twice, in the message and as a tag.
    const bool isHero = IsHero(Master().Get<MstCharaRecord>().Get(charaId));
    const std::string name = SnsNames::GetCharaName(charaId);
    return SnsContentsBuilder(isHero ? Kind::CampStoryHeroResult : Kind::CampStoryResult)
        .Say({name})
        .AddTags1({name})
        .Build();
}

Data GetCampPlaying(int64_t worldLayerId, int64_t questId, const List<int64_t>& charaIds)
{
    SnsContentsBuilder text(Kind::CampPlaying);
    // The crew is added only together with the quest, so an unknown quest leaves both out.
    if (const auto quest = GetQuest(questId))
        text.Say({SnsNames::GetLayerName(worldLayerId), quest->DisplayName}).AddCharas(charaIds);
    return text.Build();
}

// ---- fights

namespace
{

SnsQuestData GetQuestData(const MstQuestRecord* quest)
{
    if (!quest)
        return {};
    // A quest without a world layer gets the general WorldQuest title. In the joined name the
    // difficulty stands first, and is an empty string for an ordinary quest.
    const auto layer = GetWorldLayerRecord(quest, Master());
    return {.QuestName = StringDefine::JoinNames({IsChallenge(quest) ? GetDifficulty(*quest) : "", quest->DisplayName}),
        .TitleName = layer ? std::string(layer->LayerName) : Message::Get(MstMessageTypeEnum::WorldQuest)};
}

} // namespace

Ref<SnsQuestData> CreateQuestData(const PartyEditQuestInfo& quest)
{
    // The lambda lets each case return a finished value, which is wrapped once at the end. An
    // event type without a case thus still gets a Ref, to a SnsQuestData with empty names.
    const auto create = [&quest]() -> SnsQuestData
    {
        switch (quest.EventType)
        {
        case MstEventTypeEnum::Normal: return GetQuestData(quest.QuestRecord);
        case MstEventTypeEnum::Rescue:
            return {.QuestName = GetLayerAndFloorName(quest.RescueLayerFloorRecord, Master()),
                .TitleName = FieldOf(quest.RescueRecord, &MstRescueRecord::Title)};
        case MstEventTypeEnum::Escape:
            return {.QuestName = FieldOf(quest.EscapeDungeonSetRecord, &MstEscapeDungeonSetRecord::DisplayName),
                .TitleName = FieldOf(quest.EscapeRecord, &MstEscapeRecord::Title)};
        case MstEventTypeEnum::WallDefense:
            // The target may be missing; the name is then empty while the title is still told.
            return {.QuestName = quest.WallDefenseTargetData
                    ? std::string(GetDisplayName(quest.WallDefenseTargetData->GetEnemyTypeEnum()))
                    : "",
                .TitleName = FieldOf(quest.WallDefenseRecord, &MstWdRecord::Title)};
        case MstEventTypeEnum::SeasonChallenge:
            // Named by its day of the week with the word for a quest behind it. The title is a
            // fixed message, not a record's.
            return {.QuestName = GetDisplayName(FieldOf(quest.SeasonChallengeBattleSetting,
                                     &MstSeasonChallengeBattleSettingRecord::DayOfWeekTypeId))
                    + Message::Get(MstMessageTypeEnum::Quest),
                .TitleName = Message::Get(MstMessageTypeEnum::SeasonChallenge)};
        default: return {};
        }
    };
    return MakeRef<SnsQuestData>(create());
}

Data GetBattle(
    Kind messageType, const SnsQuestData& quest, int64_t enemyId, int64_t enemyLevel, const List<int64_t>& charaIds)
{
    // The caller picks the kind, so it must be one whose message takes player, place, enemy and
    // level in this order.
    SnsContentsBuilder text(messageType);
    const auto enemy = Master().Get<MstEnemyRecord>().Get(enemyId);
    if (!enemy)
        return text.Build();
    // An empty title, such as the default case of CreateQuestData leaves, is replaced by the
    // BattleField text so that the place has a name.
    const std::string place = StringDefine::JoinNames(
        {quest.TitleName.empty() ? Message::Get(MstMessageTypeEnum::BattleField) : quest.TitleName, quest.QuestName});
    // The level goes in as ready text: an enemyLevel of 42 becomes "Lv.42".
    return text.Say({SnsNames::GetUserName(), place, enemy->DisplayName, "Lv." + std::to_string(enemyLevel)})
        .AddCharas(charaIds)
        .AddTags2()
        .Build();
}

} // namespace App::SnsContents
