#include "engine/sound/CueSheet.hpp"

#include <gtest/gtest.h>

#include <algorithm>

using namespace Engine;

TEST(CueSheet, GivesItsSoundsByNameAndNumber)
{
    const auto sheet = CueSheet::Load("tests/engine/sound/sheets/Tones.acb");
    ASSERT_TRUE(sheet);
    const CueSheet::Cue* once = sheet->Find("Once");
    ASSERT_TRUE(once);
    EXPECT_EQ(once->Length(), 100);
    EXPECT_FALSE(once->Wave->IsLooping());
    const auto& samples = once->Wave->Samples; // a tone at half of full volume
    EXPECT_NEAR(*std::max_element(samples.begin(), samples.end()), 0.5f, 0.05f);

    ASSERT_TRUE(sheet->Find(7));
    EXPECT_TRUE(sheet->Find(7)->Wave->IsLooping());
    EXPECT_FALSE(sheet->Find("Never"));
}

TEST(CueSheet, IsRefusedWholeWhenASoundIsWrong)
{
    for (const char* name : {"Missing", "Outside", "LateLoop", "NoSound"})
        EXPECT_FALSE(CueSheet::Load(std::string("tests/engine/sound/sheets/") + name + ".acb")) << name;
}
