/*
 * Checks how DialogManager and its dialogs open, stack, answer and close. Callbacks, sounds and a
 * test content all append words to one string, and Frames runs the loop and hands that string over
 * while emptying it, so an expectation sees just what happened since the last call. Buttons are
 * pressed either directly through Press or by way of the event system with TapAt and PressBack.
 * Game time is stopped throughout, so whatever moves here has to run on unscaled time. Some tests
 * start a coroutine on a screen of their own to see when waiting for a dialog ends.
 */
#include "base/Enum.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ui/EventSystem.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

using ButtonType = Dialog::ButtonType;
using ButtonSet = Dialog::ButtonSetType;
using Cancel = Dialog::CancelOperationType;

// Points at the running fixture's log. TellingContent is created from a template and local screens
// have no access to the fixture, so they write through this pointer, which SetUp must set first.
std::string* Told = nullptr;
// Indexed by the numeric value of ButtonType, so the order here has to follow the enum.
const char* const ButtonNames[] = {"None", "Close", "No", "Yes", "Ok", "Next"};

// Writes down each call a dialog makes to its content, with the button that caused it, so that the
// order relative to the setting's own callbacks can be compared.
class TellingContent final : public Component, public Dialog::IDialogContent
{
public:
    void Setup(Dialog*) override { *Told += "setup "; }
    void Click(ButtonType type) override { *Told += "click" + std::string(ButtonNames[int(type)]) + " "; }
    void Close(ButtonType type) override { *Told += "close" + std::string(ButtonNames[int(type)]) + " "; }
};
// Makes the component known by name, as the template text in AContentHearsEveryStep refers to it
// as "TellingContent".
HOVRA_COMPONENT(TellingContent)

class DialogTest : public testing::Test, public Tracked
{
protected:
    static constexpr int Opening = 15; // frames, as closing

    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Told = &_told;
        Clock::Start(true);
        Clock::SetTimeScale(0); // dialogs run while the game stands still
        Put<MstMessageRecord>(MasterdataAccessor::Instance(),
            {{.MsgType = MstMessageTypeEnum::Close, .Ja = "shut"},
                {.MsgType = MstMessageTypeEnum::TitleError, .Ja = "wrong"}});
        // Sounds are logged with a leading "~", which tells "~Fix" or "~Tap" apart from the button
        // names.
        UiHooks::PlaySystemSe = {
            this, [this](SeMap::SystemType type) { _told += "~" + std::string(NameOf(type)) + " "; }};
        Instantiate(Template::Find("dialogs/DialogManager"));
    }
    void TearDown() override
    {
        Scene::Clear();
        BackKey::ClearListener();
        // The hook and the time scale are global: the hook would keep a callback into this
        // fixture, and the stopped clock would carry over into later tests.
        UiHooks::PlaySystemSe = {};
        Clock::SetTimeScale(1);
    }

    // The setting reports a pressed button by name. It may be opened more than once, as
    // BackKeyAndBackdropDecline does.
    Ref<Dialog::Setting> MakeSetting(
        ButtonSet buttons = ButtonSet::Ok, Dialog::DialogType type = Dialog::DialogType::App)
    {
        const auto setting = MakeRef<Dialog::Setting>(type);
        setting->ButtonSet = buttons;
        setting->OnClick = {this, [this](ButtonType button) { _told += std::string(ButtonNames[int(button)]) + " "; }};
        return setting;
    }
    // Returns the topmost dialog, which is not the new one while a system dialog lies above it. It
    // also throws away what was logged during opening; a test that wants those words has to call
    // OpenModeless and Frames itself.
    Handle<Dialog> Open(Ref<Dialog::Setting> setting)
    {
        DialogManager::OpenModeless(setting);
        Frames(Opening);
        return DialogManager::GetDialog(DialogManager::GetTopDialogId());
    }
    // Hands over the log and leaves it empty, so no word is reported twice.
    std::string Frames(int count)
    {
        RunFrames(count);
        return std::exchange(_told, {});
    }
    static SceneObject* Find(const Dialog* dialog, const char* name)
    {
        return FindObjectInChildren(dialog->GetSceneObject(), name);
    }
    // Goes straight to the button's click handler, with its sound but without asking what lies on
    // top. That lets OnlyTheTopOneAnswers press buttons of covered dialogs.
    static void Press(const Dialog* dialog, const char* name)
    {
        PointerEvent tap;
        Find(dialog, name)->Get<AppButton>()->OnPointerClick(tap);
    }
    // Takes the full way through the event system, so whatever lies topmost at that point gets the
    // tap.
    std::string TapAt(Vector2 place)
    {
        EventSystem::MoveTo(place);
        EventSystem::Press();
        EventSystem::Release();
        return Frames(2);
    }
    // The order matters: a frame has to pass after the press before BackKey::Update is called, and
    // one more runs before the log is read.
    std::string PressBack()
    {
        EventSystem::PressBack();
        FrameLoop::RunFrame();
        BackKey::Update();
        return Frames(1);
    }

    std::string _told;
};

} // namespace

