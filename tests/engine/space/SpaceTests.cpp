#include "engine/camera/CameraRig.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/ground/NavigationMesh.hpp"
#include "engine/Scene.hpp"
#include "engine/space/Model.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/space/SpringManager.hpp"
#include "engine/Template.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OtherWindow.hpp"
#include "tests/Parse.hpp"

#include <algorithm>

using namespace Engine;
using Shared::Json;

namespace
{

class SpaceTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override { Scene::Clear(); }

    static SceneObject* Make(const char* tree) { return Instantiate(ParseTemplate(tree)); }
};

SceneObject* Below(SceneObject* object, std::string_view name)
{
    for (SceneObject* child : object->Children())
        if (SceneObject* found = child->Name == name ? child : Below(child, name))
            return found;
    return nullptr;
}

void ExpectNear(Vector3 is, Vector3 should, float by = 0.01f)
{
    EXPECT_LT((is - should).Length(), by) << is.X << " " << is.Y << " " << is.Z;
}

// The target as a canvas shows it, all over the window.
Bitmap CaptureShown(const DrawTarget& target)
{
    Painter painter;
    painter.Begin({64, 64}, {});
    const auto shown = target.Show();
    painter.Quad(shown->Pixels, shown->Pixels.Pixels, {}, {0, 0, 64, 64}, {});
    painter.End();
    return Window::Capture();
}

} // namespace

TEST_F(SpaceTest, WhatHangsOnAJointMovesWithIt)
{
    SceneObject* figure = Make(R"({"name": "F", "Model": {"Shape": "person/Tarry"},
        "children": [{"name": "RightHand", "children": [{"name": "Sword", "at": [0, 1, 0]}]}]})");
    for (const char* node :
        {"RightHand", "LeftHand", "Head", "Body", "RightEye", "LeftEye"}) // as the design data names them
        EXPECT_TRUE(Below(figure, node)) << node;
    const Triangles& faces = figure->Get<HasTriangles>()->GetTriangles(); // for colliders and paths
    EXPECT_EQ(faces.Corners.size() % 3, 0u);
    EXPECT_EQ(size_t(*std::max_element(faces.Corners.begin(), faces.Corners.end())), faces.Points.size() - 1);
    const Transform* sword = Below(figure, "Sword")->GetTransform();
    ExpectNear(sword->Position(), {0.48f, 2.04f, 0.4f});
    Below(figure, "RightArm")->GetTransform()->SetLocalEulerAngles({-90, 0, 0}); // swings forwards
    ExpectNear(sword->Position(), {0.48f, 1.64f, -0.8f});
}

TEST_F(SpaceTest, AClipGrowsOutOfThePoseBefore)
{
    SceneObject* root = Make(R"({"name": "F", "ClipPlayer": {"clips": {
        "A": {"loop": true, "Arm": {"rotation": [[0, [350, 0, 0]]]}, "Leg": {"rotation": [[0, [40, 0, 0]]]}, "length": 1},
        "B": {"loop": true, "Arm": {"rotation": [[0, [30, 0, 0]]]}, "length": 1}}},
        "children": [{"name": "Arm"}, {"name": "Leg"}]})");
    const auto player = root->Get<ClipPlayer>();
    const auto turn = [root](const char* name)
    { return std::remainder(Below(root, name)->GetTransform()->LocalEulerAngles().X, 360.0f); };
    player->Play("A");
    RunFrames(2);
    player->CrossFade("B", 0.2f); // six frames
    RunFrames(3);
    EXPECT_NEAR(turn("Arm"), 10, 0.1) << "half way, the short way round";
    EXPECT_NEAR(turn("Leg"), 20, 0.1) << "what the new clip leaves alone goes back to rest";
    RunFrames(4);
    EXPECT_NEAR(turn("Arm"), 30, 0.1);
    EXPECT_NEAR(turn("Leg"), 0, 0.1);
}

