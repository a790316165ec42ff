/*
 * Feeds hand-made items, weapons, bonds and level data to the result screen's code and compares
 * what it would show. The first three tests call static functions and turn lists into short
 * strings, so one comparison covers content, order and amounts. The rank tests build the real
 * plate on the fixture's canvas, start its animation, let frames pass and then read the text and
 * the gauge.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "results/QuestResultItemList.hpp"
#include "results/ResultPlayerRank.hpp"
#include "results/ResultWorldLayerBondUp.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

Ref<ItemModel> Item(MstItemTypeEnum type, int64_t id, int64_t count, EnumTagType tag = EnumTagType::AddTreasure)
{
    return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count, .Tag = tag});
}

} // namespace

TEST(ResultItems, MaterialsAreMergedAndRewardsToldBeforeLeftOut)
{
    using enum MstItemTypeEnum;
    // Spirit material 2 comes as 3 and 4 and is shown once as 7, while the two event items with id
    // 2 stay apart as 2 and 4. The null entry, the Exp item, basic item 20, weapon material 4 and
    // the weapon tagged StarMission3 are left out. The 1234 passed at the end comes back as the
    // count of entry 10/40.
    const auto shown = QuestResultItemList::GetShownItems(
        {Item(SpiritMaterial, 2, 3), Item(WeaponMaterial, 2, 1), Item(SpiritMaterial, 1, 5), Item(WeaponMaterial, 1, 2),
            Item(SpiritMaterial, 2, 4), Item(WeaponMaterial, 4, 9), Item(BasicItem, 20, 10),
            Item(Weapon, 3001, 1, EnumTagType::StarMission3), Item(Weapon, 3000, 1), nullptr, Item(Exp, 1, 30),
            Item(EventItem, 2, 2, EnumTagType::AddBattleReward), Item(EventItem, 2, 4, EnumTagType::AddBattleReward)},
        1234);
    std::string text;
    for (const auto& item : shown)
        text += std::to_string(int(item->ItemType)) + "/" + std::to_string(item->ItemId) + "x"
            + std::to_string(item->ItemCount) + " ";
    EXPECT_EQ(text, "50/3000x1 160/2x2 160/2x4 10/40x1234 41/1x5 41/2x7 51/1x2 51/2x1 ");
    EXPECT_TRUE(QuestResultItemList::GetShownItems({}, 0).empty());
}

TEST(ResultItems, NotableWeaponsAreShownClosely)
{
    using Judged = QuestResultItemList::Judged;
    // Being new is enough from rarity 1 on, even after a skipped quest. A bonus at rarity 2 or a
    // good grade at rarity 3 counts only when the quest was played. Rarity 4 needs no flag at all.
    const std::tuple<Judged, bool, bool> cases[] = {// after a quest, after one that was skipped
        {{.RarityId = 0, .IsNew = true}, false, false}, {{.RarityId = 1, .IsNew = true}, true, true},
        {{.RarityId = 1, .IsBonus = true}, false, false}, {{.RarityId = 2, .IsBonus = true}, true, false},
        {{.RarityId = 3, .IsGoodGrade = true}, true, false}, {{.RarityId = 3}, false, false},
        {{.RarityId = 4}, true, true}};
    for (const auto& [weapon, played, skipped] : cases)
    {
        EXPECT_EQ(QuestResultItemList::CheckNeedJudgement(weapon, false), played) << weapon.RarityId;
        EXPECT_EQ(QuestResultItemList::CheckNeedJudgement(weapon, true), skipped) << weapon.RarityId;
    }
}

TEST(BondUp, WhoeverGainedNothingMakesRoom)
{
    // Style ids are ten times the character id, so the used styles and the gained characters below
    // can be matched by eye: character 8 owns style 80.
    MstPlayerStyleRecord row;
    std::vector<MstPlayerStyleRecord> styles;
    for (int64_t id = 1; id <= 9; ++id)
    {
        row.Id = id * 10;
        row.CharaId = id;
        styles.push_back(row);
    }
    Put<MstPlayerStyleRecord>(MasterdataAccessor::Instance(), styles);
    const auto shown = [](const List<int64_t>& used, const List<int64_t>& gained)
    {
        std::string text;
        for (const auto& style : ResultWorldLayerBondUp::GetDispStyleIds(used, gained, 6))
            text += std::to_string(style.StyleId) + (style.BondUp ? "+ " : " ");
        return text;
    };
    EXPECT_EQ(shown({10, 20, 30}, {}), "");
    // Character 8 gained without being in the party, so style 80 is added behind the used ones. In
    // the next case seven styles compete for six places: 70 gained nothing and is gone, while 30,
    // which gained nothing either, stays.
    EXPECT_EQ(shown({10, 20, 30}, {8, 2}), "10 20+ 30 80+ ");
    EXPECT_EQ(shown({10, 20, 30, 40, 50, 60, 70}, {1, 2, 4, 5, 6}), "10+ 20+ 30 40+ 50+ 60+ ");
    EXPECT_EQ(shown({10, 20, 30, 40, 50, 60, 70}, {1, 2, 3, 4, 5, 6, 7, 8}), "10+ 20+ 30+ 40+ 50+ 60+ ");
}

// ---- the player's rank

using RankTest = CanvasFixture;

TEST_F(RankTest, TheGaugeFillsThroughAllRanks)
{
    const auto at = [](int32_t level, int64_t exp, int64_t next)
    {
        CalcCharaLv::LvData data;
        data.Lv = level;
        data.MaxLv = 20;
        data.DispExp = exp;
        data.NextExp = next;
        return data;
    };
    struct Case
    {
        CalcCharaLv::LvData Before, After;
        int64_t Exp;
        std::string Rank;
        float Gauge;
    };
    // The second case climbs from 10 to 12 and ends at 20 of 200, hence 0.1. At level 20, the
    // maximum, NextExp is 0, so the gauge has to read full instead of dividing by it.
    const Case cases[] = {{at(10, 40, 100), at(10, 70, 100), 30, "10", 0.7f},
        {at(10, 40, 100), at(12, 20, 200), 380, "12", 0.1f}, {at(19, 40, 100), at(20, 0, 0), 90, "20", 1},
        {at(20, 0, 0), at(20, 0, 0), 30, "20", 1}};
    for (const auto& [before, after, exp, rank, gauge] : cases)
    {
        SceneObject* scene = Instantiate(Template::Find("results/PlayerRank"), _canvas);
        const auto plate = scene->Get<ResultPlayerRank>();
        // PlayIn hands over the data that PlayStart animates, so it goes first. The values are
        // read only after 75 frames, when the gauge must have reached its end.
        plate->PlayIn(exp, {before, after});
        plate->Run(plate->PlayStart());
        RunFrames(75);
        EXPECT_EQ(TextOf(scene, "Rank"), rank);
        EXPECT_NEAR(FindObjectInChildren(scene, "Gauge")->Get<QelUIGauge>()->Value(), gauge, 0.01f) << rank;
        scene->Destroy();
    }
}
