#include "data/rules/item/Prices.hpp"
#include "engine/Template.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "workshop/upgrade/WeaponMaterialItem.hpp"

using namespace App;

namespace
{

class UpgradeTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        _player.Data.BasicItems = Records<BasicItemData>({{.ItemId = MstBasicItemIdEnum::Gold, .ItemCount = 300}});
        _player.Data.WeaponMaterials = Records<WeaponMaterialData>({{.MaterialId = 1, .CurrentCnt = 7}});
        QueryContext::CurrentPlayer = &_player;
    }
    FakePlayer _player;
};

using Recipe = MstWeaponUpgradeRecipeRecord;

} // namespace

TEST_F(UpgradeTest, SeveralStepsCostTheirSum)
{
    const auto first = MakeRef<const Recipe>(Recipe{.BlueCount = 3, .Gold = 100});
    const auto second = MakeRef<const Recipe>(Recipe{.BlueCount = 4, .Gold = 200});
    const auto green = MakeRef<const Recipe>(Recipe{.GreenCount = 1});
    const struct
    {
        const char* Name;
        List<Ref<const Recipe>> Steps;
        int64_t Gold, Blue;
        bool CanPay;
    } cases[] = {
        {"nothing", {}, 0, 0, true},
        {"exactly what is there", std::vector{first, second}, 300, 7, true},
        {"a step without a recipe costs nothing", std::vector<Ref<const Recipe>>{first, nullptr}, 100, 3, true},
        {"one too many", std::vector{first, second, first}, 400, 10, false},
        {"another colour", std::vector{green}, 0, 0, false},
    };
    for (const auto& [name, steps, gold, blue, canPay] : cases)
    {
        const auto costs = GetUpgradeCosts(steps);
        ASSERT_EQ(costs.size(), 5u) << "coppers and four colours, whatever is needed";
        EXPECT_EQ(costs[0]->ItemCount, gold) << name;
        EXPECT_EQ(costs[1]->ItemCount, blue) << name;
        EXPECT_EQ(CanPay(costs), canPay) << name;
    }
}

TEST_F(UpgradeTest, NoMoreOfAMaterialIsUsedThanThereIs)
{
    const auto item = Make<WeaponMaterialItem>("workshop/MaterialItem");
    item->Initialize(1);
    item->AddNum(-1);
    EXPECT_EQ(item->GetNum(), 0);
    item->SetUseRate(0.5f);
    EXPECT_EQ(item->GetNum(), 3);
    item->SetUseNum(12);
    EXPECT_EQ(item->GetNum(), 7);
    EXPECT_FALSE(item->IsEnableMaterial());
    item->SetMark(true);
    EXPECT_TRUE(item->IsEnableMaterial());
    item->Initialize(2);
    item->AddNum(1);
    EXPECT_EQ(item->GetNum(), 0) << "there is none";
    EXPECT_FALSE(item->IsEnableMaterial());
}
