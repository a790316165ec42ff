#pragma once
#include "assets/BatchLoader.hpp"
#include "drama/destiny/DestinyChoicePlayParameter.hpp"
#include "drama/portrait/DramaCharaManager.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Reply.hpp"

#include <map>

namespace App
{

// Fetches what one Question shows and plays, and keeps it by kind and id until it is cleared.
class DestinyChoiceResourceLoader final : public Tracked
{
public:
    enum class RequestKind
    {
        CharaImage,
        MonologueCharaPrefab,
        MonologueBookImage,
        HeroImage,
        DestinyImage,
        AudioAcb,
        AudioAwb
    };
    static constexpr int64_t BookPropsId = 2;

    // What is missing leaves its place empty. Not loaded is only a Question whose pictures can't be found at all.
    Reply<bool> Load(Ref<const DestinyChoicePlayParameter> parameter);
    void Clear();

    // None when it wasn't loaded.
    Ref<const Picture> GetLoadedSprite(RequestKind kind, int64_t id) const { return Find(_loadedSprites, kind, id); }
    Ref<const Template> GetLoadedPrefab(RequestKind kind, int64_t id) const { return Find(_loadedPrefabs, kind, id); }

private:
    struct LoadRequest
    {
        RequestKind Kind;
        int64_t Id;
        std::string Path;
    };
    template <class T>
    using Loaded = std::map<std::pair<RequestKind, int64_t>, Ref<const T>>;

    template <class T>
    static Ref<const T> Find(const Loaded<T>& loaded, RequestKind kind, int64_t id)
    {
        const auto found = loaded.find({kind, id});
        return found == loaded.end() ? nullptr : found->second;
    }
    bool MakeRequests(const DestinyChoicePlayParameter& parameter); // false when a picture's type is unknown
    void Request(RequestKind kind, int64_t id, const std::string& path); // once
    void RequestChara(int64_t charaId, int64_t bodyId, int64_t faceId);
    bool RequestDestinyImage(int64_t imageId);
    template <class Sound>
    void RequestSound(const std::string& folder, int64_t soundId);
    void Begin(const LoadRequest& request);

    std::vector<LoadRequest> _requests;
    std::map<int64_t, Ref<DramaCharaManager::IDramaCharaPrefab>> _portraits; // by person, kept for whoever shows them
    BatchLoader _batchLoader;
    Loaded<Picture> _loadedSprites;
    Loaded<Template> _loadedPrefabs;
};

} // namespace App
