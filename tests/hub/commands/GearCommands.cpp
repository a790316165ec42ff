/*
 * Checks what can be done to weapons, trinkets, Spirits and magic stones: locking, upgrading,
 * breaking limits, evolving, dismantling and setting stones. The table rows send one command
 * against a fixed player and name the changes in the user data. The RefusalTest cases give the
 * player enough to pay with and expect a refusal for another reason, such as a limit, a wrong twin
 * or gear that is away on a rescue. The StoneTest cases roll and melt stones, where luck decides,
 * so they check counts and rarity instead of exact items. Small helpers look up gear in the hub by
 * its unique index and build the requests.
 */
#include "data/user/UserDataExtensions.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// Each weapon has its part: 101 is the plain one to work on, 102 is its twin with one broken limit
// and a stone, 103 is a locked twin, and 104 is of another kind. The only stone 210001 sits in
// weapon 102. The trinket also has index 101, to show that weapons and trinkets are numbered
// apart.
constexpr const char* Weapons = R"({"Player": {"Weapons": [
    {"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1, "UpgradeCnt": 2, "MagicStoneIds": [0, 0]},
    {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 6001, "Grade": 1, "LimitBreakCnt": 1, "MagicStoneIds": [210001, 0]},
    {"StockIdx": 103, "UniqueIdx": 103, "WeaponId": 6001, "Grade": 1, "IsLock": true, "MagicStoneIds": [0, 0]},
    {"StockIdx": 104, "UniqueIdx": 104, "WeaponId": 4001, "Grade": 1, "MagicStoneIds": [0, 0]}],
    "Accessorys": [{"StockIdx": 101, "UniqueIdx": 101, "AccessoryId": 70001}],
    "BasicItems": [{"ItemId": 40, "ItemCount": 5000}], "WeaponMaterials": [{"MaterialId": 1, "CurrentCnt": 50}],
    "MagicStoneDatas": [{"MagicStoneId": 210001, "Count": 1}, {"MagicStoneId": 210002, "Count": 3}]}})";
// Two equal Spirits, of which 202 is in the party, so spending it must also empty its place there.
// There are just two of the material that raises the highest level, and four Monoliths, of which
// one evolution takes three.
constexpr const char* Spirits =
    R"({"Player": {"PartyExtras": [{"PartyNo": 1, "PartyName": "Crew", "SpiritUniqueIdx": 202}],
    "Spirits": [
    {"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40003, "Lv": 1, "NextExp": 50, "InitRarityWhenAcquisition": 3},
    {"StockIdx": 202, "UniqueIdx": 202, "SpiritId": 40003, "Lv": 1, "NextExp": 50, "InitRarityWhenAcquisition": 3}],
    "BasicItems": [{"ItemId": 40, "ItemCount": 5000}],
    "SpiritMaterials": [{"MaterialId": 1, "CurrentCnt": 9}, {"MaterialId": 3, "CurrentCnt": 9}],
    "SpiritAddMaxLvMaterials": [{"MaterialId": 1, "CurrentCnt": 2}],
    "Monoliths": [{"MonolithId": 180001, "CurrentCnt": 4}]}})";

Ref<WeaponData> Weapon(DataManager& hub, int64_t idx) { return GetWeaponData(&hub.User(), idx); }
Ref<SpiritData> Spirit(DataManager& hub, int64_t idx) { return Shared::GetSpiritData(&hub.User(), idx); }
// Sets the lock on a copy. Setting it on the weapon from the hub could change the player's data
// before the command is sent, and the change from false to true would then prove nothing.
Ref<WeaponData> Locked(DataManager& hub, int64_t idx)
{
    const auto weapon = MakeRef<WeaponData>(*Weapon(hub, idx));
    weapon->IsLock = true;
    return weapon;
}
// The ids are listed by slot, with 0 for an empty one. A request names all slots of the weapon, so
// a stone that is to stay has to be named again.
Ref<MagicStoneSetting> Stones(int64_t weapon, List<int64_t> ids)
{
    const auto setting = MakeRef<MagicStoneSetting>(MagicStoneSetting{.WeaponUniqueIndex = weapon});
    setting->MagicStoneIds = std::move(ids);
    return setting;
}
Ref<MagicStoneData> Stone(int64_t id, int64_t count)
{
    return MakeRef<MagicStoneData>(MagicStoneData{.MagicStoneId = id, .Count = count});
}

