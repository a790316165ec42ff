#include "data/user/UserDataExtensions.hpp"
#include "party/AutoEquip.hpp"
#include "party/PartyAutoEdit.hpp"
#include "records/user/party.hpp"
#include "tests/hub/HubTest.hpp"

using namespace App;

namespace
{

using Mode = AutoEditParam::AutoEditMode;

// A crew of seven coats of six people, with weapons and Glims to go round.
constexpr const char* Crew = R"({"Player": {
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

class AutoEditTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        PutServer(Crew);
        Register();
        Login();
        Fetch();
    }
    PartyAutoEdit::Result Build(PartyAutoEdit::Setting setting = {})
    {
        setting.CurrentParty = _hub->GetCurrentPartyData();
        setting.LocalPartys = {setting.CurrentParty};
        return *PartyAutoEdit::Run(setting);
    }
    static std::string PlacesOf(const PartyAutoEdit::Result& party)
    {
        std::set<int> places;
        for (const auto& unit : party.Units)
            places.insert(int(unit->PositionIdx));
        std::string text;
        for (const int place : places)
            text += std::to_string(place);
        return text;
    }
};

} // namespace

TEST_F(AutoEditTest, APartyOfSixHasNobodyTwice)
{
    const auto party = Build();
    ASSERT_EQ(party.Units.size(), 6u);
    EXPECT_EQ(PlacesOf(party), "012356") << "the guest's place stays free";
    std::set<int64_t> people, weapons, spirits;
    for (const auto& unit : party.Units)
    {
        people.insert(unit->CharaId);
        if (unit->WeaponUniqueIdx > 0)
            EXPECT_TRUE(weapons.insert(unit->WeaponUniqueIdx).second);
        if (unit->SpiritUniqueIdx > 0)
            EXPECT_TRUE(spirits.insert(unit->SpiritUniqueIdx).second);
    }
    EXPECT_EQ(people.size(), 6u);
    EXPECT_EQ(party.MainSpiritUniqueIdx, 201) << "the only one that is old enough to protect a party";
    EXPECT_FALSE(spirits.contains(201));

    EXPECT_EQ(PlacesOf(Build({.IsFiveMain = true})), "01234");
}

TEST_F(AutoEditTest, OnlyWhatIsAskedForChanges)
{
    const auto before = _hub->GetCurrentPartyData();
    PartyAutoEdit::Setting setting;
    setting.Param.EditModes = {Mode::Weapon};
    const auto party = Build(setting);
    EXPECT_EQ(party.MainSpiritUniqueIdx, before->MainSpiritUniqueIdx);
    for (const auto& unit : party.Units)
    {
        const auto& old = before->Units[size_t(unit->PositionIdx)];
        EXPECT_EQ(unit->StyleId, old->StyleId);
        EXPECT_EQ(unit->SpiritUniqueIdx, old->SpiritUniqueIdx);
    }
}

TEST_F(AutoEditTest, AMemberGetsTheBestThatNobodyElseWears)
{
    const auto style = GetStyleData(&_hub->User(), 1101000);
    const auto party = _hub->GetCurrentPartyData();
    const auto chosen = AutoEquip(style, {}, party.get(), nullptr, nullptr);
    ASSERT_TRUE(chosen.Weapon);
    EXPECT_EQ(chosen.Weapon->UniqueIdx, 102);
    ASSERT_TRUE(chosen.Spirit);

    AutoEditParam param;
    param.EquipModes = {AutoEditParam::AutoEquipMode::Spirit};
    EXPECT_FALSE(AutoEquip(style, param, party.get(), nullptr, nullptr).Weapon);
    EXPECT_FALSE(AutoEquip(nullptr, {}, party.get(), nullptr, nullptr).Style);
}
