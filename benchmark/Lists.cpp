#include "benchmark/Benchmark.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/DesignData.hpp"
#include "tests/NoPictures.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/Widgets.hpp"

#include <stdexcept>

using namespace App;

void Benchmark::MeasureLists()
{
    constexpr size_t Count = 1000;
    LoadDesignData(MasterdataAccessor::Instance());
    StartWidgets();
    StartWithoutPictures(); // which arrive when they do
    auto* hub = new SceneObject("Hub"); // knows which events are on
    hub->Add<MasterdataManager>();
    hub->Add<DataManager>();
    auto* canvas = MakeCanvas();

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
        time / (2 * FrameSeconds), 0.25);
    Scene::Clear();
}
