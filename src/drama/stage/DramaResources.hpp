// What a story's commands need is loaded before it begins and handed to the parts of the stage: each keeps receivers
// for its kinds, by the ids that the commands name.
#pragma once
#include "assets/LoadState.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Template.hpp"

#include <map>

namespace App
{

enum class DramaResourceType
{
    None,
    Chara,
    Background,
    Camera,
    AudioAcb,
    AudioAwb,
    Effect,
    PostProcessing,
    CharaIcon,
    OverlayImage,
    Props,
    CutInPrefab,
    CutInImage,
    EnvironmentEffect,
    CharaFaceVariant,
    Movie,
    CharaFaceEffect,
    CharaBodyEffect,
    CharaImage,
    PropsImage,
    CharaFaceImage
};

class IDramaResource
{
public:
    explicit IDramaResource(DramaResourceType type) : Type(type) {}
    virtual ~IDramaResource() = default;

    const DramaResourceType Type;
    virtual void Release() = 0; // forgets everything
};

template <class T>
class IDramaResourceLoadable : public IDramaResource
{
public:
    using IDramaResource::IDramaResource;
    virtual void OnLoaded(int64_t id, const Ref<LoadState<T>>& state) = 0;
};

// Assets as they are; the first one of a file with several.
template <class T>
class DramaAssetResource final : public IDramaResourceLoadable<T>
{
public:
    using IDramaResourceLoadable<T>::IDramaResourceLoadable;

    void OnLoaded(int64_t id, const Ref<LoadState<T>>& state) override { _resources[id] = state->Result(); }
    void Release() override { _resources.clear(); }
    Ref<const T> Get(int64_t id) const // none when it wasn't loaded
    {
        const auto found = _resources.find(id);
        return found == _resources.end() ? nullptr : found->second;
    }

private:
    std::map<int64_t, Ref<const T>> _resources;
};
using DramaPrefabResource = DramaAssetResource<Template>;
using DramaSimpleResource = DramaAssetResource<Picture>;

// One hidden copy of each template.
class DramaInstanceResource final : public IDramaResourceLoadable<Template>
{
public:
    DramaInstanceResource(DramaResourceType type, Handle<SceneObject> parent)
        : IDramaResourceLoadable(type),
          _parent(parent)
    {
    }

    void OnLoaded(int64_t id, const Ref<LoadState<Template>>& state) override;
    void Release() override; // destroys them
    Handle<SceneObject> Get(int64_t id) const;
    const std::map<int64_t, Handle<SceneObject>>& GetAll() const { return _instances; }

private:
    const Handle<SceneObject> _parent;
    std::map<int64_t, Handle<SceneObject>> _instances;
};

} // namespace App
