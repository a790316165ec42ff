/*
 * Follows a rescue from the dungeon to what is told of it afterwards: which rooms the crews get,
 * what their gifts add up to, and how the result counts gold, bonuses and new friends. Rules are
 * asked directly through static functions or a result built by hand; panels are made from their
 * templates, set up, and judged by the text that Read finds in them. The names and floors in the
 * expected texts come from the design data of the kit's event.
 */
#include "dungeon/figures/DungeonActorEntityList.hpp"
#include "dungeon/figures/DungeonRescueeActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "kit/rescue/RescueComInfoSpiritBuff.hpp"
#include "kit/rescue/RescueProof.hpp"
#include "kit/rescue/RescueProofAddParam.hpp"
#include "records/master/item.hpp"
#include "rescue/result/RescueResultScore.hpp"
#include "rescue/result/RescueResultSequence.hpp"
#include "rescue/run/DungeonSystemRescue.hpp"
#include "sns/SnsContents.hpp"
#include "tests/events/EventKitTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

constexpr int64_t Shaft = 201, Ankle = 20101;
constexpr int64_t Towel = 92000001, Onion = 92000002;

class RescueRunTest : public EventKitTest
{
protected:
    // Makes a crew of one fixed style, so that tests differ just in who it is and whether it is a
    // friend or an NPC.
    static Ref<RescueRequestUserDisplayData> MakeCrew(int64_t userId, bool isFriend, bool isNpc)
    {
        RescueRequestUserDisplayData crew{.StyleId = 1101000101, .IsFriend = isFriend, .IsNpc = isNpc};
        crew.UserId = userId;
        return MakeRef<RescueRequestUserDisplayData>(crew);
    }
};

} // namespace

TEST_F(RescueRunTest, EachCrewHasARoomAndTheLastOneTheGreatest)
{
    constexpr int64_t crewRoom = 3, lastRoom = 4, noRoom = 1;
    // The map below has three rooms for crews and one for the last, so 9 crews ask for more than
    // there are and get four.
    for (const size_t crews : {1, 2, 3, 4, 9})
    {
        const Handle<DungeonMap> map = (new SceneObject("Map"))->Add<DungeonMap>();
        std::vector<Handle<DungeonAreaEvent>> areas;
        // The last room stands second and a foreign area third, so neither the order in the map
        // nor the mere number of areas gives the right answer.
        for (const int64_t model : {crewRoom, lastRoom, noRoom, crewRoom, crewRoom})
        {
            areas.push_back((new SceneObject("Area", map->GetSceneObject()))->Add<DungeonAreaEvent>());
            areas.back()->EventModelId = model;
            map->AreaEventList.push_back(areas.back());
        }
        // Besides choosing, the call switches off those rooms of crews that it doesn't choose;
        // areas of another model keep their state.
        const auto rooms = DungeonSystemRescue::GetBossEventList(*map, crews);
        EXPECT_EQ(rooms.size(), std::min<size_t>(crews, 4)) << crews;
        // With one crew this is the single room, so the last room is taken first and the common
        // ones fill up the rest.
        EXPECT_EQ(rooms.back(), &*areas[1]) << crews;
        EXPECT_TRUE(areas[2]->GetSceneObject()->IsActive()) << "no room of a crew, and none of the run's business";
        for (const auto& area : areas)
            if (area->EventModelId != noRoom)
                EXPECT_EQ(area->GetSceneObject()->IsActive(), std::ranges::find(rooms, &*area) != rooms.end());
        map->GetSceneObject()->Destroy();
    }
}

TEST_F(RescueRunTest, WhoeverWaitsStillWaitsAfterAFight)
{
    const auto rescuee = Make<DungeonRescueeActor>("dungeon/RescueeActor");
    DungeonActorEntityList figures;
    figures.AddEntity(MakeRef<DungeonActorEntity>(&*rescuee));
    // Clears out entities that no longer count as valid. Someone who waits to be rescued has to
    // outlast it, or they would be lost from the list.
    figures.RemoveInvalidEntity();
    EXPECT_TRUE(figures.GetEntity(&*rescuee));
}

