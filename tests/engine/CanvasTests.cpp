#include "base/Format.hpp"
#include "engine/draw/TextLayout.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"

using namespace Engine;

namespace
{

struct Leaving final : Component, IPointerExit
{
    std::function<void()> Left;
    void OnPointerExit(PointerEvent&) override { Left(); }
};

class CanvasTest : public CanvasFixture
{
protected:
    SceneObject* Add(SceneObject* parent, Rect area)
    {
        auto* object = new SceneObject("Box", parent);
        object->GetRect()->AnchoredPosition = area.Centre();
        object->GetRect()->Size = area.Size();
        object->Add<Image>();
        return object;
    }
    Button* AddButton(SceneObject* parent, Rect area, std::string name)
    {
        auto* button = Add(parent, area)->Add<Button>();
        button->OnClick.Add({Always, [this, name] { _told += name; }});
        return button;
    }
    InputField* AddField(Rect area)
    {
        SceneObject* text = Add(Add(_canvas, area), {-area.Width / 2, -area.Height / 2, area.Width, area.Height});
        SceneObject* caret = Add(text, {});
        caret->GetRect()->SetAnchors({0, 1}, {0, 1});
        auto* field = text->Parent()->Add<InputField>();
        field->TextLabel = text->Add<Label>();
        field->Caret = caret->Get<Image>();
        return field;
    }
    std::string Tap(Vector2 place) // from the screen's middle
    {
        RunSeconds(0.4f); // else it might be the second half of a double tap
        return TapAgain(place);
    }
    std::string TapAgain(Vector2 place)
    {
        _told.clear();
        EventSystem::MoveTo(Window::Size() / 2 + place);
        EventSystem::Press();
        EventSystem::Release();
        RunFrames(2);
        return _told;
    }

    std::string _told;
};

} // namespace

TEST_F(CanvasTest, ADoubleTapIsForWhatItsFirstHalfHits)
{
    auto* below = AddButton(_canvas, {-100, -100, 200, 200}, "below");
    auto* above = AddButton(_canvas, {-100, -100, 200, 200}, "above");
    const auto close = [above] { above->GetSceneObject()->SetActive(false); };
    above->OnClick.Add({this, close});
    EXPECT_EQ(Tap({}), "above");
    EXPECT_EQ(TapAgain({}), "") << "what comes out from under it wasn't meant";
    EXPECT_EQ(TapAgain({80, 0}), "below") << "that was another place";
    EXPECT_EQ(TapAgain({80, 0}), "below");

    above->GetSceneObject()->SetActive(true);
    EXPECT_EQ(Tap({}), "above");
    EXPECT_EQ(Tap({}), "below") << "there was time enough to see it";

    // The next row of a list may be meant.
    _canvas->Add<ScrollRect>();
    above->GetSceneObject()->SetActive(true);
    EXPECT_EQ(Tap({}), "above");
    EXPECT_EQ(TapAgain({}), "below");
    below->GetSceneObject()->SetActive(false);
}

TEST_F(CanvasTest, OnlyTheTopmostThingAnswers)
{
    auto* below = AddButton(_canvas, {-100, -100, 200, 200}, "below");
    auto* above = AddButton(_canvas, {0, 0, 200, 200}, "above");
    EXPECT_EQ(Tap({-50, -50}), "below");
    EXPECT_EQ(Tap({50, 50}), "above");
    EXPECT_EQ(Tap({-150, 0}), "");

    above->Interactable = false;
    EXPECT_EQ(Tap({50, 50}), "") << "a control that doesn't answer still covers what lies below it";
    above->GetSceneObject()->SetActive(false);
    EXPECT_EQ(Tap({50, 50}), "below");

    auto* cover = new SceneObject("Cover");
    cover->Add<Canvas>()->Order = 5;
    auto* block = Add(cover, {-700, -300, 1400, 600});
    EXPECT_EQ(Tap({50, 50}), "");
    block->Add<CanvasGroup>()->BlocksTouches = false;
    EXPECT_EQ(Tap({50, 50}), "below");

    below->GetSceneObject()->Destroy();
    EXPECT_EQ(Tap({50, 50}), "");
}

