#pragma once
#include "assets/QelAssetAddress.hpp"
#include "core/util/SharedCounter.hpp"
#include "engine/assets/Asset.hpp"

#include <vector>

namespace App
{

class ILoadState;

enum class LoadStatus
{
    Stop, // not begun, or the player is asked whether to try again
    Loading,
    Complete,
    Error, // not reported yet
    Abort // for good
};

enum class LoadErrorStatus
{
    None,
    LoadError,
    DownloadError,
    AssetBundleLoadError,
    NotFoundInBundleList,
    LoadBundleListError // not even in a fresh list
};

// Fetches the asset of one path for everybody who asks for it. Each kind of place that assets come from has a loader.
class AssetLoader
{
public:
    virtual ~AssetLoader() = default;

    virtual void Load(const QelAssetAddress& address) = 0; // at once
    virtual void LoadAsync(const QelAssetAddress& address) = 0; // goes on in Update
    virtual void Update() {} // once a frame while it is loading
    virtual void Unload() {}

    virtual void AddRef() { _refCount.AddRef(); }
    virtual void ReleaseRef() { _refCount.Release(); }
    bool IsFree() const { return _refCount.IsFree(); }

    // Those that are told when the asset is there: at once if it is, never if it fails.
    void AddState(Ref<ILoadState> state);
    void RemoveState(const ILoadState* state);
    void RemoveStateAll() { _states.clear(); }

    LoadStatus Status() const { return _status; }
    LoadErrorStatus ErrorStatus() const { return _errorStatus; }
    const std::string& ErrorMessage() const { return _errorMessage; }
    bool IsOver() const { return _status == LoadStatus::Complete || _status == LoadStatus::Abort; }
    bool TakeError(); // true once for each failure, which then waits for one of the next two
    virtual void Retry();
    void Abort();

    const std::string& Path() const { return _path; }
    const std::string& FullPath() const { return _fullPath; } // that of the file, for what is read from one
    const std::vector<Asset>& Results() const { return _results; }
    template <class T>
    Ref<const T> Result() const // the first T; none while there is nothing, an error when there is only something else
    {
        for (const Asset& asset : _results)
            if (const auto object = asset.As<T>())
                return object;
        if (!_results.empty())
            throw std::runtime_error(_fullPath + " is no " + typeid(T).name());
        return nullptr;
    }

    bool IsStatic() const { return _isStatic; } // ordinary clears keep it
    virtual void MakeStatic() { _isStatic = true; }

protected:
    void Begin(const QelAssetAddress& address);
    void Complete(std::vector<Asset> results = {});
    void Fail(std::string message, LoadErrorStatus status);
    void Finish(std::vector<Asset> results); // having found nothing is a failure
    void SetFullPath(std::string path) { _fullPath = std::move(path); }

private:
    std::vector<Ref<ILoadState>> _states;
    SharedCounter _refCount;
    bool _isStatic = false;
    std::string _path, _fullPath, _errorMessage;
    std::vector<Asset> _results;
    LoadStatus _status = LoadStatus::Stop;
    LoadErrorStatus _errorStatus = LoadErrorStatus::None;
};

} // namespace App
