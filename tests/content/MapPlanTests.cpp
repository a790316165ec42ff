#include "engine/space/Models.hpp"
#include "tests/Main.hpp"
#include "tools/content/maps/MapScene.hpp"

#include <algorithm>
#include <cmath>

using namespace Content;
using Shared::Json;

namespace
{

// Cranks left and right of a gate, behind it the Question, and the way out.
MapPlan Draw(const std::string& gate)
{
    return {"Hall",
        Json::Parse(R"({
        "kit": "yard", "hour": "day", "walls": "", "calm": "", "unseen": "",
        "MapGround": {"Levels": [0], "Beyond": -1, "Plan": ["  a  ", "  a  ", "  a  ", "aaaaa"]},
        "things": ["  X  ", "  Q  ", "  G  ", "K.S.J"],
        "S": "start", "X": {"stairs": 1}, "K": {"crank": "G"}, "J": {"crank": "G"},
        "Q": {"question": 1000009, "blue": [1, 2], "red": [3]}, "G": )"
                + gate + "}",
            "Hall")};
}

const Json& Find(const Json& list, const char* key, const std::string& value)
{
    for (const Json& item : list.Items())
        if (const Json* found = item.Find(key); found && found->Text() == value)
            return item;
    throw std::out_of_range(value);
}

} // namespace

TEST(MapPlan, KnowsWhichCranksLeadOut)
{
    EXPECT_EQ(Draw(R"({"gate": 1})").NeededCranks().size(), 2u);
    EXPECT_EQ(Draw(R"({"gate": 1, "any": true})").NeededCranks().size(), 1u);
    EXPECT_EQ(Draw(R"({"gate": 1, "times": [5]})").NeededCranks().size(), 0u);
}

TEST(MapPlan, AGateIsAsWideAsItsWay)
{
    const auto faults = [](const std::string& gateRow)
    {
        return MapPlan("Hall",
            Json::Parse(R"({
            "MapGround": {"Levels": [0], "Plan": ["aaa", "aaa", "aaa"]}, "things": ["X..", ")"
                    + gateRow + R"(", "S.K"],
            "S": "start", "X": {"stairs": 1}, "G": {"gate": 1}, "K": {"crank": "G"}})",
                "Hall"))
            .Faults();
    };
    EXPECT_TRUE(faults("GGG").empty());
    EXPECT_EQ(faults("GG.").size(), 1u);
}

TEST(MapPlan, OnWallsStandsOnlyWhatIsToLookAt)
{
    const auto faults = [](const std::string& thing)
    {
        return MapPlan("Hall",
            Json::Parse(R"({
            "walls": "b", "MapGround": {"Levels": [0, 1], "Plan": ["aaa", "abb"]}, "things": ["S.X", "..T"],
            "S": "start", "X": {"stairs": 1}, "T": )"
                    + thing + "}",
                "Hall"))
            .Faults();
    };
    EXPECT_TRUE(faults(R"({"prop": "boat"})").empty());
    EXPECT_FALSE(faults(R"({"chest": 1})").empty());
}

TEST(MapPlan, HousesReachIntoNoWay)
{
    const Json scene = Json::Parse(WriteMapScene(MapPlan("Street",
                                       Json::Parse(R"({
        "kit": "kilns", "hour": "day", "MapGround": {"Levels": [0], "Beyond": 0,
            "Plan": ["aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa"]},
        "things": ["S                                      X"], "S": "start", "X": {"stairs": 1}})",
                                           "Street"))),
        "Street");
    const Json& scenery = *Find(*Find(scene, "name", "Street").Find("children"), "name", "Scenery").Find("children");
    float width = 0;
    for (const auto& part : Engine::Models::Get("prop/house")->Parts)
        for (const auto& point : part.Points)
            width = std::max(width, std::hypot(point.X, point.Z));
    int houses = 0;
    for (const Json& thing : scenery.Items())
        if (const Json* model = thing.Find("Model"); model && model->Find("Shape")->Text() == "prop/house")
        {
            const auto& at = thing.Find("at")->Items();
            const double beside = std::max({0.0, -at[0].Number(), at[0].Number() - 40 * MapPlan::CellSize});
            const double before = std::max({0.0, at[2].Number(), -MapPlan::CellSize - at[2].Number()});
            EXPECT_GE(std::hypot(beside, before), width * thing.Find("scale")->Number())
                << at[0].Number() << ", " << at[2].Number();
            ++houses;
        }
    EXPECT_GT(houses, 0);
}

TEST(MapPlan, CranksBearTheirGatesColourAndItsOpeningIsSeen)
{
    const Json scene =
        Json::Parse(WriteMapScene(Draw(R"({"gate": 1, "colour": "Green", "shown": true, "calls": [5]})")), "Hall");
    const Json& root = Find(scene, "name", "Hall");
    const Json& things = *Find(*root.Find("children"), "name", "Things").Find("children");
    EXPECT_EQ(Find(things, "name", "crank_K1").Find("DungeonSwitchObject")->Find("DoorColor")->Text(), "Green");
    const Json& gate = *Find(things, "name", "gate_G1").Find("DungeonDoorObject");
    EXPECT_EQ(gate.Find("DoorColor")->Text(), "Green");

    const Json& events = *root.Find("DungeonMap")->Find("serializeEventList");
    const Json& opening = *Find(events, "Guid", gate.Find("onEventGUID")->Text()).Find("RTNOP");
    ASSERT_EQ(opening.Find("ChainEventGUIDArray")->Items().size(), 2u);
    for (const Json& step : opening.Find("ChainEventGUIDArray")->Items())
        Find(events, "Guid", step.Text());
}

