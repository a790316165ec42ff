/*
 * Checks the filter dialog's content: what taps on its buttons make of a filter, how many rows
 * each mode offers, and when the wish for an event bonus is dropped.
 */
#include "kit/lists/FilterTest.hpp"
#include "kit/lists/SortFilterDialogContent.hpp"
#include "tests/hub/HubCanvasTest.hpp"

using namespace App;

namespace
{

class FilterDialogTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        Begin();
    }
    void Open(FilterMode mode, const Ref<FilterParam>& filter)
    {
        _content = Make<SortFilterDialogContent>("kit/SortFilterDialogContent");
        _content->Initialize(MakeRef<SortFilterDialogContent::Setting>(
            SortFilterDialogContent::Setting{.FilterParam = filter, .FilterMode = mode}));
        // The rows belong to the content just made, so each Open has to fetch them anew for Tap.
        _rows = _content->GetSceneObject()->GetAllInChildren<SortFilterButtonListItem>(true);
    }
    // Row 0 is the rarity; there, button 1 stands for rarity 1 and so on.
    void Tap(size_t row, size_t button) const // the first one is for all
    {
        const auto buttons = _rows[row]->GetSceneObject()->GetAllInChildren<CommonCheckButton>(true);
        buttons[button]->GetSceneObject()->GetInChildren<AppButton>()->OnClick();
    }

    Handle<SortFilterDialogContent> _content;
    std::vector<Handle<SortFilterButtonListItem>> _rows;
};

using Chosen = std::vector<int64_t>;

} // namespace

TEST_F(FilterDialogTest, HandsBackWhatIsMarked)
{
    const auto filter = MakeRef<FilterParam>();
    filter->RarityList = {3};
    filter->AttributionList = {MstAttributionEnum::None};
    filter->WeaponCategoryList = {2, 6};
    Open(FilterMode::Weapon, filter);
    // The very same object comes back, not an equal copy.
    EXPECT_EQ(_content->GetFilterParam(), filter) << "nothing has changed";

    // Rarity 1 joins the 3 that was marked from the start, and the other rows keep their choice.
    Tap(0, 1);
    EXPECT_EQ(_content->GetFilterParam()->RarityList, (Chosen{1, 3}));
    EXPECT_EQ(_content->GetFilterParam()->WeaponCategoryList, (Chosen{2, 6}));
    EXPECT_EQ(filter->RarityList, (Chosen{3})) << "the list's own stays as it is until it takes the new one";

    Tap(0, 0);
    EXPECT_TRUE(_content->GetFilterParam()->RarityList.empty()) << "all is no restriction";
    // From all, a tap takes its rarity away: without 3 the list has to name the other four.
    Tap(0, 3);
    EXPECT_EQ(_content->GetFilterParam()->RarityList, (Chosen{1, 2, 4, 5})) << "all but one";

    Tap(0, 0);
    // Weapon categories 2 and 6 are still chosen here, so the reset must also clear rows that
    // nobody has tapped.
    _content->GetSceneObject()->GetInChildren<FilterDialogContent>(true)->OnTapReset();
    // Compared with no filter at all, an emptied one counts as no change.
    EXPECT_FALSE(IsChange(_content->GetFilterParam(), nullptr));
    EXPECT_TRUE(_rows[0]->GetSceneObject()->GetInChildren<CommonCheckButton>(true)->IsCheckMark())
        << "All says the same: no restriction";
}

TEST_F(FilterDialogTest, OffersOnlyWhatCanBeTold)
{
    const std::pair<FilterMode, size_t> counts[] = {
        {FilterMode::Weapon, 7}, {FilterMode::LimitBreakWeapon, 9}, {FilterMode::MagicStone, 2}, {FilterMode::None, 0}};
    for (const auto& [mode, count] : counts)
    {
        // A new, empty filter each time, so that the number of rows depends on the mode alone.
        Open(mode, MakeRef<FilterParam>());
        EXPECT_EQ(_rows.size(), count) << int(mode) << ": no Ebb is reached yet, and no event is on";
    }
}

TEST_F(FilterDialogTest, WishesForAnEventEndWithIt)
{
    using enum FilterParam::CheckEventFilterType;
    FilterParam filter;
    filter.IsEventBonus = true;
    PartyEditQuestInfo quest{.EventType = MstEventTypeEnum::SeasonChallenge};
    EXPECT_FALSE(IsEventBonusOffered(Character, &quest)) << "its week has no such rows";
    // In a normal quest there is no event to give a bonus, so the wish is taken back.
    UpdateIsEventBonus(&filter, Accessory, MstEventTypeEnum::Normal, nullptr);
    EXPECT_FALSE(filter.IsEventBonus);
    // No filter is allowed, too; the call only has to return.
    UpdateIsEventBonus(nullptr, Accessory, MstEventTypeEnum::Normal, nullptr);
}
