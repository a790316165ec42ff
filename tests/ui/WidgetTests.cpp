#include "base/Format.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "records/master/text.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"
#include "ui/AppDropdown.hpp"
#include "ui/BackKey.hpp"
#include "ui/QelUICanvasGroupColor.hpp"
#include "ui/QelUIExpandText.hpp"
#include "ui/QelUIRubyText.hpp"
#include "ui/RectTransInOut.hpp"
#include "ui/text/InputFieldValidate.hpp"
#include "ui/UIObjectPool.hpp"
#include "ui/UIUtil.hpp"

using namespace App;

namespace
{

class WidgetTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        UiHooks::PlaySystemSe = {
            this, [this](SeMap::SystemType type) { _told += "~" + std::string(NameOf(type)) + " "; }};
    }
    void TearDown() override
    {
        CanvasFixture::TearDown();
        BackKey::ClearListener();
        UiHooks::IsBusy = {};
    }

    template <class T>
    T* Add(Vector2 place = {}, SceneObject* parent = nullptr)
    {
        auto* object = new SceneObject("Box", parent ? parent : _canvas);
        object->GetRect()->AnchoredPosition = place;
        object->GetRect()->Size = {100, 40};
        object->Add<Image>();
        return object->Add<T>();
    }
    Callback<void()> Tell(std::string word)
    {
        return {this, [this, word] { _told += word + " "; }};
    }
    std::string Frames(int count = 2)
    {
        RunFrames(count);
        return std::exchange(_told, {});
    }
    static void MoveTo(Vector2 place) { EventSystem::MoveTo(Window::Size() / 2 + place); }
    std::string Tap(Vector2 place = {})
    {
        RunSeconds(0.4f); // else it might be the second half of a double tap
        MoveTo(place);
        EventSystem::Press();
        EventSystem::Release();
        return Frames();
    }

    std::string _told;
};

} // namespace

TEST_F(WidgetTest, AButtonTellsEachStepOfAPress)
{
    auto* button = Add<AppButton>();
    const auto click = Tell("click");
    button->AddListenerOnClick(click);
    button->AddListenerOnClick(click); // still once
    button->AddListenerOnPointerDown(Tell("down"));
    button->AddListenerOnPointerUp(Tell("up"));
    button->AddListenerOnLongPress(Tell("long"));
    Frames();

    EXPECT_EQ(Tap(), "down up ~Tap click ");

    button->OverrideLongPressTime = 0.5f;
    EventSystem::Press();
    EXPECT_EQ(Frames(12), "down ");
    EXPECT_EQ(Frames(12), "long ") << "once, however long it is held";
    EXPECT_LT(button->GetRect()->LocalScale().X, 1);
    EventSystem::Release();
    EXPECT_EQ(Frames(12), "up ~Tap click ") << "a long press doesn't take the tap away";
    EXPECT_FLOAT_EQ(button->GetRect()->LocalScale().X, 1);

    EventSystem::Press();
    Frames();
    MoveTo({300, 0});
    EXPECT_EQ(Frames(), "up ");
    MoveTo({});
    EventSystem::Release();
    EXPECT_EQ(Frames().find("click"), std::string::npos) << "it was left";

    _canvas->Add<ScrollRect>(); // takes the drag
    EventSystem::Press();
    Frames();
    MoveTo({0, 15});
    EXPECT_EQ(Frames(30).find("long"), std::string::npos) << "a finger that drags doesn't hold";
    EventSystem::Release();
    MoveTo({});
    Frames();

    button->Interactable = false;
    EXPECT_EQ(Tap().find("click"), std::string::npos);
}

TEST_F(WidgetTest, AButtonThatCountsWhileItIsHeldDoesNotCountItsEnd)
{
    auto* button = Add<AppButton>();
    button->AddListenerOnClick(Tell("tap"));
    UIUtil::AddListenerHold(button, Tell("hold"));
    Frames();
    EXPECT_EQ(Tap(), "~Tap tap ");
    EventSystem::Press();
    EXPECT_EQ(Frames(60), "hold ");
    EventSystem::Release();
    EXPECT_EQ(Frames(), "");
    EXPECT_EQ(Tap(), "~Tap tap ");
}

