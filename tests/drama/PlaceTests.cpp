#include "base/Json.hpp"
#include "base/SafeFile.hpp"
#include "drama/place/DramaBackground.hpp"
#include "drama/place/DramaCamera.hpp"
#include "drama/place/DramaEffect.hpp"
#include "drama/place/DramaPostProcessing.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/drama_stage.hpp"
#include "tests/drama/StoryFixture.hpp"

#include <numbers>

namespace
{

using CameraControl = DramaCommandCamera::ControlType;
using EffectControl = DramaCommandEffect::ControlType;
using Function = DramaCommandEffect::FunctionFlag;
using RoomControl = DramaCommandBackground::RoomControlType;
using Slot = DramaCamera::LayerPositionType;

constexpr int64_t Hall = 1, Office = 2, Missing = 3, Booth = 4; // places, and a room
constexpr int64_t Sparks = 1, Steam = 2;

class PlaceTest : public StoryFixture
{
protected:
    void SetUp() override
    {
        StoryFixture::SetUp();
        DramaControls::Known()[DramaCommandType::Camera] = _ownControls.at(DramaCommandType::Camera);
        using Type = MstDramaAssetTypeEnum;
        Put<MstDramaBackgroundRecord>(MasterdataAccessor::Instance(),
            {{.Id = Hall, .AssetType = Type::BasePrefab}, {.Id = Office, .AssetType = Type::BasePrefab},
                {.Id = Missing, .AssetType = Type::BasePrefab}, {.Id = Booth, .AssetType = Type::RoomPrefab}});
    }

    std::string Play(const Commands& commands)
    {
        Write(commands);
        Start();
        const auto drama = DramaSystem::Instance();
        Give(drama->DramaBackground()->BackgroundPrefabResource, Hall, "templates/drama/place/hall");
        Give(drama->DramaBackground()->BackgroundPrefabResource, Office, "templates/drama/place/office");
        Give(drama->DramaBackground()->BackgroundPrefabResource, Booth, "templates/drama/place/booth");
        Give(drama->DramaCamera()->InstanceResource(), 1, "templates/drama/camera/wide");
        Give(drama->DramaEffect()->Resource, Sparks, "templates/drama/effect/sparks");
        Give(drama->DramaEffect()->Resource, Steam, "templates/drama/effect/steam");
        Give(drama->DramaPostProcessing()->InstanceResource(), 1, "templates/drama/look/lamplight");
        Give(drama->DramaPostProcessing()->InstanceResource(), 2, "templates/drama/look/long_ago");
        return StoryFixture::Play();
    }

    static Ref<DramaCommandData> Place(int64_t id, RoomControl control = {}, int64_t room = 0)
    {
        return Make(
            DramaCommandType::Background, DramaCommandBackground{.BgId = id, .RoomControl = control, .RoomId = room});
    }
    static Ref<DramaCommandData> Effect(EffectControl control, int64_t id)
    {
        return Make(
            DramaCommandType::Effect, DramaCommandEffect{.Control = control, .Func = Function::Effect, .EffectId = id});
    }
    static Ref<DramaCommandData> Look(EffectControl control, int64_t id)
    {
        return Make(
            DramaCommandType::Effect, DramaCommandEffect{.Control = control, .Func = Function::Post, .PostId = id});
    }
    static Ref<DramaCommandData> Lead(DramaCommandCamera camera)
    {
        return Make(DramaCommandType::Camera, std::move(camera));
    }

    // "Hall+Booth": what is shown of a place, and the room in it.
    static std::string Shown()
    {
        std::string names;
        for (const SceneObject* top : DramaSystem::Instance()->DramaBackground()->GetSceneObject()->Children())
            for (const SceneObject* place : top->Children())
                if (place->IsActive())
                    names += (names.empty() ? "" : "+") + place->Name;
        return names;
    }
};

} // namespace

