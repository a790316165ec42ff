#include "data/rules/common/FieldOf.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/SceneFields.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"

namespace App
{

// Shows what waits in a quest of the story map, and leads there: {"OffersQuest": {"questId": 1000021}}
class OffersQuest final : public QelComponent
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_questId)); }
    void WhenStarted() override
    {
        const MasterdataAccessor& master = Master();
        const auto quest = master.Get<MstQuestRecord>().Get(_questId);
        const auto [map, place] = GetMapMasterRecord(quest, master);
        const auto detail = Instantiate<QuestDetail>(Template::Find("quest/QuestDetail"));
        detail->Initialize({.HeaderName = FieldOf(master.Get<MstWorldLayerRecord>().Get(map->WorldLayerId),
                                &MstWorldLayerRecord::PlaceName),
            .QuestRecord = quest,
            .PlaceRecord = place,
            .OnTapBack = {this, [] { Screen::GoTo(SceneDefine::StaticScene::Home); }},
            .OnTapToQuest = {this, [this, detail, layer = map->WorldLayerId, id = place->Id]
                { Run(Start(layer, id, detail->GetContributionBonus())); }}});
        NowLoading::Instance()->Hide();
    }
    Routine Start(int64_t worldLayerId, int64_t placeId, Ref<ContributionBonus> bonus)
    {
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
        co_yield QuestManager::Instance()->StartQuest(MakeRef<QuestStartData>(QuestStartData{
            .WorldLayerId = worldLayerId, .MapPlaceId = placeId, .QuestId = _questId, .ContributionBonus = bonus}));
    }

    int64_t _questId = 0;
};

HOVRA_COMPONENT(OffersQuest)

} // namespace App
