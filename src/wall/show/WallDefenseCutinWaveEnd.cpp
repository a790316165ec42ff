/*
 * Shows the end of a wave once, without waiting for a tap. It stays hidden from its creation until
 * Play, so Initialize can fill in the texts and the foe unseen and has to come first. Play returns
 * when the clip is over, and leaves it to the caller to destroy the object.
 */
#include "wall/show/WallDefenseCutinWaveEnd.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/wall_defense.hpp"
#include "ui/UIUtil.hpp"
#include "wall/fight/WallDefenseTargetListItem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseCutinWaveEnd)

void WallDefenseCutinWaveEnd::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_simpleAnimation, _titleText, _titleTextEff, _killNumText, _targetListItem));
}

void WallDefenseCutinWaveEnd::WhenCreated() { UIUtil::SetDisplay(_simpleAnimation, false); }

void WallDefenseCutinWaveEnd::Initialize(const std::string& waveNumStr, int64_t attackedApostleCount)
{
    const std::string title = Message::Get(MstMessageTypeEnum::WaveEndWinTitle, {waveNumStr});
    UIUtil::SetText(_titleText, title);
    // The title is on two labels, which must carry the same text.
    UIUtil::SetText(_titleTextEff, title);
    UIUtil::SetText(_killNumText, std::to_string(attackedApostleCount));
    const auto apostles = GetApostleEnesetId(HubHooks::GetWallDefenseRecord(), Master());
    // Without an Apostle in the current wall record the card is hidden; with several, the first
    // stands for them all.
    UIUtil::SetDisplay(_targetListItem, !apostles.empty());
    if (!apostles.empty())
        _targetListItem->InitializeIconMode(MstWdEnemyTypeEnum::Apostle, apostles.front());
}

Routine WallDefenseCutinWaveEnd::Play()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_WallDefense_WaveEnd);
    UIUtil::SetDisplay(_simpleAnimation, true);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Default");
}

} // namespace App
