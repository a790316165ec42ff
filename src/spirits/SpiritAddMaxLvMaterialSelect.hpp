#pragma once
#include "spirits/SpiritMaterialPanel.hpp"

namespace App
{

// What leaves a spirit room for more levels. It can't take any amount of it:
// content/templates/spirits/SpiritAddMaxLv.json
class SpiritAddMaxLvMaterialSelect final : public SpiritMaterialPanel
{
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    List<SpiritMaterialSelector::Material> GetMaterials() const override;
    CalcSpiritLv::LvData Preview(const CalcSpiritLv::LvData& before) override;
    bool IsFull(const CalcSpiritLv::LvData&) const override { return GetCount() >= GetAllowance(); }
    std::vector<int64_t> ChooseMax() const override { return std::vector(Rows().size(), GetAllowance()); }

    int64_t GetAllowance() const; // how much more the spirit can take
    int64_t GetCount() const;

    Handle<Label> _currentMaxLvText, _growMaxLvText, _growMaxLvUpText, _growMaxLvLimitText; // one of the last three
    Handle<Label> _materialCountNumText, _materialMaxNumText, _addMaxLvText;
    Handle<SceneObject> _nullMaterialUsableMaxLvInfo; // how much it has taken, and what that has brought
    Handle<AppButton> _materialUsableMaxLvInfoButton, _materialUsableMaxLvInfoTouchBlock;
};

} // namespace App
