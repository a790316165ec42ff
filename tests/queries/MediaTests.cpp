/*
 * Checks lookups for voices, movie paths and drama staging, mostly for what comes back when a row,
 * a reference or a part of a name is missing. Tests that need rows put them into a
 * MasterdataAccessor of their own, read the tables back with Get and hand those to the queries, so
 * one test's rows don't reach another.
 */
#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "data/queries/audio/MstMovieFileRecordExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Audio, FindsItsFiles)
{
    MasterdataAccessor master;
    Put<MstAudioFileRecord>(master,
        {{.Id = 1, .AudioType = MstAudioTypeEnum::SystemVoice, .Acb = {"a.acb"}, .Awb = {"a.awb"}},
            {.Id = 2, .AudioType = MstAudioTypeEnum::BundleVoice, .Acb = {"b.acb"}, .Awb = {" "}}});
    // Voices 10 and 11 share tag and character and differ only in a capital letter. Voice 12 names
    // file 9, which has no row.
    Put<MstAudioVoiceCharaRecord>(master,
        {{.Id = 10, .CueName = {"hello"}, .FileId = 1, .TagId = 7, .CharaId = 3},
            {.Id = 11, .CueName = {"Hello"}, .FileId = 2, .TagId = 7, .CharaId = 3},
            {.Id = 12, .CueName = {"bye"}, .FileId = 9, .CharaId = 3}});
    const auto voices = master.Get<MstAudioVoiceCharaRecord>();
    const auto files = master.Get<MstAudioFileRecord>();
    struct Case
    {
        int64_t VoiceId, FileId;
        std::string CueSheet;
        bool IsSystem;
    };
    // A missing file still leaves its id in the name (12 gives 9), while a missing voice gives 0
    // (13).
    for (const auto& [voiceId, fileId, sheet, isSystem] :
        {Case{10, 1, "a.acb", true}, {11, 2, "", false}, {12, 9, "", false}, {13, 0, "", false}})
    {
        const AudioName name = GetAudioName(voices, voiceId, files);
        EXPECT_EQ(name.FileId, fileId);
        EXPECT_EQ(name.CueSheetName, sheet);
        EXPECT_EQ(IsSystem(voices, voiceId, files), isSystem);
    }
    EXPECT_EQ(GetVoiceRecord(voices, 3, "Hello")->Id, 11);
    // Both 10 and 11 carry tag 7 and the later row wins. Voice 12 has no tag and gets no entry.
    const auto tags = GetVoiceTagTable(voices, 3);
    ASSERT_EQ(tags.size(), 1u);
    EXPECT_EQ(tags.at(7)->Id, 11);
}

TEST(Movie, GetsAnExtensionWhereItHasNone)
{
    // A dot counts only in the last part of the path and only with something after it.
    for (const auto& [path, expected] :
        {std::pair{"", ""}, {"op", "op.usm"}, {"v1.2/op", "v1.2/op.usm"}, {"op.mp4", "op.mp4"}, {"op.", "op..usm"}})
        EXPECT_EQ(AddExt(path, ".usm"), expected);
}

TEST(DramaStage, HasDefaultsForWhatIsMissing)
{
    MasterdataAccessor master;
    Put<MstDramaOptionTextSpeedRecord>(master, {{.Id = 1, .Path = {"slow"}, .Speed = 0.5f}});
    Put<MstDramaColorPalletteRecord>(
        master, {{.Id = 1, .HtmlColor = {"#FF0000"}}, {.Id = 2, .HtmlColor = {"#xyz"}}, {.Id = 3}});
    Put<MstDramaCharaBodyRecord>(master,
        {{.Id = 1, .CharaId = 5, .StyleId = 50}, {.Id = 2, .CharaId = 5, .FaceShareBodyId = 1},
            {.Id = 3, .CharaId = 5, .FaceShareBodyId = 9}});
    const auto speeds = master.Get<MstDramaOptionTextSpeedRecord>();
    EXPECT_EQ(GetSpeed(speeds, 1), 0.5f);
    EXPECT_EQ(GetSpeed(speeds, 2), 1.0f);
    EXPECT_EQ(GetPath(speeds, 1), "slow");
    const auto colours = master.Get<MstDramaColorPalletteRecord>();
    EXPECT_EQ(GetColor(colours, 1), (Colour{1, 0, 0, 1}));
    // Bad digits, no text and no row all end as transparent black.
    for (const int64_t unreadable : {2, 3, 4})
        EXPECT_EQ(GetColor(colours, unreadable), (Colour{0, 0, 0, 0}));
    const auto bodies = master.Get<MstDramaCharaBodyRecord>();
    // Body 3 shares with 9, which doesn't exist, so it falls back to itself.
    EXPECT_EQ(GetFaceShareBodyId(bodies, 2), 1);
    EXPECT_EQ(GetFaceShareBodyId(bodies, 3), 3);
    EXPECT_EQ(GetFaceShareBodyId(bodies, 4), 0);
    // Body 1 is passed over because it is tied to a style.
    EXPECT_EQ(GetRecordByCharaId(bodies, 5, MstDramaCharaBodyTypeEnum::Invalid)->Id, 2);
}
