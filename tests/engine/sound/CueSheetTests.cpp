#include "engine/sound/CueSheet.hpp"
#include "engine/sound/Mixer.hpp"
#include "engine/sound/VorbisReader.hpp"

#include <gtest/gtest.h>

using namespace Engine;

namespace
{

const std::string Folder = "tests/engine/sound/sheets/";

} // namespace

TEST(CueSheet, GivesItsSoundsByNameAndNumber)
{
    const auto sheet = CueSheet::Load(Folder + "Tones.acb", Folder + "Tones.awb");
    ASSERT_TRUE(sheet);
    const CueSheet::Cue* once = sheet->Find("Once");
    ASSERT_TRUE(once);
    EXPECT_EQ(once->Length(), 100);
    std::vector<float> samples(9600); // a tone at half of full volume
    EXPECT_EQ(sheet->Open(*once)->Read(samples), 4800u);
    EXPECT_NEAR(*std::max_element(samples.begin(), samples.end()), 0.5f, 0.05f);

    ASSERT_TRUE(sheet->Find(7));
    EXPECT_EQ(sheet->Find(7)->Length(), 75); // of a round
    EXPECT_EQ(sheet->Open(*sheet->Find(7))->LoopStart, 1200u);
    EXPECT_FALSE(sheet->Find("Never"));
}

TEST(CueSheet, IsRefusedWholeWhenASoundIsWrong)
{
    for (const char* name : {"Missing", "LateLoop", "NoSound"})
        EXPECT_FALSE(CueSheet::Load(Folder + name + ".acb", Folder + "Tones.awb")) << name;
    EXPECT_FALSE(CueSheet::Load(Folder + "Tones.acb", Folder + "Tones.acb"));
}

// What is decoded while it plays sounds like what is decoded before, over the end of the loop and from any place.
TEST(VorbisReader, LoopsToTheFrame)
{
    const auto sheet = CueSheet::Load(Folder + "Tones.acb", Folder + "Tones.awb");
    for (const size_t start : {0, 700, 4799})
    {
        auto stream = VorbisReader::Open(Folder + "Tones.awb", 1);
        stream->LoopStart = 1200;
        stream->LoopEnd = 4800;
        std::vector<float> streamed(40000), decoded(streamed.size());
        Mixer streams, waves;
        streams.Play(std::move(stream), start);
        waves.Play(sheet->Open(*sheet->Find("Round")), start);
        streams.Mix(streamed);
        waves.Mix(decoded);
        for (size_t i = 0; i < streamed.size(); ++i)
            ASSERT_NEAR(streamed[i], decoded[i], 1e-5f) << start << " " << i;
    }
}

TEST(VorbisReader, EndsWhereTheNextSoundBegins)
{
    std::vector<float> samples(2 * 9600);
    const auto reader = VorbisReader::Open(Folder + "TooLong.awb"); // the first sound claims to be twice as long
    ASSERT_TRUE(reader);
    EXPECT_LT(reader->Read(samples), 9600u);
}
