#include "core/define/ResolutionDefine.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/OtherWindow.hpp"
#include "tests/Parse.hpp"
#include "ui/input/DragControllerUI.hpp"
#include "ui/input/InputCustom.hpp"
#include "ui/input/Screen3DTouch.hpp"
#include "ui/input/TouchEffectArea.hpp"
#include "ui/input/VirtualPad.hpp"

#include <SDL.h>

using namespace App;

namespace
{

class TouchTest : public CanvasFixture
{
protected:
    template <class T>
    Handle<T> AddArea()
    {
        auto* area = new SceneObject("Area", _canvas);
        area->GetRect()->Size = {1000, 600};
        area->Add<Image>();
        return area->Add<T>();
    }
    static void Move(Vector2 place, int finger = 0) // in the canvas's units, from its middle
    {
        EventSystem::MoveTo((Canvas::ReferenceSize / 2 + place) * Canvas::Scale(), finger);
        RunFrames();
    }
    static void Press()
    {
        EventSystem::Press();
        RunFrames();
    }
    static void Release()
    {
        EventSystem::Release();
        RunFrames();
    }
};

} // namespace

TEST_F(TouchTest, EffectsShowBelowFingers)
{
    auto* layer = new SceneObject("Layer", _canvas);
    const Handle<TouchEffectArea> area = layer->Add<TouchEffectArea>();
    const SceneFields fields = SceneFields::Of(*area);
    *static_cast<Handle<SceneObject>*>(fields.Find("parent")->Place) = layer;
    *static_cast<Ref<const Template>*>(fields.Find("tapEffect")->Place) =
        ParseTemplate(R"({"name": "Tap", "size": [9, 9], "TouchEffectObject": {"lifeSec": 0.9}})");
    *static_cast<Ref<const Template>*>(fields.Find("trailEffect")->Place) =
        ParseTemplate(R"({"name": "Trail", "size": [9, 9], "TouchEffectObject": {"lifeSec": 0.9}})");
    const auto shown = [layer] { return layer->Children().size(); };
    const auto tap = []
    {
        Press();
        Release();
    };
    Move({30, 40});
    RunFrames(5);
    tap();
    EXPECT_EQ(shown(), 0) << "off until somebody wants them";

    area->SetEnableEffect(true);
    tap();
    ASSERT_EQ(shown(), 1);
    EXPECT_EQ(layer->Children().front()->GetRect()->AnchoredPosition, Vector2(30, 40));
    tap();
    EXPECT_EQ(shown(), 1) << "within 90 ms";
    for (int i = 0; i < 6; ++i)
    {
        RunFrames(2);
        tap();
    }
    EXPECT_EQ(shown(), 5);
    area->SetEnableEffect(false);
    RunFrames(30);
    EXPECT_EQ(shown(), 0) << "their time goes on";

    area->SetEnableEffect(true);
    Press();
    for (const float x : {31.0f, 49.0f, 60.0f, 70.0f})
        Move({x, 40});
    EXPECT_EQ(shown(), 3) << "one for the press, and one each 20 pixels";
    Release();

    area->PushEnableEffect(false);
    area->PushEnableEffect(true);
    area->PopEnableEffect();
    EXPECT_TRUE(area->IsEnableEffect());
    area->PopEnableEffect();
    EXPECT_FALSE(area->IsEnableEffect()) << "what was kept first comes back first";
    area->PopEnableEffect();
    EXPECT_FALSE(area->IsEnableEffect());
    area->Clear();
    RunFrames();
    EXPECT_EQ(shown(), 0);
}

TEST_F(TouchTest, ATapFindsWhatStandsInSpace)
{
    const Handle<Camera> camera = (new SceneObject("Camera"))->Add<Camera>();
    for (const auto& [name, place, layer] : {std::tuple("Near", Vector3(0, 0, 10), 1),
             std::tuple("Far", Vector3(0, 0, 30), 0), std::tuple("Beyond", Vector3(0, 0, 300), 0)})
    {
        auto* object = new SceneObject(name);
        object->Layer = layer;
        object->GetTransform()->SetLocalPosition(place);
        object->Add<Collider>();
    }
    const Handle<Screen3DTouch> touch = AddArea<Screen3DTouch>();
    std::string told;
    touch->OnClickHit = {this, [&](SceneObject* object) { told = object->Name; }};
    touch->OnClickBlank = {this, [&] { told = "blank"; }};
    const auto tap = [&](Vector2 place)
    {
        Move(place);
        Press();
        Release();
        return std::exchange(told, {});
    };
    EXPECT_EQ(tap({}), "") << "without a camera";
    touch->SetCamera(camera);
    touch->SetCamera(nullptr);
    EXPECT_EQ(tap({}), "Near");
    touch->SetHitPriority(Screen3DTouch::HitPriority::Far);
    EXPECT_EQ(tap({}), "Far");
    EXPECT_EQ(tap({200, 0}), "blank");
    touch->SetLayerMask(2);
    EXPECT_EQ(tap({}), "Near");
    touch->OnClickHit = {};
    EXPECT_EQ(tap({}), "");
}

