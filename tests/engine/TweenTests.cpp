/*
 * Runs tweens over a fixed number of frames and checks where they stand, when they end and who is
 * told. A tween's handle turns null once it has ended, whether it arrived, was killed or lost its
 * target, so the tests watch the handles along with the values.
 */
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/Tween.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace Engine;

namespace
{

class TweenTest : public testing::Test
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override
    {
        // The time scale is shared by all tests; left at 0 it would stop the tweens of the next
        // one.
        Clock::SetTimeScale(1);
        Scene::Clear();
    }
};

} // namespace

TEST_F(TweenTest, MovesAndTellsItsEnd)
{
    auto* object = new SceneObject("A");
    int ends = 0;
    const Callback<void()> onComplete{Always, [&ends] { ++ends; }};
    const auto x = [object] { return object->GetTransform()->LocalPosition().X; };

    auto tween =
        Tween::Move(object, {30, 0}, 0.1f, {.Way = Ease::Linear, .Delay = 1 / 30.0f, .OnComplete = onComplete});
    // Moved during the delay, so the tween must read its start only when it sets off: 12 is 3 + 27
    // / 3, a third of the way, while a start from 0 would give 10.
    object->GetTransform()->SetLocalPosition({3, 0});
    RunFrames(3);
    EXPECT_NEAR(x(), 12, 0.01) << "from where the object was when it started";
    RunFrames(3);
    EXPECT_EQ(x(), 30);
    EXPECT_EQ(tween, nullptr);
    EXPECT_EQ(ends, 1);

    tween = Tween::Move(object, {0, 0}, 1, {.OnComplete = onComplete});
    // Kill leaves the object where it is and does not call onComplete, whereas Complete below
    // jumps to the end and calls it. That is why the count goes from 1 to just 2.
    tween->Kill();
    EXPECT_EQ(tween, nullptr);
    RunFrames(2);
    EXPECT_EQ(x(), 30);
    tween = Tween::Move(object, {0, 0}, 1, {.OnComplete = onComplete});
    tween->Complete();
    EXPECT_EQ(x(), 0);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(tween, nullptr);
}

TEST_F(TweenTest, EndsWithWhatItMoves)
{
    auto* object = new SceneObject("A");
    struct Owner : Tracked
    {
        float Value = 0;
        void Set(float value) { Value = value; }
    };
    auto owner = std::make_unique<Owner>();
    // Both would take 100 seconds, so within three frames only the loss of their targets can end
    // them.
    const auto move = Tween::Scale(object, One * 2, 100);
    const auto go = Tween::Go(0.0f, 1.0f, 100, {owner.get(), &Owner::Set}, {.Rounds = 0});
    RunFrames(2);
    EXPECT_GT(owner->Value, 0);
    EXPECT_NE(move, nullptr);
    object->Destroy();
    owner.reset();
    RunFrames(1);
    EXPECT_EQ(move, nullptr);
    EXPECT_EQ(go, nullptr);
}

TEST_F(TweenTest, FollowsItsOptions)
{
    std::vector<int64_t> values;
    const Callback<void(int64_t)> add{Always, [&values](int64_t value) { values.push_back(value); }};
    Clock::SetTimeScale(0);
    const auto paused = Tween::Go<int64_t>(0, 1, 0.1f, {Always, [](int64_t) {}});
    Tween::Go<int64_t>(
        0, 20, 2 / 30.0f, add, {.Way = Ease::Linear, .Rounds = 2, .GoesBack = true, .IgnoresTimeScale = true});
    // Each round lasts two frames, so the values are 0, 10, 20, 10, 0. The remaining frames must
    // add none, which the count of five proves.
    RunFrames(8);
    ASSERT_EQ(values.size(), 5u);
    EXPECT_EQ(values[0], 0);
    EXPECT_NEAR(double(values[1]), 10, 1);
    EXPECT_NEAR(double(values[2]), 20, 1);
    EXPECT_NEAR(double(values[3]), 10, 1);
    EXPECT_EQ(values[4], 0);
    EXPECT_NE(paused, nullptr);
    paused->Kill();
}
