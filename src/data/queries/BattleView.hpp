#pragma once
#include "core/actor/ActorGroup.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "engine/Maths.hpp"
#include "records/master/skill_names.hpp"

#include <cstdint>
#include <optional>

namespace App
{

// The battle as a whole, as queries over skills and enemies see it.
class BattleView
{
public:
    virtual ~BattleView() = default;

    virtual int32_t GetEntityNumByGroup(ActorGroup group) const = 0; // the living
    virtual int64_t ChainCounter() const = 0;
    virtual int64_t HitSignCount() const = 0;
    virtual int64_t GetPhaseNo() const = 0;
    virtual int32_t GetRandomRange(int32_t min, int32_t max) = 0; // below max; each call costs a draw
    // The far end of a skill's area, seen from its user; nothing for a skill without an area.
    virtual std::optional<Vector3> GetLocalLimitPos(const MstSkillRecord&, int32_t, int32_t) const { return {}; }

    static inline BattleView* Current = nullptr; // none outside a battle
};

} // namespace App
