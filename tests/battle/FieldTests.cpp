/*
 * Checks the geometry that a fight rests on: how far a skill's shape reaches, which side of the
 * field a place belongs to, where the limit of a walk lies, and whether a crew member can get at a
 * foe from the last row. The first three tests put tables of cases through plain calls. The other
 * two need the canvas fixture, because they read positions from scene objects that have been
 * built.
 */
#include "art/battle/BattleFormation.hpp"
#include "battle/figures/HitReaction.hpp"
#include "battle/figures/SkillShape.hpp"
#include "battle/world/BattleField.hpp"
#include "battle/world/HexArea.hpp"
#include "battle/world/MoveRange.hpp"
#include "engine/Template.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"
#include "tests/battle/BattleCanvasTest.hpp"
#include "tests/OpenScene.hpp"

using namespace App;

TEST(SkillShape, LiesAheadOfItsUser)
{
    using enum SkillShape::Kind;
    struct Case
    {
        const char* Name;
        SkillShape Shape;
        float Limit, Centre, Target;
    };
    // The target isn't simply the centre: the long line has its middle at 2.5 but its target at
    // 4.5, half a unit short of its limit of 5, while the circle ahead has 2 for both. The shape
    // for everybody still gives a finite limit, 25.
    for (const Case& test : {
             Case{"a circle around the user", {Circle, 2, 0}, 1, 0, 0.5f},
             {"a circle ahead", {Circle, 2, 4}, 3, 2, 2},
             {"the least fan", {Fan, 0, 0}, 1.16f, 0.5f, 0.66f},
             {"a long line", {Line, 8, 0}, 5, 2.5f, 4.5f},
             {"a cross", {Cross, 2, 2}, 2, 1, 1},
             {"a sweep", {Sweep, 8, 2}, 2, 1, 1.5f},
             {"a square", {Square, 2, 0}, 2, 1, 1.5f},
             {"everybody", {All, 7, 0}, 25, 0, 0},
         })
    {
        EXPECT_FLOAT_EQ(test.Shape.LimitZ(), test.Limit) << test.Name;
        EXPECT_FLOAT_EQ(test.Shape.CentreZ(), test.Centre) << test.Name;
        EXPECT_FLOAT_EQ(test.Shape.TargetZ(), test.Target) << test.Name;
    }
    EXPECT_FLOAT_EQ((SkillShape{Line, 8, 0}.Size().X), 1.5f);
}

TEST(SkillShape, HitsWhoeverItTouches)
{
    using enum SkillShape::Kind;
    struct Case
    {
        const char* Name;
        SkillShape Shape;
        Vector3 Place;
        bool IsHit;
    };
    // Several cases lie close to either side of an edge: with 0.5 as the second argument the
    // circle of 6 still takes a place at 2.4 and no longer one at 2.6.
    for (const Case& test : {
             Case{"at arm's length", {Circle, 6, 0}, {0, 0, 2.4f}, true},
             {"a step too far", {Circle, 6, 0}, {0, 0, 2.6f}, false},
             {"on the line", {Line, 12, 0}, {0.9f, 0, 6}, true},
             {"beside the line", {Line, 12, 0}, {1.5f, 0, 6}, false},
             {"behind the user", {Line, 12, 0}, {0, 0, -1}, false},
             {"within the fan", {Fan, 8, 0}, {2, 0, 3}, true},
             {"beside the fan", {Fan, 8, 0}, {3, 0, 1}, false},
             {"beyond the bars of a cross", {Cross, 6, 0}, {1.8f, 0, 1.8f}, false},
             {"far away", {All, 0, 0}, {0, 0, 99}, true},
         })
        EXPECT_EQ(test.Shape.Contains(test.Place, 0.5f), test.IsHit) << test.Name;
}

