/*
 * Checks how a player's keywords grow through a story, how they answer a question, and how their
 * pages and the notices are shown. The fixture fills the keyword tables, and its helpers make one
 * command for each step a word can take. Most of the tests write a story, start it with the words
 * already known, and read the result, the log or the last choice afterwards. Levels run through
 * all of it: 0 is unknown, 1 is heard, and from there a destiny word is written at 2 and deepened
 * to 3, while a normal word starts at 1.
 */
#include "drama/keyword/DramaKeywordCollect.hpp"
#include "drama/keyword/DramaNotification.hpp"
#include "drama/keyword/KeywordInfoWindow.hpp"
#include "records/master/keyword.hpp"
#include "tests/drama/StoryFixture.hpp"
#include "tests/Frames.hpp"

namespace
{

using Item = DramaCommandChoices::ItemType;

constexpr int64_t Lamp = 1, Oar = 2, Table = 3; // Oar is the other door's

class KeywordTest : public StoryFixture
{
protected:
    void SetUp() override
    {
        // The base class sets up first, and the tables are filled on top of that.
        StoryFixture::SetUp();
        auto& master = MasterdataAccessor::Instance();
        Put<MstKeywordRecord>(master,
            {{.Id = Lamp, .KeywordType = MstKeywordTypeEnum::Destiny, .RouteType = MstDestinyRouteTypeFlags::A},
                {.Id = Oar, .KeywordType = MstKeywordTypeEnum::Destiny, .RouteType = MstDestinyRouteTypeFlags::B},
                {.Id = Table, .KeywordType = MstKeywordTypeEnum::Normal}});
        // Lamp and Oar have no word for level 1, at which they have only been heard. Table has one
        // there, because it needs no hearing.
        Put<MstKeywordElementRecord>(master,
            {{.Id = Lamp, .Lv = 2, .Word = Text("Lamp")}, {.Id = Lamp, .Lv = 3, .Word = Text("Lamp")},
                {.Id = Oar, .Lv = 2, .Word = Text("Oar")}, {.Id = Table, .Lv = 1, .Word = Text("Table")}});
    }

    static Ref<DramaCommandData> Hear(int64_t first, int64_t second = 0)
    {
        return Make(DramaCommandType::KeywordRecognition,
            DramaCommandKeywordRecognition{.KeywordId01 = first, .KeywordId02 = second});
    }
    // Without isShown the page is left out, so the story runs through without waiting for a tap.
    static Ref<DramaCommandData> Collect(int64_t id, bool isShown = false)
    {
        return Make(
            DramaCommandType::KeywordCollect, DramaCommandKeywordCollect{.KeywordId = id, .IsSkipAnimation = !isShown});
    }
    static Ref<DramaCommandData> Deepen(int64_t id, int32_t before, int32_t after)
    {
        return Make(DramaCommandType::KeywordUpgrade,
            DramaCommandKeywordUpgrade{
                .KeywordId = id, .BeforeLevel = before, .AfterLevel = after, .IsSkipAnimation = true});
    }
    // The number beside each id is the lowest level at which the word can be given as an answer.
    static Ref<DramaCommandData> Recall(std::vector<std::pair<int64_t, int32_t>> words)
    {
        DramaCommandKeywordChoice choice;
        for (const auto& [id, level] : words)
            choice.Items.push_back(MakeRef<DramaCommandKeywordChoice::ChoiceData>(
                DramaCommandKeywordChoice::ChoiceData{.KeywordId = id, .Level = level}));
        return Make(DramaCommandType::KeywordChoice, choice);
    }

    // "1:0>1 2:1>2", and how many lines the log has
    std::string Told()
    {
        std::string told;
        // One entry for each step, not for each word: Lamp heard and then written gives "1:0>1
        // 1:1>2". A word that stays as it was has no entry, and "log 0" is then all that is told.
        for (const auto& word : DramaManager::Instance()->GetResult()->KeywordResults)
            told += std::to_string(word.KeywordId) + ":" + std::to_string(word.BeforeLevel) + ">"
                + std::to_string(word.CurrentLevel) + " ";
        return told + "log " + std::to_string(DramaSystem::Instance()->GetDramaLogger().GetLog().size());
    }
};

} // namespace