TEST_F(PlaceTest, RoomsBelongToTheirPlace)
{
    const struct
    {
        const char* What;
        Commands Played;
        const char* Shown;
    } cases[] = {
        {"a place", {Place(Hall)}, "Hall"},
        {"the next one", {Place(Hall), Place(Office)}, "Office"},
        {"a room hides its place", {Place(Hall, RoomControl::In, Booth)}, "Booth"},
        {"the same place again", {Place(Hall, RoomControl::In, Booth), Place(Hall)}, "Booth"},
        {"out of the room", {Place(Hall, RoomControl::In, Booth), Place(0, RoomControl::Out)}, "Hall"},
        {"a new place has no room", {Place(Hall, RoomControl::In, Booth), Place(Office)}, "Office"},
        {"nobody has made it", {Place(Hall, RoomControl::In, Booth), Place(Missing)}, "Hall"},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.What);
        Play(c.Played);
        EXPECT_EQ(Shown(), c.Shown);
        Restart();
    }
}

// Each view of its own is led over every place, and looks for a spot where nothing is painted.
TEST_F(PlaceTest, ViewsEndBeforeTheirPlacesDo)
{
    const Json pictures =
        Json::Parse(ReadWholeFile(Folders::BuiltIn() + "/pictures/pictures.json").value_or(""), "pictures.json");
    struct Painted // on the stage
    {
        float Left, Right, Bottom, Top, Z;
    };
    const auto paintedOn = [&](SceneObject* object, std::vector<Painted>& all)
    {
        for (const auto& image : object->GetAllInChildren<Image>())
        {
            const Json* picture = pictures.Find(image->Picture);
            ASSERT_TRUE(picture) << image->Picture;
            const Json* around = picture->Find("around"); // left, right, top, bottom
            const auto reach = [around](size_t side) { return around ? float(around->Items()[side].Number()) : 0; };
            const Vector3 at = image->GetTransform()->Position();
            const float scale = image->GetTransform()->LocalScale().X;
            const Rect area = image->GetRect()->GetRect();
            all.push_back({at.X + scale * (area.X - reach(0)), at.X + scale * (area.X + area.Width + reach(1)),
                at.Y + scale * (area.Y - reach(3)), at.Y + scale * (area.Y + area.Height + reach(2)), at.Z});
        }
    };
    for (const std::string place : {"slip_day", "wood_day", "kilns_day", "breakwater_day", "loft_day", "office", "hall",
             "wave", "last_lamp", "breakfast"})
        for (const std::string view : {"wide", "low", "steps", "sea"})
        {
            if (view == "sea" && (place == "loft_day" || place == "office" || place == "hall"))
                continue; // nobody looks at a room from the water
            std::vector<Painted> painted;
            paintedOn(Instantiate(Template::Find("drama/place/" + place)), painted);
            SceneObject* camera = Instantiate(Template::Find("drama/camera/" + view));
            paintedOn(camera, painted);
            const VirtualCamera::View look = camera->Get<VirtualCamera>()->Look();
            const float high = std::tan(look.FieldOfView / 2 * std::numbers::pi_v<float> / 180);
            for (float x = -1; x <= 1; x += 0.25f)
                for (float y = -1; y <= 1; y += 0.25f)
                {
                    const Vector3 way = look.Turn * Vector3{x * high * 2, y * high, 1};
                    const auto isHit = [&](const Painted& one)
                    {
                        const Vector3 at = look.Place + way * ((one.Z - look.Place.Z) / way.Z);
                        return one.Z > look.Place.Z && at.X > one.Left && at.X < one.Right && at.Y > one.Bottom
                            && at.Y < one.Top;
                    };
                    EXPECT_TRUE(std::ranges::any_of(painted, isHit))
                        << place << ", " << view << " at " << x << ", " << y;
                }
            camera->Destroy();
        }
}

