#include "base/Json.hpp"
#include "core/define/ResolutionDefine.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/camera/SpaceFollower.hpp"
#include "engine/Template.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/OtherWindow.hpp"
#include "tests/Parse.hpp"
#include "ui/camera/Billboards.hpp"
#include "ui/camera/CameraFollowOffset.hpp"
#include "ui/camera/CameraLateSetting.hpp"
#include "ui/camera/CameraManager.hpp"
#include "ui/camera/FollowOffsetController.hpp"
#include "ui/camera/RenderCanvas.hpp"
#include "ui/camera/ShakeController.hpp"
#include "ui/camera/TwoShot.hpp"

using namespace App;

namespace
{

class CameraTest : public CanvasFixture
{
protected:
    static SceneObject* Make(const std::string& tree, SceneObject* parent = nullptr)
    {
        SceneObject* object = Instantiate(ParseTemplate(R"({"name": "Object", )" + tree.substr(1)));
        if (parent)
            object->SetParent(parent, false);
        return object;
    }
};

void ExpectNear(Vector3 is, Vector3 should, float by = 0.01f)
{
    EXPECT_LT((is - should).Length(), by) << is.X << " " << is.Y << " " << is.Z;
}

} // namespace

TEST_F(CameraTest, OneCameraIsLeftToDrawToTheScreen)
{
    // A letter each: A and B are screens' own, S is nobody's, I draws as long as nobody else does, X is destroyed.
    struct Case
    {
        const char *What, *Registered, *Shown, *ShownAfterwards;
    };
    for (const Case& c : std::initializer_list<Case>{
             {"nobody draws", "", "", "I"},
             {"the boot camera alone", "", "I", "I"},
             {"one screen", "A", "AI", "A"},
             {"two screens", "AB", "AB", "B"},
             {"the older one came back", "ABA", "AB", "A"},
             {"the newer one left", "A", "", "A"},
             {"the newer one is no more", "AX", "", "A"},
             {"somebody else draws, too", "AB", "ABS", "S"},
             {"somebody else beside one", "A", "AS", "S"},
             {"only somebody else", "AB", "S", "S"},
             {"nobody is registered", "", "ABI", "AB"},
         })
    {
        SCOPED_TRACE(c.What);
        std::map<char, SceneObject*> cameras;
        for (const char name : {'A', 'B', 'S', 'I', 'X'})
        {
            cameras[name] = new SceneObject(std::string(1, name));
            cameras[name]->Add<Camera>();
            cameras[name]->SetActive(std::string_view(c.Shown).find(name) != std::string_view::npos);
        }
        auto* overlay = new SceneObject("Overlay");
        overlay->Add<Camera>()->IsOverlay = true;
        Make(R"({"CameraManager": {}})");
        const auto manager = CameraManager::Instance();
        ASSERT_TRUE(manager);
        SceneFields::Of(*manager)
            .Find("initCamera")
            ->Type->SetObject(SceneFields::Of(*manager).Find("initCamera")->Place, cameras['I']);
        for (const char* name = c.Registered; *name; ++name)
            CameraManager::AddActiveControl(cameras[*name]->Get<Camera>());
        CameraManager::AddActiveControl(overlay->Get<Camera>());
        CameraManager::AddActiveControl(nullptr);
        cameras['X']->Destroy();
        cameras.erase('X');
        RunFrames(2);
        std::string shown;
        for (const auto& [name, camera] : cameras)
            if (camera->IsActive())
                shown += name;
        EXPECT_EQ(shown, c.ShownAfterwards);
        Scene::Clear();
    }
    CameraManager::AddActiveControl(nullptr); // without a manager
    CameraManager::ClearActiveControl();
}

TEST_F(CameraTest, OtherScreensSeeMore)
{
    const OtherWindow screen(1280, 720);
    SceneObject* object = Make(
        R"({"Camera": {"FieldOfView": 40, "Far": 100}, "CameraRig": {}, "CameraLateSetting": {"enableLateUpdate": true}})");
    const auto camera = object->Get<Camera>();
    EXPECT_FLOAT_EQ(camera->FieldOfView, 45);
    EXPECT_FLOAT_EQ(camera->Far, 112.5f);
    RunFrames(5);
    EXPECT_FLOAT_EQ(camera->FieldOfView, 45) << "it doesn't grow by itself";
    Make(R"({"VirtualCamera": {"FieldOfView": 32}})");
    RunFrames(5);
    EXPECT_FLOAT_EQ(camera->FieldOfView, 36) << "the rig's angle, widened once";
    camera->FieldOfView = 175;
    object->Get<CameraLateSetting>()->SetFov();
    EXPECT_FLOAT_EQ(camera->FieldOfView, CameraLateSetting::FovMax);
}

