#include "core/SequenceManager.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/ui/EventSystem.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/Main.hpp"
#include "title/TitleHooks.hpp"

#include <filesystem>

using namespace App;

namespace
{

class StartTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        std::filesystem::remove_all(_folder);
        Folders::Start(_folder);
        AppPrefs::AppLog().Reload(Folders::Private() + "/Ap000"); // a new player
        EventSystem::Start();
        Scene::SetBuilder(&SceneBuilder::BuildScene);
    }
    void TearDown() override
    {
        Scene::Clear();
        std::filesystem::remove_all(_folder);
    }

    // The frames from the start to the title, if it comes within the given number.
    static int Play(bool isTapping, int most)
    {
        Scene::Clear();
        Scene::Load("Init");
        int frames = 0;
        for (; frames < most && Scene::Active()->Name() != "Title"; ++frames)
        {
            EventSystem::MoveTo(Window::Size() / 2);
            if (isTapping && frames % 2)
                EventSystem::Press();
            else
                EventSystem::Release();
            FrameLoop::RunFrame();
        }
        EventSystem::Release();
        return frames;
    }

    const std::string _folder = std::filesystem::temp_directory_path() / ("hovra-start-" + std::to_string(getpid()));
};

} // namespace

TEST_F(StartTest, TapsShortenWhatWasSeenBefore)
{
    constexpr int Second = int(Clock::FramesPerSecond);
    const int first = Play(true, 30 * Second), second = Play(true, 30 * Second);
    EXPECT_GT(first, 3 * Second) << "the logo stays the first time";
    EXPECT_LT(first, 30 * Second);
    EXPECT_LT(second + 2 * Second, first);
    EXPECT_EQ(Play(false, 30 * Second), 30 * Second) << "the warning waits for a tap";
}

TEST_F(StartTest, WhatTheFirstSceneBringsStays)
{
    Play(true, 900);
    EXPECT_TRUE(SequenceManager::Exists());
    EXPECT_TRUE(SequenceManager::Instance()->NowLoading != nullptr);
    EXPECT_EQ(Scene::Find("Init"), nullptr);
    EXPECT_EQ(Scene::Find("Logo"), nullptr);
}

TEST_F(StartTest, GoesOnWithoutNotifications)
{
    TitleHooks::InitNotificationChannel = {Always, [] { throw std::runtime_error("no notifications here"); }};
    EXPECT_LT(Play(true, 900), 900) << Scene::Active()->Name();
    TitleHooks::InitNotificationChannel = {};
}
