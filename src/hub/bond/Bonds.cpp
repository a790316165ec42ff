/*
 * Adds up how close people are from the user's bond records, and raises those records here as
 * stories and battles end. A story's gains are calculated and written in one go by
 * SetDramaResultBondUp. Battles take two steps: each won fight may add the style that finished it
 * to the running dungeon's list, and CalcBattleBondUp later picks one character from the styles it
 * is given, raises that bond once in the run, and keeps the result with the run. The gauge methods
 * only read, and turn a total of points into what the crew's gauge shows.
 */
#include "hub/bond/Bonds.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/chara/CalcBondTarget.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The border itself counts: a chain of 5 qualifies, a chain of 4 doesn't.
constexpr int32_t BattleChainFinishBorder = 5;

} // namespace

int64_t Bonds::GetCharaTotalBondPoint(int64_t charaId) const
{
    return Shared::GetCharaTotalBondPoint(&User(), charaId);
}

int64_t Bonds::GetTotalBondPoint(int64_t worldLayerId) const
{
    // Only main points count, as sub points belong to no layer. Bonds of 30 and 20 in this layer
    // and 40 in another give 50; a layer without bonds gives 0.
    int64_t total = 0;
    for (const auto& bond : User().WorldLayerBonds)
        total += bond->WorldLayerId == worldLayerId ? bond->MainPoint : 0;
    return total;
}

int64_t Bonds::GetBondStepMaxValue(int64_t worldLayerId)
{
    // The last record is taken for the highest, so this holds only while the steps come in rising
    // order.
    const auto steps = GetBondStepRecords(Master(), worldLayerId);
    return steps.empty() ? 0 : steps.back()->Bond;
}

bool Bonds::IsBondMax(MstBondTypeEnum bondType, int64_t charaId, int64_t worldLayerId) const
{
    // A sub bond belongs to the character alone, so the world layer is ignored for it. A main bond
    // is looked up by character and layer. Any other type finds no bond and so is never at its
    // maximum, and the same goes for a bond that has no record yet.
    if (bondType == MstBondTypeEnum::Sub)
    {
        const auto bond = GetCharaBondData(&User(), charaId);
        return bond && bond->SubPoint >= CalcBond::GetMaxSubBondPoint(Master());
    }
    const auto bond =
        bondType == MstBondTypeEnum::Main ? GetWorldLayerBondData(&User(), charaId, worldLayerId) : nullptr;
    return bond && bond->MainPoint >= CalcBond::GetMaxMainBondPoint(Master());
}

// ---- what raises them

Bonds::DramaBondUp Bonds::SetDramaResultBondUp(const DramaResult& dramaResult)
{
    DramaBondUp up;
    if (dramaResult.BondTargets.empty())
        return up;
    // The setting goes back to the caller along with the result, because the report to the server
    // has to name the same scene sets that the gains were calculated from. When no target was
    // named, both stay empty and nothing is written.
    up.Setting.WorldLayerBonds = User().WorldLayerBonds;
    up.Setting.CharaBonds = User().CharaBonds;
    up.Setting.SceneSets.push_back(MakeRef<CalcBondTarget::SceneSet>(CalcBondTarget::SceneSet{
        .DramaSceneId = dramaResult.DramaSceneId, .DramaBondTargetIds = dramaResult.BondTargets}));
    up.Result = CalcBondTarget::Calc(Master(), up.Setting);
    // The calculation only returns the new records; they count once they are put into the live
    // user data. That happens before the server has answered, so a caller that can be refused must
    // be able to take it back.
    for (const auto& gain : up.Result.ResultWorldLayerBonds)
        SetWorldLayerBondData(LiveUser(), gain->WorldLayerBondData);
    for (const auto& gain : up.Result.ResultCharaBonds)
        SetCharaBondData(LiveUser(), gain->CharaBondData);
    return up;
}

