#pragma once
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/common.hpp"

#include <array>

namespace App
{

// One value for each parameter that buffs and debuffs can change.
class StatusValues
{
public:
    static constexpr bool Has(MstCharaStatusTypeEnum type) { return PlaceOf(type) != 0; }

    FixedValueInt64& operator[](MstCharaStatusTypeEnum type) { return _values[PlaceOf(type)]; }
    FixedValueInt64 operator[](MstCharaStatusTypeEnum type) const { return _values[PlaceOf(type)]; }

private:
    static constexpr int32_t Own = int32_t(MstCharaStatusTypeEnum::SpellRate); // from 1 to here, then those from 100 on
    static constexpr int32_t Sums = int32_t(MstCharaStatusTypeEnum::Attack);
    static constexpr int32_t Count = Own + 1 + 3;

    static constexpr size_t PlaceOf(MstCharaStatusTypeEnum type) // 0 for what isn't kept here
    {
        const int32_t number = int32_t(type);
        if (number >= Sums && number <= int32_t(MstCharaStatusTypeEnum::Speed))
            return size_t(number - Sums + Own + 1);
        return number > 0 && number <= Own ? size_t(number) : 0;
    }

    std::array<FixedValueInt64, Count> _values{};
};

} // namespace App
