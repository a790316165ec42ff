/*
 * Plays a story made of one question and one line, and checks what an answer leaves behind: the
 * last choice, the drama flags, the result and the log. Begin starts the story, frames are run
 * until the panel is up, and then a button is tapped or the story is skipped. The line "on" after
 * the question shows whether the story still waits.
 */
#include "drama/talk/DramaChoices.hpp"
#include "tests/drama/StoryFixture.hpp"
#include "tests/Frames.hpp"

namespace
{

class ChoicesTest : public StoryFixture
{
protected:
    using Item = DramaCommandChoices::ItemType;

    // Answer 1 sets flag 11 and is remembered as 1, answer 2 sets 12.
    static Ref<DramaCommandData> Ask(int answers, bool isImportant = false)
    {
        DramaCommandChoices choices{.IsImportantChoice = isImportant};
        // Answer 2, for example, sets flag 12. The marks in the message give way to the hero's
        // name, so it is logged as "Tarry 2".
        for (int i = 1; i <= answers; ++i)
            choices.Items.push_back(MakeRef<DramaChoiceData>(
                DramaChoiceData{.DramaFlagId = 10 + i, .Message = Text("※※ " + std::to_string(i)), .ReadId = i}));
        return Make(DramaCommandType::Choices, choices);
    }
    void Begin(const Ref<DramaCommandData>& question, std::vector<int64_t> flags = {})
    {
        Write({question, Say("on")});
        Start({.HeroName = "Tarry", .DramaFlags = std::move(flags)});
        Finish(DramaManager::Instance()->PlayDrama());
    }
    static std::vector<Handle<AppButton>> Buttons() // that can be tapped
    {
        auto buttons = DramaSystem::Instance()->DramaChoices()->GetSceneObject()->GetAllInChildren<AppButton>();
        // Buttons that can't be tapped are dropped. An empty list after the answer thus means that
        // nobody can answer twice, even if the panel is still there.
        std::erase_if(buttons, [](const auto& button) { return !button->IsInteractable(); });
        return buttons;
    }
    static std::string Log()
    {
        std::string log;
        // std::get throws if an entry is not a ChoiceLog, so this fits only stories that log
        // nothing but answers.
        for (const auto& unit : DramaSystem::Instance()->GetDramaLogger().GetLog())
            log += std::get<DramaLogger::ChoiceLog>(unit).Message;
        return log;
    }
};

} // namespace

TEST_F(ChoicesTest, TheTappedAnswerCounts)
{
    for (const auto& [answers, tapped, log] :
        {std::tuple(2, 1, "Tarry 1"), std::tuple(2, 2, "Tarry 2"), std::tuple(1, 1, "Tarry 1")})
    {
        Restart();
        // With two answers the flag of the other one is set beforehand: 12 if answer 1 is tapped,
        // 11 if it is answer 2. The tap has to take it away again, as an earlier reading may have
        // left it.
        const int64_t lastTime = answers == 2 ? 13 - tapped : 0; // the other one
        Begin(Ask(answers, tapped == 2), {lastTime});
        RunFrames(60);
        EXPECT_EQ(Remarks::Told, "") << "the story waits";
        ASSERT_EQ(Buttons().size(), size_t(answers));
        Buttons()[size_t(tapped) - 1]->OnClick();
        RunFrames(60);
        EXPECT_EQ(Remarks::Told, "on 0.0");
        EXPECT_EQ(DramaSystem::Instance()->GetLastChoiceItem(), Item(tapped));
        EXPECT_TRUE(DramaManager::Instance()->HasDramaFlag(10 + tapped));
        EXPECT_FALSE(DramaManager::Instance()->HasDramaFlag(13 - tapped));
        const auto result = DramaManager::Instance()->GetResult();
        ASSERT_TRUE(result);
        EXPECT_EQ(result->DramaFlags, List<int64_t>{10 + tapped}) << "what is new";
        EXPECT_EQ(Log(), log);
        EXPECT_TRUE(Buttons().empty());
    }
}

TEST_F(ChoicesTest, NobodyWaitsForAnswersThatDontCome)
{
    Begin(Ask(0));
    RunFrames(10);
    EXPECT_EQ(Remarks::Told, "on 0.0");
}

TEST_F(ChoicesTest, ASkipTakesTheFirstAnswerAndTheWholePanel)
{
    Begin(Ask(2, true));
    RunFrames(60);
    ASSERT_EQ(Buttons().size(), 2u);
    // The question is open when the skip comes, so it has to be answered as well as closed.
    DramaSystem::Instance()->GetSetting()->Skip();
    RunFrames(5);
    EXPECT_EQ(DramaSystem::Instance()->GetLastChoiceItem(), Item::Item00);
    EXPECT_EQ(Log(), "Tarry 1");
    // Every picture that is still found fails by its own name, which tells what part of the panel
    // was left.
    for (const auto& image : DramaSystem::Instance()->DramaChoices()->GetSceneObject()->GetAllInChildren<Image>())
        ADD_FAILURE() << image->GetSceneObject()->Name << " is still there";
}