TEST_F(TouchTest, AFingerDragsAThingWithinLimits)
{
    using Type = DragControllerUI::MoveClampType;
    const Handle<DragControllerUI> drag = AddArea<DragControllerUI>();
    auto* sheet = new SceneObject("Sheet", _canvas);
    sheet->GetRect()->Size = {200, 100};
    sheet->GetTransform()->SetLocalScale({2, 2, 1});
    *static_cast<Handle<SceneObject>*>(SceneFields::Of(*drag).Find("target")->Place) = sheet;
    std::string told;
    const auto tell = [&](const char* word)
    { return Callback<void(const PointerEvent&)>(this, [&told, word](const PointerEvent&) { told += word; }); };
    drag->OnPointerStart = tell("down ");
    drag->OnDragStart = tell("drag ");
    drag->OnPointerEnd = tell("up ");
    drag->OnDragEnd = tell("end ");
    drag->ClampUserRange = {-10, 20, -30, 40};
    const struct
    {
        Type Clamp;
        float Ratio;
        Vector2 Way, Place;
    } cases[]{
        {Type::NoLimit, 2, {400, -250}, {400, -250}},
        {Type::SizeRatio, 2, {150, -90}, {150, -90}},
        {Type::SizeRatio, 2, {400, -250}, {200, -100}},
        {Type::SizeRatio, 0.5f, {450, 250}, {400, 200}},
        {Type::SizeRatio, 20, {-400, 250}, {-40, 20}},
        {Type::User, 2, {400, -250}, {20, -30}},
    };
    for (const auto& [clamp, ratio, way, place] : cases)
    {
        drag->MoveClamp = clamp;
        drag->ClampSizeRatio = ratio;
        sheet->GetTransform()->SetLocalPosition({0, 0, 7});
        Move({});
        Press();
        Move(way);
        Release();
        EXPECT_EQ(sheet->GetTransform()->LocalPosition(), Vector3(place.X, place.Y, 7));
        EXPECT_EQ(std::exchange(told, {}), "down drag up end ");
    }
}

TEST_F(TouchTest, TheSticksCursorPointsWhereTheFingerPushes)
{
    SceneObject* root = Instantiate(ParseTemplate(R"({"name": "Pad", "size": [0, 0],
        "VirtualPad": {"root": "Root", "transBase": "Base", "transBaseOffset": "Offset", "baseOffsetArrow": "Arrow"},
        "children": [{"name": "Root", "size": [0, 0], "children": [{"name": "Base", "size": [90, 90]},
            {"name": "Offset", "size": [0, 0], "children": [{"name": "Arrow", "size": [9, 9]}]}]}]})"),
        _canvas);
    const Handle<VirtualPad> pad = root->Get<VirtualPad>();
    SceneObject* marks = root->Children().front();
    SceneObject *base = marks->Children()[0], *offset = marks->Children()[1], *arrow = offset->Children()[0];
    EXPECT_FALSE(marks->IsActive());
    const Vector2 press = Canvas::ReferenceSize / 2;
    pad->Setup(45);
    EXPECT_EQ(base->GetTransform()->LocalScale(), Vector3(0.5f, 0.5f, 1));
    pad->StartDrag(press);
    EXPECT_TRUE(marks->IsActive());
    pad->UpdateDrag(press + Vector2(30, 0), press + Vector2(30, 0), false);
    EXPECT_EQ(base->GetRect()->AnchoredPosition, Vector2(30, 0));
    EXPECT_FALSE(offset->IsActive());
    pad->UpdateDrag(press + Vector2(60, 0), press + Vector2(60, 0), true);
    EXPECT_EQ(base->GetRect()->AnchoredPosition, Vector2(45, 0)) << "no farther than the radius";
    EXPECT_EQ(offset->GetRect()->AnchoredPosition, Vector2(45, 200));
    pad->UpdateDrag(press, press + Vector2(75, 0), true);
    EXPECT_TRUE(arrow->IsActiveInTree());
    EXPECT_NEAR(std::remainder(offset->GetTransform()->LocalEulerAngles().Z, 360.0f), -90, 0.01);
    pad->UpdateDrag(press, press + Vector2(45.2f, 0), true);
    EXPECT_TRUE(offset->IsActiveInTree());
    EXPECT_FALSE(arrow->IsActive());
    pad->EndDrag();
    EXPECT_FALSE(marks->IsActive());
}

