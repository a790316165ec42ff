#pragma once
#include "core/App.hpp"
#include "net/INetworkRequest.hpp"
#include "records/assets/bundle.hpp"

namespace App
{

// Fetches the file of one bundle for everybody who needs it. The device records the file when it has come whole.
class AssetBundleDownloadRequest
{
public:
    enum class SeqStatus
    {
        None,
        Downloading,
        LoadBundleList, // the file was not what the list says: perhaps a newer list does
        Complete,
        Error, // not reported yet
        WaitRetry,
        Abort
    };
    enum class ErrorStatus
    {
        None,
        DownloadError,
        HashCheckError,
        LoadBundleListError // the bundle is not in the newer list
    };

    AssetBundleDownloadRequest(Ref<AssetBundleNode> bundle, int groupId) : _bundle(std::move(bundle)), _groupId(groupId)
    {
    }

    const Ref<AssetBundleNode>& Bundle() const { return _bundle; } // what the newest list says of it
    SeqStatus Status() const { return _status; }
    ErrorStatus Error() const { return _error; }
    bool IsDone() const { return _status == SeqStatus::Complete || _status == SeqStatus::Abort; }
    bool IsAborted() const { return _status == SeqStatus::Abort; }
    bool IsError() const;

    void Download(); // waits for the next time while there is no content server
    void Update();
    bool TakeError(); // true once for each failure, which then waits for one of the next two
    void Retry();
    void Abort() { _status = SeqStatus::Abort; }

private:
    void UpdateDownload();
    void UpdateBundleList();
    void SetError(ErrorStatus error);

    Ref<AssetBundleNode> _bundle;
    const int _groupId;
    Ref<INetworkRequest> _request;
    SeqStatus _status = SeqStatus::None;
    ErrorStatus _error = ErrorStatus::None;
};

} // namespace App
