/*
 * Shows a character in a panel and changes its face. SetupChara requests the prefab, and Build
 * puts the character under _charaRoot when the manager calls back; until then ReplaceChara has
 * nothing to work on and ends at once.
 */
#include "drama/overlay/DramaCutInChara.hpp"

#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaCharaEffect.hpp"
#include "drama/portrait/DramaFaceVariant.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCutInChara)

void DramaCutInChara::SetupChara(int64_t bodyId, int64_t faceId)
{
    // Set before the request, since Build reads _faceId when it is called back.
    _bodyId = bodyId;
    _faceId = faceId;
    const auto old = std::exchange(
        _dramaChara, DramaCharaManager::Instance()->GetDramaChara(bodyId, {faceId}, {this, &DramaCutInChara::Build}));
    if (old)
        old->Release();
}

void DramaCutInChara::Build(Ref<DramaCharaManager::IDramaCharaPrefab> chara)
{
    _charaObj = _charaRoot ? chara->Build(_faceId, _charaRoot) : nullptr;
    if (_charaObj)
        _charaObj->SetVisible(true);
}

Routine DramaCutInChara::ReplaceChara(int64_t bodyId, int64_t faceId, bool forceSkip)
{
    if (!_charaObj || bodyId != _bodyId)
        co_return;
    const Handle<DramaSystem> drama = DramaSystem::Instance();
    // The prefab was requested with one face only, so another may have to be added before the
    // change to it.
    if (!_charaObj->HasFace(faceId))
        drama->DramaFaceVariant()->AddFace(_charaObj, faceId, drama->DramaCharaEffect()->GetFaceEffect(faceId));
    co_yield _charaObj->ChangeFace(faceId, forceSkip ? 0 : DramaCharaAnimation::FaceChangeDuration);
}

void DramaCutInChara::WhenDestroyed()
{
    // Gives back the last request; SetupChara has released those before it.
    if (_dramaChara)
        _dramaChara->Release();
}

} // namespace App
