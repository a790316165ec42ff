/*
 * Declares a row for picking how much of a material goes into something. Its setters for a rate or
 * a step both end in SetUseNum, so they share one limit, the amount held.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/gear.hpp"

namespace App
{

// A material that the player has, and how much of it is to be used.
class WeaponMaterialItem final : public QelComponent
{
public:
    void Initialize(int64_t materialId);
    const Ref<WeaponMaterialData>& GetMaterialData() const { return _material; }
    int64_t GetNum() const { return _currentUseNum; }
    // Before Initialize there is no material, so the limit is 0 and no amount can be set.
    int64_t GetMaxNum() const { return _material ? _material->CurrentCnt : 0; }

    void SetUseNum(int64_t num); // no more than there is
    // Fractions are cut off: half of 7 gives 3.
    void SetUseRate(float rate) { SetUseNum(int64_t(float(GetMaxNum()) * rate)); }
    // A negative step takes some away, down to 0.
    void AddNum(int num) { SetUseNum(_currentUseNum + num); }

    void SetMark(bool isMarked);
    bool IsMarked() const { return _markIcon->IsEnabled(); }
    bool IsEnableMaterial() const { return IsMarked() && GetMaxNum() > 0; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_materialIcon, _markIcon, _useNum, _maxNum)); }
    void WhenCreated() override { SetMark(false); }

    Handle<Image> _materialIcon, _markIcon;
    Handle<Label> _useNum, _maxNum;
    Ref<WeaponMaterialData> _material;
    int64_t _currentUseNum = 0;
};

} // namespace App
