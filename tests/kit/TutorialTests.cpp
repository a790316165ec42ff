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

    Coroutine focus;
    focus.Start(TutorialManager::ShowRectBlock(party->Get<AppButton>()));
    focus.Update();
    FrameLoop::RunFrame();
    EXPECT_TRUE(isReached(party));
    EXPECT_FALSE(isReached(shop));

    party->Get<AppButton>()->OnClick();
    focus.Update();
    FrameLoop::RunFrame();
    EXPECT_FALSE(focus.IsRunning());
    EXPECT_TRUE(isReached(shop));
}
