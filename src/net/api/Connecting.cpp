/*
 * Switches the icon directly, but keeps a list of who blocks touches; they come back when the list
 * is empty.
 */
#include "net/api/Connecting.hpp"

#include "engine/ComponentClass.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(Connecting)

void Connecting::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    Clear();
}

void Connecting::SetDispIcon(bool isOn)
{
    if (_iconTop)
        _iconTop->SetActive(isOn);
}

void Connecting::SetTouchBlock(bool isOn, const Tracked* owner)
{
    const auto held = std::ranges::find(_blockRequests, owner);
    if (isOn)
        _blockRequests.push_back(owner);
    else if (held != _blockRequests.end())
        _blockRequests.erase(held);
    if (_touchBlock)
        _touchBlock->SetActive(!_blockRequests.empty());
}

void Connecting::Clear()
{
    SetDispIcon(false);
    _blockRequests.clear();
    // Removes nothing from the empty list; it is called to switch the scene's object off.
    SetTouchBlock(false, nullptr);
}

} // namespace App
