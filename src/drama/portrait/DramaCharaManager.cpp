/*
 * Loads the templates of bodies and faces that screens ask for and hands back a request from which
 * a portrait can be built once they have arrived. GetDramaChara starts the loads and lists the
 * request; a finished load marks the frame dirty, and UpdateRequests then drops released requests,
 * lets the others check their templates and call back, and unloads what is no longer named.
 * Templates are shared by id among the requests, so no request unloads one itself. The paths come
 * from master data, and an empty path means there is nothing to load.
 */
#include "drama/portrait/DramaCharaManager.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

// An empty path stays empty instead of becoming the bare folder, so PrefabExists can tell that
// there is none.
std::string InFolder(const char* folder, const std::string& path) { return path.empty() ? "" : folder + path; }

} // namespace

// ---- what a screen has asked for

class DramaCharaManager::DramaCharaPrefab final : public IDramaCharaPrefab,
                                                  public std::enable_shared_from_this<DramaCharaPrefab>
{
public:
    DramaCharaPrefab(DramaCharaManager* owner, int64_t bodyId, List<int64_t> faceIds, Callback callback)
        : _ownerReference(owner),
          _bodyId(bodyId),
          _faceIds(std::move(faceIds)),
          _callbackList{std::move(callback)}
    {
    }

    bool IsLoaded() const override { return State == DramaCharaPrefabState::Loaded; }
    bool IsError() const override { return State == DramaCharaPrefabState::Error; }
    int64_t BodyId() const override { return _bodyId; }
    const List<int64_t>& FaceIds() const override { return _faceIds; }

    // Gives nothing until the request is loaded, or for a face that was not asked for. A request
    // has one portrait: a second call moves it to the new parent and changes its face rather than
    // making another.
    Handle<DramaCharaAnimation> Build(int64_t defaultFaceId, SceneObject* parent) override
    {
        if (!IsLoaded() || std::ranges::find(_faceIds, defaultFaceId) == _faceIds.end())
            return nullptr;
        if (_instanceReference)
        {
            _instanceReference->GetSceneObject()->SetParent(parent, false);
            _instanceReference->ShowFace(defaultFaceId);
            return _instanceReference;
        }
        const auto body =
            _ownerReference ? _ownerReference->GetPrefab(PrefabResourceType::DramaChara, _bodyId) : nullptr;
        if (!body)
            return nullptr;
        _instanceReference = Instantiate<DramaCharaAnimation>(body, parent);
        if (_instanceReference)
            _instanceReference->Setup(defaultFaceId);
        // The other faces are added as well, so that they can be shown later without loading.
        for (const int64_t faceId : _faceIds)
            AddFaceAnimation(faceId);
        return _instanceReference;
    }

    // A released or failed request ignores the call, and onAddedFace is not called. A face the
    // portrait already has is answered at once, any other after loading.
    void AddFace(int64_t faceId, Callback onAddedFace) override
    {
        if (State == DramaCharaPrefabState::Release || IsError())
            return;
        if (std::ranges::find(_faceIds, faceId) == _faceIds.end())
            _faceIds.push_back(faceId);
        if (_instanceReference && _instanceReference->HasFace(faceId))
            return onAddedFace(shared_from_this());
        if (!_ownerReference)
            return;
        // Wrapped so that the portrait has the face before the caller hears of it.
        _callbackList.push_back({Always, [faceId, onAddedFace](const Ref<IDramaCharaPrefab>& self)
            {
                static_cast<DramaCharaPrefab&>(*self).AddFaceAnimation(faceId);
                onAddedFace(self);
            }});
        // From here until the next successful check IsLoaded is false and Build gives nothing,
        // although the body is still there.
        State = DramaCharaPrefabState::Loading;
        _ownerReference->AddLoadRequest(PrefabResourceType::CharaFaceVariant, faceId);
        // If the template was loaded before, no load will finish and mark the frame, so it is done
        // here.
        _ownerReference->_isDirtyFrame = true;
    }

    // Just marks the request; the manager drops it in its next UpdateRequests. With its ids
    // cleared it keeps no template in use. A portrait that was built is not destroyed here.
    void Release() override
    {
        if (_ownerReference)
            _ownerReference->_isDirtyFrame = true;
        State = DramaCharaPrefabState::Release;
        _ownerReference = nullptr;
        _faceIds.clear();
        _callbackList.clear();
        _bodyId = 0;
    }

    void Update()
    {
        if (State != DramaCharaPrefabState::Loading)
            return;
        std::vector<Prefab> prefabs = {_ownerReference->Find(PrefabResourceType::DramaChara, _bodyId)};
        for (const int64_t faceId : _faceIds)
            prefabs.push_back(_ownerReference->Find(PrefabResourceType::CharaFaceVariant, faceId));
        // One failed template fails the whole request, even while others are still loading.
        if (std::ranges::any_of(prefabs, [](const Prefab& one) { return one && one->IsError(); }))
            State = DramaCharaPrefabState::Error;
        else if (std::ranges::all_of(prefabs, [](const Prefab& one) { return one && one->IsDone(); }))
            State = DramaCharaPrefabState::Loaded;
        else
            return;
        // Callbacks run after an error too, so they have to ask IsError. The list is taken out
        // first, since a callback may call AddFace, which adds to it.
        for (const Callback& callback : std::exchange(_callbackList, {}))
            callback(shared_from_this());
    }

    DramaCharaPrefabState State = DramaCharaPrefabState::Loading;

private:
    // Before Build there is no portrait and this does nothing; Build then adds the faces from the
    // list itself.
    void AddFaceAnimation(int64_t faceId) const
    {
        if (_instanceReference && _ownerReference)
            _instanceReference->AddFace(
                faceId, _ownerReference->GetPrefab(PrefabResourceType::CharaFaceVariant, faceId), {});
    }

    Handle<DramaCharaManager> _ownerReference;
    int64_t _bodyId;
    List<int64_t> _faceIds;
    std::vector<Callback> _callbackList;
    Handle<DramaCharaAnimation> _instanceReference;
};

