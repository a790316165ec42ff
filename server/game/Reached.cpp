/*
 * Turns the player's saved data into a progress number for those mission actions that can be
 * answered from what the player owns or has done. GetReached picks the rule by action: most cases
 * walk one list of the user's records with the small count and sum helpers, and look into the
 * master tables where the record alone doesn't tell enough. The two functions ahead of it start
 * from the master tables instead and ask for each row whether the player has it. Nothing is stored
 * or changed here, so the same data gives the same number each time.
 */
#include "server/game/Reached.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/escape.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "records/user/escape.hpp"
#include "records/user/gear.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace Server
{

namespace
{

constexpr int64_t ThreeStars = 3, FiveStars = 5;

// Walks the keyword set of the layer and counts the rows that are of the Destiny type and held by
// the player. An unknown layer is looked up as set 0.
int64_t CountDestinyWords(const Command& command, int64_t worldLayerId)
{
    const auto layer = command.Master().Get<MstWorldLayerRecord>().Get(worldLayerId);
    const auto words = command.Master().Get<MstKeywordRecord>();
    int64_t count = 0;
    for (const auto& row : command.Master().Get<MstKeywordSetRecord>().Each(layer ? layer->KeywordSetId : 0))
        count += FieldOf(words.Get(row.KeywordId), &MstKeywordRecord::KeywordType) == MstKeywordTypeEnum::Destiny
            && GetKeywordData(&command.User(), row.KeywordId);
    return count;
}

// The caves of that layer that the player has left in time for the grade.
int64_t CountEscapes(
    const Command& command, int64_t eventId, MstEscapeLayerTypeEnum layer, MstEscapeClearRankTypeEnum grade)
{
    int64_t count = 0;
    // Goes by the courses of the event, not by the player's records, so a cave counts once however
    // many records match it. A lower ClearRank is a better one: whoever has the grade or better
    // passes, and a record without a clear time doesn't.
    for (const auto& course : command.Master().Get<MstEscapeDungeonSetRecord>().Each(eventId))
        count += course.Level == layer
            && FindFirst(command.User().Escapes,
                [&](const EscapeData& escape)
                {
                    return escape.EventId == eventId && escape.DungeonId == course.DungeonId
                        && escape.ClearTimeIsMillisecond > 0 && escape.ClearRank <= int32_t(grade);
                });
    return count;
}

} // namespace

std::optional<int64_t> GetReached(
    const Command& command, MstMissionActionTypeEnum action, int64_t target, int64_t eventId)
{
    using enum MstMissionActionTypeEnum;
    const UserData& user = command.User();
    const MasterdataAccessor& master = command.Master();
    // Both helpers dereference each record, so they only fit lists of references. The hash tags
    // below are plain texts and are counted directly.
    const auto count = [](const auto& records, auto is)
    { return std::ranges::count_if(records, [&is](const auto& record) { return is(*record); }); };
    const auto sum = [](const auto& records, auto of)
    {
        int64_t all = 0;
        for (const auto& record : records)
            all += of(*record);
        return all;
    };
    // Target 0 lets each id pass; any other target only its own.
    const auto isMeant = [target](int64_t id) { return !target || id == target; };
    // Here the target is a layer type, not an id, and is compared as it stands.
    const auto countEscapes = [&](MstEscapeClearRankTypeEnum grade)
    { return CountEscapes(command, eventId, MstEscapeLayerTypeEnum(target), grade); };
    // The rarity is worked out from the one at acquisition and the evolutions since. At least one
    // evolution is asked for, so a glim that came with enough stars doesn't count until it has
    // evolved.
    const auto countGrown = [&](int64_t stars)
    {
        return count(user.Spirits,
            [&](const SpiritData& glim)
            {
                return !glim.Delete && isMeant(glim.SpiritId) && glim.EvolutionCnt > 0
                    && CalcRarityId(glim.InitRarityWhenAcquisition, glim.EvolutionCnt) >= stars;
            });
    };
    switch (action)
    {
    case SumLevel: // a guest isn't of the crew
        // Levels are added up: members at 10 and 15 and a guest at 30 make 25.
        return sum(
            user.Charas, [&](const CharaData& chara) { return HasJoined(user, master, chara.CharaId) ? chara.Lv : 0; });
    case GetStyle:
        return count(user.PlayerStyles,
            [&](const PlayerStyleData& style) { return isMeant(style.StyleId) && IsJoined(&style); });
    case GetBondAbility: // Knots open its patch
        return count(user.AbilityPanels,
            [&](const AbilityPanelData& patch)
            {
                return patch.UsedPoint > 0 && isMeant(patch.StyleId)
                    && FieldOf(
                           master.Get<MstAbilityPanelRecord>().Get(patch.PanelId), &MstAbilityPanelRecord::PanelType)
                    == MstAbilityPanelTypeEnum::AbilityUp;
            });
    case GetFriend: return count(user.Friends, [](const FriendData& one) { return one.FriendId > 0; });
    case RegisterHashTag:
        return std::ranges::count_if(user.Profile->HashTags, [](const Text& tag) { return !tag.empty(); });

    case WeaponCollection: return int64_t(user.WeaponCollections.size());
    case AccessoryCollection: return int64_t(user.AccessoryCollections.size());
    case WeaponUpgradeLevelAchievedCount:
    {
        // The best single weapon decides, not the sum: upgrades of 3, 7 and 5 give 7, and no
        // matching weapon gives 0.
        int32_t most = 0;
        for (const auto& weapon : user.Weapons)
            if (!weapon->Delete && isMeant(weapon->WeaponId))
                most = std::max(most, weapon->UpgradeCnt);
        return most;
    }
    case WeaponOverThreeStarsMaxLimitBreak:
        return count(user.Weapons,
            [&](const WeaponData& weapon)
            {
                return !weapon.Delete && IsMaxLimitBreakCnt(&weapon)
                    && FieldOf(GetWeaponRecord(&weapon, master), &MstWeaponRecord::RarityId) >= ThreeStars;
            });

    case SpiritsLevelMax:
        return count(user.Spirits, [&](const SpiritData& glim)
            { return !glim.Delete && isMeant(glim.SpiritId) && IsMaxLevel(&glim, master); });
    case SpiritEvolutionForThreeStar: return countGrown(ThreeStars);
    case SpiritEvolutionForFiveStar: return countGrown(FiveStars);

    case UseShiori:
        return sum(user.WorldLayers,
            [&](const WorldLayerData& town) { return isMeant(town.WorldLayerId) ? town.UseBookmarkCnt : 0; });
    case GetWorldsDestinyWord: return CountDestinyWords(command, target);
    case GetTargetKeyword: return GetKeywordData(&user, target) ? 1 : 0;
    // Repeats count here: quests cleared 3 times and twice give 5. The next case counts quests
    // instead, so the same two would give 2 if both are style quests.
    case ClearQuest:
        return sum(user.Quests, [&](const QuestData& quest) { return isMeant(quest.QuestId) ? quest.ClearCnt : 0; });
    case StylesWorldQuestClearCount:
        return count(user.Quests,
            [&](const QuestData& played)
            {
                return played.ClearCnt > 0
                    && FieldOf(master.Get<MstQuestRecord>().Get(played.QuestId), &MstQuestRecord::QuestType)
                    == MstQuestTypeEnum::Style;
            });

    case EscapeRecordBTypeTargetLayer: return countEscapes(MstEscapeClearRankTypeEnum::Brank);
    case EscapeRecordATypeTargetLayer: return countEscapes(MstEscapeClearRankTypeEnum::Arank);
    case EscapeRecordSTypeTargetLayer: return countEscapes(MstEscapeClearRankTypeEnum::Srank);
    case EscapeRecordS3TypeTargetLayer: return countEscapes(MstEscapeClearRankTypeEnum::S3rank);
    // No value is not the same as 0: it says that this action can't be read off the data, while 0
    // is a true result of nothing reached yet.
    default: return std::nullopt;
    }
}

} // namespace Server
