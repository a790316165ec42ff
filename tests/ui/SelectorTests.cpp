/*
 * Fills lists, selectors and tabs and checks which items are shown, where they lie and what their
 * owners are told. The scroll view has a fixture of its own, which writes down the ids of the
 * displayed rows as a string, frame by frame. The other tests build a tree, let it run until it
 * has come to rest and compare similar strings.
 */
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/Parse.hpp"
#include "ui/layout/ActivateChildrenAlternately.hpp"
#include "ui/lists/Carousel.hpp"
#include "ui/lists/FreeSizeScrollView.hpp"
#include "ui/lists/LongPressCalculationNum.hpp"
#include "ui/lists/RollSelector.hpp"
#include "ui/lists/RollSelectorItem.hpp"
#include "ui/TabToggles.hpp"

using namespace App;

namespace
{

class SelectorTest : public CanvasFixture
{
protected:
    static Ref<const Template> Row(float height)
    {
        // Cut to a whole number, so a fraction of the height would be lost.
        return ParseTemplate(R"({"name": "Row", "size": [200, )" + std::to_string(int(height)) + "]}");
    }
};

// A view 100 high, with rows of 40 and of 60.
class FreeSizeScrollViewTest : public SelectorTest
{
protected:
    static constexpr int Low = 0, High = 1;

    FreeSizeScrollView* Make(FreeSizeScrollView::AlignType alignType, bool autoCreateDataId = true)
    {
        // Lets a test call this once for each of its cases, without the view of the last one
        // staying on the canvas.
        if (_view)
            _view->GetSceneObject()->Destroy();
        _view = Build(R"({"name": "View", "size": [200, 100], "ScrollRect": {"Content": "Content"},
            "FreeSizeScrollView": {"setting": {"ItemSpace": 10, "PaddingTop": 5, "PaddingBottom": 2}},
            "children": [{"name": "Content", "anchor": "top", "size": [200, 100]}]})")
                    ->Get<FreeSizeScrollView>();
        _view->Initialize(autoCreateDataId, alignType);
        _view->RegisterTemplateObj(Low, Row(40));
        _view->RegisterTemplateObj(High, Row(60));
        // A "!" marks an object that was given to another row and has to be filled, a "?" one that
        // isn't active when its row is told.
        _view->OnDisplayItem.Add({this, [this](int64_t id, int32_t, SceneObject* object, bool isSameOwner)
            { _told += std::to_string(id) + (isSameOwner ? "" : "!") + (object->IsActive() ? " " : "? "); }});
        return _view;
    }
    std::string Shown() // by the next frame; those that have to be filled are marked
    {
        // Forgets what was told before, so that the answer holds a single frame.
        _told.clear();
        RunFrames(1);
        return _told;
    }
    float TopOf(const char* row) const
    {
        // Places grow upwards from the middle of the content, so they are turned into a distance
        // from its upper edge. A row that has no object at the moment gives -1.
        for (SceneObject* child : _view->GetScrollRect()->Content->Children())
            if (child->Name == row)
                return _view->GetScrollRect()->Content->GetRect()->GetRect().Height / 2
                    - child->GetRect()->AnchoredPosition.Y - child->GetRect()->Size.Y / 2;
        return -1;
    }

    Handle<FreeSizeScrollView> _view;
    std::string _told;
};

} // namespace

TEST_F(FreeSizeScrollViewTest, ShowsWhatIsNearAndFillsItOnce)
{
    Make(FreeSizeScrollView::AlignType::Top);
    for (const int kind : {High, Low, Low, Low, Low, Low})
        EXPECT_NE(_view->AddItem(kind), FreeSizeScrollView::InvalidDataId);
    // Row 0 takes 5 to 65 and row 1 begins at 75, both within the 100 of the view; row 2 would
    // begin at 125. In the next frame they are told again, but needn't be filled.
    EXPECT_EQ(Shown(), "0! 1! ");
    EXPECT_EQ(Shown(), "0 1 ");
    const ScrollRect& scroll = *_view->GetScrollRect();
    // A space follows each row, the last one too: 60 + 10 for the high row and 40 + 10 for the
    // five low ones, between the paddings.
    EXPECT_FLOAT_EQ(scroll.Content->GetRect()->Size.Y, 5 + 70 + 50 * 5 + 2);
    EXPECT_FLOAT_EQ(TopOf("Item1"), 75);

    _view->MoveScrollBarBottom();
    // The end is at 327 - 100 = 227. Row 4 reaches from 225 to 265 and so is still seen.
    EXPECT_EQ(Shown(), "4! 5! ");
    EXPECT_TRUE(_view->IsScrollBarBottom());
    _view->MoveScrollBarTop();
    // Nothing else needed a high row meanwhile, so row 0 still has its object. The one of row 1
    // went to a low row at the end of the list.
    EXPECT_EQ(Shown(), "0 1! ") << "the first one's object has waited, the other one's was taken";
    _view->MoveScrollBarBottom();
    // Kept away for this long, the waiting object of row 0 is given up as well, and both rows have
    // to be filled again.
    RunFrames(40);
    _view->MoveScrollBarTop();
    EXPECT_EQ(Shown(), "0! 1! ") << "it doesn't wait for ever";

    _view->MoveScrollBar(1, false);
    RunFrames(1);
    EXPECT_EQ(_view->GetVisibleTopItem(1), 1);
    _view->MoveScrollBar(2, true);
    RunFrames(11);
    // Row 2 begins at 75 + 40 + 10 = 125.
    EXPECT_NEAR(scroll.Offset().Y, 125, 1);
    _view->ClearItemAll();
    EXPECT_TRUE(_view->IsScrollBarBottom());
    EXPECT_EQ(_view->GetVisibleTopItem(1000), FreeSizeScrollView::InvalidDataId);
}

