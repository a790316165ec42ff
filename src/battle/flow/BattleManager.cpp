/*
 * Prepares a battle, loads its scene on top of the current one and passes orders on to the
 * NormalBattleSystem that comes with it. The setting and the result are held here, not in that
 * scene, so they can still be read after Unload. Questions about progress are answered by asking
 * whether that system exists and what state it is in.
 */
#include "battle/flow/BattleManager.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/user/Clone.hpp"
#include "engine/SceneFields.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/battle.hpp"
#include "ui/quality/QualityDefine.hpp"

namespace App
{

HOVRA_COMPONENT(BattleManager)

void BattleManager::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(IsSlowMotion, SlowMotionTime, BreakIgnoreDef, EncountTimeF));
}

// Works on the caller's own setting, not on a copy, so the changes to direction and encounter type
// are visible there too.
void BattleManager::Prepare(const Ref<BattleBasicData>& setting)
{
    using BattleConstants::EncountType;
    setting->EncountDirection = BattleConstants::EncountDirection::Up;
    setting->EnemyForwardDirection = {0, 0, -1};
    // Several groups of enemies override the type the caller chose. Two groups without a cutscene
    // stay SurroundingsAttack; with a cutscene whose DefaultFlag is 0 they fall back to Normal
    // below.
    if (setting->EnemySetDatas.size() > 1)
        setting->EncountType = EncountType::SurroundingsAttack;
    const auto cutscene = setting->BattleCutsceneId == 0
        ? nullptr
        : Master().Get<MstBattleCutsceneRecord>().Get(setting->BattleCutsceneId);
    if (setting->EncountType == EncountType::SurroundingsAttack && cutscene && cutscene->DefaultFlag != 1)
        setting->EncountType = EncountType::Normal; // its opening shows only one group
    setting->LotterySpecialFirstAttack();
    _setting = setting;

    // The result is emptied, not replaced. Whoever holds the reference from Result() sees the new
    // battle, while GetResult() hands out a copy that stays.
    _result->Clear();
    _result->BattleCheckLog = MakeRef<BattleCheckLog>();
    BattleCheckLog& log = *_result->BattleCheckLog;
    log.StartTime = TimeUtil::ServerTime();
    log.StartCharaStatusDatas = log.EndCharaStatusDatas = List<Ref<CharaStatusData>>::Empty();
    log.BattleActionLogs = List<Ref<BattleActionLog>>::Empty();
    log.PauseLogs = List<Ref<PauseLog>>::Empty();
    // The status is cloned so that the log keeps the values from the start while the units change.
    // Empty positions are skipped.
    if (setting->PartyData)
        for (const auto& [position, unit] : setting->PartyData->Units)
            if (unit)
                log.StartCharaStatusDatas.push_back(Clone(unit->Status));
}

Routine BattleManager::StartBattle(std::string returnActiveSceneName, Ref<BattleBasicData> setting)
{
    // Comes before loading, so that whatever wakes up with the scene finds the setting and a fresh
    // result.
    Prepare(setting);
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(
        SceneDefine::GetName(SceneDefine::StaticScene::BattleSystem));
    if (const auto system = NormalBattleSystem::Instance())
        system->ReturnActiveSceneName = std::move(returnActiveSceneName);
    // With no system IsBattleFinished is true, so this wait also ends when the scene brought none.
    while (!IsBattleReady() && !IsBattleFinished())
        co_yield Frame();
}

// Only sets the battle going and ends at once; waiting is left to WaitForBattleFinished. The
// co_return keeps this a coroutine, as there is no co_yield in it.
Routine BattleManager::PlayBattle()
{
    if (const auto system = NormalBattleSystem::Instance())
    {
        QualityDefine::SetShadowBattle();
        system->PlayBattle();
    }
    co_return;
}

bool BattleManager::IsBattleReady() const
{
    return NormalBattleSystem::Exists() && NormalBattleSystem::Instance()->IsReady();
}

bool BattleManager::IsBattleFinished() const
{
    return !NormalBattleSystem::Exists() || NormalBattleSystem::Instance()->IsFinish();
}

Routine BattleManager::WaitForBattleFinished()
{
    while (!IsBattleFinished())
        co_yield Frame();
}

Routine BattleManager::Unload()
{
    const auto system = NormalBattleSystem::Instance();
    if (!system)
        co_return;
    QualityDefine::SetShadowDefault();
    // The overlay image, which the opening takes away, is put back before the scene goes.
    system->SetOverlayImageEnable(true);
    co_yield system->Unload();
}

void BattleManager::SetResult(BattleConstants::BattleResultEnum result)
{
    // The log exists only once Prepare has run, so a result set earlier has no end time to note.
    if (_result->BattleCheckLog)
        _result->BattleCheckLog->EndTime = TimeUtil::ServerTime();
    _result->BattleResultEnum = _result->BattleTotalizingData.ResultEnum = result;
    if (_setting->PartyData)
        _result->SupportItem = _setting->PartyData->SupportItem;
}

std::pair<int64_t, int64_t> BattleManager::GetGemCount() const
{
    // Continues from before this battle and those within it are added: 1 in the setting and 2 in
    // the result make 3.
    return Hub<Belongings>()->GetGemCount(_setting->ContinueCount + _result->ContinueCount);
}

Ref<PartySupportItemData> BattleManager::GetSupportItemData(MstItemPartySupportTypeEnum type) const
{
    return _setting->PartyData ? _setting->PartyData->SupportItem.GetFirstType(type) : nullptr;
}

} // namespace App
