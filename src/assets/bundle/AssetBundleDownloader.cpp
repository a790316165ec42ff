/*
 * Finds the node of an asset in the bundle list and waits until its file is on the device.
 * LoadAsync begins, and Update then either looks for the node again once the lists have come or
 * polls the download. Subclasses replace CreateLoadRequest and UpdateLoad to do more with the
 * bundle.
 */
#include "assets/bundle/AssetBundleDownloader.hpp"

#include "assets/bundle/AssetBundleManager.hpp"

namespace App
{

void AssetBundleDownloader::Load(const QelAssetAddress& address)
{
    Begin(address);
    Fail("not support sync download", LoadErrorStatus::LoadError);
}

void AssetBundleDownloader::LoadAsync(const QelAssetAddress& address)
{
    Begin(address);
    // A missing node is no failure yet if a newer list can be fetched: Update searches again when
    // that is done.
    if (!FindBundle() && !AssetBundleManager::Instance()->RefreshBundleList())
        Fail("bundle not found in list", LoadErrorStatus::NotFoundInBundleList);
}

bool AssetBundleDownloader::FindBundle()
{
    _bundle = AssetBundleManager::Instance()->FindNode(Path(), IsRaw());
    if (!_bundle)
        return false;
    SetFullPath(AssetBundleManager::GetPath(_bundle));
    CreateLoadRequest();
    return true;
}

void AssetBundleDownloader::Update()
{
    // Both the list and the checksum must have settled before the second search, whose failure is
    // final until a Retry.
    if (!_bundle)
    {
        const auto manager = AssetBundleManager::Instance();
        if (manager->IsLoadingList() || manager->IsLoadingSum())
            return;
        if (!FindBundle())
            return Fail("bundle not found in list after load list", LoadErrorStatus::LoadBundleListError);
    }
    UpdateLoad();
}

void AssetBundleDownloader::Retry()
{
    AssetLoader::Retry();
    if (!_bundle)
        AssetBundleManager::Instance()->RefreshBundleList();
}

void AssetBundleDownloader::CreateLoadRequest()
{
    const auto manager = AssetBundleManager::Instance();
    if (!manager->IsPresent(_bundle))
        _download = manager->LoadManager.Download(_bundle, AssetBundleManager::MainGroupId());
}

void AssetBundleDownloader::UpdateLoad()
{
    // Without a download the file was there already, and this completes at once.
    if (_download && !_download->IsDone())
        return;
    if (_download && _download->IsAborted())
        Abort();
    else
        Complete();
}

} // namespace App