// The expected numbers follow from the fixtures. Breaking a limit adds one for the twin and the
// limits the twin had broken itself: 0 + 1 + 1 = 2 for weapon 101. With five limits broken on both
// sides that count stays, and the twin's 30 upgrades move over instead. A failed upgrade takes 450
// of 500 gold and leaves UpgradeCnt alone. For the stones the order in the list matters: weapon
// 102 gives up the only 210001 before weapon 101 asks for it.
const std::vector<CommandCase> Cases = {
    {"api/item/lock", "a weapon is kept", Weapons,
        [](DataManager& hub) { return hub.SendWeaponLock(Locked(hub, 101)); }, "Weapons 101 IsLock false > true"},
    {"api/item/Dismantle", "two weapons of four are scrap", Weapons,
        [](DataManager& hub) { return hub.SendDismantleData({Weapon(hub, 101), Weapon(hub, 102)}, {}); },
        "Weapons 101 gone, Weapons 102 gone, WeaponMaterials 2 CurrentCnt 0 > 3, Missions WeaponDis 1 Count 0 > 2, "
        "Missions WeaponDis 1 State 0 > 1",
        [](DataManager& hub) { return hub.SendDismantleData({Weapon(hub, 103)}, {}); }},
    {"api/item/Dismantle", "a trinket is sold, whatever weapon has its number", Weapons,
        [](DataManager& hub) { return hub.SendDismantleData({}, {Shared::GetAccessoryData(&hub.User(), 101)}); },
        "Accessorys 101 gone, BasicItems 40 ItemCount 5000 > 5100",
        [](DataManager& hub) { return hub.SendDismantleData({Weapon(hub, 104)}, {}); }}, // which is too rare
    {"api/weapon/WeaponUpgrade", "an upgrade that never fails takes no steady hand", Weapons,
        [](DataManager& hub) { return hub.SendWeaponUpgrade(101, 3, true, nullptr); },
        "Weapons 101 UpgradeCnt 2 > 3, WeaponMaterials 1 CurrentCnt 50 > 43, BasicItems 40 ItemCount 5000 > 4700, "
        "Missions WeaponUpgradeSuccess 1 Count 0 > 1, Missions WeaponCategoryUpgradeSuccess 1 Count 0 > 1, Missions "
        "WeaponUpgradeLevelAchievedCount 1 Count 2 > 3",
        [](DataManager& hub) { return hub.SendWeaponUpgrade(101, 9, false, nullptr); }},
    {"api/weapon/WeaponUpgrade", "one that fails costs as much",
        R"({"Luck": 99, "Player": {"Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1,
            "UpgradeCnt": 2}]}})",
        [](DataManager& hub) { return hub.SendWeaponUpgrade(101, 103, false, nullptr); },
        "BasicItems 40 ItemCount 500 > 50"},
    {"api/weapon/WeaponLimitBreak", "its twin is spent, with the limit that it had broken", Weapons,
        [](DataManager& hub) { return hub.SendWeaponLimitBreak(101, {Weapon(hub, 102)}); },
        "Weapons 101 LimitBreakCnt 0 > 2, Weapons 102 gone, Missions WeaponLimitBreak 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendWeaponLimitBreak(101, {Weapon(hub, 103)}); }},
    {"api/weapon/WeaponLimitBreak", "beyond the last limit a twin brings its upgrades, until there are no more",
        R"({"Player": {"Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1, "LimitBreakCnt": 5},
            {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 6001, "Grade": 1, "UpgradeCnt": 30, "LimitBreakCnt": 5},
            {"StockIdx": 103, "UniqueIdx": 103, "WeaponId": 6001, "Grade": 1}]}})",
        [](DataManager& hub) { return hub.SendWeaponLimitBreak(101, {Weapon(hub, 102)}); },
        "Weapons 101 UpgradeCnt 0 > 30, Weapons 102 gone, Missions WeaponLimitBreak 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendWeaponLimitBreak(101, {Weapon(hub, 103)}); }},
    {"api/spirit/SpiritUpgrade", "a stub and a crumb", Spirits,
        [](DataManager& hub) { return hub.SendSpiritUpgrade(201, {{1, 1}, {3, 1}}); },
        "Spirits 201 Lv 1 > 9, Spirits 201 DispExp 0 > 50, Spirits 201 NextExp 50 > 100, SpiritMaterials 1 CurrentCnt "
        "9 > 8, SpiritMaterials 3 CurrentCnt 9 > 8, BasicItems 40 ItemCount 5000 > 4915, Missions SpiritUpgradeSuccess "
        "1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendSpiritUpgrade(201, {{3, 10}}); }},
    {"api/spirit/SpiritLimitBreak", "its twin is spent", Spirits,
        [](DataManager& hub) { return hub.SendSpiritLimitBreak(201, {Spirit(hub, 202)}); },
        "PartyExtras 1 SpiritUniqueIdx 202 > 0, Spirits 201 LimitBreakCnt 0 > 1, Spirits 202 gone, Missions "
        "SpiritLimitBreak 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendSpiritLimitBreak(201, {Spirit(hub, 201)}); }},
    {"api/spirit/SpiritEvolution", "one step", Spirits,
        [](DataManager& hub) { return hub.SendSpiritEvolution(201, 1); },
        "Spirits 201 EvolutionCnt 0 > 1, Monoliths 180001 CurrentCnt 4 > 1, BasicItems 40 ItemCount 5000 > 4000, "
        "Missions SpiritEvolutionForThreeStar 1 Count 0 > 1",
        [](DataManager& hub) { return hub.SendSpiritEvolution(201, 3); }},
    {"api/spirit/SpiritAddMaxLv", "two levels more to go", Spirits,
        [](DataManager& hub) { return hub.SendSpiritAddMaxLv(201, 1, 2); },
        "Spirits 201 AddMaxLvCount 0 > 2, SpiritAddMaxLvMaterials 1 CurrentCnt 2 > 0, BasicItems 40 ItemCount 5000 > "
        "4000",
        [](DataManager& hub) { return hub.SendSpiritAddMaxLv(201, 1, 3); }},
    {"api/MagicStone/MagicStoneSet", "a stone changes hands, the giving weapon first", Weapons,
        [](DataManager& hub) { return hub.SendMagicStoneSet({Stones(102, {0, 0}), Stones(101, {210001, 210002})}); },
        "Weapons 101 MagicStoneIds [0,0] > [210001,210002], Weapons 102 MagicStoneIds [210001,0] > [0,0]",
        [](DataManager& hub) { return hub.SendMagicStoneSet({Stones(103, {210001, 0})}); }},
};

} // namespace

