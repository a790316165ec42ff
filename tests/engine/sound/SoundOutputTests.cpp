#include "engine/sound/SoundOutput.hpp"

#include <gtest/gtest.h>

#include <SDL.h>

using namespace Engine;

TEST(SoundOutput, MovesSoundsOnWithTheFramesWithAndWithoutACard)
{
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    for (const bool hasCard : {false, true})
    {
        Mixer mixer;
        SoundOutput output(mixer);
        ASSERT_EQ(hasCard && output.Open(), hasCard);
        const auto voice = mixer.Play(std::make_shared<SoundWave>(SoundWave{std::vector<float>(SoundWave::Rate * 2)}));
        for (int frame = 0; frame < 15; ++frame)
            output.Advance(1.0f / 30);
        EXPECT_NEAR(static_cast<double>(voice->PlayedFrames()), SoundWave::Rate / 2.0, 1) << hasCard;
        output.Advance(1);
        EXPECT_TRUE(voice->IsEnded()) << hasCard;
    }
}

TEST(SoundOutput, GoesOnWhereItWasAfterTheGameWasHalted)
{
    Mixer mixer;
    SoundOutput output(mixer);
    const auto voice = mixer.Play(std::make_shared<SoundWave>(SoundWave{std::vector<float>(SoundWave::Rate * 20)}));
    output.Advance(3600);
    EXPECT_FALSE(voice->IsEnded());
}
