#pragma once
#include "core/App.hpp"
#include "engine/Maths.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"

#include <string>

namespace App
{

// What floats up from somebody: a number, or a word.
struct FlyTextData
{
    enum class TextType : int32_t
    {
        Normal, // a number; 0 is a miss
        Text,
        Buff,
        Debuff,
        AttributionDown,
        Remove // an ailment is gone
    };

    int64_t Value = 0;
    std::string Text;
    TextType Type{};
    MstBattleHitTypeEnum HitTypeEnum{}; // Critical is a weakness
    bool IsCritical = false;
    bool IsBreak = false; // hits somebody broken
    MstAttributionEnum AttributionEnum{};
    Vector3 Offset; // on the canvas; the figure sets this and the next
    Vector3 Scale{1, 1, 1};
};

} // namespace App
