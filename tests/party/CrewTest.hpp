/*
 * Gives party tests a logged-in player whose possessions are known in advance. Crew holds them as
 * JSON text, and CrewTest hands it to Begin() once HubTest has set itself up. Tests then name
 * styles, weapons and spirits by the numbers written there.
 */
#pragma once
#include "tests/hub/HubTest.hpp"

namespace App
{

// A crew of seven coats of six people, with weapons and Glims to go round.
inline constexpr const char* Crew = R"({"Player": {
    "Charas": [{"CharaId": 11010, "Lv": 9}, {"CharaId": 11011, "Lv": 5}, {"CharaId": 11012, "Lv": 5},
        {"CharaId": 11013, "Lv": 5}, {"CharaId": 11014, "Lv": 5}, {"CharaId": 11015, "Lv": 5}, {"CharaId": 11016, "Lv": 3}],
    "PlayerStyles": [{"StyleId": 1101000, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3},
        {"StyleId": 1101100, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3},
        {"StyleId": 1101200, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3},
        {"StyleId": 1101201, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 4},
        {"StyleId": 1101300, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3},
        {"StyleId": 1101400, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3},
        {"StyleId": 1101500, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3},
        {"StyleId": 1101600, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3}],
    "Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 1000, "Grade": 1},
        {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 1000, "Grade": 1, "UpgradeCnt": 9}],
    "Spirits": [{"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40003, "Lv": 30, "NextExp": 50},
        {"StockIdx": 202, "UniqueIdx": 202, "SpiritId": 40001, "Lv": 1, "NextExp": 50},
        {"StockIdx": 203, "UniqueIdx": 203, "SpiritId": 40002, "Lv": 9, "NextExp": 50}]}})";

// A player with that crew, logged in.
class CrewTest : public HubTest
{
protected:
    void SetUp() override
    {
        // HubTest comes first, as Begin() works on what it has set up; a fixture derived from this
        // one likewise calls CrewTest::SetUp() before it counts on the crew. Character 11012 has
        // two styles there, 1101200 and 1101201, for tests about changing coats.
        HubTest::SetUp();
        Begin(Crew);
    }
};

} // namespace App
