/*
 * Names a world layer on a banner and plays it in one of two ways. Play runs a single clip;
 * PlaySimple runs three in a row, going to black first. Both routines turn the object on at their
 * start and off at their end, so Initialize should have set the names before either begins.
 */
#include "map/widgets/DungeonSelectMapOpenEffect.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapOpenEffect)

void DungeonSelectMapOpenEffect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layerNameText, _layerNameEffText, _placeNameText, _placeNameEffText, _animation));
    // The bound operation passes the call on to whatever StartBlackInOut holds at that moment.
    fields.BindOperations(this, NAMED(&DungeonSelectMapOpenEffect::StartBlackInOutImpl));
}

void DungeonSelectMapOpenEffect::Initialize(int64_t layerId)
{
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(layerId);
    // Each name stands in two labels that have to agree. An unknown layer clears them, so that no
    // earlier name is left.
    for (const auto& label : {_layerNameText, _layerNameEffText})
        label->Text = layer ? layer->LayerName : "";
    for (const auto& label : {_placeNameText, _placeNameEffText})
        label->Text = layer ? layer->PlaceName : "";
}

Routine DungeonSelectMapOpenEffect::Play()
{
    SetSceneObjectActive(this, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Open_NewWorldLayer);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    SetSceneObjectActive(this, false);
}

Routine DungeonSelectMapOpenEffect::PlaySimple()
{
    SetSceneObjectActive(this, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "BlackOut");
    // Here the sound waits until the screen is black, whereas in Play it starts along with the
    // clip.
    AudioManager::PlaySe(SeMap::BundleCue::Se_Open_NewWorldLayer);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    SetSceneObjectActive(this, false);
}

} // namespace App
