#pragma once
#include "engine/assets/Asset.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/WorkerTask.hpp"

#include <map>
#include <string>
#include <vector>

namespace Engine
{

// What a bundle holds: files of the content, and the names under which the game asks for some of them.
struct BundleContents
{
    std::map<std::string, std::string> Files; // "templates/ui/Tab.json", and "pictures/pictures.json" for its pictures
    std::map<std::string, std::vector<std::string>> Assets; // name to files, the one that is meant first
};

std::string PackBundle(const BundleContents& contents);

// A package of content that comes and goes while the game runs. While it is mounted its scenes, templates, clips and
// pictures are found like built-in ones, which win where both have a name.
class AssetBundle
{
public:
    // Null when the bytes are no whole bundle, which the log tells. Any thread.
    static std::shared_ptr<AssetBundle> Open(std::string bytes);
    ~AssetBundle() { Unmount(); }

    void Mount();
    void Unmount(); // whoever still holds an object of it keeps that

    bool HasScene() const;
    const std::map<std::string, std::vector<std::string>>& Assets() const { return _assets; }

    // The objects of an asset of this mounted bundle; none for an unknown name.
    std::vector<Asset> Load(const std::string& name) const;

    // The same in two steps: pictures, the slow part, are unpacked beside the frame loop.
    class Request
    {
    public:
        bool IsDone() const { return _unpacking.IsDone(); }
        std::vector<Asset> Take(); // once it is done

    private:
        friend class AssetBundle;
        struct Unpacked;
        std::shared_ptr<const AssetBundle> _bundle;
        std::string _name;
        WorkerTask<std::shared_ptr<Unpacked>> _unpacking;
    };
    static Request LoadAsync(std::shared_ptr<const AssetBundle> bundle, std::string name);

private:
    AssetBundle() = default;
    std::string _bytes;
    std::map<std::string, std::string_view, std::less<>> _files; // parts of the bytes
    std::map<std::string, std::vector<std::string>> _assets;
    ContentFiles::Source _mounted;
};

} // namespace Engine
