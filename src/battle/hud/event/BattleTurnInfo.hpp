#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How many turns of the leader are left to a fight. The next one waits until they have counted down.
class BattleTurnInfo final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _clipPlayerText, _textTurn)); }
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override { _hold.reset(); }
    void Show(int64_t turn);
    void SetTurn(int64_t turn);
    Routine PlayCountDown(int64_t turn);

    Handle<ClipPlayer> _clipPlayer, _clipPlayerText; // the whole, and its number
    Handle<Label> _textTurn;
    int64_t _turn = -1; // none yet
    std::optional<BattleNews::Hold> _hold;
    Coroutine _countDown;
};

} // namespace App
