/*
 * Checks how rewards are merged and ordered for display, and when a level-up counts as one. Shown
 * turns a list into text such as 10/40x150, which is type, id and count, so one comparison covers
 * merging, order and amounts.
 */
#include "engine/FrameLoop.hpp"
#include "kit/levelup/CommonLevelUp.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"
#include "tests/CanvasFixture.hpp"

using namespace App;

namespace
{

using RewardOrderTest = CanvasFixture;

Ref<ItemModel> Item(MstItemTypeEnum type, int64_t id, int64_t count)
{
    return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count});
}

std::string Shown(const List<Ref<ItemModel>>& items)
{
    std::string text;
    for (const auto& item : items)
        text += std::to_string(int(item->ItemType)) + "/" + std::to_string(item->ItemId) + "x"
            + std::to_string(item->ItemCount) + " ";
    return text;
}

} // namespace

TEST_F(RewardOrderTest, RewardsAreMergedAndComeInOneOrder)
{
    using enum MstItemTypeEnum;
    const List<Ref<ItemModel>> coppers{Item(BasicItem, 40, 100), Item(BasicItem, 40, 50), Item(SpiritMaterial, 1, 3)};
    // The flag empties this whole list; without it the two stacks of item 40 become one of 100 +
    // 50 = 150.
    EXPECT_TRUE(ResultItemGet::GetPriorityList(coppers, true).empty());
    EXPECT_EQ(Shown(ResultItemGet::GetPriorityList(coppers, false)), "10/40x150 41/1x3 ");

    const List<Ref<ItemModel>> goods{Item(BasicItem, 70, 1), Item(BasicItem, 60, 1), Item(BasicItem, 40, 1),
        Item(BasicItem, 50, 1), Item(BasicItem, 20, 1), Item(BasicItem, 10, 1)};
    // The order is neither that of the list nor that of the ids: 50 and 60 come before 40.
    EXPECT_EQ(Shown(ResultItemGet::GetPriorityList(goods, false)), "10/10x1 10/20x1 10/50x1 10/60x1 10/40x1 10/70x1 ");

    // Across types the order doesn't follow the type's number either: 170, 90, 50, 100.
    const List<Ref<ItemModel>> others{
        Item(DungeonItem, 7, 1), Item(Title, 1, 1), Item(Weapon, 5, 1), Item(Title, 9, 1), Item(GachaTicket, 8, 1)};
    EXPECT_EQ(Shown(ResultItemGet::GetPriorityList(others, false)), "170/8x1 90/9x1 90/1x1 50/5x1 100/7x1 ");
}

TEST(LevelUp, OnlyWhoseLevelsHaveRisenIsShown)
{
    using enum MstPartyUnitPositionEnum;
    CommonLevelUpData data;
    data.UnitDatas[Main1] = {.BeforeLv = 3, .AfterLv = 3, .SpiritId = 1, .SpiritBeforeLv = 4, .SpiritAfterLv = 4};
    EXPECT_FALSE(data.IsLevelUpAny());
    // Kept apart from UnitDatas, yet its rise from 4 to 5 counts for the spirits, and not for the
    // characters.
    data.ProtectionSpiritData = CommonLevelUpUnitData{.SpiritId = 1, .SpiritBeforeLv = 4, .SpiritAfterLv = 5};
    EXPECT_TRUE(data.IsLevelUpSpirit());
    EXPECT_FALSE(data.IsLevelUpCharacter());
}
