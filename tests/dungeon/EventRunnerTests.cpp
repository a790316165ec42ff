/*
 * Runs small chains of events through the event system and compares the order of what happens,
 * written as a text. A Step adds its name when it starts and a slash when its chain is over, and
 * Run adds a dot for each frame after which the system is still busy. Tests create steps with At,
 * link them with Chain and then start from 'a'. The last two tests need no runner: they check a
 * branch and the queue by themselves.
 */
#include "dungeon/events/kinds/BranchEvents.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

// Notes when it begins and when its chain is over.
struct Step final : EventRT_Base
{
    explicit Step(std::string name, int frames = 0) : EventRT_Base(EnumEventType::Log), Frames(frames) { GUID = name; }

    void StartEvent() override
    {
        EventRT_Base::StartEvent();
        Told += GUID;
        _left = Frames;
    }
    void UpdateEvent() override
    {
        // Compared before counting down: 0 frames end in the first update, 2 frames in the third,
        // after two dots.
        if (_left-- == 0)
            End();
    }
    void PostEvent() override { Told += "/"; }
    bool IsAbort() const override { return Aborts; }

    int Frames;
    bool Aborts = false;
    static inline std::string Told;

private:
    int _left = 0;
};

class EventRunner : public testing::Test
{
protected:
    void SetUp() override { Step::Told.clear(); }
    void TearDown() override
    {
        for (const auto& [name, step] : _steps)
            step->ChainEventArray.clear(); // some lead back to themselves
    }

    // "a:bc" leads on from a to b and c.
    void Chain(const std::string& links)
    {
        // Skips the first name and the colon. The steps that are led to must have been made with
        // At before, or an empty reference is linked.
        for (const char next : links.substr(2))
            At(links[0]).ChainEventArray.push_back(_steps[next]);
    }
    Step& At(char name)
    {
        auto& step = _steps[name];
        if (!step)
            step = MakeRef<Step>(std::string(1, name));
        return *step;
    }
    // Needs step 'a' to exist. The text starts empty each time, but the steps keep what they have
    // counted, such as how often they have run.
    std::string Run(int frames)
    {
        Step::Told.clear();
        _runner.RequestEventStart(_steps['a']);
        for (int i = 0; i < frames; ++i)
        {
            _runner.Update();
            Step::Told += _runner.IsEventFinished() ? "" : ".";
        }
        return Step::Told;
    }

    std::map<char, Ref<Step>> _steps;
    DungeonEventSystem _runner{DungeonEventSystem::RunType::Immediate};
};

} // namespace

TEST_F(EventRunner, RunsChains)
{
    for (const char name : {'a', 'b', 'c', 'd'})
        At(name);
    Chain("a:bc");
    Chain("b:d");
    _runner.Update();
    // Depth first: b and its chain with d are over before c starts. The slashes after d belong to
    // d and b, those after c to c and a.
    EXPECT_EQ(Run(1), "abd//c//") << "what ends at once takes no time";
    EXPECT_TRUE(_runner.IsEventFinished());

    At('b').Frames = 2;
    EXPECT_EQ(Run(4), "ab..d//c//");

    At('b').Frames = 0;
    // b has started in both runs so far, so it is refused now, and d, which only b leads to, is
    // left out as well. c still gets its turn.
    At('b').RepeatNum = 2; // which it has done
    EXPECT_EQ(Run(3), "a.c//") << "what can't start costs a frame";

    // -1 lifts the limit on repeats. With the abort neither d nor c starts, yet b and a are still
    // closed with their slashes.
    At('b').RepeatNum = -1;
    At('b').Aborts = true;
    EXPECT_EQ(Run(2), "ab//") << "neither its own chain nor the rest of the other goes on";
}

// a is still open when b leads back to it, so it isn't started again. Otherwise the chain would
// never end.
TEST_F(EventRunner, RefusesWhatLeadsBack)
{
    for (const char name : {'a', 'b'})
        At(name);
    Chain("a:b");
    Chain("b:a");
    _runner.Update();
    EXPECT_EQ(Run(1), "ab//");
}

TEST_F(EventRunner, TakesOneAtATime)
{
    At('a').Frames = 3;
    _runner.Update();
    EXPECT_TRUE(_runner.RequestEventStart(_steps['a']));
    EXPECT_FALSE(_runner.IsEventFinished()) << "from the request on";
    // Refused although no update has run yet: the request alone makes the system busy.
    EXPECT_FALSE(_runner.RequestEventStart(MakeRef<Step>("b")));
}

TEST(EventRT_DistinyBranch, AQuestionThatNobodyCouldReadLeadsAWayOfItsOwn)
{
    EventRT_DistinyBranch doors;
    doors.BranchAEvent = "blue";
    doors.BranchBEvent = "red";
    doors.NoAnswerEvent = "out";
    doors.StartEvent();
    EXPECT_EQ(doors.ExecEvent(), "out");
}

// A second object with the same GUID counts as the same event, and one without a GUID can't be
// queued. Peek leaves the event in its place; once Dequeue has taken it out, it may come again.
TEST(DungeonEventQueue, KnowsEventsByTheirGuid)
{
    DungeonEventQueue queue;
    const auto event = MakeRef<Step>("a");
    EXPECT_TRUE(queue.Enqueue(event));
    EXPECT_FALSE(queue.Enqueue(MakeRef<Step>("a")));
    EXPECT_FALSE(queue.Enqueue(MakeRef<Step>("")));
    EXPECT_FALSE(queue.Enqueue(nullptr));
    EXPECT_EQ(queue.Peek(), event);
    EXPECT_EQ(queue.Dequeue(), event);
    EXPECT_TRUE(queue.Enqueue(event));
}
