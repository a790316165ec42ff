#pragma once
#include "assets/bundle/AssetBundleRequest.hpp"
#include "net/INetworkRequest.hpp"

namespace App
{

enum class AssetBundleDownloadFault
{
    None,
    DownloadError,
    HashCheckError,
    LoadBundleListError // the bundle is not in the newer list
};

// Fetches the file of one bundle for everybody who needs it. The device records the file when it has come whole.
class AssetBundleDownloadRequest final : public AssetBundleRequest<AssetBundleDownloadFault>
{
public:
    AssetBundleDownloadRequest(Ref<AssetBundleNode> bundle, int groupId)
        : AssetBundleRequest(std::move(bundle)),
          _groupId(groupId)
    {
    }

    void Download(); // waits for the next time while there is no content server
    void Update();
    void Retry();

private:
    void UpdateDownload();
    void UpdateBundleList();

    const int _groupId;
    Ref<INetworkRequest> _request;
};

} // namespace App
