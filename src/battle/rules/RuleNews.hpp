#pragma once
#include "battle/rules/status/AbilityDescriptionData.hpp"
#include "battle/rules/status/EntityStatus.hpp"

namespace App
{

// An ability that has just worked.
struct AbilityTriggerInfoData
{
    Handle<EntityStatus> EntityActor; // whose it is
    std::string Text;
    Ref<const MstAbilityCategoryRecord> Category;
    bool CutIn = false; // large, one at a time
    bool IsFirstAttack = false; // where the first strike is announced

    bool IsSame(const AbilityTriggerInfoData& other) const
    {
        return EntityActor == other.EntityActor && Text == other.Text && Category == other.Category;
    }
};

// What the rules of a fight tell about all of it; about one fighter, its status does. See BattleNews.
struct RuleNews
{
    enum class Mark // what happens to somebody in the order of turns
    {
        Damage,
        Heal,
        Break,
        Dead
    };

    static inline Event<> OnOrder; // of turns
    static inline Event<EntityStatus*, Mark> OnMark;
    static inline Event<int64_t> OnTotalDamage; // of this turn
    static inline Event<int32_t> OnChain; // blows in a row
    static inline Event<> OnNewRecord; // more damage than ever
    static inline Event<EntityStatus*, int32_t, EntityStatus::BpState> OnBattlePoints; // gained
    static inline Event<EntityStatus*, int32_t> OnOverDrivePoints; // gained by a blow; whom it has hit
    static inline Event<EntityStatus*, const AdditionalAbilityElementData&> OnAdditionalAbility;
    static inline Event<const EntityStatus*, float> OnStatusBar; // is of interest for some seconds
    static inline Event<const AbilityTriggerInfoData&> OnAbility;
    static inline Event<const EntityStatus*> OnLeader; // whose hit points are shown apart
    static inline Event<> OnFlash;
};

} // namespace App
