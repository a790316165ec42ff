#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "records/master/chara.hpp"
#include "records/master/destiny.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "records/user/progress.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;
using Join = PlayerStyleData::JoinStatus;

namespace
{

List<int64_t> StyleIds(const List<Ref<PlayerStyleData>>& styles)
{
    List<int64_t> ids = List<int64_t>::Empty();
    for (const auto& style : styles)
        ids.push_back(style->StyleId);
    return ids;
}

} // namespace

TEST(CalcPlayerStyle, OffersStylesToOrder)
{
    const Time now = MakeTime(2026, 1, 1), later = MakeTime(2027, 1, 1);
    MasterdataAccessor master;
    Put<MstCharaRecord>(master, {{.Id = 1}, {.Id = 2}});
    Put<MstPlayerStyleRecord>(master,
        {{.Id = 11, .CharaId = 1, .JoinOrderEnd = later},
            {.Id = 12, .CharaId = 2, .JoinOrderEnd = later, .JoinOrderQuestId = 5, .InitRarityId = 3},
            {.Id = 13, .CharaId = 2, .JoinOrderEnd = later, .JoinOrderQuestId = 6},
            {.Id = 14, .CharaId = 2, .JoinOrderEnd = now}, {.Id = 15, .JoinOrderEnd = now - Span{1}},
            {.Id = 16, .CharaId = 2, .JoinOrderEnd = later}});
    Put<MstPlayerImageRecord>(
        master, {{.Id = 1, .StyleId = 12, .RarityId = 3}, {.Id = 2, .StyleId = 12, .RarityId = 3, .DefaultFlag = 1}});
    Put<MstKingSignRouteSettingRecord>(
        master, {{.Id = 1, .RouteNo = 1, .PlayerStyleId = 11}, {.Id = 1, .RouteNo = 2, .PlayerStyleId = 11}});
    UserData user;
    user.Charas =
        Records<CharaData>({{.CharaId = 1}, {.CharaId = 2, .CurCharaStatus = CharaData::CharaStatus::Suspend}});
    user.Quests = Records<QuestData>({{.QuestId = 5, .ClearCnt = 1}, {.QuestId = 6}});
    user.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 16, .CurJoinStatus = Join::Permanent},
        {.StyleId = 11,
            .CurJoinStatus = Join::Permanent,
            .KingSignCnt = 7,
            .CurCharaStatus = CharaData::CharaStatus::Suspend}});
    user.KingSigns = Records<KingSignData>(
        {{.KingSignId = 1, .RouteNo = 1}, {.KingSignId = 1, .RouteNo = 2}, {.KingSignId = 2, .RouteNo = 1}});

    const CalcPlayerStyle::Setting setting(master, user, now);
    EXPECT_EQ(user.PlayerStyles[0]->CurCharaStatus, CharaData::CharaStatus::Suspend);
    EXPECT_EQ(user.PlayerStyles[1]->CurCharaStatus, CharaData::CharaStatus::Normal);
    EXPECT_EQ(user.PlayerStyles[1]->KingSignCnt, 2);

    EXPECT_EQ(CalcPlayerStyle::GetJoinOrderableStyleIds(master, setting), (List<int64_t>{12, 14}));
    const auto styles = CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(master, setting);
    EXPECT_EQ(StyleIds(styles), (List<int64_t>{16, 11, 12, 14}));
    EXPECT_NE(styles[0], user.PlayerStyles[0]) << "a copy";
    EXPECT_EQ(styles[2]->ImageId, 2);
    EXPECT_EQ(styles[2]->CurCharaStatus, CharaData::CharaStatus::Suspend);
    EXPECT_EQ(StyleIds(CalcPlayerStyle::GetPartyEditableAndJoinOrderbleStyleDatas(master, setting)),
        (List<int64_t>{11, 12, 14}));
}

TEST(CalcPlayerStyle, BreaksRarityInParts)
{
    struct Case
    {
        int64_t Need;
        int32_t Rarity, Parts;
        int64_t Stars;
        int32_t Count;
    };
    for (const auto& [need, rarity, parts, stars, count] : {Case{60, 4, 2, 45, 2}, {60, 4, 2, 60, 0}, {5, 4, 0, 4, 0},
             {65, 4, 0, 64, 6}, {60, 3, 0, 45, 0}, {60, 5, 0, 45, 0}, {65, 4, 5, 64, 0}, {60, 4, 0, 9, 0}})
    {
        MasterdataAccessor master;
        Put<MstPlayerStyleRecord>(master, {{.Id = 11, .StarOfFateSetId = 1}});
        Put<MstStarOfFateSetRecord>(
            master, {{.Id = 1, .RarityId = 4, .NeedCount = 1}, {.Id = 1, .RarityId = 5, .NeedCount = need}});
        UserData user;
        user.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 11,
            .CurJoinStatus = Join::Permanent,
            .RarityBreakCnt = rarity - 3,
            .PartRarityBreakCnt = parts,
            .InitRarityWhenAcquisition = 3}});
        user.StarOfFates = Records<StarOfFateData>({{.StyleId = 11, .StarOfFateCount = stars}});
        const CalcPlayerStyle::Setting setting(master, user, {});
        EXPECT_EQ(CalcPlayerStyle::GetPartRarityBreakableCnt(master, setting, 11), std::pair(count > 0, count))
            << need << " " << stars;
        EXPECT_EQ(CalcPlayerStyle::GetPartRarityBreakableStyleDatas(master, setting).size(), count > 0 ? 1u : 0u);
    }
}

TEST(Weapon, TakesMagicStonesBySlot)
{
    MasterdataAccessor master;
    const MstWeaponRecord weapon{.StoneSlotInfoSetId = 1}, plain;
    Put<MstWeaponStoneSlotInfoSetRecord>(
        master, {{.Id = 1, .SlotNo = 2, .SlotInfoId = 20}, {.Id = 1}, {.Id = 1, .SlotNo = 1, .SlotInfoId = 10}});
    Put<MstWeaponStoneSlotInfoRecord>(master,
        {{.Id = 10, .TargetCategoryId = 3}, {.Id = 10, .TargetCategoryId = 5}, {.Id = 20, .TargetCategoryId = 5},
            {.Id = 20, .TargetCategoryId = 7}});
    EXPECT_EQ(GetMagicStoneSlotNum(&weapon, master), 2);
    EXPECT_EQ(GetCanEquipMagicStoneCategoryIds(&weapon, 1, master), (List<int64_t>{5, 7}));
    EXPECT_EQ(GetCanEquipMagicStoneCategoryIds(&weapon, master), (List<int64_t>{3, 5, 7}));
    EXPECT_EQ(GetCanEquipMagicStoneCategoryIds(&plain, master), List<int64_t>{});
}
