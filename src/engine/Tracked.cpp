#include "engine/Tracked.hpp"

namespace Engine
{

Tracked::Tracked()
{
    if (_free.empty())
    {
        _free.push_back(uint32_t(_generations.size()));
        _generations.push_back(1);
    }
    _slot = _free.back();
    _free.pop_back();
    _generation = _generations[_slot];
}

Tracked::~Tracked()
{
    Vanish();
    _free.push_back(_slot);
}

} // namespace Engine
