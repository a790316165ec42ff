#include "engine/camera/Camera.hpp"
#include "engine/draw/Window.hpp"
#include "engine/post/Grading.hpp"
#include "engine/post/LensDistortion.hpp"
#include "engine/post/RadialBlur.hpp"
#include "engine/post/TiltShift.hpp"
#include "engine/post/WaveNoise.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "tests/Main.hpp"
#include "tests/OtherWindow.hpp"
#include "tests/Parse.hpp"

using namespace Engine;
using Shared::Json;

namespace
{

class PostPassTest : public testing::Test
{
protected:
    void TearDown() override { Scene::Clear(); }
    static SceneObject* Make(const char* tree) { return Instantiate(ParseTemplate(tree)); }
};

} // namespace

TEST_F(PostPassTest, VolumesMix)
{
    const auto radial = [] { return RadialBlurPass::Mix(Volume::Active()); };
    EXPECT_FALSE(radial().IsActive());
    Make(R"({"name": "V", "Volume": {}, "RadialBlur": {"BlurPower": 7, "SampleCount": 99}})");
    EXPECT_EQ(radial().BlurPower, 1);
    EXPECT_EQ(radial().SampleCount, 10);
    SceneObject* later = Make(
        R"({"name": "V", "Volume": {"Priority": 1, "Weight": 0.5}, "RadialBlur": {"BlurPower": 0.5, "SampleCount": -3}})");
    Make(R"({"name": "V", "Volume": {"IsGlobal": false, "Priority": 2}, "RadialBlur": {"BlurPower": 0.1}})");
    EXPECT_EQ(radial().BlurPower, 0.75f);
    EXPECT_EQ(radial().SampleCount, 6);
    EXPECT_EQ(radial().BlurCenter, Vector2(0.5f, 0.5f));
    later->Get<Volume>()->Weight = 0;
    EXPECT_EQ(radial().BlurPower, 1);

    const auto wave = [] { return WaveNoisePass::Mix(Volume::Active()); };
    later->Get<Volume>()->Weight = 1;
    const auto noise = later->Add<WaveNoise>();
    EXPECT_FALSE(wave().IsActive());
    noise->WaveB2.Height = 1e-6f;
    EXPECT_FALSE(wave().IsActive()) << "next to nothing";
    noise->AddColor = {0.1f, 0, 0, 0};
    EXPECT_TRUE(wave().IsActive());
}

TEST_F(PostPassTest, CamerasWithPostProcessingShowTheEffects)
{
    const OtherWindow window(64, 64);
    {
        // White on the left, black on the right.
        const auto camera =
            Make(R"({"name": "C", "at": [0, 0, -5], "Camera": {"FlatHeight": 4, "Background": "#000000"}})")
                ->Get<Camera>();
        Make(
            R"({"name": "Left", "at": [-10, 0, 0], "rotation": [90, 0, 0], "AreaMark": {"Radius": 10, "Tint": "#FFFFFF", "Fill": 1}})");
        SceneObject* volume = Make(R"({"name": "V", "Volume": {}})");
        const auto draw = [&](int samples)
        {
            camera->Target = std::make_shared<DrawTarget>(64, 64, samples);
            camera->DrawNow();
            Painter painter;
            painter.Begin({64, 64}, {});
            const auto shown = camera->Target->Show();
            painter.Quad(shown->Pixels, shown->Pixels.Pixels, {}, {0, 0, 64, 64}, {});
            painter.End();
            return Window::Capture();
        };
        const auto at = [](const Bitmap& picture, size_t x, size_t y) { return &picture.Pixels[(y * 64 + x) * 4]; };
        const struct
        {
            const char* What;
            std::function<void()> Set;
            size_t X; // of a pixel that changes
            std::array<int, 3> Is;
        } cases[] = {
            {"radial blur", [&] { volume->Add<RadialBlur>()->BlurPower = 1; }, 48, {0, 0, 0}},
            {"radial blur from the left",
                [&]
                {
                    volume->Get<RadialBlur>()->BlurCenter = {0, 0.5f};
                    volume->Get<RadialBlur>()->SampleCount = 2;
                },
                48, {128, 128, 128}},
            {"added colour",
                [&]
                {
                    volume->Get<RadialBlur>()->Destroy();
                    volume->Add<WaveNoise>()->AddColor = {0.5f, 0, 0, 1};
                },
                48, {128, 0, 0}},
            {"a wave",
                [&]
                {
                    volume->Get<WaveNoise>()->AddColor = {0, 0, 0, 0};
                    volume->Get<WaveNoise>()->WaveA1 = {0, 0, 0, 0.25f};
                    volume->Get<WaveNoise>()->WaveA2 = {-0.5f, 0, 0, 0};
                },
                48, {255, 255, 255}},
            {"a lens",
                [&]
                {
                    volume->Get<WaveNoise>()->Destroy();
                    const auto lens = volume->Add<LensDistortion>();
                    lens->Center = {0, 0.5f};
                    lens->Scale = 2;
                },
                48, {255, 255, 255}},
            {"a veil in tinted light",
                [&]
                {
                    volume->Get<LensDistortion>()->Destroy();
                    const auto grading = volume->Add<Grading>();
                    grading->Tint = {0, 0, 0, 1};
                    grading->Veil = {1, 0.5f, 0, 0.5f};
                },
                48, {128, 64, 0}},
        };
        for (const auto& c : cases)
        {
            c.Set();
            for (const int samples : {1, 4})
            {
                SCOPED_TRACE(std::string(c.What) + " " + std::to_string(samples));
                camera->HasPostProcessing = false;
                EXPECT_LT(at(draw(samples), c.X, 32)[0], 5);
                camera->HasPostProcessing = true;
                const Bitmap picture = draw(samples);
                for (size_t i = 0; i < 3; ++i)
                    EXPECT_NEAR(at(picture, c.X, 32)[i], c.Is[i], 3) << i;
            }
        }
        volume->Get<Grading>()->Destroy();
        const auto tilt = volume->Add<TiltShift>();
        tilt->BlurPower = 1;
        tilt->SampleCount = 10;
        const int soft = at(draw(1), 32, 32)[0];
        EXPECT_TRUE(soft > 40 && soft < 215) << soft;
        tilt->RadiusX = tilt->RadiusY = 1;
        const int sharp = at(draw(1), 33, 32)[0];
        EXPECT_LT(sharp, 5);
        Camera::Forget();
    }
    Scene::Clear();
}
