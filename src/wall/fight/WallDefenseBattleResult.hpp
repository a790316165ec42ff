#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "battle/BattleNews.hpp"
#include "engine/ClipPlayer.hpp"
#include "wall/fight/WallDefenseHpGauge.hpp"

namespace App
{

class AppButton;
class BattleResultCharacterList;
class BattleResultExit;
class CommonLevelUp;

// How a fight at the wall ended, over its field; the fight waits for it. It tells the server, shows what is left of the
// foe, who has done what to it and what that brings. Who hasn't won may call friends: wall/WallDefenseBattleResult.json
class WallDefenseBattleResult final : public QelComponent
{
public:
    SceneObject* NullWindow() const { return _nullWindow; } // for what is shown after it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Routine Play(BattleNews::Hold hold);
    Routine ShowFoe();
    void ShowOutcome();
    void ShowDamage(int64_t addedScore);
    Routine ShowExp();
    Routine OfferFriends();

    Handle<ClipPlayer> _animation, _animationBestDamage; // "In"; "Default", "Loop"
    Handle<Image> _imageFoe;
    Handle<WallDefenseHpGauge> _hpGauge;
    Handle<SceneObject> _nullWin, _nullLose, _nullWindow;
    Handle<Label> _textLose, _textLoseSub, _textDamageSum, _textInitialDamage, _textCharacterDamage;
    Handle<BattleResultCharacterList> _battleResultCharacterList;
    Handle<CommonLevelUp> _commonLevelUp;
    Handle<AppButton> _buttonSkip; // of the levels that rose
    Handle<BattleResultExit> _exit;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
