#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Widgets.hpp"
#include "ui/text/QelUITextAnimation.hpp"

using namespace App;

namespace
{

class TextAnimationTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
        auto* canvas = MakeCanvas();
        auto* object = new SceneObject("Text", canvas);
        object->GetRect()->Size = {300, 40};
        _label = object->Add<Label>();
        _label->Text = "abc";
        _text = object->Add<QelUITextAnimation>();
        _data.position.enable = true;
        _data.position.to = {30, 0, 0};
        _data.position.time = 1;
        _data.position.wave = 0.5f;
    }
    void TearDown() override { Scene::Clear(); }

    void Play()
    {
        _text->SetAnimation(_data);
        _text->Play();
    }
    int FramesUntilItStops()
    {
        int count = 0;
        for (; _text->IsPlaying() && count < 200; ++count)
            FrameLoop::RunFrame();
        return count;
    }
    Affine PlaceOf(int index)
    {
        Affine place;
        Colour tint;
        _text->Animate(index, {0, 0, 10, 20}, place, tint);
        return place;
    }

    Handle<Label> _label;
    Handle<QelUITextAnimation> _text;
    QelUITextAnimation::AnimationData _data;
};

} // namespace

TEST_F(TextAnimationTest, MovesCharactersOneAfterTheOther)
{
    Play();
    RunFrames(30);
    EXPECT_NEAR(PlaceOf(0).X, 30, 0.1f);
    EXPECT_NEAR(PlaceOf(1).X, 15, 0.1f);
    EXPECT_NEAR(PlaceOf(2).X, 0, 0.1f);
    _text->Stop();
    EXPECT_NEAR(PlaceOf(2).X, 30, 0.1f) << "stopped, it shows the end";
    EXPECT_TRUE(_label->Mover);
    _text->SetEnabled(false);
    EXPECT_FALSE(_label->Mover);
    EXPECT_TRUE(_label->IsActiveAndEnabled()) << "the text stays";
}

TEST_F(TextAnimationTest, EndsWhenItsLastCharacterHasArrived)
{
    Play();
    EXPECT_NEAR(FramesUntilItStops(), 61, 1);
    _text->OverrideCharacterCount = 5;
    Play();
    EXPECT_NEAR(FramesUntilItStops(), 91, 1);
    _text->OverrideCharacterCount = 0;
    _label->Text = "";
    Play();
    EXPECT_EQ(FramesUntilItStops(), 1);
    _label->Text = "abc";
    _data.position.loop = true;
    Play();
    EXPECT_EQ(FramesUntilItStops(), 200) << "a looping track never ends";
}

TEST_F(TextAnimationTest, TurnsAndGrowsAroundTheMiddleOfACharacter)
{
    _data = {};
    _data.rotation.enable = _data.scale.enable = true;
    _data.rotation.to = {0, 0, 90};
    _data.scale.to = {2, 1};
    Play();
    const Vector2 middle = PlaceOf(0) * Vector2{5, 10}, right = PlaceOf(0) * Vector2{10, 10};
    EXPECT_NEAR((middle - Vector2{5, 10}).Length(), 0, 0.01f);
    EXPECT_NEAR((right - Vector2{5, 15}).Length(), 0, 0.01f) << "turned first, then twice as wide";
}
