/*
 * Keeps the account's ids in two stores, and the server's address with the two request groups that
 * go with it. Saving fills the variables and writes both stores; loading fills gaps in the first
 * from the second and writes both again. SaveEnvName is part of each key, so it has to be set
 * before either.
 */
#include "net/NetworkManager.hpp"

#include "engine/Platform.hpp"
#include "net/Http2Manager.hpp"
#include "net/ServerAddress.hpp"
#include "storage/ConfigDefine.hpp"

#include <array>
#include <charconv>

namespace App
{

namespace
{

struct
{
    std::string Uri;
    Ref<Http2Group> Main, Sub;
    Handle<Http2Manager> Owner; // of the groups, which end with it
} Server;

using Ids = std::array<Text, 4>;
// In the order in which KeepIds and LoadIds fill Ids. With the environment "Default" the first key
// is "Default.AccountId".
constexpr const char* Keys[] = {".AccountId", ".Uuid", ".TransferId", ".FriendCode"};

QelPrefs OpenCopy() { return QelPrefs(Folders::Persistent() + "/Ids"); }

bool Write(const Ids& ids) // the first file counts, since it wins when they are read
{
    QelPrefs copy = OpenCopy();
    for (QelPrefs* store : {&Config::Prefs(), &copy})
        for (size_t i = 0; i < ids.size(); ++i)
            store->SetString(NetworkManager::SaveEnvName + Keys[i], ids[i]);
    // Only this result is reported; a copy that can't be saved doesn't make the call fail.
    const bool isKept = Config::Prefs().Save();
    copy.Save();
    return isKept;
}

} // namespace

bool NetworkManager::SaveIds(const Text& accountId, const Text& uuid, const Text& transferId, int64_t friendCode)
{
    AccountId = accountId;
    Uuid = uuid;
    TransferId = transferId;
    FriendCode = friendCode;
    return KeepIds();
}

bool NetworkManager::KeepIds() { return Write({AccountId, Uuid, TransferId, std::to_string(FriendCode)}); }

void NetworkManager::LoadIds()
{
    QelPrefs copy = OpenCopy();
    Ids ids;
    // Chosen for each id by itself: if the first store has the account id but no Uuid, only the
    // Uuid comes from the copy.
    for (size_t i = 0; i < ids.size(); ++i)
        for (const QelPrefs* store : {&Config::Prefs(), &copy})
            if (ids[i].empty())
                ids[i] = store->GetString(SaveEnvName + Keys[i]);
    AccountId = ids[0];
    Uuid = ids[1];
    TransferId = ids[2];
    std::from_chars(ids[3].data(), ids[3].data() + ids[3].size(), FriendCode);
    Write(ids); // a copy that was lost comes back
}

// Empties both stores, or LoadIds would bring the old ids back from the copy.
void NetworkManager::ClearIds() { SaveIds("", "", "", 0); }

const std::string& NetworkManager::ServerUri() { return Server.Uri; }
Ref<Http2Group> NetworkManager::MainNetworkGroup() { return Server.Main; }
Ref<Http2Group> NetworkManager::SubNetworkGroup() { return Server.Sub; }

bool NetworkManager::SetServerUri(const std::string& uri)
{
    const auto address = ServerAddress::Parse(uri);
    // The same address again keeps its groups and counts as success, but only while the manager
    // that made them lives; after that they are made anew.
    if (!address || (Server.Owner && address->Uri == Server.Uri))
        return address.has_value();
    const auto manager = Http2Manager::Instance();
    // Two groups for one server, so that aborting the requests of one leaves those of the other
    // alone.
    Server = {address->Uri, manager->AddGroup(address->Authority, HovHttp2::HttpVersion::HttpVersion11),
        manager->AddGroup(address->Authority, HovHttp2::HttpVersion::HttpVersion11), manager};
    Server.Sub->IsSilent = true;
    return true;
}

} // namespace App