TEST_F(CanvasTest, ACoverFillsAWindowThatHasJustGrown)
{
    AddButton(_canvas, {-100, 340, 200, 200}, "below");
    auto* cover = new SceneObject("Cover");
    cover->Add<Canvas>()->Order = 5;
    Add(cover, {})->GetRect()->SetAnchors({0, 0}, {1, 1});
    const Vector2 size = Window::Size();
    Window::SetSize({1440, 1080}); // and no picture has been drawn since
    const std::string told = Tap({0, 440});
    Window::SetSize(size);
    EXPECT_EQ(told, "");
}

TEST_F(CanvasTest, GroupsAndMasksHoldForWhatLiesBelowThem)
{
    auto* window = Add(_canvas, {-100, -100, 200, 200});
    window->Add<RectMask>();
    auto* group = window->Add<CanvasGroup>();
    AddButton(window, {0, 0, 400, 50}, "row");
    EXPECT_EQ(Tap({50, 20}), "row");
    EXPECT_EQ(Tap({150, 20}), "") << "cut off";
    group->IsInteractable = false;
    EXPECT_EQ(Tap({50, 20}), "");
}

TEST_F(CanvasTest, PullingAListDoesNotTapItsRow)
{
    auto* view = Add(_canvas, {-100, -100, 200, 200});
    auto* scroll = view->Add<ScrollRect>();
    auto* content = Add(view, {-100, -500, 200, 600}); // its upper edge at the window's
    scroll->Content = content;
    AddButton(content, {-100, -300, 200, 600}, "row");

    EventSystem::MoveTo(Window::Size() / 2);
    EventSystem::Press();
    for (int i = 1; i <= 8; ++i)
        EventSystem::MoveTo(Window::Size() / 2 + Vector2{0, float(10 * i)});
    EventSystem::Release();
    const float before = scroll->Offset().Y;
    RunFrames(2);
    EXPECT_EQ(_told, "");
    EXPECT_FLOAT_EQ(scroll->Offset().Y - before, 60) << "from where the pull began";

    scroll->SetNormalizedPosition({0, 0});
    EXPECT_FLOAT_EQ(content->GetRect()->LocalPosition().Y, 200) << "the lower edge at the window's";
    EXPECT_EQ(Tap({0, 0}), "row");
}

TEST_F(CanvasTest, AListThatWasHiddenUnderAFingerSpringsBack)
{
    SceneObject* view = Add(_canvas, {-100, -100, 200, 200});
    auto* scroll = view->Add<ScrollRect>();
    scroll->Content = Add(view, {-100, -500, 200, 600});
    const float start = scroll->Offset().Y;

    EventSystem::MoveTo(Window::Size() / 2);
    EventSystem::Press();
    for (int i = 1; i <= 8; ++i)
        EventSystem::MoveTo(Window::Size() / 2 - Vector2{0, float(10 * i)});
    RunFrames(2);
    EXPECT_LT(scroll->Offset().Y, start - 20);
    view->SetActive(false);
    EventSystem::Release();
    RunFrames(2);
    view->SetActive(true);
    RunSeconds(1);
    EXPECT_FLOAT_EQ(scroll->Offset().Y, start);
}

TEST_F(CanvasTest, AListsBarIsThereAsLongAsTheListIs)
{
    SceneObject* view = Add(_canvas, {-100, -100, 200, 200});
    auto* scroll = view->Add<ScrollRect>();
    scroll->Content = Add(view, {-100, -500, 200, 600});
    auto* bar = Add(_canvas, {110, -100, 6, 200})->Add<Slider>(); // beside it
    scroll->VerticalBar = bar;
    for (const bool isShown : {true, false, true})
    {
        view->SetActive(isShown);
        RunFrames(2);
        EXPECT_EQ(bar->GetSceneObject()->IsActive(), isShown);
    }
}

