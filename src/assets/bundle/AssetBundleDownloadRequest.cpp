/*
 * Fetches one bundle's file in steps that Update drives by status: None starts the transfer,
 * Downloading watches the network request, LoadBundleList waits for a newer list and then starts
 * again. A finished file is recorded with the manager, and a failed one leaves an error until
 * Retry picks the way on.
 */
#include "assets/bundle/AssetBundleDownloadRequest.hpp"

#include "assets/bundle/AssetBundleManager.hpp"

#include <algorithm>

namespace App
{

void AssetBundleDownloadRequest::Download()
{
    // The status stays None here, so the next Update tries again.
    if (AssetBundleManager::CdnUri().empty())
        return;
    _request = AssetBundleManager::CreateRequest();
    _request->Download(
        AssetBundleManager::CdnUri() + _bundle->Path, AssetBundleManager::GetPath(_bundle), _bundle->Hash, _groupId);
    _status = SeqStatus::Downloading;
}

void AssetBundleDownloadRequest::Update()
{
    if (_status == SeqStatus::None)
        Download();
    else if (_status == SeqStatus::Downloading)
        UpdateDownload();
    else if (_status == SeqStatus::LoadBundleList)
        UpdateBundleList();
}

void AssetBundleDownloadRequest::UpdateDownload()
{
    constexpr int64_t CameWhole = 200;
    if (!_request->IsDone())
        return;
    if (_request->IsAborted())
        return Abort();
    // An error despite code 200 means the bytes came but were refused, so it counts as a wrong
    // hash.
    if (_request->IsError())
        return SetError(
            _request->ResponseCode() == CameWhole ? ErrorStatus::HashCheckError : ErrorStatus::DownloadError);
    AssetBundleManager::Instance()->UpdateHash(_bundle);
    _status = SeqStatus::Complete;
}

void AssetBundleDownloadRequest::UpdateBundleList()
{
    const auto manager = AssetBundleManager::Instance();
    if (manager->IsLoadingList() || manager->IsLoadingSum())
        return;
    if (const auto& bundles = manager->Bundles())
        for (const auto& node : bundles->Nodes)
            if (node->Path == _bundle->Path)
            {
                // The newer node brings the newer hash, against which the next transfer is
                // checked.
                _bundle = node;
                return Download();
            }
    SetError(ErrorStatus::LoadBundleListError);
}

void AssetBundleDownloadRequest::Retry()
{
    if (_status != SeqStatus::WaitRetry)
        return;
    // Only a failed transfer is worth repeating as it was. After a wrong hash or a missing entry
    // the list itself may be old, so that is fetched first.
    if (std::exchange(_error, ErrorStatus::None) == ErrorStatus::DownloadError)
        return Download();
    AssetBundleManager::Instance()->RefreshBundleList();
    _status = SeqStatus::LoadBundleList;
}

} // namespace App