// Journeys and most tests tell EventSystem what happens. This comes in as it does from the device.
TEST_F(TouchTest, FingersMouseAndLettersArrive)
{
    const OtherWindow window(640, 320);
    const Handle<InputField> field = AddArea<InputField>();
    field->TextLabel = (new SceneObject("Text", field->GetSceneObject()))->Add<Label>();
    const auto send = [](SDL_Event event)
    {
        SDL_PushEvent(&event);
        RunFrames();
    };
    const auto touch = [&](SDL_EventType type, SDL_FingerID finger, float x)
    { send({.tfinger = {.type = type, .fingerId = finger, .x = x, .y = 0.25f}}); };
    touch(SDL_FINGERDOWN, 70, 0.25f);
    touch(SDL_FINGERDOWN, 90, 0.5f);
    touch(SDL_FINGERMOTION, 90, 0.75f);
    ASSERT_EQ(Pointer::Touches.size(), 2);
    EXPECT_EQ(Pointer::Touches[0].Position, Vector2(160, 240));
    EXPECT_EQ(Pointer::Touches[1].Position, Vector2(480, 240));
    touch(SDL_FINGERUP, 70, 0.25f);
    touch(SDL_FINGERUP, 90, 0.75f);

    for (const auto type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
        send({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = 320, .y = 160}});
    EXPECT_TRUE(field->IsSelected());
    send({.edit = {.type = SDL_TEXTEDITING, .text = "しお"}}); // an input method still composes it
    EXPECT_NE(field->TextLabel->Text.find("しお"), std::string::npos);
    EXPECT_EQ(field->Text(), "");
    send({.text = {.type = SDL_TEXTINPUT, .text = "潮見"}});
    send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_BACKSPACE}}});
    EXPECT_EQ(field->Text(), "潮");
    send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_AC_BACK}}});
    EXPECT_FALSE(field->IsSelected());
}

TEST_F(TouchTest, FillsTheScreenUntilF11GivesItBack)
{
    const OtherWindow hidden(640, 320);
    const Vector2 small = Window::Size();
    ResolutionDefine::SetFullScreen();
    EXPECT_EQ(Window::Size(), small) << "nobody sees it";

    Window::Close();
    ASSERT_TRUE(Window::Open({"test", 640, 320}));
    ResolutionDefine::SetFullScreen();
    SDL_DisplayMode screen;
    SDL_GetDesktopDisplayMode(0, &screen);
    EXPECT_EQ(Window::Size(), Vector2(float(screen.w), float(screen.h)));
    for (const bool isFull : {false, true})
    {
        SDL_Event key{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_F11}}};
        SDL_PushEvent(&key);
        RunFrames();
        EXPECT_EQ(Window::IsFullScreen(), isFull);
    }
}

TEST_F(TouchTest, ButtonsAndKeysAreSeenForAFrame)
{
    Press();
    EXPECT_TRUE(InputCustom::GetMouseButtonDown(0));
    EXPECT_EQ(InputCustom::TouchCount(), 1);
    RunFrames();
    EXPECT_TRUE(InputCustom::GetMouseButton(0) && !InputCustom::GetMouseButtonDown(0));
    Release();
    EXPECT_TRUE(InputCustom::GetMouseButtonUp(0) && !InputCustom::GetMouseButton(0));
    EventSystem::PressKey(Key::Space);
    EventSystem::ReleaseKey(Key::Space);
    EventSystem::PressKey(Key::MouseRight);
    RunFrames();
    EXPECT_TRUE(InputUtil::GetKeyDown(Key::Space)) << "also a quick one";
    RunFrames();
    EXPECT_FALSE(InputUtil::GetKeyDown(Key::Space) || Keyboard::IsDown(Key::Space));
    EXPECT_TRUE(InputCustom::GetMouseButtonDown(1));
    EventSystem::ReleaseKey(Key::MouseRight);
    RunFrames();
    EXPECT_TRUE(InputCustom::GetMouseButtonUp(1));
}
