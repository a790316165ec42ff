/*
 * Drives a GearInformation through a small subclass whose overrides answer from two sets and write
 * what they are asked to do into one text. Taps and strokes go straight to the template's
 * callbacks, some frames pass, and then the text and the piece on show are compared. A changed
 * lock is sent when the piece is left, be it by closing, going on or visiting the workshop. For
 * that visit the window waits until its owner runs Continue or calls StayHere.
 */
#include "engine/ContentFiles.hpp"
#include "gear/information/GearInformation.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/Parse.hpp"

#include <set>

using namespace App;

namespace
{

std::string Told; // in the order in which it happened

// Pieces 1 to 3, of which the second one is gone.
class Window final : public GearInformation
{
public:
    int64_t Shown = 0;
    std::set<int64_t> Owned{1, 3}, Locked;

    void Start(const List<int64_t>& others)
    {
        Shown = 1;
        Begin(Shown, others, true);
    }
    void GoToWorkshop() { Do({this, &Window::Visit}); }
    Routine Continue()
    {
        return GoOnToWorkshop({this, [](bool isChanged) { Told += isChanged ? "back changed " : "back "; }});
    }
    using GearInformation::OnTapBack;

private:
    bool Has(int64_t piece) const override { return Owned.contains(piece); }
    bool IsLocked(int64_t piece) const override { return Locked.contains(piece); }
    Routine SendLock(bool isLocked) override
    {
        // The entry is written before the frame is waited for, while Locked changes after it, so a
        // test has to run frames before it relies on IsLocked.
        Told += (isLocked ? "lock " : "unlock ") + std::to_string(Shown) + " ";
        co_yield Frame();
        if (isLocked)
            Locked.insert(Shown);
        else
            Locked.erase(Shown);
    }
    void ShowOther(int64_t piece) override
    {
        Shown = piece;
        Begin(piece, std::vector<int64_t>{1, 2, 3}, true);
    }
    void WhenNoneIsLeft() override { Told += "none "; }

    Routine Visit()
    {
        // The lock goes out first, then the window waits for its owner, and a true answer leads to
        // the workshop. After StayHere the answer is false and Request stays empty.
        co_yield SaveLock();
        if (!co_await WaitForOwner())
            co_return;
        Request = MakeRef<WorkshopRequest>();
        co_yield ShowWorkshop(Request, "test/Workshop");
        TellOwner();
    }

public:
    Ref<WorkshopRequest> Request;
};
HOVRA_COMPONENT(Window)

class GearInformationTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Told.clear();
        ContentFiles::Mount(_workshop);
        // The Window entry refers to children by name, so these names must agree with the list
        // below and with those given to Tap.
        const auto source = ParseTemplate(R"({"name": "Root",
            "size": [100, 100], "Canvas": {}, "Gestures": {}, "Window": {"canvas": "Root", "swipe": "Root",
            "lockButton": "Lock", "lockObj": "Locked", "openObj": "Open", "buttonNextInfo": "Next", "buttonBackInfo": "Back"},
            "children": [{"name": "Lock", "AppButton": {}}, {"name": "Locked"}, {"name": "Open"},
                {"name": "Next", "AppButton": {}}, {"name": "Back", "AppButton": {}}]})");
        _window = Instantiate<Window>(source);
        _window->OnClose = {this, [](bool isChanged) { Told += isChanged ? "closed changed" : "closed"; }};
        _window->Start(std::vector<int64_t>{1, 2, 3});
    }
    void TearDown() override
    {
        ContentFiles::Unmount(_workshop);
        CanvasFixture::TearDown();
    }
    void Tap(std::string_view name) const
    {
        for (SceneObject* child : _window->GetSceneObject()->Children())
            if (child->Name == name)
                child->Get<AppButton>()->OnClick();
        RunFrames(5);
    }
    void Stroke(Swipe::Way way, float length) const
    {
        _window->Get<Gestures>()->OnSwipe({way, length, _window->GetSceneObject()});
        RunFrames(5);
    }

    const ContentFiles::Source _workshop = std::make_shared<const ContentFiles::Reader>(
        [](const std::string& path)
        {
            return path == "templates/test/Workshop.json" ? std::optional<std::string>(R"({"name": "Workshop"})")
                                                          : std::nullopt;
        });
    Handle<Window> _window;
};

} // namespace

