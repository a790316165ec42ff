/*
 * Runs Routines frame by frame and compares the text they leave behind with the text expected.
 * Play drives a frame: it writes a dot, updates the coroutine, writes down an error that comes out
 * and moves the clock on, so a letter's place among the dots tells in which frame its step ran.
 * Teller supplies routines that wait, nest and fail; Hub with Flow and Shop with Buyer do the same
 * for values that come back through callbacks and through replies. The fixture holds one
 * coroutine, so each Start takes the place of the routine before it.
 */
#include "engine/Clock.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Reply.hpp"
#include "tests/Main.hpp"

#include <algorithm>

using namespace Engine;

namespace
{

struct OverAfter : WaitObject
{
    explicit OverAfter(int frames) : Frames(frames) {}
    bool KeepWaiting() override
    {
        if (Frames < 0)
            throw std::runtime_error("wait");
        // With Frames at 2 the answers are true, true, false. The last one leaves -1, so a wait
        // that is asked again after it was over throws, which would show up in the text.
        return Frames-- > 0;
    }
    int Frames;
};

// Routines that tell what they do. Each letter is one step of the text under test, a dot begins a frame.
struct Teller : Tracked
{
    std::string Told;
    Handle<Teller> Other;

    Routine Count(std::string name, int frames)
    {
        for (int i = 0; i < frames; ++i)
        {
            Told += name;
            co_yield Frame{};
        }
    }
    Routine Around(Routine nested)
    {
        Told += "a";
        co_yield std::move(nested);
        Told += "z";
    }
    Routine Sleep(float seconds)
    {
        Told += "a";
        co_yield Seconds{seconds};
        Told += "z";
    }
    Routine Wait(int frames)
    {
        Told += "a";
        co_yield OverAfter(frames);
        Told += "z";
    }
    Routine Fail(int frames)
    {
        while (frames--)
            co_yield Frame{};
        throw std::runtime_error("row");
    }
    Routine WaitForOther()
    {
        Told += "a";
        // Count belongs to the other teller and writes its letters to that one's Told, so no "o"
        // appears in the text of this one.
        co_yield Other->Count("o", 1000);
        Told += "z";
    }
};

class RoutineTest : public testing::Test
{
protected:
    void SetUp() override { Clock::Start(true); }

    // An error does not end the loop: it becomes "!" and its message, and the next frame follows.
    // The text is taken out on return, so each call tells only of its own frames. The count must
    // not be negative, since the loop stops at exactly zero.
    std::string Play(int frames)
    {
        while (frames--)
        {
            _teller.Told += ".";
            try
            {
                _coroutine.Update();
            }
            catch (const std::exception& error)
            {
                _teller.Told += std::string("!") + error.what();
            }
            Clock::NextFrame();
        }
        return std::exchange(_teller.Told, {});
    }

    // Declared before the coroutine and so destroyed after it: the routines run on this object and
    // must be gone first.
    Teller _teller;
    Coroutine _coroutine;
};

} // namespace

TEST_F(RoutineTest, GoesOnWhenItsWaitIsOver)
{
    // In ".ab.z" the outer routine and the nested one both begin in the first frame, and in the
    // second the nested one ends and the outer goes on at once. After an error this takes a frame
    // longer: in ".a!row.z" the nested routine throws in the first frame, and "z" comes in the
    // second.
    struct
    {
        const char* Name;
        Routine Body;
        std::string Says;
    } cases[] = {
        {"a nested routine starts and ends within the frame", _teller.Around(_teller.Count("b", 1)), ".ab.z"},
        {"one that never waits costs no frame", _teller.Around(_teller.Count("b", 0)), ".az"},
        {"an empty one is over at once", _teller.Around(Routine()), ".az"},
        {"nests as deep as needed", _teller.Around(_teller.Around(_teller.Count("b", 2))), ".aab.b.zz"},
        {"no seconds last a frame", _teller.Sleep(0), ".a.z"},
        {"so do fewer than none", _teller.Sleep(-1), ".a.z"},
        {"a tenth of a second", _teller.Sleep(0.09f), ".a...z"},
        {"a wait that is over costs no frame", _teller.Wait(0), ".az"},
        {"a wait is asked once a frame", _teller.Wait(2), ".a..z"},
        {"an error lets go on who waited, a frame later", _teller.Around(_teller.Fail(1)), ".a.!row.z"},
        {"also an error before the first wait", _teller.Around(_teller.Fail(0)), ".a!row.z"},
        {"also one of a wait", _teller.Wait(-1), ".a!wait.z"},
        {"also one of the routine itself", _teller.Fail(1), "..!row"},
    };
    for (auto& [name, body, says] : cases)
    {
        _coroutine.Start(std::move(body));
        // Start alone completes nothing, not even an empty routine. Had a body run inside Start,
        // its letters would also stand before the first dot.
        EXPECT_FALSE(_coroutine.IsCompleted()) << name;
        // The number of dots in the expected text is the number of frames to play.
        EXPECT_EQ(Play(int(std::ranges::count(says, '.'))), says) << name;
        // Only the text that ends in "!row" ends in a "w". There the routine itself has failed,
        // and whether that counts as completed is left open.
        if (says.back() != 'w')
            EXPECT_TRUE(_coroutine.IsCompleted()) << name;
        // Two more frames must add nothing but their dots, whether the routine ended or failed.
        EXPECT_EQ(Play(2), "..") << name;
    }
}

