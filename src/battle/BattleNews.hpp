#pragma once
#include "battle/rules/RuleNews.hpp"
#include "engine/Coroutine.hpp"

#include <array>
#include <utility>

namespace App
{

class CharacterActor;
class EnemyActor;
struct BattleRescueData;

// What a lost fight may cost to go on.
struct ContinueOffer
{
    struct ResultData
    {
        bool Result = false; // the player wants to
        int64_t UseFreeGem = 0, UsePayGem = 0;
    };
    int64_t Price = 0;
    bool IsEnough = false; // the player has as much
    Answer<ResultData> Result;
};

// What a fight tells whoever shows it. Widgets subscribe as they start and are forgotten when they go; the fight never
// asks whether there are any, and runs the same way without.
struct BattleNews : RuleNews
{
    enum class InfoColor
    {
        Normal,
        Danger
    };

    // ---- the course of the fight

    static inline Event<> OnSetUp; // both sides stand: time for the first values
    static inline Event<> OnStart; // it begins: whatever belongs to the whole fight slides in
    static inline Event<> OnOrderShown; // the order of turns comes for the first time
    static inline Event<CharacterActor*> OnActiveCharacter; // whose turn it is
    static inline Event<CharacterActor*> OnBpGauge; // whose battle points count from now on
    static inline Event<bool> OnTurn; // the acting one's controls come, or go
    static inline Event<bool> OnUserInput; // whether the player may do anything
    static inline Event<bool> OnConfigEnabled; // whether speed and auto battle may change
    static inline Event<> OnNextOrder; // of turns, after a skill
    static inline Event<CharacterActor*, const MstSkillRecord*> OnActiveSkill; // that it aims with
    static inline Event<int32_t, int32_t> OnWave; // which one, of how many
    static inline Event<EnemyActor*> OnEnemyName; // it has come to the field
    static inline Event<bool> OnEnemyNamesPaused; // while an opening plays

    // ---- over the heads

    static inline Event<EntityActor*> OnSpawned;
    // The text says itself when it is over.
    static inline Event<EntityActor*, const FlyTextData&, Callback<void()>> OnFlyText;
    static inline Event<int> OnFlyTextOrder; // of the canvas that they fly on; 0: where they belong
    static inline Event<EntityActor*, bool> OnTargetSign, OnHitSign;

    // ---- across the screen

    static inline Event<const std::string&, const std::string&, InfoColor> OnInfo; // a small line and a large one
    static inline Event<> OnInfoClosed;
    static inline Event<int32_t> OnPhase;
    static inline Event<const std::string&, const std::string&> OnEnemyAttack; // a title and what it means
    static inline Event<bool> OnCritical; // whether it is more than that
    static inline Event<const BattleRescueData&> OnRescue; // what somebody is rescued for
    static inline Event<> OnEscape; // light feet help in this fight

    // ---- time and turns; the battle's Clock has both in every frame

    static inline Event<> OnTimer; // a fight with a limit of time, or an escape, has begun
    static inline Event<int64_t> OnTurnsLeft; // of a fight with a limit of turns; also when it begins
    static inline Event<bool> OnAlert; // one of them runs short, or no longer

    // ---- windows

    static inline Event<const MstBattleBreakConditionRecord*> OnBreakCondition; // how somebody here can be broken
    static inline Event<const EntityStatus*> OnBreakInfo; // in this turn it is about breaking that one; never none
    static inline Event<> OnPause; // the menu; it stops the time by itself
    static inline Event<const ContinueOffer&> OnContinue;
    // The last page. The screen writes into the result whether the player wants to try again.
    static inline Event<> OnResult;

    static void Clear(); // when the battle's scene goes

    // ---- whom the fight waits for

    enum class Show
    {
        FlyText,
        Order, // on its way to new places
        NextTurn,
        EnemyNames,
        Turns, // counting down
        CutIn,
        BreakInfo,
        Pause,
        Continue,
        Result,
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
