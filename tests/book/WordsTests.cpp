/*
 * Checks the book of words, first its rules and then what is seen of them. The tests of categories
 * and pages use a master table and a reader of their own, passed on in a context together with the
 * date, so no scene is needed. WordsTest fills the shared master data and builds a hub with a
 * player instead, for the word and list objects that it puts on a canvas. Its tests run frames
 * between the steps, because the words change through animations.
 */
#include "book/words/DestinyWord.hpp"
#include "book/words/KeywordCategory.hpp"
#include "book/words/KeywordList.hpp"
#include "book/words/WorldKeywords.hpp"
#include "dialogs/TapScreen.hpp"
#include "hub/DataManager.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/event.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

// Town serves as the id of a chapter, of a world layer and of a keyword set. These lie in separate
// tables, so they don't get in each other's way.
constexpr int64_t Town = 1000, Coast = 2000, Gorms = 2001, Season = 3001;

// One chapter of each kind: a town with its world layer, a coast with nothing further, a person's
// own story, and an event.
void PutChapters(MasterdataAccessor& master)
{
    Put<MstDramaChapterRecord>(master,
        {{.Id = Town, .WorldLayerId = Town}, {.Id = Coast}, {.Id = Gorms, .CharaId = 11011},
            {.Id = Season, .EventType = MstEventTypeEnum::CommonEvent, .EventId = 1}});
    // The event is on from the first of February to the first of March. The dates used below are
    // January, before it, February, at the very moment it starts, and April, after it.
    Put<MstCommonEventRecord>(master, {{.Id = 1, .Start = MakeTime(2026, 2, 1), .End = MakeTime(2026, 3, 1)}});
}

} // namespace

TEST(KeywordCategory, ShowsWhatHasWordsToShow)
{
    MasterdataAccessor master;
    PutChapters(master);
    // Each word belongs to one chapter, so holding a single word tells which kind of chapter opens
    // what.
    Put<MstKeywordSetRecord>(master,
        {{.Id = 1, .KeywordId = 1, .DramaChapter = Town}, {.Id = 2, .KeywordId = 2, .DramaChapter = Coast},
            {.Id = 3, .KeywordId = 3, .DramaChapter = Gorms}, {.Id = 4, .KeywordId = 4, .DramaChapter = Season}});
    Put<MstKeywordRecord>(master, {{.Id = 1}, {.Id = 2}, {.Id = 3}, {.Id = 4}});
    // The world's category opens with a word of the coast or of a person's story, but not with a
    // town's. The events are there while one is on, or afterwards for a player who has a word of
    // it: in April word 4 keeps them and word 1 does not.
    struct
    {
        const char* What;
        int64_t Keyword;
        int Month;
        bool IsWorldOpen, HasEvents;
    } const cases[] = {
        {"no word yet", 0, 1, false, false},
        {"a town's word", 1, 1, false, false},
        {"a word of the coast", 2, 1, true, false},
        {"a word of somebody's own story", 3, 1, true, false},
        {"while an event is on", 0, 2, false, true},
        {"when it is over, for who has its word", 4, 4, false, true},
        {"when it is over, for others", 1, 4, false, false},
    };
    for (const auto& [what, keyword, month, isWorldOpen, hasEvents] : cases)
    {
        SCOPED_TRACE(what);
        FakePlayer reader;
        // Nought stands for a reader without words.
        if (keyword)
            reader.Data.Keywords = Records<KeywordData>({{.KeywordId = keyword, .Lv = 1}});
        const QueryContext context = reader.Context(master, MakeTime(2026, month, 1));
        const auto categories = KeywordCategory::GetCategories(context);
        // A locked category is still listed, so the number changes with the events alone, from 2
        // to 3.
        EXPECT_EQ(categories.size(), hasEvents ? 3 : 2);
        EXPECT_EQ(categories[1].IsLock, !isWorldOpen);
        EXPECT_EQ(KeywordCategory::GetEventChapters(context).size(), hasEvents ? 1 : 0);
    }
}

