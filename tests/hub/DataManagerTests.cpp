#include "data/user/UserDataExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "hub/DataManager.hpp"
#include "net/api/ApiHooks.hpp"
#include "records/user/gear.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/Main.hpp"

#include <filesystem>
#include <unistd.h>

using namespace App;

namespace
{

class DataManagerTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder);
        auto* object = new SceneObject("Managers");
        object->Add<MasterdataManager>();
        _hub = object->Add<DataManager>();
    }
    void TearDown() override
    {
        Scene::Clear();
        std::filesystem::remove_all(_folder);
    }

    static Ref<UserData> Weapons(std::vector<WeaponData> weapons)
    {
        const auto update = MakeRef<UserData>();
        update->Weapons = List<Ref<WeaponData>>::Empty();
        for (const WeaponData& weapon : weapons)
            update->Weapons.push_back(MakeRef<WeaponData>(weapon));
        return update;
    }

    const std::string _folder = testing::TempDir() + "hovra-hub" + std::to_string(getpid());
    Handle<DataManager> _hub;
};

} // namespace

TEST_F(DataManagerTest, FollowsWhatTheServerTells)
{
    _hub->CheckUpdateUserData(Weapons({{.StockIdx = 1, .UniqueIdx = 1}, {.StockIdx = 2, .UniqueIdx = 2}}));
    EXPECT_FALSE(_hub->User().PartyExtras.empty()) << "every party has its record";
    _hub->CheckUpdateUserData(Weapons({{.StockIdx = 2, .UniqueIdx = 2, .Delete = 1}}));
    EXPECT_TRUE(GetWeaponData(&_hub->User(), 1));
    EXPECT_FALSE(GetWeaponData(&_hub->User(), 2));
}

TEST_F(DataManagerTest, ADamagedAnswerChangesNothing)
{
    std::string told;
    ApiHooks::ReturnToTitle = {this, [&told](std::string message) { told += "title " + message; }};
    _hub->CheckUpdateUserData(Weapons({{.StockIdx = 1, .UniqueIdx = 1}}));
    const auto damaged = Weapons({{.StockIdx = 2, .UniqueIdx = 2}});
    damaged->Weapons.push_back(nullptr);
    ExpectErrors();
    _hub->CheckUpdateUserData(damaged);
    EXPECT_TRUE(told.starts_with("title "));
    EXPECT_EQ(_hub->User().Weapons.size(), 1u);
    TakeErrors();
}

TEST_F(DataManagerTest, FetchesOnlyNewerDesignData)
{
    const struct
    {
        const char *Own, *Server;
        bool IsNewer;
    } cases[] = {{"", "0", true}, {"5", "5", false}, {"5", "6", true}, {"10", "9", false}, {"5", "abc", false},
        {"", "-3", false}};
    for (const auto& [own, server, isNewer] : cases)
    {
        _hub->MasterVersion = Text(std::string(own));
        EXPECT_EQ(_hub->IsNeedUpdateMasterData(Text(std::string(server))), isNewer) << own << " " << server;
    }
}
