/*
 * Checks how turn points decide who acts next. Three fighters are entered in the order crab, gull,
 * tarry, and that order settles ties. Give sets the points and sorts at once, and Order spells the
 * result with one letter for each fighter. A test that changes points directly on a fighter sorts
 * again before it reads the order.
 */
#include "battle/rules/order/TurnOrder.hpp"
#include "tests/battle/BattleTest.hpp"

using namespace App;

namespace
{

class TurnOrderTest : public BattleTest
{
protected:
    void SetUp() override
    {
        for (const auto& enemy : {_crab, _gull})
            _world.Add(enemy);
        _world.Add(_tarry);
        _world.Order.Set({_crab.get(), _gull.get(), _tarry.get()});
    }
    std::string Order() const
    {
        std::string names;
        for (const auto& fighter : _world.Order.Fighters())
            names += fighter == _crab ? "c" : fighter == _gull ? "g" : "t";
        return names;
    }
    // Adding goes on top of what is there, so each fighter is reset first. Negative points are
    // allowed and stand for a debt.
    void Give(int32_t crab, int32_t gull, int32_t tarry)
    {
        for (const auto& [status, points] :
            std::initializer_list<std::pair<EntityStatus*, int32_t>>{{_crab, crab}, {_gull, gull}, {_tarry, tarry}})
        {
            status->ResetTurnPoint();
            status->AddTurnPoint(points);
        }
        _world.Order.Sort();
    }

    BattleWorld _world;
    const Ref<EnemyEntityStatus> _crab = MakeEnemy(Crab), _gull = MakeEnemy(Gull);
    const Ref<PlayerEntityStatus> _tarry = MakePlayer(Tarry);
};

} // namespace

TEST_F(TurnOrderTest, WhoeverNeedsTheLeastComesFirst)
{
    struct Case
    {
        int32_t Crab, Gull, Tarry;
        const char* Order;
    };
    // The most points come first, and they aren't cut off at what a turn needs: 12'000 goes before
    // 10'500.
    for (const auto& [crab, gull, tarry, order] : std::initializer_list<Case>{
             {1'000, 5'000, 9'000, "tgc"}, {12'000, 10'500, 0, "cgt"}, // more than enough counts, too
             {0, 0, 10'000, "tcg"}, // the older one first among equals
         })
    {
        Give(crab, gull, tarry);
        EXPECT_EQ(Order(), order) << crab << " " << gull << " " << tarry;
    }
}

TEST_F(TurnOrderTest, SomebodyIsAlwaysNext)
{
    // With no points anywhere, the call itself has to move everybody on until somebody has enough
    // for a turn.
    Give(0, 0, 0);
    EXPECT_NE(_world.Order.ExecTurnPoint(), nullptr);
    EXPECT_GE(_world.Order.Active()->CurrentTurnPoint(), EntityStatus::RequiredTurnPoint);
    EXPECT_EQ(_world.Order.ExecTurnPoint(), _world.Order.Active()) << "until its turn ends";
    // The running turn is ended as well, so that the next call really has to look for somebody and
    // finds an empty order.
    _world.Order.Set({});
    _world.Order.EndTurn();
    EXPECT_EQ(_world.Order.ExecTurnPoint(), nullptr) << "without anybody it doesn't wait";
}

TEST_F(TurnOrderTest, WhoeverIsHeldUpComesLater)
{
    struct Case
    {
        const char* Name;
        int32_t Before, Lost, After;
    };
    // A loss stops at nought: 1'000 less 2'500 gives 0, not -1'500. A debt is neither deepened nor
    // lifted, so -500 stays. Above the limit the whole loss counts, and 14'000 is still due with
    // 11'500.
    for (const Case& test : {
             Case{"on the way", 9'500, 2'500, 7'000},
             {"hardly anything gained", 1'000, 2'500, 0},
             {"owing already", -500, 2'500, -500},
             {"about to act", 10'500, 2'500, 8'000},
             {"long due", 14'000, 2'500, 11'500},
         })
    {
        Give(test.Before, 9'000, 0);
        _crab->DecTurnPoint(test.Lost);
        EXPECT_EQ(_crab->CurrentTurnPoint(), test.After) << test.Name;
        // The count and the flag must agree after a loss too, above all where 10'500 drops to
        // 8'000 and the turn is no longer due.
        EXPECT_EQ(_crab->TurnPointMaxCount() > 0, _crab->IsMaxTurnPoint()) << test.Name;
    }
    Give(10'500, 9'000, 0);
    EXPECT_EQ(Order(), "cgt");
    _crab->DecTurnPoint(2'500);
    _world.Order.Sort();
    EXPECT_EQ(Order(), "gct");
}

TEST_F(TurnOrderTest, ABreakGivesEverybodyATurn)
{
    // Both enemies lose the same 2'001 here, which puts the foremost at 9'999, one short of a
    // turn, and keeps the distance between them. The player is lifted to 10'000 and so comes
    // first. The order is right without a further sort.
    Give(9'500, 12'000, 3'000);
    _world.Order.SetBreak();
    EXPECT_EQ(_crab->CurrentTurnPoint(), 7'499);
    EXPECT_EQ(_gull->CurrentTurnPoint(), 9'999);
    EXPECT_EQ(_tarry->CurrentTurnPoint(), 10'000);
    EXPECT_EQ(Order(), "tgc");
}
