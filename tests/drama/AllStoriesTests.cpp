/*
 * Plays the drama scenes of the master tables to their end, once by tapping and once by skipping,
 * and expects the same outcome both times. ReadAll loads the tables, opens the managers and assets
 * for a language and calls Read twice for a scene; Read gathers the result into one string that
 * can be compared. On the way it measures the texts shown and puts the result to the server's own
 * rules for what a story can give. A last case asks those rules alone whether the keywords can be
 * learned in full.
 */
#include "audio/AudioManager.hpp"
#include "drama/keyword/DramaKeywordCollect.hpp"
#include "drama/keyword/DramaKeywordUpgrade.hpp"
#include "drama/talk/DramaChoices.hpp"
#include "engine/Platform.hpp"
#include "hub/DataManager.hpp"
#include "records/master/keyword.hpp"
#include "server/game/StoryReports.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/DesignData.hpp"
#include "tests/drama/StoryFixture.hpp"
#include "tests/GameAssets.hpp"

#include <set>

namespace
{

// With all that they show and let hear. An error in the log is one of the test.
class AllStoriesTest : public StoryFixture
{
protected:
    void ReadAll(const std::string& language, const std::string& tables)
    {
        LoadDesignData(MasterdataAccessor::Instance(), tables);
        Open(language);
        int count = 0;
        // The row with id 0 is passed over, as it is no scene to play.
        for (const auto& scene : MasterdataAccessor::Instance().Get<MstDramaSceneRecord>())
            if (scene.Id)
            {
                const std::string read = Read(scene.Id, false);
                EXPECT_EQ(Read(scene.Id, true), read) << scene.Id;
                ++count;
            }
        // Keeps the case from passing on tables that are empty or nearly so.
        EXPECT_GT(count, 35);
    }

    void Open(const std::string& language)
    {
        DramaControls::Known() = _ownControls;
        // The managers are added before AudioManager::Initialize and OpenGameAssets, which work
        // with what stands in the scene.
        auto* managers = new SceneObject("GameManagers");
        managers->Add<AssetBundleManager>();
        managers->Add<MasterdataManager>();
        managers->Add<DataManager>();
        managers->Add<AudioManager>();
        AudioManager::Initialize();
        ErrorManager::Instance()->SetCallback({this, &AllStoriesTest::GiveUp});
        OpenGameAssets(language);
    }
    Routine GiveUp(ErrorManager::Controller controller)
    {
        for (const auto& error : controller.Errors)
            ADD_FAILURE() << error->ErrorMessage();
        controller.AbortAll();
        // Without co_return this is a plain function, not a coroutine: its body runs when it is
        // called, and the empty Routine leaves nothing to wait for.
        return {};
    }

    // Presses one button at most and does nothing while none takes input, so it can be called in
    // each frame. Both ways of reading thus take the first open choice, which they must for their
    // results to be alike.
    static void TapFirst(SceneObject* panel)
    {
        for (const auto& button : panel->GetAllInChildren<AppButton>())
            if (button->IsInteractable())
                return button->OnClick();
    }

    void ExpectThatItFits(const Handle<App::DramaTalkWindow>& window)
    {
        for (const auto& label : window->GetSceneObject()->GetAllInChildren<Label>())
        {
            // A text is measured the first time it is seen in a case. This saves work, as the
            // windows are looked at in each frame and the scenes are played twice.
            if (!_seenTexts.insert(label->Text).second)
                continue;
            const Vector2 room = label->GetRect()->GetRect().Size(), size = label->Layout().Size;
            // One unit of overhang is allowed in either direction.
            if (size.X > room.X + 1 || size.Y > room.Y + 1)
                ADD_FAILURE() << size.X << " x " << size.Y << " in " << room.X << " x " << room.Y << ": "
                              << label->Text;
        }
    }