TEST_F(GearInformationTest, SendsALockWhenThePieceIsLeft)
{
    // Two taps cancel out: the lock is again as IsLocked has it, so nothing is sent.
    Tap("Lock");
    Tap("Lock");
    _window->OnTapBack();
    RunFrames(5);
    EXPECT_EQ(std::exchange(Told, ""), "closed") << "it is as it was";
    Tap("Lock");
    EXPECT_EQ(Told, "");
    // The second tap comes before a frame has passed, and must neither send the lock again nor
    // close twice.
    _window->OnTapBack();
    _window->OnTapBack();
    RunFrames(5);
    EXPECT_EQ(std::exchange(Told, ""), "lock 1 closed changed");
    // Piece 1 is locked by now, so this tap asks for unlocking. Next sends that and goes to piece
    // 3, because 2 is not in Owned.
    Tap("Lock");
    Tap("Next");
    EXPECT_EQ(Told, "unlock 1 ");
    EXPECT_EQ(_window->Shown, 3);
}

TEST_F(GearInformationTest, LeadsOnToWhatIsLeft)
{
    // Each stroke starts where the one before it ended. A length of 199 is too short and 200 is
    // enough; Left goes forward, Right back, Up nowhere. Piece 2 is skipped in both directions.
    const struct
    {
        Swipe::Way Way;
        float Length;
        int64_t Shown;
    } strokes[] = {
        {Swipe::Way::Left, 199, 1},
        {Swipe::Way::Left, 200, 3},
        {Swipe::Way::Up, 300, 3},
        {Swipe::Way::Left, 300, 1}, // round the end
        {Swipe::Way::Right, 300, 3},
        {Swipe::Way::Right, 300, 1},
    };
    for (const auto& [way, length, shown] : strokes)
    {
        Stroke(way, length);
        EXPECT_EQ(_window->Shown, shown) << length;
    }
    // With no piece left, Next leads to WhenNoneIsLeft. A list of the shown piece alone is
    // different: the stroke does nothing and no second "none" is written.
    _window->Owned.clear();
    Tap("Next");
    EXPECT_EQ(Told, "none ");

    _window->Start(std::vector<int64_t>{1});
    Stroke(Swipe::Way::Left, 300);
    EXPECT_EQ(_window->Shown, 1) << "there is nothing else";
    EXPECT_EQ(Told, "none ");
}

TEST_F(GearInformationTest, WaitsForItsOwnerAndForTheWorkshop)
{
    Tap("Lock");
    _window->GoToWorkshop();
    RunFrames(5);
    EXPECT_EQ(Told, "lock 1 ");
    EXPECT_TRUE(_window->GetSceneObject()->IsActive()) << "the owner has something to do first";
    _canvas->Get<Canvas>()->Run(_window->Continue());
    RunFrames(5);
    EXPECT_FALSE(_window->GetSceneObject()->IsActive());
    // False is given here, yet the owner hears "back changed", since the lock was sent before. The
    // closing at the end is then a plain "closed".
    _window->Request->OnTapBack(false);
    RunFrames(5);
    EXPECT_TRUE(_window->GetSceneObject()->IsActive());
    EXPECT_EQ(Told, "lock 1 back changed ");
    _window->OnTapBack();
    RunFrames(5);
    EXPECT_EQ(Told, "lock 1 back changed closed") << "the owner knows it already";
}

TEST_F(GearInformationTest, GoesOnWithAnOwnerWhoHasNothingToDo)
{
    // No frame passes between these two calls, so the owner's answer has to be kept until the
    // window asks for it.
    _window->GoToWorkshop();
    _canvas->Get<Canvas>()->Run(_window->Continue()); // before the window has begun to wait
    RunFrames(5);
    EXPECT_FALSE(_window->GetSceneObject()->IsActive());
}

TEST_F(GearInformationTest, StaysWhenItsOwnerCantLetThePlayerGo)
{
    _window->GoToWorkshop();
    RunFrames(5);
    EXPECT_FALSE(_window->IsIdle());
    _window->StayHere();
    RunFrames(5);
    EXPECT_TRUE(_window->IsIdle());
    EXPECT_FALSE(_window->Request) << "no workshop was opened";
}