TEST(MapPlan, WhereSomethingIsToldTheCrewWalksOn) // an interruption would take the message away
{
    for (const char* place : {R"({"says": 1, "by": 11011})", R"({"calls": [5]})"})
    {
        const Json scene = Json::Parse(WriteMapScene(MapPlan("Hall",
                                           Json::Parse(R"({
            "kit": "yard", "hour": "day", "MapGround": {"Levels": [0], "Beyond": -1, "Plan": ["aaa"]}, "things": ["SAX"],
            "S": "start", "X": {"stairs": 1}, "A": )"
                                                   + std::string(place) + "}",
                                               "Hall"))),
            "Hall");
        const Json& things = *Find(*Find(scene, "name", "Hall").Find("children"), "name", "Things").Find("children");
        const auto area = std::ranges::find_if(
            things.Items(), [](const Json& thing) { return bool(thing.Find("DungeonAreaEvent")); });
        ASSERT_NE(area, things.Items().end()) << place;
        const Json* runType = area->Find("DungeonAreaEvent")->Find("runType");
        EXPECT_TRUE(runType && runType->Text() == "Immediate") << place;
    }
}

TEST(MapPlan, WhatStandsThereSometimesIsPutThereWhenTheRunBeginsAndWhenItsMarkIsMade)
{
    const Json scene = Json::Parse(WriteMapScene(MapPlan("Hall",
                                       Json::Parse(R"({
        "kit": "yard", "hour": "day", "MapGround": {"Levels": [0], "Beyond": -1, "Plan": ["aaaa"]}, "things": ["SPVX"],
        "S": "start", "X": {"stairs": 1}, "P": {"prop": "boat", "since": 7},
        "V": {"view": "P", "meanwhile": [{"marks": 7}], "until": 7}})",
                                           "Hall"))),
        "Hall");
    const Json& map = *Find(scene, "name", "Hall").Find("DungeonMap");
    const Json& events = *map.Find("serializeEventList");
    const std::string all = map.Find("startEventGUID")->Text();
    const auto& steps = Find(events, "Guid", all).Find("RTNOP")->Find("ChainEventGUIDArray")->Items();
    ASSERT_EQ(steps.size(), 1u);
    const Json& branch = *Find(events, "Guid", steps[0].Text()).Find("RTBranch");
    EXPECT_EQ(branch.Find("branchParam")->Find("DungeonEventFlagArray")->Items()[0].Number(), 7);
    EXPECT_TRUE(Find(events, "Guid", branch.Find("branchTrueEvent")->Text())
            .Find("RTGameObject")
            ->Find("enableObjectSceneDataList"));
    const Json& mark = *Find(events, "EventType", "FlagCtrl").Find("RtFlagCtrl");
    EXPECT_EQ(mark.Find("ChainEventGUIDArray")->Items()[0].Text(), all);
}

TEST(MapPlan, TheQuestionComesLastAndItsFightsLeadOut)
{
    const Json scene = Json::Parse(WriteMapScene(Draw(R"({"gate": 1, "any": true})")), "Hall");
    const Json& root = Find(scene, "name", "Hall");
    const Json& things = *Find(*root.Find("children"), "name", "Things").Find("children");
    const double question = Find(things, "name", "question_Q1").Find("DungeonAreaEvent")->Find("AutoRunNo")->Number();
    for (const char* crank : {"crank_K1", "crank_J1"})
        EXPECT_LT(Find(things, "name", crank).Find("DungeonSwitchObject")->Find("AutoRunNo")->Number(), question);

    const Json& events = *root.Find("DungeonMap")->Find("serializeEventList");
    const auto& chain = Find(events, "Guid", "question Q1 blue").Find("RTNOP")->Find("ChainEventGUIDArray")->Items();
    ASSERT_EQ(chain.size(), 3u);
    EXPECT_EQ(chain[1].Text(), "question Q1 blue fight");
    EXPECT_EQ(chain[2].Text(), "question Q1 out");
    const Json* doors = Find(events, "Guid", "question Q1 doors").Find("RTDistinyBranch");
    EXPECT_EQ(doors->Find("NoAnswerEvent")->Text(), "question Q1 out") << "whoever couldn't read it meets nobody";
}

TEST(MapPlan, ByNightTheWayOutIsWonByWhoeverLeads)
{
    const Json scene = Json::Parse(WriteMapScene(MapPlan("Hall",
                                       Json::Parse(R"({
        "kit": "yard", "hour": "day", "MapGround": {"Levels": [0], "Beyond": -1, "Plan": ["aaa"]}, "things": ["SQX"],
        "S": "start", "X": {"stairs": 1},
        "Q": {"question": 1, "blue": [2, 3], "red": [4, 5], "leads": {"story": 6, "fights": [7, 8, 9]}}})",
                                           "Hall"))),
        "Hall");
    const Json& events = *Find(scene, "name", "Hall").Find("DungeonMap")->Find("serializeEventList");
    const auto hourOf = [](const Json& event)
    { return event.Find("activeBranchParam")->Find("DifficultyFlagArray")->Items()[0].Text(); };
    const auto& chain = Find(events, "Guid", "question Q1 red").Find("RTNOP")->Find("ChainEventGUIDArray")->Items();
    const std::string out = chain.back().Text();
    EXPECT_EQ(hourOf(*Find(events, "Guid", out).Find("RTExit")), "Origin");
    const Json& leads = *Find(events, "Guid", chain[chain.size() - 2].Text()).Find("RTKingSignBranch");
    EXPECT_EQ(hourOf(leads), "Another");
    const Json& fight = *Find(events, "Guid", leads.Find("branchSecondEvent")->Text()).Find("RTBattle");
    EXPECT_EQ(fight.Find("EventBattleId")->Number(), 8);
    EXPECT_EQ(fight.Find("battleWinEvent")->Text(), out) << "whoever loses doesn't get out";
}
