#include "assets/AssetManager.hpp"
#include "benchmark/Benchmark.hpp"
#include "engine/draw/Font.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "hub/DataManager.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "server/game/MasterStore.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/queries/FakePlayer.hpp"

#include <filesystem>
#include <stdexcept>
#include <unistd.h>

using namespace App;

namespace
{

// The client's design tables are those of the local server.
void LoadTables()
{
    const std::string version =
        std::filesystem::temp_directory_path() / ("hovra-benchmark-tables" + std::to_string(getpid()));
    const Server::MasterStore store(Folders::BuiltIn() + "/tables", version);
    std::filesystem::remove(version);
    for (const std::string& name : store.Master().GetRecordTypeNames())
        if (const auto rows = store.Master().Rows(name))
            MasterdataAccessor::Instance().Set(rows);
}

} // namespace

void Benchmark::MeasureLists()
{
    constexpr size_t Count = 1000;
    LoadTables();
    Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    (new SceneObject("Assets"))->Add<AssetManager>()->LoadSelectors.clear(); // pictures arrive when they do
    auto* hub = new SceneObject("Hub"); // knows which events are on
    hub->Add<MasterdataManager>();
    hub->Add<DataManager>();
    auto* canvas = new SceneObject("Canvas");
    canvas->Add<Canvas>();

    FakePlayer player;
    while (player.Data.Weapons.size() < Count)
        for (const MstWeaponRecord& weapon : MasterdataAccessor::Instance().Get<MstWeaponRecord>())
            player.Data.Weapons.push_back(
                MakeRef<WeaponData>(WeaponData{.UniqueIdx = int64_t(player.Data.Weapons.size()),
                    .WeaponId = weapon.Id,
                    .UpgradeCnt = int32_t(player.Data.Weapons.size() * 7 % 10),
                    .Grade = 1}));
    player.Data.Weapons.resize(Count);
    QueryContext::CurrentPlayer = &player;

    const double time = Seconds(
        [&]
        {
            const auto list = Instantiate<ItemListBox>(Template::Find("crew/ItemListBox"), canvas);
            list->Initialize(nullptr, {.Type = ItemListBox::Type::Weapon});
            FrameLoop::RunFrame();
            if (list->GetCurrentWeaponList().size() != Count || list->GetItemListItems().empty())
                throw std::runtime_error("the list shows no weapons");
            list->GetSceneObject()->Destroy();
        });
    Report("a list of 1,000 weapons is built, sorted by attack and shown, against two frames' time",
        time / (2 * FrameSeconds), 1);
    QueryContext::CurrentPlayer = &QueryContext::NoPlayer;
    Scene::Clear();
}
