/*
 * Plays the sound and the looping clip of a new record as soon as it is created. The points label
 * starts hidden until SetAddPoint gets a positive amount; 1500 then reads (+1,500).
 */
#include "battle/hud/info/BattleInfoNewRecord.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/StringExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleInfoNewRecord)

void BattleInfoNewRecord::WhenCreated()
{
    UIUtil::SetDisplay(_textAddPoint, false);
    AudioManager::PlaySe(SeMap::BundleCue::Se_New_03);
    UIUtil::Restart(_clipPlayer, "Default");
    UIUtil::PlaySafeQueued(_clipPlayer, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void BattleInfoNewRecord::SetAddPoint(int64_t points) const
{
    if (points <= 0)
        return;
    UIUtil::SetText(_textAddPoint, "(+" + StringExtensions::WithComma(points) + ")");
    UIUtil::SetDisplay(_textAddPoint, true);
}

} // namespace App
