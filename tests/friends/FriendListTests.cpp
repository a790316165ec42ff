/*
 * Checks two static helpers of the friend list without a canvas: the sorting of friends and the
 * reading of a friend code from typed text.
 */
#include "friends/list/FriendList.hpp"
#include "records/user/profile.hpp"

#include <gmock/gmock.h>

using namespace App;

// Equal friends stand with the one seen last first, whichever way the list is sorted: 2 and 4
// share level 30, and 4 leads in both orders. By login time, Ascending puts the latest first.
// Friend 5 has no profile and stays at the end in every case.
TEST(FriendListTest, EqualOnesStandAsTheyWereSeenLast)
{
    using enum FriendList::SortType;
    using enum FriendList::SortOrder;
    const auto make = [](int64_t id, int64_t seen, int64_t level, bool isFavorite, const char* page)
    {
        return MakeRef<FriendData>(FriendData{.FriendId = id,
            .IsFavorite = isFavorite,
            .ProfileDisplayData = MakeRef<ProfileDisplayData>(ProfileDisplayData{.TwitterAccount = page,
                .TwitterIsPublic = id != 3,
                .LastLoginTime = Time{seen},
                .CharaLvSum = level})});
    };
    const std::tuple<FriendList::SortType, FriendList::SortOrder, std::vector<int64_t>> cases[] = {
        {LoginTime, Ascending, {4, 3, 2, 1, 5}}, {LoginTime, Descending, {1, 2, 3, 4, 5}},
        {TotalLevel, Ascending, {3, 1, 4, 2, 5}}, {TotalLevel, Descending, {4, 2, 1, 3, 5}},
        {Favorite, Ascending, {4, 2, 3, 1, 5}}, {Favorite, Descending, {3, 1, 4, 2, 5}},
        {Twitter, Descending, {2, 4, 3, 1, 5}}}; // a private page is none
    for (const auto& [type, order, expected] : cases)
    {
        // Friend 5 starts in second place, so it has to be moved to end up last.
        List<Ref<FriendData>> friends{make(1, 10, 20, true, ""), MakeRef<FriendData>(FriendData{.FriendId = 5}),
            make(2, 20, 30, false, "@two"), make(3, 30, 10, true, "@three"), make(4, 40, 30, false, "")};
        FriendList::Sort(friends, type, order);
        std::vector<int64_t> ids;
        for (const auto& data : friends)
            ids.push_back(data->FriendId);
        EXPECT_EQ(ids, expected) << int(type) << " " << int(order);
    }
}

// Spaces around the number and commas within it are ignored, but a letter spoils the whole text,
// so 12a does not become 12. The last case is one more than an int32_t holds and must give nothing
// instead of wrapping to a negative number.
TEST(FriendListTest, ANumberMayBeWrittenWithCommas)
{
    const std::pair<const char*, std::optional<int32_t>> cases[] = {{"12345", 12345},
        {" 1,000,815,657 ", 1'000'815'657}, {"0", 0}, {"-5", -5}, {"", {}}, {"12a", {}}, {"Tobit", {}},
        {"2,147,483,648", {}}};
    for (const auto& [text, code] : cases)
        EXPECT_EQ(FriendList::ParseFriendCode(text), code) << text;
}