TEST_F(WidgetTest, AHiddenButtonForgetsItsPress)
{
    auto* button = Add<AppButton>();
    button->AddListenerOnLongPress(Tell("long"));
    Frames();
    MoveTo({});
    EventSystem::Press();
    Frames();
    button->GetSceneObject()->SetActive(false);
    EventSystem::Release();
    Frames();
    button->GetSceneObject()->SetActive(true);
    EXPECT_EQ(Frames(60), "") << "nobody touches it";
}

TEST_F(WidgetTest, AButtonMayStayPressedWhenTheFingerSlipsOff)
{
    auto* button = Add<AppButton>();
    button->PointerExitKeepPress = true;
    button->AddListenerOnPointerUp(Tell("up"));
    button->AddListenerOnClick(Tell("click"));
    Frames();
    MoveTo({});
    EventSystem::Press();
    MoveTo({300, 0});
    EXPECT_EQ(Frames(12), "");
    EXPECT_LT(button->GetTransform()->LocalScale().X, 0.96f);
    EventSystem::Release();
    EXPECT_EQ(Frames(12), "up ");
    EXPECT_FLOAT_EQ(button->GetTransform()->LocalScale().X, 1);
}

TEST_F(WidgetTest, ASceneFileSaysWhatAPressDoes)
{
    SceneObject* box = Build(R"({"name": "Box", "Image": {}, "Dropdown": {"List": "List"},
        "AppButton": {"OnPointerDown": "Box.Close", "OnPointerUp": "Box.Close", "OnLongPress": "Box.Close"},
        "children": [{"name": "List"}]})");
    const auto button = box->Get<AppButton>();
    for (const Event<>* event : {&button->OnPointerDownEvent, &button->OnPointerUpEvent, &button->OnLongPress})
    {
        box->Children()[0]->SetActive(true);
        (*event)();
        EXPECT_FALSE(box->Children()[0]->IsActive());
    }
}

TEST_F(WidgetTest, OneTabOfAHiddenPanelIsOn)
{
    auto* panel = Build(R"({"name": "Panel", "ToggleGroup": {}, "children": [
        {"name": "A", "Image": {}, "AppToggle": {"Group": "Panel", "isOn": true}},
        {"name": "B", "Image": {}, "AppToggle": {"Group": "Panel"}}]})");
    const auto a = panel->Children()[0]->Get<AppToggle>(), b = panel->Children()[1]->Get<AppToggle>();
    panel->SetActive(false);
    b->SetIsOn(true);
    EXPECT_FALSE(a->IsOn());
    b->SetIsOn(false);
    EXPECT_TRUE(b->IsOn()) << "the last one stays";
    b->GetSceneObject()->Destroy();
    a->SetIsOn(true);
    a->SetIsOn(false);
    EXPECT_TRUE(a->IsOn()) << "one that is gone doesn't count";
}

TEST_F(WidgetTest, ADropdownOpensAtItsChoice)
{
    const auto dropdown = Instantiate(Template::Find("ui/Dropdown"), _canvas)->Get<AppDropdown>();
    dropdown->SetOptions({"1", "2", "3", "4", "5", "6", "7", "8", "9", "10"});
    for (const auto& [value, position] : {std::pair(9, 0.0f), {5, 0.4f}, {0, 1.0f}})
    {
        dropdown->SetValue(value);
        PointerEvent tap;
        dropdown->OnPointerClick(tap);
        const auto scroll = dropdown->GetSceneObject()->GetInChildren<ScrollRect>();
        EXPECT_NEAR(scroll->NormalizedPosition().Y, position, 0.01f) << value;
        dropdown->Close();
        Frames();
    }
}

TEST_F(WidgetTest, ADropdownIsAsLongAsWhatThereIsToChoose)
{
    const auto dropdown = Instantiate(Template::Find("ui/Dropdown"), _canvas)->Get<AppDropdown>();
    const auto open = [&](size_t count)
    {
        dropdown->SetOptions(std::vector<std::string>(count, "1"));
        PointerEvent tap;
        dropdown->OnPointerClick(tap);
        Frames();
        return dropdown->List->GetRect()->GetRect().Height;
    };
    const float two = open(2), ten = open(10);
    EXPECT_LT(two, ten);
    EXPECT_EQ(open(2), two);
    EXPECT_EQ(open(20), ten) << "the rest is scrolled to";
}

