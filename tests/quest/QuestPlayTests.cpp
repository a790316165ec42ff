#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "quest/QuestManager.hpp"
#include "quest/QuestSequence.hpp"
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
};

TEST_F(QuestPlayTest, AStoryThatNobodyCanReadGivesTheQuestUp)
{
    constexpr int64_t Told = 1000011;
    Begin(R"({"Player": {"Maps": [{"MapId": 1000, "Difficulty": 1}],
        "MapPlaces": [{"MapId": 1000, "Difficulty": 1, "PlaceId": 100001}]}})");
    TakeRequests();
    QuestManager::Instance()->QuestStartData = MakeRef<QuestStartData>(QuestStartData{.QuestId = Told});
    Scene::LoadAdditive("Quest");
    RunUntil([] { return QuestSequence::IsFinished; });
    EXPECT_EQ(TakeRequests(), "api/Quest/QuestEntry api/Quest/QuestResult ");
    EXPECT_FALSE(Hub()->User().PlayingQuestData->Enable) << "the server doesn't wait for its end";
}

} // namespace App
