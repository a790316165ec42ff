#include "drama/keyword/BondCharaGauge.hpp"

#include "audio/AudioManager.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BondCharaGauge)

void BondCharaGauge::Bind(SceneFields& fields) { fields.Bind(NAMED(_rootAnim, _pointNum, _charaIcon, _effObjects)); }

void BondCharaGauge::Initialize(PlayMode mode, int64_t addPoint, int64_t charaId)
{
    _mode = mode;
    _addPoint = addPoint;
    UIUtil::SetText(_pointNum, Text((addPoint > 0 ? "+" : "") + std::to_string(addPoint)));
    _charaIcon->InitializeByCharaId({}, charaId);
}

void BondCharaGauge::PlayUp()
{
    using Cue = SeMap::BundleCue;
    constexpr std::array Cues = {Cue::Se_BondsUp_01, Cue::Se_BondsUp_02, Cue::Se_BondsUp_03};
    const size_t size = _addPoint < 5 ? 0 : _addPoint < 10 ? 1 : 2;
    AudioManager::PlaySe(Cues[size]);
    UIUtil::SetDisplay(_effObjects[size], true);
    StopRoutines();
    Run(WaitForPlaying("In"));
}

void BondCharaGauge::PlayOut()
{
    StopRoutines();
    Run(WaitForPlaying("Out"));
}

Routine BondCharaGauge::WaitForPlaying(std::string clip)
{
    _isPlaying = true;
    co_yield UIUtil::WaitForPlayAnimation(_rootAnim, clip);
    if (clip != "Out")
        co_yield UIUtil::WaitForPlayAnimation(_rootAnim, _mode == PlayMode::Cooking ? "LoopLong" : "Loop");
    _isPlaying = false;
}

} // namespace App
