/*
 * Checks when the command engine runs each command: after its delay, after the commands it waits
 * for, and after the tap that a line needs. Every told entry carries its second, so the order and
 * the waiting are compared in one string.
 */
#include "tests/drama/StoryFixture.hpp"

namespace
{

class CommandEngineTest : public StoryFixture
{
};

} // namespace

TEST_F(CommandEngineTest, WaitsAsTheHeadersSay)
{
    // The first Beside starts at 0.5 and lasts a second. d waits for Chara and isn't held up, e
    // waits for Camera and comes at 1.5. The second one has a delay of 0.3 and is told at 1.8,
    // after f.
    EXPECT_EQ(Play({Say("a"), Say("b", 0.5f), Beside(1, 1), Say("c"), Say("d", 0, WaitCommandFlags::Chara),
                  Say("e", 0, WaitCommandFlags::Camera), Beside(2, 2, 0.3f), Say("f")}),
        "a 0.0, b 0.5, 1 0.5, c 0.5, d 0.5, e 1.5, f 1.5, 2 1.8")
        << "what runs beside holds up only who waits for it, and the end";
}

TEST_F(CommandEngineTest, PutsTheTapAfterALineUnlessTheNextCommandWaitsByItself)
{
    // The tap comes at second 1. A delay of 0.5 is over by then, unless the window is hidden: then
    // it starts with the tap and b comes at 1.5.
    struct
    {
        const char* What;
        bool HidesWindow;
        float Delay;
        const char* Told;
    } const cases[] = {
        {"at once", false, 0, "a 0.0, b 1.0"},
        {"its time runs before the tap", false, 0.5f, "a 0.0, b 1.0"},
        {"and after it, when the window goes", true, 0.5f, "a 0.0, b 1.5"},
    };
    for (const auto& [what, hidesWindow, delay, told] : cases)
    {
        Restart();
        EXPECT_EQ(Play({Say("a"), Line(hidesWindow), Say("b", delay)}, {1}), told) << what;
    }
}

TEST_F(CommandEngineTest, PassesOverWhatNobodyPlays)
{
    // Without an entry here the command has nobody to play it, and the story must go on at once.
    DramaControls::Known().erase(DramaCommandType::Notification);
    EXPECT_EQ(
        Play({Say("a"), Make(DramaCommandType::Notification, DramaCommandNotification()), Say("b")}), "a 0.0, b 0.0");
}
