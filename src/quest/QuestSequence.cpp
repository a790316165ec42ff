#include "quest/QuestSequence.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/DungeonManager.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/quest.hpp"
#include "records/user/party.hpp"

namespace App
{

HOVRA_COMPONENT(QuestSequence)

void QuestSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_name, _page, _won, _lost));
    fields.BindOperations(this, NAMED(&QuestSequence::OnTapBack));
}

void QuestSequence::WhenCreated() { IsReady = IsFinished = false; }
void QuestSequence::WhenDestroyed() { IsReady = IsFinished = false; }

void QuestSequence::WhenStarted()
{
    const int64_t quest = QuestManager::Instance()->QuestStartData->QuestId;
    if (const auto row = MasterdataAccessor::Instance().Get<MstQuestRecord>().Get(quest))
        _name->Text = row->DisplayName;
    Run(Play());
}

namespace
{

Ref<BattleBasicData> CreateBattle()
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const QuestStartData& start = *QuestManager::Instance()->QuestStartData.get();
    for (const auto& element : master.Get<MstQuestElementRecord>().GetSet(start.QuestId))
        for (const auto& battle : GetQuestBattleSetRecords(element, master))
            return Hub<QuestBattles>()->CreateQuestBattleBasicData(
                start.WorldLayerId, battle->BattleId, master.Get<MstQuestRecord>().Get(start.QuestId), element);
    return nullptr;
}

Ref<DungeonStartData> CreateDungeon()
{
    const QuestStartData& quest = *QuestManager::Instance()->QuestStartData.get();
    for (const auto& element : MasterdataAccessor::Instance().Get<MstQuestElementRecord>().GetSet(quest.QuestId))
    {
        if (element->ElementType != MstQuestElementTypeEnum::Dungeon)
            continue;
        const auto start = MakeRef<DungeonStartData>();
        start->QuestId = quest.QuestId;
        start->WorldLayerId = quest.WorldLayerId;
        start->MapPlaceId = quest.MapPlaceId;
        start->DungeonId = element->DungeonId;
        start->QuestElementSubId = element->ElementSubId;
        start->Restart = quest.InterruptedExploringData != nullptr;
        start->PartyData = Hub<ClientParties>()->GetClientPartyData();
        if (start->Restart)
            start->LotteryData = quest.InterruptedExploringData->LotteryData;
        return start;
    }
    return nullptr;
}

} // namespace

Routine QuestSequence::Play()
{
    const auto dungeon = CreateDungeon();
    co_yield dungeon ? PlayDungeon(dungeon) : PlayBattle();
}

Routine QuestSequence::PlayDungeon(Ref<DungeonStartData> start)
{
    if (!start->Restart)
    {
        const Answer<Ref<DungeonLotteryData>, QuestEntry::CheckResult> entered;
        co_yield Hub<QuestEntry>()->SendQuestEntry(start->QuestId, nullptr, entered);
        start->LotteryData = std::get<0>(*entered);
        if (!start->LotteryData)
        {
            GoTo(SceneDefine::StaticScene::Home);
            co_return;
        }
    }
    const auto manager = DungeonManager::Instance();
    SetSceneObjectActive(_page, false);
    co_yield manager->StartDungeon(start);
    IsReady = true;
    manager->Play();
    while (!manager->IsFinished())
        co_yield Frame();
    const bool isWon = manager->GetResultType() == DungeonExploringResultType::Win;
    co_yield manager->Unload(start->SystemMode, SceneDefine::GetName(SceneDefine::StaticScene::Quest));
    SetSceneObjectActive(_page, true);
    SetSceneObjectActive(isWon ? _won : _lost, true);
    NowLoading::Instance()->Hide();
}

Routine QuestSequence::PlayBattle()
{
    const auto setting = CreateBattle();
    if (!setting || !setting->PartyData)
    {
        NowLoading::Instance()->Hide();
        co_return;
    }
    for (const auto& item : MasterdataAccessor::Instance().Get<MstItemPartySupportRecord>()) // as a run would begin
        setting->PartyData->SupportItem.Items.push_back(MakeRef<PartySupportItemData>(
            PartySupportItemData{.Id = item.Id, .Current = item.InitNum, .Max = item.MaxNum}));
    const auto manager = BattleManager::Instance();
    co_yield manager->StartBattle(SceneDefine::GetName(SceneDefine::StaticScene::Quest), setting);
    SetSceneObjectActive(_page, false);
    NowLoading::Instance()->Hide();
    IsReady = true;
    co_yield manager->PlayBattle();
    co_yield manager->WaitForBattleFinished();
    const bool isWon = manager->GetResult().BattleResultEnum == BattleConstants::BattleResultEnum::Win;
    co_yield manager->Unload();
    ObjectPoolManager::Instance()->ReleaseRefAll();
    SetSceneObjectActive(_page, true);
    SetSceneObjectActive(isWon ? _won : _lost, true);
}

} // namespace App
