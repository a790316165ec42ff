/*
 * Runs a complete battle frame by frame. A test builds a Setting, hands it to Begin, and lets
 * RunUntil or Play run frames until its condition holds; Fight does all of this by itself and
 * gives the outcome as text. Begin makes a new core and system, so a second fight within one test
 * needs the first pair destroyed before it.
 */
#pragma once
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "records/master/battle.hpp"
#include "records/master/skill.hpp"
#include "tests/battle/BattleTest.hpp"

namespace App
{

// A whole fight on bare objects: nothing is drawn, and no widget listens but those of the test.
class FightTest : public BattleTest
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Make<BattleManager>();
    }
    void TearDown() override
    {
        Scene::Clear();
        FrameLoop::RunFrame();
    }

    template <class T>
    static T* Make()
    {
        return (new SceneObject)->Add<T>();
    }
    // Asks isDone before each frame, so a condition that already holds costs no frame, and the
    // callable may do work of its own, such as updating a coroutine. After 18,000 frames it gives
    // up with false, so that a fight that hangs doesn't hang the tests.
    template <class F>
    static bool RunUntil(F&& isDone)
    {
        for (int frame = 0; frame < 30 * 600; ++frame)
        {
            if (isDone())
                return true;
            FrameLoop::RunFrame();
        }
        return false;
    }

    static Ref<BattleBasicData> Setting(
        int32_t crewLevel, int64_t enemySetId, int32_t enemyLevel, int64_t battleSettingId = 0)
    {
        const auto setting = MakeRef<BattleBasicData>();
        setting->MstBattleSettingRecord = Master().Get<MstBattleSettingRecord>().Get(battleSettingId);
        setting->PartyData = MakeRef<ClientPartyData>();
        using enum MstPartyUnitPositionEnum;
        for (const auto& [position, styleId] :
            {std::pair(Main1, Tarry), std::pair(Main2, Gorm), std::pair(Main3, Isaura)})
            setting->PartyData->Units[position] = Member(styleId, crewLevel);
        setting->EnemySetDatas = {EnemySetData::CreateDummyBattle(enemySetId)};
        setting->EnemySetDatas.front().SetLv(enemyLevel);
        return setting;
    }
    static NormalBattleSystem* Begin(const Ref<BattleBasicData>& setting, bool isAuto)
    {
        BattleManager::Instance()->Prepare(setting);
        Make<BattleCore>();
        auto* system = Make<NormalBattleSystem>();
        system->Settings.IsAuto = isAuto;
        // A fight with an empty crew is finished without having to be played, hence the second
        // condition. EXPECT is used because ASSERT can't stand in a function that returns a value.
        EXPECT_TRUE(RunUntil([&] { return system->IsReady() || system->IsFinish(); }));
        system->PlayBattle();
        return system;
    }
    static std::string Fight(uint64_t seed)
    {
        RandUtil rand(seed);
        LotteryUtil::SetRand(rand);
        auto* system = Begin(Setting(5, TicketHall, 3), true);
        EXPECT_TRUE(RunUntil([&] { return system->IsFinish(); }));
        const BattleResultData result = BattleManager::Instance()->GetResult();
        std::string told = std::to_string(int(result.BattleResultEnum)) + ":";
        // Skill 7 for 30 damage adds " 7x30", and a fighter left with 12 hit points adds " hp12",
        // so two texts are equal only if the logged blows and the health agree.
        for (const auto& log : result.BattleCheckLog->BattleActionLogs)
            told += " " + std::to_string(log->SkillId) + "x" + std::to_string(log->Damage);
        for (const auto& [position, status] : result.CharaStatusDatas)
            told += " hp" + std::to_string(status->Hp);
        // The result is already held in a local. Both objects must be gone before another Fight
        // makes its own.
        system->GetSceneObject()->Destroy();
        BattleCore::Instance()->GetSceneObject()->Destroy();
        FrameLoop::RunFrame();
        return told;
    }

    // One blow that hits, with nobody's turn; gives its damage.
    static int64_t Land(EntityStatus& attacker, EntityStatus& target, int64_t skillId)
    {
        AttackData attack = BuildAttackData(attacker, *Master().Get<MstSkillRecord>().Get(skillId), 10'000, true);
        // This has to be set before the attack is carried out, and the damage is read only
        // afterwards.
        attack.Input.AbsolutelyHit = true;
        target.ExecAttackData(attack);
        return attack.GetDamageResult();
    }

    // By hand: whoever of the crew may act does what `act` says, again and again.
    template <class Act, class Done>
    static bool Play(NormalBattleSystem* system, Act&& act, Done&& isDone)
    {
        return RunUntil(
            [&]
            {
                CharacterActor* active = system->IsInAction() ? system->ActiveCharacter() : nullptr;
                // The call is repeated in each frame in which the member still waits, so act must
                // bear that. It comes before isDone, so a test that merely notes the member stops
                // while it still waits for orders.
                if (active && active->Group == ActorGroup::Player && system->IsCharacterTurnWait())
                    act(active);
                return isDone();
            });
    }

    static constexpr int64_t TicketHall = 1000041, LampThatBurnedAlone = 10000517;
    static constexpr int64_t FerryThatLeftAnyway = 10000516; // a great foe
};

} // namespace App