TEST_F(RescueRunTest, WhatCrewsHaveGivenIsCountedByKind)
{
    // Percentages are kept in hundredths, so 1250 is shown as 12.5%. Item 5 gets no line of its
    // own, but it counts in the sum: 2 + 1 + 1 = 4.
    const auto held = Records<RescueItemModel>({{.RescueItemId = Towel, .Count = 2, .PercentSum = 1250},
        {.RescueItemId = Onion, .Count = 1, .PercentSum = 300}, {.RescueItemId = 5, .Count = 1}});
    const auto list = Make<RescueProofList>("rescue/RescueProofList");
    int closed = 0;
    list->Setup(held, {&*list, [&closed] { ++closed; }});
    const std::string text = Read(list);
    EXPECT_EQ(text, "Dry Towel|Hit points +12.5%|×2|Raw Onion|Strength +3%|×1|Given in thanks|×4");
    // Going back empties the list and calls the function given to Setup, once.
    list->OnTapBack();
    EXPECT_EQ(Read(list), "");
    EXPECT_EQ(closed, 1);
}

TEST_F(RescueRunTest, ANewGiftTellsWhatItChanges)
{
    // Given is what the new gift itself adds, and the other two numbers are the totals with it.
    // The state before is the difference: 2500 - 1250 leaves 12.5%, and 2 - 1 leaves one towel.
    // For the onion nothing is left, so it starts from 0.
    const struct
    {
        RescueItemModel Given;
        int64_t PercentAfter;
        int32_t CountAfter;
        std::vector<std::string> Texts;
    } cases[] = {{{.RescueItemId = Towel, .Count = 1, .PercentSum = 1250}, 2500, 2, {"|12.5|", "|25|", "|1|", "|2|"}},
        {{.RescueItemId = Onion, .Count = 1, .PercentSum = 500}, 500, 1, {"|0|", "|5|", "|0|", "|1|"}}};
    for (const auto& one : cases)
    {
        const auto gift = Make<RescueProofAddParam>("rescue/RescueProofAddParam");
        gift->Setup(one.Given, one.PercentAfter, one.CountAfter);
        // The bars at both ends let a label be matched as a whole, also the first and the last; a
        // bare 1 would be found inside 12.5 too.
        const std::string text = "|" + Read(gift) + "|";
        for (const auto& part : one.Texts)
            EXPECT_NE(text.find(part), std::string::npos) << part << " in " << text;
    }
}

TEST_F(RescueRunTest, GlimsMultiplyTheThanks)
{
    const auto info = Make<RescueComInfoSpiritBuff>("rescue/RescueComInfoSpiritBuff");
    // The rate has two decimals. A rate of 1 changes nothing and 0 is no rate at all, so both are
    // shown as dashes.
    const std::pair<float, const char*> cases[] = {{1.5f, "×1.50"}, {1, "--------"}, {0, "--------"}};
    for (const auto& [rate, text] : cases)
    {
        info->Setup(Shaft, rate, {&*info, [] {}});
        EXPECT_NE(Read(info).find(text), std::string::npos) << Read(info);
    }
}

TEST_F(RescueRunTest, OnlyWhatWasFoundOnTheFloorCountsAsItsHaul)
{
    using enum EnumTagType;
    constexpr auto gold = int64_t(MstBasicItemIdEnum::Gold);
    // The tag decides, not the kind of item. Treasure, battle reward and enemy drop are the haul:
    // three entries, with 30 + 12 = 42 gold. The 500 for the first clear are gold as well but stay
    // out, and can be had by their own tag.
    const RescueResultData result{
        .RewardItemModels = Records<ItemModel>(
            {{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = gold, .ItemCount = 30, .Tag = AddTreasure},
                {.ItemType = MstItemTypeEnum::BasicItem, .ItemId = gold, .ItemCount = 12, .Tag = AddBattleReward},
                {.ItemType = MstItemTypeEnum::SpiritMaterial, .ItemId = 7, .ItemCount = 3, .Tag = AddEnemyDrop},
                {.ItemType = MstItemTypeEnum::BasicItem,
                    .ItemId = gold,
                    .ItemCount = 500,
                    .Tag = RescueFloorFirstClearReward}})};
    EXPECT_EQ(result.GetDungeonRewardItemList().size(), 3u);
    EXPECT_EQ(result.GetDungeonRewardGold(), 42);
    EXPECT_EQ(result.GetItemList(RescueFloorFirstClearReward).size(), 1u);
}