TEST_F(CameraTest, AMarkStaysOverItsHeadOnOtherScreens)
{
    const OtherWindow screen(960, 720);
    const auto camera =
        Make(R"({"Camera": {}, "CameraRig": {}, "CameraLateSetting": {"enableLateUpdate": true}})")->Get<Camera>();
    Make(R"({"VirtualCamera": {"FieldOfView": 32}})");
    SceneObject* head = Make(R"({"at": [2, 1, 10]})");
    const auto mark = Make(R"({"size": [84, 84], "SpaceFollower": {"Target": null, "Lift": [0, 0, 0]}})", _canvas);
    mark->Get<SpaceFollower>()->Target = head;
    RunFrames(3);
    ExpectNear(Canvas::ToScreen(mark, {}), Vector2(camera->ToScreen({2, 1, 10})));
}

TEST_F(CameraTest, VirtualCamerasAreLed)
{
    SceneObject* object = Make(R"({"VirtualCamera": {"FollowOffset": [0, 3, -4]}, "CameraFollowOffset": {}})");
    const auto camera = object->Get<VirtualCamera>();
    RunFrames(1);
    for (const auto& [distance, is] : {std::pair(5, 5), {1, 3}, {50, 10}})
    {
        object->Get<CameraFollowOffset>()->SetDistance(float(distance));
        RunFrames(8);
        ExpectNear(camera->FollowOffset, Vector3(0, 0.6f, -0.8f) * float(is));
    }

    object = Make(R"({"VirtualCamera": {"FollowOffset": [0, 3, -4]}, "FollowOffsetController": {}})");
    const auto controller = object->Get<FollowOffsetController>();
    RunFrames(10);
    ExpectNear(object->Get<VirtualCamera>()->FollowOffset, {0, 3, -4});
    for (const auto& [height, offset] :
        {std::pair(0.0f, Vector3(1, 2, -2.25f)), {2, {1, 2, -2.25f}}, {17, {1, 1.5f, -4.625f}}, {90, {1, 1, -7}}})
    {
        controller->SetLookAtPosition({0, height, 0});
        RunFrames(100);
        ExpectNear(object->Get<VirtualCamera>()->FollowOffset, offset);
    }
}

TEST_F(CameraTest, TwoAreSeenBesideEachOther)
{
    SceneObject* object = Make(R"({"TwoShot": {"FieldOfView": 34}})");
    SceneObject *own = Make(R"({"at": [2, 0, -3]})"), *other = Make("{}");
    const auto shot = object->Get<TwoShot>();
    shot->Follow = own;
    shot->LookAt = other;
    for (const float away : {1.5f, 5.0f, 12.0f})
        for (int turn = 0; turn < 360; turn += 15)
        {
            SCOPED_TRACE(std::to_string(away) + " metres, " + std::to_string(turn) + " degrees");
            other->GetTransform()->SetPosition(
                own->GetTransform()->Position() + Quaternion::AngleAxis(float(turn), Up) * Vector3(0, 1.5f, away));
            for (int frame = 0; frame < 200; ++frame)
            {
                Clock::NextFrame();
                shot->Look();
            }
            const VirtualCamera::View view = shot->Look();
            const float half = std::tan(view.FieldOfView / 2 * DegreesToRadians);
            Vector3 seen[2];
            for (const SceneObject* who : {own, other})
            {
                Vector3& place = seen[who == other] =
                    view.Turn.Inverse() * (who->GetTransform()->Position() - view.Place);
                EXPECT_GT(place.Z, 5) << "neither is cut by the camera";
                EXPECT_LT(std::abs(place.X / place.Z), half * 1.8f);
                EXPECT_LT(std::abs(place.Y / place.Z), half * 0.8f);
            }
            EXPECT_GT(std::abs(seen[0].X - seen[1].X), away / 2);
            EXPECT_GT(Vector3::Dot(view.Turn * Forward, Vector3(-1, 0, 1)), 0) << "the scenery lies behind them";
        }
}

TEST_F(CameraTest, AShakeFadesAwayAndLeavesNothing)
{
    SceneObject* object = Make(R"({"ShakeController": {}, "children": [{"name": "C", "VirtualCamera": {}}]})");
    RunFrames(1);
    const auto camera = object->GetInChildren<VirtualCamera>();
    object->Get<ShakeController>()->Shake(1, {0.5f, 0.2f, 0});
    float early = 0, late = 0;
    for (int frame = 0; frame < 30; ++frame)
    {
        RunFrames(1);
        const Vector3 aim = camera->AimOffset;
        EXPECT_LE(std::abs(aim.X), 0.5f);
        EXPECT_LE(std::abs(aim.Y), 0.2f);
        EXPECT_EQ(aim.Z, 0);
        float& most = frame < 15 ? early : late;
        most = std::max(most, aim.Length());
    }
    EXPECT_GT(early, 0.1f);
    EXPECT_LT(late, early);
    RunFrames(3);
    EXPECT_EQ(camera->AimOffset, Vector3());
}

