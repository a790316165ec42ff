/*
 * Checks the panels that describe a weapon: the row for an ability or a place bonus, the info
 * panel that folds, and the group of buttons that marks weapon categories. The tests put master
 * rows in place, make the component from its template and compare what can be seen on it with a
 * short string. Where people are named, a hub with user data is set up as well, since the panel
 * itself is given only the weapon.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "kit/lists/WeaponAttributionGroupButton.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/text.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

using GearPanelTest = CanvasFixture;

SceneObject* Find(const Handle<WeaponAbilityItem>& row, const char* name)
{
    return FindObjectInChildren(row->GetSceneObject(), name);
}

// What can be read on the row.
std::string Read(const Handle<WeaponAbilityItem>& row)
{
    // Each visible label adds its text and a space, even if the text is empty, so a double space
    // in an expected string means a label that is on but blank. The percent sign is an object of
    // its own.
    std::string text;
    for (const char* name : {"Name", "Value"})
        if (const SceneObject* label = Find(row, name); label->IsActiveInTree())
            text += label->Get<Label>()->Text + " ";
    if (Find(row, "Percent")->IsActiveInTree())
        text += "% ";
    for (const char* name : {"Closed", "Empty"})
        if (Find(row, name)->IsActiveInTree())
            text += name;
    return text;
}

} // namespace

TEST_F(GearPanelTest, AnAbilityHasASignAndAShare)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstAbilityElementRecord>(
        master, {{.Id = 1, .TextId = 1}, {.Id = 2, .TextId = 2}, {.Id = 3, .TextId = 3}, {.Id = 4, .TextId = 4}});
    Put<MstAbilityElementTextRecord>(master,
        {{.Id = 1, .ShortFormat = "Guard", .ValueFormat = "12"},
            {.Id = 2, .ShortFormat = "Haste", .ValueFormat = "-5%"},
            {.Id = 3, .ShortFormat = "Luck", .ValueFormat = ""},
            {.Id = 4, .ShortFormat = "Calm", .ValueFormat = "+3%"}});
    const auto row = Make<WeaponAbilityItem>("gear/AbilityRow");
    // The format is split up for display: "12" gains a plus, and "-5%" keeps its sign but hands
    // the percent to the separate object. Element 0 is shown as an empty place, whereas 99, which
    // has no row, shows nothing and doesn't count as empty.
    const struct
    {
        int64_t Element;
        std::string Text;
    } cases[] = {
        {1, "Guard +12 "},
        {2, "Haste -5 % "},
        {3, "Luck  "},
        {4, "Calm +3 % "},
        {0, "Empty"},
        {99, ""},
    };
    for (const auto& [element, text] : cases)
    {
        // One row object serves all cases, so what the case before switched on has to be switched
        // off.
        row->InitializeAbility(element);
        EXPECT_EQ(Read(row), text) << element;
        EXPECT_EQ(row->IsEmpty(), element == 0);
    }
}

TEST_F(GearPanelTest, ATownHelpsOnceALimitIsBroken)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstWeaponRecord>(master,
        {{.Id = 1, .PlaceBonusId = 5, .RarityId = 2}, {.Id = 2, .PlaceBonusId = 5, .RarityId = 1},
            {.Id = 3, .RarityId = 2}});
    Put<MstWeaponPlaceBonusRecord>(master, {{.Id = 0}, {.Id = 5, .DisplayName = "Farlamp"}});
    // Rates are percentages of the normal value, so 110 at step 2 reads as +10 and 100 as no help.
    // Rarity 1 has no step above 100, which keeps weapon 2 closed even after five breaks.
    Put<MstWeaponLimitBreakBonusRecord>(master,
        {{.Id = 1, .RarityId = 2, .Step = 1, .Rate = 100}, {.Id = 2, .RarityId = 2, .Step = 2, .Rate = 110},
            {.Id = 3, .RarityId = 1, .Step = 1, .Rate = 100}});
    // The {0} takes the name of the place. Weapon 3 names no place and gets the second message
    // instead.
    Put<MstMessageRecord>(master,
        {{.Id = 10136, .MsgType = MstMessageTypeEnum::WeaponPlaceBonus, .Ja = "In {0}"},
            {.Id = 10184, .MsgType = MstMessageTypeEnum::NoWorldLayerBonus, .Ja = "Nowhere"}});
    const auto row = Make<WeaponAbilityItem>("gear/AbilityRow");
    const struct
    {
        int64_t Weapon;
        int32_t Breaks;
        std::string Text;
    } cases[] = {
        {1, 1, "Closed"},
        {1, 2, "In Farlamp +10 % "},
        {2, 5, "Closed"}, // it never helps that much
        {3, 2, "Nowhere  "},
    };
    for (const auto& [weapon, breaks, text] : cases)
    {
        row->InitializePlaceBonus(weapon, breaks);
        EXPECT_EQ(Read(row), text) << weapon << " " << breaks;
        // Holds for closed rows too: it tells which method filled the row, not whether the bonus
        // is active.
        EXPECT_TRUE(row->IsPlaceBonus());
    }
    // Also fills the row from a weapon, but for choosing on a map, and takes the mark of a place
    // bonus off again.
    row->InitializePlaceBonusMapSelect(3);
    EXPECT_FALSE(row->IsPlaceBonus());
}

TEST_F(GearPanelTest, SalvageNamesWhomOfThePlayersPeopleItFits)
{
    using enum PlayerStyleData::JoinStatus;
    auto& master = MasterdataAccessor::Instance();
    Put<MstWeaponCategoryRecord>(master, {{.Id = 3}, {.Id = 4}});
    Put<MstWeaponRecord>(master, {{.Id = 3001, .CategoryId = 3, .RarityId = 2}});
    Put<MstCharaRecord>(
        master, {{.Id = 1, .DisplayName = "Gorm"}, {.Id = 2, .DisplayName = "Wren"}, {.Id = 3, .DisplayName = "Orla"}});
    // Gorm and Wren use category 3 like the weapon, and Orla uses 4.
    Put<MstPlayerStyleRecord>(master,
        {{.Id = 1, .CharaId = 1, .WeaponCategoryId = 3}, {.Id = 2, .CharaId = 2, .WeaponCategoryId = 3},
            {.Id = 3, .CharaId = 3, .WeaponCategoryId = 4}});
    const auto player = MakeRef<UserData>();
    // Gorm and Orla are permanent and Wren is temporary, so Gorm alone passes both tests, and
    // dropping either one would add a name.
    player->PlayerStyles = Records<PlayerStyleData>({{.StyleId = 1, .CurJoinStatus = Permanent},
        {.StyleId = 2, .CurJoinStatus = Temporary}, {.StyleId = 3, .CurJoinStatus = Permanent}});
    auto* hub = new SceneObject("Hub");
    hub->Add<MasterdataManager>();
    hub->Add<DataManager>()->SetDirectUserData(player, {});
    const auto panel = Make<SimpleWeaponInfo>("gear/SimpleWeaponInfo");
    panel->Initialize({.Weapon = MakeRef<WeaponData>(WeaponData{.UniqueIdx = 1, .WeaponId = 3001})});
    EXPECT_EQ(TextOf(FindObjectInChildren(panel->GetSceneObject(), "Bearers"), "Value"), "Gorm")
        << "a guest brings their own";
}

TEST_F(GearPanelTest, APanelThatUnfoldsCanBeFoldedOnlyAfterwards)
{
    const auto panel = Make<SimpleWeaponInfo>("gear/SimpleWeaponInfo");
    const auto height = [&] { return panel->GetSceneObject()->GetRect()->Size.Y; };
    panel->Initialize({.Mode = SimpleWeaponInfo::Mode::CharacterEdit, .IsFull = false});
    RunFrames(2);
    // Measured after two frames, so that the layout has settled; the later heights are compared
    // with it.
    const float folded = height();
    panel->PlayAnimation("CloseToOpen");
    RunFrames(3);
    EXPECT_GT(height(), folded);
    // The first OpenToClose arrives three frames into the unfolding and is ignored, so a second
    // later the panel is still tall. The same call then folds it, because the panel has become
    // idle.
    for (const bool isUnfolded : {true, false})
    {
        panel->PlayAnimation("OpenToClose");
        RunSeconds(1);
        EXPECT_EQ(height() > folded, isUnfolded);
        EXPECT_TRUE(panel->IsIdle());
    }
}

TEST_F(GearPanelTest, KindsOfWeaponsAreMarkedTogether)
{
    Put<MstWeaponCategoryRecord>(MasterdataAccessor::Instance(),
        {{.Id = 1, .MainAttribution = MstAttributionEnum::Slash},
            {.Id = 2, .MainAttribution = MstAttributionEnum::Slash},
            {.Id = 3, .MainAttribution = MstAttributionEnum::Thrust}});
    const auto group = Make<WeaponAttributionGroupButton>("gear/WeaponAttributionGroup");
    const auto marks = [&group]
    {
        // GetInChildren gives the first AttributionButton, the one that stands for the whole
        // group.
        std::string ids = group->GetSceneObject()->GetInChildren<AttributionButton>()->IsCheckMark() ? "all " : "";
        for (const int64_t id : group->GetCheckedWeaponCategoryId())
            ids += std::to_string(id) + " ";
        return ids;
    };
    // The last value true means that everything is allowed, and then no single mark is set,
    // although both ids were passed.
    group->Initialize({MstAttributionEnum::Slash, std::vector<int64_t>{1, 2}, true});
    EXPECT_EQ(marks(), "") << "no mark stands for everything";
    // Category 3 belongs to Thrust, so the Slash group drops it and keeps 1.
    group->Initialize({MstAttributionEnum::Slash, std::vector<int64_t>{1, 3}, false});
    EXPECT_EQ(marks(), "1 ");

    IEventSystemWeaponTypeButton* const kinds = group.operator->();
    // The second button is category 2. Together with 1 that completes the group, and the common
    // mark comes on by itself.
    kinds->OnTapWeaponTypeButton(group->GetSceneObject()->GetAllInChildren<WeaponTypeButton>()[1]);
    EXPECT_EQ(marks(), "all 1 2 ");
    IEventSystemAttributionButton* const all = group.operator->();
    // A tap on the common button while all are marked clears the whole group.
    all->OnTapAttributionButton(group->GetSceneObject()->GetInChildren<AttributionButton>());
    EXPECT_EQ(marks(), "");
}