Ref<DramaCharaManager::IDramaCharaPrefab> DramaCharaManager::GetDramaChara(
    int64_t bodyId, const List<int64_t>& faceIds, IDramaCharaPrefab::Callback callback)
{
    AddLoadRequest(PrefabResourceType::DramaChara, bodyId);
    for (const int64_t faceId : faceIds)
        AddLoadRequest(PrefabResourceType::CharaFaceVariant, faceId);
    _charaPrefabs.push_back(MakeRef<DramaCharaPrefab>(this, bodyId, faceIds, std::move(callback)));
    // Templates that are all there already bring no load callback, so the mark makes sure that the
    // request is checked. The callback comes from that check, not from within this call.
    _isDirtyFrame = true;
    return _charaPrefabs.back();
}

// ---- what is loaded for all of them

void DramaCharaManager::OnAwake()
{
    PersistentSingletonActor::OnAwake();
    OnUpdate.Add({this, &DramaCharaManager::UpdateOwn});
    if (const auto assets = AssetManager::Instance())
        assets->OnClear.Add({this, &DramaCharaManager::OnClearAssetManagerResources});
}

// An id is loaded once, however many requests name it.
void DramaCharaManager::AddLoadRequest(PrefabResourceType type, int64_t id)
{
    auto& prefabs = _prefabResources[size_t(type)];
    if (prefabs.contains(id))
        return;
    const std::string path =
        type == PrefabResourceType::DramaChara ? GetDramaCharaPrefabPath(id) : GetCharaFaceVariantPrefabPath(id);
    prefabs[id] =
        AssetManager::Instance()->Load<Template>(path, {this, [this](const Prefab&) { _isDirtyFrame = true; }});
}

DramaCharaManager::Prefab DramaCharaManager::Find(PrefabResourceType type, int64_t id) const
{
    const auto& prefabs = _prefabResources[size_t(type)];
    const auto found = prefabs.find(id);
    return found == prefabs.end() ? nullptr : found->second;
}

Ref<const Template> DramaCharaManager::GetPrefab(PrefabResourceType type, int64_t id) const
{
    const Prefab prefab = Find(type, id);
    return prefab && prefab->IsDone() ? prefab->Result() : nullptr;
}

bool DramaCharaManager::IsLoading() const
{
    return std::ranges::any_of(_prefabResources, [](const auto& prefabs)
        { return std::ranges::any_of(prefabs, [](const auto& one) { return !one.second->IsDone(); }); });
}

