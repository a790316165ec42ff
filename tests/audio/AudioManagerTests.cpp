#include "audio/AudioManager.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/Template.hpp"
#include "records/master/audio.hpp"
#include "tests/audio/AudioFixture.hpp"
#include "tests/Parse.hpp"

using namespace App;

namespace
{

constexpr int64_t Title = 1, Home = 2, Camp = 3, NoFile = 4;

template <class Record>
void SetTable(const char* rows)
{
    MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<Record>::Info, rows));
}

// With the game's own sounds.
class AudioManagerTest : public AudioTest
{
protected:
    void SetUp() override
    {
        AudioTest::SetUp();
        AssetManager::Instance()->LoadSelectors.clear();
        (new SceneObject("Audio"))->Add<AudioManager>();
        AudioManager::Initialize();
        SetTable<MstAudioFileRecord>(R"([
            {"id": 10, "audio_type": 10, "acb": "SystemBgm", "awb": "SystemBgm"},
            {"id": 20, "audio_type": 20, "acb": "Bgm_Home", "awb": "Bgm_Home"},
            {"id": 30, "audio_type": 20, "acb": "Bgm_Camp01", "awb": "Bgm_Camp01"},
            {"id": 40, "audio_type": 20, "acb": "Bgm_Home", "awb": " "},
            {"id": 50, "audio_type": 23, "acb": "Voice_Phrases", "awb": "Voice_Phrases"}])");
        SetTable<MstAudioBgmRecord>(R"([
            {"id": 1, "cue_name": "Bgm_Title", "file_id": 10}, {"id": 2, "cue_name": "Bgm_Home", "file_id": 20},
            {"id": 3, "cue_name": "Bgm_Camp01", "file_id": 30}, {"id": 4, "cue_name": "Bgm_Home", "file_id": 40}])");
        SetTable<MstAudioVoiceCharaRecord>(R"([
            {"id": 7, "cue_name": "Voice11013_DestinyChoice_KeyCharacter", "file_id": 50, "chara_id": 11013}])");
        SetTable<MstAudioVoiceEnemyRecord>(R"([
            {"id": 8, "cue_name": "Voice11013_DestinyChoice_KeyCharacter", "file_id": 50, "enemy_id": 1}])");
    }
    void TearDown() override
    {
        AudioManager::StopAll();
        AudioManager::StopAndClearBundle();
        RunFrames(1);
        AudioTest::TearDown();
    }
};

} // namespace

TEST_F(AudioManagerTest, FindsSoundsByTheirRows)
{
    const auto title = AudioManager::PlayBgm(Title);
    EXPECT_EQ(AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title), title);
    RunFrames(10);
    EXPECT_EQ(title->Status(), PlayStatus::Playing);
    const auto home = AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
    RunFrames(40);
    EXPECT_EQ(title->Status(), PlayStatus::Removed); // built in or downloaded, there is one tune at a time
    EXPECT_EQ(home->Status(), PlayStatus::Playing);
    EXPECT_TRUE(AudioManager::IsSamePlayBgm(Home));
    EXPECT_FALSE(AudioManager::IsSamePlayBgm(Camp));
    home->Pause();
    AudioManager::PlayBgm(Home);
    EXPECT_GT(RunFrames(10), 0.01f); // whoever asks for the music hears it

    EXPECT_FALSE(AudioManager::PlayBgm(NoFile));
    EXPECT_FALSE(AudioManager::PlayBgm(99));
    EXPECT_FALSE(AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_OP));
    EXPECT_FALSE(AudioManager::PlayVoice(11013, VoiceMap::BundleCharaCue::BondsUp));
    EXPECT_TRUE(AudioManager::PlayVoice(11013, VoiceMap::BundleCharaCue::DestinyChoice_KeyCharacter));

    AudioManager::CrossFadeBgm(Camp, 0.5f);
    RunFrames(20);
    EXPECT_EQ(home->Status(), PlayStatus::Removed);
    EXPECT_TRUE(AudioManager::IsSamePlayBgm(Camp));
}

TEST_F(AudioManagerTest, ATapGivesWayToWhatItDoes)
{
    using enum SeMap::SystemType;
    AudioManager::PlaySe(Close);
    RunFrames(20); // the sheet is there
    const auto former = AudioManager::PlaySe(Tap);
    RunFrames(1);
    const auto tap = AudioManager::PlaySe(Tap), refusal = AudioManager::PlaySe(Lock);
    EXPECT_EQ(former->Status(), PlayStatus::Playing);
    EXPECT_EQ(tap->Status(), PlayStatus::Removed);
    EXPECT_EQ(refusal->Status(), PlayStatus::Playing);
}

