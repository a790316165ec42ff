/*
 * Turns a line of words into the setting of a battle. Read goes through the words once: many write
 * straight into the setting, while level, crew, flasks, guest, field, alone and ready wait in
 * locals until all words are known. Only then come the level of the enemies, the field, the party
 * and what is done to the party, in that order. The other functions fill in a whole kind of battle
 * or build the members of a party.
 */
#include "stage/FightOrder.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/user/CharaStatusDataExtensions.hpp"
#include "hub/party/ClientParties.hpp"
#include "records/master/battle.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/player_style.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"

#include <functional>
#include <sstream>
#include <stdexcept>

namespace App
{

namespace
{

void FollowTheChallenge(BattleBasicData& setting)
{
    // Takes the first record of the table, so there has to be at least one.
    const auto& day = *Master().Get<MstSeasonChallengeBattleSettingRecord>().begin();
    setting.BossHpInfo = BattleBasicData::BossHpInfoType::TotalDamage;
    setting.TurnLimit = day.TurnLimit;
    setting.BattleSeasonChallengeData = {.EventId = day.Id,
        .DayOfWeek = day.DayOfWeekTypeId,
        .PhaseSettingId = day.BattlePhaseSettingId,
        .ScorePre = 500};
}

void ComeToTheRescue(BattleBasicData& setting)
{
    using enum BattleRescueData::RescueEffectType;
    BattleRescueData& rescue = setting.BattleRescueData.emplace();
    int64_t count = 0;
    for (const MstRescueItemRecord& item : Master().Get<MstRescueItemRecord>())
    {
        ++count;
        // The count starts at 1 and is also the value of the effect: the first item gives Treasure
        // with 1, the second Proof with 2, the third Treasure with 3.
        rescue.AddRescueEffect(count % 2 == 0 ? Proof : Treasure, item.Title, count);
    }
}

int64_t FindFlask()
{
    for (const MstItemPartySupportRecord& item : Master().Get<MstItemPartySupportRecord>())
        if (item.SupportType == MstItemPartySupportTypeEnum::HpRecovery)
            return item.Id;
    // Reached when no item restores health; the caller then gets 0 as the id.
    return 0;
}

void MakeReady(BattleBasicData& setting)
{
    constexpr int32_t Much = 100'000;
    constexpr int64_t Strokes = 3, Always = 10'000;
    // Goes through the units of the party, so PartyData must be set before this is called.
    for (auto& [position, unit] : setting.PartyData->Units)
    {
        unit->Status->OverDrivePoint = Much;
        SetExtraPoint(*unit->Status, MstBattleExtraPointTypeEnum::BurstSlash, Strokes);
    }
    setting.InvalidMoveRange = true; // nobody is out of reach
    setting.InitialStatusEffects.push_back(
        {.StatusType = MstCharaStatusTypeEnum::SpellRate, .AddValue = Always, .Turn = 99});
}

} // namespace

void FightOrder::FollowTheWall(BattleBasicData& setting)
{
    setting.VictoryConditions = BattleConstants::VictoryConditions::DefeatLeader;
    setting.UseBossDefeatProduction = setting.UseEffectiveSkill = true;
    setting.UseChainDamageSizeL = setting.IsContinuousChain = true;
    setting.BossHpInfo = BattleBasicData::BossHpInfoType::DiffHpValue;
    setting.BattleWallDefenseData.emplace().WalldefenseHelpDisplayData = MakeRef<WalldefenseHelpDisplayData>();
    const MstWdRecord& storm = *Master().Get<MstWdRecord>().begin();
    // Both limits come from the first record of the table and replace earlier ones. "turns=5 wall"
    // ends with the limit of the record, "wall turns=5" with 5.
    setting.TimeLimit = float(storm.FullBattleSeconds);
    setting.TurnLimit = storm.FullBattleTurn;
    setting.AddAbility(storm.FullAbilityId, 0, ActorGroup::Player, 0, false, 0);
}

Ref<ClientPartyUnitData> FightOrder::MakeMember(MstPartyUnitPositionEnum position, int64_t styleId, int32_t level)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // Stops here with the id in the message, as the character and the skills below are read from
    // this record.
    if (!style)
        throw std::invalid_argument("there is no coat " + std::to_string(styleId));
    // Weapon, accessory and spirit are empty objects and not null. Health is the largest 32-bit
    // number and does not depend on the level.
    return MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = position,
        .Chara = MakeRef<CharaData>(CharaData{.CharaId = style->CharaId, .Lv = level}),
        .Status = MakeRef<CharaStatusData>(CharaStatusData{.StyleId = styleId, .Hp = INT32_MAX}),
        .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = styleId, .InitRarityWhenAcquisition = 1}),
        .Weapon = MakeRef<WeaponData>(),
        .Accessory = MakeRef<AccessoryData>(),
        .BlessingSpirit = MakeRef<SpiritData>(),
        .AbilityPanels = List<Ref<AbilityPanelData>>::Empty(),
        .ClientSkillData = {.ClientSkillRecords = GetDefaultSkillRecordList(style)}});
}

