/*
 * Checks the rules around a player's account: stamina and its price, new styles and characters,
 * storage limits, panel points by level and the order of the prologue. The tests share nothing but
 * the helpers that build rows; each one fills its own master tables and compares what the rules
 * read from them. Much of the data is there for the gaps, such as a missing level, style, step or
 * table, because the rules answer these with a fallback value.
 */
#include "data/rules/player/MstPlayerSystemTypeParamRecordExtensions.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/rules/player/MstStaminaRecordExtensions.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/settings.hpp"
#include "records/master/tutorial.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(Stamina, ComesBackPointByPoint)
{
    MasterdataAccessor master;
    Put<MstStaminaRecord>(master,
        {{.Id = 1, .StaminaType = MstStaminaTypeEnum::Main, .RecoverTime = 300, .StaminaMax = 7},
            {.Id = 2, .StaminaType = MstStaminaTypeEnum::Rescue, .StaminaMax = 50}});
    // The rows are found by their Id here, as no Lv is set. Level 160 lies above the last row and
    // takes its 100, while level 2 falls into the gap between the rows and gets a maximum of 0.
    Put<MstUserLevelSettingRecord>(master, {{.Id = 1, .StaminaMax = 40}, {.Id = 150, .StaminaMax = 100}});
    const Time now = MakeTime(2026, 1, 1);

    struct Case
    {
        MstStaminaTypeEnum Type;
        std::optional<int32_t> Level;
        double SecondsToGo;
        int64_t Stamina;
    };
    // Missing points are the remaining time divided by 300 seconds, rounded up: 301 seconds are
    // two points, so 98, while 300 and 299.9 are one, so 99. The 5 extra points count only when
    // nothing is left to refill, as in 100 + 5 = 105. Rescue has no recovery time, which must not
    // end in a division by zero, and Escape has no row and gives 0.
    for (const auto& [type, level, seconds, stamina] :
        {Case{MstStaminaTypeEnum::Main, 150, 301, 98}, {MstStaminaTypeEnum::Main, 150, 300, 99},
            {MstStaminaTypeEnum::Main, 150, 299.9, 99}, {MstStaminaTypeEnum::Main, 160, 0, 105},
            {MstStaminaTypeEnum::Main, 2, 0, 5}, {MstStaminaTypeEnum::Main, {}, 0, 5},
            {MstStaminaTypeEnum::Rescue, {}, 600, 50}, {MstStaminaTypeEnum::Escape, {}, 600, 0}})
        EXPECT_EQ(
            GetCurrentStamina(master, type, now + Span{int64_t(seconds * TicksPerSecond)}, now, 5, level), stamina)
            << NameOf(type) << " " << seconds;

    // A price holds from its Count up to the next row, whatever the order of the rows: 2 still
    // costs 50, 3 already costs 100, and 9 stays with the last one.
    Put<MstStaminaRecoverPatternRecord>(
        master, {{.Id = 1, .Count = 3, .UseStone = 100}, {.Id = 1, .Count = 0, .UseStone = 50}});
    EXPECT_EQ(GetUseGemAmount(master, 1, 2), 50);
    EXPECT_EQ(GetUseGemAmount(master, 1, 3), 100);
    EXPECT_EQ(GetUseGemAmount(master, 1, 9), 100);
}

TEST(NewCast, JoinsOnlyOnce)
{
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 7, .CharaId = 3, .InitRarityId = 4}});
    // Both images are defaults of the style, and the first belongs to rarity 5. The style starts
    // at rarity 4, so the second must be chosen, not simply the first default.
    Put<MstPlayerImageRecord>(master,
        {{.Id = 1, .StyleId = 7, .RarityId = 5, .DefaultFlag = 1},
            {.Id = 2, .StyleId = 7, .RarityId = 4, .DefaultFlag = 1}});
    UserData user;
    CreateBlank(user);
    const auto style = CreateStyleData(user, master, 7, PlayerStyleData::JoinStatus::Temporary);
    EXPECT_EQ(style->ImageId, 2);
    // A second call gives back the existing style and leaves it as it is, so asking for Permanent
    // does not lift the Temporary status.
    EXPECT_EQ(CreateStyleData(user, master, 7, PlayerStyleData::JoinStatus::Permanent), style);
    EXPECT_EQ(style->CurJoinStatus, PlayerStyleData::JoinStatus::Temporary);
    // A style unknown to the master data gives null and adds nothing, so the list still holds one
    // entry afterwards.
    EXPECT_EQ(CreateStyleData(user, master, 8, PlayerStyleData::JoinStatus::Permanent), nullptr);
    EXPECT_EQ(user.PlayerStyles.size(), 1u);
    EXPECT_EQ(CreateCharaData(user, master, 3), CreateCharaData(user, master, 3));
}

