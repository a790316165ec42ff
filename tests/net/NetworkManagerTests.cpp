/*
 * Covers which server addresses the client accepts, how the account's ids survive in two places,
 * and how the network groups follow the address and the manager. The ids live in static fields and
 * are stored both in the preferences and in a file, Ids.save; the tests remove or block these
 * stores and load again. As the fields outlast a test, the account tests end with the ids cleared.
 */
#include "net/NetworkManager.hpp"

#include "base/SafeFile.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Manager.hpp"
#include "net/ServerAddress.hpp"
#include "storage/ConfigDefine.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

using namespace App;

TEST(ServerAddress, IsToBeTrusted)
{
    struct Case
    {
        const char *Text, *Uri, *Authority;
    };
    // Parsing adds the closing slash. The authority leaves out port 443, which https implies, but
    // keeps 8443. Plain http passes for the loopback address.
    for (const auto& [text, uri, authority] : {Case{"https://a.example.com", "https://a.example.com/", "a.example.com"},
             {"https://a.example.com:443/v1/", "https://a.example.com:443/v1/", "a.example.com"},
             {"https://a.example.com:8443/v1", "https://a.example.com:8443/v1/", "a.example.com:8443"},
             {"http://127.0.0.1:8080/", "http://127.0.0.1:8080/", "127.0.0.1:8080"}})
    {
        const auto address = ServerAddress::Parse(text);
        ASSERT_TRUE(address) << text;
        EXPECT_EQ(address->Uri, uri);
        EXPECT_EQ(address->Authority, authority);
    }
    // Two of these merely look like loopback: before an @ the number is a user name, and in
    // 127.0.0.1.example.com it is part of a longer host name.
    for (const char* text : {"", "/v1", "a.example.com", "http://a.example.com/", "http://127.0.0.1@a.example.com/",
             "http://127.0.0.1.example.com/", "ftp://a.example.com/", "file:///etc/passwd", "https://"})
        EXPECT_FALSE(ServerAddress::Parse(text)) << text;
}

TEST(NetworkManager, KeepsTheAccountTwice)
{
    const OwnFolder folder;
    Folders::Start(folder);
    NetworkManager::SaveIds("somebody", "device", "transfer", 1234);
    const auto copy = Shared::ReadWholeFile(Folders::Persistent() + "/Ids.save");
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->find("somebody"), std::string::npos) << "in the clear";

    // With the preferences and the fields emptied, the file is the one place left to load from.
    Config::Prefs().DeleteAll();
    NetworkManager::AccountId = NetworkManager::Uuid = NetworkManager::TransferId = "";
    NetworkManager::FriendCode = 0;
    NetworkManager::LoadIds();
    EXPECT_EQ(NetworkManager::AccountId + NetworkManager::Uuid + NetworkManager::TransferId, "somebodydevicetransfer");
    EXPECT_EQ(NetworkManager::FriendCode, 1234);
    // Loading from the file has also filled the preferences again.
    EXPECT_EQ(Config::Prefs().GetString("Default.AccountId"), "somebody");

    NetworkManager::ClearIds();
    // Loading after clearing shows that the file was cleared too; otherwise the old account would
    // come back from it.
    NetworkManager::LoadIds();
    EXPECT_EQ(NetworkManager::AccountId, "");
    EXPECT_EQ(Config::Prefs().GetString("Default.FriendCode"), "0");
}

TEST(NetworkManager, TellsWhenTheDeviceKeepsNoAccount)
{
    const OwnFolder folder;
    Folders::Start(folder);
    EXPECT_EQ(Folders::FindFault(), Folders::Fault::None);
    // Nothing can be created under /proc, whoever runs the test, so this stands for a device that
    // can't be written to.
    Folders::Start("/proc/none");
    EXPECT_EQ(Folders::FindFault(), Folders::Fault::ReadOnly);
    Config::Prefs().Reload("/proc/none/Sm000");
    EXPECT_FALSE(NetworkManager::SaveIds("somebody", "device", "transfer", 1234));
    EXPECT_FALSE(NetworkManager::KeepIds());
    // The ids stay in memory although neither place took them, which lets KeepIds store them
    // later.
    EXPECT_EQ(NetworkManager::AccountId, "somebody");

    Folders::Start(folder);
    Config::Prefs().Reload(folder + "/Sm000");
    EXPECT_TRUE(NetworkManager::KeepIds());
    // A new object reads the preferences from disk, so this doesn't just see what the first one
    // holds in memory.
    EXPECT_EQ(QelPrefs(folder + "/Sm000").GetString("Default.AccountId"), "somebody");
    NetworkManager::ClearIds();
}

TEST(NetworkManager, HasTwoGroupsForItsServer)
{
    const OwnFolder folder;
    Folders::Start(folder);
    (new SceneObject("Boot"))->Add<Http2Manager>();
    EXPECT_TRUE(NetworkManager::SetServerUri("https://a.example.com"));
    const auto main = NetworkManager::MainNetworkGroup();
    // The slash makes no new address, and a refused address changes nothing, so the group stays
    // the same.
    EXPECT_TRUE(NetworkManager::SetServerUri("https://a.example.com/"));
    EXPECT_FALSE(NetworkManager::SetServerUri("http://a.example.com/"));
    EXPECT_EQ(NetworkManager::MainNetworkGroup(), main);
    EXPECT_TRUE(NetworkManager::SetServerUri("https://b.example.com/"));
    EXPECT_NE(NetworkManager::MainNetworkGroup(), main);
    EXPECT_FALSE(NetworkManager::MainNetworkGroup()->IsSilent);
    EXPECT_TRUE(NetworkManager::SubNetworkGroup()->IsSilent);

    const auto gone = NetworkManager::MainNetworkGroup();
    // Clearing the scene removes the manager. The address below is the one already set, yet the
    // new manager must get groups of its own.
    Scene::Clear();
    (new SceneObject("Boot"))->Add<Http2Manager>();
    EXPECT_TRUE(NetworkManager::SetServerUri("https://b.example.com/"));
    EXPECT_NE(NetworkManager::MainNetworkGroup(), gone) << "it went with its manager";
    Scene::Clear();
}
