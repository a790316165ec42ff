/*
 * Declares a cut-in that is used once: Initialize sets the texts and starts InOut, which runs by
 * itself from there.
 */
#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A foe is about to do something great.
class BattleCutInEnemyAttack final : public QelComponent
{
public:
    void Initialize(const std::string& title, const std::string& message);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _textTitle, _textMessage)); }
    Routine InOut();

    Handle<ClipPlayer> _clipPlayer;
    Handle<Label> _textTitle, _textMessage;
    // As a member it lasts from creation to destruction, so InOut need not release it.
    const BattleNews::Hold _hold{BattleNews::Show::CutIn};
};

} // namespace App
