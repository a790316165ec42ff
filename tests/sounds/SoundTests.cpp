#include "engine/Platform.hpp"
#include "engine/sound/CueSheet.hpp"
#include "sounds/Loudness.hpp"
#include "sounds/Score.hpp"

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <set>

using namespace Engine;

// As it comes out of the packed files: nothing too loud, no step where a loop begins anew.
TEST(Sounds, AreQuietAndWhole)
{
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folders::BuiltIn() + "/Audio"))
    {
        if (entry.path().extension() != ".acb")
            continue;
        const auto sheet = CueSheet::Load(entry.path(), std::filesystem::path(entry.path()).replace_extension(".awb"));
        ASSERT_TRUE(sheet);
        std::set<size_t> heard;
        for (const CueSheet::Cue& cue : sheet->Cues())
        {
            if (!heard.insert(cue.Sound).second)
                continue; // under another name
            SCOPED_TRACE(cue.Name);
            SoundWave wave{std::vector<float>(cue.Frames * 2)};
            ASSERT_EQ(sheet->Open(cue)->Read(wave.Samples), cue.Frames);
            EXPECT_LT(Sounds::PeakOf(wave), -2);
            const float loudness = Sounds::LoudnessOf(wave);
            EXPECT_LT(loudness, -15);
            if (cue.Name.starts_with("Bgm"))
                EXPECT_NEAR(loudness, -21, 1.5f);
            for (size_t i = 0; cue.LoopEnd > 0 && i < 480; ++i) // what the player blends where the loop begins anew
                ASSERT_NEAR(wave.Samples[(cue.LoopStart + i) * 2], wave.Samples.at((cue.LoopEnd + i) * 2), 0.05f);
            ++count;
        }
    }
    EXPECT_GT(count, 20);
}

TEST(Sounds, ASineIsAsLoudAsTheStandardSays)
{
    SoundWave wave;
    for (int i = 0; i < 48000 * 4; ++i)
        wave.Samples.insert(wave.Samples.end(), 2, std::sin(float(i) * 997 * 6.2831853f / 48000) * 0.1f);
    EXPECT_NEAR(Sounds::PeakOf(wave), -20, 0.01f);
    EXPECT_NEAR(Sounds::LoudnessOf(wave), -20, 0.1f);
}

TEST(Score, AFaultNamesItsPlace)
{
    const auto play = [](const std::string& part)
    {
        Sounds::PlayScore(Shared::Json::Parse(R"({"name": "A", "beats": 2, "parts": [{)" + part + "}]}", "a.json"));
        return 0;
    };
    EXPECT_NO_THROW(play(R"("play": "pluck", "notes": "D4 | E4+A4")"));
    for (const char* part : {R"("play": "drum", "notes": "D4")", R"("play": "pluck", "notes": "H4")",
             R"("play": "pluck", "notes": "D4:3")", R"("play": "pluck", "notes": "refrain")",
             R"("play": "pluck", "notes": "D4:x")", R"("play": "pluck", "notes": "D4", "volume": [])"})
        EXPECT_THROW(play(part), std::runtime_error) << part;
}
