/*
 * Plays the app from the Init scene until Title is active, frame by frame, and measures the time
 * by Clock::RealTime. The tests compare such runs with and without taps, look at what remains
 * afterwards, and let a hook fail on the way.
 */
#include "core/SequenceManager.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/ui/EventSystem.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "title/TitleHooks.hpp"

using namespace App;

namespace
{

class StartTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder);
        AppPrefs::AppLog().Reload(Folders::Private() + "/Ap000"); // a new player
        EventSystem::Start();
        Scene::SetBuilder(&SceneBuilder::BuildScene);
    }
    void TearDown() override { Scene::Clear(); }

    // The seconds from the start to the title, if it comes within so many.
    static double Play(bool isTapping)
    {
        // Only the scenes begin anew; what a run has stored stays, so a second run in the same
        // test is that of a returning player.
        Scene::Clear();
        Scene::Load("Init");
        const double start = Clock::RealTime();
        for (int frame = 0; Clock::RealTime() < start + Most && Scene::Active()->Name() != "Title"; ++frame)
        {
            EventSystem::MoveTo(Window::Size() / 2);
            // Odd frames press and even ones release, which makes separate taps instead of one
            // long press.
            if (isTapping && frame % 2)
                EventSystem::Press();
            else
                EventSystem::Release();
            FrameLoop::RunFrame();
        }
        EventSystem::Release();
        return Clock::RealTime() - start;
    }
    // A run that never reaches Title ends here too, so a result of at least 30 means that it got
    // stuck.
    static constexpr double Most = 30;

    const OwnFolder _folder;
};

} // namespace

TEST_F(StartTest, TapsShortenWhatWasSeenBefore)
{
    const double first = Play(true), second = Play(true);
    EXPECT_GT(first, 3) << "the logo stays the first time";
    EXPECT_LT(first, Most);
    EXPECT_LT(second + 2, first);
    EXPECT_GE(Play(false), Most) << "the warning waits for a tap";
}

TEST_F(StartTest, WhatTheFirstSceneBringsStays)
{
    Play(true);
    EXPECT_TRUE(SequenceManager::Exists());
    EXPECT_TRUE(SequenceManager::Instance()->NowLoading != nullptr);
    EXPECT_EQ(Scene::Find("Init"), nullptr);
    EXPECT_EQ(Scene::Find("Logo"), nullptr);
}

TEST_F(StartTest, GoesOnWithoutNotifications)
{
    // The hook outlives the test, so it is emptied below, or later runs would meet the exception
    // too.
    TitleHooks::InitNotificationChannel = {Always, [] { throw std::runtime_error("no notifications here"); }};
    EXPECT_LT(Play(true), Most) << Scene::Active()->Name();
    TitleHooks::InitNotificationChannel = {};
}