TEST_F(WidgetTest, ADropdownOpensWhereItsListIsSeen)
{
    auto* view = Build(R"({"name": "View", "size": [400, 60], "RectMask": {}})");
    const auto dropdown = Instantiate(Template::Find("ui/Dropdown"), view)->Get<AppDropdown>();
    dropdown->SetOptions({"1", "2"});
    for (const float height : {0, -320})
    {
        view->GetRect()->AnchoredPosition.Y = height;
        PointerEvent tap;
        dropdown->OnPointerClick(tap);
        Frames();
        for (SceneObject* option : dropdown->Items->Children())
            EXPECT_EQ(
                Canvas::Find(Canvas::ToScreen(option)).Object->GetInParents<AppToggle>(), option->Get<AppToggle>())
                << height;
        dropdown->Close();
        Frames();
    }
}

TEST_F(WidgetTest, AButtonThatIsMadeDuringAFrameIsDrawnInItsStateAtOnce)
{
    struct Maker : Component
    {
        void EachFrame() override
        {
            GetSceneObject()->Add<Image>();
            auto* button = GetSceneObject()->Add<AppButton>();
            button->Colours.Disabled = {0.5f, 0.5f, 0.5f, 1};
            button->Interactable = false;
        }
    };
    const auto* maker = (new SceneObject("Box", _canvas))->Add<Maker>();
    FrameLoop::RunFrame();
    EXPECT_EQ(maker->Get<Image>()->StateTint.R, 0.5f);
}

TEST_F(WidgetTest, AButtonThatAClipShowsIsDrawnInItsStateAtOnce)
{
    SceneObject* panel = Build(R"({"name": "P", "size": [100, 40],
        "ClipPlayer": {"playsAutomatically": true, "clips": {"In": {"B": {"active": [[0, true]]}}}},
        "children": [{"name": "B", "active": false, "size": [100, 40], "Image": {}, "AppButton": {}}]})");
    auto* button = static_cast<AppButton*>(panel->GetInChildren<AppButton>(true));
    button->Colours.Disabled = {0.5f, 0.5f, 0.5f, 1};
    button->Interactable = false;
    FrameLoop::RunFrame();
    EXPECT_TRUE(button->IsActiveAndEnabled());
    EXPECT_EQ(button->Get<Image>()->StateTint.R, 0.5f);
}

TEST_F(WidgetTest, AButtonTintsEverythingInItByItsState)
{
    auto* object = new SceneObject("Box", _canvas);
    object->SetActive(false);
    auto* button = object->Add<AppButton>();
    *static_cast<bool*>(SceneFields::Of(*button).Find("isChangeColorEnable")->Place) = true;
    button->Colours.Disabled = {0.5f, 0.5f, 0.5f, 1};
    object->SetActive(true);
    Frames();
    const auto tint = [&] { return object->Get<QelUICanvasGroupColor>()->color.R; };
    EXPECT_EQ(tint(), 1);
    button->Interactable = false;
    Frames();
    EXPECT_EQ(tint(), 0.5f);
}

TEST_F(WidgetTest, TheBackKeyGoesToTheNewestOwnerAlive)
{
    auto* below = Add<AppButton>();
    auto* above = Add<AppButton>();
    auto* gone = Add<AppButton>();
    BackKeyUtil key;
    BackKey::PushListener(below, Tell("below"));
    key.Push(above, Tell("above"));
    key.Push(above, Tell("twice"));
    BackKey::PushListener(gone, Tell("gone"));
    gone->GetSceneObject()->Destroy();
    UiHooks::ShowBackKeyRefused = Tell("refused");
    const auto press = [this]
    {
        EventSystem::PressBack();
        FrameLoop::RunFrame();
        BackKey::Update();
        return Frames();
    };

    Frames();
    EXPECT_EQ(press(), "above ");
    key.SetAcceptable(false);
    EXPECT_EQ(press(), "refused ");
    UiHooks::IsBusy = {Always, [] { return true; }};
    EXPECT_EQ(press(), "");
    UiHooks::IsBusy = {};
    key.Pop(above);
    EXPECT_EQ(press(), "below ");
}

