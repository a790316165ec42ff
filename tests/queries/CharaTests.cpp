/*
 * Checks what is read from character rows: names, resistances, status texts and a character's part
 * in a destiny. Most tests need one table or a single record. The destiny test joins five kinds of
 * row, from a world layer to its destiny, the routes, the destiny characters and at last the
 * characters, and follows that chain in both directions.
 */
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny.hpp"
#include "records/master/map.hpp"
#include "records/user/profile.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Chara, TheHeroHasThePlayersName)
{
    MasterdataAccessor master;
    FakePlayer player;
    // The profile's name replaces the one in the hero's row, but for the hero alone: Gorm keeps
    // his. The default name still comes from the row.
    player.Data.Profile = MakeRef<ProfileData>(ProfileData{.HeroName = {"Ash"}});
    Put<MstCharaRecord>(master,
        {{.Id = 1, .CharaType = MstCharaTypeEnum::Hero, .DisplayName = {"Tarry"}},
            {.Id = 2, .CharaType = MstCharaTypeEnum::Buddy, .DisplayName = {"Gorm"}},
            {.Id = 3, .CharaType = MstCharaTypeEnum::Other}});
    const auto table = master.Get<MstCharaRecord>();
    EXPECT_EQ(GetDisplayName(table.Get(1), player.Context(master)), "Ash");
    EXPECT_EQ(GetDisplayName(table.Get(2), player.Context(master)), "Gorm");
    EXPECT_EQ(GetDefaultHeroName(table), "Tarry");
    EXPECT_EQ(GetHeroCharaId(table), 1);
    // Heroes and buddies count as members, while the row of type Other is left out.
    EXPECT_EQ(Ids(GetMemberList(table)), (List<int64_t>{1, 2}));
}

TEST(Chara, ResistsWhatItsRowsName)
{
    // Each ailment has a field of its own, and one without a field, such as EffectGuard, gives 0.
    // Proc types read the same record: MovePosition takes its rate from Blowoff.
    const MstCharaResistAilmentParamRecord ailments{.Sleep = 5, .Blowoff = 6, .Death = 7};
    EXPECT_EQ(GetRateValue(&ailments, MstStatusAilmentEnum::Sleep), 5);
    EXPECT_EQ(GetRateValue(&ailments, MstStatusAilmentEnum::EffectGuard), 0);
    EXPECT_EQ(GetRateValue(&ailments, MstProcTypeEnum::MovePosition), 6);
    EXPECT_EQ(GetRateValue(&ailments, MstProcTypeEnum::Death), 7);
    const MstCharaResistPhysicsParamRecord blows{.Slash = 9000};
    EXPECT_EQ(GetRateValue(&blows, MstAttributionEnum::Slash), 9000);
    // The fallback differs from the ailments above: an attribute that this record doesn't cover
    // gives 10000, not 0.
    EXPECT_EQ(GetRateValue(&blows, MstAttributionEnum::Fire), 10000) << "elements go by other rules";

    const auto filter = GetStatusAilmentFilterList();
    EXPECT_EQ(filter.size(), 16u);
    EXPECT_FALSE(IsBad(MstStatusAilmentEnum::Break) || IsBad(MstStatusAilmentEnum::Regenerate));
}

TEST(Chara, ReadsItsStatusAsANumberOrARate)
{
    // The rate 1550 is 15.5 percent and is cut down to 15, not rounded up. The percent sign is
    // wrapped in markup that halves its size.
    EXPECT_EQ(GetEffectParamText(MstCharaStatusTypeEnum::Critical, 1550), "+15<size=50%>%</size>");
    EXPECT_EQ(GetEffectParamText(MstCharaStatusTypeEnum::Strength, 1550), "+1550");
}

TEST(Chara, HasAPartInADestiny)
{
    using enum MstDestinyRouteTypeFlags;
    MasterdataAccessor master;
    // Layer 12 has no destiny, so it must not show up in the results, although it shares OrderNo 1
    // with layer 11.
    Put<MstWorldLayerRecord>(master,
        {{.Id = 10, .OrderNo = 2, .DestinyId = 10}, {.Id = 11, .OrderNo = 1, .DestinyId = 11},
            {.Id = 12, .OrderNo = 1}});
    Put<MstDestinyRecord>(master, {{.Id = 10, .RouteId = 1}, {.Id = 11, .RouteId = 2}});
    // Rows with the same Id form one route set: set 1 has an A and a B side, set 2 has A alone.
    Put<MstDestinyRouteRecord>(master,
        {{.Id = 1, .RouteType = A, .DestinyCharaId = 1}, {.Id = 1, .RouteType = B, .DestinyCharaId = 2},
            {.Id = 2, .RouteType = A, .DestinyCharaId = 3}});
    Put<MstDestinyCharaRecord>(master, {{.Id = 1, .CharaId = 5}, {.Id = 2, .CharaId = 6}, {.Id = 3, .CharaId = 7}});
    const MstCharaRecord joss{.Id = 6}, tuck{.Id = 9};
    // Traced backwards: character 6 is destiny character 2, who stands on side B of route 1, which
    // belongs to destiny 10 and so to layer 10.
    EXPECT_EQ(GetKeyCharacterWorldLayer(&joss, master)->Id, 10);
    EXPECT_EQ(GetKeyCharacterWorldLayer(&tuck, master), nullptr);
    EXPECT_TRUE(IsKeyCharacter(master, 7));
    EXPECT_FALSE(IsKeyCharacter(master, 9));
    // Layer 11 comes first by its OrderNo of 1, although its Id is the higher one.
    EXPECT_EQ(GetDestinyRecords(master).begin()->second->Id, 11) << "by the order of the story";

    const auto destiny = master.Get<MstDestinyRecord>().Get(10);
    EXPECT_EQ(GetDestinyCharaRecords(destiny, B, master)[0]->CharaId, 6);
    EXPECT_EQ(GetDestinyCharaRecords(destiny, master).size(), 2u);
    // Destiny 11 has no B side, and the result is then absent rather than an empty list.
    EXPECT_TRUE(GetDestinyCharaRecords(master.Get<MstDestinyRecord>().Get(11), B, master).IsAbsent());
}
