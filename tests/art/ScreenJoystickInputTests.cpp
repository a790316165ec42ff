#include "art/actor/InputManager.hpp"
#include "art/actor/ScreenJoystickInput.hpp"
#include "art/ArtHooks.hpp"
#include "core/define/LayerDefine.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"

using namespace App;

namespace
{

class ScreenJoystickInputTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        _stick = AddStick();
        _input = AddArea<ScreenJoystickInput>();
        _input->AddController(&_controller);
        _input->AddController(&_controller);
        _controller.OnTap.Add({this, [this](Vector2) { ++_taps; }});
    }
    void TearDown() override
    {
        CanvasFixture::TearDown();
        ArtHooks::GetBattleController = {};
        ArtHooks::GetBattleCamera = {};
        ArtHooks::IsNormalBattle = {};
        ArtHooks::LockOn = {};
    }

    Handle<JoystickCustom> AddStick()
    {
        auto* stick = new SceneObject("Stick", _canvas);
        stick->GetRect()->Size = {100, 100};
        return stick->Add<JoystickCustom>();
    }
    template <class T>
    Handle<T> AddArea()
    {
        auto* area = new SceneObject("Area", _canvas);
        area->GetRect()->Size = {1000, 600};
        area->Add<Image>();
        T* input = area->Add<T>();
        *static_cast<Handle<JoystickCustom>*>(SceneFields::Of(*input).Find("joystick")->Place) = _stick;
        return input;
    }
    static void Move(Vector2 way, int finger = 0) // in the canvas's units, from where the finger went down
    {
        EventSystem::MoveTo((Canvas::ReferenceSize / 2 + way) * Canvas::Scale(), finger);
        FrameLoop::RunFrame();
    }
    static void Press(int finger = 0)
    {
        EventSystem::Press(finger);
        FrameLoop::RunFrame();
    }
    static void Release(int finger = 0)
    {
        EventSystem::Release(finger);
        FrameLoop::RunFrame();
    }

    ActorController _controller;
    Handle<JoystickCustom> _stick;
    Handle<ScreenJoystickInput> _input;
    int _taps = 0;
};

} // namespace

TEST_F(ScreenJoystickInputTest, TurnsAFingerIntoSteps)
{
    const Vector3 none;
    const float half = std::sqrt(0.5f);
    const struct
    {
        const char* Name;
        std::vector<Vector2> Ways;
        int Directions;
        float Camera; // its yaw
        Vector3 Direction;
        bool IsFlick = false;
        int Taps = 0;
    } cases[]{
        {"a tap", {}, 0, 0, none, false, 1},
        {"within the stick's radius", {{30, 0}, {40, 0}}, 0, 0, none},
        {"to the right", {{60, 0}, {110, 0}, {111, 0}}, 0, 0, Right, true},
        {"pushed once and held", {{60, 0}, {110, 0}}, 0, 0, Right, true},
        {"to the right, the camera looks right", {{60, 0}, {110, 0}, {111, 0}}, 0, 90, -Forward, true},
        {"up and right", {{60, 0}, {100, 40}, {110, 50}}, 0, 0, {half, 0, half}, true},
        {"one of four directions", {{60, 0}, {100, 30}, {110, 37}}, 4, 0, Right, true},
        {"too weak for a flick", {{60, 0}, {80, 0}, {80, 1}}, 0, 0, Right},
        {"too long for a flick", {{60, 0}, {110, 0}, {110, 1}, {110, 0}, {110, 1}, {110, 0}, {110, 1}, {110, 0}}, 0, 0,
            Right},
    };
    for (const auto& [name, ways, directions, camera, direction, isFlick, taps] : cases)
    {
        _controller.Clear();
        _taps = 0;
        _input->SetDirectionNum(directions);
        _input->SetAngleOffset(camera);
        Move({});
        Press();
        for (const Vector2 way : ways)
            Move(way);
        EXPECT_LT((_controller.GetLastMoveDirection() - direction).Length(), 0.02f) << name;
        _controller.Update(nullptr, 0, 0, 0);
        Release();
        EXPECT_EQ(_controller.IsTriggerFlickAction(), isFlick) << name;
        EXPECT_EQ(_taps, taps) << name;
        EXPECT_FALSE(_controller.IsTriggerDrag()) << name;
    }
}

