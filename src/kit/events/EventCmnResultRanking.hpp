#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/events/RankingRankType.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Tells the player their place after an event, and waits for OK; any number of times: events/EventCmnResultRanking.json
class EventCmnResultRanking final : public QelComponent
{
public:
    Routine Play(int64_t rankingNum, Callback<void()> onClick);
    // Until everything is counted.
    Routine PlayTemporaryOrder(int64_t rankingNum, Callback<void()> onClick);
    Routine PlayTemporaryRank(MstSeasonChallengeRankTypeEnum rank, Callback<void()> onClick);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowOrder(int64_t rankingNum, MstMessageTypeEnum heading);
    void ShowCaution(bool isShown);
    Routine PlayImpl(Callback<void()> onClick);
    void OnClickOk();

    Handle<SceneObject> _root, _objOrder, _objRank;
    Handle<AppButton> _btnOk;
    Handle<ClipPlayer> _anim; // "Default", "Loop", "Out"
    Handle<RankingRankType> _rankIcon;
    Handle<Label> _textRankingNum, _textRankingNumEff; // the number, and what shines through it
    Handle<Label> _textUpdateOrder, _textUpdateRank, _textCaution;
    Callback<void()> _onClickCallback;
    bool _close = false;
};

} // namespace App
