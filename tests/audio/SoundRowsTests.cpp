#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "engine/sound/CueSheet.hpp"
#include "records/audio/cues.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/enemy.hpp"
#include "records/master/player_style.hpp"
#include "tests/DesignData.hpp"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

using namespace App;

namespace
{

template <class Record>
void ExpectSounds(const std::string& folder)
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto files = master.Get<MstAudioFileRecord>();
    const auto rows = master.Get<Record>();
    EXPECT_GT(rows.Count(), 0u);
    std::map<std::string, std::shared_ptr<const CueSheet>> sheets;
    for (const Record& row : rows)
    {
        const std::string path =
            Folders::BuiltIn() + "/Audio/" + folder + "/" + GetAudioName(files.Get(row.FileId)).CueSheetName;
        if (!sheets.contains(path))
            sheets[path] = CueSheet::Load(path + ".acb", path + ".awb");
        ASSERT_TRUE(sheets[path]) << path;
        const CueSheet::Cue* cue = sheets[path]->Find(row.CueName);
        ASSERT_TRUE(cue) << row.CueName;
        if constexpr (std::is_same_v<Record, MstAudioBgmRecord>)
            EXPECT_EQ(row.TrackTime, cue->Length()) << row.CueName;
    }
}

// The motions of a fight call for these.
template <class Fighter, class Voice>
void ExpectCries(const std::set<int64_t>& tags)
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    for (const Fighter& fighter : master.Get<Fighter>())
    {
        std::set<int64_t> heard;
        for (const auto& [tag, voice] : GetVoiceTagTable(master.Get<Voice>(), fighter.Id))
            heard.insert(tag);
        if (fighter.Id)
            EXPECT_EQ(heard, tags) << fighter.Id;
    }
}

} // namespace

TEST(SoundRows, AllCanBeHeard)
{
    LoadDesignData(MasterdataAccessor::Instance());
    ExpectSounds<MstAudioBgmRecord>("Bgm");
    ExpectSounds<MstAudioAmbRecord>("Amb");
    ExpectSounds<MstAudioSeRecord>("Se");
    ExpectSounds<MstAudioVoiceCharaRecord>("Voice");
    ExpectSounds<MstAudioVoiceStyleRecord>("Voice");
    ExpectSounds<MstAudioVoiceEnemyRecord>("Voice");
}

TEST(SoundRows, WhoeverSpeaksUpAtAQuestionIsAmongTheVoicesOfItsStory)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    LoadDesignData(master);
    const auto stories = master.Get<MstDramaSceneRecord>();
    for (const auto& speaker : master.Get<MstDestinyCharaRecord>())
        if (const auto voice = master.Get<MstAudioVoiceCharaRecord>().Get(speaker.DestinyWordVoiceId))
            EXPECT_TRUE(stories.Find([&](const auto& story) { return story.VoiceFileId == voice->FileId; }))
                << voice->CueName;
}

TEST(SoundRows, TuckHasSomethingToSayWhereverTheGameAsks)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    LoadDesignData(master);
    using enum VoiceMap::BundleCharaCue;
    for (const auto cue : {ShopGem_01, Shop_Check_Gem_01, Shop_Thanks, WeaponSynthesis_Good})
    {
        const std::string name = "Voice11082_" + std::string(NameOf(cue));
        EXPECT_TRUE(GetVoiceRecord(master.Get<MstAudioVoiceCharaRecord>(), 11082, name)) << name;
    }
}

TEST(SoundRows, WhoeverFightsIsHeard)
{
    LoadDesignData(MasterdataAccessor::Instance());
    constexpr int64_t SecondWind = 1, Blow = 2, GreatBlow = 3, Beaten = 4, Hurt = 5;
    ExpectCries<MstPlayerStyleRecord, MstAudioVoiceStyleRecord>({SecondWind, Beaten, Hurt});
    ExpectCries<MstEnemyRecord, MstAudioVoiceEnemyRecord>({Blow, GreatBlow, Beaten});

    std::string clips;
    for (const auto& file : std::filesystem::directory_iterator("content/clips"))
        clips += ReadWholeFile(file.path()).value_or("");
    for (const int64_t tag : {SecondWind, Blow, GreatBlow, Beaten, Hurt})
        EXPECT_NE(clips.find("\"Audio\": 2, \"Id\": " + std::to_string(tag) + "}"), clips.npos) << tag;
}
