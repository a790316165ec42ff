/*
 * Keeps one look current and hands over between looks: a new one fades in alone, or crosses with
 * the one before if that is still showing. Each look is an object from InstanceResource, switched
 * on by its player and off again by the player or by Clean.
 */
#include "drama/place/DramaPostProcessing.hpp"

namespace App
{

HOVRA_COMPONENT(DramaPostProcessing)

DramaInstanceResource& DramaPostProcessing::InstanceResource()
{
    if (!_instanceResource)
        _instanceResource.emplace(DramaResourceType::PostProcessing, _postProcessingTop);
    return *_instanceResource;
}

Routine DramaPostProcessing::StartPost(int64_t postId, bool forceSkip)
{
    const Handle<SceneObject> look = InstanceResource().Get(postId);
    if (!look)
        co_return;
    Handle<DramaPostProcessVolumePlayer> player = look->Get<DramaPostProcessVolumePlayer>();
    // One added here has the default times. Its idle time is 0, so it counts as looping and stays
    // until it is stopped or replaced.
    if (!player)
        player = look->Add<DramaPostProcessVolumePlayer>();
    if (player == _currentPlayer || (forceSkip && !player->IsLoop()))
        co_return;
    // Made current before any wait, so that a StopPost still waiting for the old look sees the
    // change.
    const auto before = std::exchange(_currentPlayer, player);
    if (!before || before->IsTerminated())
        player->Play();
    else
        player->CrossFade(*before);
    if (!forceSkip)
        co_yield player->WaitForPlayEnd();
}

Routine DramaPostProcessing::StopPost(bool forceSkip)
{
    const auto player = _currentPlayer;
    if (!player)
        co_return;
    player->Stop();
    if (!forceSkip)
        co_yield player->WaitForStopEnd();
    if (player == _currentPlayer) // no other look has come meanwhile
        _currentPlayer = nullptr;
}

Routine DramaPostProcessing::ForceHide(bool)
{
    Clean();
    co_return;
}

void DramaPostProcessing::Clean()
{
    for (const auto& [id, look] : InstanceResource().GetAll())
        if (look)
            look->SetActive(false);
}

} // namespace App
