/*
 * Puts a spirit's effect under a parent object. The two shorter Load forms work out the rarity and
 * pass on to the longest, which cancels what went before, asks for the template and builds the
 * object in a callback when the template has come. From then on IsDone follows the effect itself.
 * Cancel takes the object away but keeps the load state, which Unload gives back.
 */
#include "art/living/SpiritLoader.hpp"

#include "assets/AssetManager.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"

namespace App
{

void SpiritLoader::Load(const SpiritData& spirit, const Handle<SceneObject>& parent, bool forceLoad)
{
    Load(spirit.SpiritId, CalcRarityId(spirit.InitRarityWhenAcquisition, spirit.EvolutionCnt), parent, forceLoad);
}

void SpiritLoader::Load(int64_t spiritId, const Handle<SceneObject>& parent, bool forceLoad)
{
    const auto spirit = Master().Get<MstSpiritRecord>().Get(spiritId);
    Load(spiritId, FieldOf(spirit, &MstSpiritRecord::RarityId), parent, forceLoad);
}

void SpiritLoader::Load(int64_t spiritId, int64_t rarity, const Handle<SceneObject>& parent, bool forceLoad)
{
    Cancel();
    Rarity = rarity;
    const auto show = [this, spiritId, parent, forceLoad](const Ref<LoadState<Template>>& load)
    {
        // The parent may have gone while the template was loading, so it is looked at here once
        // more.
        if (!load->Result() || !parent)
            return;
        _spiritObj = Instantiate(load->Result(), parent);
        _effect = _spiritObj->Get<SpineSpiritEffect>();
        _effect->Initialize(spiritId, forceLoad);
    };
    const std::string path = GetSpineSpiritEffectPath(spiritId, rarity, Master());
    _loadState = AssetManager::Instance()->Load<Template>(path, {this, show});
}

bool SpiritLoader::IsDone() const
{
    // Without an effect it is done only if the load ended with no template.
    return _effect ? _effect->IsDone() : _loadState && _loadState->IsDone() && !_loadState->Result();
}

void SpiritLoader::Cancel()
{
    if (_loadState)
        _loadState->Cancel();
    if (_spiritObj)
        _spiritObj->Destroy();
    _spiritObj = nullptr;
}

void SpiritLoader::Unload()
{
    Cancel();
    if (const auto load = std::exchange(_loadState, nullptr))
        load->Unload();
}

} // namespace App
