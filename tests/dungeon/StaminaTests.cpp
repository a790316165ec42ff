/*
 * Runs the stamina of a dash frame by frame at 30 frames a second, and also takes and gives back
 * parts of it directly. Emptying it starts a rest that ends by itself, and the tests count how
 * many frames both take.
 */
#include "dungeon/figures/DungeonStaminaData.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

constexpr float frame = 1 / 30.0f;

class Stamina : public testing::Test
{
protected:
    void SetUp() override
    {
        MstDungeonPlayerParamRecord legs;
        legs.MaxStamina = 10000;
        legs.StaminaRecoveryRate = 2000;
        legs.StaminaConsumeRate = 2500;
        legs.StaminaCoolSec = 1;
        _stamina.Setup(legs);
        _stamina.Update(false, frame);
        _stamina.Update(false, frame); // full to the hair
    }

    int DashUntilEmpty()
    {
        int frames = 0;
        for (; _stamina.IsStaminaValid(); ++frames)
            _stamina.Update(true, frame);
        return frames;
    }

    DungeonStaminaData _stamina;
};

TEST_F(Stamina, LastsForADashAndComesBackBeforeTheNext)
{
    EXPECT_TRUE(_stamina.IsStaminaMax());
    EXPECT_EQ(DashUntilEmpty(), 134); // the last one takes what is left
    int rest = 0;
    // The dash is still asked for, yet the rest goes on. It takes the one second of
    // StaminaCoolSec, about 30 frames, and ends with a full gauge.
    for (; !_stamina.IsStaminaValid(); ++rest)
        _stamina.Update(true, frame);
    EXPECT_NEAR(float(rest), 31, 1);
    EXPECT_FLOAT_EQ(_stamina.GetCurrentGauge(), 1);
}

TEST_F(Stamina, BonusesAddBars)
{
    // Two bonuses of 10 raise the full gauge from 1 to 1.2, and it stays full.
    _stamina.AddStaminaMax(10);
    _stamina.AddStaminaMax(10);
    EXPECT_TRUE(_stamina.IsStaminaMax());
    EXPECT_FLOAT_EQ(_stamina.GetCurrentGauge(), 1.2f);
    _stamina.SetStaminaDecreaseRate(FixedValueInt64::OfHundredths(50));
    EXPECT_GT(DashUntilEmpty(), 300);
}

TEST_F(Stamina, BlowsTakeBreathAndExactlyNoneLeftIsNoRest)
{
    // Taking exactly all of it leaves no debt, so 30 back is enough to go on. Taking 40 from those
    // 30 overdraws it, and then the same 30 doesn't help.
    _stamina.ConsumeGauge(100);
    EXPECT_FALSE(_stamina.IsStaminaValid());
    _stamina.RecoverGauge(30);
    EXPECT_TRUE(_stamina.IsStaminaValid());
    _stamina.ConsumeGauge(40);
    _stamina.RecoverGauge(30);
    EXPECT_FALSE(_stamina.IsStaminaValid()) << "out of breath";
}

} // namespace
