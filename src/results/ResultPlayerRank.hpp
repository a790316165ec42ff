#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/quest/QuestResults.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// The player's rank and how far it is to the next one, with what a quest adds.
class ResultPlayerRank final : public QelComponent
{
public:
    void PlayIn(int64_t addExp, const QuestResults::PlayerRankResult& result);
    Routine PlayStart(); // fills the gauge, through as many ranks as it takes

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_animBase, _rank, _addExp, _expGauge, _objRankMaxTag));
    }
    void ShowProgress(float value); // whole ranks since the start, and the share of the next

    Handle<ClipPlayer> _animBase; // "Default"
    Handle<Label> _rank, _addExp;
    Handle<QelUIGauge> _expGauge;
    Handle<SceneObject> _objRankMaxTag;
    QuestResults::PlayerRankResult _result;
    int64_t _addExpNum = 0;
};

} // namespace App
