#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"
#include "engine/sound/CueSheet.hpp"
#include "records/audio/cues.hpp"
#include "tests/DesignData.hpp"

#include <gtest/gtest.h>

#include <map>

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

} // namespace

TEST(SoundRows, AllCanBeHeard)
{
    LoadDesignData(MasterdataAccessor::Instance());
    ExpectSounds<MstAudioBgmRecord>("Bgm");
    ExpectSounds<MstAudioAmbRecord>("Amb");
    ExpectSounds<MstAudioSeRecord>("Se");
    ExpectSounds<MstAudioVoiceCharaRecord>("Voice");
    ExpectSounds<MstAudioVoiceStyleRecord>("Voice");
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
