#include "base/SafeFile.hpp"
#include "drama/talk/DramaChoices.hpp"
#include "tests/drama/StoryFixture.hpp"

#include <filesystem>

namespace
{

class AllStoriesTest : public StoryFixture
{
protected:
    static void TapFirst(SceneObject* panel)
    {
        for (const auto& button : panel->GetAllInChildren<AppButton>())
            if (button->IsInteractable())
                return button->OnClick();
    }

    // What has come of it, apart from how it was read.
    std::string Read(bool skips)
    {
        DramaControls::Known() = _ownControls;
        Start();
        Finish(DramaManager::Instance()->PlayDrama());
        if (skips)
            DramaSystem::Instance()->GetSetting()->Skip();
        for (int frame = 0; frame < 9000 && !DramaManager::Instance()->IsDramaFinished(); ++frame)
        {
            FrameLoop::RunFrame();
            if (frame % 3 == 0)
            {
                DramaSystem::Instance()->DramaTalk()->OnTap();
                TapFirst(DramaSystem::Instance()->DramaChoices()->GetSceneObject());
            }
        }
        const auto result = DramaManager::Instance()->GetResult();
        if (!result)
            return "it waits for ever";
        std::string come = result->ChoiceReadData + "/" + std::to_string(int(result->ChoiceDestinyRoute));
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
};

} // namespace

TEST_F(AllStoriesTest, ComeToTheSameReadOrSkipped)
{
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folders::BuiltIn() + "/stories"))
    {
        if (entry.path().extension() != ".bytes")
            continue;
        _file = ReadWholeFile(entry.path()).value_or("");
        const std::string read = Read(false);
        TearDown();
        SetUp();
        EXPECT_EQ(Read(true), read) << entry.path();
        TearDown();
        SetUp();
        ++count;
    }
    EXPECT_GT(count, 70) << "in two languages";
}
