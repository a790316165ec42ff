/*
 * Shows a character who waits in a room: Setup stores the data and starts loading, and once the
 * model is there a routine keeps it on the ground and its icon over its head each frame. The icon
 * list is owned here and may be set before or after the model has loaded.
 */
#include "dungeon/figures/DungeonRescueeActor.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonRescueeActor)

void DungeonRescueeActor::Setup(const SetupData& data)
{
    _stateMachine.Next(State::Init);
    SetupFinished = false;
    _setupData = data;
    GetSceneObject()->Name = "DungeonRescueeActor_" + std::to_string(data.StyleId);
    OnSetup();
    // An unknown style never enters Load, so SetupFinished is set here to keep those who wait for
    // it from hanging.
    if (GetDungeonPlayerParam(Master(), data.StyleId))
        _stateMachine.Next(State::Load);
    else
        SetupFinished = true; // in a coat that nobody here knows: the run begins all the same
}

// The list held so far is destroyed first, so pass a different one; null just removes it.
void DungeonRescueeActor::SetStatusInfoObj(DungeonPlayerStatusIconList* statusIconList)
{
    CommonUtil::SafeDestroySceneObject(_statusIconList);
    _statusIconList = statusIconList;
    if (_statusIconList)
        _statusIconList->ResetStatusIcon();
}

// Hiding only clears the icons and leaves the motion as it is. Showing plays sound and motion even
// without a list.
void DungeonRescueeActor::SetDisplayRescueeIcon(bool isShown)
{
    if (_statusIconList)
        _statusIconList->ResetStatusIcon();
    if (!isShown)
        return;
    if (_statusIconList)
        _statusIconList->SetStatusIcon(DungeonPlayerStatusIconList::IconType::RescueeHelp, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Rescue_Discover_01);
    PlayMotion(MstMotionMainTypeEnum::Death);
}

Routine DungeonRescueeActor::UpdateLoad()
{
    SetDisplayModel(true);
    co_yield LoadStyleModel(_setupData.StyleId, _setupData.WeaponId);
    _stateMachine.Next(State::Execute);
}

Routine DungeonRescueeActor::UpdateExecute()
{
    while (true)
    {
        FollowGround();
        const auto views = Dungeon<FieldViews>();
        if (views && _statusIconList && _modelInfo)
            _statusIconList->SetPos(views->GetMainCamera(), _modelInfo->StatusIconTrans);
        co_yield Frame();
    }
}

} // namespace App
