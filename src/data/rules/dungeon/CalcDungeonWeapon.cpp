/*
 * Draws a weapon's grade and then the key character credited for it. LotGrade settles the case of
 * a single grade itself, which also guarantees the two helpers that max is above min.
 */
#include "data/rules/dungeon/CalcDungeonWeapon.hpp"

#include <algorithm>

namespace Shared::CalcDungeonWeapon
{

namespace
{

constexpr int32_t All = 10'000; // rates are per ten thousand

// Key characters raise the chance of the highest grade. The order of the calculation is part of the rule.
int32_t MaxGradeRate(const DungeonLotterySetting& setting)
{
    int32_t bonus = 0;
    for (const auto& chara : setting.KeyCharaBonusDatas)
        bonus += chara->rate;
    const int32_t rate = setting.Dungeon.DropWeaponGradeMaxRate;
    // A bonus of 5'000 on a rate of 3'000 gives 1.5 * 3'000 = 4'500. The cap is applied before the
    // conversion to int32_t.
    return bonus < 1 ? rate : int32_t(std::min((bonus / 10000.0 + 1.0) * rate, double(All)));
}

int64_t DrawGrade(const DungeonLotterySetting& setting)
{
    const int64_t min = setting.Dungeon.DropWeaponGradeMin, max = setting.Dungeon.DropWeaponGradeMax;
    const int32_t maxGradeRate = MaxGradeRate(setting);
    std::vector<CommonWeightLottery> lots;
    const auto add = [&lots](int64_t grade, int64_t weight)
    {
        if (weight >= 1)
            lots.push_back({{int32_t(weight)}, grade});
    };
    if (maxGradeRate >= All)
        add(max, 1);
    else
    {
        // The lower grades share the rest equally, rounded down. Grades 1 to 4 with a maximum rate
        // of 1'000 give 3'000 each to 1, 2 and 3, and 1'000 to 4.
        for (int64_t grade = min; grade < max; ++grade)
            add(grade, (All - maxGradeRate) / (max - min));
        add(max, maxGradeRate);
    }
    return LotteryUtil::WeightLottery(lots, setting.Rand).Id;
}

int64_t DrawBonusChara(const DungeonLotterySetting& setting, bool isMaxGrade)
{
    const int32_t rate = setting.Dungeon.DropWeaponGradeMaxRate;
    std::vector<CommonWeightLottery> lots;
    // Below the highest grade only the lot for nobody remains, yet it is still drawn, which keeps
    // the number of draws the same. With a dungeon rate of 3'000, a character's rate of 5'000
    // weighs 1'500 against 3'000 for nobody.
    if (isMaxGrade)
        for (const auto& chara : setting.KeyCharaBonusDatas)
            if (const int32_t weight = int32_t(chara->rate / 10000.0 * rate); weight >= 1)
                lots.push_back({{weight}, chara->charaId});
    lots.push_back({{std::max(rate, 1)}, 0});
    return LotteryUtil::WeightLottery(lots, setting.Rand).Id;
}

} // namespace

std::pair<int64_t, int64_t> LotGrade(const DungeonLotterySetting& setting)
{
    const int64_t max = setting.Dungeon.DropWeaponGradeMax;
    if (max <= setting.Dungeon.DropWeaponGradeMin)
        return {max, 0};
    const int64_t grade = DrawGrade(setting);
    return {grade, DrawBonusChara(setting, grade == max)};
}

} // namespace Shared::CalcDungeonWeapon