TEST_F(SpaceTest, AScarfFollowsAndStaysAboveTheGround)
{
    SceneObject* figure = Make(R"({"name": "F", "Model": {"Shape": "person/Joss"}, "SpringManager": {}})");
    EXPECT_FALSE(Below(figure, "Plait")) << "he has none";
    const Transform* scarf = Below(figure, "ScarfEnd")->GetTransform();
    RunFrames(1);
    const Vector3 rest = scarf->Position();
    const auto behind = [&] { return scarf->Position() - figure->GetTransform()->Position() - rest; };
    for (int i = 0; i < 5; ++i)
    {
        figure->GetTransform()->SetPosition(figure->GetTransform()->Position() + Right * 0.2f);
        RunFrames(1);
    }
    EXPECT_LT(behind().X, -0.15f);
    RunFrames(90);
    ExpectNear(behind(), {});
    figure->GetTransform()->SetPosition({50, 0, 0});
    RunFrames(1);
    ExpectNear(behind(), {}); // it was put there
    figure->Get<SpringManager>()->GroundHeight = 1.6f;
    RunFrames(2);
    EXPECT_GE(scarf->Position().Y, 1.59f);
}

TEST_F(SpaceTest, AScarfHangsStillOnWhoeverIsMadeDuringAFrame)
{
    struct Maker : Component
    {
        void EachFrame() override
        {
            if (!Figure)
                Figure = Make(R"({"name": "F", "Model": {"Shape": "person/Joss"}, "SpringManager": {},
                    "ClipPlayer": {"playsAutomatically": true, "clips": {
                        "Bow": {"loop": true, "length": 1, "Body": {"rotation": [[0, [40, 0, 0]]]}}}}})");
        }
        SceneObject* Figure = nullptr;
    };
    const auto* maker = (new SceneObject("M"))->Add<Maker>();
    RunFrames(1);
    const Transform* scarf = Below(maker->Figure, "ScarfEnd")->GetTransform();
    const Vector3 first = scarf->Position();
    RunFrames(5);
    ExpectNear(scarf->Position(), first);
}

TEST_F(SpaceTest, PlacesOnTheScreenAndBack)
{
    for (const char* lens : {R"({"name": "C", "at": [1, 2, -10], "rotation": [20, 30, 0], "Camera": {}})",
             R"({"name": "C", "at": [1, 2, -10], "rotation": [20, 30, 0], "Camera": {"FlatHeight": 12}})"})
    {
        const auto camera = Make(lens)->Get<Camera>();
        const Vector3 place{3, -1, 4}, pixel = camera->ToScreen(place);
        ExpectNear(camera->ToWorld(pixel), place);
        EXPECT_LT(camera->ToScreen({0, 0, -30}).Z, 0) << "behind the camera";
        const Vector3 ahead = camera->GetTransform()->Position() + camera->GetTransform()->ForwardDirection() * 5;
        ExpectNear(camera->ToScreen(ahead), {Window::Size().X / 2, Window::Size().Y / 2, 5}, 0.1f);
    }
}

TEST_F(SpaceTest, TheNewestCameraIsLive)
{
    SceneObject* root = Make(R"({"name": "R", "children": [
        {"name": "Eye", "CameraRig": {"DefaultBlend": {"Way": "Linear", "Seconds": 0.2}, "Blends": [{"To": "Cut", "Seconds": 0}]}},
        {"name": "A", "VirtualCamera": {}},
        {"name": "B", "active": false, "at": [12, 0, 0], "VirtualCamera": {}},
        {"name": "Cut", "active": false, "at": [5, 0, 0], "VirtualCamera": {}},
        {"name": "Mix", "active": false, "MixingCamera": {"Weights": [1, 3]}, "children": [
            {"name": "M1", "at": [0, 4, 0], "VirtualCamera": {"FieldOfView": 20}},
            {"name": "M2", "at": [0, 8, 0], "VirtualCamera": {"FieldOfView": 60}}]},
        {"name": "Who", "at": [1, 0, 1]},
        {"name": "Chase", "active": false, "VirtualCamera": {"Follow": "Who", "LookAt": "Who", "FollowOffset": [0, 0, -7]}}]})");
    const Transform* eye = Below(root, "Eye")->GetTransform();
    const auto show = [root](const char* name, bool isShown = true) { Below(root, name)->SetActive(isShown); };
    const auto rig = Below(root, "Eye")->Get<CameraRig>();
    RunFrames(1);
    ExpectNear(eye->Position(), {});
    show("B");
    RunFrames(3);
    EXPECT_TRUE(rig->IsBlending());
    ExpectNear(eye->Position(), {6, 0, 0});
    show("Cut");
    RunFrames(1);
    ExpectNear(eye->Position(), {5, 0, 0});
    EXPECT_FALSE(rig->IsBlending());
    show("Cut", false);
    RunFrames(7);
    ExpectNear(eye->Position(), {12, 0, 0}); // B again
    show("Mix");
    RunFrames(7);
    ExpectNear(eye->Position(), {0, 7, 0});
    show("Chase");
    RunFrames(7);
    ExpectNear(eye->Position(), {1, 0, -6});
    ExpectNear(eye->ForwardDirection(), Forward);
    rig->Push({1, 0, 0}, 0.1f);
    RunFrames(1);
    EXPECT_NE(eye->Position().X, 1);
    RunFrames(4);
    ExpectNear(eye->Position(), {1, 0, -6});
}

