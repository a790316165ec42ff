/*
 * Holds what is known of the bundles: the server address, the list and checksum in use, and the
 * record of which files the device has with which hash and size. Lists come from disk or from the
 * server, where coroutines repeat the fetch until it succeeds or is aborted, and loaders poll the
 * loading flags meanwhile. Each frame drives the load manager, which changes the record through
 * UpdateHash and DeleteLocalHash; those changes are gathered and saved after some quiet frames.
 */
#include "assets/bundle/AssetBundleManager.hpp"

#include "assets/bundle/AssetBundleListDownloadError.hpp"
#include "assets/bundle/AssetBundleTreeExtensions.hpp"
#include "base/SafeFile.hpp"
#include "core/ErrorManager.hpp"
#include "engine/ComponentClass.hpp"
#include "net/Http2Manager.hpp"
#include "net/ServerAddress.hpp"

namespace App
{

HOVRA_COMPONENT(AssetBundleManager)

namespace
{

// SetCdnUri sets both groups together, so whoever finds Main may use Sub.
struct
{
    std::string Uri, Authority;
    Ref<Http2Group> Main, Sub;
} Cdn;

constexpr int FramesToNextTry = 300; // after a save that failed
constexpr const char *BundleListName = "files", *CheckSumName = "sum", *RevisionFile = "revision.txt";

// A checksum only has to be there. The overload lets Download ask the same question of either
// type.
bool IsSound(const AssetBundleCheckSum* checkSum) { return checkSum != nullptr; }

} // namespace

void AssetBundleManager::OnSingletonAwake()
{
    CachePath = FileUtil::GetDocumentsPath() + "/AssetBundle";
    LoadLocalHashList(FileUtil::GetDocumentsPath() + "/AssetBundleHash");
    LoadManager.Initialize();
    Scene::KeepForever(GetSceneObject());
}

void AssetBundleManager::OnSingletonDestroy()
{
    // Drops every request, static or in use.
    LoadManager.Clear(false, true);
    Cdn = {}; // its groups go with the transport
}

void AssetBundleManager::EachFrame()
{
    LoadManager.Update();
    const bool isBusy = Cdn.Main && (Cdn.Main->IsConnecting() || Cdn.Sub->IsConnecting());
    // Frames are counted only while there is something to save and neither group is connecting, so
    // a run of downloads ends in few writes.
    if (_changeHash && AutoSaveHash && !isBusy && ++_hashSaveFrames > HashSaveWaitFrame)
        SaveHash();
}

// ---- places

const std::string& AssetBundleManager::CdnUri() { return Cdn.Uri; }
Ref<Http2Group> AssetBundleManager::MainNetworkGroup() { return Cdn.Main; }
Ref<Http2Group> AssetBundleManager::SubNetworkGroup() { return Cdn.Sub; }
int AssetBundleManager::MainGroupId() { return Cdn.Main ? Cdn.Main->GroupId() : 0; }

// Tells whether the address could be parsed, not whether it changed. A bad one leaves the present
// address in force.
bool AssetBundleManager::SetCdnUri(const std::string& uri)
{
    const auto address = ServerAddress::Parse(uri);
    if (!address || address->Uri == Cdn.Uri)
        return address.has_value();
    // Two addresses that differ only in their path share an authority and so keep their groups.
    if (address->Authority != Cdn.Authority) // there are only so many groups, and every language has an address
        for (auto* group : {&Cdn.Main, &Cdn.Sub})
            *group = Http2Manager::Instance()->AddGroup(address->Authority, HovHttp2::HttpVersion::HttpVersion20);
    Cdn.Uri = address->Uri;
    Cdn.Authority = address->Authority;
    return true;
}

std::string AssetBundleManager::GetPath(const AssetBundleNode* node)
{
    return (node->Local ? LocalAssetPath : CachePath) + "/" + node->Path;
}

// ---- the list

bool AssetBundleManager::SetBundleList(const Ref<AssetBundleTree>& bundles)
{
    // A list that is refused leaves the former one in use.
    if (!bundles || !IsSound(bundles))
        return false;
    _bundles = bundles;
    return true;
}

void AssetBundleManager::SetCheckSum(const Ref<AssetBundleCheckSum>& checkSum)
{
    if (checkSum)
        _checkSum = checkSum;
}

std::string AssetBundleManager::ListFile(const char* name) const
{
    return std::string(name) + (IsJson ? ".json" : ".data");
}

template <class T>
Ref<T> AssetBundleManager::Read(const char* name) const
{
    const SerializeType type = IsJson ? SerializeType::Json : SerializeType::MessagePack;
    const auto bytes = Serializer::ReadFile(GetListPath(ListFile(name)), type);
    return bytes ? Serializer::FromBytes<T>(type, *bytes) : nullptr;
}

Ref<AssetBundleTree> AssetBundleManager::LoadBundleList()
{
    const auto bundles = Read<AssetBundleTree>(BundleListName);
    return SetBundleList(bundles) ? bundles : nullptr;
}

Ref<AssetBundleCheckSum> AssetBundleManager::LoadCheckSum()
{
    const auto checkSum = Read<AssetBundleCheckSum>(CheckSumName);
    SetCheckSum(checkSum);
    return checkSum;
}

void AssetBundleManager::LoadRevision() { _revision = ReadWholeFile(GetListPath(RevisionFile)).value_or(""); }

// Each round makes a new request, waits for it and returns the list if it can be read and is
// sound. Otherwise an error is raised and waited for, and the loop goes round again unless that
// was aborted. The result is null only after an abort.
template <class T>
Reply<Ref<T>> AssetBundleManager::Download(std::string name)
{
    while (true)
    {
        const Ref<INetworkRequest> request = CreateRequest();
        request->Get(CdnUri() + name, MainGroupId());
        co_yield request;
        if (request->IsAborted())
            co_return nullptr;
        if (!request->IsError())
        {
            // JSON comes in plain form, the other format must be deciphered first. If that gives
            // nothing, it is treated like a list that can't be read.
            const auto bytes = IsJson ? request->Data() : Serializer::Decipher(request->Data());
            const Ref<T> list = bytes
                ? Serializer::FromBytes<T>(IsJson ? SerializeType::Json : SerializeType::MessagePack, *bytes)
                : nullptr;
            if (list && IsSound(list))
                co_return list;
        }
        const auto error = MakeRef<AssetBundleListDownloadError>(
            (request->IsError() ? "download error : " : "deserialize error : ") + name);
        ErrorManager::Instance()->RequestError(error);
        co_yield error;
        if (error->IsAborted())
            co_return nullptr;
    }
}

Reply<Ref<AssetBundleTree>> AssetBundleManager::DownloadBundleList()
{
    // The flag is raised before the first wait and falls only after the list is set, so whoever
    // polls it finds the new list as soon as it is down. After an abort the old list is still
    // there.
    _isLoadingList = true;
    const auto bundles = co_await Download<AssetBundleTree>(ListFile(BundleListName));
    SetBundleList(bundles);
    _isLoadingList = false;
    co_return bundles;
}

Reply<Ref<AssetBundleCheckSum>> AssetBundleManager::DownloadCheckSum()
{
    _isLoadingSum = true;
    const auto checkSum = co_await Download<AssetBundleCheckSum>(ListFile(CheckSumName));
    SetCheckSum(checkSum);
    // As with the list, the checksum is in place before the flag falls.
    _isLoadingSum = false;
    co_return checkSum;
}

Routine AssetBundleManager::DownloadRevision()
{
    const Ref<INetworkRequest> request = CreateRequest();
    request->Get(CdnUri() + RevisionFile, MainGroupId());
    co_yield request;
    // A failure isn't retried and keeps the revision known so far.
    if (!request->IsError())
        _revision = request->Data();
}

void AssetBundleManager::StartDownloadBundleList()
{
    if (!_isLoadingList)
        Run(DownloadBundleList());
}

void AssetBundleManager::StartDownloadCheckSum()
{
    if (!_isLoadingSum)
        Run(DownloadCheckSum());
}

// True means that both fetches are under way, begun here or earlier, and that the caller can wait
// for the loading flags. False means that no newer list will come from this call.
bool AssetBundleManager::RefreshBundleList()
{
    if (!AutoRefreshBundleListWhenError || CdnUri().empty())
        return false;
    StartDownloadBundleList();
    StartDownloadCheckSum();
    return true;
}

Ref<AssetBundleNode> AssetBundleManager::FindNode(const std::string& path, bool isRaw) const
{
    return App::FindNode(_bundles, path, isRaw);
}

// Asks only whether the files exist, not whether their hashes fit. If the path isn't in the list
// the answer is false and notExistList is left untouched.
bool AssetBundleManager::ExistsAssetDependencies(
    const std::string& path, bool isRaw, std::vector<Ref<AssetBundleNode>>* notExistList) const
{
    const auto bundle = FindNode(path, isRaw);
    if (!bundle)
        return false;
    std::vector<Ref<AssetBundleNode>> needed{bundle};
    // Dependencies are given as indexes into the nodes of the same list.
    for (const int32_t place : FindDependencies(_bundles, bundle))
        needed.push_back(_bundles->Nodes[size_t(place)]);
    std::erase_if(needed, [](const auto& node) { return FileUtil::Exists(GetPath(node)); });
    if (notExistList)
        *notExistList = needed;
    return needed.empty();
}

// ---- the files of the device

void AssetBundleManager::LoadLocalHashList(const std::string& path)
{
    _localHashList.Path = path;
    _localHashList.Type = SerializeType::MessagePack;
    _localHashList.Data = nullptr;
    _localHashList.Load();
    // The methods below use the data without a check, so there must be a list even when none could
    // be loaded.
    _localHashList.SetDefault(MakeRef<AssetBundleLocalHashList>());
    _changeHash = false;
}

bool AssetBundleManager::IsPresent(const AssetBundleNode* node) const
{
    // What comes with the app needs no record. Any other file needs both a fitting record and the
    // file itself, as either can be missing without the other.
    return node->Local || (IsValid(node) && FileUtil::Exists(GetPath(node)));
}

bool AssetBundleManager::IsValid(const AssetBundleNode* node) const
{
    const auto local = GetLocalHash(node->Path);
    return local && local->Hash == node->Hash && local->Size == node->Size;
}

Ref<AssetBundleLocalHash> AssetBundleManager::GetLocalHash(const std::string& path) const
{
    const auto& list = _localHashList.Data->List;
    const auto found = list.find(path);
    return found == list.end() ? nullptr : found->second;
}

void AssetBundleManager::UpdateHash(const AssetBundleNode* node)
{
    // A record that already fits is left alone, which spares a save.
    if (IsValid(node))
        return;
    const auto local = MakeRef<AssetBundleLocalHash>();
    local->Hash = node->Hash;
    local->Size = node->Size;
    _localHashList.Data->List[node->Path] = local;
    _changeHash = true;
}

// Tells whether there was a record. With save off the caller can delete several and write once, as
// the load manager does before downloads.
bool AssetBundleManager::DeleteLocalHash(const std::string& path, bool save)
{
    if (_localHashList.Data->List.erase(path) == 0)
        return false;
    _changeHash = true;
    if (save)
        SaveHash();
    return true;
}

void AssetBundleManager::DeleteLocalHashList()
{
    _localHashList.Data->List.clear();
    _localHashList.Save();
    _changeHash = false;
}

bool AssetBundleManager::ClearCache()
{
    // The records go first: if the deletion stops halfway, the files left have no record and count
    // as absent, not the other way round.
    DeleteLocalHashList();
    return FileUtil::DeleteDirectory(CachePath);
}

void AssetBundleManager::SaveHash()
{
    if (!_changeHash)
        return;
    _localHashList.Save();
    _changeHash = _localHashList.IsError; // perhaps the device is full: there may be room later
    // A failed save keeps the change pending and starts the count below zero. With a
    // HashSaveWaitFrame of 60 the next automatic try comes after 361 counted frames instead of 61.
    _hashSaveFrames = _changeHash ? -FramesToNextTry : 0;
}

} // namespace App
