/*
 * Builds the news of a foe at the wall, and pays the player of the command once the foe is beaten.
 * Both kinds of news start from MakeNews. A victory must be made before it is paid, since
 * PayVictory reads the finisher, the MVP and the damage out of the finished notification. Gifts
 * pile up in the caller's list, so the paying code remembers where its own part begins. PayVictory
 * also writes the reward log, which the waves read to count the player's help.
 */
#include "server/game/WallNews.hpp"

#include "base/Codec.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/CompareRecords.hpp"
#include "data/user/ItemSubParams.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/settings.hpp"
#include "records/master/text.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data.hpp"
#include "server/game/Events.hpp"
#include "server/game/Missions.hpp"
#include "server/game/People.hpp"

#include <algorithm>
#include <map>

namespace Server
{

namespace
{

using Foe = WalldefenseHelpDisplayData;

// Entries about waves don't count towards this. Another value also changes how much help a wave
// can find in the log.
constexpr int64_t KeptFights = 100; // in the log
const ServerText HasGone{.En = "{0}: gone home.", .Ja = "{0}、帰っていった"};
const ServerText Comma{.En = ", ", .Ja = "、"};

// neighbourId decides whose profile goes along. Where GetProfileOf finds none, the news carries no
// packed profile.
WallNews MakeNews(const Command& command, const Foe& foe, WalldefenseHelpNotificationType type, int64_t neighbourId)
{
    const auto news = MakeRef<WalldefenseHelpNotification>();
    news->NotificationType = type;
    news->NotificateionDateTime = command.Now();
    news->EnemyType = foe.EnemyTypeEnum;
    news->EnesetId = foe.EnesetId;
    news->EnemyNameId = foe.EnemyNameId;
    news->ChainSum = foe.ChainSum;
    news->AttackerCount = foe.AttackerSum;
    news->SearcherUserId = foe.SearcherUserId;
    news->DisplayUserId = neighbourId;
    // A call for help keeps this empty list; MakeVictory puts the fighters in its place.
    news->DamageInfo = List<Ref<WalldefenseDamageInfo>>::Empty();
    if (const auto profile = GetProfileOf(command.Game, neighbourId))
        news->SerializedDisplayProfileDataList = {Pack(profile)};
    return news;
}

// Weak has no case of its own and takes the default, as does a type that isn't named here.
int64_t RewardSetOf(const MstWdBattleRewardRecord& row, MstWdEnemyTypeEnum type)
{
    switch (type)
    {
    case MstWdEnemyTypeEnum::WeakBoss: return row.WeakBossRewardSet;
    case MstWdEnemyTypeEnum::WeakSpecialBoss: return row.WeakSpecialBossRewardSet;
    case MstWdEnemyTypeEnum::WeakProgressGoalBoss: return row.WeakProgressGoalRewardSet;
    case MstWdEnemyTypeEnum::Strong: return row.StrongRewardSet;
    case MstWdEnemyTypeEnum::Majin: return row.MajinRewardSet;
    case MstWdEnemyTypeEnum::Apostle: return row.ApostleRewardSet;
    default: return row.WeakRewardSet;
    }
}

// The rows of a grade are drawn one by one, so a single call can pay several of them or none.
void PayGrade(Command& command, MstWdBattleGradeEnum grade, const Foe& foe, int64_t eventId, Gifts& gifts)
{
    // Marks gifts as a rare draw: a row of 24 per cent gets the mark, one of 25 doesn't.
    constexpr int32_t LuckyBelow = 25; // per cent
    for (const MstWdBattleRewardRecord& row : command.Master().Get<MstWdBattleRewardRecord>().Each(eventId))
    {
        // The grade is compared first, so rows of other grades use up no random number. With a
        // LotPercentage of 25, a roll of 24 pays and a roll of 25 doesn't.
        if (row.BattleGrade != grade || command.Game.Rand().NextInt(100) >= row.LotPercentage)
            continue;
        // The list may already hold gifts of other grades; those before this index must keep their
        // own marks.
        const size_t first = gifts.size();
        GiveRewardSet<MstWdRewardSetRecord>(
            command, RewardSetOf(row, foe.EnemyTypeEnum), eventId, EnumTagType::WdBattleReward, gifts);
        for (size_t i = first; i < gifts.size(); ++i)
        {
            SetCommon(*gifts[i], EnumSubParamType::WdBattleGrade, int64_t(grade));
            if (row.LotPercentage < LuckyBelow)
                SetCommon(*gifts[i], EnumSubParamType::IsRareLottery, int64_t(1));
        }
    }
}

// Raises the highest weak level that the player has beaten in this event, and counts the missions
// that hang on it.
void AdvanceStorm(Command& command, const Foe& foe, int64_t eventId)
{
    using enum MstMissionActionTypeEnum;
    const auto event = command.Master().Get<MstWdRecord>().Get(eventId);
    const auto held = FindSame(command.User().WalldefenseInfos, WalldefenseInfo{.EventId = eventId});
    // The test for weak foes leans on the order of the enum, where the weak kinds stand below
    // Strong. With 12 held, a foe of level 12 changes nothing, while one of level 20 stores 20 at
    // once and counts the missions a single time.
    if (!event || !held || foe.EnemyTypeEnum >= MstWdEnemyTypeEnum::Strong || foe.EnemyLv <= held->WeakDestroyLv)
        return;
    // The change is made on a copy and handed to Change, so the held record isn't altered behind
    // its back.
    const auto info = MakeRef<WalldefenseInfo>(*held);
    info->WeakDestroyLv = foe.EnemyLv;
    command.Change(&UserData::WalldefenseInfos, info);
    CountMissions(command, WdEnemyWeakBossLvDestroy, foe.EnemyLv, event->SenpeyBossPerLv);
    CountMissions(command, WdEnemyWeakSpecialBossLvDestroy, 1, foe.EnemyLv);
}

} // namespace

// A foe found by a neighbour counts as the player's own, so beating it can move the player's storm
// on as well.
bool IsOfAnother(const GameServer& game, const Foe& foe, int64_t userId)
{
    return foe.SearcherUserId != userId && !FindNeighbour(game, foe.SearcherUserId);
}

std::string Describe(const Command& command, std::span<const Ref<ItemModel>> gifts)
{
    MasterdataAccessor texts;
    command.Game.Design()
        .ReadTexts<MstEventItemParamRecord, MstBasicItemIdParamRecord, MstDungeonItemParamRecord, MstTitleRecord,
            MstMessageRecord, MstPlayerStyleRecord, MstCharaRecord, MstCommonSettingParamRecord>(
            command.Game.Language(), texts);
    // Gifts of the same name become one entry: Coppers of 100 and 200 give "Coppers ×300". The map
    // also sorts the text by name, not by the order of the gifts. Without gifts the text is empty.
    std::map<std::string, int64_t> counts;
    for (const auto& gift : gifts)
        counts[GetItemName(gift, texts)] += gift->ItemCount;
    std::string text;
    for (const auto& [name, count] : counts)
        text += (text.empty() ? "" : InLanguageOf(command.Game, &Comma)) + name + " ×" + std::to_string(count);
    return text;
}

WallNews MakeCallForHelp(const Command& command, const Foe& foe)
{
    return MakeNews(command, foe, WalldefenseHelpNotificationType::Request, foe.SearcherUserId);
}

// IsMvp is left alone here; MakeVictory sets it once its list of fighters is complete.
Ref<WalldefenseDamageInfo> MakeFighter(const ProfileDisplayData* who, int64_t damage, int64_t chain)
{
    return MakeRef<WalldefenseDamageInfo>(WalldefenseDamageInfo{.UserId = FieldOf(who, &ProfileDisplayData::UserId),
        .UserName = FieldOf(who, &ProfileDisplayData::UserName),
        .StyleId = FieldOf(who, &ProfileDisplayData::PublicFavoriteStyle),
        .MaxDamage = damage,
        .UsersChainSum = chain});
}

WallNews MakeVictory(const Command& command, const Foe& foe, const WallVictory& victory)
{
    const auto news = MakeNews(command, foe, WalldefenseHelpNotificationType::Success, victory.NeighbourId);
    news->FinisherUserId = victory.FinisherUserId;
    news->MvpUserId = foe.MvpUserId;
    news->NeedMissionCountUpSearch = foe.SearcherUserId == command.Account->UserId;
    news->DamageInfo = {MakeFighter(command.User().Profile, victory.Damage, victory.Chain)};
    // What is left after the player and the listed others is the neighbour's share. Of a DamageSum
    // of 1000, with 400 by the player and 250 by another, 350 remain.
    int64_t damage = foe.DamageSum - victory.Damage, chain = foe.ChainSum - victory.Chain;
    for (const auto& player : victory.Players)
    {
        // A copy, because IsMvp is written below and the caller's record must stay as it is.
        news->DamageInfo.push_back(MakeRef<WalldefenseDamageInfo>(*player));
        damage -= player->MaxDamage;
        chain -= player->UsersChainSum;
    }
    // Without a remainder of damage or a known neighbour no row is added, even if some chain is
    // left over.
    if (damage > 0 && FindNeighbour(command.Game, victory.NeighbourId))
        news->DamageInfo.push_back(MakeFighter(GetProfileOf(command.Game, victory.NeighbourId), damage, chain));
    for (const auto& fighter : news->DamageInfo)
        fighter->IsMvp = fighter->UserId == news->MvpUserId;
    return news;
}

void PayVictory(
    Command& command, const Foe& foe, const WalldefenseHelpNotification& victory, int64_t eventId, Gifts& gifts)
{
    using enum MstMissionActionTypeEnum;
    const int64_t self = command.Account->UserId;
    // The player's own row in the news gives the damage for the rank at the end.
    const int64_t damage =
        FieldOf(FindFirst(victory.DamageInfo, [self](const auto& fighter) { return fighter.UserId == self; }),
            &WalldefenseDamageInfo::MaxDamage);
    const size_t first = gifts.size(); // of what this one pays
    const bool isWeak = foe.EnemyTypeEnum < MstWdEnemyTypeEnum::Strong;
    // Missions know the weak kinds as one: a WeakBoss is counted as Weak, while Strong and those
    // above it keep their own kind.
    const auto kind = int64_t(isWeak ? MstWdEnemyTypeEnum::Weak : foe.EnemyTypeEnum);
    const Time end = GetRequired(command.Master().Get<MstWdRecord>(), eventId)->End;
    const bool isOn = command.Now() < end; // otherwise the foe is none of the next storm's chores
    CountMissions(command, WallDefEnemyRankAttackCount, isOn, kind);
    if (foe.SearcherUserId != self)
        PayGrade(command, MstWdBattleGradeEnum::Helper, foe, eventId, gifts);
    // The roles add up. Whoever found the foe, ended it and did the most is paid three times, and
    // a helper who ended it gets both Helper and Finisher.
    for (const auto& [userId, grade, action] :
        {std::tuple(foe.SearcherUserId, MstWdBattleGradeEnum::Searcher, WallDefEnemyRankSearchCount),
            {victory.FinisherUserId, MstWdBattleGradeEnum::Finisher, WallDefEnemyRankFinishCount},
            {victory.MvpUserId, MstWdBattleGradeEnum::Mvp, WallDefEnemyRankMVPCount}})
        if (userId == self)
        {
            PayGrade(command, grade, foe, eventId, gifts);
            CountMissions(command, action, isOn, kind);
        }
    // This comes on top of Searcher or Helper: a finder who neither ended the foe nor did the most
    // gets Searcher and Challenger.
    if (victory.FinisherUserId != self && victory.MvpUserId != self) // somebody else did the rest, and more
        PayGrade(command, MstWdBattleGradeEnum::Challenger, foe, eventId, gifts);
    if (isOn && !IsOfAnother(command.Game, foe, self))
        AdvanceStorm(command, foe, eventId);

    MasterdataAccessor texts;
    command.Game.Design().ReadTexts<MstWdEnemyTypeParamRecord>(command.Game.Language(), texts);
    const auto nameOf = [&](int64_t userId)
    { return FieldOf(GetProfileOf(command.Game, userId), &ProfileDisplayData::UserName); };
    auto& log = command.Account->WallRewards;
    const auto isFight = [](const auto& entry) { return entry->SearcherUserId > 0; }; // waves tell that they have paid
    // New entries go to the end, so the first fight found is the oldest: at 100 fights one goes
    // and one comes. Entries about waves must stay, because FindUnpaid takes a missing one for a
    // wave that is still to be paid.
    if (std::ranges::count_if(log, isFight) >= KeptFights)
        log.erase(std::ranges::find_if(log, isFight));
    // The time is held to the end of the event, and the waves use it to tell whose help this was.
    // MyDamageOrder is one more than the number of fighters with greater damage, so 500, 300 and
    // 300 give the ranks 1, 2 and 2.
    log.push_back(MakeRef<WalldefenseRewardLog>(WalldefenseRewardLog{.LogDateTime = std::min(command.Now(), end),
        .SearcherName = nameOf(foe.SearcherUserId),
        .SearcherUserId = foe.SearcherUserId,
        .FinisherName = nameOf(victory.FinisherUserId),
        .FinisherUserId = victory.FinisherUserId,
        .MvpName = nameOf(victory.MvpUserId),
        .MvpUserId = victory.MvpUserId,
        .Message = Format(InLanguageOf(command.Game, &HasGone),
            {FieldOf(texts.Get<MstWdEnemyTypeParamRecord>().Get(int64_t(foe.EnemyTypeEnum)),
                &MstWdEnemyTypeParamRecord::DisplayName)}),
        .RewardMessage = Describe(command, std::span(gifts).subspan(first)),
        .IsSuccess = true,
        .MyDamageOrder = 1
            + std::ranges::count_if(
                victory.DamageInfo, [damage](const auto& fighter) { return fighter->MaxDamage > damage; })}));
}

} // namespace Server
