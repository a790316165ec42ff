/*
 * Writes one status line of a character: its name, its value and, when other parameters are given
 * to compare, the change with a coloured arrow. Initialize reads the values through GetValue,
 * formats the one to show with Write and passes the change to SetDifference.
 */
#include "kit/panels/CharacterEditParamText.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "ui/UIUtil.hpp"

#include <cstdlib>
#include <optional>

namespace App
{

HOVRA_COMPONENT(CharacterEditParamText)

namespace
{

using enum MstCharaStatusTypeEnum;

// Whether there is a value depends on the status type alone, not on the status; Initialize relies
// on this.
std::optional<int64_t> GetValue(const StatusParam& status, MstCharaStatusTypeEnum statusType)
{
    switch (statusType)
    {
    case MaxBattlePoint:
    case BattlePoint: return status.BattlePoint();
    // HitPoint is answered with the maximum, so both hit point types show the same number.
    case HitPoint: return status.GetParam(MaxHitPoint);
    case MaxHitPoint:
    case Strength:
    case Agility:
    case Critical:
    case CriticalDamage:
    case Move:
    case Guard:
    case GuardEffect:
    case OverDrivePower:
    case BarrierMaxRate:
    case SpellRate:
    case Attack:
    case Defense: return status.GetParam(statusType);
    default: return std::nullopt;
    }
}

std::string Write(MstCharaStatusTypeEnum statusType, int64_t value)
{
    const bool isPercent = statusType == CriticalDamage || statusType == GuardEffect || statusType == BarrierMaxRate
        || statusType == SpellRate;
    const bool isFixed = isPercent || statusType == Critical || statusType == Guard;
    // Fixed values are held in hundredths, so 1250 stands for 12.5; CriticalDamage gets a percent
    // sign after it, Critical does not.
    const std::string number = isFixed ? FixedValueInt64::OfHundredths(value).ToString() : std::to_string(value);
    return isPercent ? number + "%" : number;
}

} // namespace

void CharacterEditParamText::Initialize(
    MstCharaStatusTypeEnum statusType, const CharacterParameter* parameter, const CharacterParameter* newParameter)
{
    UIUtil::SetText(_text, GetDisplayName(statusType));
    // Blanked first, so that a missing parameter or an unsupported type leaves the name alone on
    // the line.
    UIUtil::SetText(_value, "");
    SetDifference(0);
    const auto now = parameter ? GetValue(parameter->GetStatusParam(), statusType) : std::nullopt;
    if (!now)
        return;
    // The second value can be read unchecked because the same type has just given a value for the
    // first.
    const int64_t next = newParameter ? *GetValue(newParameter->GetStatusParam(), statusType) : *now;
    UIUtil::SetText(_value, Write(statusType, next));
    // If Attack goes from 1200 to 1150, the line reads 1150 and the difference is -50, written as
    // 50 with the arrow for a fall.
    SetDifference(next - *now);
}

void CharacterEditParamText::SetDifference(int64_t difference)
{
    UIUtil::SetDisplay(_diffText, difference != 0);
    UIUtil::SetDisplay(_diffImage, difference != 0);
    UIUtil::SetText(_diffText, difference == 0 ? "" : std::to_string(std::abs(difference)));
    UIUtil::SetColor(_diffImage, difference > 0 ? Colour::Of(0x58B0FF) : Colour::Of(0xFF5A45));
    _diffImage->GetTransform()->SetLocalEulerAngles({0, 0, difference > 0 ? 90.0f : -90.0f});
}

} // namespace App
