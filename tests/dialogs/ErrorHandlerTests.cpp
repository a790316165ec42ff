/*
 * Feeds failures of different kinds to ErrorManager and checks what ErrorHandler asks the player,
 * and whether each failure is then retried or aborted. A Failure writes its name with "+" for a
 * retry or "-" for giving up into the fixture's log, which Frames returns and empties. Nothing is
 * asked until InitializeTitle has been called once. After the player gives up, the failures are
 * held until InitializeTitle is called again, which the tests do by hand because the return to the
 * title is replaced by a note in the log.
 */
#include "core/ErrorBase.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogHooks.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ErrorHandler.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"
#include "ui/BackKey.hpp"

using namespace App;

namespace
{

// Tells whether it was tried again or given up.
template <class... Kinds>
struct Failure final : ErrorBase, Kinds...
{
    // The kinds come in as extra base classes. Code 7 is what appears as "(S7)" in some of the
    // messages. The log is held by reference and has to outlive the failure.
    Failure(std::string& told, std::string name, bool isSilent = false, bool canRetry = true)
        : ErrorBase(7, ""),
          _told(told),
          _name(std::move(name)),
          _isSilent(isSilent),
          _canRetry(canRetry)
    {
    }
    bool IsSilent() const override { return _isSilent; }
    bool CanRetry() const override { return _canRetry; }
    // The name is noted before the base class acts, so the log keeps the order in which the
    // handler goes through the failures.
    void Retry() override
    {
        _told += _name + "+ ";
        ErrorBase::Retry();
    }
    void Abort() override
    {
        _told += _name + "- ";
        ErrorBase::Abort();
    }

private:
    std::string& _told;
    std::string _name;
    bool _isSilent, _canRetry;
};

class ErrorHandlerTest : public testing::Test, public Tracked
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Clock::Start(true);
        Put<MstMessageRecord>(MasterdataAccessor::Instance(),
            {{.MsgType = MstMessageTypeEnum::MsgNetworkErrorAsk, .Ja = "line"},
                {.MsgType = MstMessageTypeEnum::MsgDownloadErrorAsk, .Ja = "crate"},
                {.MsgType = MstMessageTypeEnum::MsgWebApiErrorAsk, .Ja = "server"},
                {.MsgType = MstMessageTypeEnum::MsgLoadErrorAsk, .Ja = "load"},
                {.MsgType = MstMessageTypeEnum::MsgError, .Ja = "other"},
                {.MsgType = MstMessageTypeEnum::MsgBundleDownloadHashUnmatch, .Ja = "damaged"}});
        Instantiate(Template::Find("dialogs/DialogManager"));
        auto* object = new SceneObject("Boot");
        object->Add<ErrorManager>();
        _handler = ErrorHandler::AddComponent(object);
        // Just logs the request. A test decides itself when the title has begun anew by calling
        // InitializeTitle.
        DialogHooks::ReturnToTitle = {this, [this] { _told += "title "; }};
    }
    void TearDown() override
    {
        Scene::Clear();
        DialogHooks::ReturnToTitle = {};
    }

    // Fail<>() without a kind makes a failure that matches none of the handler's special cases.
    template <class... Kinds>
    void Fail(std::string name, bool isSilent = false, bool canRetry = true)
    {
        ErrorManager::Instance()->RequestError(MakeRef<Failure<Kinds...>>(_told, std::move(name), isSilent, canRetry));
    }
    // The default of 20 frames leaves time for a question to open or to close.
    std::string Frames(int count = 20)
    {
        RunFrames(count);
        return std::exchange(_told, {});
    }
    // Reaches the dialog through the first Canvas in the scene and gives null when there is none,
    // which is how a test sees that no question is open.
    static SceneObject* Find(const char* name)
    {
        const auto dialog = Scene::FindComponent<Canvas>();
        return dialog ? FindObjectInChildren(dialog->GetSceneObject(), name) : nullptr;
    }
    static std::string Message()
    {
        const SceneObject* message = Find("Message");
        return message ? message->Get<Label>()->Text : "";
    }
    // Sends a real tap to the button's place on the screen. The button must exist, since its
    // position is read without a check.
    std::string Tap(const char* button)
    {
        EventSystem::MoveTo(Canvas::ToScreen(Find(button)));
        EventSystem::Press();
        EventSystem::Release();
        return Frames();
    }

    Handle<ErrorHandler> _handler;
    std::string _told;
};

} // namespace

