#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/TaskComponent.hpp"

namespace App
{

// Somebody who has come closer, and by what: quest/BondCard.json
class ResultWorldLayerBondUpCharaListItem final : public TaskComponent
{
public:
    enum class DispMode // from which side it comes
    {
        Left,
        Right
    };
    struct Setting
    {
        int64_t StyleId = 0;
        int64_t TotalAddBond = 0;
        int64_t BattleAddBond = 0; // by battles; the rest by stories
        DispMode Mode = DispMode::Left;
        bool BattleBondup = false, StoryBondup = false;
        bool IsMax = false; // there was no room for more
        Callback<void()> OnAnimationEventAction; // the points have arrived
    };

    void Initialize(const Setting& setting);
    bool IsLoadFinished() const { return !_loadInfo.LoadState || _loadInfo.LoadState->IsDone(); }
    void StartAnimIn(float delay);
    bool StartAnimBondGetBattle(); // each tells whether there is anything to show
    bool StartAnimBondGetStory();
    void StartAnimBondUp();

private:
    void Bind(SceneFields& fields) override;
    Routine UpdateIn(float delay);
    Routine UpdateBondGet(std::string clip, std::string loop);
    bool StartGet(int64_t points, bool isBattle);

    Handle<SceneObject> _objRoot, _objPoint, _objPointMax;
    std::vector<Handle<SceneObject>> _objEffBondUp; // behind the points: for a little, for some, for a lot
    Handle<SceneObject> _battleUpType, _storyUpType; // what it was for
    Handle<Label> _textPoint;
    Handle<ClipPlayer> _animAll; // "Default", "InL", "BattleGet", "BattleLoop", "StoryGet", "StoryLoop", "BattleUp"
    Handle<Image> _charaImage;
    SpriteManager::LoadInfo _loadInfo;
    Setting _setting;
};

} // namespace App