void DramaCharaManager::UpdateRequests(bool forceCheck)
{
    if (!forceCheck && !_isDirtyFrame)
        return;
    const size_t released =
        std::erase_if(_charaPrefabs, [](const auto& chara) { return chara->State == DramaCharaPrefabState::Release; });
    const auto charas = _charaPrefabs; // a callback may ask for others
    // Cleared before the updates, so that a mark set by a callback lasts until the next run.
    _isDirtyFrame = false;
    for (const auto& chara : charas)
        chara->Update();
    // Comes after the callbacks, so that whatever they have just asked for counts as in use.
    if (released > 0)
        UnloadAllResourcesInternal();
}

// Gathers the ids that the listed requests name and unloads the rest. With bodies 1 and 2 loaded
// and a single request for body 1, body 2 goes. The ids are kept apart by type, as a body and a
// face may have the same number.
void DramaCharaManager::UnloadAllResourcesInternal()
{
    std::array<std::set<int64_t>, 2> used;
    for (const auto& chara : _charaPrefabs)
    {
        used[size_t(PrefabResourceType::DramaChara)].insert(chara->BodyId());
        used[size_t(PrefabResourceType::CharaFaceVariant)].insert(chara->FaceIds().begin(), chara->FaceIds().end());
    }
    for (size_t type = 0; type < used.size(); ++type)
        std::erase_if(_prefabResources[type],
            [&](const auto& one)
            {
                if (used[type].contains(one.first))
                    return false;
                one.second->Unload();
                return true;
            });
}

// The forced check drops released requests even in a frame without a mark; templates that a
// remaining request names stay loaded through it.
void DramaCharaManager::UnloadAllResources(bool withAssetUnload)
{
    UpdateRequests(true);
    if (withAssetUnload)
        AssetManager::Instance()->Clear(true, false);
}

void DramaCharaManager::OnClearAssetManagerResources(bool, bool isForceClear)
{
    if (!isForceClear)
        return;
    // The list is emptied first, so the unloading below finds nothing in use and takes everything.
    // Screens that still hold a request find it neither loaded nor failed, and Build gives them
    // nothing.
    for (const auto& chara : std::exchange(_charaPrefabs, {}))
        chara->Release();
    UnloadAllResourcesInternal();
}

// ---- where they lie

std::string DramaCharaManager::GetDramaCharaPrefabPath(int64_t bodyId)
{
    return InFolder("2D/Drama/Chara/Prefab/Full/", GetFullImagePath(Master().Get<MstDramaCharaBodyRecord>(), bodyId));
}

std::string DramaCharaManager::GetCharaFaceVariantPrefabPath(int64_t faceId)
{
    const auto face = Master().Get<MstDramaCharaFaceRecord>().Get(faceId);
    return face ? GetCharaFaceVariantPrefabPath(face->DefaultBodyId, face->Id) : "";
}

// Faces lie in a folder for each body: body 12 and face 1203 give
// "2D/Drama/Chara/Prefab/Common/DramaFace12/DramaFace1203". An id of 0 gives an empty path.
std::string DramaCharaManager::GetCharaFaceVariantPrefabPath(int64_t bodyId, int64_t faceId)
{
    if (!bodyId || !faceId)
        return "";
    return "2D/Drama/Chara/Prefab/Common/DramaFace" + std::to_string(bodyId) + "/DramaFace" + std::to_string(faceId);
}

// An effect is optional: an unknown face or one without an EffectPath gives an empty path.
std::string DramaCharaManager::GetCharaFaceEffectPrefabPath(int64_t faceId)
{
    const auto face = Master().Get<MstDramaCharaFaceRecord>().Get(faceId);
    return face && face->Id ? InFolder("2D/Drama/CharaEffect/Prefab/Face/", face->EffectPath) : "";
}

std::string DramaCharaManager::GetCharaBodyEffectPrefabPath(int64_t bodyId)
{
    const auto body = Master().Get<MstDramaCharaBodyRecord>().Get(bodyId);
    return body && body->Id ? InFolder("2D/Drama/CharaEffect/Prefab/Body/", body->EffectPath) : "";
}

// Being found by either of the two lookups is enough; an empty path or a missing bundle manager
// counts as not found.
bool DramaCharaManager::PrefabExists(const std::string& path)
{
    const auto bundles = AssetBundleManager::Instance();
    return !path.empty() && bundles && (bundles->ExistsInBundles(path) || bundles->ExistsInBundles(path, true));
}

} // namespace App
