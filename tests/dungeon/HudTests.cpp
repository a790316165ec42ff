/*
 * Builds the widgets of the dungeon's screen from their templates, feeds them states by hand and
 * checks what they show. HudTest supplies the canvas and a hub with master and user data, and
 * GaugeListTest adds a gauge list that it fills with a made-up crew. Most checks read the result
 * from the scene objects themselves, such as which are active, what their labels say or how wide
 * they are. Where something slides in or is laid out later, frames have to run between the call
 * and the check.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/hud/DungeonContinueInfo.hpp"
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"
#include "dungeon/hud/DungeonHpGaugeList.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/hud/RescueDungeonItem.hpp"
#include "engine/FrameLoop.hpp"
#include "hub/DataManager.hpp"
#include "kit/rewards/DungeonTreasureNumDialogContent.hpp"
#include "records/master/ability.hpp"
#include "records/master/common.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/NoPictures.hpp"
#include "tests/Parse.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

using Position = MstPartyUnitPositionEnum;

class HudTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        StartWithoutPictures();
        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        // Empty user data is set directly, so nothing has to be loaded before a widget asks for
        // it.
        hub->Add<DataManager>()->SetDirectUserData(MakeRef<UserData>(), {});
    }
};

// ---- messages

TEST_F(HudTest, EveryMessageIsSeenWhereTheRunSaysForHowLong)
{
    for (const std::string kind : {"Line", "Item", "Warning", "Rare", "Great", "Help"})
    {
        const auto message = Make<DungeonAutoMessageItem>("dungeon/AutoMessage" + kind);
        // With a display time of 2 the message has to be fully opaque after 30 frames, neither
        // still fading in nor already fading out.
        message->SetDispTime(2);
        message->ShowMessage(DungeonAutoMessageItem::Type::Normal, "Unseen", 0, "", 0, false);
        RunFrames(30);
        EXPECT_EQ(message->GetSceneObject()->Get<CanvasGroup>()->Opacity, 1) << kind;
    }
}

// ---- gauges

TEST_F(HudTest, GaugesTurnRedAndShorter)
{
    const auto row = Make<DungeonHpGaugeListItem>("dungeon/HpGaugeListItem");
    const auto gauge = row->GetSceneObject()->GetInChildren<DungeonHpGauge>(true);
    const auto bar = gauge->GetSceneObject()->GetInChildren<QelUIGauge>(true);
    const auto colours = bar->GetSceneObject()->Get<ColorContainer>();
    const auto danger = gauge->GetSceneObject()->GetInChildren<ClipPlayer>(true);
    struct Case
    {
        float Rate;
        const char* Colour;
        bool IsThrobbing;
    };
    // The limits belong to the upper colour: 0.5 is still HP99 and 0.49 is HP50, 0.25 is still
    // HP50 and 0.24 is HP25. HP100 is for a full gauge alone, and a rate below zero looks like
    // zero. The throbbing starts below 0.5 and stops at 0, where there is nothing left to warn
    // about.
    for (const Case& c : {Case{1, "HP100", false}, {0.99f, "HP99", false}, {0.5f, "HP99", false}, {0.49f, "HP50", true},
             {0.25f, "HP50", true}, {0.24f, "HP25", true}, {0.01f, "HP25", true}, {0, "HP0", false},
             {-0.1f, "HP0", false}})
    {
        gauge->SetValue(100, c.Rate);
        EXPECT_EQ(bar->FillImage->Tint, colours->GetColor(c.Colour)) << c.Rate;
        EXPECT_EQ(danger->GetSceneObject()->IsActive(), c.IsThrobbing) << c.Rate;
    }
    // Taken before the width is changed, as the last check needs it: a third argument of 2 makes
    // the bar 26 wide, and -1 has to bring back the width that it had without one.
    const float width = bar->GetRect()->GetRect().Width;
    gauge->SetValue(100, 0.5f, 2);
    EXPECT_FLOAT_EQ(bar->GetRect()->GetRect().Width, 26);
    gauge->SetValue(100, 0.5f, -1);
    EXPECT_FLOAT_EQ(bar->GetRect()->GetRect().Width, width);
}

// ---- what a foe is and does

TEST_F(HudTest, ARareFoesMarkComesWithThePlayerAndStaysOnceItWasAlarmed)
{
    using Status = DungeonEnemyDefine::ActionStatus;
    const auto marks = Make<DungeonEnemyStatusIconList>("dungeon/EnemyStatusIconList");
    const auto rare = FindObjectInChildren(marks->GetSceneObject(), "Rare");
    // The steps build on one another and can't be reordered. The second and the last have the same
    // input, far away and without a status, but the mark shows only in the last, because the foe
    // was alarmed in between.
    const struct
    {
        const char* What;
        bool IsNear;
        Status Does;
        bool IsMarked;
    } steps[] = {{"it comes near", true, Status::None, true}, {"it is far away", false, Status::None, false},
        {"it is near again", true, Status::None, true}, {"it has seen somebody", true, Status::FoundPlayer, false},
        {"it has calmed down", true, Status::None, true}, {"it is known now", false, Status::None, true}};
    for (const auto& [what, isNear, does, isMarked] : steps)
    {
        // Telling the same state twice must not change the result, so a mark that reacts to
        // changes has to keep what it remembers.
        for (int frame = 0; frame < 2; ++frame) // as it tells each frame
        {
            marks->SetRare(isNear);
            marks->SetActionStatus(does);
        }
        EXPECT_EQ(rare->IsActive(), isMarked) << what;
    }
}

// ---- gauges of a crew

class GaugeListTest : public HudTest
{
protected:
    void SetUp() override
    {
        HudTest::SetUp();
        _list = Make<DungeonHpGaugeList>("dungeon/HpGaugeList");
    }

    // Who stands where, and how many hit points they have; the style tells them apart.
    void Show(const std::vector<std::tuple<Position, int64_t, int64_t>>& members)
    {
        DungeonHpGaugeList::Units units;
        // The style id also serves as the character id. The other records are empty but present,
        // so the list finds no null among them.
        for (const auto& [position, style, hp] : members)
            units[position] = MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = position,
                .Chara = MakeRef<CharaData>(CharaData{.CharaId = style}),
                .Status = MakeRef<CharaStatusData>(),
                .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = style}),
                .Weapon = MakeRef<WeaponData>(),
                .Accessory = MakeRef<AccessoryData>(),
                .BlessingSpirit = MakeRef<SpiritData>(),
                .AbilityPanels = List<Ref<AbilityPanelData>>::Empty()});
        // The units go first, since the hit points that follow are matched to them by position and
        // style. Full is 100 here, so 70 hit points give a rate of 0.7 and count as recoverable.
        _list->SetSortedUnits(units);
        for (const auto& [position, style, hp] : members)
            _list->SetCharaParam(
                {.PosEnum = position, .StyleId = style, .Hp = hp, .HpRate = float(hp) / 100, .Recoverable = hp < 100});
        RunFrames(5);
    }

    // Finds one row, climbs to its parent and reads all rows there in the order of the children,
    // leaving out the hidden ones. An expected text such as "1 3 " therefore checks both who is
    // shown and in what order.
    std::string Shown() const // from above
    {
        std::string styles;
        for (SceneObject* row : _list->GetSceneObject()
                 ->GetInChildren<DungeonHpGaugeListItem>(true)
                 ->GetSceneObject()
                 ->Parent()
                 ->Children())
            if (row->IsActive())
                styles += std::to_string(row->Get<DungeonHpGaugeListItem>()->StyleId()) + " ";
        return styles;
    }

    Handle<DungeonHpGaugeList> _list;
};

TEST_F(GaugeListTest, ShowsWhoStandsInFront)
{
    using enum Position;
    const auto line = FindObjectInChildren(_list->GetSceneObject(), "Behind");
    // The guest in Extra doesn't count as standing behind, so the line stays hidden until a Sub
    // position is filled.
    Show({{Main1, 1, 100}, {Main2, 2, 0}, {Extra, 9, 70}});
    EXPECT_FALSE(line->IsActive()) << "nobody stands behind them";
    // Style 2 has no hit points and gets no row, and Sub1 only makes the line appear.
    Show({{Main1, 1, 100}, {Main2, 2, 0}, {Main3, 3, 50}, {Main4, 4, 100}, {Extra, 9, 70}, {Sub1, 5, 100}});
    EXPECT_EQ(Shown(), "1 3 4 9 ") << "the guest comes last, and nobody from behind";
    EXPECT_TRUE(line->IsActive());
    // Styles 1 and 4 swap places, 5 comes to the front and the fallen 2 goes behind. The rows have
    // to follow the new positions and not the order in which they were first filled.
    Show({{Main1, 4, 100}, {Main2, 5, 100}, {Main3, 3, 50}, {Main4, 1, 100}, {Extra, 9, 70}, {Sub1, 2, 0}});
    EXPECT_EQ(Shown(), "4 5 3 1 9 ") << "they have changed places";
    Show({{Main1, 4, 100}, {Main2, 6, 100}, {Main3, 3, 50}});
    EXPECT_EQ(Shown(), "4 6 3 ") << "a new one takes a free row";
    // All three in front are down, so Sub1 gets a row although it stands behind. Sub2 is well too
    // but stays hidden, as one is enough.
    Show({{Main1, 4, 0}, {Main2, 6, 0}, {Main3, 3, 0}, {Sub1, 7, 100}, {Sub2, 8, 100}});
    EXPECT_EQ(Shown(), "7 ") << "one from behind, when nobody else can";
}

TEST_F(GaugeListTest, AsksWhoNeedsASip)
{
    Show({{Position::Main1, 1, 100}, {Position::Main2, 2, 50}});
    // Looks only at direct children, and a missing name gives false just like a hidden panel. The
    // check that both are open therefore also proves that the names are right.
    const auto panel = [this](const char* name)
    {
        for (SceneObject* child : _list->GetSceneObject()->Children())
            if (child->Name == name)
                return child->IsActive();
        return false;
    };
    const auto rows = _list->GetSceneObject()->GetAllInChildren<DungeonHpGaugeListItem>();
    const auto mark = [](const Handle<DungeonHpGaugeListItem>& row)
    {
        for (const SceneObject* child : row->GetSceneObject()->Children())
            if (child->Name == "SelectEnable")
                return child->IsActive();
        return false;
    };
    ASSERT_EQ(rows.size(), 2u);
    RunFrames(30);
    _list->Show(true);
    RunFrames(2); // it still slides in
    _list->SetItemNum(2);
    // The button for the flasks is the last one in the list, so a button added after it would be
    // clicked here instead.
    const auto flasks = _list->GetSceneObject()->GetAllInChildren<AppButton>().back();
    flasks->OnClick();
    EXPECT_TRUE(panel("HerbInfo") && panel("TouchBlock"));
    // Marks go to those who can be recovered: the first has 100 of 100 and gets none, the second
    // has 50.
    EXPECT_FALSE(mark(rows[0])) << "is well";
    EXPECT_TRUE(mark(rows[1]));
    // Hiding the list while somebody is being chosen has to end the choice too, or the touch block
    // would stay over the screen.
    _list->Show(false);
    EXPECT_FALSE(panel("HerbInfo") || panel("TouchBlock") || mark(rows[1]));
}

// ---- menus

TEST_F(HudTest, AMenuAnswersOnceItIsThere)
{
    const auto menu = Make<DungeonSubMenuList>("dungeon/SubMenu");
    std::vector<SubMenuIcon> taps;
    menu->OnClick = {menu, [&taps](SubMenuIcon icon) { taps.push_back(icon); }};
    menu->SetDisplay(false);
    menu->Show(true);
    FrameLoop::RunFrame();
    // One frame after Show the menu already reports that it is in or showing, yet a tap must not
    // come through. That state alone doesn't tell whether it answers.
    menu->GetIcon(SubMenuIcon::HomeReturn)->OnClick();
    EXPECT_TRUE(taps.empty() && menu->IsInOrShow()) << "it still slides in";
    RunFrames(15);
    menu->GetIcon(SubMenuIcon::HomeReturn)->OnClick();
    // Exactly one entry, so the early tap was dropped and not kept for later.
    EXPECT_EQ(taps, std::vector{SubMenuIcon::HomeReturn});
    EXPECT_EQ(menu->GetIcon(SubMenuIcon(7)), nullptr);
}

// ---- what was found

TEST_F(HudTest, FindsOfAKindCountTogether)
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    using enum MstItemTypeEnum;
    const TreasureNumList::Infos found{{100, 1000, 1, Weapon}, {1, 5, 2, WeaponMaterial}, {100, 2000, 1, Weapon},
        {1, 6, 1, WeaponMaterial}, {1, 5, 3, WeaponMaterial}};
    std::string told;
    // Material 5 was found as 2 and 3, which makes 5. The two weapons share their first number,
    // 100, and become 2 under the id that came first, 1000. Materials 5 and 6 stay apart although
    // their first number is the same.
    for (const auto& info : TreasureNumList::Group(found, master))
        told += std::to_string(info.ItemId) + "x" + std::to_string(info.Num) + " ";
    EXPECT_EQ(told, "5x5 6x1 1000x2 ") << "Salvage comes last";
}

TEST_F(HudTest, TellsWhatGettingUpHasCost)
{
    const auto info = Make<DungeonContinueInfo>("dungeon/ContinueInfo");
    SceneObject* root = info->GetSceneObject()->Children().front();
    DungeonExploringData run;
    run.BattleInfo = MakeRef<DungeonExploringBattleInfo>();
    run.BattleInfo->Battles.push_back(MakeRef<DungeonExploringBattleData>());
    // A battle is on record, but nobody has got up in it yet, so there is nothing to tell.
    info->Setup(&run);
    EXPECT_FALSE(root->IsActive());
    run.BattleInfo->Battles.front()->ContinueNum = 1;
    info->Setup(&run);
    EXPECT_TRUE(root->IsActive());
    // Without a run it has to hide again, even though it was just shown.
    info->Setup(nullptr);
    EXPECT_FALSE(root->IsActive());
}

TEST_F(HudTest, WhatHelpsAgainstGreatFoesIsCountedAndListed)
{
    using enum MstDungeonItemEnum;
    // Only the first item names an ability, so the other two have no text to explain them.
    Put<MstDungeonItemParamRecord>(MasterdataAccessor::Instance(),
        {{.Id = 1, .ItemId = DebuffSleep, .DisplayName = "Lullaby", .AbilityId = 1},
            {.Id = 2, .ItemId = AddBp, .DisplayName = "Chestnut"},
            {.Id = 3, .ItemId = DebuffSlow, .DisplayName = "Tar"}});
    Put<MstAbilityRecord>(MasterdataAccessor::Instance(), {{.Id = 1, .DisplayName = "Sleepy foes"}});
    const auto button = Make<RescueDungeonItem>("dungeon/event/RescueDungeonItem");
    const auto list = button->GetSceneObject()->GetInChildren<RescueDungeonItemList>(true);
    // Ends each label with a bar, so an empty label still leaves a trace: "Chestnut||" means a
    // name followed by an empty explanation.
    const auto read = [](const SceneObject* object)
    {
        std::string all;
        for (const auto& label : object->GetAllInChildren<Label>())
            all += label->Text + "|";
        return all;
    };
    EXPECT_EQ(read(button->GetSceneObject()), "×0|");
    EXPECT_FALSE(button->GetSceneObject()->Get<AppButton>()->IsInteractable());

    int closed = 0;
    button->Setup({.OnClose = {this, [&](bool) { ++closed; }}});
    // The button shows the sum, 3 + 0 + 1 = 4, while the item with 0 gets no row in the list.
    button->UpdateInfos({{DebuffSleep, 3}, {DebuffSlow, 0}, {AddBp, 1}}); // as they were found
    EXPECT_EQ(read(button->GetSceneObject()), "×4|");
    EXPECT_TRUE(button->GetSceneObject()->Get<AppButton>()->IsInteractable());
    // The second call must not fill the list twice or upset the one that is open.
    button->ShowDetail();
    button->ShowDetail();
    RunFrames(2);
    std::string rows;
    // The grid may hold rows that are switched off, so only active ones are read.
    for (const auto& row : list->GetSceneObject()->GetInChildren<QelUIEndlessGrid>()->GetItemList())
        if (row->IsActive())
            rows += read(row);
    EXPECT_EQ(rows, "Lullaby|Sleepy foes|×3|Chestnut||×1|");
    // Closing twice may tell OnClose only once.
    button->ForceClose();
    button->ForceClose();
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(list->GetSceneObject()->IsActive());
}

} // namespace
