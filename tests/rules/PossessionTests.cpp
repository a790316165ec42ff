/*
 * Checks how many of an item a player holds and what weapon upgrades cost. The first test fills
 * the separate lists of a UserData and asks for each kind through an ItemModel, whose type decides
 * which list is searched. The second adds up the costs of several recipes by kind of item, so it
 * does not depend on how the rule splits or orders them.
 */
#include "data/rules/item/CountedItems.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(Items, AreHeldInTheirLists)
{
    UserData user;
    user.BasicItems = Records<BasicItemData>({{.ItemId = MstBasicItemIdEnum::Gold, .ItemCount = 500}});
    // Spirits and styles have no count of their own; each record is one piece, so 40001 is held
    // twice. The other lists keep a number in the record.
    user.Spirits = Records<SpiritData>({{.SpiritId = 40001}, {.SpiritId = 40002}, {.SpiritId = 40001}});
    user.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 1101000}});
    user.EventItems = Records<EventItemData>({{.EventType = MstEventTypeEnum::Rescue, .EventId = 201, .ItemCount = 3},
        {.EventType = MstEventTypeEnum::Rescue, .EventId = 202, .ItemCount = 4}});
    user.Foods = Records<FoodData>({{.FoodId = 190001, .CurrentCnt = 2}});

    using enum MstItemTypeEnum;
    // For event items ItemId carries the event type, and EventId alone tells 202 from 201.
    // Something without a record, like FreeGem or event 203, counts as 0, and so does Exp, for
    // which no list is filled.
    const std::pair<ItemModel, int64_t> cases[] = {
        {{.ItemType = BasicItem, .ItemId = int64_t(MstBasicItemIdEnum::Gold)}, 500},
        {{.ItemType = BasicItem, .ItemId = int64_t(MstBasicItemIdEnum::FreeGem)}, 0},
        {{.ItemType = Spirit, .ItemId = 40001}, 2},
        {{.ItemType = Style, .ItemId = 1101000}, 1},
        {{.ItemType = EventItem, .ItemId = int64_t(MstEventTypeEnum::Rescue), .EventId = 202}, 4},
        {{.ItemType = EventItem, .ItemId = int64_t(MstEventTypeEnum::Rescue), .EventId = 203}, 0},
        {{.ItemType = Food, .ItemId = 190001}, 2},
        {{.ItemType = Exp, .ItemId = 1}, 0},
    };
    for (const auto& [item, possession] : cases)
        EXPECT_EQ(GetPossession(&user, &item), possession) << int(item.ItemType) << " " << item.ItemId;
    // Without a player the answer is 0, not a failure.
    EXPECT_EQ(GetPossession(nullptr, BasicItem, 40), 0);
}

TEST(Prices, OfUpgradesNameEveryKindOfScrap)
{
    const auto recipe = MakeRef<const MstWeaponUpgradeRecipeRecord>(
        MstWeaponUpgradeRecipeRecord{.BlueCount = 1, .RedCount = 2, .GreenCount = 3, .YellowCount = 4, .Gold = 100});
    std::map<std::pair<MstItemTypeEnum, int64_t>, int64_t> costs;
    // The same recipe is passed twice, so each amount must come out doubled, for example 2 * 100
    // gold and 2 * 4 yellow scrap.
    for (const auto& cost : GetUpgradeCosts({recipe, recipe}))
        costs[{cost->ItemType, cost->ItemId}] += cost->ItemCount;
    using enum MstItemTypeEnum;
    using Scrap = MstWeaponMaterialEnum;
    // Comparing the whole map also catches a cost too many, even one with a count of 0.
    EXPECT_EQ(costs,
        (decltype(costs){{{BasicItem, int64_t(MstBasicItemIdEnum::Gold)}, 200},
            {{WeaponMaterial, int64_t(Scrap::Blue)}, 2}, {{WeaponMaterial, int64_t(Scrap::Red)}, 4},
            {{WeaponMaterial, int64_t(Scrap::Green)}, 6}, {{WeaponMaterial, int64_t(Scrap::Yellow)}, 8}}));
}
