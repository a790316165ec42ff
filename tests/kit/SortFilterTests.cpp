/*
 * Exercises the component that filters and sorts a list, first with plain words and then in its
 * versions for favourite styles and for gear. OriginalList is the input and CurrentList the
 * result; Initialize has to come before Execute, and later calls to SetFilter and SetSort change
 * the result. Favourites also save their order and read it back when a new component starts. How
 * items that compare alike are placed is checked with care, because it differs from case to case.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "kit/lists/FavoriteStyleSort.hpp"
#include "kit/lists/ItemListSort.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/OwnFolder.hpp"

using namespace App;

namespace
{

using By = SortParam::Type;

class SortFilterTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Folders::Start(_folder);
    }
    // Each call adds another whole list box to the canvas and hands out only the grid inside it.
    Handle<QelUIEndlessGrid> MakeGrid() const
    {
        return Instantiate(Template::Find("crew/ItemListBox"), _canvas)->GetInChildren<QelUIEndlessGrid>(true);
    }

    const OwnFolder _folder;
};

// Words that are sorted by their letters, without the short ones where somebody wants only what is in use.
class Words final : public SortFilter<Text>
{
public:
    std::string Shown() const
    {
        std::string all;
        for (const Text& word : CurrentList())
            all += word + " ";
        return all;
    }
    // Calls the button's handler directly, so no button is needed.
    void TapOrder() { OnTapOrderButton(); }
};

} // namespace

TEST_F(SortFilterTest, ShowsWhatIsLeftInOrder)
{
    auto* words = _canvas->Add<Words>();
    int shown = 0;
    words->PostProcess = {this, [&shown] { ++shown; }};
    words->OriginalList = std::vector<Text>{"rope", "bell", "ox", "lantern"};
    words->Initialize(MakeRef<Words::Setting>(
        Words::Setting{.FilterParam = MakeRef<FilterParam>(), .SortParam = MakeRef<SortParam>(By::Index, true)}));
    // No filter or sort action is set yet, so the words pass through in the order they came.
    words->Execute();
    EXPECT_EQ(words->Shown(), "rope bell ox lantern ") << "nobody has said how";

    // Both actions change the list they are given in place. This one drops "ox", which has fewer
    // than 4 letters.
    words->FilterAction = {Always, [](const FilterParam* filter, List<Text>& list)
        { std::erase_if(list, [filter](const Text& word) { return filter->IsEdit && word.size() < 4; }); }};
    words->SortAction = {Always, [](const SortParam& sort, List<Text>& list)
        { SortBy(list, sort.Ascending, [](const Text& word) { return SortValue{.Name = word}; }); }};
    const auto used = MakeRef<FilterParam>();
    used->IsEdit = true;
    words->SetFilter(used);
    // The sort action looks only at Ascending, so the words go by their letters although the type
    // says Index.
    words->SetSort(MakeRef<SortParam>(By::Index, true));
    EXPECT_EQ(words->Shown(), "bell lantern rope ");
    words->TapOrder();
    EXPECT_EQ(words->Shown(), "rope lantern bell ");
    // Counted over all the calls above: PostProcess ran twice, not once for each of them.
    EXPECT_EQ(shown, 2);
}

TEST_F(SortFilterTest, KeepsTheOrderOfFavourites)
{
    const auto style = [](int64_t id, int64_t rarity, auto status)
    {
        return MakeRef<PlayerStyleData>(
            PlayerStyleData{.StyleId = id, .CurJoinStatus = status, .InitRarityWhenAcquisition = rarity});
    };
    using enum PlayerStyleData::JoinStatus;
    // Every call makes a new component, so an order that carries over can only have come from the
    // saved preferences.
    const auto start = [&]
    {
        auto* styles = (new SceneObject("Styles", _canvas))->Add<FavoriteStyleSort>();
        // Style 1 has the lowest id and the highest rarity and still comes last, because its
        // status is Invalid. The other two follow by id, 2 before 3.
        styles->OriginalList = {style(3, 4, Permanent), style(1, 5, Invalid), style(2, 3, Permanent)};
        styles->Initialize(MakeGrid(), FavoriteStyleSort::Mode::Profile);
        styles->Execute();
        return styles;
    };
    const auto shown = [](const FavoriteStyleSort* styles)
    {
        std::string all;
        for (const auto& one : styles->CurrentList())
            all += std::to_string(one->StyleId);
        return all;
    };
    auto* styles = start();
    EXPECT_EQ(styles->GetParamType(), By::Index);
    EXPECT_EQ(shown(styles), "231") << "who hasn't joined stands behind";
    styles->SetSort(MakeRef<SortParam>(By::AlphabeticalOrder, false));
    // A descending order is saved with 1 as its second number.
    EXPECT_EQ(AppPrefs::GetSortType("FavoriteStyleSortType"), std::pair(int32_t(By::AlphabeticalOrder), 1));
    EXPECT_EQ(start()->GetParamType(), By::AlphabeticalOrder);
    // A saved type that can't be used is passed over, and the order is by Index again.
    AppPrefs::AppLog().SetString("FavoriteStyleSortType", "99,0");
    EXPECT_EQ(start()->GetParamType(), By::Index);
}

TEST_F(SortFilterTest, GearThatIsAlikeStandsAsItCame)
{
    auto* gear = _canvas->Add<ItemListSort>();
    // Pairs of index and limit breaks: 1 and 3 are alike with two breaks, and 2 has none.
    for (const auto& [index, breaks] : {std::pair(1, 2), {2, 0}, {3, 2}})
        gear->OriginalList.push_back(
            {.Weapon = MakeRef<WeaponData>(WeaponData{.UniqueIdx = index, .LimitBreakCnt = breaks})});
    gear->Initialize(SortMode::Weapon, FilterMode::Weapon, MakeGrid());
    gear->Execute();
    const auto shown = [gear](By type, bool ascending)
    {
        gear->SetSort(MakeRef<SortParam>(type, ascending));
        std::string all;
        for (const ItemListEntry& entry : gear->CurrentList())
            all += std::to_string(entry.GetId());
        return all;
    };
    EXPECT_EQ(shown(By::Index, true), "123");
    // Descending is the exact reverse of ascending, 312 against 213, so the two that are alike
    // swap places as well.
    EXPECT_EQ(shown(By::LimitBreak, false), "312");
    EXPECT_EQ(shown(By::LimitBreak, true), "213");
    // Nothing tells the weapons apart by bond, so they stay as the check before left them. These
    // checks depend on their order.
    EXPECT_EQ(shown(By::Bond, false), "213") << "weapons know no bond";
}

// 1,000 cards are sorted by what takes long to work out, once for each.
TEST(SortBy, AsksOnceForEachItem)
{
    List<int> items;
    for (int i = 0; i < 1000; ++i)
        items.push_back(i * 7 % 1000);
    // A sort compares an item many times over. The count shows that its value is worked out
    // beforehand and then reused.
    int asked = 0;
    SortBy(items, true,
        [&asked](int item)
        {
            ++asked;
            return SortValue{.Front = item % 2, .Value = item / 10, .Id = -item};
        });
    EXPECT_EQ(asked, 1000);
    EXPECT_EQ(List<int>(items.begin(), items.begin() + 6), (std::vector{8, 6, 4, 2, 0, 18}));
    // The odd numbers stand behind, and their last ten is 999 down to 991, as the larger number
    // goes first within a ten.
    EXPECT_EQ(items.back(), 991);
}
