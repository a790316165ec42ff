/*
 * Finds the dungeon behind a floor of the running rescue, reports the entry to the server and
 * starts the dungeon with the lottery data from the answer. The start data are filled before the
 * request, except for the lottery, without which nothing is started.
 */
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Screen.hpp"
#include "dungeon/DungeonManager.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/rescue.hpp"
#include "records/user/rescue.hpp"

namespace App
{

// Leads onto that floor of the first layer of the rescue that is on, as its own screen would.
//   {"EntersRescue": {"floor": 2}}
class EntersRescue final : public Screen
{
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_floor)); }
    void WhenStarted() override { Run(Play()); }
    void OnTapBack() override { GoTo(SceneDefine::StaticScene::Home); }
    Routine Play();

    int64_t _floor = 1;
};

HOVRA_COMPONENT(EntersRescue)

Routine EntersRescue::Play()
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto events = Hub<RescueEvents>();
    const auto layers = GetLayerRecords(master.Get<MstRescueLayerRecord>(), RescueEvents::GetPlayableRescueEventId());
    // Goes from the event to its layers, from the first layer to the floor. Without layers the
    // floor is null as well, so the check below also covers the later use of layers[0].
    const auto floor =
        layers.empty() ? nullptr : GetLayerFloorRecord(master.Get<MstRescueLayerFloorRecord>(), layers[0]->Id, _floor);
    if (!floor)
        co_return;
    // Read before the entry is sent, as it describes the state the player enters with.
    const bool isFirst = !events->IsRescuePartyFixed();
    const auto start = MakeRef<DungeonStartData>();
    start->SystemMode = DungeonDefine::SystemMode::Rescue;
    start->DungeonId = floor->DungeonId;
    start->EventId = layers[0]->RescueId;
    start->RescueLayer = floor->Id;
    start->RescueFloor = floor->FloorIdx;
    start->IsInheritParty = !events->IsRescueFirstOrResetFirst();
    start->PartyData = Hub<ClientParties>()->GetClientPartyData();
    const Answer<Ref<DungeonLotteryData>, int32_t> answer;
    co_yield events->SendRescueEntry(PartyStore::GetCurrentPartyNo(), floor->Id, floor->FloorIdx, isFirst, answer);
    // The routine fills the answer while it runs, so it can be read only after the wait.
    const auto [lottery, code] = *answer;
    // Without lottery data the player is told the code and stays here.
    if (!lottery)
    {
        co_yield DialogManager::TellFailure(code);
        co_return;
    }
    start->LotteryData = lottery;
    const auto manager = DungeonManager::Instance();
    co_yield manager->StartDungeon(start);
    // The routine ends here and does not wait for the dungeon to finish.
    manager->Play();
}

} // namespace App