TEST(HexArea, HasTwoSides)
{
    using enum BattleConstants::EncountDirection;
    struct Case
    {
        ActorGroup Group;
        BattleConstants::EncountDirection Direction;
        Vector3 Place;
        bool IsInside;
    };
    // Up puts the crew on negative Z and the foes on positive Z, and Down turns that round; Left
    // and Right do the same along X. A distance of 4.9 is inside and 5 is outside, but Max knows
    // no such bound and takes a foe at 40.
    for (const Case& test : {
             Case{ActorGroup::Player, Up, {0, 0, -2}, true},
             {ActorGroup::Player, Up, {0, 0, -5}, false},
             {ActorGroup::Player, Up, {0, 0, 0}, false},
             {ActorGroup::Enemy, Up, {0, 0, 4.9f}, true},
             {ActorGroup::Enemy, Up, {0, 0, 5}, false},
             {ActorGroup::Player, Down, {0, 0, 2}, true},
             {ActorGroup::Player, Left, {2, 0, 0}, true},
             {ActorGroup::Enemy, Left, {2, 0, 0}, false},
             {ActorGroup::Enemy, Right, {2, 0, 0}, true},
             {ActorGroup::Enemy, Max, {0, 0, 40}, true},
         })
        EXPECT_EQ(IsOnSide(test.Group, test.Direction, test.Place), test.IsInside)
            << int(test.Direction) << " " << test.Place.X << " " << test.Place.Z;
    EXPECT_THROW(IsOnSide(ActorGroup::Player, BattleConstants::EncountDirection(9), {}), std::invalid_argument);
}

// A fight may take place far below a dungeon.
TEST_F(BattleCanvasTest, TheLimitOfAWalkLiesOnTheGroundOfItsFight)
{
    OpenScene(
        R"([{"name": "MoveRange", "at": [0, -100, 0], "MoveRange": {"range": "Range", "mark": "Mark"}, "children": [
        {"name": "Range", "Surface": {"Shape": "Ring"}}, {"name": "Mark", "AreaMark": {}}]}])");
    const auto limit = Scene::FindComponent<MoveRange>();
    // The place comes with a height of 0, yet the limit must keep the -100 of its own scene
    // object, or it would hang far above the fight.
    limit->SetMoveRange({3, 0, 2}, MakePlayer(Tarry).get());
    EXPECT_EQ(limit->GetTransform()->Position(), Vector3(3, -100, 2));
}

// From the last row of a crew that stands back to a small foe in the farthest corner, and to a great one that has been
// driven as far as it can be.
TEST_F(BattleCanvasTest, WhoeverHasATurnReachesAFoe)
{
    constexpr float Back = 3 * BattleFormation::IntervalUnit, LeastRadius = 0.5f, GreatRadius = 2.2f;
    // The centre of a foe with radius 2.2 is driven no farther out than this.
    constexpr Vector3 Farthest(0, 0, BattleField::Radius - HitReaction::RadiiFromRim * GreatRadius);
    const auto crew = Make<BattleFormationSet>("battle/Formations");
    const SceneObject* const cells = Instantiate(Template::Find("battle/Cells"), _canvas);
    const float reach = MakePlayer(Tarry)->GetMove() + SkillShape{SkillShape::Kind::Circle, 6, 0}.LimitZ();
    for (const MstBattleFormationRecord& row : MasterdataAccessor::Instance().Get<MstBattleFormationRecord>())
        for (const auto& [name, position] : ValuesOf<MstPartyUnitPositionEnum>())
            for (const auto& cell : cells->GetAllInChildren<HexArea>(true))
            {
                const Vector3 foe = cell->GetTransform()->LocalPosition();
                const auto formation = crew->GetBattleFormation(&row);
                const SceneObject* const place =
                    formation->GetTransform(MstPartyUnitPositionEnum(position), MstBattlePositionEnum::Rear);
                // Adding Back to the foe gives the same distance as moving the crew back by it.
                const Vector3 way = foe + Forward * Back - place->GetTransform()->LocalPosition();
                if (IsOnSide(ActorGroup::Enemy, BattleConstants::EncountDirection::Up, foe))
                    EXPECT_LE(way.Length(), reach + LeastRadius) << row.Path << " " << name;
                // Taking foe out and putting Farthest in gives the way to the great foe, whatever
                // the cell. A foe is reached as soon as its edge is, hence the radius beside the
                // reach.
                EXPECT_LE((way - foe + Farthest).Length(), reach + GreatRadius) << row.Path << " " << name;
            }
}
