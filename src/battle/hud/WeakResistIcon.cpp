/*
 * Shows how a skill fares against a target, with one of two marks and at most one of six rank
 * objects. SetSkill works out the type and passes it on with the rank to SetType, which sets all
 * eight objects anew, so nothing of an earlier call stays visible.
 */
#include "battle/hud/WeakResistIcon.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WeakResistIcon)

void WeakResistIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullWeak, _nullResist, _nullUp1, _nullUp2, _nullUp3, _nullDown1, _nullDown2, _nullDown3));
}

void WeakResistIcon::SetType(Type type, int param)
{
    const auto system = NormalBattleSystem::Instance();
    if (!system || !system->IsGameState())
        type = Type::None;
    // Ranks of Resist come in below 0 and are turned round, so -2 becomes 2, and 5 is cut to 3. A
    // result of 0 or less matches no rank object and leaves the mark alone.
    const int rank = std::min(type == Type::Weak ? param : type == Type::Resist ? -param : 0, 3);
    const Handle<SceneObject> ranks[2][3] = {{_nullUp1, _nullUp2, _nullUp3}, {_nullDown1, _nullDown2, _nullDown3}};
    for (const Type side : {Type::Weak, Type::Resist})
        for (int i = 1; i <= 3; ++i)
            UIUtil::SetDisplay(ranks[side == Type::Resist][i - 1], side == type && i == rank);
    UIUtil::SetDisplay(_nullWeak, type == Type::Weak);
    UIUtil::SetDisplay(_nullResist, type == Type::Resist);
}

void WeakResistIcon::SetSkill(const MstSkillRecord* skill, const EntityStatus* attacker, const EntityStatus* target)
{
    // If one of the three is missing, the icon keeps what it showed before.
    if (!skill || !attacker || !target)
        return;
    const Type type = attacker->Group() == target->Group() ? Type::None
        : target->IsWeak(*skill, attacker)                 ? Type::Weak
        : target->IsResist(*skill, attacker)               ? Type::Resist
                                                           : Type::None;
    SetType(type, target->GetWeakResistRank(skill, attacker));
}

} // namespace App
