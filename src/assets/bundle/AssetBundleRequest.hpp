#pragma once
#include "base/Enum.hpp"
#include "core/App.hpp"
#include "records/assets/bundle.hpp"

namespace App
{

// What the request for a bundle's file and the one for the open bundle have in common: how far it is, and that each
// failure is reported once and then waits for an answer.
template <class Fault>
class AssetBundleRequest
{
public:
    enum class SeqStatus
    {
        None,
        Downloading,
        LoadBundleList, // the file was not what the list says: perhaps a newer list does
        Loading, // opening its file
        LoadDependencies, // open itself
        Complete,
        Error, // not reported yet
        WaitRetry,
        Abort
    };
    using ErrorStatus = Fault;

    const Ref<AssetBundleNode>& Bundle() const { return _bundle; } // what the newest list says of it
    SeqStatus Status() const { return _status; }
    ErrorStatus Error() const { return _error; }
    std::string ErrorMessage() const { return std::string(NameOf(_error)) + " : " + _bundle->Path; }
    bool IsDone() const { return _status == SeqStatus::Complete || _status == SeqStatus::Abort; }
    bool IsAborted() const { return _status == SeqStatus::Abort; }

    bool TakeError() // true once for each failure, which then waits for Retry or Abort
    {
        if (_status != SeqStatus::Error)
            return false;
        _status = SeqStatus::WaitRetry;
        return true;
    }
    void Abort() { _status = SeqStatus::Abort; }

protected:
    explicit AssetBundleRequest(Ref<AssetBundleNode> bundle) : _bundle(std::move(bundle)) {}
    void SetError(ErrorStatus error)
    {
        _error = error;
        _status = SeqStatus::Error;
    }

    Ref<AssetBundleNode> _bundle;
    SeqStatus _status = SeqStatus::None;
    ErrorStatus _error = ErrorStatus::None;
};

} // namespace App