Ref<ClientPartyData> FightOrder::MakeCrew(
    int32_t level, int32_t flasks, int64_t guestStyleId, MstPartyUnitPositionEnum guestPosition)
{
    using enum MstPartyUnitPositionEnum;
    constexpr int64_t Tarry = 1101000, Gorm = 1101100, Isaura = 1101200;
    const auto crew = MakeRef<ClientPartyData>();
    // The guest is listed last and skipped when its id is 0, which leaves the three fixed members.
    // Its position should differ from theirs, since a member at the same position would be
    // replaced; Read passes Main4 or Extra.
    for (const auto& [position, styleId] : {std::pair(Main1, Tarry), std::pair(Main2, Gorm), std::pair(Main3, Isaura),
             std::pair(guestPosition, guestStyleId)})
        if (styleId != 0)
            crew->Units[position] = MakeMember(position, styleId, level);
    // Works on the members already in the crew, so it follows the loop.
    crew->TakeDefaultWeapons();
    // The same number goes in twice: flasks=3 gives an entry with 3 in both places.
    if (flasks > 0)
        crew->SupportItem.Items.push_back(
            MakeRef<PartySupportItemData>(PartySupportItemData{FindFlask(), flasks, flasks}));
    return crew;
}

FightOrder FightOrder::Read(const std::string& words)
{
    using BattleConstants::EncountType;
    const MasterdataAccessor& master = Master();
    FightOrder order{.Setting = MakeRef<BattleBasicData>()};
    // Refers to the object that the order holds, so what the words below write is already in the
    // result.
    BattleBasicData& setting = *order.Setting;
    // These hold for words that are not given. A crew of 0 means the player's own party.
    int64_t field = 1, guest = 0;
    int32_t level = 1, crew = 0, flasks = 0;
    bool isAlone = false, isReady = false;
    // Words that stand alone. They act at once and in the order written, so of "first-strike
    // from-behind" the second one counts.
    const std::map<std::string, std::function<void()>> choices{
        {"first-strike", [&] { setting.EncountType = EncountType::PreemptiveAttack; }},
        {"dash", [&] { setting.ValidPreemptiveAction = true; }},
        {"from-behind", [&] { setting.EncountType = EncountType::BackAttack; }},
        {"surrounded", [&] { setting.EncountType = EncountType::SurroundingsAttack; }},
        {"waves", [&] { setting.SpawnType = BattleConstants::SpawnType::Wave; }},
        {"leader", [&] { setting.VictoryConditions = BattleConstants::VictoryConditions::DefeatLeader; }},
        {"continue", [&] { setting.ValidContinue = true; }},
        {"alone", [&] { isAlone = true; }},
        {"ready", [&] { isReady = true; }},
        {"careful", [&] { setting.UseEffectiveSkill = true; }},
        {"auto", [&] { order.IsAuto = true; }},
        {"wall", [&] { FollowTheWall(setting); }},
        {"challenge", [&] { FollowTheChallenge(setting); }},
        {"rescue", [&] { ComeToTheRescue(setting); }},
    };
    // Words with a number after an equals sign. Most replace the value before, but "ability" and
    // "shot" add one more each time they occur.
    const std::map<std::string, std::function<void(int64_t)>> values{
        {"level", [&](int64_t value) { level = int32_t(value); }},
        {"crew", [&](int64_t value) { crew = int32_t(value); }},
        {"flasks", [&](int64_t value) { flasks = int32_t(value); }},
        {"guest", [&](int64_t value) { guest = value; }},
        {"field", [&](int64_t value) { field = value; }},
        {"time", [&](int64_t value) { setting.TimeLimit = float(value); }},
        {"turns", [&](int64_t value) { setting.TurnLimit = value; }},
        {"layer", [&](int64_t value) { setting.WorldLayerId = value; }},
        {"ability", [&](int64_t value) { setting.AddAbility(value, 0, ActorGroup::Player, 0, false, 0); }},
        {"shot",
            [&](int64_t value)
            {
                setting.InitialDamages.push_back({.DamageRate = 1'000, .DispType = InitialDamage::DisplayType(value)});
            }},
        {"lesson", [&](int64_t value) { setting.Tutorial = MstTutorialTypeEnum(value); }},
    };

    std::istringstream stream(words);
    for (std::string word; stream >> word;)
    {
        // Without an equals sign this is npos, and substr then gives the whole word. A bare
        // "level" is therefore found among the values, but the second half of that condition turns
        // it away and it ends in the exception.
        const size_t equals = word.find('=');
        // A word made of digits alone is an enemy set, and each one adds another. The stream skips
        // blanks and gives no empty words, so an empty one cannot pass as a number.
        if (word.find_first_not_of("0123456789") == std::string::npos)
            setting.EnemySetDatas.push_back(EnemySetData::CreateDummyBattle(std::stoll(word)));
        else if (const auto choice = choices.find(word); choice != choices.end())
            choice->second();
        else if (const auto value = values.find(word.substr(0, equals)); value != values.end() && equals != word.npos)
            value->second(std::stoll(word.substr(equals + 1)));
        else
            throw std::invalid_argument("a fight knows no \"" + word + "\"");
    }
    // Done after the loop, so "level=20" counts for enemies named before and after it. It is the
    // level of the enemies alone; that of a made crew comes from "crew".
    for (EnemySetData& set : setting.EnemySetDatas)
        set.SetLv(level);
    setting.MstBattleSettingRecord = master.Get<MstBattleSettingRecord>().Get(field);
    // Read through FieldOf, because there may be no record for the field that was asked for.
    setting.BattleCutsceneId = FieldOf(setting.MstBattleSettingRecord, &MstBattleSettingRecord::DefaultCutsceneId);
    // The number is both switch and level: crew=30 makes members of level 30. Without it the
    // player's party is taken, and flasks have no effect. Where the guest stands depends on
    // whether this is a rescue, which is known only after all words are read.
    setting.PartyData = crew > 0
        ? MakeCrew(crew, flasks, guest,
              setting.IsRescueBattle() ? MstPartyUnitPositionEnum::Extra : MstPartyUnitPositionEnum::Main4)
        : Hub<ClientParties>()->GetClientPartyData();
    // Goes by style and keeps only units with that of the guest. In the player's own party the
    // guest must therefore name a style that is already there.
    if (isAlone)
        std::erase_if(
            setting.PartyData->Units, [&](const auto& entry) { return entry.second->Style->StyleId != guest; });
    // Comes last, so that it applies to the units that are left.
    if (isReady)
        MakeReady(setting);
    return order;
}

} // namespace App