TEST_F(CanvasTest, AListStopsUnderAFingerWhichThenTapsNothing)
{
    SceneObject* view = Add(_canvas, {-100, -100, 200, 200});
    auto* scroll = view->Add<ScrollRect>();
    scroll->Content = Add(view, {-100, -3900, 200, 4000});
    AddButton(scroll->Content, {-100, -2000, 200, 4000}, "row");
    scroll->Velocity = {0, 1000};
    RunFrames(3);
    EventSystem::MoveTo(Window::Size() / 2);
    EventSystem::Press();
    RunFrames(1);
    const float held = scroll->Offset().Y;
    RunFrames(5);
    EXPECT_FLOAT_EQ(scroll->Offset().Y, held);
    EventSystem::Release();
    RunFrames(1);
    EXPECT_EQ(_told, "");
    EXPECT_EQ(Tap({0, 0}), "row");
}

TEST_F(CanvasTest, AListFollowsAFingerWhoseRowHasGone)
{
    SceneObject* view = Add(_canvas, {-100, -100, 200, 200});
    auto* scroll = view->Add<ScrollRect>();
    scroll->Content = Add(view, {-100, -1900, 200, 2000});
    auto* row = AddButton(scroll->Content, {-100, -1000, 200, 2000}, "row");
    const auto pull = [](float way, int finger)
    {
        EventSystem::MoveTo(Window::Size() / 2 + Vector2{0, way} * Canvas::Scale(), finger);
        RunFrames(1);
    };
    const auto press = [](int finger)
    {
        EventSystem::Press(finger);
        RunFrames(1);
    };
    pull(0, 0);
    press(0);
    pull(20, 0);
    row->GetSceneObject()->Destroy(); // lists drop what nobody sees
    RunFrames(1);
    const float before = scroll->Offset().Y;
    pull(70, 0);
    EXPECT_FLOAT_EQ(scroll->Offset().Y - before, 50);
    pull(0, 1);
    press(1);
    pull(20, 1);
    EXPECT_FLOAT_EQ(scroll->Offset().Y - before, 50) << "one finger leads";
    EventSystem::Release(0);
    pull(25, 1);
    pull(65, 1);
    EXPECT_FLOAT_EQ(scroll->Offset().Y - before, 90) << "then the other one";
    EventSystem::Release(1);
    RunFrames(1);
}

TEST_F(CanvasTest, AScrollBarsKnobIsHeldWhereTheFingerTookIt)
{
    auto* bar = Add(_canvas, {-100, -200, 200, 400})->Add<Slider>();
    bar->Direction = Slider::Way::Up;
    bar->KnobLength = 0.5f;
    bar->SetValue(0.5f);
    const auto at = [](float y) { EventSystem::MoveTo(Window::Size() / 2 + Vector2{0, y} * Canvas::Scale()); };
    at(80);
    EventSystem::Press();
    RunFrames(2);
    EXPECT_FLOAT_EQ(bar->Value(), 0.5f) << "its end";
    at(130);
    RunFrames(1);
    EXPECT_FLOAT_EQ(bar->Value(), 0.75f);
    for (const auto& [place, value] : {std::pair(250.0f, 1.0f), {210.0f, 1.0f}, {180.0f, 0.9f}})
    {
        at(place);
        RunFrames(1);
        EXPECT_FLOAT_EQ(bar->Value(), value) << "at its end it waits for the finger, which is at " << place;
    }
    EventSystem::Release();
    RunFrames(1);
    at(-190);
    EventSystem::Press();
    RunFrames(2);
    EXPECT_FLOAT_EQ(bar->Value(), 0) << "beside the knob";
    EventSystem::Release();
    RunFrames(1);
}

TEST_F(CanvasTest, TakesWhatIsTyped)
{
    auto* field = Add(_canvas, {-100, -20, 200, 40})->Add<InputField>();
    field->CharacterLimit = 4;
    Tap({0, 0});
    for (const char* text : {"潮", "ab", "𠮷"})
        EventSystem::Type(text);
    FrameLoop::RunFrame();
    EXPECT_EQ(field->Text(), "潮ab") << "half a character is none";

    for (const bool isWriting : {true, false})
    {
        EXPECT_EQ(field->IsSelected(), isWriting);
        EventSystem::PressBack();
        FrameLoop::RunFrame();
        EXPECT_EQ(EventSystem::IsBackPressed(), !isWriting) << "the first one ends the writing alone";
    }
}

