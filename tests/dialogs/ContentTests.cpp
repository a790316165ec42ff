/*
 * Opens three kinds of dialog content from their templates, presses their buttons by name and
 * checks what is shown, what is reported and what is stored. The fixture instantiates a new
 * DialogManager for each test; Open puts a setting into it and keeps a handle to the dialog,
 * through which Find, IsShown and Press then reach the widgets. Each test walks through a table or
 * a pair of answers, and a round has to close its dialog before the next one opens, because Open
 * looks the dialog up by number 0.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ImageDialogContent.hpp"
#include "dialogs/TwitterMoveCheckDialogContent.hpp"
#include "dialogs/UseBookmarkCheckDialogContent.hpp"
#include "engine/Clock.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

class ContentTest : public testing::Test, public Tracked
{
protected:
    // Long enough for a dialog to finish opening; the tests also wait this long for a closing one
    // to be gone.
    static constexpr int Opening = 20; // frames

    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Clock::Start(true);
        Instantiate(Template::Find("dialogs/DialogManager"));
    }
    void TearDown() override
    {
        Scene::Clear();
        BackKey::ClearListener();
    }

    // Dialog numbers start at 0 and rise while others are open, so GetDialog(0) finds the new
    // dialog only if none is left from an earlier round.
    void Open(Ref<Dialog::Setting> setting)
    {
        DialogManager::OpenModeless(setting);
        RunFrames(Opening);
        _dialog = DialogManager::GetDialog(0);
    }
    SceneObject* Find(const char* name) const { return FindObjectInChildren(_dialog->GetSceneObject(), name); }
    bool IsShown(const char* name) const { return Find(name)->IsActive(); }
    // Calls the button's OnClick directly, so it works on a hidden button too.
    // PagesAreTurnedToTheLastOne needs this when it presses PageNext on the last page.
    void Press(const char* name)
    {
        Find(name)->Get<AppButton>()->OnClick();
        RunFrames(2);
    }

    Handle<Dialog> _dialog;
};

} // namespace

TEST_F(ContentTest, PagesAreTurnedToTheLastOne)
{
    using Mode = ImageDialogContent::Setting::OperationMode;
    const struct
    {
        Mode OpeMode;
        size_t Pages;
        // Name of the visible main button on each page, in page order. With Mode::Ok and three
        // pages it reads Next, Next, Ok, while YesNo shows Yes on every page.
        std::string Buttons; // page by page
    } cases[] = {{Mode::Ok, 1, "Ok "}, {Mode::Ok, 3, "Next Next Ok "}, {Mode::YesNo, 3, "Yes Yes Yes "}};
    for (const auto& [mode, count, buttons] : cases)
    {
        std::string told, shown;
        ImageDialogContent::Setting pages{.OpeMode = mode, .Sprites = std::vector<std::string>(count, "ui/dot")};
        // The callback writes down the button type, so that after paging through it can be checked
        // that turning pages reported nothing.
        pages.OnClick = {this, [&told](Dialog::ButtonType type) { told += std::string(NameOf(type)) + " "; }};
        const auto setting = MakeRef<Dialog::Setting>("Help", "dialogs/ImageDialogContent");
        setting->InitializeContent<ImageDialogContent>(pages);
        Open(setting);
        // A single page has no Close button; it appears from two pages on.
        EXPECT_EQ(IsShown("Close"), count > 1);
        for (size_t page = 0; page < count; ++page)
        {
            EXPECT_EQ(IsShown("PageBack"), page > 0);
            EXPECT_EQ(IsShown("PageNext"), page + 1 < count);
            for (const char* button : {"Ok", "Next", "Yes"})
                if (IsShown(button))
                    shown += std::string(button) + " ";
            // Turns to the page that the next round of the loop examines. On page 3 of 3 the press
            // must change nothing, or the final Ok or Yes below would not be there to close the
            // dialog.
            Press("PageNext"); // nothing on the last one
        }
        EXPECT_EQ(shown, buttons);
        Press(mode == Mode::Ok ? "Ok" : "Yes");
        // The log holds exactly one word, so neither Next nor PageNext was passed on to the
        // caller.
        EXPECT_EQ(told, mode == Mode::Ok ? "Ok " : "Yes ");
        RunFrames(Opening);
        // The handle turns false once the dialog has been destroyed, which happens after the
        // closing movement.
        EXPECT_FALSE(_dialog);
    }
}

TEST_F(ContentTest, OnlyAYesRemembersTheTick)
{
    for (const bool isYes : {false, true})
    {
        bool hasLeft = false;
        // This setting is static and outlives a round, so it is put back before each one.
        GameSetting::SkipTwitterMoveCheck = false;
        const auto setting = MakeRef<Dialog::Setting>("Leave", "dialogs/TwitterMoveCheckDialogContent");
        setting->ButtonSet = Dialog::ButtonSetType::YesNo;
        // The content object exists only once the dialog has been built, so its OnTapYes is
        // attached from this hook and not before opening.
        setting->OnSetupCustomContent = {this, [this, &hasLeft](SceneObject* content)
            { content->Get<TwitterMoveCheckDialogContent>()->OnTapYes = {this, [&hasLeft] { hasLeft = true; }}; }};
        Open(setting);
        EXPECT_FALSE(IsShown("On"));
        Press("Box");
        EXPECT_TRUE(IsShown("On"));
        // The box is ticked in both rounds. With No the tick is dropped and the setting stays
        // false; with Yes it is stored and OnTapYes is called.
        Press(isYes ? "Yes" : "No");
        EXPECT_EQ(hasLeft, isYes);
        EXPECT_EQ(GameSetting::SkipTwitterMoveCheck, isYes);
        RunFrames(Opening);
        EXPECT_FALSE(_dialog);
    }
}

TEST_F(ContentTest, ARibbonTellsWhatItOpensAndWhatIsLeft)
{
    using MapStatus = CalcBookmark::CalcResult::MapStatusEnum;
    FakePlayer player;
    player.Data.Maps = Records<MapData>({{.MapId = 40, .Difficulty = MstQuestDifficultyEnum::Origin, .Clear = true}});
    player.Data.WorldLayers = Records<WorldLayerData>({{.WorldLayerId = 4}});
    QueryContext::CurrentPlayer = &player;
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    // The layer's name is put into the BookmarkName text: "of {0}" becomes "of First Ebb".
    Put<MstWorldLayerRecord>(
        master, {{.Id = 4, .LayerName = "First Ebb", .LayerType = MstWorldLayerTypeEnum::MainStory}});
    Put<MstMapRecord>(master, {{.Id = 40, .WorldLayerId = 4, .QuestDifficultyType = MstQuestDifficultyEnum::Origin}});
    Put<MstMessageRecord>(master,
        {{.MsgType = MstMessageTypeEnum::QuestionMark, .Ja = "?"},
            {.MsgType = MstMessageTypeEnum::BookmarkName, .Ja = "of {0}"},
            {.MsgType = MstMessageTypeEnum::AnotherRecommendLevelUnknown, .Ja = "unknown"},
            {.MsgType = MstMessageTypeEnum::AnotherRecommendLevel, .Ja = "level {0}"}});

    // One row for each state of the other map and number of bookmarks held. The second row has 3
    // of them, so it expects "3" before use and "2" after; the first has 0, so the ribbon is
    // hidden and its texts are empty.
    const struct
    {
        MapStatus Another;
        int64_t Count;
        std::string Level, Opens, Name, Before, After;
    } cases[] = {{MapStatus::Lock, 0, "level 1", "StoryReplay", "", "", ""},
        {MapStatus::Lock, 3, "level 1", "StoryReplay", "of First Ebb", "3", "2"},
        {MapStatus::Clear, 1, "unknown", "SinOpen", "of First Ebb", "1", "0"}};
    for (const auto& [another, count, level, opens, name, before, after] : cases)
    {
        // The player's count is replaced before the dialog opens, since the texts are checked
        // without any later refresh.
        player.Data.Bookmarks = Records<BookmarkData>({{.WorldLayerId = 4, .CurrentCnt = count}});
        const auto result = MakeRef<CalcBookmark::CalcResult>();
        result->WorldLayerId = 4;
        result->Another = another;
        const auto setting = MakeRef<Dialog::Setting>("Ribbon", "dialogs/UseBookmarkCheckDialogContent");
        setting->InitializeContent<UseBookmarkCheckDialogContent>(UseBookmarkCheckDialogContent::Setting{result});
        Open(setting);
        EXPECT_EQ(TextOf(_dialog, "Top"), "?");
        EXPECT_EQ(TextOf(_dialog, "Level"), level);
        EXPECT_EQ(IsShown("StoryReplay"), opens == "StoryReplay");
        EXPECT_EQ(IsShown("SinOpen"), opens == "SinOpen");
        EXPECT_EQ(IsShown("Ribbon"), count > 0);
        EXPECT_EQ(TextOf(_dialog, "Name"), name);
        // Both numbers are compared in one string, such as "3>2"; with no bookmark it is just ">".
        EXPECT_EQ(TextOf(_dialog, "Before") + ">" + TextOf(_dialog, "After"), before + ">" + after);
        // Ends the round without pressing a button, and the frames after it let the dialog go so
        // that the next one gets number 0 again.
        _dialog->ForceClose();
        RunFrames(Opening);
    }
}
