/*
 * Checks how attributes act on each other, how sets of them are named and searched, and which
 * picture names the constants map to. The first two tests put small tables into a
 * MasterdataAccessor and query them, while the last one needs no table, since its answers depend
 * on the enum values alone.
 */
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstAttributionEnum;

TEST(Attribution, GoesRoundInACircle)
{
    MasterdataAccessor master;
    Put<MstBattleSystemTypeParamRecord>(master,
        {{.SystemType = MstBattleSystemTypeEnum::DamageToWeakAttribution, .Param = 3000},
            {.SystemType = MstBattleSystemTypeEnum::DamageToResistAttribution, .Param = -2000}});
    struct Case
    {
        MstAttributionEnum Self, Blow;
        int64_t Rate;
    };
    // Read each row as the defender, the blow and the rate. Water on Fire takes the weak rate,
    // Wind on Fire the resist rate, and pairs that are not neighbours in the circle give 0. A blow
    // of None takes the weak rate against Slash and None.
    for (const auto& [self, blow, rate] : {Case{Fire, Water, 3000}, {Fire, Wind, -2000}, {Fire, Earth, 0},
             {Fire, Fire, 0}, {Wind, Fire, 3000}, {Slash, None, 3000}, {None, None, 3000}, {None, Fire, 0}})
        EXPECT_EQ(GetResistMagicRate(self, blow, master), rate) << NameOf(self) << " " << NameOf(blow);
}

TEST(Attribution, NamesSets)
{
    MasterdataAccessor master;
    Put<MstAttributionParamRecord>(master,
        {{.Id = 1, .Attribution = Fire, .DisplayShortName = {"火"}},
            {.Id = 2, .Attribution = Water, .DisplayShortName = {"水"}}});
    // Key 0 has a row here on purpose: a key record with Id 0 still counts as having no set. Set 5
    // lists Water before Fire, yet its name comes out as 火水, so the rows' order doesn't decide the
    // name.
    Put<MstAttributionSetRecord>(
        master, {{.Id = 0, .Attribution = Fire}, {.Id = 5, .Attribution = Water}, {.Id = 5, .Attribution = Fire}});
    const MstAttributionSetKeyRecord named{.Id = 5, .DisplayName = {"潮"}}, plain{.Id = 5}, none, empty{.Id = 6};
    EXPECT_EQ(GetDisplayName(&named, master), "潮属性");
    EXPECT_EQ(GetDisplayName(&plain, master), "火水属性");
    EXPECT_EQ(GetDisplayName(&none, master), "");
    EXPECT_TRUE(GetAttributions(&none, master).IsAbsent());
    EXPECT_TRUE(GetAttributions(&empty, master).IsAbsent());
    // One match is enough: Wind is not in the set, but Fire is.
    EXPECT_TRUE(IsContain(&plain, master, {Wind, Fire}));
    EXPECT_FALSE(IsContain(&plain, master, Wind));
}

TEST(Constants, NameTheirPictures)
{
    EXPECT_EQ(GetDisplayName(MstBattleDirectionEnum::Back), "back");
    EXPECT_EQ(GetSpriteContainerName(Wind), "Atr04_Wind");
    EXPECT_EQ(GetSpriteContainerName(MstAttributionEnum(5)), "Atr00_None");
    EXPECT_EQ(GetSpriteContainerName(MstCharaStatusTypeEnum::MaxHitPoint), "001_MaxHitPoint");
    // A value without a name is written as its number, once padded to four digits and once plain.
    EXPECT_EQ(GetSpriteContainerName(MstStatusAilmentEnum(7)), "0007_7");
    EXPECT_EQ(GetWeaponMaterialContainerName(MstWeaponMaterialEnum::Invalid), "Gold");
    EXPECT_FALSE(IsOk(MstCompareExpressionEnum::Over, 3, 3) || IsOk(MstCompareExpressionEnum::None, 1, 2));
    EXPECT_TRUE(IsOk(MstCompareExpressionEnum::AndUp, 3, 3));
}