TEST_F(PlaceTest, WeatherThatComesAgainWhileItGoesStays)
{
    for (const char* weather : {"ash", "fog"})
    {
        SCOPED_TRACE(weather);
        Write({Say("a")});
        Start();
        const auto place = DramaSystem::Instance()->DramaBackground();
        Give(place->EnvironmentPrefabResource(), 1, (std::string("templates/drama/weather/") + weather).c_str());
        Coroutine first, going, again;
        const auto run = [&](Coroutine& flow, Routine routine, int frames)
        {
            flow.Start(std::move(routine));
            while (frames--)
            {
                FrameLoop::RunFrame();
                for (Coroutine* one : {&first, &going, &again})
                    one->Update();
            }
        };
        run(first, place->StartEnvironmentEffect(1, false), 60);
        run(going, place->StopEnvironmentEffect(0, false), 15);
        EXPECT_FALSE(going.IsCompleted());
        run(again, place->StartEnvironmentEffect(1, false), 600);
        EXPECT_TRUE(going.IsCompleted()) << "whoever waited for its end goes on";
        EXPECT_TRUE(place->EnvironmentPrefabResource().Get(1)->IsActive());
        Restart();
    }
}

TEST_F(PlaceTest, TakesItsTime)
{
    const struct
    {
        const char* What;
        Ref<DramaCommandData> Before, Timed;
        float Seconds;
    } cases[] = {
        {"a cut", Say("-"), Lead({.Control = CameraControl::ChangeCamera}), 0},
        {"a slow camera", Say("-"), Lead({.Control = CameraControl::ChangeCamera, .BlendSec = 1}), 1},
        {"nobody asked for that place", Say("-"),
            Lead({.Control = CameraControl::ChangeCamera,
                .Type = DramaCommandCamera::CameraType::FixedCamera,
                .CameraId = 9}),
            0},
        {"a knock", Say("-"),
            Lead({.Control = CameraControl::Impact, .Amplitude = DramaCommandCamera::ShakeAmplitude::Big}), 0.5f},
        {"sparks fly until the last one is gone", Say("-"), Effect(EffectControl::Play, Sparks), 1.9f},
        {"steam stays", Say("-"), Effect(EffectControl::Play, Steam), 0},
        {"a look comes", Say("-"), Look(EffectControl::Play, 1), 1.2f},
        {"the same look", Look(EffectControl::Play, 1), Look(EffectControl::Play, 1), 0},
        {"another one", Look(EffectControl::Play, 1), Look(EffectControl::Play, 2), 0.8f},
        {"it goes", Look(EffectControl::Play, 1), Look(EffectControl::Stop, 0), 1.2f},
        {"it goes at once", Look(EffectControl::Play, 1), Look(EffectControl::Kill, 0), 0},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.What);
        const std::string told = Play({c.Before->NoOperation ? Place(Hall) : c.Before, Say("a"), c.Timed, Say("b")});
        const size_t last = told.rfind(' ');
        ASSERT_NE(last, std::string::npos);
        EXPECT_NEAR(std::stof(told.substr(last)), c.Seconds, 0.16f) << told;
        Restart();
    }
}

TEST_F(PlaceTest, TheCameraLooksAtWhoeverStandsThere)
{
    Play({Lead({.Control = CameraControl::ChangeCamera, .Position = Slot::R5, .Layer = DramaCamera::LayerType::Layer1}),
        Say("a")});
    const VirtualCamera* live = VirtualCamera::Live(1u << 31);
    ASSERT_TRUE(live);
    EXPECT_EQ(live->GetSceneObject()->Name, "VCamera_Layer1_R5");
    EXPECT_NEAR(live->GetTransform()->Position().X, 4.32f, 0.01f);
    EXPECT_NEAR(DramaSystem::Instance()->DramaCamera()->GetPreCommandCameraPosition().X, 4.32f, 0.01f);
    EXPECT_EQ(VirtualCamera::Live(1), nullptr) << "other screens' cameras stay where they are";
}