TEST_F(SpaceTest, AMapOfSignsCanBeWalkedOn)
{
    Make(R"({"name": "Map", "NavigationGround": {}, "children": [
        {"name": "Chest", "at": [4.5, 0, -10.5], "scale": 3, "Model": {"Shape": "prop/chest"}},
        {"name": "Ground", "MapGround": {"Levels": [0, -1.5, -1], "Plan": [
            "bbb a",
            " ^",
            "aaa>cc",
            "aaa"]}}]})");
    const auto place = [](int x, int y, float height)
    { return Vector3(float(x) * 3 + 1.5f, height, float(y) * -3 - 1.5f); };
    const auto go = [&](Vector3 to) { return NavigationMesh::FindPath(place(0, 0, -1.5f), to).Status; };
    EXPECT_EQ(go(place(5, 2, -1)), NavigationPath::State::Complete) << "up one flight of steps and down another";
    EXPECT_EQ(go(place(4, 0, 0)), NavigationPath::State::Partial) << "no steps lead there";
    EXPECT_NEAR(NavigationMesh::Nearest(place(1, 1, 0), 2)->Y, -0.9f, 0.1f) << "on the third of five steps";
    EXPECT_NEAR(NavigationMesh::Nearest(place(1, 3, 0), 2)->Y, 0, 0.1f) << "what stands there is no floor";
    EXPECT_FALSE(NavigationMesh::Nearest(place(-2, 1, -3), 2)) << "nor is the land around";
}

TEST_F(SpaceTest, ParticlesRunOut)
{
    const auto once = Make(R"({"name": "P", "ParticleSystem": {"Burst": 5, "Duration": 0.1, "Lifetime": 0.2}})")
                          ->Get<ParticleSystem>();
    int stops = 0;
    once->Stopped.Add({this, [&stops] { ++stops; }});
    RunFrames(2);
    EXPECT_EQ(once->Count(), 5);
    RunFrames(10);
    EXPECT_FALSE(once->IsAlive());
    EXPECT_EQ(stops, 1);

    const auto loop =
        Make(R"({"name": "P", "ParticleSystem": {"IsLooping": true, "Rate": 30, "Duration": 0.1, "Lifetime": 0.2}})")
            ->Get<ParticleSystem>();
    RunFrames(30);
    EXPECT_TRUE(loop->IsEmitting());
    EXPECT_NEAR(loop->Count(), 6, 1);
    loop->Stop();
    RunFrames(1);
    EXPECT_TRUE(loop->IsAlive()) << "the others run out";
    loop->Clear();
    RunFrames(1);
    EXPECT_FALSE(loop->IsAlive());

    loop->Play();
    loop->Simulate(0.5f);
    const Vector3 place = loop->Particles().front().Place;
    loop->Stop();
    loop->Clear();
    loop->Play();
    loop->Simulate(0.5f);
    EXPECT_EQ(loop->Particles().front().Place, place) << "one seed throws the same paper";
}

