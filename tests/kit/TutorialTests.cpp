#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Coroutine.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"

using namespace App;

namespace
{

class TutorialTest : public CanvasFixture
{
protected:
    Handle<TutorialManager> MakeTutorials() { return Make<TutorialManager>("kit/Tutorial"); }
};

} // namespace

TEST_F(TutorialTest, OnlyTheLitButtonCanBeTapped)
{
    const auto makeButton = [this](float x)
    {
        SceneObject* button = Instantiate(Template::Find("ui/ButtonNight"), _canvas);
        button->GetRect()->AnchoredPosition = {x, 0};
        return button;
    };
    SceneObject *party = makeButton(-300), *shop = makeButton(300);
    party->GetRect()->SetAnchors({0, 0.5f}, {0, 0.5f}); // keeps its distance from the edge
    party->GetRect()->AnchoredPosition.X = 200;
    const auto isReached = [](const SceneObject* button)
    {
        const auto hit = Canvas::Find(Canvas::ToScreen(button, button->GetRect()->GetRect().Centre())).Object;
        return hit && hit->IsBelow(button);
    };
    EXPECT_TRUE(isReached(party) && isReached(shop));

    const auto tutorials = MakeTutorials();
    Coroutine focus;
    focus.Start(tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(party->Get<AppButton>())));
    while (focus.IsRunning())
    {
        focus.Update();
        EXPECT_FALSE(isReached(party) && focus.IsRunning());
        FrameLoop::RunFrame();
    }
    EXPECT_TRUE(isReached(party));
    EXPECT_FALSE(isReached(shop));

    const Vector2 size = Window::Size();
    Window::SetSize({600, 900}); // the buttons move, and their frame with them
    for (int frames = 3; frames > 0; --frames)
        FrameLoop::RunFrame();
    EXPECT_TRUE(isReached(party));
    EXPECT_FALSE(isReached(shop));
    Window::SetSize(size);

    RunFrames(2);
    SceneObject* window = makeButton(0); // opened by a tap just before
    window->GetRect()->SetAnchors({0, 0.5f}, {0, 0.5f});
    window->GetRect()->AnchoredPosition = party->GetRect()->AnchoredPosition;
    RunFrames(2);
    EXPECT_TRUE(isReached(window) && isReached(shop)); // it can be closed, wherever its button is
    window->Destroy();
    RunFrames(2);
    EXPECT_TRUE(isReached(party));
    EXPECT_FALSE(isReached(shop));

    party->GetRect()->SetAnchors({0, 1}, {0, 1}); // nobody would see an arrow above it
    party->GetRect()->AnchoredPosition.Y = -40;
    RunFrames(3);
    const SceneObject* arrow = FindObjectInChildren(tutorials->GetSceneObject(), "GestureTap");
    EXPECT_LT(Canvas::ToScreen(arrow).Y, Canvas::ToScreen(party).Y);

    tutorials->ClearBlock();
    FrameLoop::RunFrame();
    EXPECT_TRUE(isReached(party) && isReached(shop));
}

TEST_F(TutorialTest, TwoLinesAreAPage)
{
    using Pages = std::vector<std::string>;
    EXPECT_EQ(TutorialManager::GetMessages("A"), Pages{"A\n"});
    EXPECT_EQ(TutorialManager::GetMessages("A\nB"), Pages{"A\nB"});
    EXPECT_EQ(TutorialManager::GetMessages("A\nB\nC"), (Pages{"A\nB", "C\n"}));
}

TEST_F(TutorialTest, PagesTurnByTapsOrByThemselves)
{
    auto* hub = new SceneObject("Hub");
    hub->Add<MasterdataManager>();
    hub->Add<DataManager>();
    const auto window = MakeTutorials()->GetSceneObject()->GetInChildren<TutorialMessage>(true);
    const Label* text = window->GetSceneObject()->GetInChildren<Label>(true);
    const auto play = [&](TutorialMessage::Setting setting, std::set<int> taps, int frames)
    {
        setting.Messages = {"Down is that way.", "Mind the step."};
        window->StartIn(setting);
        for (int frame = 0; frame < frames; ++frame)
        {
            EventSystem::MoveTo({1, 1});
            if (taps.contains(frame))
                EventSystem::Press();
            else
                EventSystem::Release();
            FrameLoop::RunFrame();
        }
        return text->Text + (window->IsIn() ? "" : " gone");
    };
    const struct
    {
        TutorialMessage::Setting Setting;
        std::set<int> Taps;
        int Frames;
        std::string Shown;
    } cases[] = {
        // a letter a frame after the window has come, then a pause
        {{.OneWaitSec = 1 / 30.0f, .LastWaitSec = -1}, {}, 18, "Down is "},
        {{.OneWaitSec = 1 / 30.0f, .LastWaitSec = -1}, {}, 300, "Down is that way."},
        {{.OneWaitSec = 1 / 30.0f, .OneDisplayNum = 0, .LastWaitSec = 0}, {}, 60, "Mind the step."},
        {{.OneWaitSec = 0, .LastWaitSec = -1}, {}, 12, "Down is that way."},
        // the first tap completes a page, the second turns it
        {{.OneWaitSec = 1 / 30.0f, .LastWaitSec = -1}, {14}, 40, "Down is that way."},
        {{.OneWaitSec = 0, .LastWaitSec = -1}, {14, 40}, 60, "Mind the step."},
    };
    for (const auto& [setting, taps, frames, shown] : cases)
    {
        EXPECT_EQ(play(setting, taps, frames), shown) << frames;
        window->StartOut();
        RunFrames(30);
        EXPECT_FALSE(window->GetSceneObject()->IsActive());
    }
}
