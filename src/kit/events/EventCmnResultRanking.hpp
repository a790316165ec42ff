#pragma once
#include "engine/ui/Label.hpp"
#include "kit/events/EventResultSheet.hpp"
#include "kit/events/RankingRankType.hpp"
#include "records/master/message_ids_names.hpp"

namespace App
{

// Tells the player their place after an event: events/EventCmnResultRanking.json
class EventCmnResultRanking final : public EventResultSheet
{
public:
    Routine Play(int64_t rankingNum, Callback<void()> onClick);
    // Until everything is counted.
    Routine PlayTemporaryOrder(int64_t rankingNum, Callback<void()> onClick);
    Routine PlayTemporaryRank(MstSeasonChallengeRankTypeEnum rank, Callback<void()> onClick);

private:
    void Bind(SceneFields& fields) override;
    void ShowOrder(int64_t rankingNum, MstMessageTypeEnum heading);
    void ShowCaution(bool isShown);

    Handle<SceneObject> _objOrder, _objRank;
    Handle<RankingRankType> _rankIcon;
    Handle<Label> _textRankingNum, _textRankingNumEff; // the number, and what shines through it
    Handle<Label> _textUpdateOrder, _textUpdateRank, _textCaution;
};

} // namespace App
