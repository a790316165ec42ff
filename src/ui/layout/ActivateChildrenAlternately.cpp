/*
 * Splits the children into groups of _maxItemCount and shows one group at a time. The first frame
 * after Initialize reads the children again and shows group 0; later frames add up real time until
 * the next is due.
 */
#include "ui/layout/ActivateChildrenAlternately.hpp"

#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ActivateChildrenAlternately)

void ActivateChildrenAlternately::EachFrame()
{
    if (_isFresh)
    {
        _isFresh = false;
        _items.assign(GetSceneObject()->Children().begin(), GetSceneObject()->Children().end());
        _index = 0;
        return ShowNext();
    }
    if (_maxItemCount <= 0 || size_t(_maxItemCount) >= _items.size())
        return;
    _timeCounter += Clock::RealDeltaTime();
    if (_timeCounter > _interval)
        ShowNext();
}

void ActivateChildrenAlternately::ShowNext()
{
    if (_maxItemCount <= 0 || _items.empty())
        return;
    const auto groupOf = [this](size_t item) { return item / size_t(_maxItemCount); };
    for (size_t i = 0; i < _items.size(); ++i)
        UIUtil::SetDisplay(_items[i], groupOf(i) == _index);
    // Five children, two at a time, make groups 0, 1 and 2; after 2 comes 0.
    _index = _index == groupOf(_items.size() - 1) ? 0 : _index + 1;
    _timeCounter = 0;
}

} // namespace App
