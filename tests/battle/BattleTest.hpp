/*
 * Gives tests of the battle rules their ground: design data loaded once per suite, fixed draws,
 * and makers of enemies, crew members and their statuses. A test hands a maker an id and a level
 * and gets back a status that has already been reset. Draws go through one global source, which
 * the dice held by the fixture occupy from before SetUp until the test object is gone.
 */
#pragma once
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FixedRand.hpp"
#include "records/master/player_style.hpp"
#include "stage/FightOrder.hpp"
#include "tests/DesignData.hpp"
#include "tests/Main.hpp"

struct LoadedDice final : Shared::FixedRand
{
    explicit LoadedDice(double share = 0.5) : FixedRand(share) { Shared::LotteryUtil::SetRand(*this); }
    // The source is emptied, not set back to an earlier one, so two of these must not overlap: the
    // first to go would take the draws from the other.
    ~LoadedDice() override { Shared::LotteryUtil::ClientRand = nullptr; }
};

// Rules with the game's own design data, without a scene. All draws give the middle unless a test says otherwise.
class BattleTest : public testing::Test
{
protected:
    static void SetUpTestSuite() { LoadDesignData(Shared::MasterdataAccessor::Instance()); }

    static App::EnemySetData::EnemyData Enemy(int64_t id, int32_t level)
    {
        return {.Lv = level,
            .BattleEnemyData = Shared::MakeRef<Shared::BattleEnemyData>(Shared::BattleEnemyData{.EnemyId = id})};
    }
    static Shared::Ref<App::EnemyEntityStatus> MakeEnemy(int64_t id, int32_t level = 1)
    {
        const auto status = Shared::MakeRef<App::EnemyEntityStatus>(Enemy(id, level));
        status->Reset();
        return status;
    }
    static Shared::Ref<App::ClientPartyUnitData> Member(int64_t styleId, int32_t level)
    {
        return App::FightOrder::MakeMember(Shared::MstPartyUnitPositionEnum::Main1, styleId, level);
    }
    static Shared::Ref<App::PlayerEntityStatus> MakePlayer(int64_t styleId, int32_t level = 1,
        Shared::MstPartyUnitPositionEnum position = Shared::MstPartyUnitPositionEnum::Main1)
    {
        const auto status = Shared::MakeRef<App::PlayerEntityStatus>(position, Member(styleId, level));
        status->Reset();
        return status;
    }

    // Built anew with the fixture, so a share that one test changes is 0.5 again in the next.
    LoadedDice _dice;

    static constexpr int64_t Crab = 1010100101000, Gull = 1020100101000, Overdue = 1040100101000;
    static constexpr int64_t Tarry = 1101000, Gorm = 1101100, Isaura = 1101200;
};
