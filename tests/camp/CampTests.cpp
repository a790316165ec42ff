#include "bond/BondStoryResult.hpp"
#include "camp/CampSystem.hpp"
#include "records/master/drama.hpp"
#include "records/user/user_data.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Position = MstCampFieldPositionEnum;

namespace
{

CalcCampDrama::Result Told(const std::vector<std::pair<Position, std::vector<int64_t>>>& places)
{
    CalcCampDrama::Result result;
    for (const auto& [position, ids] : places)
        for (const int64_t id : ids)
            result.PosToDramaScenes[position].push_back(
                MakeRef<CalcCampDrama::CampDramaSceneData>(CalcCampDrama::CampDramaSceneData{.DramaSceneId = id}));
    return result;
}

} // namespace

TEST(CampOffers, EachPlaceOffersItsFirstStoryAndThePotItsDish)
{
    const CampOffers offers(
        Told({{Position::Hero, {201}}, {Position::PartyMain1, {}}, {Position::PartyMain2, {301, 302}}}), 7);
    const std::tuple<Position, int64_t, int64_t> cases[] = {{Position::Hero, 201, 0}, {Position::PartyMain1, 0, 0},
        {Position::PartyMain2, 301, 0}, {Position::PartySub1, 0, 0}, {Position::Mythos, 0, 7}};
    for (const auto& [position, story, dish] : cases)
        EXPECT_EQ(offers.GetOffer(position), (CampOffers::DramaSceneDetailData{story, dish})) << int(position);
    EXPECT_TRUE(offers.IsOffered(301));
    EXPECT_FALSE(offers.IsOffered(302)); // not yet
    EXPECT_EQ(offers.GetPositionsOf(302), std::vector{Position::PartyMain2});
    EXPECT_TRUE(CampOffers(Told({}), 0).GetOfferingPositions().empty());
}

TEST(CampOffers, ArrowsLeadRoundTheFire)
{
    using enum Position;
    const CampOffers offers(Told({{Hero, {1}}, {PartyMain1, {}}, {PartyMain3, {2}}}), 7);
    const std::tuple<Position, bool, Position> cases[] = {{Hero, true, PartyMain3}, {PartyMain3, true, Mythos},
        {Mythos, true, Hero}, {Hero, false, Mythos}, {Mythos, false, PartyMain3}, {PartyMain3, false, Hero}};
    for (const auto& [from, isRight, to] : cases)
        EXPECT_EQ(offers.GetNeighbour(from, isRight), to) << int(from) << isRight;
    EXPECT_EQ(CampOffers(Told({{Hero, {1}}}), 0).GetNeighbour(Hero, true), Hero); // nobody else
}

TEST(CampStories, WhatCanBeDoneNowComesFirst)
{
    UserData user;
    const auto read = [&user](int64_t id)
    {
        user.DramaScenes.push_back(
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = DramaSceneData::Status::Read}));
    };
    read(1);
    user.Charas.push_back(MakeRef<CharaData>(CharaData{.CharaId = 30}));
    const auto sorted =
        CampStoryInfoWindow::Sort({{.OwnDramaId = 1, .CharaId = 10, .ConditionDramaId = 91, .Readed = true},
                                      {.OwnDramaId = 4, .CharaId = 40, .ConditionDramaId = 94},
                                      {.OwnDramaId = 5, .CharaId = 30, .ConditionDramaId = 95},
                                      {.OwnDramaId = 3, .CharaId = 30, .ConditionDramaId = 93},
                                      {.OwnDramaId = 2, .CharaId = 20, .ConditionDramaId = 92, .Readed = true},
                                      {.OwnDramaId = 9, .CharaId = 20, .ConditionDramaId = 9}},
            user);
    std::string order;
    for (const auto& need : sorted)
        order += std::to_string(need.OwnDramaId);
    EXPECT_EQ(order, "923541");
}

TEST(CampStories, OthersWaitForACampWhereTheyCanBeTold)
{
    const CampOffers offers(Told({{Position::PartyMain1, {1}}}), 0);
    List<int64_t> waiting = {1, 2, 3, 1};
    EXPECT_EQ(CampSystem::MergeUnlockDramas({5}, waiting, offers), (List<int64_t>{5, 1}));
    EXPECT_EQ(waiting, (List<int64_t>{2, 3}));
}

TEST(BondStoryResult, TheRopeIsFullWhenEverythingIsRead)
{
    using Setting = BondStoryResult::Setting;
    const std::tuple<Setting, bool> cases[] = {{{.StepMax = 3, .StepCurrentIndex = 1}, false},
        {{.StepMax = 3, .StepCurrentIndex = 2}, true}, {{.StepMax = 3, .StepCurrentIndex = 3}, true},
        {{.Mode = BondStoryResult::PlayMode::Awakening, .StepMax = 1}, false}};
    for (const auto& [setting, isComplete] : cases)
        EXPECT_EQ(BondStoryResult::CheckComplete(setting), isComplete) << setting.StepCurrentIndex;
}