TEST_F(SpaceTest, ACanvasShowsWhatACameraSees)
{
    const OtherWindow window(64, 64);
    {
        // A red thing above a blue one.
        const auto camera =
            Make(R"({"name": "C", "at": [0, 0, -5], "Camera": {"FlatHeight": 4, "Background": "#000000"}})")
                ->Get<Camera>();
        Make(
            R"({"name": "Up", "at": [0, 1, 0], "rotation": [90, 0, 0], "AreaMark": {"Radius": 0.9, "Tint": "#FF0000", "Fill": 1}})");
        Make(
            R"({"name": "Down", "at": [0, -1, 0], "rotation": [90, 0, 0], "AreaMark": {"Radius": 0.9, "Tint": "#0000FF", "Fill": 1}})");
        // Behind both and yet seen: another camera's layer lies on top.
        Make(R"({"name": "Over", "layer": 5, "at": [0, 1.5, 2], "rotation": [90, 0, 0],
            "AreaMark": {"Radius": 0.3, "Tint": "#00FF00", "Fill": 1}})");
        camera->Layers = ~(1u << 5);
        camera->Stack = {
            Make(R"({"name": "O", "at": [0, 0, -5], "Camera": {"FlatHeight": 4, "IsOverlay": true, "Layers": 32}})")
                ->Get<Camera>()};
        for (const int samples : {1, 4})
        {
            camera->Target = std::make_shared<DrawTarget>(32, 32, samples);
            camera->DrawNow();
            const Bitmap picture = CaptureShown(*camera->Target);
            const auto at = [&picture](size_t x, size_t y) { return &picture.Pixels[(y * 64 + x) * 4]; };
            EXPECT_GT(at(32, 20)[0], 250) << "the upper half is red";
            EXPECT_GT(at(32, 48)[2], 250) << "the lower half is blue";
            EXPECT_GT(at(32, 8)[1], 250) << "the overlay is green";
            EXPECT_LT(at(2, 2)[0], 5);
        }
        camera->Target = nullptr;
        Camera::Forget();
    }
    Scene::Clear();
}

TEST_F(SpaceTest, CamerasShareATarget)
{
    const OtherWindow window(64, 64);
    {
        const auto makeCamera = [](const char* tree) { return Make(tree)->Get<Camera>(); };
        const auto first = makeCamera(
            R"({"name": "A", "at": [0, 0, -5], "Camera": {"FlatHeight": 4, "Layers": 1, "Background": "#000000"}})");
        const auto second =
            makeCamera(R"({"name": "B", "at": [0, 0, -5], "Camera": {"FlatHeight": 4, "Layers": 32, "Order": 1}})");
        Make(R"({"name": "Red", "rotation": [90, 0, 0], "AreaMark": {"Radius": 1.5, "Tint": "#FF0000", "Fill": 1}})");
        Make(R"({"name": "Green", "layer": 5, "at": [0, 0, 2], "rotation": [90, 0, 0],
            "AreaMark": {"Radius": 0.5, "Tint": "#00FF00", "Fill": 1}})");
        first->Target = second->Target = std::make_shared<DrawTarget>(64, 64);
        Painter painter;
        Camera::DrawTargets(painter);
        const Bitmap picture = CaptureShown(*first->Target);
        const auto at = [&picture](size_t x, size_t y) { return &picture.Pixels[(y * 64 + x) * 4]; };
        EXPECT_GT(at(32, 14)[0], 250) << "what the first one saw is still there";
        EXPECT_GT(at(32, 32)[1], 250) << "the second one draws over it, though it looks at something behind";
        first->Target = second->Target = nullptr;
        Camera::Forget();
    }
    Scene::Clear();
}

TEST_F(SpaceTest, MistInFrontIsSeenOverACanvas)
{
    const OtherWindow window(64, 64);
    {
        const auto camera =
            Make(R"({"name": "A", "at": [0, 0, -5], "Camera": {"FlatHeight": 4, "Background": "#000000"}})")
                ->Get<Camera>();
        Make(R"({"name": "Person", "size": [4, 4], "Canvas": {"IsInSpace": true}, "Image": {"Tint": "#FF0000"}})");
        const auto mist = Make(R"({"name": "Mist", "at": [0, 0, -1], "ParticleSystem": {"Burst": 9, "Lifetime": 9,
            "Speed": 0, "Radius": 0, "Size": 3, "Shape": "Disc", "StartColour": "#00FF0080", "IsGlowing": true}})")
                              ->Get<ParticleSystem>();
        camera->Target = std::make_shared<DrawTarget>(64, 64);
        RunFrames(3);
        const auto greenSeen = [&]
        {
            Painter painter;
            Camera::DrawTargets(painter);
            return CaptureShown(*camera->Target).Pixels[(32 * 64 + 32) * 4 + 1];
        };
        EXPECT_LT(greenSeen(), 5) << "what lies behind is painted over";
        mist->SortingOrder = 1;
        EXPECT_GT(greenSeen(), 100);
        camera->Target = nullptr;
        Camera::Forget();
    }
    Scene::Clear();
}