COMMAND_CASES(Gear, Cases)

class RefusalTest : public CommandTest
{
protected:
    // Sends the wishes one after another to the same hub and names the one that wasn't refused.
    // They share the player's data, so a wish that went through by mistake could also spoil the
    // result of those after it.
    void ExpectRefused(const std::vector<std::pair<const char*, CommandCase::Call>>& wishes)
    {
        for (const auto& [name, send] : wishes)
        {
            Finish(send(*_hub));
            EXPECT_EQ(LastResCode(), Server::ResCodeRefused) << name;
        }
    }
};

// All of it could be paid.
TEST_F(RefusalTest, NothingGrowsBeyondItsLimitsNorWithWhatIsNoTwin)
{
    // Each limit has gear that stands right at it: weapon 101 with ten upgrades and no broken
    // limit, Spirit 201 at level 20, Spirit 202 with five broken limits and Spirit 203 with nine
    // added levels. Spirit 204 is of another kind and rarer, and 205 is like 203 but has evolved
    // once. Whoever changes a limit has to move these numbers along with it.
    Begin(
        R"({"Player": {"Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1, "UpgradeCnt": 10}],
        "Spirits": [{"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40003, "Lv": 20, "NextExp": 50, "AddMaxLvCount": 0},
            {"StockIdx": 202, "UniqueIdx": 202, "SpiritId": 40003, "Lv": 1, "NextExp": 50, "LimitBreakCnt": 5},
            {"StockIdx": 203, "UniqueIdx": 203, "SpiritId": 40003, "Lv": 1, "NextExp": 50, "AddMaxLvCount": 9},
            {"StockIdx": 204, "UniqueIdx": 204, "SpiritId": 40004, "Lv": 1, "InitRarityWhenAcquisition": 4},
            {"StockIdx": 205, "UniqueIdx": 205, "SpiritId": 40003, "Lv": 1, "NextExp": 50, "EvolutionCnt": 1}],
        "BasicItems": [{"ItemId": 40, "ItemCount": 90000}],
        "WeaponMaterials": [{"MaterialId": 1, "CurrentCnt": 50}, {"MaterialId": 2, "CurrentCnt": 50}],
        "SpiritMaterials": [{"MaterialId": 1, "CurrentCnt": 9}],
        "SpiritAddMaxLvMaterials": [{"MaterialId": 1, "CurrentCnt": 9}]}})");
    // The wish for Spirit 203 asks for two more levels on top of nine, which makes eleven where
    // ten are allowed. One more would still fit, so the whole amount has to be checked and not
    // just the count so far.
    ExpectRefused({
        {"ten upgrades before a limit is broken",
            [](DataManager& hub) { return hub.SendWeaponUpgrade(101, 11, false, nullptr); }},
        {"another kind of weapon", [](DataManager& hub) { return hub.SendWeaponLimitBreak(101, {Weapon(hub, 1)}); }},
        {"a Glim at its highest level", [](DataManager& hub) { return hub.SendSpiritUpgrade(201, {{1, 1}}); }},
        {"the fifth limit was the last one",
            [](DataManager& hub) { return hub.SendSpiritLimitBreak(202, {Spirit(hub, 203)}); }},
        {"ten lamp glasses are the most", [](DataManager& hub) { return hub.SendSpiritAddMaxLv(203, 1, 2); }},
        {"another kind of Glim", [](DataManager& hub) { return hub.SendSpiritLimitBreak(203, {Spirit(hub, 204)}); }},
        {"a twin that has grown", [](DataManager& hub) { return hub.SendSpiritLimitBreak(203, {Spirit(hub, 205)}); }},
        {"too rare to go", [](DataManager& hub) { return hub.SendSpiritDismantle({Spirit(hub, 204)}); }},
    });
}

