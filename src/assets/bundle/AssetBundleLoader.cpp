/*
 * Loads an asset out of its bundle: the shared load request opens the bundle, then the asset is
 * read from it by name. A bundle with a scene completes without that read. Hold keeps the
 * reference on the request in step with whether this loader is in use.
 */
#include "assets/bundle/AssetBundleLoader.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "core/util/StringExtensions.hpp"

namespace App
{

void AssetBundleLoader::Load(const QelAssetAddress& address)
{
    Begin(address);
    if (FindBundle())
        _request->LoadSync();
    const auto bundle = _request ? _request->GetAssetBundle() : nullptr;
    // LoadSync doesn't wait for downloads, so a bundle that isn't on the device yet fails here.
    if (!bundle || !_request->IsDone())
        Fail("AssetBundle is null", LoadErrorStatus::AssetBundleLoadError);
    else if (bundle->HasScene())
        Complete();
    else
        Finish(bundle->Load(_name));
}

void AssetBundleLoader::CreateLoadRequest()
{
    const auto manager = AssetBundleManager::Instance();
    _name = StringExtensions::ToLower(StringExtensions::GetPathWithoutExtension(Path()));
    _request = manager->LoadManager.Load(manager->Bundles(), Bundle(), IsStatic());
    // References may have been added before there was a request to hold, so this catches up.
    Hold();
}

void AssetBundleLoader::UpdateLoad()
{
    if (!_request->IsDone())
        return;
    const auto bundle = _request->GetAssetBundle();
    if (_request->IsAborted())
        Abort();
    else if (!bundle)
        Fail("AssetBundle is null", LoadErrorStatus::AssetBundleLoadError);
    else if (bundle->HasScene())
        Complete();
    else if (!_loading)
        _loading = AssetBundle::LoadAsync(bundle, _name);
    else if (_loading->IsDone())
    {
        auto results = _loading->Take();
        _loading.reset();
        Finish(std::move(results));
    }
}

void AssetBundleLoader::Unload()
{
    if (std::exchange(_isHeld, false))
        _request->ReleaseRef();
    _request = nullptr;
    _loading.reset();
}

void AssetBundleLoader::AddRef()
{
    AssetLoader::AddRef();
    Hold();
}

void AssetBundleLoader::ReleaseRef()
{
    AssetLoader::ReleaseRef();
    Hold();
}

void AssetBundleLoader::Hold()
{
    // Only the change between free and used is passed on: counts of 1, 2, 1, 0 give the request
    // one AddRef and one ReleaseRef.
    if (!_request || _isHeld == !IsFree())
        return;
    _isHeld = !_isHeld;
    _isHeld ? _request->AddRef() : _request->ReleaseRef();
}

void AssetBundleLoader::MakeStatic()
{
    AssetLoader::MakeStatic();
    if (_request)
        _request->MakeStatic();
}

} // namespace App
