/*
 * Checks IsFiltering in both forms: with a FilterParam alone it tells whether the filter hides
 * anything, and with a FilterCheckSetting whether it hides that item. Items are either bare data
 * made by the fixture's helpers or taken from the hub's user, and the mode in the setting decides
 * how they are judged. SetUp begins a session with the default player; a test that needs other
 * data calls Begin again with JSON.
 */
#include "data/user/UserDataExtensions.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "records/user/party.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

class FilterTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        Begin();
    }
    static Ref<WeaponData> Weapon(int64_t id) { return MakeRef<WeaponData>(WeaponData{.WeaponId = id, .Grade = 1}); }
    static Ref<SpiritData> Spirit(int64_t id, int32_t evolutions = 0)
    {
        return MakeRef<SpiritData>(
            SpiritData{.SpiritId = id, .Lv = 1, .InitRarityWhenAcquisition = 3, .EvolutionCnt = evolutions});
    }
};

} // namespace

TEST_F(FilterTest, HidesWhatHasNoneOfTheValues)
{
    FilterParam rare, fire, axes, recovery, status, changed;
    rare.RarityList = {3};
    fire.AttributionList = {MstAttributionEnum::Fire};
    axes.WeaponCategoryList = {6};
    recovery.AbilityCategoryList = {5};
    status.StatusParamList = {MstCharaStatusTypeEnum::MaxHitPoint};
    changed.SkillChangeCategoryList = {1, 2, 3, 4, 5, 6, 7, 8, 9};
    // The spirit is 40003 in the last three items. Only grown has evolutions, so the rows with the
    // skill filter show that EditSpirit looks at the evolution reached (0 is hidden, 2 is not),
    // while Spirit mode lets the same unevolved one through.
    const FilterCheckSetting hatchet{.FilterMode = FilterMode::Weapon, .Weapon = Weapon(6001)},
        cutlass{.FilterMode = FilterMode::Weapon, .Weapon = Weapon(1000)},
        cradle{.FilterMode = FilterMode::Spirit, .Spirit = Spirit(40003)},
        young{.FilterMode = FilterMode::EditSpirit, .Spirit = Spirit(40003)},
        grown{.FilterMode = FilterMode::EditSpirit, .Spirit = Spirit(40003, 2)};
    const struct
    {
        const char* Name;
        // Both references point at locals declared above, except for the {} of the first row, a
        // temporary that lives as long as the array.
        const FilterParam& Filter;
        const FilterCheckSetting& Item;
        bool IsHidden;
    } cases[] = {
        {"an empty filter", {}, hatchet, false},
        {"three stars", rare, hatchet, false},
        {"one star", rare, cutlass, true},
        {"an axe", axes, hatchet, false},
        {"no axe", axes, cutlass, true},
        {"a Glim is of no rarity that weapons have, but of its own", rare, cradle, false},
        {"burns", fire, hatchet, false},
        {"doesn't burn", fire, cutlass, true},
        {"heals until you sleep", recovery, cradle, false},
        {"no weapon heals", recovery, cutlass, true},
        {"brings a skill once it has grown", changed, cradle, false},
        {"hasn't grown yet", changed, young, true},
        {"has grown", changed, grown, false},
        {"gives no such thing", status, cutlass, true},
    };
    for (const auto& one : cases)
        EXPECT_EQ(IsFiltering(one.Filter, one.Item), one.IsHidden) << one.Name;
}

TEST_F(FilterTest, TellsWhetherItHidesAnythingAtAll)
{
    FilterParam filter;
    EXPECT_FALSE(IsFiltering(filter));
    // IsEdit makes this a filter even though all its lists are empty.
    filter.IsEdit = true;
    EXPECT_TRUE(IsFiltering(filter));

    // With IsEdit a weapon that a unit of the current party carries stays visible, and one that
    // nobody carries is hidden.
    const auto worn = GetWeaponData(&_hub->User(), _hub->GetCurrentPartyData()->Units[0]->WeaponUniqueIdx);
    EXPECT_FALSE(IsFiltering(filter, {.FilterMode = FilterMode::Weapon, .Weapon = worn}));
    EXPECT_TRUE(IsFiltering(filter, {.FilterMode = FilterMode::Weapon, .Weapon = Weapon(6001)}));

    filter = {};
    // Roles 1 to 4 are all listed, so the style passes with whichever of them it has.
    filter.RoleList = {MstPlayerRoleEnum(1), MstPlayerRoleEnum(2), MstPlayerRoleEnum(3), MstPlayerRoleEnum(4)};
    const auto style = GetStyleData(&_hub->User(), 1101000);
    EXPECT_FALSE(IsFiltering(filter, {.FilterMode = FilterMode::Character, .Style = style}));
}

TEST_F(FilterTest, CountsTheAbilitiesThatHaveBeenSewnInWhereACrewIsPutTogether)
{
    FilterParam any;
    any.AbilityCategoryList = {1, 2, 3, 4, 5, 6, 7};
    // The style is looked up at each call, so the answer follows the latest Begin.
    const auto isHidden = [&](FilterMode mode)
    { return IsFiltering(any, {.FilterMode = mode, .Style = GetStyleData(&_hub->User(), 1101000)}); };

    const std::string friends = R"("WorldLayerBonds": [{"CharaId": 11010, "WorldLayerId": 1000, "MainPoint": 10}])";
    Begin(R"({"Player": {)" + friends + "}}");
    // The bond has to unlock the panel first; otherwise the next two checks would not compare an
    // unlocked panel with a sewn one.
    ASSERT_TRUE(_hub->GetAbilityPanelList(1101000, true).GetPanelData(1101000, 3, 11010009)->IsUnlock);
    EXPECT_FALSE(isHidden(FilterMode::Character));
    EXPECT_TRUE(isHidden(FilterMode::EditCharacter)) << "the patch could be sewn in";

    // Only this entry differs from the first Begin, so it alone turns the answer for
    // EditCharacter.
    const std::string sewn =
        R"("AbilityPanels": [{"StyleId": 1101000, "RarityId": 3, "PanelId": 11010009, "UsedPoint": 9}])";
    Begin(R"({"Player": {)" + friends + ", " + sewn + "}}");
    EXPECT_FALSE(isHidden(FilterMode::EditCharacter));
}
