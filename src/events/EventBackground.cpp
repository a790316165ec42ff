/*
 * Loads a template once and instantiates it with its own scene object.
 */
#include "events/EventBackground.hpp"

#include "assets/AssetManager.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(EventBackground)

void EventBackground::Show(const std::string& path)
{
    if (!_loadState)
        Run(Load(path));
}

Routine EventBackground::Load(std::string path)
{
    _loadState = AssetManager::Instance()->Load<Template>(path);
    co_yield _loadState;
    if (!_loadState->IsError())
        Instantiate(_loadState->Result(), GetSceneObject());
    // A failed load counts as ready too, so that nobody polling IsReady waits forever.
    _isReady = true;
}

} // namespace App
