#pragma once
#include "assets/bundle/AssetBundleLoadManager.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/Reply.hpp"
#include "net/Http2Request.hpp"
#include "storage/Savedata.hpp"

namespace App
{

class Http2Group;

// What the client knows of the asset bundles: the list that the content server publishes, and which files the device
// holds in which version.
class AssetBundleManager final : public SingletonComponent<AssetBundleManager>
{
public:
    // Where the bundles of the player's language are.
    static const std::string& CdnUri(); // ends with "/"; empty before it is set
    static bool SetCdnUri(const std::string& uri); // false, and all stays as it is, for one that is not to be trusted
    static Ref<Http2Group> MainNetworkGroup(); // for what the game waits for; none before the address is set
    static Ref<Http2Group> SubNetworkGroup(); // for many at once
    static int MainGroupId();
    static inline std::string CachePath; // what was downloaded
    static inline std::string LocalAssetPath; // what comes with the app
    static std::string GetPath(const AssetBundleNode* node); // of its file
    static std::string GetListPath(const std::string& fileName) { return LocalAssetPath + "/" + fileName; }

    static inline Callback<Ref<INetworkRequest>()> CreateRequest{Always, [] { return MakeRef<Http2Request>(); }};
    static inline bool NetworkEnable = true; // false: a failed download leaves only the way back to the title

    // The list.
    Ref<const AssetBundleTree> Bundles() const { return _bundles; }
    Ref<const AssetBundleCheckSum> CheckSum() const { return _checkSum; }
    const std::string& Revision() const { return _revision; }
    bool SetBundleList(const Ref<AssetBundleTree>& bundles); // false for none, and for one that is not sound
    void SetCheckSum(const Ref<AssetBundleCheckSum>& checkSum);
    Ref<AssetBundleTree> LoadBundleList(); // what comes with the app; none when it fails
    Ref<AssetBundleCheckSum> LoadCheckSum();
    void LoadRevision();
    // What the content server has. A failure is asked about; the answer is none when the player gives up.
    Reply<Ref<AssetBundleTree>> DownloadBundleList();
    Reply<Ref<AssetBundleCheckSum>> DownloadCheckSum();
    Routine DownloadRevision(); // keeps the old one when it fails
    void StartDownloadBundleList(); // unless that is under way
    void StartDownloadCheckSum();
    bool IsLoadingList() const { return _isLoadingList; }
    bool IsLoadingSum() const { return _isLoadingSum; }
    bool RefreshBundleList(); // both, since something is not as the list says; false when that is not wanted
    bool AutoRefreshBundleListWhenError = true;
    bool IsJson = true; // the form of list and checksum; otherwise the packed one

    // Assets are found by path, raw files (sounds, movies) with their extension.
    Ref<AssetBundleNode> FindNode(const std::string& path, bool isRaw = false) const;
    bool ExistsInBundles(const std::string& path, bool isRaw = false) const { return FindNode(path, isRaw) != nullptr; }
    // Whether an asset could be loaded without a download; the list names the bundles whose files are missing.
    bool ExistsAssetDependencies(
        const std::string& path, bool isRaw, std::vector<Ref<AssetBundleNode>>* notExistList = nullptr) const;

    // The files of the device.
    bool IsPresent(const AssetBundleNode* node) const; // as the list wants it
    bool IsValid(const AssetBundleNode* node) const; // so it is recorded
    Ref<AssetBundleLocalHash> GetLocalHash(const std::string& path) const;
    void UpdateHash(const AssetBundleNode* node);
    bool DeleteLocalHash(const std::string& path, bool save); // false when there was none
    void DeleteLocalHashList();
    bool ClearCache(); // the files too; false when some are left
    void SaveHash(); // if it has changed
    bool ChangeHash() const { return _changeHash; }
    void LoadLocalHashList(const std::string& path);
    const std::string& LocalHashListPath() const { return _localHashList.Path; }
    bool AutoSaveHash = true; // when nothing has been fetched for so many frames:
    int HashSaveWaitFrame = 5;

    AssetBundleLoadManager LoadManager;

private:
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;
    void EachFrame() override;

    std::string ListFile(const char* name) const;
    template <class T>
    Ref<T> Read(const char* name) const;
    template <class T>
    Reply<Ref<T>> Download(std::string name);

    Ref<AssetBundleTree> _bundles;
    Ref<AssetBundleCheckSum> _checkSum;
    std::string _revision;
    bool _isLoadingList = false, _isLoadingSum = false;

    Savedata<AssetBundleLocalHashList> _localHashList;
    bool _changeHash = false;
    int _hashSaveFrames = 0;
};

} // namespace App