TEST_F(WidgetTest, AGaugeRunsToItsValue)
{
    auto* gauge = Add<QelUIGauge>();
    gauge->FillRect = gauge->GetSceneObject();
    auto* fill = Add<Component>({}, gauge->GetSceneObject());
    gauge->FillImage = fill->Get<Image>();
    gauge->SetValue(2);
    EXPECT_FLOAT_EQ(fill->GetRect()->Size.X, 100);

    gauge->SetValue(0);
    gauge->Animate(0.5f, 1, Tell("there"));
    EXPECT_EQ(Frames(15), "");
    EXPECT_NEAR(gauge->Value(), 0.25f, 0.03f);
    EXPECT_EQ(Frames(20), "there ");
    EXPECT_FLOAT_EQ(fill->GetRect()->Size.X, 50);

    gauge->Animate(1, 1, Tell("stopped"));
    Frames(5);
    gauge->Stop();
    EXPECT_EQ(Frames(40), "");
    EXPECT_LT(gauge->Value(), 0.7f);

    gauge->SetValue(0.5f);
    gauge->GetRect()->Size.X = 300;
    Canvas::Find({});
    EXPECT_FLOAT_EQ(fill->GetRect()->Size.X, 150) << "it follows its frame";

    gauge->GetSceneObject()->SetActive(false);
    gauge->Animate(0.1f, 1, Tell("hidden"));
    EXPECT_EQ(Frames(40), "");
    EXPECT_FLOAT_EQ(gauge->Value(), 0.1f);
}

TEST_F(WidgetTest, APanelSlidesOutOfSight)
{
    auto* panel = new SceneObject("Panel", _canvas);
    panel->GetRect()->SetAnchors({0, 0.5f}, {0, 0.5f});
    panel->GetRect()->Size = {200, 100};
    auto* mover = new SceneObject("Mover", _canvas);
    auto* slide = mover->Add<RectTransInOut>();
    const auto set = [&](const char* name, auto value)
    { *static_cast<decltype(value)*>(SceneFields::Of(*slide).Find(name)->Place) = value; };
    set("targetRectTrans", Handle<SceneObject>(panel));
    set("showAnchorPos", Vector2{300, 0});

    slide->SetDisplay(false);
    slide->SetDisplay(false);
    EXPECT_FALSE(panel->IsActive());
    EXPECT_FLOAT_EQ(panel->GetRect()->AnchoredPosition.X, -510);
    slide->Show(true);
    Frames(5);
    EXPECT_TRUE(slide->IsIn());
    const float turn = panel->GetRect()->AnchoredPosition.X;
    slide->Show(false);
    Frames(3);
    EXPECT_LT(panel->GetRect()->AnchoredPosition.X, turn);
    slide->Show(true);
    Frames(20);
    EXPECT_TRUE(slide->IsShow());
    EXPECT_FLOAT_EQ(panel->GetRect()->AnchoredPosition.X, 300);
}

TEST_F(WidgetTest, AFrameGrowsWithItsText)
{
    auto* frame = Add<Component>()->GetSceneObject();
    auto* text = new SceneObject("Text", frame);
    auto* label = text->Add<Label>();
    text->GetRect()->Size = {200, 0};
    auto* expand = text->Add<QelUIExpandText>();
    *static_cast<bool*>(SceneFields::Of(*expand).Find("fixedWidth")->Place) = true;
    *static_cast<std::vector<Handle<SceneObject>>*>(SceneFields::Of(*expand).Find("changeRectTfList")->Place) = {frame};
    text->GetRect()->Size = {200, 0};
    label->Text = "one";
    Frames();
    const float one = frame->GetRect()->Size.Y;
    label->Text = "one\ntwo\nthree";
    Frames();
    EXPECT_GT(frame->GetRect()->Size.Y, one * 2);
    EXPECT_FLOAT_EQ(frame->GetRect()->Size.X, 200);

    auto* box = Build(R"({"name": "Box", "size": [400, 40], "Label": {"Text": "a"}, "QelUIExpandText": {}})");
    const float narrow = box->GetRect()->Size.X;
    box->Get<Label>()->Text = "Whoever is still out there";
    Frames();
    EXPECT_GT(box->GetRect()->Size.X, narrow * 10) << "and again after a short one";
}

TEST_F(WidgetTest, CutsWhereAReaderWould)
{
    const struct
    {
        const char* Text;
        int Length;
        const char* Cut;
        bool HasMultiChars;
    } cases[] = {
        {"tide", 2, "ti", false},
        {"tide", 9, "tide", false},
        {"tide", 0, "", false},
        {"𠮷野家", 1, "𠮷", true},
        {"か\u3099く", 1, "か\u3099", true}, // a mark of its own above the first
        {"", 3, "", false},
    };
    for (const auto& [text, length, cut, hasMultiChars] : cases)
    {
        EXPECT_EQ(UIUtil::CutText(text, length), cut) << text;
        EXPECT_EQ(UIUtil::IsExistMultiChar(text), hasMultiChars) << text;
    }
}

