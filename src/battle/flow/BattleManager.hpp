#pragma once
#include "core/SingletonComponent.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "hub/battle/BattleResultData.hpp"

namespace App
{

// The one door through which a mode of the game fights.
//   co_yield BattleManager::Instance()->StartBattle(scene, setting);
//   co_yield BattleManager::Instance()->PlayBattle();
//   co_yield BattleManager::Instance()->WaitForBattleFinished();
//   const BattleResultData result = BattleManager::Instance()->GetResult();
//   co_yield BattleManager::Instance()->Unload();
// Setting and result stay until the next battle starts.
class BattleManager final : public SingletonComponent<BattleManager>
{
public:
    // How battles feel; the scene may bring other values.
    bool IsSlowMotion = true; // after a blow time stretches, so that the next skill can follow
    float SlowMotionTime = 1; // seconds in which it can, without
    int64_t BreakIgnoreDef = 8'000; // share of the defence that somebody broken lacks, per ten thousand
    float EncountTimeF = 0; // seconds before the first turn

    // Ends when both sides stand. When nobody can be placed the battle is over by then, and lost.
    Routine StartBattle(std::string returnActiveSceneName, Ref<BattleBasicData> setting);
    Routine PlayBattle();
    bool IsBattleReady() const;
    bool IsBattleFinished() const; // also when there is none
    Routine WaitForBattleFinished();
    BattleResultData GetResult() const { return *_result; }
    Routine Unload();

    const Ref<BattleBasicData>& Setting() const { return _setting; }
    const Ref<BattleResultData>& Result() const { return _result; }
    void SetBattleBasicData(Ref<BattleBasicData> setting) { _setting = std::move(setting); }
    void SetResult(BattleConstants::BattleResultEnum result);
    std::pair<int64_t, int64_t> GetGemCount() const; // free and paid ones, after all continues so far
    Ref<PartySupportItemData> GetSupportItemData(MstItemPartySupportTypeEnum type) const; // none without
    bool IsExistTimer() const { return _setting->IsEscapeBattle() || _setting->TimeLimit > 0; }
    bool IsExistTurnLimit() const { return _setting->TurnLimit > 0; }

    // The battle that the setting describes, as its rules begin with it.
    void Prepare(const Ref<BattleBasicData>& setting);

private:
    void Bind(SceneFields& fields) override;

    Ref<BattleBasicData> _setting = MakeRef<BattleBasicData>();
    const Ref<BattleResultData> _result = MakeRef<BattleResultData>();
};

} // namespace App
