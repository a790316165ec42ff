/*
 * Plays the two ways in which a rest at the camp ends, with a story or with a meal, and compares
 * bonds, levels, food and chores before and after. Both take the camp's State from 1 to 0, so one
 * rest gives one of them. The tests below the rows look at what a line of changes can't show: the
 * lessons in the answer, and who may sit at the meal.
 */
#include "hub/drama/DramaSetting.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

const char* const Resting =
    R"({"Player": {"Foods": [{"FoodId": 190001, "CurrentCnt": 1}, {"FoodId": 190002, "CurrentCnt": 1}],
    "Camp": {"State": 1, "QuestId": 1001021, "WorldLayerId": 1001, "CookingId": 2,
        "Charas": [{"Position": 1, "StyleId": 1101100}, {"Position": 2, "StyleId": 1101200}]},
    "DramaScenes": [{"DramaSceneId": 1001201, "CurStatus": 1}]}})";

// Scene 1001201 isn't listed here, unlike in Resting, so that the meal can open it: its 3 points
// take 11011 from 25 to 28, and the scene goes from 0 to 1.
const char* const AlmostTied = R"({"Player": {"Foods": [{"FoodId": 190002, "CurrentCnt": 1}],
    "Camp": {"State": 1, "QuestId": 1001021, "WorldLayerId": 1001, "CookingId": 2,
        "Charas": [{"Position": 1, "StyleId": 1101100}, {"Position": 2, "StyleId": 1101200}]},
    "WorldLayerBonds": [{"CharaId": 11011, "WorldLayerId": 1001, "MainPoint": 25}],
    "DramaScenes": [{"DramaSceneId": 1001002, "CurStatus": 2}]}})";

Ref<DramaResult> Story(int64_t sceneId)
{
    const auto result = MakeRef<DramaResult>();
    result->DramaSceneId = sceneId;
    result->BondTargets = {11012};
    return result;
}

// One level for 11012 takes SumLevel from 3 to 4. Two guests with 3 points each bring Bond to 6,
// past the two that its first step asks for.
const std::vector<CommandCase> Cases = {
    {"api/camp/CampResult", "a story by the fire", Resting,
        [](DataManager& hub) { return hub.SendCampResult(Story(1001201)); },
        "Charas 11012 Lv 1 > 2, Camp State 1 > 0, WorldLayerBonds 11012 1001 MainPoint 0 > 5, DramaScenes 1001201 "
        "CurStatus 1 > 2, Missions SumLevel 1 Count 3 > 4, Missions Bond 1 Count 0 > 5, Missions Bond 1 State 0 > 1, "
        "Missions WatchDrama 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendCampCookingResult(1, {11011}); }},
    {"api/camp/CampCookingResult", "bread, once", Resting,
        [](DataManager& hub) { return hub.SendCampCookingResult(2, {11011, 11012}); },
        "Camp State 1 > 0, WorldLayerBonds 11011 1001 MainPoint 0 > 3, WorldLayerBonds 11012 1001 MainPoint 0 > 3, "
        "Missions Bond 1 Count 0 > 6, Missions Bond 1 State 0 > 1, Foods 190002 CurrentCnt 1 > 0",
        [](DataManager& hub) { return hub.SendCampCookingResult(2, {11011}); }},
    {"api/camp/CampCookingResult", "a meal that opens a story", AlmostTied,
        [](DataManager& hub) { return hub.SendCampCookingResult(2, {11011, 11012}); },
        "Camp State 1 > 0, WorldLayerBonds 11011 1001 MainPoint 25 > 28, WorldLayerBonds 11012 1001 MainPoint 0 > "
        "3, DramaScenes 1001201 CurStatus 0 > 1, Missions Bond 1 Count 0 > 6, Missions Bond 1 State 0 > 1, "
        "Foods 190002 CurrentCnt 1 > 0"},
};

} // namespace

COMMAND_CASES(Camp, Cases)

TEST_F(CommandTest, ATalkTeachesOnlyWhoeverCanStillLearn)
{
    for (const auto& [lv, lessons] : {std::pair(1, 1u), {10, 0u}}) // the highest level that a new player allows
    {
        // Resting without its first twelve characters, the opening up to the inner brace, is put
        // behind the list of Charas, so that both are in one Player object.
        Begin(R"({"Player": {"Charas": [{"CharaId": 11012, "Lv": )" + std::to_string(lv) + "}], "
            + std::string(Resting).substr(std::string_view(R"({"Player": {)").size()));
        EXPECT_EQ(Fetch(_hub->SendCampResult(Story(1001201))).first->RewardModels.size(), lessons) << lv;
    }
}

TEST_F(CommandTest, TwoCookAndEat)
{
    Begin(Resting);
    // The refused calls come first, as the meal that succeeds ends the rest and uses up the only
    // 190002.
    EXPECT_FALSE(Fetch(_hub->SendCampCookingResult(2, {11011})));
    EXPECT_FALSE(Fetch(_hub->SendCampCookingResult(2, {11011, 11013}))) << "she isn't there";
    EXPECT_FALSE(Fetch(_hub->SendCampCookingResult(1, {11011, 11010}))) << "there is bread in the pot";
    EXPECT_TRUE(Fetch(_hub->SendCampCookingResult(2, {11011, 11010}))) << "Tarry always is";
}
