// Might: the one number by which characters, their gear and enemies are compared.
#pragma once
#include "core/App.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/battle_names.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

// How much each thing counts. A battle scene may bring its own.
struct MightCoefficients
{
    float A = 1.0f; // hit points
    float B = 1.5f; // defence
    float C = 1.5f; // accuracy, evasion and agility
    float D = 1.0f; // movement
    float E = 1.0f;
    float F = 10.0f; // overdrive
    float G = 1.0f; // what the skills of a turn do
    float H = 100.0f; // critical hits
    float I = 300.0f; // each evolution of the spirit
};
inline MightCoefficients MightCoef;

// What a might is measured for: a quest or an event.
struct MightSetting
{
    int32_t Level = 0; // recommended; below 1 levels don't matter
    MstAttributionEnum RecommendedAttribution1{}; // element
    List<MstAttributionEnum> RecommendedAttribution2; // kinds of blow
    int64_t WeaponPlaceBonusSetId = 0;
    int64_t EventId = 0; // of a wall defence

    bool operator==(const MightSetting&) const = default;
};

struct MightValues
{
    int64_t MaxHp = 0, Defense = 0, Agility = 0, Accuracy = 0, Evasion = 0, Move = 0, OverDrivePower = 0;
    int64_t Attack = 0, BattlePoint = 0;
    int64_t CriticalDamage = 0, Critical = 0; // per ten thousand

    // Only who fights for the player has these.
    int32_t Level = 0;
    MstAttributionEnum MagicAttribution{}, WeaponAttribution{};
    const PlayerStyleData* Style = nullptr;
    const WeaponData* Weapon = nullptr;
    const SpiritData* Spirit = nullptr;
};
FixedValueInt64 CalcMight(
    const MightValues& values, const QueryContext& context = {}, const MightSetting* setting = nullptr);

// What the element of a weapon adds where another is recommended; per ten thousand.
int64_t GetWeaponEffect(MstAttributionEnum weapon, MstAttributionEnum recommended, const MasterdataAccessor& master);
// What abilities that raise a status in exchange take from the accuracy; 0 for all others.
int64_t GetAccuracyDown(MstAbilityEffectEnum effect);

constexpr int64_t WholeRate = 10'000; // rates are per ten thousand: this one changes nothing
// A rate as a factor: its last two digits don't count.
constexpr FixedValueInt64 FactorOf(int64_t rate) { return FixedValueInt64::OfHundredths(rate / 100); }

} // namespace App
