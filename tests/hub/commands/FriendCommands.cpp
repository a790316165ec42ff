/*
 * Tests how players become friends, part again and see each other's pages, both between two
 * players of the test and with neighbours whom the game plays. A test enters one or two new
 * players, switches between them with ComeBack, and checks the answer's code as well as the friend
 * list that the hub holds. Neighbours answer once game time has passed, so a test moves the clock
 * and then sends a command that brings the news.
 */
#include "data/rules/common/Find.hpp"
#include "data/user/Clone.hpp"
#include "data/user/OptionDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

constexpr int64_t Pim = 101, Wenna = 102, Tobit = 103; // Pim asks everybody, Tobit nobody
constexpr int64_t Hob = 105, Dabb = 108; // who have a page; Hob writes there every day

constexpr const char* FriendOfWenna =
    R"({"Player": {"Friends": [{"FriendId": 102, "FriendIdx": 102, "ProfileDisplayData": {"UserId": 102}}]}})";

List<Ref<FriendData>> Favorite(int64_t userId)
{
    return {MakeRef<FriendData>(FriendData{.FriendId = userId, .IsFavorite = true})};
}

const std::vector<CommandCase> Cases = {
    {"api/friend/GetFriendList", "nobody yet", "{}", [](DataManager& hub) { return hub.SendGetFriendList(); }, ""},
    {"api/friend/FriendCodeSearch", "a number leads to somebody", "{}", [](DataManager& hub)
        { return hub.SendFriendSearch(1'000'799'819); }, "", [](DataManager& hub) { return hub.SendFriendSearch(12); }},
    {"api/friend/FriendOfferedList", "Pim asks", "{}", [](DataManager& hub) { return hub.SendFriendOfferedList(); },
        ""},
    {"api/friend/SetFriendFavorite", "one above all", FriendOfWenna,
        [](DataManager& hub) { return hub.SendFriendFavorite(Favorite(Wenna)); }, "Friends 102 IsFavorite false > true",
        [](DataManager& hub) { return hub.SendFriendFavorite(Favorite(Pim)); }},
    {"api/friend/GetFriendProfileDetailData", "what a friend has read", "{}",
        [](DataManager& hub) { return hub.GetFriendBookmarkResult(Pim); }, "",
        [](DataManager& hub) { return hub.GetFriendBookmarkResult(99); }},
};

} // namespace

COMMAND_CASES(Friend, Cases)

// A friend comes with a profile, which is more than fits a line.
static const CommandCases Friendships{
    "api/friend/FriendOfferList", "api/friend/FriendReceive", "api/friend/FriendRemove"};

class FriendTest : public CommandTest
{
protected:
    // The returned Player is what ComeBack needs to switch back later. After two calls in a row it
    // is the second player who plays.
    Player Enter() // somebody new
    {
        Begin();
        return WhoPlays();
    }
    void PassAWhile() // in which neighbours answer
    {
        // The tests below also hold _lock whenever they touch _game, and let go of it before the
        // next command is sent.
        const std::lock_guard guard(_lock);
        _game->PassTime(Span{5 * TicksPerMinute});
    }
};

TEST_F(FriendTest, TwoPlayersFindEachOther)
{
    // The count of 2 stands in the server state alone; the profile sent below names just the
    // style, so the search has to look the count up. The state goes back to "{}" before the second
    // player enters, who would otherwise get the style too.
    PutServer(R"({"Player": {"PlayerStyles": [{"StyleId": 1101000, "CurJoinStatus": 2, "RarityBreakCnt": 2}]}})");
    const Player first = Enter();
    const auto profile = Clone(_hub->User().Profile);
    profile->PublicFavoriteStyle = 1101000;
    Finish(_hub->SendSetProfileData(profile));
    PutServer("{}");
    const Player second = Enter();
    const auto found = Fetch(_hub->SendFriendSearch(int32_t(first.FriendCode)));
    ASSERT_TRUE(found->ProfileDisplayData);
    EXPECT_EQ(found->ProfileDisplayData->UserId, first.UserId);
    EXPECT_EQ(found->ProfileDisplayData->PublicFavoriteStylesRarityBreakCount, 2);
    Finish(_hub->SendFriendOfferList({first.UserId}));
    EXPECT_EQ(_hub->GetFriendNum(), 0) << "the other one has to agree";

    ComeBack(first);
    Finish(_hub->SendHomeGetInfo(0));
    // The mark is compared with its own earlier value, because Pim asks everybody and may be
    // counted in it. No second SendHomeGetInfo comes in between, so the receive command itself has
    // to lower it.
    const auto countOffers = [this] { return _hub->GetHomeButtonInfo(MstHomeButtonTypeEnum::Friend).BadgeNum; };
    const int64_t offers = countOffers();
    Finish(_hub->SendFriendReceive(second.UserId, true));
    EXPECT_TRUE(_hub->IsFriend(second.UserId));
    EXPECT_EQ(countOffers(), offers - 1) << "the home's mark knows at once";
    Finish(_hub->SendFriendRemove(second.UserId));
    EXPECT_EQ(_hub->GetFriendNum(), 0);
    // Leaves a wish of the first player's waiting. An answering wish alone would then make them
    // friends, as it does further down, but the one sent next also names 99, and the whole list is
    // refused for it.
    Finish(_hub->SendFriendOfferList({second.UserId}));

    ComeBack(second);
    Finish(_hub->SendFriendOfferList({first.UserId, 99}));
    EXPECT_NE(LastResCode(), 1);
    ComeBack(first);
    EXPECT_FALSE(_hub->IsFriend(second.UserId)) << "a refused wish changes nobody";

    ComeBack(second);
    Finish(_hub->SendFriendOfferList({first.UserId})); // both have asked
    EXPECT_TRUE(_hub->IsFriend(first.UserId));
    ComeBack(first);
    EXPECT_TRUE(_hub->IsFriend(second.UserId));

    const auto hidden = Clone(_hub->User().Profile);
    // One tag is filled in, so an empty list on the other side shows that it was hidden. Clearing
    // the flags closes the search as well: even a friend gets 1003.
    hidden->HashTags = {"soup", "", ""};
    hidden->OptionData->OptionFlag = 0;
    Finish(_hub->SendSetProfileData(hidden));
    ComeBack(second);
    Finish(_hub->SendFriendOfferedList());
    EXPECT_TRUE(_hub->GetFriendData(first.UserId)->ProfileDisplayData->HashTags.empty());
    Finish(_hub->SendFriendSearch(int32_t(first.FriendCode)));
    EXPECT_EQ(LastResCode(), 1003) << "who doesn't want to be found";
}

TEST_F(FriendTest, WhatTheOtherOneHasDoneMeanwhileHoldsUpNobody)
{
    const Player first = Enter(), second = Enter();
    Finish(_hub->SendFriendOfferList({first.UserId, Wenna}));
    PassAWhile();
    Finish(_hub->SendGetFriendList());
    // The command comes as a lambda so that its routine is built after ComeBack(other), in that
    // player's name. Putting the earlier friend list back afterwards leaves the hub with what this
    // player knew, while the server has moved on.
    const auto play = [this](const Player& other, auto&& command) // while this player's game doesn't hear of it
    {
        const auto known = _hub->User().Friends;
        const Player self = WhoPlays();
        ComeBack(other);
        Finish(command());
        ComeBack(self);
        _hub->CheckUpdateUserDataFriend(known, {});
    };
    play(first, [&] { return _hub->SendFriendReceive(second.UserId, true); });
    EXPECT_FALSE(_hub->IsFriend(first.UserId));
    // By now first is a friend on the server but not in the hub. The list must succeed all the
    // same, and its answer brings the missing friend.
    Finish(_hub->SendFriendOfferList({first.UserId, Tobit}));
    EXPECT_EQ(LastResCode(), 1);
    EXPECT_TRUE(_hub->IsFriend(first.UserId)) << "the player hears of it now";

    play(first, [&] { return _hub->SendFriendRemove(second.UserId); });
    EXPECT_TRUE(_hub->IsFriend(first.UserId));
    // The mark for first finds nobody any more, but it mustn't keep Wenna's from being set.
    auto marks = Favorite(first.UserId);
    marks.push_back(Favorite(Wenna).front());
    Finish(_hub->SendFriendFavorite(marks));
    EXPECT_EQ(LastResCode(), 1);
    EXPECT_TRUE(_hub->GetFriendData(Wenna)->IsFavorite);
    Finish(_hub->SendFriendRemove(first.UserId));
    EXPECT_EQ(LastResCode(), 1);
    EXPECT_FALSE(_hub->IsFriend(first.UserId)) << "whoever has left already is let go all the same";
}

TEST_F(FriendTest, WhoeverIsNamedTwiceIsMeantOnce)
{
    const Player first = Enter(), second = Enter();
    // FindFirst hands the record itself to the lambda, hence the dot, and its result is tested for
    // null, so a mission that hasn't begun counts as 0. std::ranges::count_if below passes the
    // Ref, hence the arrow.
    const auto countWaves = [this]
    {
        const auto* chore = FindFirst(_hub->User().Missions,
            [](const auto& held) { return held.MissionId == int64_t(MstMissionActionTypeEnum::OfferFriend); });
        return chore ? chore->Count : 0;
    };
    Finish(_hub->SendFriendOfferList({first.UserId, first.UserId}));
    EXPECT_EQ(countWaves(), 1);
    Finish(_hub->SendFriendOfferList({first.UserId}));
    EXPECT_EQ(countWaves(), 1) << "the first one still waits for an answer";
    Finish(_hub->SendSnsTrigger(
        MstSnsPointFromEnum::ShowTwitter, MstSnsMessageEnum::Invalid, {first.UserId, first.UserId}));
    EXPECT_EQ(LastResCode(), 1);

    ComeBack(first);
    const auto history = Fetch(_hub->SendSnsGetHistory());
    EXPECT_EQ(std::ranges::count_if(history->SnsHistoryDataList,
                  [&](const auto& visit) { return visit->PresenterUserId == second.UserId; }),
        1);
}

TEST_F(FriendTest, NeighboursTakeAWhileToAnswer)
{
    Enter();
    // Asking twice mustn't store two answers. Once Tobit has agreed and been removed, a second one
    // would make him a friend again by the last check.
    Finish(_hub->SendFriendOfferList({Tobit}));
    Finish(_hub->SendFriendOfferList({Tobit}));
    EXPECT_EQ(LastResCode(), 1) << "the player may ask again";
    Finish(_hub->SendFriendOfferedList());
    EXPECT_FALSE(_hub->IsFriend(Tobit));
    PassAWhile();
    Finish(_hub->SendHomeGetInfo(0));
    EXPECT_TRUE(_hub->IsFriend(Tobit)) << "the home has heard of it";

    Finish(_hub->SendFriendRemove(Tobit));
    PassAWhile();
    Finish(_hub->SendFriendOfferedList());
    EXPECT_FALSE(_hub->IsFriend(Tobit)) << "one answer for one question";
}

TEST_F(FriendTest, AClockThatWasAheadHoldsNobodyUp)
{
    constexpr Span Year{365 * TicksPerDay};
    const auto look = [this] // at somebody's page, for a point a day
    {
        Finish(_hub->SendSnsTrigger(MstSnsPointFromEnum::ShowTwitter, MstSnsMessageEnum::Invalid, {Hob}));
        return _hub->User().Profile->TweetPointSum;
    };
    const auto pass = [this](Span time)
    {
        const std::lock_guard guard(_lock);
        _game->PassTime(time);
    };
    pass(Year);
    Enter();
    Finish(_hub->SendFriendOfferList({Hob}));
    PassAWhile();
    Finish(_hub->SendHomeGetInfo(0)); // with a picture of Hob's
    Finish(_hub->SendFriendOfferList({Tobit}));
    EXPECT_EQ(look(), 1);
    // Tobit's answer, Hob's picture and the point for today were all stored while the clock was a
    // year ahead. None of them may wait for it to catch up: Tobit has to be a friend already,
    // Hob's visit mustn't be dated later than now, and today's point is given once, so the sum
    // goes 1, 2, 2.
    pass(Span{-Year.Ticks});
    Finish(_hub->SendHomeGetInfo(0));
    EXPECT_TRUE(_hub->IsFriend(Tobit));
    EXPECT_TRUE(FindFirst(Fetch(_hub->SendSnsGetHistory())->SnsHistoryDataList, [](const auto& visit)
        { return visit.PresenterUserId == Hob && visit.PresentDateTime <= TimeUtil::ServerTime(); }));
    EXPECT_EQ(look(), 2);
    EXPECT_EQ(look(), 2);
}

TEST_F(FriendTest, FriendsAmongTheNeighboursShowWhatTheyHaveSeen)
{
    // The home request brings the neighbours' pictures, so it goes before the history. As each
    // call sends it again, the last count also shows that a picture isn't added twice.
    const auto countPictures = [this]
    {
        Finish(_hub->SendHomeGetInfo(0));
        const auto history = Fetch(_hub->SendSnsGetHistory());
        return std::ranges::count_if(history->SnsHistoryDataList,
            [](const auto& visit)
            {
                return visit->PresenterUserId == Hob
                    && visit->IdOfMstSnsPointFrom == int64_t(MstSnsPointFromEnum::ShareScreenShot);
            });
    };
    Begin(); // Hob's next picture is far off
    EXPECT_EQ(countPictures(), 0) << "of a stranger";
    Finish(_hub->SendFriendOfferList({Hob}));
    PassAWhile();
    EXPECT_EQ(countPictures(), 1);
    EXPECT_EQ(countPictures(), 1) << "each of them once";
    EXPECT_TRUE(StoryTours::IsTweetRecently(_hub->GetFriendData(Hob)->ProfileDisplayData));
}

TEST_F(FriendTest, FriendsHearOfAPictureAndOfAHeartForIt)
{
    const Player first = Enter(), second = Enter();
    Finish(_hub->SendFriendOfferList({first.UserId}));
    ComeBack(first);
    Finish(_hub->SendFriendReceive(second.UserId, true));
    Finish(_hub->SendSnsTrigger(MstSnsPointFromEnum::ShareScreenShot, MstSnsMessageEnum::Invalid, {}));
    // Others may have left visits too, so the history is cut down to one visitor before it is
    // counted. The second player then sends those same records back as hearts.
    const auto getVisits = [this](const Player& visitor)
    {
        auto visits = Fetch(_hub->SendSnsGetHistory())->SnsHistoryDataList;
        std::erase_if(visits, [&visitor](const auto& visit) { return visit->PresenterUserId != visitor.UserId; });
        return visits;
    };
    ComeBack(second);
    const auto shown = getVisits(first);
    ASSERT_EQ(shown.size(), 1u);
    Finish(_hub->SendSnsTrigger(shown));
    Finish(_hub->SendSnsTrigger(shown)); // one for each picture
    ComeBack(first);
    const auto hearts = getVisits(second);
    ASSERT_EQ(hearts.size(), 1u);
    EXPECT_EQ(hearts.front()->IdOfMstSnsPointFrom, int64_t(MstSnsPointFromEnum::GoodPortal));
}

TEST_F(FriendTest, NeighboursTellWhichDoorsTheyTook)
{
    Enter();
    EXPECT_TRUE(Fetch(_hub->GetFriendBookmarkResult(Pim))->CalcBookmarkResults.empty()) << "who has yet to go";
    const auto answers = Fetch(_hub->GetFriendBookmarkResult(Dabb))->CalcBookmarkResults;
    ASSERT_EQ(answers.size(), 2);
    EXPECT_EQ(answers[0]->SelectRouteType, MstDestinyRouteTypeFlags::A);
    EXPECT_EQ(answers[1]->SelectRouteType, MstDestinyRouteTypeFlags::B);
    EXPECT_EQ(answers[1]->Origin, CalcBookmark::CalcResult::MapStatusEnum::Clear) << "or the page stays locked";
}

TEST_F(FriendTest, NobodyGetsMoreFriendsThanTheBookHasLines)
{
    const Player first = Enter(), second = Enter();
    Finish(_hub->SendFriendOfferList({first.UserId}));
    // The ids 1 to 20 leave out Pim, who is 101, so he is somebody new to the full book. The inner
    // parentheses make a std::string first, as two plain literals can't be added.
    std::string friends;
    for (int id = 1; id <= 20; ++id)
        friends += (id > 1 ? ", " : "") + ("{\"FriendId\": " + std::to_string(id))
            + ", \"FriendIdx\": " + std::to_string(id) + "}";
    PutServer("{\"Player\": {\"Friends\": [" + friends + "]}}");
    ComeBack(second);
    EXPECT_EQ(_hub->GetFriendNum(), 20);
    // Without this the first player would come back with twenty friends as well, and the refusal
    // would no longer show that the other one's full book is enough.
    PutServer("{}");
    ComeBack(first);
    Finish(_hub->SendFriendReceive(second.UserId, true));
    EXPECT_EQ(LastResCode(), 1005) << "one of them has no room";
    EXPECT_EQ(_hub->GetFriendNum(), 0);
    ComeBack(second);
    Finish(_hub->SendHomeGetInfo(0)); // Pim asks
    Finish(_hub->SendFriendReceive(Pim, true));
    EXPECT_EQ(LastResCode(), 1005) << "nor in the player's own book";

    ComeBack(first);
    // Turns the old wish down, so that the next offer is a new one. That has to fail on the
    // asker's side, since the first player's book is empty.
    Finish(_hub->SendFriendReceive(second.UserId, false));
    ComeBack(second);
    Finish(_hub->SendFriendOfferList({first.UserId}));
    EXPECT_EQ(LastResCode(), 1005) << "nobody is asked in vain";
}

TEST_F(FriendTest, APageIsKnownToOthersWhileItsOwnerSaysSo)
{
    Begin();
    // Goes straight to the game and not through the hub, so it takes the lock itself. The session
    // id in the cookie says whose page is being linked.
    const auto link = [this]
    {
        const std::lock_guard guard(_lock);
        const auto answer =
            _game->Run("Blog/Linked", {}, "cookie: .ruentoioft_pv=" + std::string(NetworkManager::SessionId));
        EXPECT_EQ(answer.Status, 200);
    };
    const auto isShown = [this]
    {
        const auto seen = Fetch(_hub->SendGetProfileDisplayData(_hub->GetUserId()));
        EXPECT_EQ(seen->TwitterAccount.empty(), !seen->TwitterIsPublic);
        return seen->TwitterIsPublic;
    };
    link();
    EXPECT_FALSE(isShown());
    const auto profile = Clone(_hub->User().Profile);
    SetFlag(profile->OptionData.get(), MstOptionFlags::PublicTwitterAccount, true);
    Finish(_hub->SendSetProfileData(profile));
    EXPECT_TRUE(isShown());
    // Cancelling takes the link away but leaves the option flag as it was. After linking again,
    // the page is shown without another SendSetProfileData.
    Finish(_hub->SendTwitterCancelCooperation());
    link();
    EXPECT_TRUE(isShown()) << "the switch still says so";
}

TEST_F(FriendTest, WhoeverHasLeftTheGameWaitsForNobody)
{
    const Player first = Enter(), second = Enter();
    Finish(_hub->SendFriendOfferList({first.UserId}));
    Finish(_hub->SendSnsTrigger(MstSnsPointFromEnum::ShowTwitter, MstSnsMessageEnum::Invalid, {first.UserId}));
    ComeBack(first);
    // The home is asked first, so that its mark is fresh when it is compared with the list of
    // offers. Neighbours may be in both numbers, which is why the test looks at the difference and
    // not at fixed values.
    const auto count = [this]
    {
        Finish(_hub->SendHomeGetInfo(0));
        const auto offers = Fetch(_hub->SendFriendOfferedList())->OfferedProfileDisplayData;
        EXPECT_EQ(_hub->GetHomeButtonInfo(MstHomeButtonTypeEnum::Friend).BadgeNum, int64_t(offers.size()));
        return std::pair(offers.size(), Fetch(_hub->SendSnsGetHistory())->SnsHistoryDataList.size());
    };
    const auto [offers, visits] = count();
    ComeBack(second);
    // The delete request names the password registered just before it, so the two can't change
    // places. Once 16 days have passed, exactly one offer and one visit must be gone, and those of
    // anybody else must stay.
    Finish(_hub->SendRegisterTransferPasswordRequest("herring"));
    Finish(_hub->SendAccountDeleteRequest("herring"));
    {
        const std::lock_guard guard(_lock);
        _game->PassTime(Span{16 * TicksPerDay});
    }
    ComeBack(first);
    EXPECT_EQ(count(), std::pair(offers - 1, visits - 1));
}

TEST_F(FriendTest, NothingCountsTwiceWhenAnswersGetLost)
{
    Enter();
    Finish(_hub->SendFriendOfferedList()); // Pim asks
    // The fault drops one connection on this path, so the emptied log must then show the path
    // twice: the first try and the repeat. The number of friends is compared before and after
    // Fetch(), which would show a repeat that the server had counted again. The fault wants a
    // leading slash, while the log has none.
    const auto play = [&](const char* path, Routine command)
    {
        _server->SetFault(
            {.What = Server::HttpServer::Fault::Kind::DroppedConnection, .Times = 1, .Path = std::string("/") + path});
        TakeRequests();
        Finish(std::move(command));
        EXPECT_EQ(TakeRequests(), std::string(path) + " " + path + " ");
        const int64_t friends = _hub->GetFriendNum();
        Fetch();
        EXPECT_EQ(_hub->GetFriendNum(), friends) << path;
        return friends;
    };
    EXPECT_EQ(play("api/friend/FriendReceive", _hub->SendFriendReceive(Pim, true)), 1);
    EXPECT_EQ(play("api/friend/FriendOfferList", _hub->SendFriendOfferList({Tobit})), 1);
    // The count so far is 1 for Pim, and Tobit's answer makes it 2. Removing Pim brings it back to
    // 1, the number that isRefused expects to find unchanged.
    PassAWhile();
    Finish(_hub->SendGetFriendList());
    EXPECT_EQ(_hub->GetFriendNum(), 2) << "he has answered once";
    EXPECT_EQ(play("api/friend/FriendRemove", _hub->SendFriendRemove(Pim)), 1);

    const auto isRefused = [&](Routine command)
    {
        Finish(std::move(command));
        return _hub->GetFriendNum() == 1 && LastResCode() != 1;
    };
    EXPECT_TRUE(isRefused(_hub->SendFriendReceive(Pim, true))) << "he has been answered";
    EXPECT_TRUE(isRefused(_hub->SendFriendOfferList({Tobit}))) << "he is one already";
    EXPECT_EQ(LastResCode(), 1004) << "which the player is told";
    EXPECT_TRUE(isRefused(_hub->SendFriendOfferList({99}))) << "nobody";
    EXPECT_TRUE(isRefused(_hub->SendFriendRemove(99))) << "nobody";
}

TEST_F(FriendTest, AWholeListReplacesBothVersions)
{
    Enter();
    Finish(_hub->SendFriendOfferList({Pim, Wenna}));
    PassAWhile();
    Finish(_hub->SendGetFriendList());
    EXPECT_EQ(_hub->GetFriendNum(), 2);
    Finish(_hub->SendFriendFavorite(Favorite(Wenna)));
    Finish(_hub->SendGetFriendList());
    EXPECT_TRUE(_hub->GetFriendData(Wenna)->IsFavorite) << "a mark stays";
    TakeRequests();
    // With nobody in the list there is nothing to ask, so neither command may send a request. The
    // log is emptied just before, to hold these two alone.
    Finish(_hub->SendFriendOfferList({}));
    Finish(_hub->SendFriendFavorite({}));
    EXPECT_EQ(TakeRequests(), "");

    // A missing list and an empty one differ: {} leaves both friends in place, while Empty() is a
    // whole list with nobody in it and replaces them. RestoreUserData then falls back on the hub's
    // other copy, and 0 again shows that this one was replaced too.
    _hub->CheckUpdateUserDataFriend({}, {}); // none changes nothing
    EXPECT_EQ(_hub->GetFriendNum(), 2);
    _hub->CheckUpdateUserDataFriend(List<Ref<FriendData>>::Empty(), {});
    EXPECT_EQ(_hub->GetFriendNum(), 0);
    _hub->RestoreUserData();
    EXPECT_EQ(_hub->GetFriendNum(), 0);
}