TEST_F(CanvasTest, WritesWhereTheCaretStands)
{
    using EventSystem::EditKey;
    auto* field = AddField({-200, 50, 200, 40});
    auto* other = AddField({-200, -50, 200, 40});
    const auto press = [](std::initializer_list<EditKey> keys)
    {
        for (const EditKey key : keys)
            EventSystem::Press(key);
        FrameLoop::RunFrame();
    };
    Tap({-100, 70});
    EXPECT_TRUE(field->IsSelected());
    EventSystem::Type("潮b");
    press({EditKey::Left, EditKey::Left, EditKey::Left});
    EventSystem::Type("𠮷");
    press({EditKey::Right, EditKey::Right, EditKey::Right});
    EventSystem::Type("c");
    press({EditKey::Left, EditKey::Erase});
    EXPECT_EQ(field->Text(), "𠮷潮c");
    press({EditKey::Start, EditKey::Delete, EditKey::End, EditKey::Delete});
    EXPECT_EQ(field->Text(), "潮c");
    const float end = field->Caret->GetRect()->AnchoredPosition.X;
    EventSystem::Type(" ");
    press({});
    EXPECT_GT(field->Caret->GetRect()->AnchoredPosition.X, end) << "also behind a space";

    Tap({-195, 70});
    EventSystem::Type("a");
    press({EditKey::Next});
    EXPECT_EQ(field->Text(), "a潮c ") << "before the letter that was tapped";
    EXPECT_TRUE(other->IsSelected());
    EXPECT_FALSE(field->Caret->IsEnabled());
    press({EditKey::Next});
    EXPECT_TRUE(field->IsSelected()) << "and round again";
    field->GetSceneObject()->SetActive(false);
    EXPECT_FALSE(field->IsSelected());
}

TEST_F(CanvasTest, BreaksLines)
{
    struct Case
    {
        const char* Text;
        float Width;
        const char* Lines;
    };
    for (const auto& [text, width, lines] : {Case{"one two", 1000, "one two"}, {"one two", 60, "one |two"},
             {"潮引く、町", 20 * 3 + 1, "潮引|く、町"}, {"「町」と言う", 20 * 3 + 1, "「町」|と言う"},
             {"日暮れのあと、切符は売りません", 20 * 9 + 1, "日暮れのあと、|切符は売りません"},
             {"眠れんのか。汁ならあるぞ", 20 * 11 + 1, "眠れんのか。|汁ならあるぞ"},
             {"見かけた方は、ご一報を", 20 * 9 + 1, "見かけた方は、|ご一報を"},
             {"箱は五百個までです。古い物から消えます", 20 * 13 + 1, "箱は五百個までです。|古い物から消えます"},
             {"港の町と灯台の島", 20 * 4 + 1, "港の町と|灯台の島"},
             {"遅いな。汁が煮つまった", 20 * 10 + 1, "遅いな。|汁が煮つまった"},
             {"短い一メートル", 20 * 6 + 1, "短い|一メートル"}, {"真珠を120個", 20 * 4 + 1, "真珠を|120個"},
             {"夢みたい！　乗って", 20 * 5 + 1, "夢みたい！　|乗って"},
             {"次から確認しない", 20 * 7 + 1, "次から|確認しない"},
             {"特性：ひと足早い", 20 * 6 + 1, "特性：|ひと足早い"}, {"お昼はお茶", 20 * 4 + 1, "お昼は|お茶"},
             {"言った、聞いた", 20 * 4 - 9, "言った、|聞いた"},
             {"あ、長い長い言葉の列", 20 * 5 + 1, "あ、長い長|い言葉の列"}, {"a\n\nb", 500, "a||b"},
             {"<color=#ff0000>red</color> sea", 500, "red sea"}, {"a < b", 500, "a < b"},
             {"<nobr>one two</nobr>", 60, "one two"}, {"unbreakable", 50, "unbr|eaka|ble"},
             {"D (50pt～)", 500, "D (50pt+)"}, {"Ada～", 500, "Ada–"}, {"～Up 7～", 500, "–Up 7–"}})
    {
        const TextLayout layout(text, {.Size = 20}, {width, 500});
        std::string told;
        int line = 0;
        for (const auto& character : layout.Characters)
        {
            for (; line < character.Line; ++line)
                told += "|";
            told += Shared::ToUtf8(std::u16string(1, char16_t(character.Code)));
        }
        EXPECT_EQ(told, lines);
    }
    EXPECT_LT(MeasureText("“a”", {}).X, MeasureText("“潮”", {}).X / 2) << "curly quotes are narrow among Latin letters";
    EXPECT_NEAR(MeasureText("a. “", {}).X + MeasureText("b", {}).X, MeasureText("a. “b", {}).X, 0.5f)
        << "they stay where they are as more is written";
    EXPECT_EQ(MeasureText("Exit：9～", {}), MeasureText("Exit: 9–", {})) << "English takes its own signs";
    EXPECT_GT(MeasureText("潮：9～", {}).X, MeasureText("潮: 9–", {}).X);
    const auto dotsAbove = [](const char* text) // the letter before them
    {
        const TextLayout layout(text, {.Size = 20}, {500, 50});
        return layout.Characters[1].Pen.Y - layout.Characters[0].Pen.Y;
    };
    EXPECT_LT(dotsAbove("a…"), -5) << "the typeface draws them at half height";
    EXPECT_EQ(dotsAbove("潮…"), 0);
    const TextLayout small("one two three four", {.Size = 40, .LeastSize = 10, .Wraps = false}, {150, 50});
    EXPECT_LE(small.Size.X, 150.5f);
    EXPECT_LT(small.TextSize, 40);
    const TextLayout number("8,765,432", {.Size = 24, .LeastSize = 12}, {80, 60});
    EXPECT_EQ(number.Lines.size(), 1u) << "it shrinks before it is cut, even where a second line would fit";
}