TEST_F(AudioManagerTest, NobodyTalksOverThemselves)
{
    const auto say = []
    { return AudioManager::PlayVoice(11013, VoiceMap::BundleCharaCue::DestinyChoice_KeyCharacter); };
    const auto first = say();
    RunFrames(10);
    EXPECT_EQ(first->Status(), PlayStatus::Playing);
    const auto second = say();
    RunFrames(1);
    EXPECT_EQ(first->Status(), PlayStatus::Removed);
    EXPECT_EQ(second->Status(), PlayStatus::Playing);
}

TEST_F(AudioManagerTest, TheMusicOfAMapComesBack)
{
    AudioManager::PlayBgm(Camp);
    AudioManager::SaveBundleBgmPlayInfo();
    AudioManager::StopBgmAll();
    AudioManager::SaveBundleBgmPlayInfo(); // nothing plays: keeps the camp's
    AudioManager::PlayBgm(Home);
    AudioManager::PlayBgm(Title);
    AudioManager::PlayBundleBgmBySaveInfo(BgmMap::BundleCue::Bgm_Home);
    EXPECT_TRUE(AudioManager::IsSamePlayBgm(Camp));
    EXPECT_FALSE(AudioManager::IsSamePlayBgm(Title)); // built in, and still no second tune
    AudioManager::ClearSavePlayInfo();
    AudioManager::PlayBundleBgmBySaveInfo(BgmMap::BundleCue::Bgm_Home);
    EXPECT_TRUE(AudioManager::IsSamePlayBgm(Home));
}

TEST_F(AudioManagerTest, MutedKindsAreSilentAndTheOthersAreHeard)
{
    AudioManager::SetVolumeBgm(0);
    AudioManager::PlayBgm(Home);
    EXPECT_EQ(RunFrames(30), 0);
    AudioManager::PlaySe(SeMap::SystemType::Fix);
    EXPECT_GT(RunFrames(10), 0.1f);
    AudioManager::SetVolumeSe(0);
    AudioManager::PlaySe(SeMap::SystemType::Fix);
    RunFrames(1);
    EXPECT_EQ(RunFrames(10), 0);
    AudioManager::SetVolumeBgm(1);
    RunFrames(1);
    EXPECT_GT(RunFrames(30), 0.1f);
    AudioManager::SetVolumeSe(1);
}

TEST_F(AudioManagerTest, MusicStepsBackWhileSomethingElseCounts)
{
    AudioManager::PlayBgm(Home);
    const float full = RunFrames(60);
    AudioManager::PlayDucking();
    AudioManager::StopSeAll();
    RunFrames(10);
    EXPECT_LT(RunFrames(60), full * 0.6f);
    AudioManager::StopDucking();
    RunFrames(10);
    EXPECT_GT(RunFrames(60), full * 0.6f);
}

TEST_F(AudioManagerTest, MusicStepsBackUnderALineAndNotUnderARoar)
{
    AudioManager::SetVolumeVoice(0.001f); // the music alone counts
    const auto hear = [this](MstAudioVoiceCategoryEnum category, int64_t voice)
    {
        AudioManager::PlayBgm(Home, 1'000); // the same bars each time
        const auto status = AudioManager::PlayVoice(category, voice);
        RunFrames(10);
        const float music = RunFrames(20);
        EXPECT_EQ(status ? status->Status() : PlayStatus::Playing, PlayStatus::Playing);
        RunFrames(30);
        return music;
    };
    const float full = hear(MstAudioVoiceCategoryEnum::Chara, 99); // nobody
    EXPECT_LT(hear(MstAudioVoiceCategoryEnum::Chara, 7), full * 0.6f);
    EXPECT_GT(hear(MstAudioVoiceCategoryEnum::Enemy, 8), full * 0.9f);
    AudioManager::SetVolumeVoice(0);
    EXPECT_GT(hear(MstAudioVoiceCategoryEnum::Chara, 7), full * 0.9f) << "nobody hears the line";
    AudioManager::SetVolumeVoice(1);
}

TEST_F(AudioManagerTest, PlaysTheSoundsOfASequence)
{
    const auto director = Instantiate<Director>(
        ParseTemplate(R"({"name": "D", "Director": {"tracks": [{"name": "M", "music": 2, "at": [0.2]}]}})"));
    director->Play();
    RunFrames(3);
    EXPECT_FALSE(AudioManager::IsSamePlayBgm(Home));
    RunFrames(6);
    EXPECT_TRUE(AudioManager::IsSamePlayBgm(Home));
}
