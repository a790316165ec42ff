/*
 * Runs a panel of material rows and keeps its cost, cautions and buttons in step with what is
 * chosen. SetSpiritData hands the derived class's materials to the rows; a change in a row, Clear
 * or the maximum button then ends in UpdateDisp. That asks the derived class for a preview, adds
 * up the gold and reports the resulting level through OnLevelChange. Sums and choices go over
 * Rows, which stops at _bound.
 */
#include "spirits/SpiritMaterialPanel.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "hub/item/Belongings.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void SpiritMaterialPanel::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_materialSelector, _needGold, _clearButton, _maxButton, _executeButton, _executeText,
        _nullGoldCaution, _nullMaterialCaution, _animation));
}

void SpiritMaterialPanel::WhenCreated()
{
    for (const auto& row : _materialSelector)
    {
        row->IsIdleParent = {this, [this] { return IsIdleParent(); }};
        row->OnChangeValue = {this, &SpiritMaterialPanel::UpdateDisp};
    }
    UIUtil::AddListener(_clearButton, {this, &SpiritMaterialPanel::Clear});
    UIUtil::AddListener(_maxButton, {this, &SpiritMaterialPanel::OnTapMaxButton});
}

void SpiritMaterialPanel::SetSpiritData(const Ref<SpiritData>& spirit)
{
    _spiritData = spirit;
    const auto materials = GetMaterials();
    // With 3 materials and 5 rows, 3 rows are bound and 2 hidden; materials beyond the number of
    // rows get none.
    _bound = std::min(materials.size(), _materialSelector.size());
    for (size_t row = 0; row < _materialSelector.size(); ++row)
    {
        UIUtil::SetDisplay(_materialSelector[row], row < _bound);
        if (row < _bound)
            _materialSelector[row]->Initialize(materials[row]);
    }
    UpdateDisp();
}

void SpiritMaterialPanel::Clear()
{
    for (const auto& row : Rows())
        row->SetUseNum(0);
    // SetUseNum doesn't call OnChangeValue, so one redraw follows after the rows are done.
    UpdateDisp();
}

void SpiritMaterialPanel::OnTapMaxButton()
{
    if (!IsIdleParent())
        return;
    const auto counts = ChooseMax();
    // The counts replace the present choice and are matched to rows by position.
    for (size_t row = 0; row < _bound; ++row)
        _materialSelector[row]->SetUseNum(counts[row]);
    UpdateDisp();
}

std::map<int64_t, int64_t> SpiritMaterialPanel::GetSelectMaterial() const
{
    std::map<int64_t, int64_t> counts;
    for (const auto& row : Rows())
        if (row->GetUseNum() > 0)
            counts[row->GetId()] = row->GetUseNum();
    return counts;
}

int64_t SpiritMaterialPanel::GetWorthSum() const
{
    int64_t sum = 0;
    for (const auto& row : Rows())
        sum += row->GetWorth() * row->GetUseNum();
    return sum;
}

void SpiritMaterialPanel::UpdateDisp()
{
    const auto before = CalcSpiritLv::LvData::Convert(Master(), _spiritData, 0);
    if (!before)
        return;
    // Comes before the sums below, because a preview may lower the counts in the rows; read
    // earlier, the gold and the worth would be out of date.
    const CalcSpiritLv::LvData after = Preview(*before);
    const bool isFull = IsFull(after), isChosen = GetWorthSum() > 0;
    int64_t gold = 0;
    bool canTakeMore = false;
    for (const auto& row : Rows())
    {
        row->UpdateDisp(isFull);
        gold += row->GetGold();
        canTakeMore |= row->Selectable();
    }
    // Having exactly the price is enough. Of the label and the two cautions exactly one is shown:
    // nothing chosen, too little gold, or ready.
    const bool canPay = gold <= Hub<Belongings>()->GetGold();
    UIUtil::SetText(_needGold, StringExtensions::WithComma(gold));
    UIUtil::SetDisplay(_executeText, isChosen && canPay);
    UIUtil::SetDisplay(_nullGoldCaution, isChosen && !canPay);
    UIUtil::SetDisplay(_nullMaterialCaution, !isChosen);
    UIUtil::SetButtonInteractable(_executeButton, isChosen && canPay);
    UIUtil::SetButtonInteractable(_clearButton, isChosen);
    UIUtil::SetButtonInteractable(_maxButton, canTakeMore && !isFull);
    OnLevelChange(after);
}

} // namespace App
