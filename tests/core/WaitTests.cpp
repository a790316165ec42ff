/*
 * Three ways of waiting are measured in frames: batches of routines, a task on another thread, and
 * a pause that a tap cuts short. Play writes a dot before each update of a routine, so a text such
 * as .ab.b.! shows which steps shared a frame. The waits of the last test are polled by hand
 * instead, with the clock moved on between the polls.
 */
#include "core/BatchCoroutine.hpp"
#include "core/SkippableWaitForSeconds.hpp"
#include "core/util/CommonUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/Pointer.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

struct Teller : Tracked
{
    std::string Told;

    Routine Count(std::string name, int frames)
    {
        for (int i = 0; i < frames; ++i)
        {
            Told += name;
            co_yield Frame{};
        }
    }
    Routine Fail()
    {
        throw std::runtime_error("row");
        // Makes this a coroutine; without it the exception would leave the call itself, before the
        // batch had anything to run.
        co_return;
    }
    std::shared_ptr<BatchCoroutine> MakeBatch(bool fails)
    {
        auto batch = std::make_shared<BatchCoroutine>();
        if (fails)
            batch->Add(Fail());
        batch->Add(Count("a", 1));
        batch->Add(Count("b", 2));
        return batch;
    }
    Routine RunBatch(bool fails)
    {
        co_yield MakeBatch(fails);
        Told += "!";
    }
    Routine WaitForBatch()
    {
        const auto batch = MakeBatch(false);
        // Costs one frame more than yielding the batch itself: .ab.b..! instead of .ab.b.!
        co_yield batch->Wait();
        Told += "!";
    }
};

std::string Play(Teller& teller, Routine routine)
{
    Coroutine coroutine;
    coroutine.Start(std::move(routine));
    for (int i = 0; i < 9 && !coroutine.IsCompleted(); ++i)
    {
        teller.Told += ".";
        coroutine.Update();
    }
    return std::exchange(teller.Told, {});
}

} // namespace

TEST(BatchCoroutine, RunsSideBySide)
{
    Teller teller;
    EXPECT_EQ(Play(teller, teller.RunBatch(false)), ".ab.b.!");
    EXPECT_EQ(Play(teller, teller.WaitForBatch()), ".ab.b..!");
    EXPECT_TRUE(BatchCoroutine().IsCompleted());

    ExpectErrors();
    EXPECT_EQ(Play(teller, teller.RunBatch(true)), ".ab.b.!") << "an error ends only the routine that raised it";
    EXPECT_EQ(TakeErrors(), "core: a routine of a batch: row\n");
}

TEST(WorkerTask, IsWaitedFor)
{
    Clock::Start(true);
    std::promise<int> promise;
    // The worker blocks until the promise is kept, so the first update is sure to find it
    // unfinished. A shared future can be read from a lambda that isn't mutable.
    const auto task = WorkerTask<int>::Start([answer = promise.get_future().share()] { return answer.get(); });
    Coroutine coroutine;
    coroutine.Start(CommonUtil::WaitForCompleted(task));
    coroutine.Update();
    EXPECT_FALSE(coroutine.IsCompleted());
    promise.set_value(7);
    while (!coroutine.IsCompleted())
    {
        Clock::NextFrame();
        coroutine.Update();
    }
    EXPECT_EQ(task.Result(), 7);
}

TEST(SkippableWait, EndsWithTimeOrATap)
{
    // 0.19 seconds lie between the fifth and the sixth frame, or at half speed between the
    // eleventh and the twelfth, so rounding can't shift the count.
    const struct
    {
        const char* Name;
        float Scale; // of game time
        int TapAt; // the frame, or none
        int Frames; // it lasts
        bool IsRealTime;
    } cases[] = {
        {"time", 1, -1, 6, false},
        {"half speed", 0.5f, -1, 12, false},
        {"real time goes on when the game stands still", 0, -1, 6, true},
        {"a tap", 1, 3, 3, false},
        {"the tap that opened it", 1, 0, 0, false},
        {"a tap in real time", 0, 2, 2, true},
    };
    for (const auto& [name, scale, tapAt, frames, isRealTime] : cases)
    {
        Clock::Start(true);
        Clock::SetTimeScale(scale);
        SkippableWaitForSeconds game(0.19f);
        SkippableWaitForSecondsRealTime real(0.19f);
        SkippableWaitForSeconds& wait = isRealTime ? real : game;
        int lasted = 0;
        // The tap is set before the wait is asked, so a tap in frame 0 ends it with no frame
        // waited; 99 bounds a wait that never ends.
        for (; lasted < 99; ++lasted)
        {
            Pointer::WentDown = lasted == tapAt;
            if (!wait.KeepWaiting())
                break;
            Clock::NextFrame();
        }
        Pointer::WentDown = false;
        EXPECT_EQ(lasted, frames) << name;
        EXPECT_EQ(wait.Skipped, tapAt >= 0) << name;
    }
}