TEST_F(ScreenJoystickInputTest, PushesInNumbers)
{
    _stick->GetRect()->Size = {120, 120};
    _input->SetDirectionNum(4);
    const struct
    {
        std::vector<Vector2> Ways;
        Vector2 Axis;
        Vector3 Direction; // one of four
        bool IsNoOffsetThumb = false;
    } cases[]{
        {{{30, 0}}, {0.4444f, 0}, Right, true}, {{{59, 0}}, {0, 0}, {}}, {{{61, 0}}, {0, 0}, {}},
        {{{61, 0}, {67, 0}}, {0, 0}, {}}, {{{61, 0}, {91, 0}}, {0.4444f, 0}, Right},
        {{{-40, 0}, {-61, 0}, {-300, 0}}, {-1, 0}, -Right},
        {{{61, 0}, {91, 30}}, {0.4444f, 0.4444f}, Right}, // 45 degrees
        {{{61, 0}, {90, 30}}, {0.4259f, 0.4444f}, Forward}, // 46
    };
    for (const auto& [ways, axis, direction, isNoOffsetThumb] : cases)
    {
        _stick->IsNoOffsetThumb = isNoOffsetThumb;
        _controller.Clear();
        Move({});
        Press();
        EXPECT_EQ(_stick->GetAxis(), Vector2());
        for (const Vector2 way : ways)
            Move(way);
        FrameLoop::RunFrame();
        EXPECT_LT((_stick->GetAxis() - axis).Length(), 0.001f) << ways.back().X << " " << ways.back().Y;
        EXPECT_LT((_controller.GetLastMoveDirection().Normalized() - direction).Length(), 0.05f)
            << ways.back().X << " " << ways.back().Y;
        Release();
        EXPECT_EQ(_stick->GetAxis(), Vector2());
    }
}

TEST_F(ScreenJoystickInputTest, PushesAlikeOnEveryScreen)
{
    for (const int scale : {2, 1})
    {
        ASSERT_TRUE(Window::Open({"test", 1440 * scale, 720 * scale, true}));
        Window::Close(); // its size stays
        FrameLoop::RunFrame();
        ASSERT_EQ(Canvas::Scale(), float(scale));
        Move({});
        Press();
        for (const float way : {49.0f, 51.0f, 76.0f, 76.0f})
            Move({way, 0});
        EXPECT_NEAR(_stick->GetAxis().X, 0.4444, 0.001) << scale;
        Release();
    }
}

TEST_F(ScreenJoystickInputTest, FollowsTheFingerThatCameLast)
{
    std::string told;
    const auto tell = [&](const char* word) { return Callback<void()>(this, [&told, word] { told += word; }); };
    _stick->OnTouchStart.Add(tell("down "));
    _stick->OnMoveStart.Add(tell("go "));
    _stick->OnMoveEnd.Add(tell("stop "));
    _stick->OnTouchUp.Add(tell("up "));
    _stick->OnDownRight.Add(tell("right "));
    Move({});
    Press();
    Move({60, 0});
    Move({110, 0});
    Move({110, 0});
    EXPECT_EQ(std::exchange(told, {}), "down go right ");
    Move({-300, 100}, 1);
    Press(1);
    EXPECT_EQ(_stick->GetFinger(), 1);
    EXPECT_EQ(_stick->GetAxis(), Vector2());
    EXPECT_TRUE(ScreenJoystickInput::IsMultiTouch());
    const Vector2 middle = Canvas::ToScreen(_stick->GetSceneObject()) / Canvas::Scale();
    EXPECT_EQ(middle, Canvas::ReferenceSize / 2 + Vector2(-300, 100)) << "the stick goes below the finger";
    Move({120, 0});
    Release();
    EXPECT_EQ(_stick->GetFinger(), 1) << "the first one is forgotten";
    Release(1);
    EXPECT_EQ(_taps, 1);
    EXPECT_EQ(std::exchange(told, {}), "down stop up ");
}

TEST_F(ScreenJoystickInputTest, AThumbSteersOnAfterAnotherFingersTap)
{
    Move({-300, 0});
    Press();
    Move({-240, 0});
    Move({-190, 0});
    Move({200, 100}, 1);
    Press(1);
    EXPECT_EQ(_stick->GetFinger(), 1);
    Release(1);
    EXPECT_EQ(_taps, 1);
    RunFrames(2);
    EXPECT_GT(_stick->GetAxis().X, 0.5f) << "it lay still meanwhile";
    Release();
    EXPECT_EQ(_taps, 1);
}

