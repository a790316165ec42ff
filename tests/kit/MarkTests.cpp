/*
 * Checks the small marks that sit on icons: stars, limit breaks, suitability arrows, number badges
 * and item counts. Rows of marks are turned into a short string with one sign for each visible
 * mark, so that a whole row is compared at once. Most of the cases lie at the edges, where a count
 * is zero, negative or above what the row can hold. Widgets are filled again and again without
 * being rebuilt, so each Initialize must clear what the last one left.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/FrameLoop.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/ItemNumList.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "kit/marks/CommonRemainTime.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "kit/marks/SimpleInfoLimitBreakIconList.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/NoPictures.hpp"
#include "tests/Parse.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

class MarkTest : public CanvasFixture
{
protected:
    // Which parts of each shown child are switched on, by their initials: "O" for On and for Off.
    static std::string Lit(const Handle<Component>& row, const char* on, const char* up = "")
    {
        // A mark gives "*" if its active part is the one named by on, "+" if it is the one named
        // by up, and "-" otherwise. Hidden marks add nothing, and a hidden grid gives an empty
        // string.
        std::string marks;
        const SceneObject* grid = FindObjectInChildren(row->GetSceneObject(), "Grid");
        for (const SceneObject* mark : grid->IsActive() ? grid->Children() : std::vector<SceneObject*>())
            if (mark->IsActive())
            {
                char sign = '-';
                for (const SceneObject* part : mark->Children())
                    if (part->IsActive())
                        sign = part->Name == on ? '*' : part->Name == up ? '+' : sign;
                marks += sign;
            }
        return marks;
    }
};

} // namespace

TEST_F(MarkTest, StarsAreNeverFewerThanItHas)
{
    const auto stars = Make<RarityStarList>("ui/RarityStars");
    // With 4 of 2 the row grows to four stars and doesn't stop at two. With 0 of 5 nothing is
    // shown at all, not five empty stars.
    const std::tuple<int, int, std::string> cases[] = {{3, 5, "***--"}, {4, 2, "****"}, {0, 5, ""}, {1, 1, "*"}};
    for (const auto& [now, most, shown] : cases)
    {
        stars->Initialize(now, most);
        EXPECT_EQ(Lit(stars, "On"), shown) << now << " of " << most;
    }
}

TEST_F(MarkTest, LimitsThatAreBrokenAndWillBe)
{
    const auto row = Make<SimpleInfoLimitBreakIconList>("ui/LimitBreaksShort");
    const auto weapon = MakeRef<WeaponData>(WeaponData{.LimitBreakCnt = 1});
    row->Initialize({.Weapon = weapon});
    // The weapon has one limit break and two more are to come: one "*", two "+", and two of the
    // five places left over. The weapon must be set first, as these two are counted from its own.
    row->SetParam(2);
    EXPECT_EQ(Lit(row, "On", "Up"), "*++--");

    const auto marks = Make<LimitBreakIconList>("ui/LimitBreaks");
    // Steps are held between 0 and the five places: -2 lights none, and 7 further down lights
    // five.
    marks->Initialize({.Step = -2});
    EXPECT_EQ(Lit(marks, "On"), "-----");
    marks->Initialize({.Weapon = MakeRef<WeaponData>(WeaponData{.LimitBreakCnt = 7})});
    EXPECT_EQ(Lit(marks, "On"), "*****");
    marks->Initialize({.Weapon = weapon});
    // It runs from one break to two. Skipping has to leave the row as the finished animation
    // would, without waiting for frames.
    marks->Run(marks->StartBreakAnimation(MakeRef<WeaponData>(WeaponData{.LimitBreakCnt = 2})));
    marks->SkipAnimation();
    EXPECT_EQ(Lit(marks, "On"), "**---");
    // A fresh weapon has no breaks. "Up" is asked for as well, so that a mark left by the
    // animation wouldn't go unseen.
    marks->Initialize({.Weapon = MakeRef<WeaponData>()});
    EXPECT_EQ(Lit(marks, "On", "Up"), "-----") << "the next weapon's own";
}

TEST_F(MarkTest, TellsWhatSuitsAQuest)
{
    using enum StatusType;
    using Kind = MstAttributionEnum;
    const struct
    {
        MstAttributionEnum Own;
        std::vector<MstAttributionEnum> Recommended;
        MstAttributionEnum Weapon;
        // Element also depends on the weapon: for Fire among Fire and Earth, a Water weapon gives
        // None and a Fire weapon Up01. Where Fire is the only one recommended, it rises to Up02.
        // Blow is worked out without the weapon, so it is Up01 in all three. Down01 comes up only
        // for Fire with Earth alone recommended; Slash against Strike stays at None.
        StatusType Element, Blow;
    } cases[] = {
        {Kind::Fire, {Kind::Fire, Kind::Earth}, Kind::Water, None, Up01},
        {Kind::Fire, {Kind::Fire, Kind::Earth}, Kind::Fire, Up01, Up01},
        {Kind::Fire, {Kind::Fire}, Kind::Fire, Up02, Up01},
        {Kind::Fire, {Kind::Earth}, Kind::Water, Down01, None},
        {Kind::Slash, {Kind::Slash, Kind::Slash}, Kind::None, Up02, Up02},
        {Kind::Slash, {Kind::Strike}, Kind::None, None, None},
        {Kind::None, {Kind::Fire}, Kind::Fire, None, None},
        {Kind::Fire, {}, Kind::Fire, None, None},
    };
    for (const auto& [own, recommended, weapon, element, blow] : cases)
    {
        EXPECT_EQ(AttributionIcon::CalcStatusType(own, recommended, weapon), element) << int(own);
        EXPECT_EQ(WeaponTypeIcon::CalcStatusType(own, recommended), blow) << int(own);
    }
}

TEST_F(MarkTest, BadgesStopCounting)
{
    const auto badge = Make<CommonBadge>("ui/Badge");
    // At 0 the badge is hidden, though its label is still written. Above 99 the number stays at 99
    // and a separate part is switched on to say that there are more.
    const std::tuple<int, std::string, bool, bool> cases[] = {
        {0, "0", false, false}, {99, "99", true, false}, {100, "99", true, true}};
    for (const auto& [count, text, isShown, isOver] : cases)
    {
        badge->SetNumBadge(count);
        EXPECT_EQ(badge->GetBadgeActive(), isShown) << count;
        EXPECT_EQ(TextOf(badge, "Label"), text);
        EXPECT_EQ(FindObjectInChildren(badge->GetSceneObject(), "Over")->IsActive(), isOver) << count;
    }
}

TEST_F(MarkTest, ItemsOfOneTypeAreCountedTogether)
{
    StartWithoutPictures();
    auto* object = Instantiate(ParseTemplate(R"({"name": "List", "GridLayout": {"Columns": 4, "CellSize": [90, 88]},
                                       "ItemNumList": {"layoutRect": "List", "layoutGroup": "List", "srcItem": "ui/CommonItemIcon"}})"),
        _canvas);
    const auto list = object->Get<ItemNumList>();
    // Three calls make two icons: 5 and 3 are both BasicItem and add up to 8, though their last
    // arguments differ. That icon comes first even though WeaponMaterial was set before it.
    list->SetNum(2, MstItemTypeEnum::WeaponMaterial, 1);
    list->SetNum(5, MstItemTypeEnum::BasicItem, 1);
    list->SetNum(3, MstItemTypeEnum::BasicItem, 2);
    ASSERT_EQ(object->Children().size(), 2u);
    EXPECT_EQ(TextOf(object->Children()[0], "Number"), "8") << "in the order of types";
    EXPECT_EQ(list->GetColumnNum(), 1);
    list->Clear();
    // The icons are counted after a frame, so Clear isn't required to remove them at once.
    FrameLoop::RunFrame();
    EXPECT_TRUE(object->Children().empty());
}