TEST_F(KeywordTest, WordsGrowStepByStep)
{
    using Mode = DramaSetting::PlayMode;
    // A step counts only from the level just before it. Collect does nothing for a Lamp that was
    // never heard, and a second Collect changes nothing and logs nothing. Deepen from 1 to 3 is
    // refused, since the word has to be written first. When a story is read again, both commands
    // are logged but no level changes, which gives "log 2" alone.
    struct
    {
        const char* What;
        std::vector<KeywordData> Known;
        Commands Story;
        const char* Told;
        Mode Play = Mode::Normal;
    } const cases[] = {
        {"heard for the first time", {}, {Hear(Lamp, Oar)}, "1:0>1 2:0>1 log 0"},
        {"heard again", {{.KeywordId = Lamp, .Lv = 2}}, {Hear(Lamp, Table)}, "log 0"},
        {"never heard", {}, {Collect(Lamp)}, "log 0"},
        {"heard and written", {}, {Hear(Lamp), Collect(Lamp), Collect(Lamp)}, "1:0>1 1:1>2 log 1"},
        {"needs no hearing", {}, {Collect(Table), Collect(Table)}, "3:0>1 log 1"},
        {"somebody's", {{.KeywordId = Lamp, .Lv = 2}}, {Deepen(Lamp, 2, 3), Deepen(Lamp, 2, 3)}, "1:2>3 log 1"},
        {"not written yet", {{.KeywordId = Lamp, .Lv = 1}}, {Deepen(Lamp, 1, 3)}, "log 0"},
        {"nobody knows it", {}, {Hear(9), Collect(9), Deepen(9, 2, 3)}, "log 0"},
        {"read again", {{.KeywordId = Lamp, .Lv = 3}}, {Collect(Lamp, true), Deepen(Lamp, 2, 3)}, "log 2",
            Mode::ReplayRead},
    };
    for (const auto& [what, known, story, told, play] : cases)
    {
        Restart();
        Write(story);
        Start({.Keywords = Records<KeywordData>(known), .Play = play});
        Play();
        EXPECT_EQ(Told(), told) << what;
    }
}

TEST_F(KeywordTest, AStoryTiesItsKnotsHoweverItIsTold)
{
    using Mode = DramaSetting::PlayMode;
    constexpr int64_t Gorm = 11011;
    // Other than the levels of words, a bond is reported in a replay, too.
    for (const Mode play : {Mode::Normal, Mode::ReplayRead})
    {
        Restart();
        Write({Make(DramaCommandType::BondPoint, DramaCommandBondPoint{.BondId = Gorm})});
        Start({.Play = play});
        Play();
        EXPECT_EQ(DramaManager::Instance()->GetResult()->BondTargets, List<int64_t>{Gorm});
    }
}

TEST_F(KeywordTest, AWordIsWrittenUntilItIsTappedAway)
{
    Write({Say("a"), Collect(Table, true), Say("b")});
    Start();
    Finish(DramaManager::Instance()->PlayDrama());
    const auto page = DramaSystem::Instance()->DramaKeywordCollect();
    // The page opens some frames after the story has started, so the test waits for the first
    // frame in which it is active.
    while (!page->GetSceneObject()->IsActive())
        FrameLoop::RunFrame();
    page->OnTap(); // too early to count
    // These frames show two things at once: the early tap was dropped and not kept for later, and
    // the page doesn't close by itself.
    RunFrames(300);
    EXPECT_TRUE(page->GetSceneObject()->IsActive()) << "it waits, however long that takes";
    page->OnTap();
    RunFrames(90);
    EXPECT_FALSE(page->GetSceneObject()->IsActive());
    // Only the word is looked for, as its time depends on the frames that were run by hand.
    EXPECT_NE(Remarks::Told.find("b "), std::string::npos) << Remarks::Told;
}

TEST_F(KeywordTest, WhoSkipsAnswersWithTheFirstKnownWord)
{
    // The question asks for Lamp at level 3 or Oar at level 2. Lamp at 2 is not enough, Oar at 3
    // is more than enough, and as Oar is the second item the answer is Item01.
    struct
    {
        const char* What;
        std::vector<KeywordData> Known;
        Item Answer;
    } const cases[] = {
        {"none is known", {}, Item::None},
        {"not well enough", {{.KeywordId = Lamp, .Lv = 2}}, Item::None},
        {"the second one", {{.KeywordId = Lamp, .Lv = 2}, {.KeywordId = Oar, .Lv = 3}}, Item::Item01},
    };
    for (const auto& [what, known, answer] : cases)
    {
        Restart();
        Write({Recall({{Lamp, 3}, {Oar, 2}}), Say("a")});
        Start({.Keywords = Records<KeywordData>(known)});
        Finish(DramaManager::Instance()->PlayDrama());
        RunFrames(60);
        // If a word can be given, the story waits and "a" is not told yet. If none can, the
        // question is passed over and "a" is told before anybody skips.
        EXPECT_EQ(Remarks::Told.empty(), answer != Item::None) << what << ": only a known word is worth a question";
        DramaSystem::Instance()->GetSetting()->Skip();
        // The limit lets a story that hangs fail at the next check instead of running forever.
        for (int i = 0; i < 300 && !DramaManager::Instance()->IsDramaFinished(); ++i)
            FrameLoop::RunFrame();
        EXPECT_EQ(DramaSystem::Instance()->GetLastChoiceItem(), answer) << what;
    }
}

