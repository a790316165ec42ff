/*
 * Takes one bundle from file to mounted: Load starts a download or a worker that opens the file,
 * Update moves on when either is done, and the request completes when its dependencies are open
 * too. Dependencies must be added before anyone counts a reference, because AddRef and ReleaseRef
 * pass each count on to them. Unload gives the counts back and unmounts.
 */
#include "assets/bundle/AssetBundleLoadRequest.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/bundle/ScrambleStream.hpp"
#include "net/protocol/Hash.hpp"

namespace App
{

void AssetBundleLoadRequest::AddDependency(const Ref<AssetBundleLoadRequest>& request)
{
    if (request != this) // in a circle of bundles
        _dependencies.push_back(request);
}

void AssetBundleLoadRequest::Load()
{
    const auto manager = AssetBundleManager::Instance();
    if (!manager->IsPresent(_bundle))
    {
        _download = manager->LoadManager.Download(_bundle, AssetBundleManager::MainGroupId());
        _status = SeqStatus::Downloading;
        return;
    }
    if (_bundle->Local && _bundle->Scramble < 0)
        return SetError(ErrorStatus::ScrambleStreamingAssetsError);
    // The worker gets copies and never touches this request. For a bundle that comes with the app
    // the hash is left empty, which skips the check in Open.
    _opening = WorkerTask<Opened>::Start(
        [path = AssetBundleManager::GetPath(_bundle), scramble = _bundle->Scramble,
            hash = _bundle->Local ? std::string() : std::string(_bundle->Hash)] { return Open(path, scramble, hash); });
    _status = SeqStatus::Loading;
}

// A negative scramble reads the file through ScrambleStream from its start; otherwise it is the
// number of bytes to skip, so 16 opens the bundle from byte 16 on. The hash covers the file as
// stored, before either step.
AssetBundleLoadRequest::Opened AssetBundleLoadRequest::Open(
    const std::string& path, int32_t scramble, const std::string& hash)
{
    std::unique_ptr<ByteStream> file = FileStream::Open(path);
    if (!file)
        return {nullptr, scramble < 0 ? ErrorStatus::ScrambleStreamError : ErrorStatus::LoadError};
    // The device may have damaged it since. A wrong byte in a story would keep that from being read for ever.
    if (!hash.empty() && ToHex(ComputeHash(HashAlgorithm::Md5, file->ReadAll())) != hash)
        return {nullptr, ErrorStatus::LoadError};
    file->Seek(0);
    if (scramble < 0)
        file = std::make_unique<ScrambleStream>(std::move(file), BundleScrambler);
    else
        file->Seek(scramble);
    // The error counts only if no bundle came out, since TakeOpened looks at the bundle first.
    return {AssetBundle::Open(file->ReadAll()), ErrorStatus::LoadError};
}

void AssetBundleLoadRequest::TakeOpened()
{
    const Opened opened = _opening.Result();
    _opening = {};
    if (!opened.Bundle)
    {
        AssetBundleManager::Instance()->DeleteLocalHash(_bundle->Path, true); // the next try fetches it anew
        return SetError(opened.Error);
    }
    _assetBundle = opened.Bundle;
    _assetBundle->Mount();
    _status = SeqStatus::LoadDependencies;
}

void AssetBundleLoadRequest::LoadSync()
{
    // Dependencies go first because UpdateDependencies asks for their open bundles. One that is
    // still downloading is left alone, and then this request doesn't complete here.
    for (const auto& dependency : _dependencies)
        if (dependency->_status == SeqStatus::Loading)
            dependency->TakeOpened();
    if (_status == SeqStatus::Loading)
        TakeOpened();
    if (_status == SeqStatus::LoadDependencies)
        UpdateDependencies();
}

void AssetBundleLoadRequest::Update()
{
    if (_status == SeqStatus::Downloading && _download->IsDone())
    {
        if (_download->IsAborted())
            return Abort();
        // The download may have moved to the node of a newer list, so Load must check and open by
        // that one's hash.
        _bundle = _download->Bundle();
        Load();
    }
    else if (_status == SeqStatus::Loading && _opening.IsDone())
        TakeOpened();
    // This is no "else", so a bundle opened just now can complete in the same call.
    if (_status == SeqStatus::LoadDependencies)
        UpdateDependencies();
}

// It waits until the others are open, not until they are complete: they may wait for this one.
void AssetBundleLoadRequest::UpdateDependencies()
{
    bool isOpen = true;
    // The loop goes on after one that isn't open, so that an aborted one behind it is still
    // noticed. Without dependencies the request completes at once.
    for (const auto& dependency : _dependencies)
    {
        if (dependency->IsAborted())
            return Abort();
        isOpen = isOpen && dependency->_assetBundle;
    }
    if (isOpen)
        _status = SeqStatus::Complete;
}

void AssetBundleLoadRequest::Retry()
{
    if (_status != SeqStatus::WaitRetry)
        return;
    // The other version is still open, so the same error is raised again instead of loading.
    if (_error == ErrorStatus::DependencyHashDiffError)
        return SetError(_error);
    _error = ErrorStatus::None;
    Load();
}

void AssetBundleLoadRequest::Unload()
{
    // This must come before the dependencies are cleared, as ReleaseRef also takes back the counts
    // held on them.
    while (!IsFree())
        ReleaseRef();
    _dependencies.clear();
    if (_assetBundle)
        _assetBundle->Unmount();
    _assetBundle = nullptr;
    if (_status != SeqStatus::Complete)
        Abort(); // whoever still waits for it doesn't wait in vain
}

// The counters of the dependencies are raised directly, not through their AddRef, because the list
// already holds the indirect ones. If A needs B and C, and B needs C, one AddRef on A adds one to
// each; recursion would count C twice and never end in a circle.
void AssetBundleLoadRequest::AddRef()
{
    _refCount.AddRef();
    for (const auto& dependency : _dependencies)
        dependency->_refCount.AddRef();
}

void AssetBundleLoadRequest::ReleaseRef()
{
    _refCount.Release();
    for (const auto& dependency : _dependencies)
        dependency->_refCount.Release();
}

void AssetBundleLoadRequest::MakeStatic()
{
    _isStatic = true;
    for (const auto& dependency : _dependencies)
        dependency->_isStatic = true;
}

} // namespace App
