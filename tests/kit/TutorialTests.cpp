#include "engine/Coroutine.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "tests/CanvasFixture.hpp"

using namespace App;

using TutorialTest = CanvasFixture;

TEST_F(TutorialTest, OnlyTheLitButtonCanBeTapped)
{
    const auto makeButton = [this](float x)
    {
        SceneObject* button = Instantiate(Template::Find("ui/ButtonNight"), _canvas);
        button->GetRect()->AnchoredPosition = {x, 0};
        return button;
    };
    SceneObject *party = makeButton(-300), *shop = makeButton(300);
    const auto isReached = [](const SceneObject* button)
    {
        const auto hit = Canvas::Find(Canvas::ToScreen(button, button->GetRect()->GetRect().Centre())).Object;
        return hit && hit->IsBelow(button);
    };
    EXPECT_TRUE(isReached(party) && isReached(shop));

    const Handle<TutorialManager> tutorials = Instantiate<TutorialManager>(Template::Find("kit/Tutorial"), _canvas);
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

    tutorials->ClearBlock();
    FrameLoop::RunFrame();
    EXPECT_TRUE(isReached(party) && isReached(shop));
}
