/*
 * Puts a list box through its work with two kinds of content, plain words and the player's
 * weapons. A kind is a set of callbacks that supply, sort, filter, show and select items, and the
 * list calls them after Initialize, on Refresh and when cells are drawn or tapped. The order the
 * player picks is saved under the kind's sort key and outlives a new Initialize, so each test
 * starts with that key deleted. The sorting helper is also tested by itself.
 */
#include "assets/AssetManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "kit/lists/GearKinds.hpp"
#include "kit/lists/ListBox.hpp"
#include "records/user/gear.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

#include <filesystem>

using namespace App;

namespace
{

// Words, of which "none" stands before all others.
class ListBoxTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Folders::Start(_folder);
        // A saved order wins over the default in Choice, so one that is left over would change
        // what the first Initialize shows.
        AppPrefs::Delete<Text>("ShopSortType");
        _list = Instantiate<ListBox>(Template::Find("ui/ListBox"), _canvas);
        _kind.GetItems = {this, [this] { return _words; }};
        _kind.GetSortValue = {Always, &GetWordValue};
        // True means that the word is left out. With IsEdit set, "ox" goes because it has 2
        // letters, while "bell" with 4 stays.
        _kind.IsFiltering = {
            Always, [](const Text& word, const FilterParam& filter) { return filter.IsEdit && word.size() < 4; }};
        _kind.ShowItem = {this, [this](const Text& word, SceneObject* cell) { _cells[word] = cell->Get<ListCell>(); }};
        _kind.OnTapItem = {this, [this](const Text& word) { _tapped += word; }};
        _kind.Choice = {
            .SortMode = SortMode::Album, .SortKey = "ShopSortType", .Sort = {SortParam::Type::AlphabeticalOrder, true}};
    }
    void TearDown() override
    {
        CanvasFixture::TearDown();
        std::filesystem::remove_all(_folder);
    }
    // Front is compared before the rest and isn't turned round by a descending order, which keeps
    // "none" at the head either way. By Lv a word counts by its length, so "rope" and "bell" are
    // alike with 4.
    static SortValue GetWordValue(const Text& word, SortParam::Type type)
    {
        if (word == "none")
            return {.Front = -1};
        return type == SortParam::Type::Lv ? SortValue{.Value = int64_t(word.size())} : SortValue{.Name = word};
    }
    std::string Shown() const
    {
        std::string all;
        for (const Text& word : _list->GetItems<Text>())
            all += word + " ";
        return all;
    }
    SceneObject* Find(const std::string& name) const { return FindObjectInChildren(_list->GetSceneObject(), name); }
    void Tap(const std::string& button) const { Find(button)->Get<AppButton>()->OnClick(); }

    const std::string _folder = testing::TempDir() + "hovra-lists";
    Handle<ListBox> _list;
    ListKind<Text> _kind;
    List<Text> _words = std::vector<Text>{"rope", "none", "bell", "ox", "lantern"};
    std::map<std::string, Handle<ListCell>> _cells;
    std::string _tapped;
};

} // namespace

TEST_F(ListBoxTest, ShowsWhatItsKindNames)
{
    _list->Initialize(_kind);
    EXPECT_EQ(Shown(), "none bell lantern ox rope ");
    // ShowItem fills _cells, so a frame is run before a cell is looked up. For a word that was
    // never shown, the map would hand back an empty handle.
    FrameLoop::RunFrame();
    _cells["lantern"]->OnTap();
    EXPECT_EQ(_tapped, "lantern");

    // The list reads the fixture's words through GetItems, but takes up a change only when it is
    // told to refresh.
    _words.push_back("anchor");
    _list->Refresh();
    EXPECT_EQ(Shown(), "none anchor bell lantern ox rope ");
    EXPECT_EQ(Find("Count")->Get<Label>()->Text, "6");
    EXPECT_FALSE(Find("FilterButton")->IsActive()) << "there is nothing to choose";

    const auto filter = MakeRef<FilterParam>();
    filter->IsEdit = true;
    _list->SetFilter(filter);
    EXPECT_EQ(Shown(), "none anchor bell lantern rope ");
    EXPECT_TRUE(Find("FilterMark")->IsActive());

    _words.clear();
    _list->Refresh();
    EXPECT_TRUE(Find("Empty")->IsActive());
}

