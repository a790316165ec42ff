/*
 * Checks how rewards are summed and how an item gets its display name and its shop name. A name
 * may come straight from the item's own master row, from a message template filled with another
 * name, or from several names joined by a template in the settings. The tables hold just enough
 * rows to reach each of these ways, and some lookups fail on purpose. A failed lookup must give an
 * empty string, not a half-filled template.
 */
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/settings.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/text.hpp"
#include "records/user/item_model.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;

TEST(Items, AddUpInRewards)
{
    using enum MstItemTypeEnum;
    const auto items = Records<ItemModel>(
        {{.ItemType = BasicItem, .ItemId = 40, .ItemCount = 500}, {.ItemType = BasicItem, .ItemId = 20, .ItemCount = 7},
            {.ItemType = BasicItem, .ItemId = 40, .ItemCount = 50}, {.ItemType = Exp, .ItemCount = 3}});
    // Gold is the sum over the basic items with id 40, 500 + 50. The 7 of item 20 and the
    // experience stay out of it.
    EXPECT_EQ(GetGold(items), 550);
    EXPECT_EQ(GetExp(items), 3);
    EXPECT_EQ(GetGold({}), 0);
}

TEST(Items, HaveNames)
{
    using enum MstItemTypeEnum;
    MasterdataAccessor master;
    Put<MstMessageRecord>(master,
        {{.MsgType = MstMessageTypeEnum::You, .Ja = {"You"}},
            {.MsgType = MstMessageTypeEnum::Bookmark, .Ja = {"Bookmark"}},
            {.MsgType = MstMessageTypeEnum::StyleStarOfFate, .Ja = {"Star of {0}"}},
            {.MsgType = MstMessageTypeEnum::ShopMagicStoneName, .Ja = {"Stone: {0}"}}});
    Put<MstCommonSettingParamRecord>(
        master, {{.Id = 1, .SettingType = MstCommonSettingTypeEnum::JoinedNames, .StrParam1 = {"{0}: {1}"}}});
    // The hero has no DisplayName here, so names that involve character 1 must take the You
    // message instead.
    Put<MstCharaRecord>(master, {{.Id = 1, .CharaType = MstCharaTypeEnum::Hero}, {.Id = 2, .DisplayName = {"Ada"}}});
    Put<MstPlayerStyleRecord>(
        master, {{.Id = 10, .DisplayName = {"Red"}, .CharaId = 1}, {.Id = 20, .DisplayName = {"Blue"}, .CharaId = 2}});
    Put<MstWorldLayerRecord>(master, {{.Id = 3, .LayerName = {"Harbour"}}});
    Put<MstBasicItemIdParamRecord>(master,
        {{.Id = 1, .BasicItemId = MstBasicItemIdEnum::PayGem, .DisplayName = {"Gem"}, .ShopName = {"Gem (paid)"}}});
    Put<MstMagicStoneRecord>(master, {{.Id = 5, .DisplayName = {"Ember"}}});
    // The second row is a decoy: its StaminaType equals the ItemId of the Ap case below, which
    // must still find the Main row.
    Put<MstStaminaRecord>(master,
        {{.Id = 1, .DisplayName = {"Breath"}, .StaminaType = MstStaminaTypeEnum::Main},
            {.Id = 9, .DisplayName = {"Other"}, .StaminaType = MstStaminaTypeEnum(30)}});
    Put<MstStoryTourRecord>(master, {{.Id = 4, .EventPointId = 2}});
    // An event item is named through its event: EventId 4 finds tour 4, whose EventPointId 2 leads
    // to Footprints. EventId 8 has no tour and falls back on the row with DefaultFlag.
    Put<MstStoryTourEventPointSettingRecord>(
        master, {{.Id = 1, .PointName = {"Points"}, .DefaultFlag = 1}, {.Id = 2, .PointName = {"Footprints"}}});

    struct Case
    {
        ItemModel Item;
        std::string Name, ShopName;
    };
    // Style 20 shows the nesting: Blue and Ada are joined to "Blue: Ada" first, and that fills
    // "Star of {0}". Magic stone 6 has no row, so its shop name is empty too and not "Stone: ".
    for (const auto& [item, name, shopName] : {
             Case{{.ItemType = BasicItem, .ItemId = 10}, "Gem", "Gem (paid)"},
             Case{{.ItemType = Chara, .ItemId = 1}, "You", "You"},
             Case{{.ItemType = Exp}, "", ""}, // no such message
             Case{{.ItemType = Style, .ItemId = 10}, "Red: You", "Red: You"},
             Case{{.ItemType = Style, .ItemId = 99}, "", ""},
             Case{{.ItemType = StarOfFate, .ItemId = 20}, "Star of Blue: Ada", "Star of Blue: Ada"},
             Case{{.ItemType = Bookmark, .ItemId = 3}, "Bookmark: Harbour", "Bookmark: Harbour"},
             Case{{.ItemType = MagicStone, .ItemId = 5}, "Ember", "Stone: Ember"},
             Case{{.ItemType = MagicStone, .ItemId = 6}, "", ""},
             Case{{.ItemType = Ap, .ItemId = 30}, "Breath", "Breath"},
             Case{{.ItemType = EventItem, .ItemId = 20, .EventId = 4}, "Footprints", "Footprints"},
             Case{{.ItemType = EventItem, .ItemId = 20, .EventId = 8}, "Points", "Points"},
         })
    {
        EXPECT_EQ(GetItemName(&item, master), name) << NameOf(item.ItemType);
        EXPECT_EQ(GetShopName(&item, master), shopName) << NameOf(item.ItemType);
    }
    EXPECT_EQ(GetStyleAndCharaName(master, 99), "");
    // The template has only two places, so longer lists are joined step by step, the result so far
    // standing in the first place. Empty names are dropped and leave no stray separator.
    EXPECT_EQ(JoinNames({"", "Farlamp", "", "Wet Feet", "by night"}, master), "Farlamp: Wet Feet: by night");
}
