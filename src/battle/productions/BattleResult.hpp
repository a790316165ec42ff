#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/CommonItemIcon.hpp"

namespace App
{

class BattleResultCharacterList;
class BattleResultExit;
class CommonLevelUp;
class DungeonEscapeInfo;
class TreasureResultList;

// How a fight ended: what it brought and who learned from it, or that it was lost. A tap leaves, and a button opens the
// report: battle/BattleResult.json
class BattleResult final : public QelComponent
{
public:
    bool IsFinish() const { return _isFinished; }
    bool IsRetry() const { return _isRetry; } // the player wants to fight it again

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override { Run(Play()); }

    Routine Play();
    Routine ShowWin();
    void ShowSpoils();
    Routine ShowLevelUps();
    Routine ShowLose();
    Routine ShowTimeUp();
    void SetReportEnable(bool isShown); // never in the prologue's fights, unless they are lost
    void OnClickSkip();

    Handle<SceneObject> _rootWin, _rootLose, _rootTimeUp;
    Handle<DungeonEscapeInfo> _escapeInfo; // on the page of an escape whose time is up
    Handle<TreasureResultList> _treasureResultList;
    Handle<BattleResultCharacterList> _battleResultCharacterList;
    Handle<CommonLevelUp> _commonLevelUp;
    Handle<ClipPlayer> _animationWin, _animationCharavterList; // "Default"; "Default", "In"
    Handle<Label> _textExp, _textGold, _textEvent, _textEventName, _textLoseCaution;
    Handle<SceneObject> _nullGold, _nullEvent; // one of them is shown
    Handle<CommonItemIcon> _iconEvent;
    Handle<AppButton> _buttonSkip; // of the levels that rose
    Handle<BattleResultExit> _exit;
    bool _isFinished = false, _isRetry = false;
};

} // namespace App