TEST_F(ListBoxTest, KeepsThePlayersOrder)
{
    _list->Initialize(_kind);
    Tap("OrderButton");
    EXPECT_EQ(Shown(), "none rope ox lantern bell ") << "what stands in front stays there";

    // The kind still asks for ascending order here, so the descending result can only come from
    // what the tap saved.
    _list->Initialize(_kind);
    EXPECT_EQ(Shown(), "none rope ox lantern bell ") << "it was kept";
    // The lengths are 2, 4, 4 and 7. "rope" comes before "bell" because it does so in _words, not
    // by its letters.
    SortParam(SortParam::Type::Lv, true).Save("ShopSortType");
    _list->Initialize(_kind);
    EXPECT_EQ(Shown(), "none ox rope bell lantern ") << "those that are alike stay in their order";
    // A saved text that is of no use makes the list fall back to the kind's own Choice,
    // alphabetical and ascending.
    AppPrefs::AppLog().SetString("ShopSortType", "99,0");
    _list->Initialize(_kind);
    EXPECT_EQ(Shown(), "none bell lantern ox rope ");
}

TEST_F(ListBoxTest, ShowsThePlayersGear)
{
    (new SceneObject("Assets"))->Add<AssetManager>()->LoadSelectors.clear(); // there are no pictures
    FakePlayer player;
    player.Data.Weapons = Records<WeaponData>({{.UniqueIdx = 1, .WeaponId = 1000, .UpgradeCnt = 2},
        {.UniqueIdx = 2, .WeaponId = 3000, .UpgradeCnt = 7, .IsLock = true}});
    QueryContext::CurrentPlayer = &player;
    auto weapons = GetWeaponKind();
    // Given as a bare type, the order puts the highest count first, so the weapon with 7 upgrades
    // is in cells[0].
    weapons.Choice.Sort = SortParam::Type::UpgradeCount;
    int64_t tapped = 0;
    weapons.OnTapItem = {this, [&tapped](const Ref<WeaponData>& weapon) { tapped = weapon->UniqueIdx; }};
    // It reads the same variable that the tap writes, so the mark follows the tap as soon as the
    // cells are updated.
    weapons.IsSelected = {this, [&tapped](const Ref<WeaponData>& weapon) { return weapon->UniqueIdx == tapped; }};
    _list->Initialize(weapons);
    FrameLoop::RunFrame();
    const auto cells = _list->GetSceneObject()->GetAllInChildren<ListCell>();
    ASSERT_EQ(cells.size(), 2U);
    cells[0]->OnTap();
    EXPECT_EQ(tapped, 2);
    EXPECT_EQ(cells[0]->GetSceneObject()->GetAllInChildren<Label>()[0]->Text, "+7");
    _list->UpdateCells();
    const auto isMarked = [](const Handle<ListCell>& cell)
    { return FindObjectInChildren(cell->GetSceneObject(), "Selected")->IsActive(); };
    EXPECT_TRUE(isMarked(cells[0]) && !isMarked(cells[1]));
    // The fake player lives only as long as this test body, so the pointer is set back before it
    // goes.
    QueryContext::CurrentPlayer = &QueryContext::NoPlayer;
}

// 1,000 cards are sorted by what takes long to work out, once for each.
TEST(SortBy, AsksOnceForEachItem)
{
    List<int> items;
    // 7 and 1000 share no divisor, so each number from 0 to 999 comes up exactly once, in a mixed
    // order.
    for (int i = 0; i < 1000; ++i)
        items.push_back(i * 7 % 1000);
    int asked = 0;
    SortBy(items, true,
        [&asked](int item)
        {
            ++asked;
            // Even numbers come first, then lower tens, then the larger number within a ten, as
            // its negated Id is smaller. That gives 8, 6, 4, 2, 0 and then 18.
            return SortValue{.Front = item % 2, .Value = item / 10, .Id = -item};
        });
    EXPECT_EQ(asked, 1000);
    EXPECT_EQ(List<int>(items.begin(), items.begin() + 6), (std::vector{8, 6, 4, 2, 0, 18}));
    EXPECT_EQ(items.back(), 991);
}