// Gear that a rescue under way has with it can be neither changed nor spent until the event is
// over.
TEST_F(RefusalTest, WhatIsDownTheShaftStaysAsItIs)
{
    // Weapon 101, trinket 301 and Spirit 201 are named in the rescue's party. Weapon 102 isn't, so
    // it can ask for 101 as its twin and be refused for the twin's sake alone.
    Begin(R"({"Today": "2026-12-16 12:00:00 +09:00", "Player": {
        "Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1, "MagicStoneIds": [0, 0]},
            {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 6001, "Grade": 1, "MagicStoneIds": [0, 0]}],
        "Spirits": [{"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40003, "Lv": 1, "InitRarityWhenAcquisition": 3}],
        "Accessorys": [{"StockIdx": 301, "UniqueIdx": 301, "AccessoryId": 70001}],
        "MagicStoneDatas": [{"MagicStoneId": 210001, "Count": 1}],
        "RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 2, "RescueChallengeInfo": {
            "PartyExtraData": {"PartyNo": 1, "SpiritUniqueIdx": 201},
            "PartyCharaDatas": [{"PartyNo": 1, "CharaId": 11010, "StyleId": 1101000, "WeaponUniqueIdx": 101,
                "AccessoryUniqueIdx": 301}]}}}})");
    ExpectRefused({
        {"a place for Sea Glass", [](DataManager& hub) { return hub.SendMagicStoneSet({Stones(101, {210001, 0})}); }},
        {"scrap", [](DataManager& hub) { return hub.SendDismantleData({Weapon(hub, 101)}, {}); }},
        {"a twin", [](DataManager& hub) { return hub.SendWeaponLimitBreak(102, {Weapon(hub, 101)}); }},
        {"sold",
            [](DataManager& hub) { return hub.SendDismantleData({}, {Shared::GetAccessoryData(&hub.User(), 301)}); }},
        {"crumbs", [](DataManager& hub) { return hub.SendSpiritDismantle({Spirit(hub, 201)}); }},
    });
    // Only the date moves on; the rescue is still in the player's data. The same dismantling that
    // was refused before now goes through, so it was the time that held it back and not the
    // weapon.
    PutServer(R"({"Today": "2026-12-29 12:00:00 +09:00"})");
    Finish(_hub->SendDismantleData({Weapon(*_hub, 101)}, {}));
    EXPECT_EQ(LastResCode(), 1) << "the last bells have come up";
}

TEST_F(CommandTest, AGlimThatIsTakenApartLeavesSomething)
{
    Begin(Spirits);
    // Adds up all Spirit materials, so the test needn't know which of them comes out or how many.
    const auto count = [this]
    {
        int64_t crumbs = 0;
        for (const auto& material : _hub->User().SpiritMaterials)
            crumbs += material->CurrentCnt;
        return crumbs;
    };
    // Counted before the dismantling, as the fixture already holds 18 of them, nine of each kind.
    const int64_t before = count();
    Finish(_hub->SendSpiritDismantle({Spirit(*_hub, 201)}));
    EXPECT_GT(count(), before);
}

