#pragma once
#include "core/ErrorBase.hpp"

namespace App
{

// The failure of a load or a download, which itself waits to be tried again or given up. Kind: what it is to the
// error queue, IAssetLoadError or IDownloadError.
template <class Work, class Kind>
class WorkError : public ErrorBase, public Kind
{
public:
    void Retry() final
    {
        _work->Retry();
        ErrorBase::Retry();
    }
    void Abort() final
    {
        _work->Abort();
        ErrorBase::Abort();
    }

protected:
    WorkError(Ref<Work> work, int64_t id, std::string message)
        : ErrorBase(id, std::move(message)),
          _work(std::move(work))
    {
    }

    const Ref<Work> _work;
};

} // namespace App
