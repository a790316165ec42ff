#pragma once
#include "battle/hud/info/BattleInfoNewRecord.hpp"
#include "battle/productions/BattleResultCharacterList.hpp"
#include "battle/report/BattleReport.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/Reply.hpp"
#include "kit/events/EventCmnResultRanking.hpp"
#include "kit/levelup/CommonLevelUp.hpp"
#include "records/user/item_model_names.hpp"
#include "season/SeasonChallengeRankBorders.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

// What a fight with the whale was worth. It tells the server, and then the player: the damage, the border ahead, who
// has learned from it, and what is given. Over the fight's scene: season/BattleResult.json
class SeasonChallengeBattleResult final : public QelComponent
{
public:
    static Routine Show(); // ends when the player has seen all of it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Routine Play();
    Reply<bool> Send(); // whether the fight counts
    Routine ShowScore();
    Routine UpdateCountUpNextBorder();
    void ShowNextOrder(const SeasonChallengeTemporaryRankBorder& next);
    Routine ShowLevelUps();
    Routine ShowReport();
    Routine ShowRewards();
    Routine ShowStoryTourPoints(Ref<const UserData> before);

    Handle<ClipPlayer> _simpleAnimation; // "Default"
    Handle<QelUITextCountUp> _textDamageSumValue;
    Handle<Label> _textDamageSumValueEff; // shines through it once it is counted
    Handle<BattleInfoNewRecord> _infoNewRecord;
    Handle<SceneObject> _nullCountUpNextBorder;
    Handle<Label> _textNextOrder, _textNextBorder;
    Handle<QelUITextCountUp> _countUpNextBorder;
    Handle<EventCmnResultRanking> _resultRanking;
    Handle<BattleResultCharacterList> _battleResultCharacterList;
    Handle<Label> _textExp, _textGold;
    Handle<CommonLevelUp> _commonLevelUp;
    Handle<AppButton> _buttonSkip; // of the levels that rose
    Handle<CaptureScreenButton> _captureButton; // until the player goes on
    Handle<TapScreen> _tapScreen;
    Ref<const Template> _reportPage;

    int64_t _scorePost = 0; // of the day, after the fight
    List<Ref<ItemModel>> _itemModels; // that were given
    List<Ref<SeasonChallengeTemporaryRankBorder>> _tempRankBorders;
};

} // namespace App
