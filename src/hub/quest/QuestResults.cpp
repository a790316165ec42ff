/*
 * Reports the drama, battle, reward and ending parts of a quest to the server and prepares the
 * values that the result screens compare. Each report starts from MakeRequest and gets the one
 * element that fits its part. Drama, battle and reward go through SendResult, which restores the
 * user data after a defeat or a refusal and doesn't return to its caller once refused. The ending
 * asks directly, so its caller does get a refused answer. For the screens, the player's values are
 * taken as snapshots, which CreateQuestResultData bundles and CreatePlayerRankResult turns into
 * levels.
 */
#include "hub/quest/QuestResults.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/player/MstUserLevelSettingRecordExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/TakeBack.hpp"
#include "hub/TellRefusal.hpp"
#include "net/api/ApiHooks.hpp"
#include "records/master/player.hpp"
#include "records/user/profile.hpp"

namespace App
{

namespace
{

using ResultType = ProtocolQuestResultRequest::QuestResultTypeEnum;

// Win is the default because only a battle can be lost; the other parts are reported as won.
ProtocolQuestResultRequest MakeRequest(int64_t questId, int64_t questElementSubId, ResultType type = ResultType::Win)
{
    ProtocolQuestResultRequest request;
    request.QuestId = questId;
    request.QuestElementSubId = questElementSubId;
    request.QuestResultType = type;
    return request;
}

} // namespace

AnswerTo<ProtocolQuestResultRequest> QuestResults::SendResult(ProtocolQuestResultRequest request)
{
    const bool isLost = request.QuestResultType == ResultType::Lose;
    // Runs before the answer is merged, so that what the server sends lands on the restored data
    // and isn't wiped out by the restoring. A defeat restores even when the server accepts the
    // report.
    const auto restore = [this, isLost](const Ref<ProtocolQuestResultResponse>& answer)
    {
        if (isLost || !IsSuccess(answer->ResCode))
            RestoreUserData(); // what the fight or the story has changed here is void
    };
    const auto store = [](const Ref<ProtocolQuestResultResponse>& answer)
    {
        if (!answer->OpenPlaceIds.empty())
            Hub<StoryMaps>()->SaveOpenPlaceId(answer->OpenPlaceIds.front());
        // The totals belong to the part just reported and must not run into the next one. A battle
        // has already moved its own into the counter by then.
        Hub<QuestTotals>()->ClearQuestTotalizingData();
    };
    const auto answer = co_await Ask(std::move(request), {.BeforeMerge = {this, restore}, .Store = {Always, store}});
    // No answer at all goes back to the caller, which makes an empty item list of it. Only an
    // answer that refuses goes on below.
    if (!answer || IsSuccess(answer))
        co_return answer;
    // Nobody may play on as if it had counted. From the title on the quest is where the server has it.
    co_yield TellRefusal(answer);
    ApiHooks::ReturnToTitle({});
    // Never ends, so that the code after the caller's co_await doesn't run while the title is on
    // its way.
    for (;;)
        co_yield Frame();
}

Reply<QuestResults::Items> QuestResults::SendQuestDramaResult(
    Ref<DramaResult> dramaResult, int64_t questId, int64_t questElementSubId)
{
    auto request = MakeRequest(questId, questElementSubId);
    request.DramaResult = MakeRef<ElementDramaResult>();
    request.DramaResult->DramaResultUnitData = dramaResult->CreateReport();
    // Flags and keywords go out as the user data has them now, so what the drama changed must be
    // in there before this method is called.
    request.DramaFlags = User().DramaFlags;
    request.Keywords = User().Keywords;
    const auto answer = co_await SendResult(std::move(request));
    co_return answer ? answer->ItemModels : Items();
}

Reply<QuestResults::Items> QuestResults::SendQuestBattleResult(int64_t questId, int64_t questElementSubId,
    List<int64_t> bondUpCharaIds, BattleConstants::BattleResultEnum battleResult)
{
    QuestTotals& totals = *Hub<QuestTotals>();
    // Has to come before the request takes the counter: it moves the totals of this battle into
    // it, and creates it if there is none yet.
    totals.UpdateQuestMissionCounter();
    // Whatever isn't Win is reported as Lose, and SendResult then restores the user data.
    const bool isWon = battleResult == BattleConstants::BattleResultEnum::Win;
    auto request = MakeRequest(questId, questElementSubId, isWon ? ResultType::Win : ResultType::Lose);
    request.BattleResult = MakeRef<ElementBattleResult>();
    request.BattleResult->BattleBondUpCharaIds = std::move(bondUpCharaIds);
    request.QuestMissionCounter = totals.QuestMissionCounter;
    const auto answer = co_await SendResult(std::move(request));
    co_return answer ? answer->ItemModels : Items();
}

Reply<std::pair<QuestEntry::CheckResult, QuestResults::Items>> QuestResults::SendQuestRewardResult(
    int64_t questId, int64_t questElementSubId)
{
    using enum QuestEntry::CheckResult;
    // Asked before anything is sent. If the quest can't be played, the caller gets the reason and
    // no items, and no report goes out.
    const auto check = co_await Hub<QuestEntry>()->CheckQuestEntry(questId);
    if (check != Playable)
        co_return {check, {}};
    auto request = MakeRequest(questId, questElementSubId);
    request.RewardResult = MakeRef<ElementRewardResult>();
    const auto answer = co_await SendResult(std::move(request));
    co_return {Playable, answer ? answer->ItemModels : Items()};
}

AnswerTo<ProtocolQuestResultRequest> QuestResults::SendQuestLayerEndingResult(
    int64_t questId, int64_t questElementSubId, Ref<DramaResult> dramaResult, MstDestinyRouteTypeFlags authenticRoute)
{
    auto request = MakeRequest(questId, questElementSubId);
    request.EndingResult = MakeRef<ElementEndingResult>(ElementEndingResult{.AuthenticRouteType = authenticRoute});
    // An ending may come without a drama; then neither a drama report nor flags and keywords are
    // sent.
    if (dramaResult)
    {
        // Comes before the flags and keywords are read, so that the request carries them as they
        // are after this drama.
        Hub<StoryProgress>()->KeepDramaResult(*dramaResult);
        request.EndingResult->DramaResultUnitData = dramaResult->CreateReport();
        request.DramaFlags = User().DramaFlags;
        request.Keywords = User().Keywords;
    }
    return Ask(std::move(request), {.BeforeMerge = TakeBackIfRefused<ProtocolQuestResultResponse>()});
}

// ---- for the result screens

QuestResultDiffData QuestResults::CreateQuestResultDiffData(int64_t dungeonId) const
{
    const ProfileData* profile = User().Profile;
    // A snapshot of the moment: it has to be taken once before the quest's result is merged and
    // once after, or both sides show the same values.
    return {
        .StarMission = MstDungeonStarEnum(FieldOf(GetDungeonData(&User(), dungeonId), &DungeonData::StarMissionResult)),
        .UserRank = FieldOf(profile, &ProfileData::UserLv),
        .NextUserExp = FieldOf(profile, &ProfileData::NextUserExp),
        .DispUserExp = FieldOf(profile, &ProfileData::DispUserExp),
        .WeaponNumMax = Hub<Belongings>()->GetWeaponMaxNum(),
        .Stamina = GetMaxStamina(MstStaminaTypeEnum::Main)};
}

Ref<QuestResultData> QuestResults::CreateQuestResultData(int64_t dungeonId, int64_t gainUserExp,
    const Items& itemModels, const QuestResultDiffData& before, const QuestResultDiffData& after)
{
    const auto dungeon = MakeRef<DungeonResultData>();
    dungeon->FreeGold = GetGold(itemModels);
    dungeon->Treasures = itemModels;
    dungeon->Exp = gainUserExp;
    const auto result = MakeRef<QuestResultData>();
    // One element stands for the whole quest, so the sums over ElementResults are just its own.
    // Fields not set here, such as QuestId, keep their defaults.
    result->ElementResults = {{QuestElementResultDungeonData{
        .DungeonId = dungeonId, .DungeonResult = dungeon, .BeforeDiffData = before, .AfterDiffData = after}}};
    return result;
}

QuestResults::PlayerRankResult QuestResults::CreatePlayerRankResult(const QuestElementResultDungeonData* dungeon)
{
    if (!dungeon)
        return {};
    const auto maxLv = int32_t(GetLevelMax(Master().Get<MstUserLevelSettingRecord>()));
    const auto levelOf = [maxLv](const std::optional<QuestResultDiffData>& values)
    {
        CalcCharaLv::LvData lv;
        lv.MaxLv = maxLv;
        // Without values the level keeps its defaults and only MaxLv is set, yet it still counts
        // as present. IsValid therefore tells whether there was a dungeon, not whether both
        // snapshots existed. With ranks 11 before and 12 after, IsLvUp is true.
        if (values)
        {
            lv.Lv = int32_t(values->UserRank);
            lv.NextExp = int32_t(values->NextUserExp);
            lv.DispExp = int32_t(values->DispUserExp);
        }
        return lv;
    };
    return {levelOf(dungeon->BeforeDiffData), levelOf(dungeon->AfterDiffData)};
}

} // namespace App
