#include "engine/sound/Mixer.hpp"

#include <gmock/gmock.h>

using namespace Engine;
using testing::ElementsAre;

namespace
{

std::shared_ptr<SoundWave> Steps()
{
    return std::make_shared<SoundWave>(SoundWave{{0.125f, 0.125f, 0.25f, 0.25f, 0.5f, 0.5f}});
}

std::vector<float> LeftOf(Mixer& mixer, size_t frames)
{
    std::vector<float> both(frames * 2);
    mixer.Mix(both);
    std::vector<float> left;
    for (size_t i = 0; i < both.size(); i += 2)
        left.push_back(both[i]);
    return left;
}

} // namespace

TEST(Mixer, PlaysOnceOrRoundTheLoop)
{
    Mixer mixer;
    const auto once = mixer.Play(Steps(), 1);
    EXPECT_THAT(LeftOf(mixer, 3), ElementsAre(0.25f, 0.5f, 0));
    EXPECT_TRUE(once->IsEnded());

    auto round = std::make_unique<WaveReader>(Steps());
    round->LoopStart = 1;
    round->LoopEnd = 3;
    const auto looping = mixer.Play(std::move(round));
    EXPECT_THAT(LeftOf(mixer, 6), ElementsAre(0.125f, 0.25f, 0.5f, 0.25f, 0.5f, 0.25f));
    EXPECT_EQ(looping->PlayedFrames(), 6u);
}

TEST(Mixer, BlendsALoopsBeginningIntoWhatFollowsItsEnd)
{
    const auto wave = std::make_shared<SoundWave>();
    wave->Samples.assign(1000 * 2, 0.0f);
    std::fill(wave->Samples.begin() + 500 * 2, wave->Samples.end(), 0.5f);
    auto reader = std::make_unique<WaveReader>(wave);
    reader->LoopEnd = 510;
    Mixer mixer;
    mixer.Play(std::move(reader), 500);
    const std::vector<float> heard = LeftOf(mixer, 500);
    for (size_t i = 1; i < heard.size(); ++i)
        ASSERT_NEAR(heard[i], heard[i - 1], 0.002f);
    EXPECT_EQ(heard.back(), 0);
}

TEST(Mixer, APausedVoiceKeepsItsPlaceAndLoudSumsAreCut)
{
    Mixer mixer;
    const auto voice = mixer.Play(Steps());
    voice->IsPaused = true;
    EXPECT_THAT(LeftOf(mixer, 2), ElementsAre(0, 0));
    voice->IsPaused = false;
    voice->Fade(4, 0);
    EXPECT_THAT(LeftOf(mixer, 3), ElementsAre(0.5f, 1, 1));
}

TEST(Mixer, FadesInEvenSteps)
{
    Mixer mixer;
    const auto voice =
        mixer.Play(std::make_shared<SoundWave>(SoundWave{std::vector<float>(SoundWave::Rate * 2, 0.5f)}));
    voice->Fade(0, 0.5f);
    LeftOf(mixer, SoundWave::Rate / 4);
    EXPECT_NEAR(voice->Volume(), 0.5f, 0.001f);
    LeftOf(mixer, SoundWave::Rate / 4);
    EXPECT_EQ(voice->Volume(), 0);
}

TEST(Mixer, AStoppedVoiceFallsSilentWithoutAClick)
{
    Mixer mixer;
    const auto voice =
        mixer.Play(std::make_shared<SoundWave>(SoundWave{std::vector<float>(SoundWave::Rate * 2, 0.5f)}));
    voice->Stop();
    EXPECT_TRUE(voice->IsEnded());
    const auto left = LeftOf(mixer, SoundWave::Rate / 100);
    EXPECT_GT(left[100], 0);
    for (size_t i = 1; i < left.size(); ++i)
        ASSERT_LT(std::abs(left[i] - left[i - 1]), 0.01f);
    EXPECT_EQ(left.back(), 0);
}
