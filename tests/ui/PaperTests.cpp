/*
 * Runs scene objects for a counted number of frames and then looks at what their components did to
 * models, particles, pictures and the haze. The fixture starts the clock before a test and empties
 * the scene after it, as both are shared by the tests. A frame is a thirtieth of a second, and the
 * expected values follow from that. Objects are made without a canvas, so a tree that paints
 * brings its own.
 */
#include "base/Json.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Texture.hpp"
#include "engine/Scene.hpp"
#include "engine/space/Model.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/space/Surroundings.hpp"
#include "engine/Template.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "ui/space/MaterialColor.hpp"
#include "ui/space/ParticleAwayMove.hpp"
#include "ui/space/UVAnimator.hpp"

using namespace App;

namespace
{

class PaperTest : public testing::Test
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override { Scene::Clear(); }

    static SceneObject* Make(const std::string& tree)
    {
        return Instantiate(ParseTemplate(R"({"name": "Object", )" + tree.substr(1)));
    }
};

} // namespace

TEST_F(PaperTest, AColourIsSetOnAllModelsAndGivenBack)
{
    SceneObject* figure = Make(R"({"Model": {"Shape": "prop/chest", "Paint": {"Shade": "#FF0000"}}, "children": [
        {"name": "Child", "Model": {"Shape": "prop/chest"}, "active": false}]})");
    // The child is inactive, so it is found only because inactive objects are asked for as well.
    const auto models = figure->GetAllInChildren<Model>(true);
    ASSERT_EQ(models.size(), 2u);
    MaterialColor colours, unknown;
    colours.SetMaterialColor({0, 0, 0, 1}); // nothing was collected
    colours.Initialize(figure, "_ShadowColor");
    unknown.Initialize(figure, "_HatchingMap");
    colours.SetMaterialColor({0, 1, 0, 1});
    colours.SetFloat("_LimLightMul", 1);
    // The name given to this one belongs to no colour of the paint. It is set last, so its blue
    // would be seen below if it reached a model.
    unknown.SetMaterialColor({0, 0, 1, 1});
    for (const auto& model : models)
    {
        EXPECT_EQ(model->Paint.Shade, Colour(0, 1, 0, 1));
        EXPECT_EQ(model->Paint.Rim, 1);
    }
    // Gives back what was remembered for each model and not one common colour: red for the first,
    // and the plain shade for the child, which was given none.
    colours.ResetMaterialColor();
    EXPECT_EQ(models[0]->Paint.Shade, Colour(1, 0, 0, 1));
    EXPECT_EQ(models[1]->Paint.Shade, Colour());
}

TEST_F(PaperTest, ParticlesGatherInTheMiddle)
{
    SceneObject* object = Make(R"({"ParticleSystem": {"Burst": 20, "Lifetime": 100, "Duration": 100, "Radius": 2,
        "Speed": 0, "Gravity": 0, "StaysWithObject": true}, "QelParticleAbsorb": {"delayTime": 1, "system": "Object"}})");
    const auto system = object->Get<ParticleSystem>();
    const auto farthest = [&]
    {
        float most = 0;
        for (const auto& particle : system->Particles())
            most = std::max(most, particle.Place.Length());
        return most;
    };
    // Speed and gravity are 0, so nothing but the absorbing moves the particles. These 0.8 seconds
    // count towards the delay of 1: three frames later it is 0.9, after 20 more about 1.57 and
    // they are on their way, and after the last 14 about 2.03 and they have arrived.
    system->Simulate(0.8f);
    const float before = farthest();
    RunFrames(3);
    EXPECT_EQ(farthest(), before) << "not yet";
    RunFrames(20);
    EXPECT_LT(farthest(), before);
    EXPECT_GT(farthest(), 0);
    RunFrames(14);
    EXPECT_EQ(farthest(), 0);
}