    // The server's rules are given the ids that the client reports and must hand all of them back;
    // an id that they strike out makes the lists differ.
    void ExpectThatTheServerBelieves(const DramaResult& result)
    {
        const int64_t id = result.DramaSceneId;
        EXPECT_EQ(_reports.GetStills(id, result.StillIds), result.StillIds) << id;
        EXPECT_EQ(_reports.GetKnots(id, result.BondTargets), result.BondTargets) << id;
        EXPECT_EQ(_reports.GetEvents(id, result.DramaEvents), result.DramaEvents) << id;
        for (const int64_t flag : result.DramaFlags)
            EXPECT_TRUE(_reports.HasFlag(id, flag)) << id << " gives " << flag;
        // The server is told that just this scene has been read, and the level it then allows must
        // be no lower than the one the client reached.
        for (const auto& word : result.KeywordResults)
            EXPECT_GE(
                _reports.GetWordLevel(word.KeywordId, [id](int64_t scene) { return scene == id; }), word.CurrentLevel)
                << id << " gives " << word.KeywordId;
    }

    // What has come of it, apart from how it was read.
    std::string Read(int64_t dramaSceneId, bool skips)
    {
        Start({.DramaId = dramaSceneId});
        Finish(DramaManager::Instance()->PlayDrama());
        // Skipping is switched on before the first frame of the loop, which goes on tapping, so
        // that choices are answered in this way of reading too.
        if (skips)
            DramaSystem::Instance()->GetSetting()->Skip();
        // The limit ends the loop for a story that doesn't finish; without a result, Read then
        // returns a sentence in place of the outcome.
        for (int frame = 0; frame < 9000 && !DramaManager::Instance()->IsDramaFinished(); ++frame)
        {
            FrameLoop::RunFrame();
            const auto drama = DramaSystem::Instance();
            // Taps go to all the controls in each frame, without asking which of them is waiting
            // for one.
            drama->DramaTalk()->OnTap();
            ExpectThatItFits(drama->DramaTalk()->CurrentWindow());
            drama->DramaKeywordCollect()->OnTap();
            drama->DramaKeywordUpgrade()->OnTap();
            TapFirst(drama->DramaChoices()->GetSceneObject());
        }
        // Fetched before the drama is unloaded, and checked once that is done.
        const auto result = DramaManager::Instance()->GetResult();
        Finish(DramaManager::Instance()->UnloadDrama());
        if (!result)
            return "it waits for ever";
        ExpectThatTheServerBelieves(*result);
        std::string come = result->ChoiceReadData + "/" + std::to_string(int(result->ChoiceDestinyRoute));
        // The ids are joined in the order in which they were reported, so another order counts as
        // another outcome.
        for (const auto* ids : {&result->DramaFlags, &result->DramaEvents, &result->BondTargets, &result->StillIds})
        {
            come += "/";
            for (const int64_t id : *ids)
                come += std::to_string(id) + " ";
        }
        for (const auto& word : result->KeywordResults)
            come += "/" + std::to_string(word.KeywordId) + ":" + std::to_string(word.CurrentLevel);
        return come;
    }

    const Server::StoryReports _reports{Engine::Folders::BuiltIn() + "/tables"};
    std::set<std::string> _seenTexts;
};

} // namespace

TEST_F(AllStoriesTest, ComeToTheSameReadOrSkipped) { ReadAll("En", "en"); }
TEST_F(AllStoriesTest, ComeToTheSameInJapanese) { ReadAll("Ja", "ja"); }

TEST_F(AllStoriesTest, LeaveNoWordHalfKnown)
{
    LoadDesignData(MasterdataAccessor::Instance(), "en");
    // With each scene taken as read, the level the server gives must reach that of each element,
    // or a part of a word could never be unlocked.
    for (const auto& element : MasterdataAccessor::Instance().Get<MstKeywordElementRecord>())
        EXPECT_GE(_reports.GetWordLevel(element.Id, [](int64_t) { return true; }), element.Lv) << element.Word;
}
