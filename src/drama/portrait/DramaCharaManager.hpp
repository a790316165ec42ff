#pragma once
#include "assets/LoadState.hpp"
#include "core/actor/PersistentSingletonActor.hpp"
#include "drama/portrait/DramaCharaAnimation.hpp"

#include <array>
#include <string>

namespace App
{

// Painted people for any screen. Bodies and faces are loaded once, and stay as long as somebody has asked for them.
//   _chara = DramaCharaManager::Instance()->GetDramaChara(bodyId, {faceId}, {this, &Camp::OnLoaded});
//   …
//   if (const auto portrait = chara->Build(faceId, _place))
//       portrait->SetVisible(true);
// At the end the screen destroys the portrait's object and calls Release().
class DramaCharaManager final : public PersistentSingletonActor<DramaCharaManager>
{
public:
    class IDramaCharaPrefab
    {
    public:
        using Callback = Engine::Callback<void(Ref<IDramaCharaPrefab>)>;

        virtual ~IDramaCharaPrefab() = default;
        virtual bool IsLoaded() const = 0;
        virtual bool IsError() const = 0;
        virtual int64_t BodyId() const = 0;
        virtual const List<int64_t>& FaceIds() const = 0;
        // Hidden at first. There is one portrait: a second call moves it and changes its face. None unless it is
        // loaded with that face.
        virtual Handle<DramaCharaAnimation> Build(int64_t defaultFaceId, SceneObject* parent) = 0;
        virtual void AddFace(int64_t faceId, Callback onAddedFace) = 0;
        virtual void Release() = 0;
    };

    DramaCharaManager() : PersistentSingletonActor(ActorGroup::System) {}

    // The callback runs once, when everything is there or something has failed.
    Ref<IDramaCharaPrefab> GetDramaChara(
        int64_t bodyId, const List<int64_t>& faceIds, IDramaCharaPrefab::Callback callback = {});
    bool IsLoading() const;
    void UnloadAllResources(bool withAssetUnload); // what nobody asks for any more

    // Where the pictures of people lie; each is empty for an unknown id.
    static std::string GetDramaCharaPrefabPath(int64_t bodyId);
    static std::string GetCharaFaceVariantPrefabPath(int64_t faceId);
    static std::string GetCharaFaceVariantPrefabPath(int64_t bodyId, int64_t faceId);
    static std::string GetCharaFaceEffectPrefabPath(int64_t faceId);
    static std::string GetCharaBodyEffectPrefabPath(int64_t bodyId);
    static bool PrefabExists(const std::string& path); // in the list of the bundles; sounds and films, too

private:
    enum class PrefabResourceType
    {
        DramaChara,
        CharaFaceVariant
    };
    enum class DramaCharaPrefabState
    {
        Loading,
        Loaded,
        Release,
        Error
    };
    class DramaCharaPrefab;
    using Prefab = Ref<LoadState<Template>>;

    void OnAwake() override;
    void UpdateOwn() { UpdateRequests(false); }
    void UpdateRequests(bool forceCheck);
    void UnloadAllResourcesInternal();
    void OnClearAssetManagerResources(bool excludeStatic, bool isForceClear);

    void AddLoadRequest(PrefabResourceType type, int64_t id);
    Prefab Find(PrefabResourceType type, int64_t id) const; // null when nobody has asked for it
    Ref<const Template> GetPrefab(PrefabResourceType type, int64_t id) const; // null until it is loaded

    std::array<std::map<int64_t, Prefab>, 2> _prefabResources; // by type
    std::vector<Ref<DramaCharaPrefab>> _charaPrefabs; // in the order of the requests
    bool _isDirtyFrame = false; // something was asked for, given back or loaded
};

} // namespace App