const ClientPartyUnitData* Bonds::ChainFinisher(const BattleResultData& battleResult)
{
    // The extra place in the party may hold a guest. If that guest is the player's own unit, it
    // earns nothing here, while another user's unit in that place still counts. The null check has
    // to stay in front, as a battle may have no chain unit.
    const ClientPartyUnitData* unit = battleResult.MaxChainUnitData;
    const bool isOwnGuest =
        unit && unit->Position == MstPartyUnitPositionEnum::Extra && unit->UserId == HubBase::Current()->GetUserId();
    return unit && !isOwnGuest && unit->Style && unit->Style->StyleId > 0
            && battleResult.BattleResultEnum == BattleConstants::BattleResultEnum::Win
            && battleResult.MaxChainCount >= BattleChainFinishBorder
        ? unit
        : nullptr;
}

void Bonds::SetBattleStyleChainFinish(const BattleResultData& battleResult)
{
    // The same style is added again for each battle it finishes. These duplicates are the tally
    // that CalcBattleBondUp counts, so the list must not be made unique. A dungeon run has to be
    // in progress.
    if (const auto* unit = ChainFinisher(battleResult))
        Hub<PlayingQuest>()->DungeonExploring->BattleChainFinishStyleIds.push_back(unit->Style->StyleId);
}

List<int64_t> Bonds::GetBattleCharaChainFinish(const BattleResultData& battleResult)
{
    const auto* unit = ChainFinisher(battleResult);
    auto charaIds = List<int64_t>::Empty();
    if (unit && unit->Chara && unit->Chara->CharaId > 0)
        charaIds.push_back(unit->Chara->CharaId);
    return charaIds;
}

int64_t Bonds::CalcBattleBondUp(int64_t worldLayerId, int64_t questId, const List<int64_t>& styleIds)
{
    // A quest without a bond type raises nothing. The check for an empty list must come before the
    // search below, whose result is dereferenced at once.
    const MstBondTypeEnum bondType = CalcBondBattle::GetBattleBondType(Master(), questId, worldLayerId);
    if (styleIds.empty() || bondType == MstBondTypeEnum{})
        return 0;
    // Each style is weighed by how often it occurs, and the earliest wins a tie: 7, 9, 9 gives 9,
    // while 7, 9, 9, 7 gives 7. Styles are counted, not characters, so two styles of one character
    // don't add up.
    const auto mostFrequent = std::ranges::max_element(
        styleIds, {}, [&styleIds](int64_t styleId) { return std::ranges::count(styleIds, styleId); }); // the first one
    const int64_t charaId = CharaOf(*mostFrequent);
    DungeonExploringData& run = *Hub<PlayingQuest>()->DungeonExploring;
    // Once the run has recorded somebody, later calls still tell who leads the given list but add
    // no points. A style without a character gives 0.
    if (charaId <= 0 || !run.BattleBondUpCharaIds.empty())
        return std::max<int64_t>(charaId, 0);

    // This entry is what makes the check above stop a second gain in the same run.
    AddBattleBondUpCharaId(run, charaId);
    const int32_t points = CalcBond::GetBattleBondPoint(Master());
    const auto result = MakeRef<CalcBond::Result>();
    // Sub points go to the character alone, and the other types to the character within this world
    // layer. Either way the gain is written to the live user first and then gathered into one
    // result, which the run keeps.
    if (bondType == MstBondTypeEnum::Sub)
    {
        const auto gain = CalcBond::AddCharaBond(Master(), CreateCharaBondData(LiveUser(), charaId), points);
        SetCharaBondData(LiveUser(), gain->CharaBondData);
        CalcBond::Add(*result, gain);
    }
    else
    {
        const auto gain =
            CalcBond::AddWorldLayerBond(Master(), CreateWorldLayerBondData(LiveUser(), charaId, worldLayerId), points);
        SetWorldLayerBondData(LiveUser(), gain->WorldLayerBondData);
        CalcBond::Add(*result, gain);
    }
    run.BondResults.push_back(result);
    return charaId;
}

// ---- the crew's gauge