TEST_F(CameraTest, BillboardsFaceTheCamera)
{
    SceneObject* place = Make(R"({"at": [0, 0, 5]})");
    SceneObject* front = Make(R"({"rotation": [0, 180, 0], "CustomBillboard": {}})", place);
    RunFrames(2);
    ExpectNear(front->GetTransform()->ForwardDirection(), {0, 0, -1});

    SceneObject* camera = Make(R"({"Camera": {}})"); // looks along z
    SceneObject* back = Make(R"({"CustomBillboard": {}})", place);
    SceneObject* level = Make(R"({"rotation": [0, 180, 0], "CustomBillboard": {"rotationX": false}})", place);
    SceneObject* upright = Make(R"({"Billboard": {}})", place);
    SceneObject* parent = Make(R"({"at": [0, 0, 5], "rotation": [0, 180, 0]})");
    SceneObject* arm = Make(R"({"at": [1, 0, 0], "CustomBillboard": {}})", parent);
    RunFrames(1);
    for (const Vector3 from : {Vector3(0, 5, 0), Vector3(5, 0, 5), Vector3(0, 0, 10), Vector3(0, 5, 0)})
    {
        camera->GetTransform()->SetPosition(from);
        RunFrames(1);
        const Vector3 way = (from - Vector3(0, 0, 5)).Normalized();
        ExpectNear(front->GetTransform()->ForwardDirection(), way);
        ExpectNear(back->GetTransform()->ForwardDirection(), -way);
        ExpectNear(level->GetTransform()->ForwardDirection(), Vector3(way.X, 0, way.Z).Normalized());
        ExpectNear(upright->GetTransform()->ForwardDirection(), Vector3(way.X, 0, way.Z).Normalized());
        EXPECT_NEAR(arm->GetTransform()->LocalPosition().Length(), 1, 0.01f) << "it goes around its parent";
    }

    SceneObject* still = Make(R"({"IgnoreParentRotation": {}})", parent);
    for (int frame = 0; frame < 3; ++frame)
    {
        parent->GetTransform()->SetLocalEulerAngles({0, float(frame) * 50, 20});
        RunFrames(1);
        ExpectNear(still->GetTransform()->ForwardDirection(), Forward, 0.03f);
    }
}

TEST_F(CameraTest, ACanvasShowsWhatItsCameraSees)
{
    const auto camera = Make(R"({"Camera": {"AllowsMultiSampling": false}})")->Get<Camera>();
    SceneObject* object = Make(
        R"({"size": [0, 0], "RenderCanvas": {"antiAliasing": "SampleX4", "stretchWRate": 0.5, "stretchHRate": 0.5}})",
        _canvas);
    const auto canvas = object->Get<RenderCanvas>();
    canvas->ForceCreate({camera}, 512, 512);
    RunFrames(3);
    EXPECT_FALSE(canvas->RenderTexture) << "it waits for a size";
    EXPECT_TRUE(object->Children().empty());
    object->GetRect()->Size = {300.7f, 200.2f};
    RunFrames(1);
    ASSERT_TRUE(canvas->RenderTexture);
    EXPECT_EQ(canvas->RenderTexture->Size(), Vector2(150, 100));
    EXPECT_EQ(canvas->RenderTexture->Samples(), 1);
    EXPECT_EQ(camera->Target, canvas->RenderTexture);
    ASSERT_TRUE(canvas->GetRowImage());
    EXPECT_EQ(canvas->GetRowImage()->GetRect()->Size, Vector2(300.7f, 200.2f));
    EXPECT_EQ(canvas->GetRowImage()->GetPicture(), canvas->RenderTexture->Show());

    const auto first = canvas->RenderTexture;
    const auto other = Make(R"({"Camera": {}})")->Get<Camera>();
    canvas->ForceCreate({other}, 512, 512);
    EXPECT_EQ(canvas->RenderTexture, first);
    EXPECT_FALSE(other->Target);
    canvas->ForceCreate({other});
    EXPECT_NE(canvas->RenderTexture, first);
    EXPECT_EQ(other->Target, canvas->RenderTexture);
    EXPECT_EQ(canvas->RenderTexture->Samples(), 4);
    EXPECT_EQ(object->Children().size(), 1u);
}

TEST_F(CameraTest, ACopySeesWhatItsCameraSees)
{
    SceneObject* both = Make(R"({"children": [
        {"name": "Copy", "Camera": {}, "CopyCameraSetting": {"baseCamera": "Base"}},
        {"name": "Base", "Camera": {"FieldOfView": 34, "Far": 70}}]})");
    Transform* const base = both->Children()[1]->GetTransform();
    base->SetPosition({1, 2, 3});
    RunFrames(1);
    const auto copy = both->Children()[0]->Get<Camera>();
    ExpectNear(copy->GetTransform()->Position(), base->Position());
    EXPECT_EQ(copy->FieldOfView, 34);
    EXPECT_EQ(copy->Far, 70);
}
