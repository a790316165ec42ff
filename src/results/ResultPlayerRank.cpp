/*
 * Shows the player's rank and experience gauge, then fills the gauge by what the quest gave.
 * PlayIn comes first, because it stores the result and the gain that PlayStart reads. PlayStart
 * ends at once for an invalid result, a rank already at its maximum or no gain.
 */
#include "results/ResultPlayerRank.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(ResultPlayerRank)

void ResultPlayerRank::PlayIn(int64_t addExp, const QuestResults::PlayerRankResult& result)
{
    _result = result;
    _addExpNum = addExp;
    if (!result.IsValid())
        return;
    const bool isMax = result.IsLvMax();
    const auto& shown = isMax ? *result.AfterLvData : *result.BeforeLvData;
    UIUtil::SetDisplay(_objRankMaxTag, isMax);
    UIUtil::SetText(_rank, std::to_string(shown.Lv));
    UIUtil::SetGaugeValue(_expGauge, isMax ? 1 : shown.GetExpGauge());
    UIUtil::SetText(_addExp, !isMax && addExp >= 1 ? "+" + std::to_string(addExp) : "");
    UIUtil::Restart(_animBase, "Default");
}

Routine ResultPlayerRank::PlayStart()
{
    if (!_result.IsValid() || _result.BeforeLvData->IsLvMax() || _addExpNum <= 0)
        co_return;
    const auto &before = *_result.BeforeLvData, &after = *_result.AfterLvData;
    UIUtil::SetText(_rank, std::to_string(before.Lv));
    co_yield Seconds{1};
    const auto sound = AudioManager::PlaySe(SeMap::BundleCue::Se_ExpGauge);
    // A rank that needs no experience counts as full, which also avoids dividing by zero.
    const float gained = before.NextExp < 1 ? 1 : float(before.DispExp + _addExpNum) / float(before.NextExp);
    const float gauge = std::min(_result.IsLvUp() ? after.GetExpGauge() : gained, 0.999f); // a full one is a rank more
    // The value counts ranks and gauge together: from rank 10 at 0.6 to rank 12 at 0.3 it runs
    // from 0.6 to 2.3.
    Tween::Go(before.GetExpGauge(), float(after.Lv - before.Lv) + gauge, 0.5f, {this, &ResultPlayerRank::ShowProgress});
    co_yield Seconds{0.5f};
    if (sound)
        sound->Stop();
    co_yield Seconds{0.5f};
    UIUtil::SetText(_addExp, std::string());
}

void ResultPlayerRank::ShowProgress(float value)
{
    // With a first rank of 10, a value of 1.25 shows rank 11 and a quarter of the gauge.
    const float ranks = std::floor(value);
    UIUtil::SetText(_rank, std::to_string(_result.BeforeLvData->Lv + int32_t(ranks)));
    UIUtil::SetGaugeValue(_expGauge, value - ranks);
}

} // namespace App