TEST(WorldKeywords, FillPagesWithWhatThePlayerHas)
{
    MasterdataAccessor master;
    PutChapters(master);
    std::vector<MstKeywordSetRecord> sets;
    // Twenty words for each of the two chapters, with ids that don't meet: 200001 to 200020 and
    // 300101 to 300120. All words of a chapter share one set id.
    for (int64_t id = 1; id <= 20; ++id)
        for (const int64_t chapter : {Coast, Season})
            sets.push_back({.Id = chapter, .KeywordId = chapter * 100 + id, .DramaChapter = chapter});
    Put<MstKeywordSetRecord>(master, sets);
    // A page takes 16 words. Chapter 0 lists just what is held: 16 fill one page, 17 need a second
    // for the last one, and none give no page at all. An event lists all of its 20 words, so 3
    // held still make 16 and 4.
    struct
    {
        const char* What;
        int64_t Chapter;
        int Held;
        std::vector<size_t> Pages;
    } const cases[] = {
        {"none", 0, 0, {}},
        {"a full page", 0, 16, {16}},
        {"one more", 0, 17, {16, 1}},
        {"an event shows what is missing, too", Season, 3, {16, 4}},
    };
    for (const auto& [what, chapter, held, sizes] : cases)
    {
        SCOPED_TRACE(what);
        FakePlayer reader;
        // The reader gets as many words of the event as of the coast. Chapter 0 must leave those
        // of the event out, or twice the number would turn up.
        for (int i = 1; i <= held; ++i)
            for (const int64_t owner : {Coast, Season})
                reader.Data.Keywords.push_back(
                    MakeRef<KeywordData>(KeywordData{.KeywordId = owner * 100 + i, .Lv = 1}));
        // In January the event has not begun, yet its pages can be asked for.
        const QueryContext context = reader.Context(master, MakeTime(2026, 1, 1));
        std::vector<size_t> found;
        int known = 0;
        for (const auto& page : GetWorldKeywordPages(chapter, context))
        {
            found.push_back(page.size());
            // Words that are missing are on the pages with level 0, so the level tells them from
            // those that are held.
            known += int(std::ranges::count_if(page, [](const auto& word) { return word->Lv > 0; }));
        }
        EXPECT_EQ(found, sizes);
        EXPECT_EQ(known, held);
    }
}

// A town with two words that its Question needs, and one that brings people closer.
class WordsTest : public CanvasFixture
{
protected:
    static constexpr int64_t Lamp = 1, Oar = 2, Garlic = 3;

    void SetUp() override
    {
        CanvasFixture::SetUp();
        MasterdataAccessor& master = MasterdataAccessor::Instance();
        using enum MstKeywordTypeEnum;
        using Route = MstDestinyRouteTypeFlags;
        Put<MstKeywordRecord>(master,
            {{.Id = Lamp, .KeywordType = Destiny, .RouteType = Route::A, .LayoutId = 1},
                {.Id = Oar, .KeywordType = Destiny, .RouteType = Route::B, .LayoutId = 4},
                {.Id = Garlic, .KeywordType = Bond, .LayoutId = 100}});
        Put<MstKeywordLayoutRecord>(master,
            {{.Id = 1, .Name = Text("Question 1")}, {.Id = 4, .Name = Text("Question 4")},
                {.Id = 100, .Name = Text("word 1")}});
        Put<MstKeywordSetRecord>(master,
            {{.Id = Town, .KeywordId = Lamp}, {.Id = Town, .KeywordId = Oar}, {.Id = Town, .KeywordId = Garlic}});
        // A row for each level that a word can have: one for Garlic, three each for Lamp and Oar.
        std::vector<MstKeywordElementRecord> elements{{.Id = Garlic, .Lv = 1, .Word = Text("Garlic")}};
        for (const int64_t id : {Lamp, Oar})
            for (const int32_t level : {1, 2, 3})
                elements.push_back({.Id = id, .Lv = level, .Word = Text("word")});
        Put<MstKeywordElementRecord>(master, elements);
        Put<MstWorldLayerRecord>(master, {{.Id = Town, .KeywordSetId = Town}});

        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        const auto user = MakeRef<UserData>();
        user->Keywords = Records<KeywordData>(
            {{.KeywordId = Lamp, .Lv = 2}, {.KeywordId = Oar, .Lv = 3}, {.KeywordId = Garlic, .Lv = 1}});
        hub->Add<DataManager>()->SetDirectUserData(user, {});
    }
};

