/*
 * Works out which materials can raise a spirit's level cap and shows what the chosen amount would
 * bring. GetMaterials supplies the choices, GetAllowance sets the bound, and Preview trims the
 * rows to it before it fills the labels and returns the raised level data.
 */
#include "spirits/SpiritAddMaxLvMaterialSelect.hpp"

#include "data/rules/spirit/SpiritGrowth.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritAddMaxLvMaterialSelect)

void SpiritAddMaxLvMaterialSelect::Bind(SceneFields& fields)
{
    SpiritMaterialPanel::Bind(fields);
    fields.Bind(NAMED(_currentMaxLvText, _growMaxLvText, _growMaxLvUpText, _growMaxLvLimitText, _materialCountNumText,
        _materialMaxNumText, _addMaxLvText, _nullMaterialUsableMaxLvInfo, _materialUsableMaxLvInfoButton,
        _materialUsableMaxLvInfoTouchBlock));
}

void SpiritAddMaxLvMaterialSelect::WhenCreated()
{
    SpiritMaterialPanel::WhenCreated();
    const auto show = [this](bool isShown) -> Callback<void()>
    { return {this, [this, isShown] { UIUtil::SetDisplay(_nullMaterialUsableMaxLvInfo, isShown); }}; };
    UIUtil::AddListener(_materialUsableMaxLvInfoButton, show(true));
    UIUtil::AddListener(_materialUsableMaxLvInfoTouchBlock, show(false));
}

List<SpiritMaterialSelector::Material> SpiritAddMaxLvMaterialSelect::GetMaterials() const
{
    List<SpiritMaterialSelector::Material> materials;
    // Only materials with a record usable at the present time are offered; one whose own row can't
    // be found is skipped.
    for (const auto& usable :
        GetCurrentUsableRecordList(Master().Get<MstSpiritAddMaxLvMaterialUsableRecord>(), QueryContext().Now()))
        if (const auto row = Master().Get<MstSpiritAddMaxLvMaterialRecord>().Get(usable->AddMaxLvMaterialId))
            materials.push_back({MstItemTypeEnum::SpiritAddMaxLvMaterial, row->Id, row->AddLv});
    return materials;
}

int64_t SpiritAddMaxLvMaterialSelect::GetAllowance() const
{
    // A negative remainder counts as 0, so the trimming in Preview can't set a row below zero.
    return std::max<int64_t>(GetCanAddMaxLvCount(GetSpirit(), QueryContext().Now(), Master()), 0);
}

int64_t SpiritAddMaxLvMaterialSelect::GetCount() const { return Rows().empty() ? 0 : Rows().front()->GetUseNum(); }

CalcSpiritLv::LvData SpiritAddMaxLvMaterialSelect::Preview(const CalcSpiritLv::LvData& before)
{
    const int64_t allowance = GetAllowance(), taken = GetSpirit()->AddMaxLvCount;
    // Rows are cut to the allowance before their worth is summed, or the previewed cap could
    // exceed what the spirit can take.
    for (const auto& row : Rows()) // a held button takes more at a time
        row->SetUseNum(std::min(row->GetUseNum(), allowance));
    CalcSpiritLv::LvData after = before;
    after.MaxLv += int32_t(GetWorthSum());

    const auto show = [&](Label* label, bool isShown)
    {
        UIUtil::SetText(label, std::to_string(after.MaxLv));
        UIUtil::SetDisplay(label, isShown);
    };
    const int64_t count = GetCount();
    // The three labels carry the same number and one of them shows: with an allowance of 2, counts
    // of 0, 1 and 2 pick the first, second and third. Without any allowance the count is 0, so the
    // first one shows.
    show(_growMaxLvText, count == 0);
    show(_growMaxLvUpText, count > 0 && count < allowance);
    show(_growMaxLvLimitText, count > 0 && count == allowance);
    UIUtil::SetText(_currentMaxLvText, std::to_string(before.MaxLv));
    UIUtil::SetText(_materialCountNumText, std::to_string(taken));
    UIUtil::SetText(_materialMaxNumText, std::to_string(taken + allowance));
    // What earlier materials have brought, reckoned at the first row's worth: 3 taken at a worth
    // of 5 give "+15".
    const int64_t levels = Rows().empty() ? 0 : taken * Rows().front()->GetWorth();
    UIUtil::SetText(_addMaxLvText, "+" + std::to_string(levels));
    UIUtil::SetDisplay(_nullMaterialUsableMaxLvInfo, false);
    return after;
}

} // namespace App
