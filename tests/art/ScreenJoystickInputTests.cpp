#include "art/actor/ScreenJoystickInput.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Image.hpp"
#include "tests/CanvasFixture.hpp"

using namespace App;

namespace
{

class ScreenJoystickInputTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        auto* stick = new SceneObject("Stick", _canvas);
        stick->GetRect()->Size = {100, 100};
        const Handle<JoystickCustom> joystick = stick->Add<JoystickCustom>();
        auto* area = new SceneObject("Area", _canvas);
        area->GetRect()->Size = {1000, 600};
        area->Add<Image>();
        _input = area->Add<ScreenJoystickInput>();
        *static_cast<Handle<JoystickCustom>*>(SceneFields::Of(*_input).Find("joystick")->Place) = joystick;
        _input->AddController(&_controller);
        _input->AddController(&_controller);
        _controller.OnTap.Add({this, [this](Vector2) { ++_taps; }});
    }
    void Move(Vector2 way) // in the canvas's units, from where the finger went down
    {
        EventSystem::MoveTo((Canvas::ReferenceSize / 2 + way) * Canvas::Scale());
        FrameLoop::RunFrame();
    }

    ActorController _controller;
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
        EventSystem::Press();
        FrameLoop::RunFrame();
        for (const Vector2 way : ways)
            Move(way);
        EXPECT_LT((_controller.GetLastMoveDirection() - direction).Length(), 0.02f) << name;
        _controller.Update(nullptr, 0, 0, 0);
        EventSystem::Release();
        FrameLoop::RunFrame();
        EXPECT_EQ(_controller.IsTriggerFlickAction(), isFlick) << name;
        EXPECT_EQ(_taps, taps) << name;
        EXPECT_FALSE(_controller.IsTriggerDrag()) << name;
    }
}
