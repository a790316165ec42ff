/*
 * Checks the cells that show a piece of gear and the small marks on them: who uses it, which value
 * is printed, and what a tap or a long press does. The fixture puts a few master rows and a fake
 * player in place, then a test makes a component from its template, calls Initialize with a
 * setting and reads the scene objects by name. Buttons are driven directly through their event
 * methods, with frames run in between, because a fresh cell does not answer at once.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "hub/HubHooks.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "kit/cells/ItemListItem.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

// Stands on the parent object that is handed to a weapon cell, and counts the events that reach it
// there.
struct Listener final : Component, IEventSystemWeaponItem
{
    int Taps = 0, Presses = 0;

    void OnTapWeaponItem(WeaponListItem*) override { ++Taps; }
    void OnPressWeaponItem(WeaponListItem*) override { ++Presses; }
};

class GearCellTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Shelf::Start();
        // Points at a member of the fixture, so it has to be set anew for each test, which gets a
        // fixture of its own.
        QueryContext::CurrentPlayer = &_player;
        // The rows depend on one another: weapon 3001 names category 3 and model 30011, which are
        // put right after it.
        Put<MstWeaponRecord>(
            MasterdataAccessor::Instance(), {{.Id = 3001, .CategoryId = 3, .RightModelId = 30011, .RarityId = 2}});
        Put<MstWeaponCategoryRecord>(MasterdataAccessor::Instance(), {{.Id = 3}});
        Put<MstWeaponModelRecord>(MasterdataAccessor::Instance(), {{.Id = 30011}});
        Put<MstAccessoryRecord>(MasterdataAccessor::Instance(), {{.Id = 70001, .RarityId = 2, .Atk = 12, .Def = 7}});
    }

    static Ref<WeaponData> Weapon(int64_t uniqueIdx)
    {
        return MakeRef<WeaponData>(WeaponData{.UniqueIdx = uniqueIdx, .WeaponId = 3001, .UpgradeCnt = 4});
    }
    // The single unit uses one number for weapon, spirit and accessory, so a test can ask about
    // the same index as either kind. The main spirit belongs to the party and not to the unit.
    static Ref<PartyData> Party(int32_t partyNo, int64_t uniqueIdx, int64_t mainSpirit = 0)
    {
        const auto unit = MakeRef<PartyUnitData>(PartyUnitData{.WeaponUniqueIdx = uniqueIdx,
            .SpiritUniqueIdx = uniqueIdx,
            .AccessoryUniqueIdx = uniqueIdx,
            .StyleId = 1101000});
        return MakeRef<PartyData>(PartyData{.PartyNo = partyNo, .Units = {unit}, .MainSpiritUniqueIdx = mainSpirit});
    }
    // The marks in the upper right corner that are switched on.
    static std::string User(const Handle<CommonIconParam>& marks)
    {
        // Names are joined without a gap, so comparing with one name also proves that the other
        // marks are off. Only direct children are searched, and IsActive asks for the mark's own
        // switch.
        std::string names;
        for (const SceneObject* mark : marks->GetSceneObject()->Children())
            for (const char* name : {"Protection", "User", "Equip"})
                if (mark->Name == name && mark->IsActive())
                    names += name;
        return names;
    }

    FakePlayer _player;
};

} // namespace

TEST_F(GearCellTest, TellsWhoUsesIt)
{
    const auto marks = Make<CommonIconParam>("ui/IconParam");
    const auto party = Party(1, 11, 12);
    // Party 1 is the current one and is among the local ones too. Its unit holds 11 and its main
    // spirit is 12; for party 2 these are 21 and 22. So 12 is marked as a spirit but not as a
    // weapon, and 22 gets Equip where 12 gets Protection.
    const List<Ref<PartyData>> partys = std::vector{party, Party(2, 21, 22)};
    const struct
    {
        int64_t UniqueIdx;
        bool IsOther, IsFooter;
        std::string Weapon, Spirit;
    } cases[] = {
        {11, true, false, "User", "User"},
        {12, true, false, "", "Protection"},
        {21, true, false, "Equip", "Equip"},
        {21, false, false, "", ""},
        {22, true, false, "", "Equip"},
        {31, true, false, "", ""},
    };
    for (const auto& [uniqueIdx, isOther, isFooter, weapon, spirit] : cases)
    {
        // The same component is initialized for all rows, so the marks of the row before have to
        // be switched off again: 21 shows Equip first and then nothing once IsDispOtherParty is
        // false.
        marks->Initialize({.DispMode = CommonIconParam::Mode::Weapon,
            .WeaponItemSetting = {.Weapon = Weapon(uniqueIdx), .IsDispOtherParty = isOther},
            .CurrentParty = party,
            .LocalPartys = partys});
        EXPECT_EQ(User(marks), weapon) << uniqueIdx;
        marks->Initialize({.DispMode = CommonIconParam::Mode::Spirit,
            .SpiritItemSetting = {.Spirit = MakeRef<SpiritData>(SpiritData{.UniqueIdx = uniqueIdx, .SpiritId = 1}),
                .DispParam = SpiritListItem::DispParam::None,
                .IsFooter = isFooter,
                .IsDispOtherParty = isOther},
            .CurrentParty = party,
            .LocalPartys = partys});
        EXPECT_EQ(User(marks), spirit) << uniqueIdx;
        EXPECT_EQ(marks->IsDispCharaIcon(), !spirit.empty());
    }
    // The last row, 31, is used by nobody, yet the id of an earlier row is still there. It means
    // something only while IsDispCharaIcon is true.
    EXPECT_EQ(marks->GetEquipStyleId(), 1101000) << "the last one that was found";
}

TEST_F(GearCellTest, ShowsWhatTheListIsSortedBy)
{
    using Key = SortParam::Type;
    using Weapon = WeaponListItem::DispParam;
    using Spirit = SpiritListItem::DispParam;
    using Accessory = AccessoryListItem::DispParam;
    using Stone = MagicStoneListItem::DispParam;
    // A kind that has no such value falls back to another one. For Strength a weapon shows its
    // level, spirit and accessory show attack, and a stone shows its rarity; for Grade the spirit
    // falls back to its level as well.
    const struct
    {
        Key Type;
        Weapon OfWeapon;
        Spirit OfSpirit;
        Accessory OfAccessory;
        Stone OfStone;
    } cases[] = {
        {Key::Lv, Weapon::Level, Spirit::Level, Accessory::Rarity, Stone::Rarity},
        {Key::Hp, Weapon::Hp, Spirit::Hp, Accessory::Rarity, Stone::SelectNum},
        {Key::Rarity, Weapon::Level, Spirit::Rarity, Accessory::Rarity, Stone::Rarity},
        {Key::Attack, Weapon::Attack, Spirit::Attack, Accessory::Attack, Stone::Rarity},
        {Key::LimitBreak, Weapon::LimitBreak, Spirit::LimitBreak, Accessory::Rarity, Stone::SelectNum},
        {Key::Strength, Weapon::Level, Spirit::Attack, Accessory::Attack, Stone::Rarity},
        {Key::Vitality, Weapon::Level, Spirit::Defense, Accessory::Defense, Stone::Rarity},
        {Key::Evasion, Weapon::Level, Spirit::Evasion, Accessory::Rarity, Stone::SelectNum},
        {Key::Grade, Weapon::Level, Spirit::Level, Accessory::Rarity, Stone::SelectNum},
    };
    using Setting = CommonIconParam::Setting;
    for (const auto& expected : cases)
    {
        const SortParam sort = expected.Type;
        EXPECT_EQ(Setting::WeaponSetting::GetDispParam(&sort), expected.OfWeapon) << int(expected.Type);
        EXPECT_EQ(Setting::SpiritSetting::GetDispParam(&sort), expected.OfSpirit) << int(expected.Type);
        EXPECT_EQ(Setting::AccessorySetting::GetDispParam(&sort), expected.OfAccessory) << int(expected.Type);
        EXPECT_EQ(Setting::MagicStoneSetting::GetDispParam(&sort), expected.OfStone) << int(expected.Type);
    }
    // Without a sort order a stone shows its rarity, so null is a valid argument here.
    EXPECT_EQ(Setting::MagicStoneSetting::GetDispParam(nullptr), Stone::Rarity);
}

TEST_F(GearCellTest, CountsStonesThatAreLeft)
{
    const auto marks = Make<CommonIconParam>("ui/IconParam");
    const auto text = [&] { return TextOf(marks, "Value"); };
    marks->Initialize({.DispMode = CommonIconParam::Mode::MagicStone,
        .MagicStoneItemSetting = {
            .MagicStone = MakeRef<MagicStoneData>(MagicStoneData{.MagicStoneId = 1, .Count = 5})}});
    // The third argument is 2, and that number itself is shown, in red.
    marks->SetParamMagicStone(MagicStoneListItem::DispParam::SelectNum, 0, 2, 1);
    EXPECT_EQ(text(), "<color=red>2</color>");
    // With 0 as the third argument the text is what remains of the stones: 5 held less the last
    // argument, 5 - 1 = 4.
    marks->SetParamMagicStone(MagicStoneListItem::DispParam::SelectNum, 0, 0, 1);
    EXPECT_EQ(text(), "4");
}

TEST_F(GearCellTest, AWeaponIsTappedOrHeldOnceItStands)
{
    auto* parent = new SceneObject("Parent", _canvas);
    auto* listener = parent->Add<Listener>();
    const auto cell = Make<WeaponListItem>("ui/WeaponListItem");
    const auto button = cell->GetAppButton();
    cell->Initialize(parent, {.Weapon = Weapon(1)});
    // A click right after Initialize is dropped; the same click counts after three frames.
    button->OnClick();
    EXPECT_EQ(listener->Taps, 0) << "too early";
    RunFrames(3);
    button->OnClick();
    EXPECT_EQ(listener->Taps, 1);

    // The click that follows a long press is swallowed, so Taps stays at 1 while Presses goes up.
    button->OnLongPress();
    button->OnClick();
    EXPECT_EQ(listener->Presses, 1);
    EXPECT_EQ(listener->Taps, 1) << "the lift that ends it";
    // Lifting the pointer after a long press disables the button until the next frame has run.
    button->OnPointerUpEvent();
    EXPECT_FALSE(button->IsEnabled());
    FrameLoop::RunFrame();
    EXPECT_TRUE(button->IsEnabled());

    // No pointer-up arrives this time. Hiding the cell has to forget the press, or the next click
    // would be swallowed like the one above.
    button->OnLongPress();
    cell->GetSceneObject()->SetActive(false);
    cell->GetSceneObject()->SetActive(true);
    button->OnClick();
    EXPECT_EQ(listener->Taps, 2) << "hidden while it was held";
}

TEST_F(GearCellTest, AListsCellShowsOneKindAtATime)
{
    const auto cell = Make<ItemListItem>("ui/ItemListItem");
    std::vector<int> tapped;
    auto* parent = new SceneObject("Parent", _canvas);
    auto* listener = parent->Add<Listener>();
    cell->SetWeapon(parent, {.Weapon = Weapon(1)});
    EXPECT_TRUE(cell->GetWeaponItem());
    EXPECT_EQ(cell->GetWeaponItem()->GetWeaponData()->UniqueIdx, 1);
    RunFrames(3);
    const auto weaponButton = cell->GetWeaponItem()->GetAppButton();
    weaponButton->OnClick();
    EXPECT_EQ(listener->Taps, 1) << "nobody else wants to know";
    // Once OnTapItem is set it takes the tap in place of the listener, whose count stays at 1. The
    // item type is read during the tap, which is why the list at the end tells the two kinds
    // apart.
    cell->OnTapItem = {this, [&](ItemListItem* item) { tapped.push_back(int(item->GetItemType())); }};
    weaponButton->OnClick();
    EXPECT_EQ(listener->Taps, 1);

    // Setting another kind removes the weapon's cell.
    cell->SetAccessory({.Accessory = MakeRef<AccessoryData>(AccessoryData{.UniqueIdx = 2, .AccessoryId = 70001})});
    EXPECT_FALSE(cell->GetWeaponItem());
    // A setting without a stone is ignored, so the accessory set before stays.
    cell->SetMagicStone({});
    EXPECT_TRUE(cell->GetAccessoryItem()) << "nothing to show changes nothing";
    Shelf::Open();
    // The accessory's cell is new and needs frames of its own before its button is clicked.
    RunFrames(4);
    cell->GetAccessoryItem()->GetAppButton()->OnClick();
    EXPECT_EQ(tapped, (std::vector{int(ItemListItem::ItemType::Weapon), int(ItemListItem::ItemType::Accessory)}));
}

TEST_F(GearCellTest, OnTheWallOnlyItsOwnPartiesCount)
{
    const auto marks = Make<CommonIconParam>("ui/IconParam");
    // The hook makes the marks believe that a wall defence is going on. It outlives the test
    // unless it is cleared, hence the reset at the end.
    HubHooks::GetWallDefenseRecord = {Always, [] { return Ref<const MstWdRecord>(MakeRef<MstWdRecord>()); }};
    const auto show = [&](int64_t uniqueIdx)
    {
        marks->Initialize({.DispMode = CommonIconParam::Mode::Weapon,
            .WeaponItemSetting = {.Weapon = Weapon(uniqueIdx), .IsDispOtherParty = true},
            .CurrentParty = Party(1, 11),
            .LocalPartys = std::vector{Party(2, 21)}});
        return User(marks);
    };
    // Elsewhere a unit of another local party gives Equip. Here party 2 is the only local one and
    // gives User, while the current party, which is not among them, gives nothing.
    EXPECT_EQ(show(21), "User");
    EXPECT_EQ(show(11), "");
    HubHooks::GetWallDefenseRecord = {};
}

TEST_F(GearCellTest, TwoMarksTakeTurns)
{
    // The bonus row and the rescue record below share id 7, which gives spirit 40001 its bonus
    // mark in this quest.
    Put<MstRescueSpiritBonusRecord>(MasterdataAccessor::Instance(), {{.Id = 7, .SpiritId = 40001}});
    const auto quest = MakeRef<PartyEditQuestInfo>();
    quest->EventType = MstEventTypeEnum::Rescue;
    quest->RescueRecord = MakeRef<MstRescueRecord>(MstRescueRecord{.Id = 7});
    const auto marks = Make<CommonIconParam>("ui/IconParam");
    const auto show = [&](bool isLocked)
    {
        const SpiritData spirit{.UniqueIdx = 1, .SpiritId = 40001, .IsLock = isLocked};
        marks->Initialize({.DispMode = CommonIconParam::Mode::Spirit,
            .SpiritItemSetting = {.Spirit = MakeRef<SpiritData>(spirit), .DispParam = SpiritListItem::DispParam::None},
            .QuestInfo = quest,
            .IsEnableAnimation = true});
    };
    const auto opacity = [&](const char* name)
    { return FindObjectInChildren(marks->GetSceneObject(), name)->Get<CanvasGroup>()->Opacity; };

    show(true);
    EXPECT_TRUE(marks->IsAnimation());
    // Starts at full opacity and keeps the lowest value seen, so 0 at the end proves that the
    // bonus mark faded out completely within 60 frames.
    float least = 1;
    for (int frame = 0; frame < 60; ++frame)
    {
        FrameLoop::RunFrame();
        // The two marks cross-fade: what one loses the other gains, in every frame.
        EXPECT_FLOAT_EQ(opacity("Bonus") + opacity("Lock"), 1);
        least = std::min(least, opacity("Bonus"));
    }
    EXPECT_EQ(least, 0);
    // With the lock gone only the bonus mark is left. It has to return to full opacity, wherever
    // in the fade the animation was stopped.
    show(false);
    EXPECT_FALSE(marks->IsAnimation());
    EXPECT_EQ(opacity("Bonus"), 1);
}
