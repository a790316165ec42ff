#pragma once
#include "core/QelComponent.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/gear.hpp"

namespace App
{

// What weapons and accessories that are taken apart would give. The server counts yellow scrap, too, which nobody
// foretells.
struct DismantleYield
{
    int64_t Gold = 0, Blue = 0, Green = 0, Red = 0;

    static DismantleYield Of(const List<Ref<WeaponData>>& weapons, const List<Ref<AccessoryData>>& accessories,
        const MasterdataAccessor& master = MasterdataAccessor::Instance());
    bool operator==(const DismantleYield&) const = default;
};

class DismantleYieldView final : public QelComponent
{
public:
    void Show(const DismantleYield& yield);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_goldNum, _blueNum, _greenNum, _redNum)); }

    Handle<Label> _goldNum, _blueNum, _greenNum, _redNum;
};

} // namespace App
