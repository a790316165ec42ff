#include "audio/BgmPlayer.hpp"
#include "tests/audio/AudioFixture.hpp"

using namespace App;

namespace
{

class AudioPlayerTest : public AudioTest
{
protected:
    void SetUp() override
    {
        AudioTest::SetUp();
        Effects.Initialize("Se/");
        Music.Initialize("Bgm/");
    }
    void TearDown() override
    {
        Effects.Clear();
        Music.Clear();
        RunFrames(1);
        AudioTest::TearDown();
    }
    void EachFrame() override
    {
        Effects.Update();
        Music.Update();
    }

    AudioPlayer Effects{2};
    BgmPlayer Music{2};
};

constexpr float Once = 0.5f, Round = 0.25f; // how loud the cues are

} // namespace

TEST_F(AudioPlayerTest, ASoundWaitsForItsSheetAndEndsInItsTime)
{
    TestSheets::AreHeldBack = true;
    const auto status = Effects.Play({"Tones", "Once"});
    const auto unwanted = Effects.Play({"Tones", "Once"});
    EXPECT_EQ(RunFrames(3), 0);
    EXPECT_FALSE(status->IsValid());
    EXPECT_EQ(status->Status(), PlayStatus::Prep);
    unwanted->Stop();

    TestSheets::AreHeldBack = false;
    EXPECT_NEAR(RunFrames(2), Once, 0.05f); // one of them, not two
    EXPECT_TRUE(status->IsValid());
    EXPECT_EQ(status->Status(), PlayStatus::Playing);
    EXPECT_FLOAT_EQ(status->Length(), 0.1f);
    RunFrames(4);
    EXPECT_EQ(status->Status(), PlayStatus::Removed);
}

TEST_F(AudioPlayerTest, WhatSeveralAskForAtOnceIsAsLoudAsOne)
{
    Effects.Load("Tones");
    RunFrames(2);
    const auto first = Effects.Play({"Tones", "Round"}), second = Effects.Play({"Tones", "Round"});
    EXPECT_NEAR(RunFrames(3), Round, 0.03f);
    first->Stop();
    RunFrames(1);
    EXPECT_NEAR(RunFrames(3), Round, 0.03f) << "the other one still wants it";
    EXPECT_EQ(first->Status(), PlayStatus::Removed);
    EXPECT_EQ(second->Status(), PlayStatus::Playing);
    const auto later = Effects.Play({"Tones", "Round"});
    second->Stop();
    RunFrames(1);
    EXPECT_NEAR(RunFrames(3), Round, 0.03f);
    EXPECT_EQ(later->Status(), PlayStatus::Playing);
}

TEST_F(AudioPlayerTest, WhatCannotBePlayedHasEnded)
{
    const auto noSheet = Effects.Play({"Missing", "Once"});
    const auto noCue = Effects.Play({"Tones", "Never"});
    const auto stopped = Effects.Play({"Tones2", "Round"});
    Effects.Stop();
    RunFrames(3);
    for (const auto& status : {noSheet, noCue, stopped})
    {
        EXPECT_FALSE(status->IsValid());
        EXPECT_EQ(status->Status(), PlayStatus::Removed);
    }
}

TEST_F(AudioPlayerTest, KeepsTheSheetsThatWereUsedLast)
{
    Effects.Play({"Tones1", "Once"});
    const std::weak_ptr<CueSheetResource> first = Effects.Load("Tones1"), second = Effects.Load("Tones2");
    RunFrames(3);
    Effects.Play({"Tones1", "Once"}); // is loaded, and still counts
    Effects.Load("Tones3");
    EXPECT_FALSE(first.expired());
    EXPECT_TRUE(second.expired());
}

TEST_F(AudioPlayerTest, MusicIsAskedForOftenAndBeginsOnce)
{
    const auto track = Music.Play({"Tones", "Round"});
    EXPECT_EQ(Music.Play({"Tones", "Round"}), track);
    RunFrames(30);
    EXPECT_EQ(Music.Play({"Tones", "Round"}), track);
    EXPECT_EQ(Music.CrossFade({"Tones", "Round"}), track);

    const auto again = Music.Play({"Tones", "Round", 0, 50});
    EXPECT_NE(again, track);
    EXPECT_EQ(again->TimeFromSamples(), 50);
    EXPECT_EQ(track->Status(), PlayStatus::Removed);
    RunFrames(1); // the end of the former one
    EXPECT_NEAR(RunFrames(10), Round, 0.03f);
}

TEST_F(AudioPlayerTest, LateMusicDoesNotTakeTheNewOnesPlace)
{
    Music.Load("Tones");
    RunFrames(2);
    TestSheets::AreHeldBack = true;
    const auto late = Music.Play({"Tones2", "Round"});
    const auto present = Music.Play({"Tones", "Round"});
    TestSheets::AreHeldBack = false;
    RunFrames(3);
    EXPECT_EQ(late->Status(), PlayStatus::Removed);
    EXPECT_EQ(present->Status(), PlayStatus::Playing);
}

TEST_F(AudioPlayerTest, TracksFadeIntoEachOther)
{
    const auto old = Music.Play({"Tones", "Round"});
    RunFrames(3);
    const auto next = Music.CrossFade({"Tones1", "Round"}, 2);
    RunFrames(32); // both at a half: two equal tones, at most as loud as one
    EXPECT_LT(RunFrames(1), Round * 1.1f);
    EXPECT_EQ(old->Status(), PlayStatus::Playing);
    RunFrames(30);
    EXPECT_EQ(old->Status(), PlayStatus::Removed);
    EXPECT_EQ(next->Status(), PlayStatus::Playing);
    EXPECT_NEAR(RunFrames(1), Round, 0.03f);

    // What begins while the old one fades away is heard at once, in full and alone.
    Music.Stop(1);
    Music.Play({"Tones", "Round"});
    RunFrames(3);
    EXPECT_EQ(next->Status(), PlayStatus::Removed);
    EXPECT_NEAR(RunFrames(1), Round, 0.03f);
}

TEST_F(AudioPlayerTest, ASecondStopDoesNotCutTheFade)
{
    const auto track = Music.Play({"Tones", "Round"});
    RunFrames(3);
    Music.Stop(1);
    RunFrames(15);
    Music.Stop(1);
    RunFrames(1);
    EXPECT_NEAR(RunFrames(2), Round / 2, 0.03f);
    EXPECT_EQ(track->Status(), PlayStatus::Playing);
    RunFrames(32);
    EXPECT_EQ(track->Status(), PlayStatus::Removed);
}

TEST_F(AudioPlayerTest, VolumesCountWhateverFades)
{
    Music.Play({"Tones", "Round"});
    Music.SetVolume(0.5f);
    RunFrames(2);
    EXPECT_NEAR(RunFrames(1), Round / 2, 0.02f);
    Music.Fade(1, 0, 0.1f);
    RunFrames(6);
    Music.SetVolume(1);
    EXPECT_NEAR(RunFrames(2), 0, 0.001f);
    Music.Fade(0, 1, 0);
    RunFrames(2);
    EXPECT_NEAR(RunFrames(1), Round, 0.03f);
}
