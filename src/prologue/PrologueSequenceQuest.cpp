// The quests of the prologue. No command tells the server of them: their steps do.
#include "art/models/ObjectPoolManager.hpp"
#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/SceneLoader.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "dungeon/DungeonManager.hpp"
#include "engine/Platform.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/prologue/ProloguePlayer.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "prologue/PrologueSequence.hpp"
#include "records/master/dungeon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

namespace
{

constexpr const char* RunKey = "prologue"; // in place of the server's
constexpr int32_t PartyNo = 1;

} // namespace

Routine PrologueSequence::UpdateQuest()
{
    const auto& master = Master();
    const auto step = GetStepRecord();
    const auto quest = step ? master.Get<MstQuestRecord>().Get(step->QuestId) : nullptr;
    if (!quest)
        co_yield UpdateError();
    Hub<ProloguePlayer>()->CreateFixedPartyDummyUserData(quest->FixedPartyId);

    const auto tutorials = TutorialManager::Instance();
    const auto elements = master.Get<MstQuestElementRecord>().GetSet(quest->Id);
    for (size_t i = 0; i < elements.size(); ++i)
    {
        const auto& element = elements[i];
        const bool isLast = std::ranges::none_of(
            elements, [&element](const auto& other) { return other->ElementSubId > element->ElementSubId; });
        if (element->ElementType == MstQuestElementTypeEnum::Drama)
            co_yield PlayDrama(Hub<DramaSettings>()->CreateDramaSetting(step->WorldLayerId, {}, element->DramaSceneId),
                !isLast || step->Step != MstPrologueStepEnum::Quest01);
        else if (element->ElementType == MstQuestElementTypeEnum::Dungeon)
            co_yield PlayDungeon(step, element);
        else if (element->ElementType == MstQuestElementTypeEnum::Battle)
            co_yield PlayBattles(step, element);
        co_yield CleanScreen();
        while (DialogManager::IsOpenDialog())
            co_yield Frame();
        if (i + 1 < elements.size())
        {
            co_yield tutorials->SavePrologueActionLog(int(i));
            tutorials->GetPrologueAnalysisInfo().Clear();
        }
        co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(false);
    }
    co_yield SaveStep();
    _stateMachine.Next(State::BranchStep);
}

Routine PrologueSequence::PlayDrama(Ref<DramaSetting> setting, bool isInfoShown)
{
    const auto result = co_await DramaManager::Instance()->PlayToEnd(setting,
        {.Screen = _root, .InfoType = isInfoShown ? NowLoading::InfoType::Default : NowLoading::InfoType::Hide});
    if (result && result->Analysis.DramaSkip)
        TutorialManager::Instance()->GetPrologueAnalysisInfo().SkipDramaSceneIds.push_back(result->DramaSceneId);
}

Routine PrologueSequence::PlayDungeon(
    Ref<const MstPrologueStepParamRecord> step, Ref<const MstQuestElementRecord> element)
{
    const auto& master = Master();
    const auto dungeon = master.Get<MstDungeonRecord>().Get(element->DungeonId);
    const auto quest = master.Get<MstQuestRecord>().Get(step->QuestId);
    if (!dungeon)
        co_return;
    RandUtil rand;
    const auto lottery =
        MakeRef<DungeonLotteryData>(CalcDungeonLottery::GetDungeonLotteryData(master, *dungeon, rand, {}, 0, 0));
    const auto run =
        CreateExploringData(step->WorldLayerId, step->QuestId, element->DungeonId, PartyNo, lottery, Text(RunKey));
    run->Valid = true;
    run->AppVersion = std::string(AppFacts::Version());
    const auto playing = Hub<PlayingQuest>();
    playing->DungeonExploring = run;
    playing->ClearExploringSaveFileName(); // nothing of it stays on the device

    const auto start = MakeRef<DungeonStartData>();
    start->SystemMode = DungeonDefine::SystemMode::Prologue;
    start->QuestId = step->QuestId;
    start->WorldLayerId = step->WorldLayerId;
    start->DungeonId = element->DungeonId;
    start->QuestElementSubId = element->ElementSubId;
    start->LotteryData = lottery;
    start->PartyData = Hub<ClientParties>()->CreateQuestClientPartyData(quest, element);
    start->Tutorial =
        TutorialManager::Instance()->GetNeedTutorial(MstTutorialSceneTypeEnum::Dungeon, {.PlayQuestId = step->QuestId});

    const auto manager = DungeonManager::Instance();
    co_yield manager->StartDungeon(start);
    manager->Play();
    UIUtil::SetDisplay(_root, false);
    while (!manager->IsFinished())
        co_yield Frame();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield manager->Unload(start->SystemMode, SceneDefine::GetName(SceneDefine::StaticScene::Prologue));
    UIUtil::SetDisplay(_root, true);
}

// One after the other; who loses goes on all the same.
Routine PrologueSequence::PlayBattles(
    Ref<const MstPrologueStepParamRecord> step, Ref<const MstQuestElementRecord> element)
{
    const auto& master = Master();
    const auto quest = master.Get<MstQuestRecord>().Get(step->QuestId);
    const auto manager = BattleManager::Instance();
    for (const auto& battle : GetQuestBattleSetRecords(element, master))
    {
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
        co_yield manager->StartBattle(Scene::Active()->Name(),
            Hub<QuestBattles>()->CreateQuestBattleBasicData(step->WorldLayerId, battle->BattleId, quest, element));
        co_yield manager->PlayBattle();
        UIUtil::SetDisplay(_root, false);
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        co_yield manager->WaitForBattleFinished();
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
        co_yield manager->Unload();
        ObjectPoolManager::Instance()->ReleaseRefAll();
        UIUtil::SetDisplay(_root, true);
        AudioManager::StopAll();
    }
}

} // namespace App
