#include "audio/AudioManager.hpp"
#include "audio/CueLoadSelector.hpp"
#include "drama/talk/DramaChoices.hpp"
#include "engine/sound/Mixer.hpp"
#include "records/master/audio.hpp"
#include "records/master/chara.hpp"
#include "tests/drama/StoryFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/Texts.hpp"

namespace
{

// With the game's own sounds.
class SkipTest : public StoryFixture
{
protected:
    using Effect = DramaCommandEffect;
    static constexpr int64_t Home = 1, Camp = 2, Rain = 3, Crowd = 4;

    void SetUp() override
    {
        StoryFixture::SetUp();
        AssetManager::Instance()->LoadSelectors.push_back(MakeRef<CueLoadSelector>());
        (new SceneObject("Audio"))->Add<AudioManager>();
        AudioManager::Initialize();
        auto& master = MasterdataAccessor::Instance();
        const auto file = [](int64_t id, MstAudioTypeEnum type, const char* name)
        { return MstAudioFileRecord{.Id = id, .AudioType = type, .Acb = Text(name), .Awb = Text(name)}; };
        Put<MstAudioFileRecord>(master,
            {file(Home, MstAudioTypeEnum::BundleBgm, "Bgm_Home"), file(Camp, MstAudioTypeEnum::BundleBgm, "Bgm_Camp01"),
                file(Rain, MstAudioTypeEnum::BundleAmb, "Amb_Rain"),
                file(Crowd, MstAudioTypeEnum::BundleSe, "Se_Story")});
        Put<MstAudioBgmRecord>(master,
            {{.Id = Home, .CueName = Text("Bgm_Home"), .FileId = Home},
                {.Id = Camp, .CueName = Text("Bgm_Camp01"), .FileId = Camp}});
        Put<MstAudioSeRecord>(master, {{.Id = Crowd, .CueName = Text("Se_Story_Crowd"), .FileId = Crowd}});
        Put<MstAudioAmbRecord>(master, {{.Id = Rain, .CueName = Text("Amb_Rain"), .FileId = Rain}});
    }
    void TearDown() override
    {
        AudioManager::StopAll();
        AudioManager::StopAndClearBundle();
        FrameLoop::RunFrame();
        StoryFixture::TearDown();
    }

    static Ref<DramaCommandData> Music(int64_t id)
    {
        return Make(DramaCommandType::Effect,
            Effect{.Control = id ? Effect::ControlType::Play : Effect::ControlType::Stop,
                .Func = Effect::FunctionFlag::Bgm,
                .BgmId = id});
    }
    static Ref<DramaCommandData> Ambience(int64_t id)
    {
        return Make(DramaCommandType::Effect,
            Effect{.Control = id ? Effect::ControlType::Play : Effect::ControlType::Stop,
                .Func = Effect::FunctionFlag::Ambient,
                .AmbientId = id});
    }
    static Ref<DramaCommandData> Ask()
    {
        DramaCommandChoices choices;
        for (const char* answer : {"Yes", "No"})
            choices.Items.push_back(MakeRef<DramaChoiceData>(DramaChoiceData{.Message = Text(answer)}));
        return Make(DramaCommandType::Choices, choices);
    }

    static std::string Heard()
    {
        std::string heard = AudioManager::IsSamePlayBgm(Home) ? "home"
            : AudioManager::IsSamePlayBgm(Camp)               ? "camp"
                                                              : "";
        AudioManager::StopBgmAll();
        float peak = 0;
        for (int frame = 0; frame < 30; ++frame)
        {
            FrameLoop::RunFrame();
            std::vector<float> sound(SoundWave::Rate / 30 * 2);
            Mixer::Instance().Mix(sound);
            if (frame > 5) // the music has gone
                peak = std::max(peak, *std::ranges::max_element(sound));
        }
        return heard + (peak > 0.001f ? " rain" : "");
    }
};

} // namespace

TEST_F(SkipTest, SoundsAsIfTheStoryHadBeenRead)
{
    struct
    {
        const char* What;
        Commands Skipped;
        const char* Heard;
    } const cases[] = {
        {"the last tune", {Music(Home), Music(Camp)}, "camp"},
        {"none after silence", {Music(Home), Music(0)}, ""},
        {"ambience, too", {Ambience(Rain), Music(Home)}, "home rain"},
        {"until it stops", {Ambience(Rain), Ambience(0)}, ""},
    };
    for (const auto& [what, skipped, heard] : cases)
        for (const bool isToTheEnd : {false, true})
        {
            Restart();
            // A crowd murmurs on while the line is read, and is left behind, too.
            Commands story = {
                Make(DramaCommandType::Effect,
                    Effect{.Control = Effect::ControlType::Play, .Func = Effect::FunctionFlag::Se, .SeId = Crowd}),
                Line()};
            story.insert(story.end(), skipped.begin(), skipped.end());
            // Nobody else answers either of them.
            story.push_back(isToTheEnd ? Make(DramaCommandType::DestinyChoice, DramaCommandDestinyChoice()) : Ask());
            story.push_back(Line());
            Write(story);
            Start();
            Finish(DramaManager::Instance()->PlayDrama());
            RunFrames(30);
            (isToTheEnd ? DramaSystem::Instance()->GetSetting()->SkipToEnd
                        : DramaSystem::Instance()->GetSetting()->SkipToBranch) = true;
            RunFrames(120);
            EXPECT_EQ(Heard(), heard) << what << (isToTheEnd ? ", at the Question" : ", at an answer");
        }
}

TEST_F(SkipTest, TheLastLineStandsWheneverItIsSkipped)
{
    const auto say = [](const char* message, WaitCommandFlags waits = WaitFlagNone)
    { return Make(DramaCommandType::Talk, DramaCommandTalk{.CharaId = 1, .Message = Text(message)}, 0, waits); };
    for (int frame = 0; frame < 30;
        frame += 2) // after the first line: somebody comes, it scrolls, the next one is written
    {
        Restart();
        Put<MstCharaRecord>(MasterdataAccessor::Instance(), {{.Id = 1}});
        Write({say("Wet?"), Beside(5, 0.3f), say("Or dry?", WaitCommandFlags::Camera), Ask()});
        Start();
        Finish(DramaManager::Instance()->PlayDrama());
        RunFrames(30);
        const auto drama = DramaSystem::Instance();
        drama->DramaTalk()->OnTap();
        RunFrames(frame);
        drama->GetSetting()->SkipToBranch = true;
        RunFrames(120);
        const auto window = drama->DramaTalk()->CurrentWindow()->GetSceneObject();
        EXPECT_TRUE(TextOf(window, "Message").starts_with("Or dry?")) << frame;
        EXPECT_GT(App::FindObjectInChildren(window, "Message")->Get<Label>()->Tint.A, 0) << frame;
        EXPECT_EQ(drama->GetDramaLogger().GetLog().size(), 2u) << frame;
    }
}

TEST_F(SkipTest, HowStoriesAreReadIsKeptForTheNextStart)
{
    Write({Line()});
    Start();
    DramaSystem::Instance()->GetSetting()->ToggleAuto();
    Restart();
    EXPECT_TRUE(AppPrefs::GetDramaAuto());
}
