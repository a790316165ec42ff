/*
 * Holds the table of fights as they are meant to go, and plays such a run from its first fight to
 * its last or to the first defeat. Runs gives the story's runs with the ranges they should keep
 * to, Trials gives short ones for a single coat, and Play takes either kind. Play keeps one party
 * for the whole run: each fight gets a clone of it, and wounds and flasks are copied back
 * afterwards. The master data must be loaded first, as the table, the place of a fight and the
 * number of flasks all depend on it.
 */
#include "tools/fights/Balance.hpp"

#include "data/rules/common/Find.hpp"
#include "records/master/battle.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "stage/FightOrder.hpp"

#include <stdexcept>

namespace App::Balance
{

namespace
{

// All floors of a layer by the same crew, of the level that is meant for each: it has no flasks, only what lies about
// there.
Run GoDown(const char* name, int64_t layerId, Range lostWithCare, Range lostCarelessly, Range lostUntouched)
{
    constexpr double LiesAbout = 0.15; // of everybody's hit points, before each fight
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    // The name is kept as a bare pointer, so it must live at least as long as the run, as a string
    // literal does. The 0 at the end is the number of flasks.
    Run run{name, {}, lostWithCare, lostCarelessly, lostUntouched, 0};
    // A floor with two battles gives two fights, both for a crew of that floor's target level, and
    // a floor without any gives none. They stand in the order of the floors and then of the battle
    // table, which matters because Play carries wounds from one to the next. Whether the list is
    // empty is asked before the fight is added: the first fight gets a rest of 0, since the crew
    // comes in whole, and the later ones get 0.15.
    for (const MstRescueLayerFloorRecord& floor : master.Get<MstRescueLayerFloorRecord>().Each(layerId))
        for (const MstDungeonEventBattleRecord& battle : master.Get<MstDungeonEventBattleRecord>())
            if (battle.DungeonId == floor.DungeonId)
                run.Fights.push_back({std::to_string(floor.FloorIdx) + ", " + battle.Name, battle.EnemySetId, battle.Lv,
                    floor.ExpBonusTargetLv, {2, 4}, {}, run.Fights.empty() ? 0 : LiesAbout});
    return run;
}

// Where it is fought says what capsizes somebody there.
Ref<const MstBattleSettingRecord> GetSetting(int64_t enemySetId)
{
    // Stands in for the place when an enemy set is in neither table, so that such a fight still
    // has a setting.
    constexpr int64_t AlderWood = 1;
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto dungeons =
        FindBy(master.Get<MstDungeonEventBattleRecord>(), &MstDungeonEventBattleRecord::EnemySetId, enemySetId);
    const auto quests = FindBy(master.Get<MstQuestBattleRecord>(), &MstQuestBattleRecord::EnemySetId, enemySetId);
    // The dungeon table goes first: an enemy set that is in both tables is fought by the dungeon's
    // setting.
    return master.Get<MstBattleSettingRecord>().Get(dungeons ? dungeons->BattleSettingId
            : quests                                         ? quests->BattleSettingId
                                                             : AlderWood);
}

// Only on a map are there flasks.
bool IsWithoutWay(const Run& run)
{
    // A single fight is not enough, since a run of one may also lie on a map; its enemy set must
    // be among the quest battles too. The size is asked first, so front() is not reached for an
    // empty run.
    return run.Fights.size() == 1
        && FindBy(MasterdataAccessor::Instance().Get<MstQuestBattleRecord>(), &MstQuestBattleRecord::EnemySetId,
            run.Fights.front().EnemySetId);
}

} // namespace

// The table is built on the first call, because GoDown reads the floors from the master data.
// Later calls return the same list, so data that is loaded or changed after the first call no
// longer alters it. The reference stays good until the program ends.
const std::vector<Run>& Runs()
{
    // Coats: three of them come along as guests, while Gorm is named here only to be left at home
    // in The Front Seat.
    constexpr int64_t Gorm = 1101100, Nettie = 1101300, Orla = 1101500, Lambert = 1101600;
    // In a fight the enemy set is followed by the foes' level, the crew's level and the turns for
    // each member: "crab, two gulls" sets foes of level 2 against a crew of level 3 for three to
    // five turns. After the fights come the losses with care, carelessly and untouched. A guest is
    // named only in the fight where they join, since Play keeps them for the rest of the run. The
    // flags at the end go by position, so a row that needs a later one must spell out the flasks
    // before it.
    static const std::vector<Run> All{
        {"Alder Stair",
            {{"crab, trainee", 10000211, 1, 1, {2, 3}}, {"crab, gull", 10000212, 1, 1, {2, 3}},
                {"root, trainee", 10000213, 2, 2, {2, 4}}},
            {0, 0}, {0, 12}, {0, 5}},
        {"Ticket Hall", {{"crab, two gulls", 1000041, 2, 3, {3, 5}}}, {0, 0}, {0, 12}, {0, 12}},
        {"Under the Slip, Wind",
            {{"root, crab", 10000511, 4, 4, {3, 5}}, {"Overdue", 10000516, 5, 5, {4, 6}, {Nettie}, 0.5}}, {0, 6},
            {10, 25}, {10, 25}},
        {"Under the Slip, Fire",
            {{"root, crab", 10000511, 4, 4, {3, 5}}, {"Overdue", 10000517, 5, 5, {4, 6}, {Nettie}, 0.5}}, {0, 6},
            {10, 25}, {10, 25}},
        {"The Front Seat", {{"two gulls", 20000112, 6, 8, {3, 5}}}, {0, 5}, {0, 10}, {0, 15}, 3, false, false, Gorm},
        {"Kiln Row",
            {{"two cats", 10010211, 6, 7, {2, 4}, {Nettie}}, {"cat, gull", 10010212, 6, 7, {2, 4}},
                {"root, cat", 10010213, 7, 8, {2, 4}}, {"crab, two cats", 10010214, 7, 8, {2, 4}}},
            {0, 5}, {60, 80}, {10, 22}},
        {"Seventh Kiln",
            {{"two cats, gull", 10010311, 7, 9, {2, 4}, {Nettie}}, {"root, cat", 10010312, 7, 9, {2, 5}},
                {"Kiln Warden", 10010316, 10, 10, {5, 8}, {}, 0.5}},
            {0, 5}, {65, 85}, {60, 80}},
        GoDown("Bellrope Shaft, Ankle Deep", 20101, {0, 15}, {10, 40}, {20, 50}),
        GoDown("Bellrope Shaft, Knee Deep", 20102, {0, 15}, {5, 40}, {10, 40}),
        GoDown("Bellrope Shaft, Hat Deep", 20103, {0, 15}, {10, 40}, {10, 40}),
        {"Siphon Cave, the Gulp",
            {{"cat, gull", 10010212, 13, 17, {3, 4}, {Nettie}}, {"root, cat", 10010312, 13, 17, {4, 5}}}, {0, 0},
            {0, 0}, {0, 0}, 0, true},
        {"Siphon Cave, the Hiccup, without the two who wait",
            {{"root, gull", 10010222, 17, 25, {4, 5}, {Nettie}}, {"Contrary, gull", 10010322, 18, 25, {5, 6}}}, {0, 15},
            {0, 15}, {0, 15}, 0, true},
        {"The Wings",
            {{"two Understudies", 10020211, 12, 13, {3, 4}, {Nettie, Orla}},
                {"Heckler, Understudy", 10020212, 12, 13, {3, 4}},
                {"Understudy, Heckler, Limelight", 10020217, 13, 13, {3, 4}}},
            {0, 5}, {10, 25}, {10, 25}},
        {"The House, the Gallery",
            {{"two Hecklers", 10020511, 14, 15, {3, 4}, {Nettie, Orla}},
                {"Heckler, Limelight, Understudy", 10020513, 13, 15, {3, 5}},
                {"the Gallery", 10020516, 16, 16, {5, 7}, {}, 0.5}},
            {0, 5}, {30, 50}, {5, 20}},
        {"The House, the Curtain",
            {{"two Hecklers", 10020511, 14, 15, {3, 4}, {Nettie, Orla}},
                {"Heckler, Limelight, Understudy", 10020513, 13, 15, {3, 5}},
                {"the Curtain", 10020517, 16, 16, {5, 9}, {}, 0.5}},
            {0, 5}, {45, 70}, {15, 30}},
        {"Kiln Row by night",
            {{"three cats", 10010221, 16, 18, {2, 4}, {Nettie, Orla}}, {"root, gull", 10010222, 16, 18, {2, 4}},
                {"Contrary, cat", 10010223, 17, 18, {2, 5}}, {"two crabs, cat", 10010224, 17, 18, {2, 4}}},
            {0, 5}, {90, 100}, {65, 95}},
        {"Seventh Kiln by night",
            {{"two cats, root", 10010321, 18, 19, {3, 5}, {Nettie, Orla}}, {"Contrary, gull", 10010322, 18, 19, {3, 5}},
                {"Kiln Warden", 10010326, 17, 19, {3, 6}, {}, 0.5}},
            {0, 5}, {80, 100}, {55, 85}},
        {"Ash Jetty in a swell",
            {{"Storm Crab, gull", 10010131, 16, 19, {2, 4}, {Nettie, Orla}},
                {"gulls, Storm Crab", 10010134, 17, 19, {3, 5}}, {"a great crab", 10010136, 21, 19, {2, 5}},
                {"who keeps the jetty", 10010137, 20, 19, {2, 5}, {}, 0.5}},
            {0, 5}, {15, 45}, {5, 20}},
        {"Kiln Row in a swell",
            {{"cat, Storm Crab", 10010231, 18, 21, {2, 4}, {Nettie, Orla}},
                {"Storm Crab, gulls", 10010232, 18, 21, {3, 5}}, {"root, two cats", 10010234, 18, 21, {3, 5}}},
            {0, 5}, {0, 20}, {0, 20}},
        {"Seventh Kiln in a swell", {{"Kiln Warden, cat", 1001033, 19, 22, {6, 8}, {Nettie, Orla}}}, {0, 10}, {50, 80},
            {20, 50}},
        {"Eighth Kiln", {{"Kiln Warden, two cats", 1001073, 21, 25, {6, 10}, {Nettie, Orla}}}, {0, 10}, {85, 100},
            {65, 90}},
        {"Warm Wall", {{"three cats", 1001213, 18, 19, {2, 5}, {Nettie, Orla}}}, {0, 0}, {0, 5}, {0, 5}},
        {"The Wings by night",
            {{"Understudies, Ghost Light", 10020221, 16, 21, {3, 6}, {Nettie, Orla}},
                {"Hecklers, Understudy", 10020222, 16, 21, {3, 5}},
                {"Understudy, Heckler, Limelight", 10020227, 17, 21, {2, 5}}},
            {0, 5}, {10, 40}, {0, 15}},
        {"The Dock by night", {{"Claque, two Hecklers", 1002042, 19, 22, {4, 7}, {Nettie, Lambert}}}, {0, 5}, {0, 15},
            {0, 20}},
        {"The House by night, the Gallery",
            {{"Hecklers, Understudy", 10020521, 19, 23, {3, 6}, {Nettie, Orla}},
                {"Contrary, Ghost Light", 10020522, 19, 23, {3, 4}},
                {"the Gallery", 10020526, 20, 23, {4, 7}, {}, 0.5}},
            {0, 5}, {0, 15}, {0, 15}},
        {"The House by night, the Curtain",
            {{"Hecklers, Understudy", 10020521, 19, 23, {3, 6}, {Nettie, Orla}},
                {"Contrary, Ghost Light", 10020522, 19, 23, {3, 4}},
                {"the Curtain", 10020527, 20, 23, {4, 8}, {}, 0.5}},
            {0, 5}, {0, 15}, {0, 15}},
        {"The Dock by night, from the top", {{"Understudies, Limelight", 10020422, 19, 22, {4, 7}, {Nettie, Lambert}}},
            {0, 5}, {0, 15}, {0, 15}},
        {"The House by night, if Tarry leads", {{"two Understudies", 100205231, 19, 23, {3, 6}, {Nettie, Orla}}},
            {0, 5}, {0, 15}, {0, 15}},
        {"The House by night, if Gorm leads", {{"three Hecklers", 100205232, 19, 23, {3, 6}, {Nettie, Orla}}}, {0, 5},
            {0, 15}, {0, 15}},
        {"The House by night, if Isaura leads", {{"Limelights, Understudy", 100205233, 19, 23, {3, 6}, {Nettie, Orla}}},
            {0, 5}, {0, 15}, {0, 15}},
        {"Deep Stair, Sevenkilns", {{"two Kiln Wardens", 1001082, 19, 24, {7, 11}, {Nettie, Orla}}}, {0, 10}, {60, 100},
            {60, 100}},
        {"Deep Stair, Ovation", {{"the Gallery, the Curtain", 1002102, 21, 27, {7, 12}, {Nettie, Orla}}}, {0, 15},
            {30, 60}, {50, 80}},
        {"Stage Door in a swell", {{"Storm Crab, two Hecklers", 1002013, 20, 22, {3, 6}, {Nettie, Orla}}}, {0, 5},
            {0, 20}, {0, 15}},
        {"The Wings in a swell",
            {{"Understudy, Storm Crab", 10020231, 18, 23, {3, 5}, {Nettie, Orla}},
                {"Hecklers, Storm Crab", 10020232, 18, 23, {3, 5}},
                {"Understudy, Heckler, Limelight", 10020237, 18, 23, {3, 5}}},
            {0, 5}, {20, 50}, {0, 20}},
        {"The Dock in a swell", {{"Understudies, Trapdoor", 1002043, 20, 23, {4, 8}, {Nettie, Orla}}}, {0, 5}, {25, 50},
            {20, 45}},
        {"The House in a swell", {{"the Gallery, Limelight", 1002053, 21, 24, {6, 9}, {Nettie, Orla}}}, {0, 5},
            {50, 80}, {0, 25}},
        {"Matinée", {{"both ferries", 1002083, 18, 25, {6, 9}, {Nettie, Orla}}}, {0, 5}, {0, 20}, {0, 25}},
        {"Late Show", {{"Kiln Warden, the Curtain", 1002093, 20, 26, {8, 12}, {Nettie, Orla}}}, {0, 5}, {20, 50},
            {75, 100}},
        {"Stage Door, wild", {{"Looking Glass, Understudy", 1002014, 24, 27, {4, 7}, {Nettie, Orla}}}, {0, 5}, {0, 20},
            {5, 25}},
        {"The Wings, wild",
            {{"two Understudies", 10020241, 23, 28, {4, 7}, {Nettie, Orla}},
                {"Claque, Understudy", 10020242, 23, 28, {3, 6}},
                {"Understudy, Heckler, Limelight", 10020247, 24, 28, {3, 6}}},
            {0, 10}, {20, 45}, {5, 30}},
        {"The Dock, wild", {{"the Critic, Understudy", 1002044, 25, 29, {5, 8}, {Nettie, Orla}}}, {0, 10}, {5, 35},
            {10, 40}},
        {"The House, wild", {{"Balcony, Side Drape", 1002054, 27, 30, {7, 10}, {Nettie, Orla}}}, {0, 15}, {0, 20},
            {35, 65}},
        {"Old Swell at the wall", {{"Old Swell", 4014, 15, 20, {20, 30}, {Nettie, Orla}}}, {0, 5}, {80, 100}, {80, 100},
            0, false, true},
        {"a Herald at the wall", {{"Herald", 4017, 20, 25, {15, 22}, {Nettie, Orla}}}, {10, 30}, {80, 100}, {80, 100},
            0, false, true},
    };
    return All;
}

// These runs leave all their ranges at zero, so they say nothing about how a fight should go. The
// fights have no names either; the name of the run tells them apart.
std::vector<Run> Trials(int64_t styleId)
{
    constexpr int64_t Nettie = 1101300, Joss = 1101400, Orla = 1101500;
    // This crew is made only to see whose coats are in it, so its level does not matter.
    const auto crew = FightOrder::MakeCrew(1);
    const bool isMember = std::ranges::any_of(
        crew->Units, [styleId](const auto& entry) { return entry.second->Style->StyleId == styleId; });
    // Nobody may stand there twice. A coat of the crew is there already, so Nettie comes as the
    // guest instead. From outside the crew, Orla gives Orla and Joss, and Joss gives Joss and
    // Orla.
    const int64_t first = isMember ? Nettie : styleId, second = styleId == Orla ? Joss : Orla;
    // In the Ticket Hall a coat of the crew needs no guest, so the crew fights alone; a coat from
    // outside joins it there.
    return {{"Ticket Hall", {{"", 1000041, 3, 3, {}, isMember ? std::vector<int64_t>() : std::vector{first}}}},
        {"Overdue, Wind", {{"", 10000516, 5, 5, {}, {first}}}}, {"Overdue, Fire", {{"", 10000517, 5, 5, {}, {first}}}},
        {"Seventh Kiln", {{"", 10010311, 7, 9, {}, {first}}}},
        {"Kiln Warden", {{"", 10010316, 10, 10, {}, {first, second}}}}};
}

// The run needs at least one fight, as the first one sets the level at which the crew is made. The
// result tells a defeat from a win by IsWon, and its Turns end with the fight that was lost.
Result Play(UnseenFights& fights, const Run& run, UnseenFights::Care care, uint64_t seed, const Hand& hand)
{
    constexpr size_t Herbs = 2; // on each map that asks for flasks
    Result result;
    // The crew is made once, before the loop, so that whatever a fight costs is still missing in
    // the next. A lone quest fight gets no flasks, whatever the run says.
    const auto party = FightOrder::MakeCrew(run.Fights.front().CrewLevel, IsWithoutWay(run) ? 0 : run.Flasks);
    std::erase_if(party->Units, [&run](const auto& entry) { return entry.second->Style->StyleId == run.StaysAtHome; });
    for (const Fight& fight : run.Fights)
    {
        // Guests of earlier fights are in the party by now and rise to the new level with the
        // others. Those who join in this fight are made at that level further down.
        for (const auto& [position, unit] : party->Units)
            unit->Chara->Lv = fight.CrewLevel;
        fights.Rest(*party, fight.Rest);
        // A defeat ends the run, so the turns noted so far count the fights won. In a run of four,
        // each flask gets one more before the second and the third fight, and none before the
        // first or the fourth.
        if (const size_t won = result.Turns.size(); won > 0 && won <= Herbs)
            for (const auto& flask : party->SupportItem.Items)
                ++flask->Current;
        // Drinking comes after the rest and the herbs, so it starts from what those gave back and
        // can use the flask they filled.
        if (care == UnseenFights::Care::Untouched)
            fights.Drink(*party);
        // Guests come after the rest and the drinking, so neither is spent on somebody who has
        // only just arrived.
        for (size_t i = 0; i < fight.Guests.size(); ++i)
        {
            // The first guest stands at Main4 and the second at the value after it. A guest in a
            // later fight begins at Main4 again and would take the place of whoever stands there.
            const auto place = MstPartyUnitPositionEnum(int32_t(MstPartyUnitPositionEnum::Main4) + int32_t(i));
            // MakeCrew gives a whole crew with the guest in it; only the unit at the guest's place
            // is taken over, so the others keep their wounds.
            party->Units[place] = FightOrder::MakeCrew(fight.CrewLevel, 0, fight.Guests[i], place)->Units[place];
        }
        const auto setting = MakeRef<BattleBasicData>();
        // The fight works on a clone. Nothing of it reaches the party but what is copied back
        // below, so anything else that should last through a run has to be added there.
        setting->PartyData = party->CloneBattlePartyData();
        setting->MstBattleSettingRecord = GetSetting(fight.EnemySetId);
        setting->EnemySetDatas = {EnemySetData::CreateDummyBattle(fight.EnemySetId)};
        setting->EnemySetDatas.front().SetLv(fight.Level);
        if (run.IsStorm)
        {
            // The limit is set after this call, so that it replaces whatever limit the wall
            // brings.
            FightOrder::FollowTheWall(*setting);
            setting->TimeLimit = 0; // frames are long here
        }
        // All three are written for each fight: an escape switches them on together, any other run
        // switches them off.
        setting->InvalidRandomDamage = setting->InvalidRandomTurn = setting->InvalidLevelCorrect = run.IsEscape;

        // Each fight takes the next seed: a run of three that starts at 7 plays with 7, 8 and 9.
        // The same run, care, seed and hand therefore hand on the same seeds again.
        const auto outcome = fights.Play(setting, care, seed++, hand);
        // A fight without an end has no result to judge, so the whole run is given up. The seed
        // has moved on by now, and seed - 1 is the one that plays this fight again.
        if (!outcome.IsOver)
            throw std::runtime_error(fight.Name + " never ends, with seed " + std::to_string(seed - 1));
        // This comes before the look at who won, so that a lost fight is counted among the begun
        // ones.
        result.Turns.push_back(outcome.Turns);
        // The units are matched by position, and one that the fight's party does not have keeps
        // the status it had.
        for (const auto& [position, unit] : party->Units)
            if (const auto fought = setting->PartyData->Units.find(position); fought != setting->PartyData->Units.end())
                unit->Status = fought->second->Status;
        party->SupportItem = setting->PartyData->SupportItem;
        // IsWon is still false here, and what was noted for the earlier fights goes back with it.
        if (!outcome.IsWon)
            return result;
    }
    // Reached only when no fight was lost.
    result.IsWon = true;
    return result;
}

} // namespace App::Balance
