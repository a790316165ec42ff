/*
 * Shows the picture of a spirit, loaded at once if this object is created or the load is forced,
 * and otherwise kept as an id until WhenCreated.
 */
#include "art/living/SpineSpiritEffect.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpineSpiritEffect)

void SpineSpiritEffect::Initialize(int64_t spiritId, bool forceLoad)
{
    if (_awaken || forceLoad)
        Load(spiritId);
    else
        _reserveSpiritId = spiritId;
}

void SpineSpiritEffect::WhenCreated()
{
    _awaken = true;
    if (const auto spiritId = std::exchange(_reserveSpiritId, std::nullopt))
        Load(*spiritId);
}

void SpineSpiritEffect::Load(int64_t spiritId)
{
    _loadInfo.Cancel();
    // Hidden so that the earlier picture does not stand in for the new one.
    UIUtil::SetDisplay(_spiritImage, false);
    SpriteManager::SetSpiritWhole(_spiritImage, spiritId, SpriteManager::SpiritWholePart::All, _loadInfo);
}

void SpineSpiritEffect::WhenDestroyed() { _loadInfo.Unload(); }

} // namespace App
