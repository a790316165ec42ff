#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/common.hpp"
#include "ui/AppButton.hpp"
#include "ui/lists/LongPressCalculationNum.hpp"

namespace App
{

// One thing that spirits eat, and how much of it to give. A held button goes on, faster and faster:
// content/templates/spirits/MaterialSelector.json
class SpiritMaterialSelector final : public QelComponent
{
public:
    struct Material
    {
        MstItemTypeEnum Type{};
        int64_t Id = 0;
        int64_t Worth = 1; // of each, in experience or in levels
    };

    Callback<bool()> IsIdleParent;
    Callback<void()> OnChangeValue;

    void Initialize(const Material& material); // as many as the player has; none is chosen
    void SetUseNum(int64_t count); // no more than there are
    void UpdateDisp(bool isMax); // whether the spirit is full

    int64_t GetId() const { return _material.Id; }
    int64_t GetUseNum() const { return _useNum; }
    int64_t GetCurrentNum() const { return _currentNum; }
    int64_t GetWorth() const { return _material.Worth; }
    int64_t GetGold() const; // for all that is chosen
    bool Selectable() const { return _useNum < _currentNum; }
    bool IsLongPress() const { return _pressed; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Change(int64_t count);
    void OnLongPress(const Handle<AppButton>& button);
    void Repeat(); // one frame of it

    Handle<Image> _iconImage;
    Handle<Label> _nameText, _worthText, _useNumText, _maxNumText, _remainNumText;
    Handle<AppButton> _minusButton, _plusButton;

    Material _material;
    int64_t _currentNum = 0, _useNum = 0;
    Handle<AppButton> _pressed; // long enough to go on by itself
    LongPressCalculationNum _calculationNum;
};

} // namespace App