TEST_F(ErrorHandlerTest, AsksOnceAndTriesEverythingAgain)
{
    Fail<INetworkError>("early");
    EXPECT_EQ(Frames(), "early- ") << "before the title nobody is asked";

    _handler->InitializeTitle();
    // Questions have to open and be answered even while game time stands still.
    Clock::SetTimeScale(0);
    Fail<IAssetLoadError>("asset");
    Fail<INetworkError>("a");
    // A silent failure is aborted at once without waiting for the player. It is still retried with
    // the others when the answer is Yes, so its name shows up twice: first with "-", then with
    // "+".
    Fail<INetworkError>("silent", true);
    EXPECT_EQ(Frames(), "silent- ");
    // One question covers the asset failure and the network failure, and the text is that of the
    // network.
    EXPECT_EQ(Message(), "line\n(S7)");
    EXPECT_EQ(Frames(100), "") << "it waits for the player";
    EXPECT_EQ(Tap("Yes"), "asset+ a+ silent+ ");
    EXPECT_EQ(Find("Message"), nullptr);
}

TEST_F(ErrorHandlerTest, GivesUpWhenTheTitleHasBegunAnew)
{
    _handler->InitializeTitle();
    Fail<IWebApiError>("a");
    Frames();
    EXPECT_EQ(Message(), "server");
    // No asks for the title but does not abort yet: "a- " comes only after InitializeTitle.
    EXPECT_EQ(Tap("No"), "title ");
    // Fails after the player has given up, so it opens no question and stays unreported until the
    // title has begun.
    Fail<IWebApiError>("b");
    EXPECT_EQ(Frames(100), "");
    _handler->InitializeTitle();
    EXPECT_EQ(Frames(), "a- ");
    EXPECT_EQ(Message(), "server") << "what failed meanwhile gets a question of its own";
}

TEST_F(ErrorHandlerTest, TheBackKeyGivesUp)
{
    _handler->InitializeTitle();
    Fail<IDownloadError>("a");
    Frames();
    ASSERT_EQ(Message(), "crate\n(S7)");
    // The back key counts as No: the title is requested and nothing is retried.
    EventSystem::PressBack();
    FrameLoop::RunFrame();
    BackKey::Update();
    EXPECT_EQ(Frames(), "title ");
}

TEST_F(ErrorHandlerTest, LeavesItToWhoeverIsOnTheWayToTheTitle)
{
    _handler->InitializeTitle();
    Fail<IWebApiError>("a");
    Frames();
    // Takes the question away unanswered, as happens when something else is already leading back
    // to the title. The handler must not request the title too; it waits for InitializeTitle and
    // then aborts.
    DialogManager::EmergencyDestroyAll();
    EXPECT_EQ(Frames(), "") << "a second return would lose the reason of the first";
    _handler->InitializeTitle();
    EXPECT_EQ(Frames(), "a- ");

    Fail<IWebApiError>("b");
    Frames();
    DialogManager::EmergencyDestroyAll();
    // No frame lies between losing the question and the new title, so the handler sees both at
    // once. It still has to abort "b" and not ask about it again.
    _handler->InitializeTitle(); // in the same frame
    EXPECT_EQ(Frames(), "b- ");
}

TEST_F(ErrorHandlerTest, SomeFailuresAskNothing)
{
    _handler->InitializeTitle();
    Fail<IWebApiError>("silent", true);
    EXPECT_EQ(Frames(), "silent- ");
    EXPECT_EQ(Message(), "");

    // A failure that can't be retried has its own text and offers Ok in place of Yes, and Ok leads
    // to the title.
    Fail<IAssetLoadError>("damaged", false, false);
    Frames();
    EXPECT_EQ(Message(), "damaged");
    EXPECT_FALSE(Find("Yes")->IsActive());
    EXPECT_EQ(Tap("Ok"), "title ");
}

TEST_F(ErrorHandlerTest, NamesTheGravestKind)
{
    _handler->InitializeTitle();
    // Each row is a graver kind than the row before: no kind, load, server, download.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[this] { Fail<>("x"); }, "other (-1001)"},
        {[this] { Fail<IAssetLoadError>("x"); }, "load"},
        {[this] { Fail<IWebApiError>("x"); }, "server"},
        {[this] { Fail<IDownloadError>("x"); }, "crate\n(S7)"},
    };
    for (const auto& [fail, message] : cases)
    {
        // A failure without a kind is raised first, so the message shows that the gravest one is
        // named and not the earliest. The answer still retries both, in the order they were
        // raised.
        Fail<>("least");
        fail();
        Frames();
        EXPECT_EQ(Message(), message);
        EXPECT_EQ(Tap("Yes"), "least+ x+ ");
    }
}
