#include "battle/BattleNews.hpp"
#include "battle/flow/BattleManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "records/master/quest.hpp"

#include <vector>

namespace App
{

// How a fight ends, without the fight: it is lost and could go on, it stays lost, and then it is won. It needs a
// player.
class Outcome final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_end, _quest, _battle, _exp)); }
    void WhenStarted() override { Run(Play()); }

    Ref<BattleBasicData> CreateBattle() const
    {
        const MasterdataAccessor& master = Master();
        const auto setting = Hub<QuestBattles>()->CreateQuestBattleBasicData(
            0, _battle, master.Get<MstQuestRecord>().Get(_quest), nullptr);
        setting->ClientPartyBattleResult = Hub<QuestBattles>()->CalcBattleResult(
            {.PartyData = setting->PartyData, .FixedGold = 340, .FixedExp = _exp, .QuestId = _quest});
        setting->ClientPartyBattleResult->TreasureModelIds = {{1, 3}, {10, 1}};
        return setting;
    }

    Routine End(BattleConstants::BattleResultEnum result)
    {
        BattleManager::Instance()->SetResult(result);
        BattleNews::OnResult();
        co_yield BattleNews::Wait(BattleNews::Show::Result);
        for (SceneObject* page : std::vector(_end->Children()))
            page->Destroy(); // in a fight it goes with its scene
    }

    Routine Play()
    {
        co_yield Seconds{0.2f};
        BattleManager::Instance()->Prepare(CreateBattle());
        const auto [free, paid] = BattleManager::Instance()->GetGemCount();
        for (const int64_t price : {free + paid, free + paid + 1})
        {
            BattleNews::OnContinue({.Price = price, .IsEnough = price <= free + paid});
            co_yield BattleNews::Wait(BattleNews::Show::Continue);
        }
        co_yield End(BattleConstants::BattleResultEnum::Lose);
        co_yield End(BattleConstants::BattleResultEnum::Win);
    }

    Handle<SceneObject> _end; // where its pages are
    int64_t _quest = 0, _battle = 0, _exp = 0;
};

HOVRA_COMPONENT(Outcome)

} // namespace App
