// What only one kind of battle has.
#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Maths.hpp"
#include "hub/event/EscapeSettingData.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/season_challenge_names.hpp"
#include "records/user/wall_defense.hpp"

#include <algorithm>
#include <string>
#include <utility>

namespace App
{

struct BattleEscapeData
{
    bool IsDispTime = false; // whoever has come through once sees the clock
    float StartTime = 0; // of the escape's clock, in seconds
    float ItemStopTime = 0; // for which an item still holds it
    int32_t TimeLimit = 0; // until the line is here
    Vector3 PlayerPos; // on the map
    Ref<const App::EscapeSettingData> EscapeSettingData;
    Ref<const MstEscapeRecord> EscapeRecord;
    Ref<const MstEscapeDungeonSetRecord> EscapeDungeonSetRecord;
};

struct BattleRescueData
{
    enum class RescueEffectType : int32_t
    {
        Proof,
        Treasure
    };
    struct RescueEffectData
    {
        RescueEffectType Type{};
        std::string DisplayName;
        int64_t Count = 0;
    };

    List<RescueEffectData> RescueEffectList;

    void AddRescueEffect(RescueEffectType type, std::string displayName, int64_t count);
    bool IsRescueEffect() const { return !RescueEffectList.empty(); }
    List<RescueEffectData> GetRescueEffect(RescueEffectType type) const;
};

struct BattleSeasonChallengeData
{
    int64_t EventId = 0;
    MstDayOfWeekTypeEnum DayOfWeek{};
    int64_t PhaseSettingId = 0;
    int64_t ScorePre = 0; // the last score of that day of the week
    MstSeasonChallengeRankTypeEnum RankPre{};

    // The boss grows from phase to phase. The last row stands for all phases beyond it; none when there are no rows.
    Ref<const MstSeasonChallengeBattlePhaseSettingRecord> GetPhaseRecord(int64_t phaseId) const;
    int64_t GetHpRate(int64_t phaseId) const; // per ten thousand, as the next two
    int64_t GetAtkRate(int64_t phaseId) const;
    int64_t GetDefRate(int64_t phaseId) const;
    int64_t GetEffectLevel(int64_t phaseId) const;
};

struct BattleWallDefenseData
{
    int64_t EventId = 0;
    List<std::pair<int64_t, int64_t>> SpiritBonus; // spirits that count more, and how much the parties have of each
    Ref<Shared::WalldefenseHelpDisplayData> WalldefenseHelpDisplayData; // as the server last told it
    int64_t GraceCount = 0; // of all spirits
    int64_t SpecialItemCount = 0;
    int64_t SubMight = 0; // of those who stand behind
};

// What a style's next star is fought for.
struct BattleRarityBreakSetting
{
    int64_t StyleId = 0;
    int64_t RarityId = 0;
};

// ---- how it ended

struct BattleEscapeResult
{
    float BattleTime = 0; // of the escape's clock, with what an item has held
};

struct BattleSeasonChallengeResult
{
    int64_t Damage = 0; // the score
};

struct BattleWallDefenseResult
{
    Ref<Shared::WalldefenseHelpDisplayData> WalldefenseHelpDisplayData;
    int64_t Damage = 0;
    int64_t InitialDamage = 0; // of it, before the first turn
    int64_t Chain = 0;

    int64_t CharacterDamage() const { return std::clamp<int64_t>(Damage - InitialDamage, 0, Damage); }
};

} // namespace App
