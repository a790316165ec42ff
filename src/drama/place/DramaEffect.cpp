/*
 * Makes a new object for each effect started, plays it through the IDramaEffectPlayer on it, and
 * destroys it once it has ended or been stopped. The list holds what may still run, and SetEffect,
 * StopEffect and Clean all work on it.
 */
#include "drama/place/DramaEffect.hpp"

#include "drama/player/DramaOperations.hpp"
#include "drama/stage/DramaPosition.hpp"

namespace App
{

HOVRA_COMPONENT(DramaEffect)

void DramaEffect::EffectInfo::Dispose() const
{
    if (EffectObj)
        EffectObj->Destroy();
}

bool DramaEffect::EffectInfo::DisposeIfEnd() const
{
    if (EffectObj && Player && !Player->IsTerminated())
        return false;
    if (Player) // one without a player stays as it is
        Dispose();
    return true;
}

Routine DramaEffect::SetEffect(int64_t effectId, bool forceSkip)
{
    const auto source = Resource.Get(effectId);
    if (!source)
        co_return;
    if (_particleEffectTop)
    {
        const EffectInfo effect{Instantiate(source, _particleEffectTop)};
        if (const auto scaler = effect.EffectObj->Get<DramaRectScaler>())
            scaler->SetScale(_uiCamera);
        // Listed before the wait, so that StopEffect and Clean can reach it while it plays.
        _effectInfos.push_back(effect);
        co_yield Play(effect, _orderInLayer, forceSkip);
    }
    // Sweeps out every effect that has ended, not just this one. One that loops is still running
    // here and stays listed.
    std::erase_if(_effectInfos, [](const EffectInfo& effect) { return effect.DisposeIfEnd(); });
}

Routine DramaEffect::Play(EffectInfo effect, int orderInLayer, bool forceSkip)
{
    if (!effect.EffectObj)
        co_return;
    effect.EffectObj->SetActive(true);
    if (!effect.Player || (forceSkip && !effect.Player->IsLoop()))
        co_return;
    effect.Player->SetOrderInLayer(orderInLayer);
    effect.Player->Play();
    co_yield effect.Player->WaitForPlayEnd();
}

Routine DramaEffect::Stop(EffectInfo effect, bool forceSkip)
{
    if (!effect.Player)
        co_return;
    effect.Player->Stop();
    if (!forceSkip)
        co_yield effect.Player->WaitForStopEnd();
    effect.Dispose();
}

Routine DramaEffect::StopEffect(bool forceSkip)
{
    std::vector<Routine> stops;
    // The list is emptied before the waiting starts, so that a SetEffect which resumes meanwhile
    // can't dispose of the same effects.
    for (const EffectInfo& effect : std::exchange(_effectInfos, {}))
        stops.push_back(Stop(effect, forceSkip));
    co_yield Zip(std::move(stops));
}

void DramaEffect::Clean()
{
    for (const EffectInfo& effect : std::exchange(_effectInfos, {}))
        effect.Dispose();
}

} // namespace App