TEST_F(WordsTest, ANewWordIsShownAsItWasUntilItIsRevealed)
{
    using enum DestinyWord::WordType;
    // The level gives the type: 1 is Blank, 2 is Dead, and from 3 on the route of the word decides
    // between DestinyA and DestinyB. Before is the type one step lower. Level 5 counts as 3, so it
    // too comes from Dead. Level 0 is Unknown and has nothing to reveal.
    struct
    {
        int64_t Id;
        int32_t Level;
        DestinyWord::WordType Before, Now;
    } const cases[] = {
        {Lamp, 1, Unknown, Blank},
        {Lamp, 2, Blank, Dead},
        {Lamp, 3, Dead, DestinyA},
        {Oar, 3, Dead, DestinyB},
        {Oar, 5, Dead, DestinyB},
        {Garlic, 0, Unknown, Unknown},
    };
    for (const auto& [id, level, before, now] : cases)
    {
        SCOPED_TRACE(std::to_string(id) + " at level " + std::to_string(level));
        const auto keyword = MakeRef<KeywordData>(KeywordData{.KeywordId = id, .Lv = level});
        const auto word = Make<DestinyWord>("book/DestinyWord");
        // Without IsNew the word shows at once what it is now.
        word->Initialize({.Parent = _canvas, .Keyword = keyword});
        EXPECT_EQ(word->GetWordType(), now);
        if (level < 1)
            continue;

        // The same object is set up again, this time as new, and has to go back to the type
        // before.
        word->Initialize({.Parent = _canvas, .Keyword = keyword, .IsNew = true});
        EXPECT_EQ(word->GetWordType(), before);
        RunFrames(60);
        // An animation is started next, so the test ends here if the word isn't ready after 60
        // frames.
        ASSERT_TRUE(word->IsReady());
        // The animation follows from the type shown before: Blank turns to Dead, Dead to one of
        // the two destinies, and Unknown to Blank.
        word->Run(before == Blank ? word->PlayBadAnimation()
                : before == Dead  ? word->PlayEvolutionAnimation()
                                  : word->PlayDeathAnimation());
        RunFrames(90);
        // The type changes through the animation, and the mark for a new word goes with it.
        EXPECT_EQ(word->GetWordType(), now);
        EXPECT_FALSE(word->IsNew());
    }
}

TEST_F(WordsTest, NewWordsPlayByThemselvesAndWaitForATap)
{
    // Counts the frames until the tap is awaited, with the watched round at 0 and the skipped one
    // at 1.
    int frames[2] = {};
    for (const bool isSkipped : {false, true})
    {
        SCOPED_TRACE(isSkipped ? "skipped" : "watched");
        // Set again in each round, because the list empties the stored ids by the time it has
        // closed.
        AppPrefs::SetNewKeywordIds({Lamp, Garlic});
        int closed = 0;
        const auto list = Make<KeywordList>("book/KeywordList");
        list->Initialize({.Mode = WordList::Mode::NewKeywordGet,
                             .WorldLayerId = Town,
                             .NewKeywordList = {Lamp, Garlic},
                             .Parent = _canvas},
            {this, [&closed] { ++closed; }});
        // The type is passed as an empty argument, since a lambda with a template parameter can't
        // be called with the type in angle brackets.
        const auto find = [&]<class T>(std::type_identity<T>) { return _canvas->GetInChildren<T>(); };
        // The limit of 1000 frames keeps the test from hanging if the tap is never asked for; the
        // check after the loop then fails.
        while (!find(std::type_identity<TapScreen>()) && frames[isSkipped] < 1000)
        {
            RunFrames(1);
            ++frames[isSkipped];
            // The buttons are looked up again in each frame, so the one for skipping is pressed as
            // soon as it is there and as often as it stays.
            for (const auto& button : list->GetSceneObject()->GetAllInChildren<AppButton>())
                if (isSkipped && button->GetSceneObject()->Name == "SkipBlock")
                    button->OnClick();
        }
        const auto tap = find(std::type_identity<TapScreen>());
        ASSERT_TRUE(tap);
        // With all words shown, skipped or not, the list must still wait for the tap before it
        // reports that it is closed.
        EXPECT_EQ(closed, 0);
        for (const auto& button : tap->GetSceneObject()->GetAllInChildren<AppButton>())
            button->OnClick();
        RunFrames(3);
        EXPECT_EQ(closed, 1);
        EXPECT_TRUE(AppPrefs::GetNewKeywordIds().empty());
        // The callback refers to a variable of this round, and the next round searches the same
        // canvas, so the list has to be gone before either matters.
        list->GetSceneObject()->Destroy();
        RunFrames(1);
    }
    EXPECT_LT(frames[1], frames[0]);
}
