#pragma once
#include "data/rules/chara/BondRewards.hpp"
#include "hub/bond/BondTeamGaugeSetting.hpp"
#include "hub/HubBase.hpp"
#include "records/master/chara_names.hpp"
#include "records/protocol/story.hpp"
#include "records/user/chara.hpp"
#include "records/user/rules.hpp"

#include <map>

namespace App
{

struct BattleResultData;
struct ClientPartyUnitData;
struct DramaResult;

// How close people have come: between characters, within a crew, and what that brings.
class Bonds : public virtual HubBase
{
public:
    int64_t GetCharaTotalBondPoint(int64_t charaId) const; // in all world layers, and beyond them
    int64_t GetTotalBondPoint(int64_t worldLayerId) const; // of everybody in that layer
    static int64_t GetBondStepMaxValue(int64_t worldLayerId);
    bool IsBondMax(MstBondTypeEnum bondType, int64_t charaId, int64_t worldLayerId) const;

    // ---- what raises them, here at first; the server hears of it with the report

    struct DramaBondUp
    {
        CalcBond::Result Result;
        CalcBondTarget::Setting Setting; // to be reported
    };
    DramaBondUp SetDramaResultBondUp(const DramaResult& dramaResult);
    // Long chains that end a battle count for who made them; the one who did so most often in a run gains, once.
    void SetBattleStyleChainFinish(const BattleResultData& battleResult);
    static List<int64_t> GetBattleCharaChainFinish(const BattleResultData& battleResult); // one character, or nobody
    int64_t CalcBattleBondUp(int64_t worldLayerId, int64_t questId, const List<int64_t>& styleIds); // who, or 0

    // ---- the crew's gauge

    struct TeamGauge
    {
        BondTeamGaugeSetting Setting;
        int64_t BondStepId = 0;
        int32_t BondConditionClearNum = 0; // steps behind it
        int32_t VarnelNumMax = 0; // stories that they open
    };
    TeamGauge CreateBondTeamGaugeSetting(
        BondTeamGaugeSetting::PlayMode playMode, int64_t worldLayerId, int64_t currentBondPoint) const;
    BondTeamGaugeSetting CreateSimpleBondTeamGaugeSetting(int64_t worldLayerId) const;

    // ---- rewards

    using ClientCharaBondRewardData = Shared::BondReward;
    std::vector<ClientCharaBondRewardData> GetCharaBondRewardList(int64_t charaId) const; // by rising points
    bool IsExistBondReward(const PlayerStyleData* style) const;
    AnswerTo<ProtocolBondRewardRequest> SendCharaBondReward(int64_t charaId);

    std::map<int64_t, int32_t> GetCharaLvTableFromStoredUserData() const; // as the server confirmed them
    static bool CheckFacialChangeNg(int64_t charaId) { return charaId == FaceThatNeverChanges; }

private:
    // Of one character; none unless it has finished a battle that was won by a long chain.
    static const ClientPartyUnitData* ChainFinisher(const BattleResultData& battleResult);

    static constexpr int64_t FaceThatNeverChanges = 11064;
};

} // namespace App