TEST_F(DialogTest, ClosesOnTheFirstPress)
{
    const Handle<Dialog> dialog = Open(MakeSetting(ButtonSet::YesNo));
    EXPECT_TRUE(dialog->IsAllowUserInput());
    Press(dialog, "Yes");
    // No frame runs between the two presses, so the dialog has to refuse the second by itself. The
    // log then holds Yes alone.
    Press(dialog, "No");
    EXPECT_EQ(Frames(1), "~Fix Yes ");
    EXPECT_TRUE(dialog->IsBusy()) << "it leaves with a movement";
    EXPECT_EQ(Frames(Opening), "");
    EXPECT_FALSE(dialog);
    EXPECT_FALSE(DialogManager::IsOpenDialog());
}

TEST_F(DialogTest, StaysOpenWhereAPressDoesNotCloseIt)
{
    // A Next button reports every press and leaves the dialog open, which is why two presses give
    // two entries.
    const auto setting = MakeSetting(ButtonSet::Next);
    const Handle<Dialog> dialog = Open(setting);
    Press(dialog, "Next");
    Press(dialog, "Next");
    EXPECT_EQ(Frames(Opening), "~Tap Next ~Tap Next ");

    dialog->SetButtonSet(ButtonSet::Ok);
    // Without automatic closing Ok still makes its "~Fix" sound and reports, but the dialog stays.
    dialog->SetAutoClose(false);
    Press(dialog, "Ok");
    EXPECT_EQ(Frames(Opening), "~Fix Ok ");
    ASSERT_TRUE(dialog);
    // Closing by force plays no sound and calls no button callback, hence the empty log.
    dialog->ForceClose();
    EXPECT_EQ(Frames(Opening), "");
    EXPECT_FALSE(dialog);
}

TEST_F(DialogTest, BackKeyAndBackdropDecline)
{
    // For each button set, what the back key reports and what a tap beside the panel reports.
    // YesNo answers No to both, but with IgnoreOutside just the back key still counts. None of
    // these answers makes a sound.
    const struct
    {
        ButtonSet Buttons;
        Cancel Operation;
        std::string Back, Beside;
    } cases[] = {
        {ButtonSet::None, Cancel::Default, "Close ", "Close "},
        {ButtonSet::Ok, Cancel::Default, "Ok ", "Ok "},
        {ButtonSet::Next, Cancel::Default, "Next ", "Next "},
        {ButtonSet::YesNo, Cancel::Default, "No ", "No "},
        {ButtonSet::YesNo, Cancel::IgnoreOutside, "No ", ""},
        {ButtonSet::None, Cancel::IgnoreAll, "", ""},
    };
    for (const auto& [buttons, operation, back, beside] : cases)
    {
        const auto setting = MakeSetting(buttons);
        setting->CancelOperationType = operation;
        Open(setting);
        EXPECT_EQ(PressBack(), back);
        // Some rows leave their dialog open, such as Next or IgnoreAll, so everything is removed
        // before the same setting is opened again.
        DialogManager::EmergencyDestroyAll();
        Open(setting);
        // This point lies near a corner of the screen, outside the panel.
        EXPECT_EQ(TapAt({20, 20}), beside);
        DialogManager::EmergencyDestroyAll();
    }
}

