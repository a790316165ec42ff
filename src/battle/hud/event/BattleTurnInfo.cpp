/*
 * Shows the turns left and counts down when the number changes. The first number appears at once;
 * later ones run PlayCountDown, which EachFrame drives, under a hold on the battle news. The hold
 * ends with the routine or when the component is disabled, so a hidden display can't keep it.
 */
#include "battle/hud/event/BattleTurnInfo.hpp"

#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleTurnInfo)

void BattleTurnInfo::WhenCreated()
{
    UIUtil::SetDisplay(_clipPlayer, false);
    BattleNews::OnTurnsLeft.Add({this, &BattleTurnInfo::Show});
}

void BattleTurnInfo::Show(int64_t turn)
{
    // While hidden the number is set outright, since no EachFrame would move the countdown on.
    if (_turn >= 0 && IsActiveAndEnabled())
    {
        _hold.emplace(BattleNews::Show::Turns);
        return _countDown.Start(PlayCountDown(turn));
    }
    SetTurn(turn);
    UIUtil::SetDisplay(_clipPlayer, true);
    UIUtil::Restart(_clipPlayer, "Default");
    UIUtil::PlaySafeQueued(_clipPlayer, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void BattleTurnInfo::SetTurn(int64_t turn)
{
    _turn = turn;
    UIUtil::SetText(_textTurn, std::to_string(turn));
}

void BattleTurnInfo::EachFrame()
{
    _countDown.Update();
    // -1 means no number yet and raises no alert.
    if (_turn == 0 || _turn == 1)
        BattleNews::OnAlert(true);
}

Routine BattleTurnInfo::PlayCountDown(int64_t turn)
{
    constexpr float Change = 0.1f; // seconds into the clip
    Tween::Go(_turn, turn, Change, {this, &BattleTurnInfo::SetTurn}, {.Way = Ease::Linear, .IgnoresTimeScale = true});
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayerText, "Down");
    UIUtil::Restart(_clipPlayerText, "Default");
    _hold.reset();
}

} // namespace App