TEST_F(PaperTest, ParticlesKeepAwayFromSomebody)
{
    SceneObject* object = Make(R"({"ParticleSystem": {"Lifetime": 9, "Gravity": 0}, "ParticleAwayMove": {}})");
    SceneObject* target = Make(R"({"at": [10, 0, 0]})");
    const auto system = object->Get<ParticleSystem>();
    const auto away = object->Get<ParticleAwayMove>();
    // The target is at (10, 0, 0) and the effect at the origin. A particle nearer than 2 is moved
    // out to 2, even from the very middle, where there is no direction to go by. With a
    // SeachRadius of 9 the target, 10 away, is out of reach and the particle stays at 0.5.
    struct
    {
        const char* What;
        Vector3 At;
        float Distance; // on the ground, afterwards
        float SeachRadius = -1;
    } const cases[]{
        {"near", {10.5f, 3, 0}, 2},
        {"right on it", {10, 3, 0}, 2},
        {"far", {15, 3, 0}, 5},
        {"near, while the effect is too far away", {10.5f, 3, 0}, 0.5f, 9},
    };
    for (const auto& [what, at, distance, seachRadius] : cases)
    {
        away->Target = target;
        away->SeachRadius = seachRadius;
        system->Play();
        system->Particles() = {{.Place = at, .Size = 1}};
        RunFrames(1);
        const Vector3 now = system->Particles().front().Place;
        // The target's place is taken at the particle's own height, so that the distance is
        // measured along the ground.
        EXPECT_NEAR((now - Vector3(10, now.Y, 0)).Length(), distance, 0.001f) << what;
        EXPECT_EQ(now.Y, 3) << what;
    }
    target->Destroy();
    system->Particles() = {{.Place = {10, 0, 0}, .Size = 1}};
    RunFrames(1);
    EXPECT_EQ(system->Particles().front().Place, Vector3(10, 0, 0)) << "nobody is there";
}

TEST_F(PaperTest, AClipTurnsPaperOnAndOff)
{
    SceneObject* object = Make(R"({"QelParticleEmitController": {"enableEmission": false}, "ClipPlayer": {"clips": {
        "On": {".": {"QelParticleEmitController.enableEmission": [[0, 1]], "QelParticleEmitController.simulationSpeed": [[0, 2]]}}}},
        "children": [{"name": "Child", "ParticleSystem": {"Rate": 300, "IsLooping": true, "Simulation": 3}}]})");
    const auto system = object->GetInChildren<ParticleSystem>();
    // At a rate of 300 a second, three frames are long enough for particles to be seen if the
    // controller let them out.
    RunFrames(3);
    EXPECT_EQ(system->Count(), 0);
    EXPECT_EQ(system->Simulation, 3);
    object->Get<ClipPlayer>()->Play("On");
    RunFrames(3);
    EXPECT_GT(system->Count(), 0);
    // The speed from the clip replaces the system's own 3, which had been left alone until then.
    EXPECT_EQ(system->Simulation, 2);
}

TEST_F(PaperTest, APictureScrollsForAWhile)
{
    SceneObject* object =
        Make(R"({"Canvas": {}, "Image": {}, "UVAnimation3": {"scrollSpeedU": 0.1, "delayTime": 1, "playTime": 2}})");
    // The corners begin at pixel 0, so what comes back is how far the picture has scrolled.
    const auto moved = [&]
    {
        std::vector<PaintQuad> quads(1);
        quads.front().Picture = {Texture::White(), {0, 0, 100, 100}};
        object->Get<UVAnimation3>()->Bend(quads, {});
        return quads.front().Corners[0].Pixel.X;
    };
    RunFrames(30);
    EXPECT_EQ(moved(), 0);
    // 61 frames are just over 2 seconds, of which 1 is the delay: 0.1 · 1 · 100 pixels are 10.
    // After 60 more the playTime of 2 is used up, and it rests at 20.
    RunFrames(31);
    EXPECT_NEAR(moved(), 10, 0.5f);
    RunFrames(60);
    EXPECT_NEAR(moved(), 20, 0.5f);
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_EQ(moved(), 0) << "it begins again";
}

TEST_F(PaperTest, APlaceBringsItsHaze)
{
    SceneObject* hour = Make(R"({"Surroundings": {"HazeRange": [1, 2]}})");
    SceneObject* place = Make(R"({"BgMaterialSetting": {"FogColorNear": 5, "FogColorFar": 9, "FogColorRValue": 1},
        "BgMaterialSetter": {"setting": "Object"}})");
    // The haze of a place is set in the next frame, but hiding the place gives the former haze
    // back at once, without a frame in between.
    RunFrames(1);
    EXPECT_EQ(Daylight::Now().HazeRange, Vector2(5, 9));
    EXPECT_EQ(Daylight::Now().Haze, Colour(1, 0, 0, 1));
    place->SetActive(false);
    EXPECT_EQ(Daylight::Now().HazeRange, Vector2(1, 2));
    place->SetActive(true);
    RunFrames(1);
    EXPECT_EQ(Daylight::Now().HazeRange, Vector2(5, 9)) << "each time that it is shown";

    SceneObject* elsewhere = Make(R"({"Surroundings": {"HazeRange": [3, 4]}})");
    EXPECT_EQ(Daylight::Now().HazeRange, Vector2(3, 4));
    elsewhere->SetActive(false);
    EXPECT_EQ(Daylight::Now().HazeRange, Vector2(5, 9)) << "back from there";
    hour->Destroy();
}