TEST_F(WidgetTest, AFieldKeepsWhatEverybodyCanRead)
{
    auto* field = Add<InputField>();
    const auto guard = UIUtil::InitInputFieldValidate(field, 4, false);
    EXPECT_EQ(UIUtil::InitInputFieldValidate(field, 4, false), guard);
    guard->OnEndEdit = {this, [this](std::string text) { _told += text + " "; }};
    std::string heard;
    UIUtil::AddListenerOnValueChanged(field, {this, [&heard](std::string text) { heard += text + " "; }});
    Tap();
    for (const char* text : {"ab𠮷\nc", "𠮷", "defgh"})
        EventSystem::Type(text);
    Frames();
    EXPECT_EQ(field->Text(), "abcdefgh");
    EXPECT_EQ(heard, "abc abcdefgh ") << "and never of what was refused";
    field->OnKey(EventSystem::EditKey::Submit);
    EXPECT_EQ(Frames(), "abcd ");
    EXPECT_EQ(field->Text(), "abcd");

    field->SetText("か\u3099");
    field->OnKey(EventSystem::EditKey::Submit);
    EXPECT_EQ(Frames(), " ") << "there is no default text";
    field->SetText("ab\u304b\u3099c");
    field->OnKey(EventSystem::EditKey::Submit);
    EXPECT_EQ(Frames(), "abc ") << "one letter doesn't cost the others";
    guard->SetDefaultText("Tarry");
    field->SetText("か\u3099");
    field->OnKey(EventSystem::EditKey::Submit);
    EXPECT_EQ(Frames(), "Tarr ");
    Tap();
    field->SetText("Orla of the Wall");
    MoveTo({400, 200});
    EventSystem::Press();
    EXPECT_EQ(Frames(), "Orla ") << "a tap elsewhere ends the writing, too";
    EventSystem::Release();
    guard->EnableWordCheck = true;
    Put<MstWordUsableListRecord>(MasterdataAccessor::Instance(), {});
    field->SetText("a");
    EXPECT_EQ(field->Text(), "") << "no list of letters has come yet";
}

TEST_F(WidgetTest, ReadingsStandAboveTheirWords)
{
    auto* label = Add<Label>();
    label->Wraps = false;
    auto* ruby = label->GetSceneObject()->Add<QelUIRubyText>();
    ruby->SetText("<r=しお>潮</r>が<ruby=ひ>引</ruby>く");
    const auto& layout = label->Layout();
    ASSERT_EQ(layout.Lines.size(), 1u);
    EXPECT_EQ(label->Text.find("<r"), std::string::npos);
    EXPECT_NEAR(layout.Size.X, label->Measure("潮が引く").X, 1) << "a reading takes no room of its own";
    EXPECT_EQ(ruby->GetText(), "<r=しお>潮</r>が<ruby=ひ>引</ruby>く");
    ruby->SetText("<r=しお>潮");
    EXPECT_NE(label->Text.find("潮"), std::string::npos) << "an open pair stays as it is";

    label->GetRect()->Size = {label->Measure("潮が引くのを").X + 1, 200};
    label->Wraps = true;
    ruby->SetText("潮が引くの<r=みおく>見送</r>る");
    std::string second;
    for (const auto& character : label->Layout().Characters)
        if (character.Line == 1)
            second += Shared::ToUtf8(std::u16string(1, char16_t(character.Code)));
    EXPECT_EQ(second, "見送みおくる") << "a long line breaks, but a word keeps its reading";
}

TEST(UIObjectPool, LendsTheSameObjectsAgain)
{
    UIObjectPool<std::vector<int>> pool({}, {Always, [](std::vector<int>& list) { list.clear(); }});
    auto first = pool.Get();
    first->push_back(1);
    const auto* address = first.get();
    pool.Release(std::move(first));
    EXPECT_EQ(pool.CountInactive(), 1u);
    const auto again = pool.Get();
    EXPECT_EQ(again.get(), address);
    EXPECT_TRUE(again->empty());
    EXPECT_EQ(pool.CountAll(), 1u);
}
