/*
 * Requests the picture of one character, waits for it and builds it into a scene. LoadKneeUp only
 * picks the ids and ends in Load, which clears the slot before it asks for anything. Show builds
 * only from a prefab that has finished loading, so a caller loads, waits and then shows.
 */
#include "drama/portrait/PortraitSlot.hpp"

#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "hub/bond/Bonds.hpp"

namespace App
{

void PortraitSlot::Load(int64_t bodyId, const List<int64_t>& faceIds)
{
    Clear();
    if (bodyId <= 0 || faceIds.empty())
        return;
    // Raised before the request, so that a callback that runs during the call still leaves the
    // flag down.
    _isLoading = true;
    _prefab =
        DramaCharaManager::Instance()->GetDramaChara(bodyId, faceIds, {this, [this](auto) { _isLoading = false; }});
}

void PortraitSlot::LoadKneeUp(int64_t charaId, MstDramaCharaFaceTypeEnum mood)
{
    const auto& master = Master();
    const auto bodies = master.Get<MstDramaCharaBodyRecord>();
    const auto body = GetRecordByCharaId(bodies, charaId, MstDramaCharaBodyTypeEnum::KneeUp);
    const auto find = [&](MstDramaCharaFaceTypeEnum type)
    { return GetFaceFirstRecord(master.Get<MstDramaCharaFaceRecord>(), GetFaceShareBodyId(bodies, body->Id), type); };
    // The lambda reads body->Id, so it may run only once a body was found.
    auto face = body ? find(MstDramaCharaFaceTypeEnum::Default) : nullptr;
    if (body && !Bonds::CheckFacialChangeNg(charaId))
        if (const auto wanted = find(mood))
            face = wanted;
    auto faceIds = List<int64_t>::Empty();
    if (face)
        faceIds.push_back(face->Id);
    // Without a face the list is empty, and Load stops after clearing the slot.
    Load(FieldOf(body, &MstDramaCharaBodyRecord::Id), faceIds);
}

Routine PortraitSlot::WaitForLoad() const
{
    // Asked through a handle, since the slot may be gone when the coroutine resumes.
    for (const Handle<const PortraitSlot> self = this; self && self->_isLoading;)
        co_yield Frame{};
}

Handle<DramaCharaAnimation> PortraitSlot::Show(SceneObject* parent, int64_t faceId)
{
    if (!_prefab || !_prefab->IsLoaded())
        return nullptr;
    const int64_t face = faceId > 0 ? faceId : _prefab->FaceIds().front();
    _chara = _prefab->Build(face, parent);
    if (!_chara)
        return nullptr;
    _chara->Setup(face);
    _chara->SetVisible(true);
    _chara->StartEyeBlink();
    return _chara;
}

void PortraitSlot::Clear()
{
    _isLoading = false;
    if (_chara)
        _chara->GetSceneObject()->Destroy();
    _chara = nullptr;
    if (_prefab)
        _prefab->Release();
    _prefab = nullptr;
}

} // namespace App
