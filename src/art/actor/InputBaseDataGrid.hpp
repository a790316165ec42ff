#pragma once
#include "core/App.hpp"
#include "engine/Maths.hpp"

namespace App
{

// Where the stick's middle lies during a drag: below the finger, until that is farther from where it went down than the
// grid is wide; from there on it stays. All in the canvas's units.
class InputBaseDataGrid
{
public:
    void Initialize(Vector2 position, float gridSpace)
    {
        *this = {};
        _startPosition = _basePosition = position;
        _gridSpace = gridSpace;
        _isInitialized = true;
    }
    void UpdateInput(Vector2 position)
    {
        if (_isFixedBasePosition)
            return;
        _basePosition = position;
        _isFixedBasePosition = (position - _startPosition).Length() > _gridSpace;
    }
    void Reset() { *this = {}; }

    Vector2 GetBasePosition() const { return _basePosition; }
    bool IsFixedPosition() const { return _isFixedBasePosition; }
    bool IsInitialized() const { return _isInitialized; }

private:
    Vector2 _startPosition, _basePosition;
    float _gridSpace = 0;
    bool _isFixedBasePosition = false, _isInitialized = false;
};

} // namespace App
