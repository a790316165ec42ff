/*
 * Plays quests in the loaded Quest scene and checks that a story which cannot be shown doesn't
 * leave the player stuck. The fixture first lets its base set up, then adds the managers and the
 * loading dialog that the tests run with. A test fills the user's records with Begin, hands a
 * quest over with Start, and turns frames until the run has ended or the quest counts as achieved.
 */
#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "quest/QuestManager.hpp"
#include "quest/QuestSequence.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"
#include "tests/Frames.hpp"
#include "tests/hub/HubCanvasTest.hpp"

namespace App
{

// Quests in their real scene, where nothing that they show can be loaded.
class QuestPlayTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        auto* managers = new SceneObject("QuestManagers");
        managers->Add<SequenceManager>();
        managers->Add<DramaManager>();
        managers->Add<QuestManager>();
        Instantiate(Template::Find("dialogs/NowLoading"));
    }
    void Start(int64_t questId)
    {
        // Takes away the requests that Begin has caused, so that a later TakeRequests names just
        // those of the quest.
        TakeRequests();
        // The quest is handed over through the manager, not through the scene, so this has to be
        // set before the scene loads.
        QuestManager::Instance()->QuestStartData = MakeRef<QuestStartData>(QuestStartData{.QuestId = questId});
        Scene::LoadAdditive("Quest");
    }
};

TEST_F(QuestPlayTest, AStoryThatNobodyCanReadGivesTheQuestUp)
{
    constexpr int64_t Told = 1000011;
    Begin(R"({"Player": {"Maps": [{"MapId": 1000, "Difficulty": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100001}]}})");
    Start(Told);
    RunUntil([] { return QuestSequence::IsFinished; });
    EXPECT_EQ(TakeRequests(), "api/Quest/QuestEntry api/Quest/QuestResult ");
    EXPECT_FALSE(Hub()->User().PlayingQuestData->Enable) << "the server doesn't wait for its end";
}

TEST_F(QuestPlayTest, AStoryThatNobodyKnowsIsPassedOver)
{
    constexpr int64_t Luggage = 1000031;
    // The treasure stands behind the story, so the quest can be achieved only if the run gets past
    // element 1.
    PutTables(std::vector<MstQuestElementRecord>{
        {.Id = Luggage, .ElementSubId = 1, .ElementType = MstQuestElementTypeEnum::Drama, .DramaSceneId = 99},
        {.Id = Luggage, .ElementSubId = 2, .ElementType = MstQuestElementTypeEnum::Treasure}});
    Begin(R"({"Player": {"Quests": [{"QuestId": 1000021, "ClearCnt": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100003}]}})");
    Start(Luggage);
    RunUntil([] { return Hub<QuestEntry>()->IsAchieveQuest(Luggage); });
}

} // namespace App
