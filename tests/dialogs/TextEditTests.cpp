/*
 * Opens the text entry dialog and plays both its user and the receiver of the text. Pressing Yes
 * hands the text and a shared SendData to the fixture's SendAction; the case later writes the
 * answer into that object, and the dialog acts on it in the frames that follow. What the callbacks
 * tell is gathered in one string that Frames returns and empties, so a check sees just what came
 * since the one before.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/TextEditDialogContent.hpp"
#include "engine/Clock.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"

using namespace App;

namespace
{

class TextEditTest : public testing::Test, public Tracked
{
protected:
    using SendData = TextEditDialogContent::SendData;

    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Clock::Start(true);
        Put<MstMessageRecord>(MasterdataAccessor::Instance(),
            {{.MsgType = MstMessageTypeEnum::MsgInputFieldCondition, .Ja = "{0} to {1}"},
                {.MsgType = MstMessageTypeEnum::TitleError, .Ja = "wrong"}});
        // What these rows do not list is dropped from typed text: they allow Latin letters,
        // hiragana with kanji, and the plain and the full-width space.
        MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<MstWordUsableListRecord>::Info,
            R"([{"id": 1, "check_character": "a-zA-Z"}, {"id": 2, "check_character": "ぁ-ん一-龠"},
                {"id": 3, "check_character": " 　"}])"));
        Instantiate(Template::Find("dialogs/DialogManager"));
        _setting.DefaultText = "Tarry";
        _setting.MaxTextNum = 8;
        _setting.SendAction = {this, [this](std::string text, Ref<SendData> data)
            {
                _told += text + " ";
                // Kept because the answer is given later, through this same object.
                _data = data;
            }};
        _setting.OnComplete = {this, [this] { _told += "done "; }};
    }
    void TearDown() override
    {
        Scene::Clear();
        BackKey::ClearListener();
    }

    // Change _setting before calling this, since Initialize reads it while the dialog opens. The
    // frames must run before the lookup, and an earlier dialog must have closed, as the new one is
    // expected under id 0.
    void Open()
    {
        DialogManager::OpenModeless(TextEditDialogContent::MakeSetting("Name",
            {this, [this](SceneObject* content) { content->Get<TextEditDialogContent>()->Initialize(_setting); }}));
        Frames();
        _dialog = DialogManager::GetDialog(0);
        _field = _dialog->GetSceneObject()->GetInChildren<InputField>();
    }
    std::string Frames(int count = 20)
    {
        RunFrames(count);
        return std::exchange(_told, {});
    }
    AppButton* Find(const char* name) const
    {
        return FindObjectInChildren(_dialog->GetSceneObject(), name)->Get<AppButton>();
    }
    void Write(const std::string& text)
    {
        _field->SetText(text);
        // The edit ends with what the field holds, which may be less than what was typed.
        _field->OnEndEdit(_field->Text());
    }
    std::string Press(const char* name)
    {
        Find(name)->OnClick();
        return Frames();
    }
    // Needs a press of Yes that has sent something, or there is no _data to write to. The cases
    // use 1 for acceptance and 7 for a refusal.
    void Answer(int32_t code)
    {
        _data->ResCode = code;
        _data->IsFinish = true;
    }

    TextEditDialogContent::Setting _setting;
    Handle<Dialog> _dialog;
    Handle<InputField> _field;
    Ref<SendData> _data;
    std::string _told;
};

} // namespace

TEST_F(TextEditTest, StaysOpenUntilTheTextIsAccepted)
{
    Open();
    _field->SetText("Orla");
    EXPECT_EQ(Press("Yes"), "Orla ");
    EXPECT_EQ(Press("Yes"), "") << "it is sent once";
    Answer(7);
    Frames();
    EXPECT_TRUE(DialogManager::IsTopDialog(1)) << "the refusal lies above";
    DialogManager::GetDialog(1)->ForceClose();
    Frames();
    ASSERT_TRUE(_dialog);

    // A refusal makes the dialog ready to send again, even the same text. "done" is told for the
    // accepted answer alone.
    EXPECT_EQ(Press("Yes"), "Orla ");
    Answer(1);
    EXPECT_EQ(Frames(), "done ");
    EXPECT_FALSE(_dialog);
}

TEST_F(TextEditTest, SendsNothingThatIsOldOrGivenUp)
{
    Open();
    // The field still holds the default "Tarry", so Yes closes the dialog without sending.
    EXPECT_EQ(Press("Yes"), "") << "nothing was changed";
    EXPECT_FALSE(_dialog);

    Open();
    _field->SetText("Orla");
    Press("Yes");
    EXPECT_EQ(Press("No"), "");
    EXPECT_FALSE(_dialog);
    // The fixture still holds the SendData although its dialog is gone; an answer that comes this
    // late must not call OnComplete.
    Answer(1);
    EXPECT_EQ(Frames(), "");
}

TEST_F(TextEditTest, ClosesWhenNobodyIsLeftToAnswer)
{
    // Owns the SendAction in place of the fixture, so that destroying its object takes the
    // receiver away while the dialog waits.
    auto* screen = (new SceneObject("Screen"))->Add<Component>();
    _setting.SendAction = {screen, [](std::string, Ref<SendData>) {}};
    Open();
    _field->SetText("Orla");
    Press("Yes");
    EXPECT_TRUE(_dialog);
    screen->GetSceneObject()->Destroy();
    EXPECT_EQ(Frames(), "");
    EXPECT_FALSE(_dialog);
}

TEST_F(TextEditTest, TakesOnlyWhatFits)
{
    // At most 8 characters stay, so "Orla of the Wall" is cut to "Orla of " with its last space.
    // Text made of spaces alone is kept but can't be sent. In the last case the combining mark and
    // the emoji are dropped and the two allowed characters remain.
    const struct
    {
        std::string Typed, Kept;
        bool CanSend;
    } cases[] = {
        {"Orla", "Orla", true},
        {"Orla of the Wall", "Orla of ", true},
        {"", "", false},
        {" \u3000", " \u3000", false},
        {"か\u3099\U0001F30A波", "か波", true},
    };
    Open();
    for (const auto& [typed, kept, canSend] : cases)
    {
        Write(typed);
        EXPECT_EQ(_field->Text(), kept);
        EXPECT_EQ(Find("Yes")->Interactable, canSend) << typed;
    }
    _dialog->ForceClose();
    Frames();
    // Takes effect with the next Open, hence the closing and opening again.
    _setting.CanEmpty = true;
    Open();
    Write("");
    EXPECT_TRUE(Find("Yes")->Interactable);
}