TEST_F(ScreenJoystickInputTest, AFingerThatStaysThroughAPauseSteersOnAndTapsNothing)
{
    Move({});
    Press();
    Move({110, 0});
    _input->ForceDragClear();
    EXPECT_EQ(_stick->GetAxis(), Vector2());
    Move({0, 0});
    Move({-110, 0});
    Move({-200, 0});
    Move({-200, 0});
    EXPECT_EQ(_controller.GetLastMoveDirection(), -Right);
    Release();
    EXPECT_EQ(_taps, 0);
}

TEST_F(ScreenJoystickInputTest, AThumbThatWasThereBeforeTheStickNeedNotLeave)
{
    auto* cover = new SceneObject("Cover", _canvas);
    cover->GetRect()->Size = {1000, 600};
    cover->Add<Image>();
    cover->Add<ScrollRect>();
    for (const bool isCovered : {true, false})
    {
        cover->SetActive(isCovered);
        _canvas->Get<Canvas>()->SetEnabled(isCovered); // nothing is there
        Move({});
        Press();
        Move({110, 0});
        EXPECT_EQ(_stick->GetFinger(), -1);
        cover->SetActive(false);
        _canvas->Get<Canvas>()->SetEnabled(true);
        RunFrames(3);
        EXPECT_EQ(_controller.GetLastMoveDirection(), Right);
        Move({-110, 0});
        RunFrames(2);
        EXPECT_EQ(_controller.GetLastMoveDirection(), -Right);
        Release();
        EXPECT_EQ(_stick->GetFinger(), -1);
    }
    EXPECT_EQ(_taps, 0);
}

TEST_F(ScreenJoystickInputTest, ArrowKeysPushItToo)
{
    _input->SetAngleOffset(90);
    EventSystem::PressKey(Key::Up);
    RunFrames(2);
    EXPECT_EQ(_stick->GetAxis(), Vector2(0, 1));
    EXPECT_LT((_controller.GetLastMoveDirection() - Right).Length(), 0.01f);
    EventSystem::ReleaseKey(Key::Up);
    FrameLoop::RunFrame();
    _controller.Clear();
    FrameLoop::RunFrame();
    EXPECT_FALSE(_controller.IsTriggerDrag() || _controller.IsTriggerFlickAction());
    EXPECT_EQ(_taps, 0);
    _stick->SetActivated(false);
    EventSystem::PressKey(Key::Up);
    RunFrames(2);
    EXPECT_EQ(_stick->GetAxis(), Vector2());
    EventSystem::ReleaseKey(Key::Up);
    FrameLoop::RunFrame();
}

TEST_F(ScreenJoystickInputTest, AnotherSurfaceSteersABattle)
{
    _input->GetSceneObject()->Destroy();
    const Handle<InputManager> input = AddArea<InputManager>();
    input->TargetActorController = &_controller;
    const auto push = [](std::vector<Vector2> ways)
    {
        Move({});
        Press();
        for (const Vector2 way : ways)
            Move(way);
    };
    push({{60, 0}, {110, 0}, {110, 0}});
    EXPECT_EQ(_controller.GetLastMoveDirection(), Right);
    Release();
    EXPECT_TRUE(_controller.IsTriggerFlickAction());
    RunFrames(10);

    ActorController fighter;
    std::string aimed;
    auto* camera = new SceneObject("Camera");
    auto* foe = new SceneObject("Foe");
    foe->GetTransform()->SetLocalPosition({0, 0, 50});
    foe->Add<Collider>()->Radius = 3;
    ArtHooks::GetBattleController = {this, [&] { return &fighter; }};
    ArtHooks::GetBattleCamera = {this, [view = camera->Add<Camera>()] { return view; }};
    ArtHooks::IsNormalBattle = {this, [] { return true; }};
    ArtHooks::LockOn = {this, [&](SceneObject* object) { aimed += object->Name; }};
    for (const int layer : {LayerDefine::Default, LayerDefine::Entity})
    {
        foe->Layer = layer;
        push({});
        Release();
        EXPECT_TRUE(fighter.IsTriggerTapAction());
        EXPECT_EQ(aimed, layer == LayerDefine::Entity ? "Foe" : "");
    }
    EXPECT_EQ(_taps, 0);
    push({{60, 0}, {110, 0}, {110, 0}});
    EXPECT_TRUE(fighter.IsTriggerDrag()) << "soon after a tap, too";
    aimed.clear();
    Move({}, 1);
    Press(1);
    Release(1);
    EXPECT_EQ(aimed, "Foe") << "while the thumb steers";
    EXPECT_EQ(_stick->GetFinger(), 0) << "which goes on";
    Release();
    EXPECT_EQ(aimed, "Foe");
}
