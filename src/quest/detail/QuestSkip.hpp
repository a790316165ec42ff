#pragma once
#include "battle/productions/BattleResultCharacterList.hpp"
#include "hub/quest/QuestResultData.hpp"
#include "results/QuestResultItemList.hpp"
#include "results/QuestResultTitle.hpp"
#include "results/ResultPlayerRank.hpp"
#include "results/ResultPlayerRankUp.hpp"

namespace App
{

// What a quest brought that was skipped: first the player's rank and the finds, then everybody's experience:
// quest/QuestSkip.json
class QuestSkip final : public QelComponent
{
public:
    struct Setting
    {
        int64_t AddCharaExp = 0, AddSpiritExp = 0;
        int64_t UseSkipTicketNum = 0;
        Ref<App::QuestResultData> QuestResultData;
        Ref<App::ClientPartyBattleResult> ClientPartyBattleResult;
    };

    Routine PlayStart(Setting setting); // between two loading screens; whoever made the object ends it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine ShowQuestResult(Setting setting);
    Routine ShowBattleResult(Setting setting);

    Handle<ClipPlayer> _anim; // "In", "Out"
    Handle<Canvas> _canvas;
    Handle<SceneObject> _objQuestResult, _objBattleResult;
    Handle<QuestResultTitle> _questResultTitle;
    Handle<ResultPlayerRank> _resultPlayerRank;
    Handle<ResultPlayerRankUp> _playerRankUp;
    Handle<QuestResultItemList> _questResultItemList;
    Handle<Label> _textCharaExp, _textSpiritExp;
    Handle<BattleResultCharacterList> _battleResultCharaList;
    Handle<AppButton> _btnBattleResultOk;
    bool _isClickBattleResultBtn = false;
};

} // namespace App