// What is drawn differs from time to time.
static const CommandCases Drawn{"api/MagicStone/Generate", "api/MagicStone/Recycle"};
class StoneTest : public CommandTest
{
};

// Rolls two stones for gold and melts three others into a new one. The two refusals in between
// must not use up anything, since the same three windows are melted afterwards.
TEST_F(StoneTest, StonesAreRolledAndMelted)
{
    Begin(Weapons);
    // The amounts match the fixture: three windows that lie free, and one bottle that sits in
    // weapon 102. Naming the bottle three times asks for more than there is.
    const auto window = Stone(210002, 3), bottle = Stone(210001, 1);
    EXPECT_FALSE(IsSuccess(Fetch(_hub->SendMagicStoneRecycle(92000001, {bottle, bottle, bottle}))))
        << "there is one, and it is set into a weapon";

    const auto rolled = Fetch(_hub->SendMagicStoneGenerate(92000001, 2));
    ASSERT_TRUE(IsSuccess(rolled));
    EXPECT_EQ(rolled->GetItemList.size(), 2u);
    // Two stones at 100 each take the gold from 5000 to 4800.
    EXPECT_EQ(GetGold(&_hub->User()), 4800);

    // The stones are the right number but not rare enough for this recipe, so counting them isn't
    // enough to let it pass.
    EXPECT_FALSE(IsSuccess(Fetch(_hub->SendMagicStoneRecycle(92000005, {window, window, window}))))
        << "that one melts what is rarer, and brings it";
    const auto melted = Fetch(_hub->SendMagicStoneRecycle(92000001, {window, window, window}));
    ASSERT_TRUE(IsSuccess(melted));
    const auto& items = melted->GetItemList;
    ASSERT_FALSE(items.empty());
    // The rarity of the new stone is luck, so it is looked up in the master data and the expected
    // count follows from it: above rarity 1 the stone comes alone, otherwise there is a second
    // item with it. The stone has to be the first of the items.
    const auto stone = MasterdataAccessor::Instance().Get<MstMagicStoneRecord>().Get(items[0]->ItemId);
    EXPECT_EQ(items.size(), stone->RarityId > 1 ? 1u : 2u) << "sand comes with a stone that is no better";
}

TEST_F(StoneTest, ASlotTakesOnlyItsOwnKind)
{
    constexpr int64_t Guard = 2, Bottle = 210001, Drops = 210007; // the bottle makes stronger, the drops guard
    // Put in place before Begin, this one row is the whole slot table, so the kind that a slot
    // takes doesn't depend on the real data.
    PutTables(std::vector<MstWeaponStoneSlotInfoRecord>{{.Id = 1, .SubId = 1, .TargetCategoryId = Guard}});
    // Five of each stone are there, so a refusal can't come from a lack of them. Weapon 102
    // already carries the bottle that its slot wouldn't take anew.
    Begin(R"({"Player": {"Weapons": [
        {"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1, "MagicStoneIds": [0, 0]},
        {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 6001, "Grade": 1, "MagicStoneIds": [210001, 0]}],
        "MagicStoneDatas": [{"MagicStoneId": 210001, "Count": 5}, {"MagicStoneId": 210007, "Count": 5}]}})");
    // Tells only whether the whole request went through, as stones for a weapon are accepted or
    // refused together.
    const auto set = [this](int64_t weapon, List<int64_t> ids)
    {
        Finish(_hub->SendMagicStoneSet({Stones(weapon, std::move(ids))}));
        return LastResCode() == 1;
    };
    EXPECT_TRUE(set(101, {0, Drops}));
    // The slot's kind is checked for stones that are new to it. A check of all stones named would
    // lock a weapon whose older stone no longer fits.
    EXPECT_TRUE(set(102, {Bottle, Drops})) << "what is in it already may stay";
    EXPECT_FALSE(set(101, {Bottle, Drops}));
    // The drops were fine and only the bottle was wrong, yet nothing of the refused request may
    // stick: weapon 101 keeps what the first call gave it.
    EXPECT_EQ(Weapon(*_hub, 101)->MagicStoneIds, List<int64_t>({0, Drops}));
}