TEST_F(DialogTest, OnlyTheTopOneAnswers)
{
    // Opened first, it gets number 0, and the two ordinary dialogs get 1 and 2. It is still drawn
    // above both of them.
    const Handle<Dialog> system = Open(MakeSetting(ButtonSet::Ok, Dialog::DialogType::System));
    DialogManager::OpenModeless(MakeSetting());
    DialogManager::OpenModeless(MakeSetting());
    Frames(Opening);
    const Handle<Dialog> first = DialogManager::GetDialog(1), second = DialogManager::GetDialog(2);
    EXPECT_TRUE(DialogManager::IsExistSystemDialog());
    EXPECT_TRUE(DialogManager::IsTopDialog(0));
    EXPECT_GT(second->Get<Canvas>()->Order, first->Get<Canvas>()->Order);
    EXPECT_GT(system->Get<Canvas>()->Order, second->Get<Canvas>()->Order);

    // The first two presses reach dialogs that are covered and are ignored. The system dialog is
    // on top, so one Ok is logged instead of three.
    for (const auto& dialog : {first, second, system})
        Press(dialog, "Ok");
    EXPECT_EQ(Frames(Opening), "~Fix Ok ");
    EXPECT_FALSE(system);
    EXPECT_TRUE(DialogManager::IsTopDialog(2));
    first->ForceClose();
    Frames(Opening);
    // Number 1 has just become free but is not given out again while 2 is open: the new dialog
    // gets 3.
    DialogManager::OpenModeless(MakeSetting());
    EXPECT_TRUE(DialogManager::IsTopDialog(3)) << "later ones get higher numbers";
    DialogManager::EmergencyDestroyAll();
    EXPECT_EQ(DialogManager::GetTopDialogId(), DialogManager::InvalidDialogId);
    // With no dialog left, counting starts again at 0.
    EXPECT_EQ(Open(MakeSetting())->DialogId(), 0);
}

TEST_F(DialogTest, AContentHearsEveryStep)
{
    const auto setting = MakeSetting();
    // The content is 800 high, more than the panel may be. The panel takes over its width of 900
    // but stops at a height of 720.
    setting->CustomContent =
        ParseTemplate(R"({"name": "Content", "anchor": "middle", "size": [900, 800], "TellingContent": {}})");
    setting->OnSetupCustomContent = {this, [this](SceneObject* content) { _told += content->Name + " "; }};
    DialogManager::OpenModeless(setting);
    // The content's own Setup runs before the setting's hook, so the hook can rely on a content
    // that has been set up. Open is not used here because it would discard these words.
    EXPECT_EQ(Frames(Opening), "setup Content ");
    const Handle<Dialog> dialog = DialogManager::GetDialog(0);
    EXPECT_EQ(Find(dialog, "Panel")->GetRect()->Size, (Vector2{900, 720})) << "never higher than the screen";
    Press(dialog, "Ok");
    // One press gives four steps in this order: the sound, the content's Click, the setting's
    // OnClick, and the content's Close.
    EXPECT_EQ(Frames(1), "~Fix clickOk Ok closeOk ");
}

TEST_F(DialogTest, GrowsWithItsTexts)
{
    const auto setting = MakeSetting(ButtonSet::YesNo);
    setting->ButtonInfos = {
        {ButtonType::Yes, {"Give the umbrella to whoever asked for it first"}}, {ButtonType::No, {"Keep it"}}};
    for (int i = 0; i < 9; ++i)
        setting->Message += "line\n";
    const Handle<Dialog> dialog = Open(setting);
    // The long text makes Yes wider than 400, and No has to follow although its own text is short.
    // The panel must then hold both side by side, so it is wider than twice that.
    const float yes = Find(dialog, "Yes")->GetRect()->Size.X;
    EXPECT_GT(yes, 400);
    EXPECT_EQ(Find(dialog, "No")->GetRect()->Size.X, yes);
    EXPECT_GT(Find(dialog, "Panel")->GetRect()->Size.X, 2 * yes);
    EXPECT_GT(Find(dialog, "Panel")->GetRect()->Size.Y, 500);
}

TEST_F(DialogTest, OneLongButtonStaysInsideToo)
{
    const auto setting = MakeSetting(ButtonSet::YesNo);
    // Just Yes gets a long text here, so the panel has to be measured by the wider button and not
    // by the other one.
    setting->ButtonInfos = {{ButtonType::Yes, {"Give the umbrella to whoever asked for it first"}}};
    const Handle<Dialog> dialog = Open(setting);
    // Right edge on the screen, as the centre plus half the width. This is comparable between
    // button and panel as long as both have their pivot in the middle.
    const auto right = [&dialog](const char* name)
    {
        const SceneObject* object = Find(dialog, name);
        return Canvas::ToScreen(object).X + object->GetRect()->GetRect().Width / 2;
    };
    EXPECT_LT(right("Yes"), right("Panel"));
}

