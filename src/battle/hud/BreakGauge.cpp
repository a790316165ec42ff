/*
 * Shows a fighter's remaining break points as a number and as a clip whose stage tells how few are
 * left. Initialize ties the gauge to a status and starts Live, which EachFrame then advances
 * before it refreshes the number. UpdateValue compares the points with those last shown and starts
 * the short effects for gains and larger losses.
 */
#include "battle/hud/BreakGauge.hpp"

#include "battle/rules/BattleWorld.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "engine/Template.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BreakGauge)

void BreakGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer, _textValues));
    fields.BindOptional(NAMED(_animHeal, _clipPlayerBreakPlusList, _textBreakPlusList));
}

Handle<BreakGauge> BreakGauge::Create(SceneObject* parent)
{
    const BattleWorld* world = BattleWorld::Current();
    const bool hasCondition = world && IsValid(world->Setting->GetBreakCondition());
    const auto source = Template::Find(hasCondition ? "battle/BreakGaugeCondition" : "battle/BreakGauge");
    // Without a template the result is null, so the caller has to check it.
    return source ? Instantiate<BreakGauge>(source, parent) : nullptr;
}

void BreakGauge::Initialize(EntityStatus* entityActor, bool isBreakEff)
{
    _entityActor = entityActor;
    _isStatusBar = isBreakEff;
    // A fighter whose base is 0 has nothing to break, so the gauge goes dark and Live is not
    // started.
    if (!entityActor || entityActor->GetBaseBreakPoint() == 0)
    {
        GetSceneObject()->SetActive(false);
        return;
    }
    UpdateValue();
    _life.Start(Live());
}

void BreakGauge::EachFrame()
{
    _life.Update();
    UpdateValue();
}

void BreakGauge::WhenDisabled()
{
    UIUtil::SetDisplay(_animHeal, false); // whoever would hide them has ended
    for (const auto& player : _clipPlayerBreakPlusList)
        UIUtil::SetDisplay(player, false);
}

void BreakGauge::UpdateValue()
{
    const int64_t value = Points(), before = _value;
    if (!_entityActor || value == before)
        return;
    _value = value;
    for (const auto& label : _textValues)
        UIUtil::SetText(label, std::to_string(value));
    // -1 means that no value has been shown yet, so the first one appears without the healing
    // effect.
    if (before != -1 && before < value)
        Run(ExecHeal());
    // A fall from 10 to 7 shows 2, the points lost beyond the first. Losing a single point shows
    // nothing extra.
    if (before - value >= 2)
        Run(PlayBreakPlus(before - value - 1));
}

Routine BreakGauge::ExecHeal()
{
    UIUtil::SetDisplay(_animHeal, true);
    co_yield Seconds{1};
    UIUtil::SetDisplay(_animHeal, false);
}

Routine BreakGauge::PlayBreakPlus(int64_t value)
{
    const size_t place = _isStatusBar ? 0 : 1;
    const Handle<ClipPlayer> player = _clipPlayerBreakPlusList[place];
    UIUtil::SetText(_textBreakPlusList[place], std::to_string(value));
    UIUtil::SetDisplay(player, true);
    co_yield UIUtil::WaitForPlayAnimation(player, "Default");
    UIUtil::SetDisplay(player, false);
}

Routine BreakGauge::EnterStage(std::string entry, std::string loop)
{
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, entry);
    UIUtil::Restart(_clipPlayer, loop);
}

Routine BreakGauge::Live()
{
    constexpr int64_t Few = 10, Last = 5;
    // Each round leads from broken through three stages back to broken. The stages are passed in
    // order even when points fall at once: from 12 to 3 both 01To02 and 02To03 still play. Only at
    // 0 does the round end.
    for (;;)
    {
        UIUtil::Restart(_clipPlayer, "Default"); // broken
        while (Points() <= 0)
            co_yield Frame();
        co_yield EnterStage("00To01", "01Loop");
        while (Points() >= Few)
            co_yield Frame();
        co_yield EnterStage("01To02", "02Loop");
        while (Points() >= Last)
            co_yield Frame();
        co_yield EnterStage("02To03", "03Loop");
        while (Points() > 0)
            co_yield Frame();
        // Elsewhere the round goes straight back to the broken clip.
        if (_isStatusBar)
            co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "03To04");
    }
}

} // namespace App
