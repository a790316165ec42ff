/*
 * Feeds the escape's time line and clock from the battle clock. Both are hidden at first; the
 * timer news runs Initialize, which sets them up only if the fight's setting carries escape data.
 * From then on EachFrame hands both the same play time and pause time, so they can't drift apart.
 */
#include "battle/hud/escape/BattleEscapeInfo.hpp"

#include "battle/BattleNews.hpp"
#include "battle/hud/escape/DungeonEscapeClock.hpp"
#include "battle/hud/escape/DungeonEscapeTime.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleEscapeInfo)

void BattleEscapeInfo::Bind(SceneFields& fields) { fields.Bind(NAMED(_escapeTime, _escapeClock)); }

void BattleEscapeInfo::WhenCreated()
{
    UIUtil::SetDisplay(_escapeTime, false);
    UIUtil::SetDisplay(_escapeClock, false);
    BattleNews::OnTimer.Add({this, &BattleEscapeInfo::Initialize});
    BattleNews::OnAlert.Add({this, [this](bool isShown) { _escapeTime->SetDisplayAlert(isShown); }});
}

void BattleEscapeInfo::Initialize()
{
    const auto& escape = BattleWorld::Current()->Setting->BattleEscapeData;
    _isEscape = escape.has_value();
    if (!_isEscape)
        return;
    // The place is copied once, so throughout the fight the line is measured against where the
    // player stood on the map.
    _escapeTime->SetUp({.EscapeSettingData = escape->EscapeSettingData,
        .IsBattle = true,
        .GetPlayerPos = {this, [place = Vector2(escape->PlayerPos)] { return place; }},
        .IsPlay = {this, [] { return !BattleWorld::Current()->Clock.IsTimeUp(); }}});
    UIUtil::SetDisplay(_escapeClock, true);
    _escapeClock->SetUp(escape->IsDispTime);
    // SetUp has just put the clock to 0; this shows the real time at once.
    EachFrame(); // it goes on from the map's
}

void BattleEscapeInfo::EachFrame()
{
    if (!_isEscape)
        return;
    const BattleClock& clock = BattleWorld::Current()->Clock;
    _escapeTime->SetTime(clock.PlayTime);
    _escapeTime->SetStopTime(clock.PauseTime);
    _escapeClock->SetTime(clock.PlayTime);
    _escapeClock->SetStopTime(clock.PauseTime);
}

} // namespace App
