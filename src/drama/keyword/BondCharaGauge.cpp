/*
 * Shows on an animated badge how many bond points a character has gained. Initialize has to come
 * before PlayUp, since the stored points choose sound and effect, and the mode chooses the loop.
 * PlayUp and PlayOut each start a routine that keeps IsPlaying true until its clips are through,
 * which is what callers wait for.
 */
#include "drama/keyword/BondCharaGauge.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BondCharaGauge)

void BondCharaGauge::Bind(SceneFields& fields) { fields.Bind(NAMED(_rootAnim, _pointNum, _charaIcon, _effObjects)); }

void BondCharaGauge::Initialize(PlayMode mode, int64_t addPoint, int64_t charaId)
{
    _mode = mode;
    _addPoint = addPoint;
    SetPoint(addPoint);
    _charaIcon->InitializeByCharaId({}, charaId);
}

void BondCharaGauge::SetPoint(int64_t value)
{
    // A gain of 5 reads "+5"; a negative value brings its own minus sign.
    UIUtil::SetText(_pointNum,
        Message::Get(MstMessageTypeEnum::CampRewardBondUp) + (value > 0 ? " +" : " ") + std::to_string(value)
            + "<size=75%>pt</size>");
}

void BondCharaGauge::PlayUp()
{
    using Cue = SeMap::BundleCue;
    constexpr std::array Cues = {Cue::Se_BondsUp_01, Cue::Se_BondsUp_02, Cue::Se_BondsUp_03};
    // One index picks both sound and effect: 4 points give 0, 5 give 1, and 10 give 2.
    const size_t size = _addPoint < 5 ? 0 : _addPoint < 10 ? 1 : 2;
    AudioManager::PlaySe(Cues[size]);
    UIUtil::SetDisplay(_effObjects[size], true);
    // An older routine left running would clear _isPlaying while the new clip still plays.
    StopRoutines();
    Run(WaitForPlaying("In"));
}

void BondCharaGauge::PlayOut()
{
    StopRoutines();
    Run(WaitForPlaying("Out"));
}

void BondCharaGauge::SkipBondUp()
{
    // The routine isn't stopped, so the loop clip still has its turn after the jump.
    if (!UIUtil::IsFinishedNormalizedTime(_rootAnim, "In"))
        UIUtil::SetNormalizedTime(_rootAnim, "In", 1);
}

Routine BondCharaGauge::WaitForPlaying(std::string clip)
{
    _isPlaying = true;
    co_yield UIUtil::WaitForPlayAnimation(_rootAnim, clip);
    // After coming in, the badge stays for its loop clip, and that time counts as playing too.
    if (clip != "Out")
        co_yield UIUtil::WaitForPlayAnimation(_rootAnim, _mode == PlayMode::Cooking ? "LoopLong" : "Loop");
    _isPlaying = false;
}

} // namespace App