TEST_F(FreeSizeScrollViewTest, TheOldestRowGivesWay)
{
    const struct
    {
        FreeSizeScrollView::AlignType Align;
        float Oldest, Newest; // where they begin, in a view that has room for one more
    } cases[] = {{FreeSizeScrollView::AlignType::Top, 5, 105}, {FreeSizeScrollView::AlignType::Bottom, 58, 158}};
    for (const auto& [align, oldest, newest] : cases)
    {
        Make(align, false);
        // Three rows with their spaces and paddings take less than 200, so the alignment decides
        // where they lie. From the top they begin at 5, 55 and 105. From the bottom the last one
        // ends at 200 - 2 = 198, so they begin at 58, 108 and 158.
        _view->GetRect()->Size.Y = _view->GetScrollRect()->Content->GetRect()->Size.Y = 200;
        int64_t popped = -1;
        _view->OnPopItem.Add({this, [&popped](int64_t id) { popped = id; }});
        _view->SetMaxItemNum(3);
        EXPECT_EQ(_view->AddItem(Low), FreeSizeScrollView::InvalidDataId) << "its owner makes the ids";
        EXPECT_FALSE(_view->AddItem(10, 7)) << "no such template";
        for (const int64_t id : {10, 11, 12, 13})
            EXPECT_TRUE(_view->AddItem(id, Low));
        // The fourth row is one more than the limit of 3, so the first is dropped and its owner
        // told.
        EXPECT_EQ(popped, 10);
        RunFrames(1);
        EXPECT_FLOAT_EQ(TopOf("Item11"), oldest);
        EXPECT_FLOAT_EQ(TopOf("Item13"), newest);
    }
}

TEST_F(FreeSizeScrollViewTest, RowsMoveNoFartherThanTheEnds)
{
    const struct
    {
        int64_t Row;
        int By;
        std::string Order;
    } cases[] = {{2, -5, "2 0 1 3 "}, {2, 5, "0 1 3 2 "}, {0, 2, "1 2 0 3 "}, {3, -1, "0 1 3 2 "}, {1, 0, "0 1 2 3 "},
        {9, 1, "0 1 2 3 "}};
    for (const auto& [row, by, order] : cases)
    {
        Make(FreeSizeScrollView::AlignType::Top);
        // High enough for the four rows to be shown at once, so that the string gives their whole
        // order.
        _view->GetRect()->Size.Y = 1000;
        for (int i = 0; i < 4; ++i)
            _view->AddItem(Low);
        // This frame fills the rows. Moving them leaves them their objects, so no marks appear in
        // the order afterwards.
        RunFrames(1);
        _view->MoveItem(row, by);
        EXPECT_EQ(Shown(), order) << row << " by " << by;
    }
}

TEST_F(SelectorTest, TheListComesToRestAtAnItem)
{
    // Five items of 100 in a view for one: it is scrolled in quarters.
    const Handle<RollSelector> roll = Build(R"({"name": "Roll", "size": [100, 100], "RollSelector": {
        "rectTransformSelect": "Mark", "grid": "Grid", "buttonL": "L", "buttonR": "R"}, "children": [
        {"name": "Mark"}, {"name": "L", "AppButton": {}}, {"name": "R", "AppButton": {}},
        {"name": "Grid", "size": [100, 100], "QelUIEndlessGrid": {"Content": "Content", "itemPrototype": "Item", "maxElementY": 1,
            "Horizontal": true, "Vertical": false},
         "children": [{"name": "Content", "children": [{"name": "Item", "template": true, "size": [100, 100],
            "RollSelectorItem": {"simpleAnimation": "Item"}, "ClipPlayer": {}}]}]}]})")
                                          ->Get<RollSelector>();
    std::map<SceneObject*, int> indices;
    std::string told;
    roll->Initialize(5,
        {this, [&](int index, SceneObject* item)
            {
                // The grid uses its objects again for other items, so the index has to be replaced
                // whenever one is filled. The action below is replaced for the same reason and
                // keeps its index by value.
                indices[item] = index;
                item->Get<RollSelectorItem>()->OnSelectAction = {
                    Always, [&told, index] { told += std::to_string(index) + " "; }};
            }});
    const auto chosen = [&]
    {
        // Time enough for a glide to end, so that the object asked for is the one at rest.
        RunFrames(40);
        return indices[roll->GetSelectObject()];
    };
    EXPECT_EQ(chosen(), 0);
    roll->OnClickR();
    // This click comes to nothing, as the list is still moving: the answer is 1 and not 2.
    roll->OnClickR(); // while it glides
    EXPECT_EQ(chosen(), 1);
    // From item 1 three clicks lead to the last one, 4, and the other two change nothing. They
    // aren't told either, so 4 appears once.
    for (int i = 0; i < 5; ++i)
    {
        roll->OnClickR();
        RunFrames(40);
    }
    EXPECT_EQ(chosen(), 4) << "there is nothing beyond the last one";
    EXPECT_EQ(told, "0 1 2 3 4 ");
    roll->OnClickL();
    EXPECT_EQ(chosen(), 3);
}