TEST_F(RoutineTest, AWaitEndsWithWhoeverItWaitsFor)
{
    auto other = std::make_unique<Teller>();
    _teller.Other = other.get();
    _coroutine.Start(_teller.WaitForOther());
    EXPECT_EQ(Play(2), ".a.");
    // The nested routine had nearly a thousand frames to go. It ends with its owner, and the
    // waiting one goes on in the next frame.
    other.reset();
    EXPECT_EQ(Play(1), ".z");
}

TEST_F(RoutineTest, ANewStartDropsTheOldRoutine)
{
    _coroutine.Start(_teller.Count("x", 9));
    EXPECT_EQ(Play(1), ".x");
    _coroutine.Start(_teller.Count("y", 1));
    EXPECT_FALSE(_coroutine.IsCompleted());
    EXPECT_EQ(Play(2), ".y.");
    EXPECT_TRUE(_coroutine.IsCompleted());
    // Stop also takes back the completed state, so IsCompleted tells an ended routine from one
    // that was stopped.
    _coroutine.Stop();
    EXPECT_FALSE(_coroutine.IsCompleted());
    EXPECT_FALSE(_coroutine.IsRunning());
}

namespace
{

// A command whose answer comes later, or never.
struct Hub : Tracked
{
    std::vector<Callback<void(int, std::string)>> Waiting;

    Routine Send(int frames, Callback<void(int, std::string)> callback)
    {
        while (frames--)
            co_yield Frame{};
        callback(1, "won");
    }
    Routine Lose(Callback<void(int)>) { co_yield Frame{}; }
    Routine Keep(Callback<void(int, std::string)> callback)
    {
        // The callback is kept beyond the routine, so a test can call it after whoever asked has
        // gone.
        Waiting.push_back(callback);
        while (true)
            co_yield Frame{};
    }
};

// The same commands as replies.
struct Shop : Tracked
{
    Reply<int> Count(int frames)
    {
        while (frames--)
            co_yield Frame{};
        co_return 7;
    }
    Reply<std::string> Name(int frames)
    {
        const int count = co_await Count(frames);
        co_return std::to_string(count) + "!";
    }
    // No coroutine at all: the plain number turns into a reply that is there at once, so whoever
    // awaits it loses no frame.
    Reply<int> Refuse() { return 3; }
    Reply<int> Fail()
    {
        co_yield Frame{};
        throw std::runtime_error("row");
    }
};

struct Buyer : Tracked
{
    Handle<Shop> At;
    std::string Told;

    Routine Ask()
    {
        Told += co_await At->Name(2);
        Told += std::to_string(co_await At->Refuse());
        co_yield At->Count(1); // whatever it says
        Told += std::to_string(co_await At->Fail());
        Told += std::to_string(co_await At->Count(1000));
    }
};

struct Flow : Tracked
{
    Hub Server;
    std::string Told;

    Routine Ask()
    {
        // Serves as the callback that Send calls and holds the values afterwards. It is read only
        // once the wait for Send is over.
        Answer<int, std::string> answer;
        co_yield Server.Send(2, answer);
        const auto& [code, text] = *answer;
        Told += std::to_string(code) + text;

        Answer<int> lost, marked{-1};
        co_yield Server.Lose(lost);
        co_yield Server.Lose(marked);
        Told += std::to_string(*lost) + std::to_string(*marked);
    }
    Routine AskInVain()
    {
        Answer<int, std::string> answer;
        co_yield Server.Keep(answer);
        Told += "never";
    }
};

} // namespace

TEST_F(RoutineTest, FetchesAnAnswer)
{
    Flow flow;
    _coroutine.Start(flow.Ask());
    // Send answers in the third frame, and the two Lose calls end in the fourth and fifth, so one
    // frame is to spare.
    Play(6);
    EXPECT_EQ(flow.Told, "1won0-1") << "where no answer comes, its first value stays";
    EXPECT_TRUE(_coroutine.IsCompleted());
}

TEST_F(RoutineTest, AnAnswerMayComeAfterTheRoutineWasDropped)
{
    Flow flow;
    _coroutine.Start(flow.AskInVain());
    Play(1);
    _coroutine.Stop();
    // The Answer was a local of the routine that Stop dropped, so the call must do nothing. A
    // hundred characters do not fit into the inline buffer of the usual string classes, so the
    // text needs memory of its own.
    flow.Server.Waiting.at(0)(5, std::string(100, 'x'));
    EXPECT_EQ(flow.Told, "");
}

TEST_F(RoutineTest, AReplyComesOrIsZero)
{
    auto shop = std::make_unique<Shop>();
    Buyer buyer;
    buyer.At = shop.get();
    _coroutine.Start(buyer.Ask());
    // Name(2) waits in frames one and two. In the third, "7!" arrives, Refuse adds "3" without
    // waiting, and Count(1) begins its own wait.
    Play(2);
    EXPECT_EQ(std::exchange(buyer.Told, {}), "");
    Play(1);
    EXPECT_EQ(std::exchange(buyer.Told, {}), "7!3");
    // Frame four ends Count(1) and begins Fail, and frame five throws. The error reaches Play,
    // while the buyer gets a zero one frame later.
    EXPECT_EQ(Play(2), "..!row");
    Play(2);
    EXPECT_EQ(std::exchange(buyer.Told, {}), "0");
    // The reply still awaited ends with the shop and gives zero, as a failed one does.
    shop.reset();
    Play(1);
    EXPECT_EQ(buyer.Told, "0");
    EXPECT_TRUE(_coroutine.IsCompleted());
}
