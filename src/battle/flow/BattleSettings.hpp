#pragma once
#include <cstdint>

namespace App
{

// How the player wants to fight. The bar on the screen reads and writes it, and keeps it on the device.
struct BattleSettings
{
    enum class BattleSpeed : int32_t
    {
        X1,
        X1_5,
        X2,
        X3,
        Max
    };
    enum class BattleTarget : int32_t // whom everybody aims at on auto
    {
        Fast,
        Same,
        Boss,
        Max
    };
    enum class AutoOverDriveEnum : int32_t
    {
        Enable,
        EnableOnlyBoss,
        Disable,
        Max
    };
    enum class SkipOverDriveEnum : int32_t
    {
        Invalid,
        SkipAuto,
        SkipAlways,
        Max
    };

    BattleSpeed SpeedAuto{}, SpeedManual{};
    bool IsAuto = false;
    bool IsBossAuto = false; // also against a boss
    bool IsAutoAfter = false; // it was on before a boss came, and is again after the fight
    BattleTarget Target{};
    AutoOverDriveEnum AutoOverDrive{};
    SkipOverDriveEnum SkipOverDrive{};
    bool IsUseCorrectedMove = false; // nobody walks out of reach of the target

    BattleSpeed GetBattleSpeed() const { return IsAuto ? SpeedAuto : SpeedManual; }
    float TimeScale() const;
    bool IsSkipOverDrive() const
    {
        return SkipOverDrive == SkipOverDriveEnum::SkipAlways
            || (SkipOverDrive == SkipOverDriveEnum::SkipAuto && IsAuto);
    }
};

inline float BattleSettings::TimeScale() const
{
    switch (GetBattleSpeed())
    {
    case BattleSpeed::X1_5: return 1.5f;
    case BattleSpeed::X2: return 2;
    case BattleSpeed::X3: return 3;
    default: return 1;
    }
}

} // namespace App
