/*
 * Plays, fades, queues and holds clips on a small figure and checks the weights, times and layers
 * that come of it. Each clip keeps the figure at one X, 1 for Idle, 3 for Run and 5 for Attack, so
 * that the place alone tells which clips are seen and in what mixture. A frame is a thirtieth of a
 * second.
 */
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "ui/QelAnimation.hpp"

using namespace App;

namespace
{

class QelAnimationTest : public testing::Test
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override
    {
        // The clock is shared, so a scale of 0 would stay for the tests that follow.
        Clock::SetTimeScale(1);
        Scene::Clear();
    }
    void Make(const std::string& fields)
    {
        const std::string tree = R"({"name": "Figure", "QelAnimation": )" + fields + R"(, "ClipPlayer": {"clips": {
            "Idle": {"loop": true, "length": 0.2, ".": {"at": [[0, [1, 0, 0]]]}},
            "Run": {"loop": true, "length": 0.5, ".": {"at": [[0, [3, 0, 0]]]}},
            "Attack": {"length": 0.3, ".": {"at": [[0, [5, 0, 0]]]}}}}})";
        _root = Instantiate(ParseTemplate(tree));
        _animation = _root->Get<QelAnimation>();
    }
    float Place() const { return _root->GetTransform()->LocalPosition().X; }

    SceneObject* _root = nullptr;
    Handle<QelAnimation> _animation;
};

} // namespace

TEST_F(QelAnimationTest, FadesFromOneToTheOther)
{
    for (const bool isUnscaled : {false, true})
    {
        Make(isUnscaled ? R"({"playAutomatically": true, "updateMode": "UnscaledTime"})"
                        : R"({"playAutomatically": true})");
        // With the scale at 0 the second round has to give the same results, as its animation goes
        // by unscaled time.
        Clock::SetTimeScale(isUnscaled ? 0 : 1);
        RunFrames(2);
        EXPECT_EQ(Place(), 1) << "the first clip plays by itself";
        // The state returned here can be used to follow the clip, while GetState finds it only
        // once a frame has shown it.
        const QelAnimationState idle = _animation->GetState("Idle"), run = _animation->CrossFade("Run", 0.3f);
        EXPECT_FALSE(_animation->GetState("Run").IsValid()) << "nothing is seen of it yet";
        EXPECT_EQ(_animation->GetLayer("Run"), 0);
        // Six frames are 0.2 of the 0.3 seconds, so Run weighs 2/3 and the place is 1 · 1/3 + 3 ·
        // 2/3 = 2.333. Five more frames take it past the end, where Idle is dropped and its state
        // becomes invalid.
        RunFrames(6);
        EXPECT_NEAR(_animation->GetWeight("Run"), 0.667, 0.01);
        EXPECT_NEAR(_animation->GetWeight("Idle"), 0.333, 0.01);
        EXPECT_NEAR(Place(), 2.333, 0.01);
        EXPECT_TRUE(idle.IsValid() && run.IsPlaying());
        RunFrames(5);
        EXPECT_EQ(Place(), 3);
        EXPECT_FALSE(idle.IsValid());
        _animation->CrossFade("Attack", 0);
        RunFrames(1);
        EXPECT_EQ(Place(), 5) << "at once";
        Scene::Clear();
    }
}

TEST_F(QelAnimationTest, QueuesAndHolds)
{
    Make("{}");
    EXPECT_FALSE(_animation->Play("None").IsValid());
    _animation->Play("Idle");
    const QelAnimationState attack = _animation->PlayQueued("Attack");
    EXPECT_TRUE(attack.IsValid());
    EXPECT_EQ(attack.PlayState(), QelAnimationState::Play::Paused);
    // A round of Idle lasts 0.2 seconds, which is six frames. The queued clip begins in the
    // seventh, at time 0, and is held there.
    RunFrames(6);
    EXPECT_FALSE(attack.IsPlaying());
    RunFrames(1);
    EXPECT_TRUE(attack.IsPlaying()) << "a loop ends its round";
    _animation->Pause();
    EXPECT_FALSE(_animation->IsPlaying());
    RunFrames(20);
    EXPECT_EQ(attack.Time(), 0);
    _animation->Resume();
    RunFrames(3);
    EXPECT_NEAR(attack.Time(), 0.1, 0.001);
    QelAnimationState again = _animation->Play("Attack");
    EXPECT_FALSE(attack.IsValid()) << "it began anew";
    again.Pause();
    // Longer than the whole clip, which would have ended by now if it weren't held.
    RunFrames(20);
    EXPECT_TRUE(again.IsValid() && !again.IsPlaying());
    again.Resume();
    again.SetSpeed(2);
    // The first of these frames shows the clip at time 0, and the other three move it on: 3 · 2 /
    // 30 = 0.2.
    RunFrames(4);
    EXPECT_NEAR(again.Time(), 0.2, 0.001);
    again.Pause();
    EXPECT_TRUE(_animation->PlayQueued("Attack").IsPlaying()) << "nobody waits for one that is held, not even itself";

    _animation->Play("Run", 1, 0);
    RunFrames(1);
    // GetState and GetLayer don't answer alike: after a frame there is still no valid state, but
    // the layer is known. Once stopped, the layer is -1.
    EXPECT_FALSE(_animation->GetState("Run").IsValid());
    EXPECT_EQ(_animation->GetLayer("Run"), 1);
    _animation->Stop();
    EXPECT_FALSE(_animation->IsPlaying());
    EXPECT_EQ(_animation->GetLayer("Run"), -1);
    EXPECT_EQ(Place(), 0) << "the authored pose";
    _animation->Play("Run");
    RunFrames(2);
    _root->SetActive(false);
    // Hiding the object puts it back into its authored pose, as Stop does.
    EXPECT_EQ(Place(), 0);
}