TEST(StockDef, NamesWhatIsOver)
{
    MasterdataAccessor master;
    // The row with the higher Lv comes first and has the lower Id. If the fallback went by Id or
    // by position, level 1 would get a weapon limit of 30 and no room for accessories, and
    // Accessory would be named too.
    Put<MstUserLevelSettingRecord>(master,
        {{.Id = 1, .Lv = 9, .SpiritMax = 400, .AccessoryMax = 10, .WeaponMax = 300},
            {.Id = 2, .Lv = 3, .WeaponMax = 30}});
    using Types = List<MstItemTypeEnum>;
    // The limits are inclusive: 300, 400 and 10 still fit. One weapon more is too many, and the
    // list names each kind that is over, weapons before spirits.
    EXPECT_EQ(StockDef::IsEntrable(master, 9, 300, 400, 10), std::pair(true, Types::Empty()));
    EXPECT_EQ(StockDef::IsEntrable(master, 1, 301, 500, 10),
        std::pair(false, Types{MstItemTypeEnum::Weapon, MstItemTypeEnum::Spirit}))
        << "a level without a row has the limits of the highest";
    EXPECT_EQ(StockDef::GetSkipTicketUseMaxNum(master), 10);
}

TEST(Player, GainsPanelPointsByLevel)
{
    MasterdataAccessor master;
    Put<MstPlayerSystemTypeParamRecord>(master,
        {{.SystemType = MstPlayerSystemTypeEnum::InitPanelPoint, .ParamValue = 10},
            {.SystemType = MstPlayerSystemTypeEnum::AddPanelPointByLvUp, .ParamValue = 2}});
    EXPECT_EQ(GetBasePanelPoint(master.Get<MstPlayerSystemTypeParamRecord>(), 1), 10);
    // Level 1 has the initial 10 only, so level 5 adds four steps of 2 and not five.
    EXPECT_EQ(GetBasePanelPoint(master.Get<MstPlayerSystemTypeParamRecord>(), 5), 18);
}

TEST(Prologue, GoesOnStepByStep)
{
    using enum MstPrologueStepEnum;
    MasterdataAccessor master;
    // The table is fetched anew at each call, because the first check runs before it exists and
    // the later ones need the rows put in between.
    const auto steps = [&master] { return master.Get<MstPrologueStepParamRecord>(); };
    EXPECT_EQ(GetNextStep(steps(), Opening), Invalid) << "without the table";
    // The steps run from the highest Id down: Opening, Quest06, Gacha01, Quest05. Finish has no
    // row, so nothing follows it.
    Put<MstPrologueStepParamRecord>(master,
        {{.Id = 0, .Step = Quest05, .KeywordId = 9}, {.Id = 1, .Step = Gacha01, .KeywordId = 7},
            {.Id = 2, .Step = Quest06, .KeywordId = 8}, {.Id = 3, .Step = Opening, .KeywordId = 7}, {.Id = 4}});
    Put<MstPrologueStepRewardSetRecord>(master, {{.Id = 1, .SudId = 1}, {.Id = 2, .SudId = 2}, {.Id = 2, .SudId = 3}});

    EXPECT_EQ(GetNextStep(steps(), Invalid), Opening);
    EXPECT_EQ(GetNextStep(steps(), Quest06), Gacha01);
    EXPECT_EQ(GetNextStep(steps(), Finish), Invalid);
    // Keywords are gathered from the start up to and including the step. Opening and Gacha01 both
    // bring 7, which is listed once, and the 9 of Quest05 is still to come.
    EXPECT_EQ(GetKeywordIds(steps(), Gacha01), (List<int64_t>{7, 8}));
    // Rewards follow the order of the steps too: the two of Quest06 come before the one of
    // Gacha01, and Opening has none.
    EXPECT_EQ(Ids(GetPrologueStepRewardSetRecords(master, Gacha01)), (List<int64_t>{2, 2, 1}));
    EXPECT_EQ(Ids(GetPrologueStepRewardSetRecords(master, Quest06)), (List<int64_t>{2, 2}));
}