TEST_F(KeywordTest, AWordThatIsSomebodysHasAPageForWhatItWas)
{
    auto& master = MasterdataAccessor::Instance();
    // Lamp gets another word at level 3 here, so that the page before and the page after can be
    // told apart.
    Put<MstKeywordElementRecord>(master,
        {{.Id = Lamp, .Lv = 1, .Word = Text("…")}, {.Id = Lamp, .Lv = 2, .Word = Text("Lamp")},
            {.Id = Lamp, .Lv = 3, .Word = Text("Light")}, {.Id = Table, .Lv = 1, .Word = Text("Table")}});
    const auto window = Instantiate<KeywordInfoWindow>(Template::Find("drama/KeywordInfoWindow"), _canvas);
    // A button's text is a label below the button, so a label is also found by the name of its
    // parent. The handle is empty if there is none, which is how the test sees that a button is
    // missing.
    const auto find = [&](const char* name)
    {
        for (const auto& label : window->GetSceneObject()->GetAllInChildren<Label>())
            if (label->GetSceneObject()->Name == name || label->GetSceneObject()->Parent()->Name == name)
                return label;
        return Handle<Label>();
    };
    struct
    {
        const char* What;
        int64_t Id;
        int32_t Level;
        const char *Page, *Before, *After, *Other; // what a tap on the other one leads to
    } const cases[] = {
        {"somebody's", Lamp, 3, "Light", "Lamp", "Light", "Lamp"},
        {"written", Lamp, 2, "Lamp", "Lamp", "???", nullptr},
        {"heard", Lamp, 1, "…", "???", "???", nullptr},
        {"one that doesn't change", Table, 1, "Table", nullptr, nullptr, nullptr},
    };
    for (const auto& [what, id, level, page, before, after, other] : cases)
    {
        SCOPED_TRACE(what);
        // One window serves all rows, so each call also has to clear away what the row before has
        // left.
        window->Initialize(MakeRef<KeywordData>(KeywordData{.KeywordId = id, .Lv = level}), {});
        const auto isShown = [&](const char* word) { return find("TitleRubyText")->Text.starts_with(word); };
        EXPECT_TRUE(isShown(page)) << find("TitleRubyText")->Text;
        EXPECT_EQ(find("ButtonBefore") != nullptr, before != nullptr);
        if (before)
        {
            EXPECT_EQ(find("ButtonBefore")->Text, before);
            EXPECT_EQ(find("ButtonAfter")->Text, after);
        }
        // Taps whatever can be tapped except the button that closes the window. At level 3 this
        // leads from "Light" back to "Lamp"; in the other rows the page has to stay as it is.
        for (const auto& button : window->GetSceneObject()->GetAllInChildren<AppButton>())
            if (button->IsInteractable() && button->GetSceneObject()->Name != "CloseButton")
                button->OnClick();
        RunFrames(30);
        EXPECT_TRUE(isShown(other ? other : page)) << find("TitleRubyText")->Text;
    }
}

TEST_F(KeywordTest, NoticesComeOneAfterTheOtherAndHoldUpNobody)
{
    const auto notice = Make(DramaCommandType::Notification,
        DramaCommandNotification{.Notification = DramaCommandNotification::NotificationType::SpecialEpisode});
    // The delay of 7 seconds keeps the story going until both notices, three seconds each, have
    // been shown.
    Write({notice, notice, Say("a"), Say("b", 7)});
    Start();
    Finish(DramaManager::Instance()->PlayDrama());
    const auto shown = DramaSystem::Instance()->DramaNotification()->GetSceneObject()->Children().front();
    float seconds = 0;
    while (!DramaManager::Instance()->IsDramaFinished())
    {
        FrameLoop::RunFrame();
        // Adds up the time in which the notice is seen. Two that ran at once would come to about 3
        // seconds instead of 6.
        if (shown->IsActive())
            seconds += Clock::DeltaTime();
    }
    EXPECT_NEAR(seconds, 6, 0.3) << "three each";
    EXPECT_EQ(Remarks::Told, "a 0.0, b 7.0");
}
