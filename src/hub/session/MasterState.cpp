/*
 * Keeps the design data in step with the server. At the start it sets up the cache and drops kept
 * tables that the app's own replace; later the network layer asks through ApiHooks whether an
 * answer names a newer version and runs UpdateMaster. That fetches the hashes, then the tables
 * that differ, installs them and sets MasterVersion last, so a failure on the way leaves the old
 * version standing and the update is still due.
 */
#include "hub/session/MasterState.hpp"

#include "base/Log.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "core/Message.hpp"
#include "hub/HubHooks.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/ResCode.hpp"
#include "net/protocol/Hash.hpp"
#include "records/master/message_ids.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/FileUtil.hpp"
#include "storage/GameSetting.hpp"
#include "storage/MasterdataManager.hpp"
#include "storage/Serializer.hpp"
#include "storage/StreamingAssetsMaster.hpp"

#include <algorithm>
#include <charconv>

namespace App
{

namespace
{

constexpr std::string_view MstDebugPrefix = "MstDebug"; // tables that no server delivers

int64_t ToLongMasterVersion(const Text& version) // -1 for anything but a decimal number
{
    int64_t number = -1;
    const char* end = version.data() + version.size();
    const auto [rest, error] = std::from_chars(version.data(), end, number);
    // The whole text has to be a number: "12a" stops before the end, "-5" is below zero and an
    // empty text is an error, so each gives -1.
    return error == std::errc() && rest == end && number >= 0 ? number : -1;
}

bool IsValidMasterVersion(const Text& version) { return ToLongMasterVersion(version) >= 0; }

// A file's name in the cache doesn't tell which table it holds. Another way of hiding it would lose every cache.
std::string ToCacheName(std::string_view table)
{
    // A SHA-256 in hex has 64 characters, so the highest index, 61, is in range. No index occurs
    // twice, so the order of the swaps doesn't matter.
    constexpr std::pair<int, int> Swaps[] = {{1, 44}, {4, 19}, {7, 58}, {11, 32}, {16, 61}, {23, 40}, {29, 53}};
    std::string name = ToHex(ComputeHash(HashAlgorithm::Sha256, table), true);
    for (const auto& [one, other] : Swaps)
        std::swap(name[one], name[other]);
    return name;
}

// As when the app was built anew under the same number. Settings stay however old they are: they may tell when the
// service ends, and after that no server tells it again.
bool IsOutdated(const std::string& kept, const StreamingAssetsMaster::MasterJsonNamePair& table)
{
    return table.RecordTypeName != "MstCommonSettingParamRecord"
        && FileUtil::IsNewer(StreamingAssetsMaster::GetPath(table), kept);
}

} // namespace

MasterState::MasterState()
{
    ApiHooks::MasterVersion = {this, [this] { return MasterVersion; }};
    ApiHooks::IsNeedUpdateMasterData = {this, &MasterState::IsNeedUpdateMasterData};
    ApiHooks::UpdateMaster = {this, &MasterState::UpdateMaster};
}

void MasterState::InitMasterData()
{
    const auto manager = MasterdataManager::Instance();
    manager->LocalHash.Reload(FileUtil::GetDocumentsPath() + "/Sm002");
    // Walks over a copy of the list, since RemoveLoader changes the manager's own while the loop
    // runs.
    for (const auto& loader : std::vector(manager->GetLoaders()))
        if (std::string_view(loader->Record.Name).starts_with(MstDebugPrefix))
            manager->RemoveLoader(loader->Record.Name);
    ChangeMasterCache(FileUtil::GetDocumentsPath() + "/Md");
}

void MasterState::ChangeMasterCache(const std::string& masterCachePath)
{
    const auto manager = MasterdataManager::Instance();
    manager->CachePath = masterCachePath;
    // Replaces the name in place, so a second call would hash the hashed name and miss the files
    // kept under the first. Run it once for a set of loaders.
    for (const auto& loader : manager->GetLoaders())
        loader->CacheFileName = ToCacheName(loader->CacheFileName);
    // With the same build number as last stored, just the outdated tables go; with another one,
    // all kept copies of built-in tables go.
    ForgetBuiltInTables(Config::Prefs().GetString(ConfigDefine::BuildNumber) == EnvSettingConstant::BuildNumber);
}

void MasterState::ForgetBuiltInTables(bool isOnlyOlder)
{
    const auto manager = MasterdataManager::Instance();
    for (const auto& loader : manager->GetLoaders())
        for (const auto& table : StreamingAssetsMaster::MasterTableFileNames)
        {
            const std::string kept = manager->CachePath + "/" + loader->CacheFileName + Serializer::MessagePackExt;
            // IsOutdated is asked only in the mode for older tables, so its exception for the
            // settings doesn't hold when everything is dropped.
            if (table.RecordTypeName != loader->Record.Name || (isOnlyOlder && !IsOutdated(kept, table)))
                continue;
            FileUtil::DeleteFile(kept);
            loader->Version = {};
        }
}

void MasterState::ChangeLanguage(LanguageType language)
{
    GameSetting::SetLang(language);
    GameSetting::Save();
    // Without an argument this drops the kept copies however new they are, so that none in the
    // former language stays.
    ForgetBuiltInTables();
    if (!StreamingAssetsMaster::Load(Folders::BuiltIn(), true))
        Log::Error("hub", "a built-in table is missing");
    MasterVersion = {}; // so that the next answer brings whatever differs
    _onMasterReload();
}

void MasterState::LoadMasterCache()
{
    if (!std::exchange(_startedLoadMasterCache, true))
        MasterdataManager::Instance()->LoadCache();
}

bool MasterState::IsNeedUpdateMasterData(const Text& target) const
{
    // Compares as numbers, so "9" is older than "10", which a comparison of texts would get wrong.
    // An empty MasterVersion counts as -1 and is older than any valid target.
    return IsValidMasterVersion(target) && ToLongMasterVersion(MasterVersion) < ToLongMasterVersion(target);
}

Routine MasterState::UpdateMaster(Text targetVersion)
{
    const auto manager = MasterdataManager::Instance();
    // Another load or save may still be using the manager's tables.
    while (manager->IsBusy())
        co_yield Frame{};

    const auto hashes = co_await _webApi.PostParallel(ProtocolCmdMasterHashRequest());
    if (!IsSuccess(hashes) || !IsValidMasterVersion(hashes->MasterVersion))
        co_return;
    const Text version = hashes->MasterVersion;
    // An empty target takes whatever the server has; otherwise its version must be the one asked
    // for.
    if (!targetVersion.empty() && ToLongMasterVersion(targetVersion) != ToLongMasterVersion(version))
        co_return; // the next answer asks for the newer one
    // These tables have no loader after InitMasterData, so they mustn't be asked for either.
    std::erase_if(hashes->MasterHashList,
        [](const auto& hash) { return std::string_view(hash->RecordTypeName).starts_with(MstDebugPrefix); });

    ProtocolCmdMasterDataRequest request;
    request.NameList = manager->CheckUpdate(hashes->MasterHashList);
    if (!request.NameList.empty())
    {
        const auto tables = co_await _webApi.PostParallel(std::move(request));
        // The server may change versions between the two requests. Tables of one version must not
        // be installed under the hashes of another, so InstallMaster runs only once both versions
        // agree.
        if (!IsSuccess(tables) || ToLongMasterVersion(tables->MasterVersion) != ToLongMasterVersion(version)
            || !InstallMaster(*tables))
            co_return;
    }
    // Also reached when no table differs: then the version moves on without a download.
    MasterVersion = version;
    MasterHashList = hashes->MasterHashList;
    IsMasterReceived = true;
}

bool MasterState::InstallMaster(const ProtocolCmdMasterDataResponse& answer)
{
    if (!MasterVersion.empty())
        HubHooks::ClearLatestSumCheckTime();
    const auto manager = MasterdataManager::Instance();
    if (!manager->Set(answer.MasterTableCollection))
    {
        ApiHooks::ReturnToTitle(Message::Get(MstMessageTypeEnum::MsgLoadMasterDataError));
        return false;
    }
    // Listeners run before UpdateMaster sets the new MasterVersion, so they still find the old one
    // there.
    _onMasterReload();
    manager->SaveCache();
    return true;
}

} // namespace App
