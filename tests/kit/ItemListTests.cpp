/*
 * Fills item rows, cost lists and stat rows built from templates, and reads back their text, their
 * colour and which parts are switched on. What the player holds comes from a fake player, who has
 * to be made the current one before costs are shown. One object is filled several times in each
 * test, so whatever it showed before has to be overwritten or hidden.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Palette.hpp"
#include "kit/changes/ChangeRow.hpp"
#include "kit/items/ItemList.hpp"
#include "kit/items/ItemView.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/user/item.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Parse.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class ItemListTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Shelf::Start();
    }
};

Ref<ItemModel> Goods(MstBasicItemIdEnum id, int64_t count)
{
    return MakeRef<ItemModel>(
        ItemModel{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(id), .ItemCount = count});
}

// A label that is missing and one that is switched off both give an empty text, so two labels can
// be joined to see only what is visible.
std::string TextIn(SceneObject* row, std::string_view name)
{
    SceneObject* object = FindObjectInChildren(row, name);
    return object && object->IsActive() ? object->GetInChildren<Label>(true)->Text : "";
}

} // namespace

TEST_F(ItemListTest, TellsWhetherAllCanBePaid)
{
    using enum MstBasicItemIdEnum;
    FakePlayer player;
    player.Data.BasicItems = Records<BasicItemData>({{.ItemId = Gold, .ItemCount = 1500}});
    QueryContext::CurrentPlayer = &player;
    auto* list = Instantiate(ParseTemplate(R"({"name": "Costs", "ItemList": {"row": "ui/CostRow"}})"), _canvas);
    const auto items = list->Get<ItemList>();

    // Costs of the same item are added up before they are compared: 1000 and 501 each lie within
    // the 1500 held, but their sum of 1501 doesn't.
    const struct
    {
        List<Ref<ItemModel>> Costs;
        bool IsPayable;
    } cases[] = {
        {{}, true},
        {std::vector{Goods(Gold, 1500)}, true},
        {std::vector{Goods(Gold, 1501)}, false},
        {std::vector{Goods(Gold, 1000), Goods(Gold, 501)}, false}, // twice the same
        {std::vector{Goods(Gold, 1), Goods(StarDust, 1)}, false},
    };
    for (const auto& [costs, isPayable] : cases)
        EXPECT_EQ(items->ShowCosts(costs), isPayable) << costs.size();
    // The last case has two costs, so this is the row for StarDust, with 0 held and 1 needed. The
    // pointer is kept to see the row hidden once there is a single reward.
    SceneObject* row = list->Children()[1];
    EXPECT_EQ(TextIn(row, "Have") + TextIn(row, "Need"), "0/ 1");

    items->ShowRewards(std::vector{Goods(Gold, 1200)});
    EXPECT_FALSE(row->IsActive()) << "rows that are left over are hidden";
    row = list->Children()[0];
    EXPECT_EQ(TextIn(row, "Have") + TextIn(row, "Need"), "×1,200");
}

TEST_F(ItemListTest, WhatIsEnoughKeepsItsColour)
{
    const Colour authored = *ParseColour("bad 50%");
    SceneObject* object = Build(R"({"name": "Row", "active": false, "ItemView": {"held": "Have", "lacking": "bad"},
            "children": [{"name": "Have", "Label": {"Tint": "bad 50%"}}]})");
    // Three are needed. The second 5 follows a shortage, so it fails if the row forgot its
    // authored tint.
    for (const int64_t held : {5, 1, 5})
    {
        object->Get<ItemView>()->ShowCost(Goods(MstBasicItemIdEnum::Gold, 3), held);
        object->SetActive(true);
        EXPECT_EQ(object->Children()[0]->Get<Label>()->Tint, held < 3 ? *ParseColour("bad") : authored);
    }
}

TEST_F(ItemListTest, ColoursBetterAndWorse)
{
    SceneObject* object = Instantiate(Template::Find("ui/StatRow"), _canvas);
    const Colour good = *ParseColour("good"), bad = *ParseColour("bad");
    const struct
    {
        // The last value turns the judgement round: a fall from 5 to 3 is bad by itself and good
        // with true.
        Change Shown;
        std::string Up, Down;
        Colour Tint;
    } cases[] = {
        {{"", 5, 1005}, "+1,000", "", good},
        {{"", 5, 3}, "", "-2", bad},
        {{"", 5, 3, true}, "", "-2", good},
        {{"", 5, 5}, "", "", {}},
    };
    for (const auto& [change, up, down, tint] : cases)
    {
        object->Get<ChangeRow>()->Show(change);
        EXPECT_EQ(TextIn(object, "Up"), up);
        EXPECT_EQ(TextIn(object, "Down"), down);
        SceneObject* arrow = FindObjectInChildren(object, up.empty() ? "Down" : "Up");
        if (arrow->IsActive())
            EXPECT_EQ(arrow->GetInChildren<Label>()->Tint, tint);
    }
}
