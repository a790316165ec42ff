#pragma once
#include "battle/BattleNews.hpp"
#include "dialogs/TaskComponent.hpp"
#include "season/SeasonChallengeCanvas.hpp"

namespace App
{

// Where the way back from Seven Bells leads.
struct SeasonChallengeEntry
{
    static constexpr auto Scene = SceneDefine::StaticScene::SeasonChallenge;
    SceneDefine::StaticScene BackScene = SceneDefine::StaticScene::Home;
};

// Seven Bells, the scene SeasonChallenge: one whale with another mood each day, and the damage done to it is the score.
// It leads from the arrival to the fight, back, and away.
class SeasonChallengeSequence final : public TaskComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root2D, _seasonChallengeCanvas)); }
    void WhenCreated() override;
    void WhenStarted() override;

    Routine Open(bool isAfterBattle);
    bool FindToday(); // whether anything can be played
    Routine Arrive(bool isNewSeason, bool isAfterBattle);
    Routine Enter();
    Routine Fight();
    static Routine ShowResult(BattleNews::Hold hold); // over the fight's scene, which waits for it
    void Leave(Way way);
    void GotoShop();

    SeasonChallengeEntry _entry;
    Handle<SceneObject> _root2D;
    Handle<SeasonChallengeCanvas> _seasonChallengeCanvas;
    Ref<const MstSeasonChallengeRecord> _seasonChallengeRecord;
    Ref<const MstSeasonChallengeBattleSettingRecord> _seasonChallengeBattleSetting; // of the day on which it opened
};

} // namespace App
