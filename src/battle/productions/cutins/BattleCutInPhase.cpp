/*
 * Announces a phase: Initialize sets the texts and turns the phase's effect level into an index,
 * by which PlayAnimation picks clip and sound before it destroys the object.
 */
#include "battle/productions/cutins/BattleCutInPhase.hpp"

#include "audio/AudioManager.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "core/Message.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutInPhase)

void BattleCutInPhase::Initialize(int32_t phase)
{
    for (const auto& root : _rootPowerUps)
        UIUtil::SetDisplay(root, phase > 1);
    for (const auto& text : _texts)
        UIUtil::SetText(text, Message::Get(MstMessageTypeEnum::Phase) + " " + std::to_string(phase));
    const int64_t level = BattleWorld::Current()->Setting->BattleSeasonChallengeData->GetEffectLevel(phase);
    // A level without a clip falls back to the first one: 4 plays the fifth, 5 or -1 the first.
    Run(PlayAnimation(level >= 0 && size_t(level) < _clipPlayers.size() ? size_t(level) : 0));
}

Routine BattleCutInPhase::PlayAnimation(size_t level)
{
    using enum SeMap::BundleCue;
    // Has to be as long as _clipPlayers, since the index was checked against that array only.
    constexpr std::array Sounds{Se_SeasonChallenge_PHASE01, Se_SeasonChallenge_PHASE02, Se_SeasonChallenge_PHASE03,
        Se_SeasonChallenge_PHASE04, Se_SeasonChallenge_PHASE05};
    const Handle<ClipPlayer> player = _clipPlayers.at(level);
    AudioManager::PlaySe(Sounds.at(level));
    UIUtil::SetDisplay(player, true);
    co_yield UIUtil::WaitForPlayAnimation(player, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
