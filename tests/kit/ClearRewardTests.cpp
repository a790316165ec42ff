/*
 * Checks how many reward icons and ticks a quest's first-clear strip shows, and that the reward
 * for all achievements hides when it has no items.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "kit/rewards/ClearRewards.hpp"
#include "records/master/common.hpp"
#include "records/user/item_model.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"

using namespace App;

using ClearRewardTest = CanvasFixture;

TEST_F(ClearRewardTest, AsManyIconsAsThereIsSomethingToShow)
{
    Shelf::Start();
    const auto item = [](MstItemTypeEnum type) { return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = 1}); };
    const auto nothing = item(MstItemTypeEnum::Invalid), thing = item(MstItemTypeEnum::DungeonItem);
    const auto shown = [](SceneObject* strip, const char* name)
    {
        int count = 0;
        // An icon counts only if both it and its named part are active, so spare icons that are
        // switched off don't matter.
        for (const auto& icon : strip->GetAllInChildren<ItemModelIcon>(true))
            count +=
                icon->GetSceneObject()->IsActive() && FindObjectInChildren(icon->GetSceneObject(), name)->IsActive();
        return count;
    };
    struct Case
    {
        List<Ref<ItemModel>> Items;
        bool IsCleared, IsWorldQuest;
        int Icons, Ticks;
    };
    // Invalid items take no icon, so nothing and a thing make one. Ticks need a cleared quest; a
    // world quest shows none even then, and just two of its three things.
    const Case cases[] = {{{}, true, false, 0, 0}, {{nothing, nothing}, true, false, 0, 0},
        {{nothing, thing}, true, false, 1, 1}, {{thing, thing, thing}, true, true, 2, 0},
        {{thing}, false, false, 1, 0}};
    for (const auto& [items, isCleared, isWorldQuest, icons, ticks] : cases)
    {
        const auto strip = Make<FirstClearReward>("kit/FirstClearReward");
        strip->Initialize(items, isCleared, isWorldQuest);
        EXPECT_EQ(shown(strip->GetSceneObject(), "ItemName"), icons);
        EXPECT_EQ(shown(strip->GetSceneObject(), "Tick"), ticks);
        // The sign for an empty strip shows exactly when there is no icon.
        EXPECT_EQ(FindObjectInChildren(strip->GetSceneObject(), "Empty")->IsActive(), icons == 0);
    }
    const auto all = Make<AllAchieveReward>("kit/AllAchieveReward");
    // Here no items hide the whole object, where the strip above stays and shows its sign.
    all->Initialize({}, true);
    EXPECT_FALSE(all->GetSceneObject()->IsActive());
}