TEST_F(SelectorTest, ChildrenTakeTurns)
{
    const auto shown = [](SceneObject* object)
    {
        std::string names;
        for (SceneObject* child : object->Children())
            names += child->IsActive() ? child->Name : "";
        return names;
    };
    const char* children =
        R"("children": [{"name": "a"}, {"name": "b"}, {"name": "c"}, {"name": "d"}, {"name": "e"}]})";
    const struct
    {
        std::string Count;
        std::vector<std::string> Shown; // second by second
    } cases[] = {{"2", {"ab", "cd", "e", "ab"}}, {"5", {"abcde", "abcde"}}, {"0", {"abcde", "abcde"}}};
    // The turns go by unscaled time, so they have to come even while the clock's scale is 0.
    Clock::SetTimeScale(0); // doesn't matter
    for (const auto& [count, turns] : cases)
    {
        // An interval a little below the 30 frames of a step lets one turn fall into each step.
        // With 2 at a time the last group has just e, and then it begins again; a count of 0 shows
        // them all, like 5.
        SceneObject* object = Build(R"({"name": "Icons", "ActivateChildrenAlternately": {"maxItemCount": )" + count
            + R"(, "interval": 0.99}, )" + children);
        RunFrames(2);
        for (const std::string& turn : turns)
        {
            EXPECT_EQ(shown(object), turn) << count << " at a time";
            RunFrames(30);
        }
    }
    Clock::SetTimeScale(1);
}

TEST_F(SelectorTest, TheMarkOfThePageIsLit)
{
    const Handle<Carousel> carousel =
        Build(R"({"name": "Dots", "Carousel": {"carouselMarkPrefab": "Dot", "markRoot": "Root"},
        "children": [{"name": "Root"}, {"name": "Dot", "template": true, "CarouselMark": {"onMark": "On", "offMark": "Off"},
            "children": [{"name": "On"}, {"name": "Off"}]}]})")
            ->Get<Carousel>();
    const auto marks = [&]
    {
        std::string lit;
        // Root comes first among the children, and On comes first within a mark, so both are found
        // by their place. Another order in the tree would break this.
        for (const auto& mark : carousel->GetSceneObject()->Children().front()->GetAllInChildren<CarouselMark>())
            lit += mark->GetSceneObject()->Children().front()->IsActive() ? 'x' : '.';
        return lit;
    };
    carousel->Initialize(3);
    carousel->SetMark(1);
    // The three pages are 0 to 2, so 3 is none of them and the mark stays at 1.
    carousel->SetMark(3);
    EXPECT_EQ(marks(), ".x.");
    carousel->Initialize(0);
    // The old marks are looked for after a frame, not straight after Initialize.
    RunFrames(1);
    EXPECT_EQ(marks(), "");
}

TEST_F(SelectorTest, TabsTellTheirValue)
{
    const Handle<DayOfWeekTabToggle> tab = Build(
        R"({"name": "Tab", "AppToggle": {"Mute": true}, "DayOfWeekTabToggle": {"toggle": "Tab", "dayOfWeek": "FRIDAY"}})")
                                               ->Get<DayOfWeekTabToggle>();
    std::string told;
    tab->OnTapTab = {
        this, [&](bool isOn, MstDayOfWeekTypeEnum day) { told += std::string(NameOf(day)) + (isOn ? "+" : "-"); }};
    tab->SetIsOn(true);
    // Nothing changes by this second call, so FRIDAY is told once. Initialize tells nothing
    // itself, but the next change comes with the new day.
    tab->SetIsOn(true);
    tab->Initialize(MstDayOfWeekTypeEnum::SUNDAY);
    tab->SetIsOn(false);
    EXPECT_EQ(told, "FRIDAY+SUNDAY-");
}

TEST(LongPressTest, AddsMoreWithEverySecond)
{
    LongPressCalculationNum press;
    press.InitCount();
    EXPECT_EQ(press.GetNum(0), 1);
    std::vector<int> amounts;
    // The time held adds up inside the object, so the same argument brings a larger amount later
    // on. The call with 0 before the loop adds no time and gives the 1 of a mere tap.
    for (int second = 1; second <= 10; ++second)
        amounts.push_back(press.GetNum(1));
    EXPECT_EQ(amounts, (std::vector<int>{1, 1, 2, 4, 5, 8, 10, 13, 17, 20}));
}
