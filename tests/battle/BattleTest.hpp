#pragma once
#include "base/SafeFile.hpp"
#include "battle/status/EnemyEntityStatus.hpp"
#include "battle/status/PlayerEntityStatus.hpp"
#include "battle/world/BattleWorld.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "engine/Platform.hpp"
#include "records/master/player_style.hpp"
#include "tests/Main.hpp"

#include <filesystem>

// Draws the same every time: the share that it was told, of whatever is asked.
struct LoadedDice final : Shared::IRand
{
    double Share = 0.5;

    explicit LoadedDice(double share = 0.5) : Share(share) { Shared::LotteryUtil::SetRand(*this); }
    ~LoadedDice() override { Shared::LotteryUtil::ClientRand = nullptr; }
    int32_t NextInt() override { return NextInt(INT32_MAX); }
    int32_t NextInt(int32_t max) override { return NextInt(0, max); }
    int32_t NextInt(int32_t min, int32_t max) override { return min + int32_t(double(max - min) * Share); }
    double NextDouble() override { return Share; }
};

// Rules with the game's own design data, without a scene.
class BattleTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        auto& master = Shared::MasterdataAccessor::Instance();
        for (const auto& file : std::filesystem::directory_iterator(Engine::Folders::BuiltIn() + "/tables/en"))
            if (const auto* record = Shared::MasterdataAccessor::FindRecord(file.path().stem().string() + "Record"))
                master.Set(
                    Shared::MasterRows::Unpack(*record, Shared::ReadWholeFile(file.path().string()).value_or(""), ""));
    }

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
        using namespace Shared;
        const auto unit = MakeRef<App::ClientPartyUnitData>();
        const auto style = MasterdataAccessor::Instance().Get<MstPlayerStyleRecord>().Get(styleId);
        unit->Chara = MakeRef<CharaData>(CharaData{.CharaId = style->CharaId, .Lv = level});
        unit->Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = styleId, .InitRarityWhenAcquisition = 1});
        unit->Status = MakeRef<CharaStatusData>(CharaStatusData{.StyleId = styleId, .Hp = INT32_MAX});
        unit->Weapon = MakeRef<WeaponData>();
        unit->Accessory = MakeRef<AccessoryData>();
        unit->BlessingSpirit = MakeRef<SpiritData>();
        unit->AbilityPanels = List<Ref<AbilityPanelData>>::Empty();
        unit->ClientSkillData.ClientSkillRecords = App::GetDefaultSkillRecordList(style);
        return unit;
    }
    static Shared::Ref<App::PlayerEntityStatus> MakePlayer(int64_t styleId, int32_t level = 1,
        Shared::MstPartyUnitPositionEnum position = Shared::MstPartyUnitPositionEnum::Main1)
    {
        const auto status = Shared::MakeRef<App::PlayerEntityStatus>(position, Member(styleId, level));
        status->Reset();
        return status;
    }

    static constexpr int64_t Crab = 1010100101000, Gull = 1020100101000, Overdue = 1040100101000;
    static constexpr int64_t Tarry = 1101000, Gorm = 1101100, Isaura = 1101200;
};