TEST_F(DialogTest, WhatIsClosingKeepsTheBackKey)
{
    int screenPresses = 0;
    BackKeyUtil screen;
    // A listener that stands for the screen below. It may be reached only once no dialog is left,
    // not even one that is still leaving.
    screen.Push(Scene::FindComponent<DialogManager>(), {this, [&screenPresses] { ++screenPresses; }});
    for (int i = 0; i < 2; ++i)
        Open(MakeSetting(ButtonSet::YesNo));
    // The first press makes the upper dialog answer No. The second comes while that dialog is
    // closing and is swallowed; if it went on to the lower dialog the result would be "No No ".
    EXPECT_EQ(PressBack() + PressBack(), "No ");
    Frames(Opening);
    EXPECT_EQ(PressBack() + PressBack(), "No ");
    EXPECT_EQ(screenPresses, 0);
    Frames(Opening);
    // Both dialogs have gone by now, so this press is the first one to get through to the screen.
    PressBack();
    EXPECT_EQ(screenPresses, 1);
}

TEST_F(DialogTest, AnErrorEndsWhenItWasRead)
{
    struct Screen : QelComponent
    {
        Routine Fail()
        {
            // The routine is held here until the error dialog has gone, so "on " marks the moment
            // the waiting ends.
            co_yield DialogManager::OpenErrorModal("no rope");
            *Told += "on ";
        }
    };
    auto* screen = (new SceneObject("Screen"))->Add<Screen>();
    screen->Run(screen->Fail());
    Frames(Opening);
    const Handle<Dialog> dialog = DialogManager::GetDialog(0);
    EXPECT_EQ(Find(dialog, "Title")->Get<Label>()->Text, "wrong");
    EXPECT_EQ(Find(dialog, "Message")->Get<Label>()->Text, "no rope");
    Press(dialog, "Ok");
    // The error dialog has no OnClick from the test, so just its sound is logged. The routine goes
    // on after the closing movement and not at the press itself.
    EXPECT_EQ(Frames(1), "~Fix ");
    EXPECT_EQ(Frames(Opening), "on ");
}

TEST_F(DialogTest, AScreenAsksAndTellsWhatFailed)
{
    struct Screen : QelComponent
    {
        Routine Ask(Ref<Dialog::Setting> setting)
        {
            // The awaited value is the button that closed the dialog, or None if it was closed
            // without one.
            const auto pressed = co_await DialogManager::Ask(setting);
            *Told += "asked:" + std::string(ButtonNames[int(pressed)]) + " ";
            // Code 1 opens no dialog and the routine carries on at once, which is why "fine "
            // follows in the same batch of frames as the answer.
            co_yield DialogManager::TellFailure(1);
            *Told += "fine ";
            // Code 7 opens a dialog and holds the routine until that is closed. No text is stored
            // for it, so the message is the bare number in brackets.
            co_yield DialogManager::TellFailure(7);
            *Told += "failed ";
        }
    };
    auto* screen = (new SceneObject("Screen"))->Add<Screen>();
    screen->Run(screen->Ask(MakeSetting(ButtonSet::YesNo)));
    Frames(Opening);
    Press(DialogManager::GetDialog(0), "Yes");
    EXPECT_EQ(Frames(Opening), "~Fix Yes asked:Yes fine ");
    const Handle<Dialog> dialog = DialogManager::GetDialog(0);
    EXPECT_EQ(Find(dialog, "Message")->Get<Label>()->Text, "(7)") << "a code without a text";
    dialog->ForceClose();
    EXPECT_EQ(Frames(2 * Opening), "failed ");

    screen->Run(screen->Ask(MakeSetting(ButtonSet::YesNo)));
    Frames(Opening);
    // Closed without a button, the question still lets its routine go on, with None as the answer.
    DialogManager::GetDialog(0)->ForceClose();
    EXPECT_EQ(Frames(Opening), "asked:None fine ");
}

TEST_F(DialogTest, AnOkThatOnlyClosesSoundsLikeATap)
{
    const auto setting = MakeSetting();
    // The Ok button takes its caption from the Close message and sounds like a tap, but the
    // callback still receives Ok.
    setting->EnableButtonTextOkToClose = true;
    const Handle<Dialog> dialog = Open(setting);
    EXPECT_EQ(Find(dialog, "Ok")->GetInChildren<Label>()->Text, "shut");
    EXPECT_EQ(TapAt(Canvas::ToScreen(Find(dialog, "Ok"))), "~Tap Ok ");
}
