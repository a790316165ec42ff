#include "engine/draw/Window.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "tests/Main.hpp"
#include "tests/Widgets.hpp"
#include "ui/effects/QelUIAlphaMask.hpp"
#include "ui/effects/QelUIDecorator.hpp"
#include "ui/effects/QelUISoftMask.hpp"

using namespace App;

namespace
{

class DecoratorTest : public testing::Test
{
protected:
    void SetUp() override
    {
        auto* canvas = MakeCanvas();
        _mask = new SceneObject("Mask", canvas);
        _mask->GetRect()->Size = {200, 100};
        auto* image = new SceneObject("Image", _mask);
        image->GetRect()->Size = {600, 600};
        image->Add<Image>();
        _decorator = image->Add<QelUIDecorator>();
    }
    void TearDown() override { Scene::Clear(); }

    void Set(std::string_view field)
    {
        SceneFields fields = SceneFields::Of(*_decorator);
        const auto* found = fields.Find(field);
        ASSERT_NE(found, nullptr) << field;
        found->Type->SetNumber(found->Place, 1);
    }
    PaintLook Look()
    {
        PaintLook look;
        _decorator->Decorate(look, {});
        return look;
    }

    SceneObject* _mask = nullptr;
    Handle<QelUIDecorator> _decorator;
};

} // namespace

TEST_F(DecoratorTest, ChangesNothingUntilAsked)
{
    _mask->Add<QelUISoftMask>();
    EXPECT_EQ(Look(), PaintLook()) << "which is drawn the fast way";
    _decorator->SaturateControl = true;
    EXPECT_EQ(Look(), PaintLook());
    _decorator->SaturateStrength = 1;
    EXPECT_EQ(Look().Saturation, 0) << "which is grey";
}

TEST_F(DecoratorTest, IsCutByTheNearestSoftMask)
{
    auto* mask = _mask->Add<QelUISoftMask>();
    mask->Softness = {10, 0};
    Set("softMask");
    const Vector2 middle = Window::Size() / 2;
    EXPECT_NE(Canvas::Find(middle + Vector2{90, 40} * Canvas::Scale()).Object, nullptr);
    EXPECT_EQ(Canvas::Find(middle + Vector2{110, 0} * Canvas::Scale()).Object, nullptr) << "no touch beyond the mask";

    const auto soft = Look().Soft;
    ASSERT_TRUE(soft);
    EXPECT_NEAR((middle * soft->Scale + soft->Shift).Length(), 0, 0.001f);
    EXPECT_NEAR((middle.X + 100 * Canvas::Scale()) * soft->Scale.X + soft->Shift.X, 1, 0.001f);
    EXPECT_NEAR(soft->Edge.X, 10, 0.001f);
    EXPECT_EQ(soft->Edge.Y, 1000) << "a hard edge";

    mask->SetEnabled(false);
    EXPECT_FALSE(Look().Soft);
}

TEST_F(DecoratorTest, FollowsATurnedMask)
{
    Pictures::SetFolder(Folders::BuiltIn() + "/pictures");
    auto* mask = _mask->Add<QelUIAlphaMask>();
    mask->SetMaskTexture("title/logo");
    Set("alphaMask");
    CanvasState state{.Place = {0, 2, -2, 0, 50, 60}, .Area = {-100, -50, 200, 100}}; // a quarter turn, twice as large
    mask->Enter(state);
    const auto masked = Look().Masked;
    ASSERT_TRUE(masked);
    EXPECT_NEAR((masked->ToPicture * Vector2{50, 60} - Vector2{0.5f, 0.5f}).Length(), 0, 0.001f);
    EXPECT_NEAR((masked->ToPicture * Vector2{50, 260} - Vector2{1, 0.5f}).Length(), 0, 0.001f);
}