Bonds::TeamGauge Bonds::CreateBondTeamGaugeSetting(
    BondTeamGaugeSetting::PlayMode playMode, int64_t worldLayerId, int64_t currentBondPoint) const
{
    const bool isChangeDestiny = playMode == BondTeamGaugeSetting::PlayMode::ChangeDestiny;
    const auto steps = Master().Get<MstDramaSceneConditionBondStepRecord>();
    const int64_t chapterId = App::GetChapterId(Master().Get<MstDramaChapterRecord>(), worldLayerId);
    const auto stories =
        GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), chapterId, MstDramaSceneTypeEnum::Varnel);

    TeamGauge gauge;
    gauge.BondStepId =
        FieldOf(Master().Get<MstDramaChapterRecord>().Get(chapterId), &MstDramaChapterRecord::BondStepId);
    // The points come from the caller rather than from the user's data, so the gauge can also be
    // drawn for a total other than the present one.
    gauge.BondConditionClearNum = GetConditionClearNum(steps, gauge.BondStepId, currentBondPoint);
    gauge.VarnelNumMax = int32_t(stories.size());

    // A full gauge stays full for ChangeDestiny, so 1.2 becomes 1. In the other modes a full step
    // shows as an empty next one while stories remain: a rate of 1 with 3 of 5 steps cleared
    // becomes 0, but with 5 of 5 it is left as it is.
    float rate = GetCurrentPointCollectRate(steps, gauge.BondStepId, currentBondPoint);
    if (isChangeDestiny)
        rate = std::min(rate, 1.0f);
    else if (rate >= 1 && gauge.BondConditionClearNum < gauge.VarnelNumMax)
        rate = 0; // the next step begins
    // The icon to stress is the number of stories read. With 2 read it is index 2, the third icon;
    // with all read it equals MaxIconNum, one past the last. The title, the button and its
    // callback keep their defaults for the caller to fill in.
    gauge.Setting = {.CurrentPts = currentBondPoint,
        .NextPts = isChangeDestiny ? GetMoreShresholdBondNum(steps, gauge.BondStepId, currentBondPoint)
                                   : GetMoreThanShresholdBondNum(steps, gauge.BondStepId, currentBondPoint),
        .MaxIconNum = gauge.VarnelNumMax,
        .BorderOverIconNum = gauge.BondConditionClearNum,
        .AppealIconIndex = int32_t(std::ranges::count_if(stories,
            [this](const auto& story)
            {
                const auto scene = GetDramaSceneData(&User(), story->Id);
                return scene && scene->CurStatus == DramaSceneData::Status::Read;
            })),
        .CurrentGaugeRate = rate,
        .Mode = playMode,
        .BorderList = GetBondStepList(steps, gauge.BondStepId)};
    return gauge;
}

BondTeamGaugeSetting Bonds::CreateSimpleBondTeamGaugeSetting(int64_t worldLayerId) const
{
    return CreateBondTeamGaugeSetting(
        BondTeamGaugeSetting::PlayMode::Simple, worldLayerId, GetTotalBondPoint(worldLayerId))
        .Setting;
}

// ---- rewards

std::vector<Bonds::ClientCharaBondRewardData> Bonds::GetCharaBondRewardList(int64_t charaId) const
{
    // The server's time is handed in, so a wrong clock on the device doesn't matter.
    return Shared::GetCharaBondRewardList(Master(), &User(), charaId, TimeUtil::ServerTime());
}

bool Bonds::IsExistBondReward(const PlayerStyleData* style) const
{
    return IsPartyEditable(style)
        && std::ranges::any_of(GetCharaBondRewardList(CharaOf(style->StyleId)), &BondReward::IsReceivable);
}

AnswerTo<ProtocolBondRewardRequest> Bonds::SendCharaBondReward(int64_t charaId)
{
    ProtocolBondRewardRequest request;
    request.CharaId = charaId;
    return Ask(std::move(request));
}

std::map<int64_t, int32_t> Bonds::GetCharaLvTableFromStoredUserData() const
{
    // Without stored user data the table is empty, so a caller must be ready for characters that
    // it doesn't hold.
    std::map<int64_t, int32_t> levels;
    for (const auto& chara : StoredUser() ? StoredUser()->Charas : List<Ref<CharaData>>())
        levels[chara->CharaId] = chara->Lv;
    return levels;
}

} // namespace App
