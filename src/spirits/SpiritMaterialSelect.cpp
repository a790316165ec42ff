/*
 * Turns materials into experience for a spirit and shows the level it would reach. ChooseFood and
 * IsSurplus do the arithmetic on plain numbers, and the panel feeds them from its rows. On each
 * redraw the base class calls Preview, which first trims what a held button took in excess, then
 * computes the level, sets the labels and moves the gauge.
 */
#include "spirits/SpiritMaterialSelect.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>
#include <numeric>

namespace App
{

HOVRA_COMPONENT(SpiritMaterialSelect)

namespace
{

// How many can be put back with something still lost.
int64_t GetUseless(int64_t exp, int64_t lost) { return lost > 0 && exp > 0 ? (lost - 1) / exp : 0; }

} // namespace

std::vector<int64_t> ChooseFood(const std::vector<SpiritFood>& stocks, int64_t needExp)
{
    std::vector<size_t> bySize(stocks.size()); // the largest first
    std::iota(bySize.begin(), bySize.end(), 0);
    // Stable, so that stocks of equal worth keep the order of their rows.
    std::ranges::stable_sort(bySize, std::greater(), [&](size_t place) { return stocks[place].Exp; });

    std::vector<int64_t> counts(stocks.size());
    // Counts and the open need change together; a need below 0 is experience that would be lost.
    const auto take = [&](size_t place, int64_t count)
    {
        counts[place] += count;
        needExp -= count * stocks[place].Exp;
    };
    // Rounded down, so this pass can't exceed the need. For 250 out of five of 100 and three of 10
    // it takes 2 and 3, which leaves 20 open.
    for (const size_t place : bySize)
        take(place,
            stocks[place].Exp > 0 ? std::clamp<int64_t>(needExp / stocks[place].Exp, 0, stocks[place].Count) : 0);
    // Rounded up, from the smallest on, until the need is met. In the example the 10s are used up,
    // so one more 100 is taken and 80 would be lost.
    for (size_t i = bySize.size(); i-- > 0 && needExp > 0;)
        if (const SpiritFood& stock = stocks[bySize[i]]; stock.Exp > 0)
            take(bySize[i], std::min(stock.Count - counts[bySize[i]], (needExp + stock.Exp - 1) / stock.Exp));
    // Gives back what the last pass made needless: three of 10 go back, the loss falls to 50, and
    // three of 100 remain. GetUseless leaves a loss of at least 1, so a loss of exactly 30 gives
    // back two of 10.
    for (const size_t place : bySize)
        take(place, -std::min(counts[place], GetUseless(stocks[place].Exp, -needExp)));
    return counts;
}

bool IsSurplus(const std::vector<SpiritFood>& chosen, int64_t needExp)
{
    // A smallest of 0 means that none has been found yet. For two of 100 and one of 10, a need of
    // 190 loses 20, more than 10, and is a surplus; a need of 200 loses just 10 and isn't.
    int64_t smallest = 0, sum = 0;
    for (const SpiritFood& food : chosen)
        if (food.Count > 0)
        {
            smallest = smallest == 0 ? food.Exp : std::min(smallest, food.Exp);
            sum += food.Exp * food.Count;
        }
    return smallest < sum - needExp;
}

void SpiritMaterialSelect::Bind(SceneFields& fields)
{
    SpiritMaterialPanel::Bind(fields);
    fields.Bind(NAMED(_currentLevel, _growLevel, _growLevelUp, _growLevelMax, _dispExp, _expGauge, _gaugeEffect));
}

List<SpiritMaterialSelector::Material> SpiritMaterialSelect::GetMaterials() const
{
    List<SpiritMaterialSelector::Material> materials;
    for (const auto& row : Master().Get<MstSpiritMaterialRecord>())
        if (row.Id > 0)
            materials.push_back({MstItemTypeEnum::SpiritMaterial, row.Id, row.Exp});
    return materials;
}

// ---- how much it needs

int64_t SpiritMaterialSelect::GetNeedExpToMax() const
{
    const auto& spirit = GetSpirit();
    // What was gained within the present level isn't taken off: with totals of 400 at its level
    // and 2000 at the maximum this is 1600, wherever in the level it stands.
    return CalcSpiritLv::GetTotalExp(Master(), spirit->SpiritId, CalcSpiritLv::GetMaxLv(Master(), spirit))
        - CalcSpiritLv::GetTotalExp(Master(), spirit->SpiritId, spirit->Lv);
}

bool SpiritMaterialSelect::IsSurplusMaterial() const
{
    std::vector<SpiritFood> chosen;
    for (const auto& row : Rows())
        chosen.push_back({row->GetWorth(), row->GetUseNum()});
    return IsSurplus(chosen, GetNeedExpToMax());
}

std::vector<int64_t> SpiritMaterialSelect::ChooseMax() const
{
    const auto& spirit = GetSpirit();
    std::vector<SpiritFood> stocks;
    // Takes the whole stock and not what is left, since the result replaces the present choice.
    for (const auto& row : Rows())
        stocks.push_back({row->GetWorth(), row->GetCurrentNum()});
    const int32_t maxLv = CalcSpiritLv::GetMaxLv(Master(), spirit);
    const auto total = [&](int32_t level) { return CalcSpiritLv::GetTotalExp(Master(), spirit->SpiritId, level); };
    // Counts from the present experience: the rest of this level, then the levels from the next
    // one to the maximum. At the maximum the need is 0, and no total is asked for a level beyond
    // it.
    return ChooseFood(
        stocks, spirit->Lv >= maxLv ? 0 : spirit->NextExp - spirit->DispExp + total(maxLv) - total(spirit->Lv + 1));
}

// A held button takes more at a time than the spirit may need.
void SpiritMaterialSelect::PutBackSurplus()
{
    // Just rows whose button is held are trimmed, and the sum is read again for each. With a need
    // of 250 and seven of 100, 450 would be lost, four go back and three stay.
    for (const auto& row : Rows())
        if (row->IsLongPress())
            row->SetUseNum(row->GetUseNum() - GetUseless(row->GetWorth(), GetWorthSum() - GetNeedExpToMax()));
}

// ---- what would come of it

CalcSpiritLv::LvData SpiritMaterialSelect::Preview(const CalcSpiritLv::LvData& before)
{
    PutBackSurplus();
    CalcSpiritLv::LvData fed = before;
    fed.RequestAddExp = GetWorthSum();
    // If no level can be computed, the spirit is shown unchanged.
    const auto after = CalcSpiritLv::CalcLv(Master(), fed).value_or(before);

    const std::string level = std::to_string(after.Lv);
    // The maximum wins over a rise, so exactly one of the three labels is shown.
    const bool isUp = after.Lv > before.Lv;
    UIUtil::SetText(_currentLevel, std::to_string(before.Lv));
    for (const auto& [label, isShown] : {std::pair(_growLevel, !isUp && !after.IsLvMax()),
             {_growLevelUp, isUp && !after.IsLvMax()}, {_growLevelMax, after.IsLvMax()}})
    {
        UIUtil::SetText(label, level);
        UIUtil::SetDisplay(label, isShown);
    }
    using StringExtensions::WithComma;
    UIUtil::SetText(_dispExp, after.IsLvMax() ? "Max" : WithComma(after.DispExp) + "/" + WithComma(after.NextExp));
    MoveGauge(after);
    return after;
}

void SpiritMaterialSelect::MoveGauge(const CalcSpiritLv::LvData& after)
{
    // Captures the fullness by value, because the tween calls this after MoveGauge has returned. A
    // whole number shows an empty gauge, except at the maximum, where it shows a full one.
    const auto show = [this, isFull = after.IsLvMax()](float value)
    {
        _gaugeValue = value;
        const float share = value - std::floor(value);
        UIUtil::SetGaugeValue(_expGauge, share == 0 && isFull ? 1 : share);
    };
    // Level 5 with 0.3 of its experience becomes 4.3. Going from there to 6.5 fills the gauge
    // twice and stops at half.
    const float end = float(after.Lv - 1) + (after.IsLvMax() ? 0 : after.GetExpGauge());
    const bool isSame = std::exchange(_shownSpirit, after.UniqueIdx) == after.UniqueIdx;
    // Stopped first, or the old tween would go on writing its own values. The new one starts from
    // _gaugeValue, where the gauge stands now.
    if (_gaugeTween)
        _gaugeTween->Kill();
    // Growth of the same spirit is animated; another spirit or a smaller value is shown at once.
    if (isSame && end > _gaugeValue)
        _gaugeTween = Tween::Go(_gaugeValue, end, 0.5f, {this, show});
    else
        show(end);
}

} // namespace App
