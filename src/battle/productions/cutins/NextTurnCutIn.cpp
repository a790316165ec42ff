/*
 * Announces a character's turn with name, emblem, picture, voice and sound. Play fills in the
 * banner while it is still hidden, waits for the picture to load, and shows it only then. It runs
 * as a coroutine and is over when the banner is hidden again.
 */
#include "battle/productions/cutins/NextTurnCutIn.hpp"

#include "audio/AudioManager.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(NextTurnCutIn)

VoiceMap::BundleStyleCue NextTurnCutIn::GetVoice(bool isDying, bool isChain, int64_t rarityId)
{
    using enum VoiceMap::BundleStyleCue;
    // Dying outranks everything else, then rarity and chain combine: 5 in a chain gives
    // TurnStart_Chain_Rarity5, 4 in a chain gives TurnStart_Chain.
    if (isDying)
        return TurnStart_Dying;
    if (rarityId > 4)
        return isChain ? TurnStart_Chain_Rarity5 : TurnStart_Rarity5;
    return isChain ? TurnStart_Chain : TurnStart;
}

Routine NextTurnCutIn::Play(Handle<PlayerEntityStatus> player, Type type)
{
    constexpr float Delay = 0.1f;
    UIUtil::SetText(_uiTextName, player->GetName());
    _emblem->Initialize(FieldOf(GetStyleRecord(player->PartyUnitData()->Style), &MstPlayerStyleRecord::EmblemId));
    SpriteManager::SetStyleKneeUp(_uiImage, player->GetStyleId(), SpriteManager::CharaKneeUpPart::All, _loadInfo);
    // Without this wait the banner could appear before its picture.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    co_yield Seconds(Delay);
    // The player may have gone during the waits above. The banner isn't shown yet, so there is
    // nothing to hide.
    if (!player)
        co_return;
    const auto rarity = GetRarityRecord(Master(), player->PartyUnitData()->Style);
    AudioManager::PlayVoice(player->GetStyleId(),
        GetVoice(player->IsDying(), BattleWorld::Current()->ChainCounter() >= 1,
            FieldOf(rarity, &MstPlayerRarityRecord::Id)));
    AudioManager::PlaySe(type == Type::Rescue ? SeMap::BundleCue::Se_TurnStart_Rescue : SeMap::BundleCue::Se_TurnStart);
    UIUtil::SetDisplay(_animation, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    UIUtil::SetDisplay(_animation, false);
}

} // namespace App
