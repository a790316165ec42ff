#pragma once
#include "battle/figures/FlyTextData.hpp"
#include "battle/status/AbilityDescriptionData.hpp"
#include "battle/status/EntityStatus.hpp"
#include "engine/Coroutine.hpp"

#include <array>
#include <utility>

namespace App
{

class EnemyActor;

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

// What a fight tells whoever shows it. Widgets subscribe as they start and are forgotten when they go; the fight never
// asks whether there are any, and runs the same way without.
struct BattleNews
{
    enum class InfoColor
    {
        Normal,
        Danger
    };
    enum class Mark // what happens to somebody in the order of turns
    {
        Damage,
        Heal,
        Break,
        Dead
    };

    // ---- the course of the fight

    static inline Event<> OnSetUp; // both sides stand: time for the first values
    static inline Event<CharacterActor*> OnActiveCharacter; // whose turn it is
    static inline Event<CharacterActor*> OnBpGauge; // whose battle points count from now on
    static inline Event<bool> OnTurn; // the acting one's controls come, or go
    static inline Event<bool> OnUserInput; // whether the player may do anything
    static inline Event<> OnOrder, OnNextOrder; // of turns; the one after a skill
    static inline Event<CharacterActor*, const MstSkillRecord*> OnActiveSkill; // that it aims with
    static inline Event<Vector3, float> OnMoveRange; // from where, and how far, it can go
    static inline Event<EntityStatus*, Mark> OnMark;
    static inline Event<int64_t> OnTotalDamage; // of this turn
    static inline Event<int32_t, int32_t> OnWave; // which one, of how many
    static inline Event<EnemyActor*> OnEnemyName; // it has come to the field
    static inline Event<> OnNewRecord; // more damage than ever

    // ---- over the heads

    static inline Event<EntityActor*> OnSpawned;
    // The text says itself when it is over.
    static inline Event<EntityActor*, const FlyTextData&, Callback<void()>> OnFlyText;
    static inline Event<EntityStatus*, int32_t, EntityStatus::BpState> OnBattlePoints; // gained
    static inline Event<EntityStatus*, int32_t> OnOverDrivePoints; // gained by being hurt
    static inline Event<EntityStatus*, const AdditionalAbilityElementData&> OnAdditionalAbility;
    static inline Event<EntityActor*, bool> OnTargetSign, OnHitSign;

    // ---- across the screen

    static inline Event<const AbilityTriggerInfoData&> OnAbility;
    static inline Event<const std::string&, const std::string&, InfoColor> OnInfo; // a small line and a large one
    static inline Event<> OnInfoClosed;
    static inline Event<const EntityStatus*> OnLeader; // whose hit points are shown apart
    static inline Event<int32_t> OnPhase;

    static void Clear(); // when the battle's scene goes

    // ---- whom the fight waits for

    enum class Show
    {
        FlyText,
        Order, // on its way to new places
        NextTurn,
        EnemyNames,
        Count
    };
    // Lives as long as something is still on its way.
    class Hold
    {
    public:
        explicit Hold(Show show) : _show(show) { ++_held[size_t(show)]; }
        Hold(Hold&& other) noexcept : _show(std::exchange(other._show, Show::Count)) {}
        Hold& operator=(Hold&& other) noexcept
        {
            std::swap(_show, other._show);
            return *this;
        }
        ~Hold()
        {
            if (_show != Show::Count)
                --_held[size_t(_show)];
        }

    private:
        Show _show;
    };
    static bool IsHeld(Show show) { return _held[size_t(show)] > 0; }
    static Routine Wait(Show show);

private:
    static inline std::array<int, size_t(Show::Count)> _held{};
};

} // namespace App
