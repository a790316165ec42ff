#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"

namespace App
{

// Asks the player whether a lost fight shall go on, and shows how it ended.
class BattleEnd final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_battleResult)); }
    void WhenCreated() override;
    void OnContinue(const ContinueOffer& offer);
    void OnResult();
    static Routine AskToContinue(ContinueOffer offer, BattleNews::Hold hold);
    Routine ShowResult(BattleNews::Hold hold);

    Ref<const Template> _battleResult;
};

} // namespace App