TEST_F(CanvasTest, LaysChildrenOut)
{
    auto* row = Add(_canvas, {0, 0, 300, 40});
    auto* line = row->Add<LineLayout>();
    line->Spacing = {10, 0};
    line->FitsWidth = true;
    std::vector<SceneObject*> boxes;
    for (const float width : {30.0f, 50.0f, 20.0f})
        boxes.push_back(Add(row, {0, 0, width, 40}));
    boxes[1]->SetActive(false);
    FrameLoop::RunFrame();
    EXPECT_FLOAT_EQ(row->GetRect()->GetRect().Width, 60);
    EXPECT_FLOAT_EQ(boxes[2]->GetRect()->AnchoredPosition.X, 40 + 10) << "its middle, after one box and the gap";
}

TEST_F(CanvasTest, EachFingerHasItsOwnPress)
{
    AddButton(_canvas, {-300, -50, 100, 100}, "left ");
    AddButton(_canvas, {200, -50, 100, 100}, "right ");
    const auto at = [](float x) { return Window::Size() / 2 + Vector2{x, 0} * Canvas::Scale(); };
    EventSystem::MoveTo(at(-250), 0);
    EventSystem::Press(0);
    EventSystem::MoveTo(at(250), 1);
    EventSystem::Press(1);
    FrameLoop::RunFrame();
    ASSERT_EQ(Pointer::Touches.size(), 2u) << "both in one frame";
    EXPECT_EQ(Pointer::Touches[1].Finger, 1);
    EXPECT_EQ(Pointer::Touches[1].Is, Touch::Phase::Began);
    EventSystem::Release(1);
    FrameLoop::RunFrame();
    EXPECT_EQ(_told, "right ");
    EXPECT_EQ(Pointer::Touches[0].Is, Touch::Phase::Stationary);
    EXPECT_EQ(Pointer::Touches[1].Is, Touch::Phase::Ended);
    EXPECT_TRUE(Pointer::IsDown);
    EventSystem::Release(0);
    FrameLoop::RunFrame();
    EXPECT_EQ(_told, "right left ") << "the second finger left the first one's press alone";
    FrameLoop::RunFrame();
    EXPECT_TRUE(Pointer::Touches.empty());
}