TEST_F(RescueRunTest, WhoeverCameUpMayBecomeAFriend)
{
    // The four cover the cases that matter: a stranger who can be asked, someone who is a friend
    // already, an NPC, and an NPC who wasn't rescued and must not turn up in the offer.
    constexpr int64_t player = 11, friendly = 12, nobodys = 13, leftBehind = 14;
    RescueResultData result;
    for (const auto& crew : {MakeCrew(player, false, false), MakeCrew(friendly, true, false),
             MakeCrew(nobodys, false, true), MakeCrew(leftBehind, false, true)})
        result.RescueeUserDisplayDatas.push_back(crew);
    for (const int64_t id : {player, friendly, nobodys})
        result.RescuedUserIds.push_back(id);
    for (const int64_t id : {player, friendly, nobodys})
        result.ProfileDisplayDatas.push_back(MakeRef<ProfileDisplayData>(ProfileDisplayData{.UserId = id}));

    // Joins three lists of the result by user id: the crews, the rescued ones and their profiles.
    // The message is the one that an NPC's profile gets.
    const auto offer = RescueResultSequence::CreateFriendOffer(result, "Pleased.");
    std::vector<int64_t> ids;
    for (const auto& one : offer.FriendDatas)
        ids.push_back(one->FriendId);
    EXPECT_EQ(ids, (std::vector{player, friendly, nobodys}));
    // Friends and NPCs are listed apart as well, which sets them off from the stranger, who is in
    // neither list.
    EXPECT_EQ(std::vector(offer.FriendIds.begin(), offer.FriendIds.end()), std::vector{friendly});
    EXPECT_EQ(std::vector(offer.NpcIds.begin(), offer.NpcIds.end()), std::vector{nobodys});
    // The third offer is the NPC. Its profile in the result holds nothing but an id, so level,
    // tags and picture must have been filled in for the offer.
    const ProfileDisplayData& made = *offer.FriendDatas[2]->ProfileDisplayData;
    EXPECT_EQ(made.CharaLvSum, 20);
    EXPECT_EQ(made.Message, "Pleased.");
    EXPECT_EQ(made.HashTags.size(), 3u);
    EXPECT_GT(made.PublicFavoriteStyleImage, 0);
}

TEST_F(RescueRunTest, BonusesOfGlimsAndCoatsAddUp)
{
    // The gains are added, not multiplied: 1.2 and 1.1 give 1 + 0.2 + 0.1 = 1.30, where a product
    // would give 1.32. If both are 1 there is no gain, and the line with its label is left out.
    const std::tuple<double, double, const char*> cases[] = {{1.2, 1.1, "×1.30"}, {1, 1.5, "×1.50"}, {1, 1, ""}};
    for (const auto& [spirits, coats, text] : cases)
    {
        RescueResultData result{.EventId = Shaft, .ClearLayerId = Ankle, .ClearFloorId = 1};
        result.PointDetail = MakeRef<RescuePointDetail>(
            RescuePointDetail{.Friend = 1, .FloorBonus = 1.25, .SpiritBonus = spirits, .StyleBonus = coats});
        const auto score = Make<RescueResultScore>("rescue/ResultScore");
        score->Setup(result);
        const std::string bonus = "Glims and coats";
        score->GetSceneObject()->Children().front()->SetActive(true);
        const std::string all = Read(score);
        // The floor's bonus has its own line and isn't mixed into the other two.
        EXPECT_NE(all.find("×1.25"), std::string::npos) << all;
        EXPECT_EQ(all.find(bonus) != std::string::npos, *text != 0) << all;
        EXPECT_NE(all.find(text), std::string::npos) << all;
        score->GetSceneObject()->Destroy();
    }
}

TEST_F(RescueRunTest, OthersHearWhoRangAndWhoCame)
{
    constexpr int64_t surveyor = 1101200;
    Play(UserData());
    // Gives the bodies of three messages in a fixed order, which the wanted texts below have to
    // follow. The item matters to the first message, the style to the other two.
    const auto tell = [](int64_t floor, int64_t item, int64_t style)
    {
        return std::array{SnsContents::GetRescueSuccess(Shaft, Ankle, floor, item).GetBody(),
            SnsContents::GetRescuerArrived(Shaft, Ankle, floor, style, "Tobit").GetBody(),
            SnsContents::GetRescueRequesting(Shaft, Ankle, floor, style).GetBody()};
    };
    const std::string wanted[] = {"Dry Towel", "Tobit came", "is ringing"};
    const auto told = tell(1, Towel, surveyor);
    for (size_t i = 0; i < told.size(); ++i)
        for (const std::string& part :
            {wanted[i], std::string("#DivingBells"), std::string("#Ankle"), std::string("#Landing")})
            EXPECT_NE(told[i].find(part), std::string::npos) << part << " in " << told[i];
    // The first call has an unknown floor, the second an unknown item and an unknown style, so all
    // three messages lack something in both. The body is then empty instead of naming half of it.
    for (const auto& nothing : {tell(9, Towel, surveyor), tell(1, 1, 1)})
        EXPECT_EQ(nothing, (std::array<std::string, 3>())) << "an unknown floor, thing or person";
}