TEST_F(CanvasTest, OfTwoFingersThatLeaveTogetherOneTaps)
{
    AddButton(_canvas, {-300, -50, 100, 100}, "left ");
    AddButton(_canvas, {200, -50, 100, 100}, "right ");
    RunSeconds(0.4f); // else it might be the second half of a double tap
    for (const int finger : {0, 1})
    {
        EventSystem::MoveTo(Window::Size() / 2 + Vector2{finger ? 250.0f : -250.0f, 0} * Canvas::Scale(), finger);
        EventSystem::Press(finger);
    }
    EventSystem::Release(0);
    EventSystem::Release(1);
    RunFrames(3);
    EXPECT_EQ(_told, "left ") << "what it opens may not lie over the other one yet";
    EXPECT_EQ(Tap({250, 0}), "right ");
}

TEST_F(CanvasTest, WhatGoesWhenTheFingerLeavesItKeepsNothingFromTheOthers)
{
    SceneObject *outer = Add(_canvas, {-50, -50, 100, 100}), *inner = Add(outer, {-50, -50, 100, 100});
    outer->Add<Leaving>()->Left = [this] { _told += "outer "; };
    inner->Add<Leaving>()->Left = [this, inner]
    {
        _told += "inner ";
        inner->Destroy();
    };
    EventSystem::MoveTo(Window::Size() / 2);
    FrameLoop::RunFrame();
    EventSystem::MoveTo({1, 1});
    FrameLoop::RunFrame();
    EXPECT_EQ(_told, "inner outer ");
}

TEST_F(CanvasTest, TellsStrokesAndPinches)
{
    const Vector2 middle = Window::Size() / 2;
    auto* gestures = Add(_canvas, {-300, -300, 600, 600})->Add<Gestures>();
    float apart = 0;
    gestures->OnPinch.Add({this, [&apart](float more) { apart += more; }});
    gestures->OnSwipe.Add({this, [this](const Swipe& swipe)
        {
            const char* const ways[]{"left", "right", "up", "down"};
            _told += std::string(ways[size_t(swipe.Direction)]) + std::to_string(std::lround(swipe.Length)) + " ";
        }});
    const auto stroke = [&](Vector2 way, int frames)
    {
        EventSystem::MoveTo(middle);
        EventSystem::Press();
        for (int i = 1; i <= frames; ++i)
        {
            FrameLoop::RunFrame();
            EventSystem::MoveTo(middle + way * (Canvas::Scale() * float(i) / float(frames)));
        }
        EventSystem::Release();
        FrameLoop::RunFrame();
        return std::exchange(_told, {});
    };
    EXPECT_EQ(stroke({-200, 30}, 4), "left202 ");
    EXPECT_EQ(stroke({10, 150}, 4), "up150 ");
    EXPECT_EQ(stroke({0, 5}, 4), "") << "that was a tap";
    EXPECT_EQ(stroke({200, 0}, 30), "") << "that was a drag";

    auto* button = AddButton(_canvas, {-150, -50, 300, 100}, "button ");
    EXPECT_EQ(stroke({130, 0}, 4), "right130 ") << "it doesn't tap what it stays on";
    EXPECT_EQ(stroke({110, 0}, 4), "button ") << "a tap may slip";
    gestures->OnSwipe.Clear();
    EXPECT_EQ(stroke({130, 0}, 4), "button ") << "nobody waits for strokes";
    button->GetSceneObject()->Destroy();

    const auto part = [&]
    {
        for (const int finger : {0, 1})
        {
            EventSystem::MoveTo(middle + Vector2{finger * 100.0f, 0} * Canvas::Scale(), finger);
            EventSystem::Press(finger);
        }
        FrameLoop::RunFrame();
        EventSystem::MoveTo(middle + Vector2{250, 0} * Canvas::Scale(), 1);
        FrameLoop::RunFrame();
        EventSystem::Release(0);
        EventSystem::Release(1);
        FrameLoop::RunFrame();
        return std::exchange(apart, 0.0f);
    };
    EXPECT_NEAR(part(), 150, 0.1);
    EXPECT_EQ(_told, "") << "no stroke";

    Add(_canvas, {-300, -300, 600, 600});
    EXPECT_EQ(part(), 0) << "that was meant for what lies above";
}
